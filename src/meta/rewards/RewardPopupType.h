#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What a reward window was opened for.
DESCRIBED_ENUM(RewardPopupType, int32_t, Default = 0, Attendance, Craft, Mail, Disassamble, PackageMaterial,
               ShopGamble, Explore)
