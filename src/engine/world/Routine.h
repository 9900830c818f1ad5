#pragma once

#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/world/Object.h"

// Work over several frames.
//
//     Routine ShopWindow::OnProcess_Open() {
//         co_await NextFrame();
//         co_await WaitSeconds(0.5f);
//         co_await FadeIn();                        // another routine, until its end
//     }
//     StartRoutine(_curProcess, OnProcess_Open());
//
// Calling the operation starts nothing: it answers a routine that a component can start, another routine can
// await, or a caller can step by hand. It keeps what it is an operation of: a plain object (SharedSelf) alive,
// a scene object's memory in place. Parameters are taken by value, scene objects as Ref; the compiler refuses
// others. In a co_await statement build non-trivial temporaries (capturing lambdas, braced values, ?: on
// classes) in a local on the line before: g++ 12 copies them wrongly.
//
// co_await takes
// - a wait: NextFrame(), WaitSeconds(...) and so on, see below;
// - a Routine, which then lives and dies with the owner of this one (std::move one that was kept).
// A routine that ends lets the one that awaits it go on in the same frame; one that throws takes it along.
namespace engine {

class RoutineFrame;  // what is kept of a running routine

// Stays valid, comparable and harmless long after the routine has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    RoutineHandle(std::nullptr_t) {}

    bool IsRunning() const;  // started and neither ended nor stopped
    void Stop() const;       // a routine may stop itself, and then carries on to the end of its current step

    explicit operator bool() const { return id != 0; }  // it was ever given a routine
    bool operator==(const RoutineHandle& other) const = default;

private:
    friend class RoutineFrame;
    RoutineHandle(RoutineFrame* frame, uint64_t id) : frame(frame), id(id) {}

    RoutineFrame* frame = nullptr;
    uint64_t id = 0;
};

class Routine {
public:
    Routine() = default;
    Routine(Routine&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(frame, other.frame);
        return *this;
    }
    ~Routine() {
        if (frame != nullptr) Drop();
    }

    // By hand, as a rule once a frame: runs to the next wait. False once it has ended. A wait for seconds holds
    // it until it is over; any other is over at the next step.
    bool Step();
    bool IsDone() const;

private:
    friend class RoutineFrame;
    explicit Routine(RoutineFrame* frame) : frame(frame) {}
    void Drop();

    RoutineFrame* frame = nullptr;
};

namespace detail {

enum class RoutineWait : uint8_t { Frame, Seconds, RealSeconds, FixedStep, EndOfFrame };

// What the routine that is just suspending waits for.
struct AskedWait {
    RoutineWait kind = RoutineWait::Frame;
    float seconds = 0;
};
inline constinit AskedWait askedWait;

template <RoutineWait kind> struct PhaseAwaiter {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept { askedWait.kind = kind; }
    void await_resume() const noexcept {}
};

template <RoutineWait kind> struct SecondsAwaiter {
    float seconds;

    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<>) const noexcept {
        askedWait = {seconds > 0 ? kind : RoutineWait::Frame, seconds};
    }
    void await_resume() const noexcept {}
};

}  // namespace detail

inline auto NextFrame() { return detail::PhaseAwaiter<detail::RoutineWait::Frame>(); }
// Game time: ends in the first frame at or after it; zero or less waits one frame.
inline auto WaitSeconds(float seconds) {
    return detail::SecondsAwaiter<detail::RoutineWait::Seconds>{seconds};
}
inline auto WaitRealSeconds(float seconds) {
    return detail::SecondsAwaiter<detail::RoutineWait::RealSeconds>{seconds};
}
inline auto NextFixedStep() { return detail::PhaseAwaiter<detail::RoutineWait::FixedStep>(); }
// As many fixed steps as fill that time: the same at every frame rate.
Routine WaitSteps(float seconds);
// After drawing, also without a screen.
inline auto EndOfFrame() { return detail::PhaseAwaiter<detail::RoutineWait::EndOfFrame>(); }

// ---- What the compiler needs to make an operation a routine ----

