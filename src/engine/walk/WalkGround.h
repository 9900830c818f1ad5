#pragma once

#include <cstdint>
#include <string>

#include "engine/math/Vector3.h"

namespace engine {

// The walkable ground of the loaded map. Every answer is final inside the call.
class WalkGround {
public:
    // As packed; forgets all holes, and the obstacles that stand cut theirs anew in the next step. Throws when
    // the layers are damaged.
    static void Load(const std::string& layers);
    // A level square around the origin at height 0, for trials and tests.
    static void LoadFlat(float side = 40);
    static void Unload();
    static bool IsLoaded();

    // The nearest point of the ground within `reach`, holes left out. All ground belongs to area bit 0.
    static bool FindNearest(const Vector3& point, float reach, Vector3& found, uint32_t areas = ~0u);

    // The engine calls it after the fixed updates of a step, the game never: cuts and closes holes, then moves
    // the agents in the order of enabling.
    static void Step(float seconds);
};

}  // namespace engine
