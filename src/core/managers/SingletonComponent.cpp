#include "core/managers/SingletonComponent.h"

#include "core/util/TypeName.h"

void SingletonComponent<>::PushSingleton(const Ref<SingletonComponent<>>& manager) {
    if (!manager) return;
    manager->GetObject()->SurviveSceneLoads();
    singletonList->push_back(manager);
    manager->AwakeSingleton();
}

bool SingletonComponent<>::InitSingletons() {
    // By index: an initialisation may register further managers.
    for (size_t i = 0; i < singletonList->size(); ++i) {
        const Ref<SingletonComponent<>> manager = (*singletonList)[i];
        if (manager && !manager->Initialize()) return false;
    }
    return true;
}

void SingletonComponent<>::ReleaseSingletons() {
    if (*_isProcessing_Release) return;
    *_isProcessing_Release = true;

    const std::vector<Ref<SingletonComponent<>>> managers(singletonList->rbegin(), singletonList->rend());
    for (const Ref<SingletonComponent<>>& manager : managers)
        if (manager) manager->StopAllRoutines();
    for (const Ref<SingletonComponent<>>& manager : managers)
        if (manager && manager->GetObject()->IsActiveSelf()) manager->GetObject()->SetActive(false);
    for (const Ref<SingletonComponent<>>& manager : managers)
        if (manager) manager->ReleaseSingleton();

    singletonList->clear();
    *_isProcessing_Release = false;
}

void SingletonComponent<>::ThrowDestroyed(const std::type_info& type) {
    throw std::runtime_error("Instance(" + TypeName(type) + ") already destroyed on application quit.");
}
