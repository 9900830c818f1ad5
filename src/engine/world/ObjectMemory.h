#pragma once

#include <cstdint>

#include "engine/world/Object.h"

namespace engine {

// The memory of objects. It comes from blocks that are only ever used for other objects again, because a Ref
// reads the identity in front of its target long after that target is gone.
class ObjectMemory {
public:
    struct Header {
        uint64_t id;              // 0 once destroyed
        uint32_t pins;            // see Object::PinsOf
        uint32_t copyIndex : 24;  // scratch of ObjectCopier
        uint32_t sizeClass : 8;
    };
    static_assert(sizeof(Header) == Object::headerSize);

    static Header& HeaderOf(const Object* object) {
        return reinterpret_cast<Header*>(const_cast<Object*>(object))[-1];
    }

    // Empties every Ref to it. The object itself stays whole until Purge.
    static void Bury(Object* object);
    // Deletes what was buried and is not pinned. Only between frames, when no call can be inside such an object.
    static void Purge();

    static void* Allocate(size_t size);
    static void Free(void* memory);
    // Objects that hold memory now, the buried ones too.
    static size_t LiveCount();
};

}  // namespace engine
