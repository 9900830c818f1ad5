#pragma once

#include <algorithm>
#include <vector>

#include "engine/math/Rect.h"

namespace engine {

// Takes a hole out of some rectangles. What is left of each one is up to four others beside each other.
inline void CutOut(std::vector<Rect>& parts, const Rect& hole) {
    if (std::ranges::none_of(parts, [&](const Rect& part) { return part.Overlaps(hole); })) return;
    std::vector<Rect> rest;
    const auto keep = [&](Vector2 min, Vector2 max) {
        if (min.x < max.x && min.y < max.y) rest.push_back(Rect::FromMinMax(min, max));
    };
    for (const Rect& part : parts) {
        if (!part.Overlaps(hole)) {
            rest.push_back(part);
            continue;
        }
        const float left = std::max(part.XMin(), hole.XMin()), right = std::min(part.XMax(), hole.XMax());
        keep(part.Min(), {left, part.YMax()});
        keep({right, part.YMin()}, part.Max());
        keep({left, part.YMin()}, {right, hole.YMin()});
        keep({left, hole.YMax()}, {right, part.YMax()});
    }
    parts.swap(rest);
}

}  // namespace engine
