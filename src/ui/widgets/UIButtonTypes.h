#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// When a button sounds and shows its effect, and which.
DESCRIBED_ENUM(UIButtonEventType, int32_t, Click = 0, Down)

DESCRIBED_ENUM(UIButtonEffectType, int32_t, Normal = 0, Particle, ParticleBox, ParticleTab, ParticleSelect)
