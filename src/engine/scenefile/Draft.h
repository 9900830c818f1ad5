#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/scenefile/SceneText.h"

namespace engine {

// A first, complete scene for a component class, from nothing but its description: a child widget for every
// reference, three for a list of them, the parts of components it refers to, and a button for every operation that
// scenes bind. It is laid out so that a person can read and press everything, and meant to be edited.
std::vector<SceneNode> DraftScene(const TypeInfo& component);

// The same as live objects, for tests: the component with all that its class expects to find in its scene.
Ref<Component> MakeDraft(const TypeInfo& component, const Ref<SceneObject>& parent = nullptr);
template <class T> Ref<T> MakeDraft(const Ref<SceneObject>& parent = nullptr) {
    return RefCast<T>(MakeDraft(T::StaticType(), parent));
}

}  // namespace engine
