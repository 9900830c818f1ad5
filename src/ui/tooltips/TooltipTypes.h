#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// The kinds of tooltips, their parts with texts of their own, and the side they open to.
DESCRIBED_ENUM(TooltipType, int32_t, Unknown = 0, Description, TitleDescription, Actor, Rune, Item, ItemEquip,
               Skill, SkillClose, Standard, SkillAffect)

DESCRIBED_ENUM(TooltipLocalType, int32_t, Nomal = 0, Grade, Cooltime, Affect1, Affect2, LeaderSkill,
               AwakeSkillUpgrade, Affect3)

DESCRIBED_ENUM(TooltipAlignType, int32_t, None = 0, Top = 1, Left = 2, Right = 4, Bottom = 8)
FLAGS(TooltipAlignType)
