#pragma once

#include "core/Game.h"
#include "engine/Time.h"

// Time that no time scale touches.
struct RealTime {
    static float time() { return Time::UnscaledSinceStart(); }
    static float deltaTime() { return Time::UnscaledDeltaTime(); }
};
