#pragma once

#include <string_view>

#include "core/Game.h"
#include "engine/world/SceneObject.h"

// Orders objects by their place among their siblings, missing ones last.
struct TutorialComparer_LowSiblingGO {
    static int32_t Compare(const Ref<SceneObject>& left, const Ref<SceneObject>& right);
    bool operator()(const Ref<SceneObject>& left, const Ref<SceneObject>& right) const {
        return Compare(left, right) < 0;
    }
};

struct TutorialComparer {
    static TutorialComparer_LowSiblingGO GetLowSiblingGO() { return {}; }
};

// Finds the active object that a task names. Of several with that name, those on the layer "Tutorial" come first.
struct TutorialObjectFinder {
    static Ref<SceneObject> FindTutorialObject(std::string_view name);  // none while no entry runs
    static Ref<SceneObject> FindTutorialObject(std::string_view name, const Ref<SceneObject>& parent);
};
