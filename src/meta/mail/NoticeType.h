#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What a badge in the lobby or on a button points at.
DESCRIBED_ENUM(NoticeType, int32_t, None = 0, MissionClear, AchieveClear, GuideClear, UnlockPersonalStory,
               UnlockDailyDungeon, CompleteCraft, EnchantSkillRune, CanLearnSkill, HaveMail,
               PersonalMissionClear, WeeklyMissionClear, CanEquipItem, CanEquipRune, ExploreComplete)
