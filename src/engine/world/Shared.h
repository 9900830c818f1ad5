#pragma once

#include <cstddef>
#include <functional>
#include <memory>
#include <stdexcept>

namespace engine {

// Thrown by `->` and `*` of an empty Ref or Shared. Whoever calls a hook, an event handler or a routine
// step catches it, logs it and goes on, so a missing object ends one call and never the game.
struct EmptyReferenceError : std::runtime_error {
    using std::runtime_error::runtime_error;
};
[[noreturn]] void ThrowEmptyReference(const char* typeName);

// Shared ownership of a plain object: a record, a list, a pooled descriptor. Two are equal when they
// point at the same object. A class that hands itself on derives from SharedSelf<T>.
template <class T> class Shared {
public:
    using element_type = T;

    Shared() = default;
    Shared(std::nullptr_t) {}
    Shared(std::shared_ptr<T> pointer) : pointer(std::move(pointer)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Shared(const Shared<U>& other) : pointer(other.Std()) {}

    T* Get() const { return pointer.get(); }
    explicit operator bool() const { return pointer != nullptr; }
    T* operator->() const { return Checked(); }
    T& operator*() const { return *Checked(); }
    const std::shared_ptr<T>& Std() const { return pointer; }

    template <class U> bool operator==(const Shared<U>& other) const { return Get() == other.Get(); }
    bool operator==(std::nullptr_t) const { return pointer == nullptr; }

private:
    T* Checked() const {
        if (!pointer) ThrowEmptyReference(typeid(T).name());
        return pointer.get();
    }

    std::shared_ptr<T> pointer;
};

template <class T, class... Args> Shared<T> MakeShared(Args&&... args) {
    return Shared<T>(std::make_shared<T>(std::forward<Args>(args)...));
}

template <class T, class U> Shared<T> SharedCast(const Shared<U>& from) {
    return Shared<T>(std::dynamic_pointer_cast<T>(from.Std()));
}

// Base of plain classes that need a Shared to themselves, to bind callbacks or run routines.
template <class T> class SharedSelf : public std::enable_shared_from_this<T> {
protected:
    Shared<T> Self() { return Shared<T>(this->shared_from_this()); }
};

}  // namespace engine

template <class T> struct std::hash<engine::Shared<T>> {
    size_t operator()(const engine::Shared<T>& value) const { return std::hash<T*>()(value.Get()); }
};
