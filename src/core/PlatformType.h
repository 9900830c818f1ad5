#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The platforms and stores the client can run on.
DESCRIBED_ENUM(PlatformType, int32_t, PlatformType_unknown = 0, Windows, Android, IOS)

DESCRIBED_ENUM(MarketType, int32_t, Apple_Appstore = 0, Google_GooglePlay)
