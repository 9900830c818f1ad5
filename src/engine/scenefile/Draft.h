#pragma once

#include "engine/world/Component.h"

namespace engine {

// For tests: a live component with all that its class expects to find in its scene, made from nothing but its
// description. Every reference has a child of the field's name, a list of them has three ("slots1"...), and the
// components that it refers to have their parts as well. Nothing is laid out.
Ref<Component> MakeDraft(const TypeInfo& component, const Ref<SceneObject>& parent = nullptr);
template <class T> Ref<T> MakeDraft(const Ref<SceneObject>& parent = nullptr) {
    return RefCast<T>(MakeDraft(T::StaticType(), parent));
}

}  // namespace engine
