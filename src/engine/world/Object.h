#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/world/Type.h"

namespace engine {

// Whatever scenes and code hold by Ref: scene objects, components and assets. Objects are made with `new`
// by the operations that own them (SceneObject::Create, AddComponent, loading) and end with Destroy or
// DestroyNow. From then on every Ref to them is empty; the memory goes later, between two frames.
//
// Object must be the first base of every class derived from it, and never a virtual one.
class Object {
public:
    virtual ~Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;

    virtual const TypeInfo& GetType() const = 0;
    static const TypeInfo& StaticType();

    // Never 0 and never used again for another object.
    uint64_t GetId() const { return IdOf(this); }

    // The identity that stands in front of an object's memory; 0 once it is destroyed.
    static uint64_t IdOf(const Object* object) {
        return *reinterpret_cast<const uint64_t*>(reinterpret_cast<const char*>(object) - headerSize);
    }

    // How many routines are inside one of this object's operations. Its memory, and the object in it, must
    // stay while there are any, destroyed or not. Lies in the header behind the identity; 0 in a new object.
    static uint32_t& PinsOf(const Object* object) {
        return *reinterpret_cast<uint32_t*>(reinterpret_cast<char*>(const_cast<Object*>(object)) -
                                            headerSize + 8);
    }

    static void* operator new(size_t size);
    static void operator delete(void* memory);

protected:
    Object() = default;

    // For pooled objects whose next use must not be taken for the last: every Ref to it becomes empty and every
    // callback to it ends, as if it had been destroyed and made anew.
    void RenewIdentity();

private:
    friend class ObjectMemory;
    static constexpr size_t headerSize = 16;
};

// A checked reference that owns nothing. It is empty as soon as its target is destroyed, and `->` on an
// empty one throws EmptyReferenceError. Two empty references are equal; as a map key a reference goes by
// its target's identity. Trivially copyable. Never store a raw pointer to an Object: store this.
template <class T> class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : target(target), id(target == nullptr ? 0 : Object::IdOf(target)) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : target(other.target), id(other.id) {}

    T* Get() const { return IsAlive() ? static_cast<T*>(target) : nullptr; }
    explicit operator bool() const { return IsAlive(); }
    T* operator->() const { return Checked(); }
    T& operator*() const { return *Checked(); }

    // Stays the same after the target is gone; 0 if there never was one.
    uint64_t GetId() const { return id; }

    template <class U> bool operator==(const Ref<U>& other) const {
        return IsAlive() ? id == other.GetId() : !other;
    }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return !IsAlive(); }

private:
    template <class U> friend class Ref;

    bool IsAlive() const { return id != 0 && Object::IdOf(target) == id; }
    T* Checked() const {
        if (!IsAlive()) ThrowEmptyReference(typeid(T).name());
        return static_cast<T*>(target);
    }

    Object* target = nullptr;
    uint64_t id = 0;
};

template <class T, class U> Ref<T> RefCast(const Ref<U>& from) {
    return Ref<T>(dynamic_cast<T*>(from.Get()));
}

// At the end of the frame; until then the target is whole. A scene object goes with its children and
// components. Empty references are ignored.
void Destroy(const Ref<Object>& target);
// Inside the call: its hooks run and it is gone for every holder. The code that is running finishes.
void DestroyNow(const Ref<Object>& target);

}  // namespace engine

// Maps and sets go by the identity, so that the keys of destroyed targets stay apart.
template <class T> struct std::hash<engine::Ref<T>> {
    size_t operator()(const engine::Ref<T>& reference) const {
        return std::hash<uint64_t>()(reference.GetId());
    }
};
template <class T> struct std::equal_to<engine::Ref<T>> {
    bool operator()(const engine::Ref<T>& a, const engine::Ref<T>& b) const { return a.GetId() == b.GetId(); }
};
template <class T> struct std::less<engine::Ref<T>> {
    bool operator()(const engine::Ref<T>& a, const engine::Ref<T>& b) const { return a.GetId() < b.GetId(); }
};
