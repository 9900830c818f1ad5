#pragma once

#include <utility>

namespace engine {

// State that outlives a restart of the game: static fields, caches, singletons. Whatever is kept in a Lasting is
// known in one place, so that each test begins as a fresh program does.
//
//     static Lasting<std::map<int32_t, std::string>> names;       names->find(3)
//     static Lasting<float> volume{0.5f};                         *volume = 1;
class LastingState {
public:
    // Back to the first value, in the order in which they were made.
    static void ResetAll();

    LastingState(const LastingState&) = delete;

protected:
    LastingState();
    ~LastingState();
    virtual void Reset() = 0;
};

template <class T> class Lasting final : public LastingState {
public:
    Lasting() = default;
    explicit Lasting(T first) : first(first), value(std::move(first)) {}

    T& operator*() { return value; }
    const T& operator*() const { return value; }
    T* operator->() { return &value; }
    const T* operator->() const { return &value; }

private:
    void Reset() override { value = first; }

    const T first{};
    T value{};
};

// For what no single value holds: the function puts it back.
class LastingReset final : public LastingState {
public:
    explicit LastingReset(void (*reset)()) : reset(reset) {}

private:
    void Reset() override { reset(); }

    void (*reset)();
};

}  // namespace engine
