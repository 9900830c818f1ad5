#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The counters that the top bar can show.
DESCRIBED_ENUM(CDE_MenuIcon, int32_t, None = 0, Gold, Gem, DailyDungeon, MissionToken, TeamExp, SkillPoint,
               EquipExp, End)
