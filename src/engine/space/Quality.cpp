#include "engine/space/Quality.h"

#include "engine/math/Math.h"
#include "engine/world/Lasting.h"

namespace engine {

namespace {

struct Settings {
    int32_t level = Quality::levelCount - 1;
    ShadowMode shadows = ShadowMode::HardAndSoft;
    ShadowResolution shadowResolution = ShadowResolution::High;
    float shadowDistance = 40;
    int32_t bonesPerVertex = 4;
    int32_t targetFrameRate = -1;
    bool verticalSync = true;
};
Lasting<Settings> settings;

}  // namespace

int32_t Quality::GetLevel() { return settings->level; }
void Quality::SetLevel(int32_t level) { settings->level = Math::Clamp(level, 0, levelCount - 1); }
ShadowMode Quality::GetShadows() { return settings->shadows; }
void Quality::SetShadows(ShadowMode mode) { settings->shadows = mode; }
ShadowResolution Quality::GetShadowResolution() { return settings->shadowResolution; }
void Quality::SetShadowResolution(ShadowResolution resolution) { settings->shadowResolution = resolution; }
float Quality::GetShadowDistance() { return settings->shadowDistance; }
void Quality::SetShadowDistance(float distance) { settings->shadowDistance = distance; }
int32_t Quality::GetBonesPerVertex() { return settings->bonesPerVertex; }
void Quality::SetBonesPerVertex(int32_t count) { settings->bonesPerVertex = count; }
int32_t Quality::GetTargetFrameRate() { return settings->targetFrameRate; }
void Quality::SetTargetFrameRate(int32_t framesPerSecond) { settings->targetFrameRate = framesPerSecond; }
bool Quality::GetVerticalSync() { return settings->verticalSync; }
void Quality::SetVerticalSync(bool on) { settings->verticalSync = on; }

}  // namespace engine
