#pragma once

#include "engine/math/Color.h"

namespace engine {

// The light that comes from everywhere, for all scenes together.
class Lighting {
public:
    static const Color& GetAmbientColor();
    static void SetAmbientColor(const Color& color);
    static float GetAmbientIntensity();
    static void SetAmbientIntensity(float intensity);
};

}  // namespace engine
