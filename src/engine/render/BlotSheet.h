#pragma once

#include <vector>

#include "engine/space/FlatRenderer.h"

namespace engine {

// All blots side by side in one picture. Its alpha is their shape; its red says where they are white-hot.
struct BlotSheet {
    static constexpr int32_t columns = 4;
    static constexpr int32_t cellSize = 128;
    static constexpr int32_t size = columns * cellSize;

    static std::vector<Color32> Paint();  // the lowest row first
    // Where a point of a blot, in 0..1, lies on the sheet.
    static Vector2 Place(Blot blot, Vector2 uv);
};

}  // namespace engine
