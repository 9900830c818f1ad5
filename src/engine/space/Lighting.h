#pragma once

#include "engine/math/Color.h"

namespace engine {

// The light that comes from everywhere, for all scenes together. An intensity below 1 dims the lamps, too:
// that is how a scene goes dark.
class Lighting {
public:
    static const Color& GetAmbientColor();
    static void SetAmbientColor(const Color& color);
    static float GetAmbientIntensity();
    static void SetAmbientIntensity(float intensity);
};

}  // namespace engine
