#pragma once

#include <cstdint>

#include "engine/world/Type.h"

namespace engine {

DESCRIBED_ENUM(ShadowMode, uint8_t, None, Hard, HardAndSoft)
DESCRIBED_ENUM(ShadowResolution, uint8_t, Low, Medium, High, VeryHigh)

// How much effort the drawing makes. The level is a value of its own; changing it changes none of the others.
class Quality {
public:
    static constexpr int32_t levelCount = 5;  // 0 is the lowest

    static int32_t GetLevel();
    static void SetLevel(int32_t level);  // the nearest that there is
    static void IncreaseLevel() { SetLevel(GetLevel() + 1); }

    static ShadowMode GetShadows();
    static void SetShadows(ShadowMode mode);
    static ShadowResolution GetShadowResolution();
    static void SetShadowResolution(ShadowResolution resolution);
    static float GetShadowDistance();  // in world units
    static void SetShadowDistance(float distance);
    static int32_t GetBonesPerVertex();
    static void SetBonesPerVertex(int32_t count);  // 1, 2 or 4; only kept, as every vertex follows one bone

    // Frames a second at most; -1: as many as the screen shows.
    static int32_t GetTargetFrameRate();
    static void SetTargetFrameRate(int32_t framesPerSecond);
    static bool GetVerticalSync();
    static void SetVerticalSync(bool on);
};

}  // namespace engine
