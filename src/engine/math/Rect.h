#pragma once

#include "engine/math/Vector2.h"

namespace engine {

// `x`, `y` is the corner with the lowest values.
struct Rect {
    DESCRIBED_RECORD
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float XMin() const { return x; }
    constexpr float YMin() const { return y; }
    constexpr float XMax() const { return x + width; }
    constexpr float YMax() const { return y + height; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr Vector2 Size() const { return {width, height}; }
    static constexpr Rect FromMinMax(Vector2 min, Vector2 max) {
        return {min.x, min.y, max.x - min.x, max.y - min.y};
    }

    // The lower edges belong to it, the upper ones do not.
    constexpr bool Contains(Vector2 point) const {
        return point.x >= x && point.x < XMax() && point.y >= y && point.y < YMax();
    }
    constexpr bool Overlaps(const Rect& other) const {
        return other.XMax() > x && other.x < XMax() && other.YMax() > y && other.y < YMax();
    }
    constexpr bool operator==(const Rect&) const = default;
};

}  // namespace engine
