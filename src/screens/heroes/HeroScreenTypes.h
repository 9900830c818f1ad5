#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// How the hero screens show numbers, skill slots, talent lines, lists and stars.
DESCRIBED_ENUM(NumberViewType, int32_t, Integer = 0, One_decimal_point, Two_decimal_point,
               Three_decimal_point)

DESCRIBED_ENUM(SlotType, int32_t, None = 0, SelectSkill, LearnSkill, Active, Ultimate, skillInfo, UpgradeInfo,
               TalentType)

DESCRIBED_ENUM(SlotState, int32_t, None = 0, Learned, CanLearn)

DESCRIBED_ENUM(TreeLine, int32_t, Off = 0, On, Active)

DESCRIBED_ENUM(CombatPrepareAlignType, int32_t, Level = 0, Combat, Grade)

DESCRIBED_ENUM(EnterBattleBtnType, int32_t, None = 0, Normal, Ticket)

DESCRIBED_ENUM(StarType, int32_t, Actor = 0, Window, Arena)

DESCRIBED_ENUM(EStarIcon, int32_t, Icon_Star_L_0 = 0, Icon_Star_L_1, Icon_Star_L_2, Icon_Star_L_3,
               Icon_Star_L_4, Icon_Star_L_5, Icon_Star_Middle_0, ui_icon_star_0, Icon_Star_Small_0,
               Icon_Star_Small_1, Icon_Star_Small_2, Icon_Star_Small_3, Icon_Star_Small_4, Icon_Star_Small_5,
               End)
