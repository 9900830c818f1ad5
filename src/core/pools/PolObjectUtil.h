#pragma once

#include "core/Game.h"
#include "engine/world/SceneObject.h"

// Two names for the end of a scene object that belongs to no pool.
struct PolObjectUtil {
    static void SwitchDestroy(const Ref<SceneObject>& object) { Destroy(object); }
    static void SwitchDestroyObject(const Ref<SceneObject>& object) { Destroy(object); }
};
