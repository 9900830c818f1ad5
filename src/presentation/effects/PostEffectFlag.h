#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// The effects that are laid over the finished picture.
DESCRIBED_ENUM(PostEffectFlag, int32_t, None = 0, MotionBlur = 1, Blur = 2, Bloom = 4, Grayscale = 8,
               Fisheye = 16, Vortex = 32, SunShafts = 64, Antialiasing = 128, Fade = 256)
FLAGS(PostEffectFlag)
