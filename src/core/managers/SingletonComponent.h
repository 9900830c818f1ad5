#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "core/Game.h"
#include "core/managers/AbleInstance.h"
#include "core/managers/ManagerLife.h"
#include "engine/world/Component.h"
#include "engine/world/Scene.h"

// Managers that are scene components, because they need frames, routines or scene objects of their own.
//
//     class SoundMgr : public SingletonComponent<SoundMgr> {
//         DESCRIBED_COMPONENT
//     public:
//         void PlayMusic(std::string name);                 SoundMgr::Instance()->PlayMusic("lobby")
//     protected:
//         void AwakeInstance() override;                    once, at registration: own containers, settings
//         bool InitInstance() override;                     once; false after a failure, see initInstanceError
//         void ReleaseInstance() override;                  undoes InitInstance, clears the manager's events
//     };
//     DESCRIBE_COMPONENT(SoundMgr, SingletonComponent<SoundMgr>, FIELDS())
//
// Registration does not initialise: only Initialize and InitSingletons do.
template <class T = void> class SingletonComponent;

// What all of them have in common: one registry, in the order of registration.
template <> class SingletonComponent<void> : public Component, public ManagerLife {
public:
    // Keeps the manager through scene loads, appends it to the registry and awakes it. Ignores an empty one.
    static void PushSingleton(const Ref<SingletonComponent<>>& manager);
    // In order of registration, also those that register meanwhile. The first failure ends it with false.
    static bool InitSingletons();
    // In three passes from the last to the first: ends all routines, deactivates all objects, releases all.
    // While it runs no component manager can be looked up.
    static void ReleaseSingletons();

    inline static Lasting<std::vector<Ref<SingletonComponent<>>>> singletonList;

    virtual void AwakeSingleton() { AwakeInstance(); }
    virtual void ReleaseSingleton() = 0;
    bool isInitialized() const { return _initialized; }

protected:
    virtual void AwakeInstance() {}
    [[noreturn]] static void ThrowDestroyed(const std::type_info& type);

    inline static Lasting<bool> _isProcessing_Release;
};

template <class T> class SingletonComponent : public SingletonComponent<> {
public:
    // The one manager of this type: known already, found in a loaded scene, or made now on an object
    // "(Singleton)" + type name. Throws while IsQuitting: hooks that run during a teardown must ask that first.
    static Ref<T> Instance();
    // Component managers are closed: for a restart, or because the program ends.
    static bool IsQuitting() { return !*AbleInstance::isAble || *m_appQuitting || *_isProcessing_Release; }

    void ReleaseSingleton() override;

protected:
    // A second manager of the same type stays unregistered and idle.
    void OnCreate() final;
    void OnApplicationQuit() override;

private:
    inline static Lasting<Ref<T>> m_instance;
    inline static Lasting<bool> m_appQuitting;
};

template <class T> Ref<T> SingletonComponent<T>::Instance() {
    CheckThread(typeid(T));
    if (IsQuitting()) ThrowDestroyed(typeid(T));
    if (!*m_instance) {
        *m_instance = Scenes::FindComponent<T>();
        if (*m_instance)
            PushSingleton(*m_instance);
        else
            *m_instance = SceneObject::Create("(Singleton)" + std::string(T::StaticType().name))
                              ->template AddComponent<T>();
    }
    return *m_instance;
}

template <class T> void SingletonComponent<T>::OnCreate() {
    if (*m_instance) return;
    *m_instance = Ref<T>(static_cast<T*>(this));
    PushSingleton(*m_instance);
}

template <class T> void SingletonComponent<T>::ReleaseSingleton() {
    if (_initialized) {
        _initialized = false;
        initInstanceError.clear();
        if (*m_instance) (*m_instance)->CallReleaseInstance();
    }
    // With its object, which survives scene loads and would otherwise stay behind at every restart.
    if (*m_instance) Destroy((*m_instance)->GetObject());
    *m_instance = nullptr;
}

template <class T> void SingletonComponent<T>::OnApplicationQuit() {
    if (_initialized) CallReleaseInstance();
    *m_appQuitting = true;
    *m_instance = nullptr;
}
