/*
 * Blends colors and converts them to bytes, clamping each part before scaling: 1.2 gives 255, and
 * 0.5 becomes 127.5, which rounds to the even 128.
 */
#include "engine/math/Color.h"

#include "engine/math/Color32.h"
#include "engine/math/Math.h"

namespace engine {

DESCRIBE(Color, r, g, b, a)
DESCRIBE(Color32, r, g, b, a)

Color Color::Lerp(const Color& from, const Color& to, float t) {
    return from + (to - from) * Math::Clamp01(t);
}

Color32::Color32(const Color& color) {
    const auto part = [](float value) {
        return static_cast<uint8_t>(Math::RoundToInt(Math::Clamp01(value) * 255));
    };
    r = part(color.r);
    g = part(color.g);
    b = part(color.b);
    a = part(color.a);
}

}  // namespace engine
