#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// How visual effects are attached and turned, and the kinds of their parts.
DESCRIBED_ENUM(EFFECT_ATTACH_TYPE, int32_t, ONCE_POSITION = 0, ATTACH, UPDATE, TARGET_ONCE_POSITION,
               TARGET_ATTACH, TARGET_UPDATE, ONCE_FRONT, ONCE_BIG_FRONT)

DESCRIBED_ENUM(EFFECT_FORWARD_TYPE, int32_t, ACTOR = 0, PARENT, TEAM)

DESCRIBED_ENUM(ElementUnitType, int32_t, Animator = 0, AnimationSpriteSheet, AnimationScrollTexture,
               ParticleSystem, TrailRenderer, End)
