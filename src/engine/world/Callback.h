#pragma once

#include <functional>
#include <memory>
#include <tuple>
#include <type_traits>
#include <utility>

#include "engine/world/Object.h"

// Comparable callbacks.
//
//     Callback<void(bool)> answer = Bind<&ShopWindow::OnAnswer>(this);       operation of an object
//     Callback<void()> click = Bind<&ShopWindow::OnClickRow>(this, index);   fixed arguments come first
//     Callback<void()> step = Bind<&Advance>();                              free or static function
//     Callback<void(int)> once = Bind(this, [=](int value) { ... });         equal only to its own copies
//
// A callback to a scene object, component or asset does nothing once its target is destroyed; a callback
// to a plain object (Shared, or `this` of a SharedSelf) keeps it alive. Bound to nothing it is empty. Two are
// equal when target and operation are the same; fixed arguments do not count, and overriding an operation
// does not make another one of it.
namespace engine {

template <class... Args> class Event;

namespace detail {

struct CallbackTarget {
    void* self = nullptr;               // an Object* when there is an id
    uint64_t id = 0;                    // of scene objects, components and assets
    std::shared_ptr<const void> plain;  // other ones
    bool isMissing = false;
};

template <class T> CallbackTarget TargetOf(T* target) {
    if constexpr (std::is_base_of_v<Object, T>) {
        if (target == nullptr) return {.isMissing = true};
        return {static_cast<Object*>(const_cast<std::remove_const_t<T>*>(target)), Object::IdOf(target)};
    } else {
        return {const_cast<std::remove_const_t<T>*>(target), 0, target->shared_from_this()};
    }
}
template <class T> CallbackTarget TargetOf(const Ref<T>& target) { return TargetOf(target.Get()); }
template <class T> CallbackTarget TargetOf(const Shared<T>& target) {
    return {const_cast<std::remove_const_t<T>*>(target.Get()), 0, target.Std(), !target};
}

template <class T> T& TargetAs(void* self) {
    if constexpr (std::is_base_of_v<Object, T>)
        return *static_cast<T*>(static_cast<Object*>(self));
    else
        return *static_cast<T*>(self);
}

template <class T> std::type_identity<T> TypeOfTarget(T* const&);
template <class T> std::type_identity<T> TypeOfTarget(const Ref<T>&);
template <class T> std::type_identity<T> TypeOfTarget(const Shared<T>&);

// The three things that can be bound. Each is called with the target's address and the callback's arguments.
template <auto Operation, class T, class... Fixed> struct BoundOperation {
    static const void* Identity() { return OperationIdentity<Operation>(); }

    template <class... Args>
    auto operator()(void* self, Args&&... args) const
        -> std::invoke_result_t<decltype(Operation), T&, const Fixed&..., Args...> {
        return std::apply(
            [&](const Fixed&... values) -> decltype(auto) {
                return (TargetAs<T>(self).*Operation)(values..., std::forward<Args>(args)...);
            },
            fixed);
    }
    [[no_unique_address]] std::tuple<Fixed...> fixed;
};

template <auto Function, class... Fixed> struct BoundFunction {
    static const void* Identity() { return OperationIdentity<Function>(); }

    template <class... Args>
    auto operator()(void*, Args&&... args) const
        -> std::invoke_result_t<decltype(Function), const Fixed&..., Args...> {
        return std::apply(
            [&](const Fixed&... values) -> decltype(auto) {
                return Function(values..., std::forward<Args>(args)...);
            },
            fixed);
    }
    [[no_unique_address]] std::tuple<Fixed...> fixed;
};

template <class Function> struct BoundLambda {
    template <class... Args>
    auto operator()(void*, Args&&... args) const -> std::invoke_result_t<Function&, Args...> {
        return function(std::forward<Args>(args)...);
    }
    mutable Function function;
};

// What Bind answers; turns into any callback whose arguments fit.
template <class Bound> struct Binding {
    CallbackTarget target;
    Bound bound;
};

template <class Bound, class Result, class... Args>
concept Fits = std::is_invocable_r_v<Result, const Bound&, void*, Args...>;

}  // namespace detail

template <class Signature> class Callback;

template <class Result, class... Args> class Callback<Result(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Bound>
    requires detail::Fits<Bound, Result, Args...> Callback(detail::Binding<Bound> binding) {
        if (binding.target.isMissing) return;
        self = binding.target.self;
        id = binding.target.id;
        if constexpr (std::is_empty_v<Bound> && requires { Bound::Identity(); }) {
            kept = std::move(binding.target.plain);
            call = [](void* self, const void*, Passed<Args>... args) -> Result {
                return Bound()(self, std::forward<Args>(args)...);
            };
        } else {
            kept = std::make_shared<Kept<Bound>>(std::move(binding.target.plain), std::move(binding.bound));
            call = [](void* self, const void* kept, Passed<Args>... args) -> Result {
                return static_cast<const Kept<Bound>*>(kept)->bound(self, std::forward<Args>(args)...);
            };
        }
        if constexpr (requires { Bound::Identity(); })
            identity = Bound::Identity();
        else
            identity = kept.get();
    }

    // False when empty or when its target is destroyed.
    explicit operator bool() const {
        return call != nullptr && (id == 0 || Object::IdOf(static_cast<const Object*>(self)) == id);
    }

    // An empty or dead callback does nothing and answers a default value.
    Result operator()(Args... args) const {
        if (!*this) return Result();
        const std::shared_ptr<const void> inUse = kept;  // the call may replace this callback
        return call(self, inUse.get(), std::forward<Args>(args)...);
    }

    bool operator==(const Callback& other) const {
        return identity == other.identity && self == other.self && id == other.id;
    }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    template <class... EventArgs> friend class Event;

    template <class Bound> struct Kept {
        Kept(std::shared_ptr<const void> target, Bound bound)
            : target(std::move(target)), bound(std::move(bound)) {}
        std::shared_ptr<const void> target;
        Bound bound;
    };

    // For events, whose list keeps the callback during the call.
    void CallInPlace(Args... args) const { call(self, kept.get(), std::forward<Args>(args)...); }

    // Small values travel in registers.
    template <class T>
    using Passed = std::conditional_t<std::is_trivially_copyable_v<T> && sizeof(T) <= 16, T, T&&>;

    Result (*call)(void* self, const void* kept, Passed<Args>... args) = nullptr;
    void* self = nullptr;
    uint64_t id = 0;
    const void* identity = nullptr;
    std::shared_ptr<const void> kept;  // a plain target, and whatever the binding holds
};

template <auto Operation, class Target, class... Fixed>
requires std::is_member_function_pointer_v<decltype(Operation)>
auto Bind(const Target& target, Fixed... fixed) {
    using T = typename decltype(detail::TypeOfTarget(target))::type;
    using Bound = detail::BoundOperation<Operation, T, Fixed...>;
    return detail::Binding<Bound>{detail::TargetOf(target), Bound{{std::move(fixed)...}}};
}

template <auto Function, class... Fixed>
requires(!std::is_member_function_pointer_v<decltype(Function)>) auto Bind(Fixed... fixed) {
    using Bound = detail::BoundFunction<Function, Fixed...>;
    return detail::Binding<Bound>{{}, Bound{{std::move(fixed)...}}};
}

template <class Target, class Function> auto Bind(const Target& target, Function function) {
    using Bound = detail::BoundLambda<Function>;
    return detail::Binding<Bound>{detail::TargetOf(target), Bound{std::move(function)}};
}

}  // namespace engine
