#pragma once

#include "engine/world/Listening.h"
#include "engine/world/Object.h"
#include "engine/world/Routine.h"

namespace engine {

class RectTransform;
class SceneObject;
class Transform;

namespace detail {
// The hooks that are called again and again, and only where a class overrides them.
enum UpdateHook : uint8_t { Fixed = 1, EachFrame = 2, Late = 4, All = 7 };
}  // namespace detail

// A piece of behaviour on a scene object. The constructor must leave a usable object: operations may be
// called before the create hook, which waits until the object is first active in its hierarchy.
//
//     class MenuButton : public Component {
//         DESCRIBED_COMPONENT            // the class starts private again after it
//     public:
//         void OnClick();
//         Ref<Text> label;
//     };
//     DESCRIBE_COMPONENT(MenuButton, Component, FIELDS(label), OPERATIONS(OnClick))      source file
//
// Described fields are what scene files set and copies take over; described operations (no argument or one)
// are what scenes may bind to events. A reference that the scene leaves out takes the part below that has the
// name of the field.
class Component : public Object {
public:
    const TypeInfo& GetType() const override { return StaticType(); }
    static const TypeInfo& StaticType();

    Ref<SceneObject> GetObject() const;
    const std::string& GetName() const;  // of the scene object
    Transform& GetTransform() const;
    RectTransform& GetRect() const;  // throws when the object has no layout rectangle

    template <class T> Ref<T> GetComponent() const;  // on the same object, by base class too

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool on);
    bool IsActiveAndEnabled() const;

    // Starts a routine: its first step runs inside the call. It ends with this component, and when the object
    // or an ancestor is deactivated. On an inactive object it is refused with a log line and an ended handle.
    RoutineHandle StartRoutine(Routine routine);
    // The same; `handle` is already written when the first step runs.
    void StartRoutine(RoutineHandle& handle, Routine routine);
    void StopRoutine(const RoutineHandle& handle);  // ended and empty handles are ignored
    void StopAllRoutines();

    // Subscribes until this component is next disabled, so it belongs into OnEnable:
    //     Listen(AccountMgr::eventChangedStamina, Bind<&StaminaBar::Refresh>(this));
    template <class AnyEvent> void Listen(AnyEvent& event, typename AnyEvent::Listener listener) {
        listening.Add(event, std::move(listener));
    }

protected:
    Component() = default;

    // Once, when the object is first active in its hierarchy.
    virtual void OnCreate() {}
    virtual void OnEnable() {}
    // Once, in the next start phase in which the component is active; before any update.
    virtual void OnStart() {}
    // Only classes that override these are called.
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    // Only where the create hook ran.
    virtual void OnDestroy() {}

    virtual void OnApplicationPause(bool /*paused*/) {}
    virtual void OnApplicationQuit() {}
    virtual void OnRectChanged() {}

    // For components that keep track of the tree. These run for inactive objects too, before the hooks above,
    // and may neither change the tree nor throw.
    virtual void OnAttached() {}      // inside AddComponent, loading and copying; fields are not yet set
    virtual void OnSwitchingOff() {}  // just before it is disabled
    // Only the transform of the object hears these two. New objects stand in their place from the start: only
    // the parent above hears of them.
    virtual void OnParentChanged() {}
    virtual void OnChildrenChanged() {}  // one came, left, moved or was switched, or a component here was

private:
    friend class ObjectCopier;
    friend class SceneObject;
    friend class World;
    friend class RoutineFrame;
    friend class RoutineScheduler;

    SceneObject* object = nullptr;     // nullptr once destroyed
    RoutineFrame* routines = nullptr;  // the first of those that run on this component
    Listening listening;
    bool enabled = true;
    bool created = false;
    bool enableHookRan = false;  // and the disable hook has not run since
    bool started = false;
    bool awaitsStart = false;  // in the list of the next start phase
    bool updating = false;     // started, enabled and active: what the update phases ask
    bool ending = false;       // Destroy hooks run or have run; nothing brings it back to life
    uint8_t updateHooks = 0;   // those that its class overrides
    uint8_t updateLists = 0;   // the same bits for the lists of updates that it stands in
};

}  // namespace engine

#define DESCRIBED_COMPONENT                                                                                  \
public:                                                                                                      \
    static const ::engine::TypeInfo& StaticType();                                                           \
    const ::engine::TypeInfo& GetType() const override { return StaticType(); }                              \
                                                                                                             \
private:

