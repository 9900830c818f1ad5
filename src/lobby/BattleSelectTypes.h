#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The screens that choose a battle or an expedition.
DESCRIBED_ENUM(BattleScenarioReplayStepEnum, int32_t, NONE = 0, SELECT)

DESCRIBED_ENUM(CombatGroupType, int32_t, chapter = 0, exploration, none)

DESCRIBED_ENUM(CombatIconType, int32_t, chapter = 0, special, arena, expedition, daily, eventDungeon,
               exploration, none)

DESCRIBED_ENUM(MapRewardAdventureType, int32_t, Scenario = 0, Dungeon)

DESCRIBED_ENUM(ExploreState, int32_t, None = 0, Lock, Ready, Surrender, Complete)
