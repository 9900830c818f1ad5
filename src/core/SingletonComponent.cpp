#include "core/SingletonComponent.h"

#include "core/TypeName.h"
#include "engine/Log.h"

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

bool SingletonComponent<>::Initialize() {
    if (!initInstanceError.empty()) return false;
    if (_initialized) return true;
    _initialized = true;  // before the hook, which so runs only once even if it fails or uses its own manager
    try {
        if (InitInstance()) return true;
    } catch (const std::exception& error) {
        initInstanceError = error.what();
    }
    // Without a text the failure would go unnoticed, and with it every manager that comes after this one.
    if (initInstanceError.empty()) initInstanceError = TypeName(typeid(*this));
    return false;
}

void SingletonComponent<>::CallReleaseInstance() {
    try {
        ReleaseInstance();
    } catch (const std::exception& error) {
        Log::Exception(TypeName(typeid(*this)) + "::ReleaseInstance", error);
    }
}

void SingletonComponent<>::ThrowDestroyed(const std::type_info& type) {
    throw std::runtime_error("Instance(" + TypeName(type) + ") already destroyed on application quit.");
}
