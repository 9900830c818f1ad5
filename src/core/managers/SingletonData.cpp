#include "core/managers/SingletonData.h"

#include "core/util/TypeName.h"
#include "engine/platform/Log.h"

void SingletonData<>::PushSingleton(const Shared<SingletonData<>>& manager) {
    if (!manager) return;
    singletonList->push_back(manager);
    manager->initInstanceError.clear();
    manager->Initialize();
}

bool SingletonData<>::InitSingletons() {
    // By index: an initialisation may register further managers.
    for (size_t i = 0; i < singletonList->size(); ++i) {
        const Shared<SingletonData<>> manager = (*singletonList)[i];
        if (!manager->Initialize()) return false;
    }
    return true;
}

void SingletonData<>::ReleaseSingletons() {
    // A release may use a manager that is gone already, which makes that one anew. Two managers that do this
    // to each other would never come to an end, so what is left after a few rounds is dropped without its
    // hook.
    constexpr int rounds = 3;
    for (int round = 0; round < rounds && !singletonList->empty(); ++round) {
        const std::vector<Shared<SingletonData<>>> managers = std::exchange(*singletonList, {});
        for (const Shared<SingletonData<>>& manager : managers) manager->ReleaseSingleton();
    }
    for (const Shared<SingletonData<>>& manager : std::exchange(*singletonList, {})) {
        Log::Error("released again and again: " + TypeName(typeid(*manager)));
        manager->_initialized = false;
        manager->ReleaseSingleton();
    }
}