namespace detail {

struct RoutineAwaiter {
    bool isReady = false;
    bool await_ready() const noexcept { return isReady; }
    void await_resume() const noexcept {}
};
struct NestedAwaiter : RoutineAwaiter {
    RoutineFrame* nested;
    void await_suspend(std::coroutine_handle<> self) const noexcept;
};
struct EndAwaiter : RoutineAwaiter {
    void await_suspend(std::coroutine_handle<> self) const noexcept;
};

struct RoutinePromiseBase {
    static void* operator new(size_t size);
    static void operator delete(void* memory);

    std::suspend_always initial_suspend() const noexcept { return {}; }
    EndAwaiter final_suspend() const noexcept { return {}; }
    void return_void() const {}

    template <RoutineWait kind> auto await_transform(PhaseAwaiter<kind> wait) const { return wait; }
    template <RoutineWait kind> auto await_transform(SecondsAwaiter<kind> wait) const { return wait; }
    NestedAwaiter await_transform(Routine&& nested) const;

protected:
    static Routine MakeRoutine(std::coroutine_handle<> self);
    static void OnException(std::coroutine_handle<> self);
};

// What a routine keeps of the object whose operation it is.
struct KeepNothing {
    KeepNothing(const auto&...) {}
};
struct KeepMemory {
    KeepMemory(const Object& self, const auto&...) : self(&self) { ++Object::PinsOf(&self); }
    KeepMemory(const KeepMemory&) = delete;
    ~KeepMemory() { --Object::PinsOf(self); }
    const Object* self;
};
struct KeepAlive {
    KeepAlive(const auto& self, const auto&...) : self(self.shared_from_this()) {}
    std::shared_ptr<const void> self;
};

// A lambda, whose type is still incomplete within its own body: the check comes at the end of the file.
template <class Lambda> struct KeepNoCaptures {
    KeepNoCaptures(const auto&...) {
        static_assert(std::is_empty_v<Lambda>,
                      "the captures of a lambda are gone after its first wait: use parameters");
    }
};

template <class Self> constexpr auto* ChooseKeep() {
    if constexpr (!requires { sizeof(Self); }) {
        return static_cast<KeepNoCaptures<Self>*>(nullptr);
    } else if constexpr (std::is_base_of_v<Object, Self>) {
        return static_cast<KeepMemory*>(nullptr);
    } else {
        static_assert(
            requires(Self & self) { self.shared_from_this(); },
            "routines are operations of scene objects, components and SharedSelf classes, or free "
            "functions that take their parameters by value");
        return static_cast<KeepAlive*>(nullptr);
    }
}
template <class Self> using KeepFor = std::remove_pointer_t<decltype(ChooseKeep<Self>())>;

template <class Keep> struct RoutinePromise final : RoutinePromiseBase {
    template <class... Args> explicit RoutinePromise(const Args&... args) : keep(args...) {}

    Routine get_return_object() { return MakeRoutine(Self()); }
    void unhandled_exception() { OnException(Self()); }

private:
    std::coroutine_handle<> Self() { return std::coroutine_handle<RoutinePromise>::from_promise(*this); }
    [[no_unique_address]] Keep keep;
};

template <class... Args> constexpr bool CheckRoutineParameters() {
    static_assert(((!std::is_reference_v<Args> && !std::is_convertible_v<Args, const volatile Object*>)&&...),
                  "a routine takes its parameters by value, scene objects as Ref");
    return true;
}

template <class... Args> struct RoutineTraits {
    static_assert(CheckRoutineParameters<Args...>());
    using promise_type = RoutinePromise<KeepNothing>;
};
// A reference comes first where the operation's own object does.
template <class Self, class... Args> struct RoutineTraits<Self&, Args...> {
    static_assert(CheckRoutineParameters<Args...>());
    using promise_type = RoutinePromise<KeepFor<Self>>;
};

}  // namespace detail

}  // namespace engine

template <class... Args>
struct std::coroutine_traits<engine::Routine, Args...> : engine::detail::RoutineTraits<Args...> {};