#define FIELDS(...) (__VA_ARGS__)
#define OPERATIONS(...) (__VA_ARGS__)

// DESCRIBE_COMPONENT(Type, Base, FIELDS(...), OPERATIONS(...)); the last may be missing, and each may be empty.
#define DESCRIBE_COMPONENT(Type, Base, Fields, ...)                                                          \
    const ::engine::TypeInfo& Type::StaticType() {                                                           \
        using Self [[maybe_unused]] = Type;                                                                  \
        static const std::vector<::engine::FieldInfo> fields{ENGINE_EACH_IN(ENGINE_FIELD, Fields)};          \
        static const std::vector<::engine::OperationInfo> operations{                                        \
            __VA_OPT__(ENGINE_EACH_IN(ENGINE_OPERATION, __VA_ARGS__))};                                      \
        static const ::engine::TypeInfo info = ::engine::detail::ObjectType(                                 \
            #Type, &Base::StaticType(), fields, operations, typeid(Type), sizeof(Type),                      \
            ::engine::detail::CreatorOf<Type>(), ENGINE_UPDATE_HOOKS(Type));                                 \
        return info;                                                                                         \
    }                                                                                                        \
    static const ::engine::detail::TypeRegistration registered_##Type{#Type, &Type::StaticType};

// Assets and other objects that are no components: the same without operations.
#define DESCRIBED_OBJECT DESCRIBED_COMPONENT
#define DESCRIBE_OBJECT(Type, Base, ...) DESCRIBE_COMPONENT(Type, Base, FIELDS(__VA_ARGS__))

#define ENGINE_UNWRAP(...) __VA_ARGS__
#define ENGINE_EACH_IN(macro, list) ENGINE_EACH_OF(macro, ENGINE_UNWRAP list)
#define ENGINE_EACH_OF(macro, ...) ENGINE_EACH(macro, __VA_ARGS__)

// A hook has the type of Component's own until a class overrides it. The lambda stands within the class, which may
// ask for its hooks; one that a base keeps private cannot be asked for, and so is overridden.
#define ENGINE_UPDATE_HOOKS(Type)                                                                            \
    []<class T>(const T*) {                                                                                  \
        return static_cast<uint8_t>(ENGINE_OVERRIDES(T, OnFixedUpdate) * ::engine::detail::Fixed |           \
                                    ENGINE_OVERRIDES(T, OnUpdate) * ::engine::detail::EachFrame |            \
                                    ENGINE_OVERRIDES(T, OnLateUpdate) * ::engine::detail::Late);             \
    }(static_cast<const Type*>(nullptr))
#define ENGINE_OVERRIDES(T, hook) (!requires { requires ::engine::detail::IsPlainHook<decltype(&T::hook)>; })

#define ENGINE_OPERATION(operation) ::engine::detail::OperationOf<&Self::operation>(#operation),

namespace engine::detail {

TypeInfo ObjectType(std::string_view name, const TypeInfo* base, std::span<const FieldInfo> fields,
                    std::span<const OperationInfo> operations, const std::type_info& cppType, size_t size,
                    Object* (*create)(), uint8_t updateHooks = 0);

template <class Hook> constexpr bool IsPlainHook = std::is_same_v<Hook, void (Component::*)()>;

template <class T> constexpr auto CreatorOf() -> Object* (*)() {
    if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>)
        return []() -> Object* { return new T(); };
    else
        return nullptr;
}

template <auto Operation, class Class, class Result, class... Args>
OperationInfo MakeOperation(std::string_view name, Result (Class::*)(Args...)) {
    static_assert(sizeof...(Args) <= 1, "scenes can pass one argument at most");
    OperationInfo info{name, nullptr, nullptr, OperationIdentity<Operation>()};
    if constexpr (sizeof...(Args) == 0) {
        info.call = [](Object& target, const void*) { (static_cast<Class&>(target).*Operation)(); };
    } else {
        using Argument = std::remove_cvref_t<std::tuple_element_t<0, std::tuple<Args...>>>;
        info.argument = &TypeOf<Argument>;
        info.call = [](Object& target, const void* argument) {
            (static_cast<Class&>(target).*Operation)(*static_cast<const Argument*>(argument));
        };
    }
    return info;
}

template <auto Operation> OperationInfo OperationOf(std::string_view name) {
    return MakeOperation<Operation>(name, Operation);
}

}  // namespace engine::detail

#include "engine/world/SceneObject.h"
