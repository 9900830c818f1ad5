#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// The states, marks, orders and categories of missions.
DESCRIBED_ENUM(MissionState, int32_t, None = 0, New, InProgress, Complete, CompletePopup, CompleteBadge,
               WaitReward, End)

DESCRIBED_ENUM(MissionItemFlag, int32_t, None = 0, Reward = 1, Receive = 2)
FLAGS(MissionItemFlag)

DESCRIBED_ENUM(MissionAlignType, int32_t, Reward = 0, None, Receive)

DESCRIBED_ENUM(MissionCategoryType, int32_t, None = -1, dailyMission, week, achieve, guideMission,
               personalMission, max)
