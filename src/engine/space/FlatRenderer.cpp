/*
 * Blends between values spread evenly from 0 to 1, for numbers and colours alike; a single value
 * holds throughout.
 */
#include "engine/space/FlatRenderer.h"

#include <algorithm>

#include "engine/math/Math.h"

namespace engine {

DESCRIBE_COMPONENT(FlatRenderer, Renderer, FIELDS(blot, glow))

template <class T> static T Between(const std::vector<T>& values, float at, const T& none) {
    if (values.size() < 2) return values.empty() ? none : values[0];
    const float place = Math::Clamp01(at) * static_cast<float>(values.size() - 1);
    // Held to the last but one, so that a value follows even at the end: with three values, 1
    // gives place 2, index 1 and a full step to the last.
    const size_t before = std::min(static_cast<size_t>(Math::ToInt(place)), values.size() - 2);
    return values[before] + (values[before + 1] - values[before]) * (place - static_cast<float>(before));
}

float FlatRenderer::Along(const std::vector<float>& values, float at) { return Between(values, at, 1.0f); }

Color FlatRenderer::Along(const std::vector<Color>& values, float at) {
    return Between(values, at, Color::white);
}

}  // namespace engine
