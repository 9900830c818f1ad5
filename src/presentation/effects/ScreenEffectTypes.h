#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// The kinds of screen effects, and which of them the player or the scene leaves out.
DESCRIBED_ENUM(ScreenEffectType, int32_t, Move = 0, Zoom, Shake, DarkChange, ColorChange, SpeedChange,
               BackgroundEffect, LookAtTarget, BossAttack, ObjectShake, ZoomForward, FadeOutIn,
               PostProcess_Vignette, End)

DESCRIBED_ENUM(ScreenEffectFlag, int32_t, None = 0, IgnoreCameraMove = 1, IgnoreCameraZoom = 2,
               IgnoreCameraShake = 4, IgnoreDarkChange = 8, IgnoreColorChange = 16, IgnoreSpeedChange = 32,
               IgnoreBackgroundEffect = 64, IgnoreLookAtTarget = 128, IgnoreCameraZoomFoward = 256,
               IgnoreFadeOutIn = 512)
FLAGS(ScreenEffectFlag)
