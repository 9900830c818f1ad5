/*
 * Keeps one ambient colour and one intensity for the whole program; a reference from
 * GetAmbientColor shows later changes, and values are stored without a range check.
 */
#include "engine/space/Lighting.h"

#include "engine/world/Lasting.h"

namespace engine {

static Lasting<Color> ambientColor{Color{0.5f, 0.5f, 0.5f, 1}};
static Lasting<float> ambientIntensity{1};

const Color& Lighting::GetAmbientColor() { return *ambientColor; }
void Lighting::SetAmbientColor(const Color& color) { *ambientColor = color; }
float Lighting::GetAmbientIntensity() { return *ambientIntensity; }
void Lighting::SetAmbientIntensity(float intensity) { *ambientIntensity = intensity; }

}  // namespace engine
