#pragma once

#include <tuple>
#include <utility>

#include "engine/Object.h"

// Comparable callbacks.
//
//     Callback<void(bool)> answer = Bind<&ShopWindow::OnAnswer>(this);       operation of an object
//     Callback<void()> click = Bind<&ShopWindow::OnClickRow>(this, index);   fixed arguments come first
//     Callback<void()> step = Bind<&Advance>();                              free or static function
//     Callback<void(int)> once = Bind(this, [=](int value) { ... });         equal only to its own copies
//
// A callback to a scene object, component or asset does nothing once its target is destroyed; a callback
// to a plain object (Shared, or `this` of a SharedSelf) keeps it alive. Two are equal when target and
// operation are the same; fixed arguments do not count.
namespace engine {

namespace detail {

struct CallbackTarget {
    Ref<Object> object;                 // scene-bound target, or
    std::shared_ptr<const void> plain;  // a plain one, kept alive; or neither for free functions
    bool isObject = false;

    bool IsAlive() const { return !isObject || object; }
    bool operator==(const CallbackTarget& other) const {
        return isObject == other.isObject && object.GetId() == other.object.GetId() && plain == other.plain;
    }
};

template <class T> CallbackTarget TargetOf(T* target) {
    if constexpr (std::is_base_of_v<Object, T>)
        return {Ref<Object>(target), nullptr, true};
    else
        return {nullptr, target->shared_from_this(), false};
}
template <class T> CallbackTarget TargetOf(const Ref<T>& target) { return {target, nullptr, true}; }
template <class T> CallbackTarget TargetOf(const Shared<T>& target) { return {nullptr, target.Std(), false}; }

template <class T> T* RawTarget(T* target) { return target; }
template <class T> T* RawTarget(const Ref<T>& target) { return target.Get(); }
template <class T> T* RawTarget(const Shared<T>& target) { return target.Get(); }

// What Bind answers; turns into any callback whose arguments fit.
template <class Function> struct Binding {
    CallbackTarget target;
    const void* identity;  // nullptr: that of the function object itself
    Function function;
};

}  // namespace detail

template <class Signature> class Callback;

template <class Result, class... Args> class Callback<Result(Args...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}
    template <class Function>
    Callback(detail::Binding<Function> binding)
        : target(std::move(binding.target)), function(std::make_shared<Holder<Function>>(std::move(binding.function))),
          identity(binding.identity != nullptr ? binding.identity : function.get()) {}

    // False when empty or when its target is destroyed.
    explicit operator bool() const { return function != nullptr && target.IsAlive(); }

    // An empty or dead callback does nothing and answers a default value.
    Result operator()(Args... args) const {
        if (!*this) return Result();
        const std::shared_ptr<const HolderBase> running = function;  // the call may replace this callback
        const std::shared_ptr<const void> keptAlive = target.plain;
        return running->Call(std::forward<Args>(args)...);
    }

    bool operator==(const Callback& other) const { return identity == other.identity && target == other.target; }
    bool operator==(std::nullptr_t) const { return !*this; }

private:
    struct HolderBase {
        virtual ~HolderBase() = default;
        virtual Result Call(Args... args) const = 0;
    };
    template <class Function> struct Holder final : HolderBase {
        explicit Holder(Function function) : function(std::move(function)) {}
        Result Call(Args... args) const override {
            if constexpr (std::is_void_v<Result>)
                function(std::forward<Args>(args)...);
            else
                return function(std::forward<Args>(args)...);
        }
        mutable Function function;
    };

    detail::CallbackTarget target;
    std::shared_ptr<const HolderBase> function;
    const void* identity = nullptr;
};

template <auto Operation, class Target, class... Fixed>
    requires std::is_member_function_pointer_v<decltype(Operation)>
auto Bind(const Target& target, Fixed... fixed) {
    auto function = [raw = detail::RawTarget(target), ... fixed = std::move(fixed)]<class... Args>(Args&&... args) {
        return (raw->*Operation)(fixed..., std::forward<Args>(args)...);
    };
    return detail::Binding<decltype(function)>{detail::TargetOf(target), &detail::operationIdentity<Operation>,
                                               std::move(function)};
}

template <auto Function, class... Fixed>
    requires(!std::is_member_function_pointer_v<decltype(Function)>)
auto Bind(Fixed... fixed) {
    auto function = [... fixed = std::move(fixed)]<class... Args>(Args&&... args) {
        return Function(fixed..., std::forward<Args>(args)...);
    };
    return detail::Binding<decltype(function)>{{}, &detail::operationIdentity<Function>, std::move(function)};
}

template <class Target, class Function> auto Bind(const Target& target, Function function) {
    return detail::Binding<Function>{detail::TargetOf(target), nullptr, std::move(function)};
}

}  // namespace engine
