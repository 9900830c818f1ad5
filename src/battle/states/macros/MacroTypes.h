#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What skill macros steer, and the teams that have macros of their own.
DESCRIBED_ENUM(MacroType, int32_t, PlaySkill = 0, Defense)

DESCRIBED_ENUM(BattleTeamType, int32_t, Normal = 0, Exploration, SingleArena, SingleArenaDefense, TeamArena,
               TeamArenaDefense, Expedition, GuildSiege, GuildSiegeDefense, End)
