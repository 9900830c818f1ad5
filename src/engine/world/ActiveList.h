#pragma once

#include <vector>

#include "engine/world/Object.h"

namespace engine {

// The components of one kind that are active and enabled, in the order in which they became so. Their enable
// and disable hooks keep it.
template <class T> class ActiveList {
public:
    void Add(T* component) { items.emplace_back(component); }
    void Remove(T* component) { std::erase(items, Ref<T>(component)); }
    const std::vector<Ref<T>>& All() const { return items; }

private:
    std::vector<Ref<T>> items;
};

}  // namespace engine
