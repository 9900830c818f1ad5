#pragma once

#include <vector>

#include "core/Game.h"
#include "core/managers/ManagerLife.h"
#include "engine/world/Lasting.h"
#include "engine/world/Shared.h"

// Managers that are plain objects: stores of owned things, the design data, the battle session.
//
//     class TeamMgr : public SingletonData<TeamMgr> {
//     public:
//         void SelectTeam(int32_t index);                   TeamMgr::Instance()->SelectTeam(2)
//     protected:
//         bool InitInstance() override;                     runs inside the first use of Instance
//         void ReleaseInstance() override;                  undoes it, clears the manager's events
//     };
//
// Their operations can be bound to callbacks, which keep the manager alive. The constructor must be public.
template <class T = void> class SingletonData;

// What all of them have in common: one registry, in the order of first use.
template <> class SingletonData<void> : public ManagerLife {
public:
    // Appends the manager to the registry and initialises it. Ignores an empty one.
    static void PushSingleton(const Shared<SingletonData<>>& manager);
    // In order of registration, also those that register meanwhile. The first failure ends it with false.
    static bool InitSingletons();
    // From the first to the last; one that another's release brings back to life goes as well.
    static void ReleaseSingletons();

    inline static Lasting<std::vector<Shared<SingletonData<>>>> singletonList;

    virtual void ReleaseSingleton() = 0;

protected:
    SingletonData() = default;
    SingletonData(const SingletonData&) = delete;
};

template <class T> class SingletonData : public SingletonData<>, public SharedSelf<T> {
public:
    // The one manager of this type; made, registered and initialised at the first use. Inside its own
    // initialisation this answers the same object.
    static Shared<T> Instance();

    void ReleaseSingleton() override;

private:
    inline static Lasting<Shared<T>> m_instance;
};

template <class T> Shared<T> SingletonData<T>::Instance() {
    CheckThread(typeid(T));
    if (!*m_instance) {
        *m_instance = MakeShared<T>();
        PushSingleton(*m_instance);
    }
    return *m_instance;
}

template <class T> void SingletonData<T>::ReleaseSingleton() {
    if (_initialized) {
        _initialized = false;
        initInstanceError.clear();
        CallReleaseInstance();
    }
    *m_instance = nullptr;
}
