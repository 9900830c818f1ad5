#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The moments at which story dialogues play.
DESCRIBED_ENUM(CineType, int32_t, None = 0, BeforeSpawnPlayer, AfterSpawnPlayer, BeforeBossScene,
               AfterBossScene, BossSpawnScene, BossDieScene, LastWaveActive, EndSectorScene, SectorClear,
               PersonalStory, Tutorial)
