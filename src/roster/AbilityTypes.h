#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Where a hero's ability points come from, and the values that item and talent previews show.
DESCRIBED_ENUM(AbilityFromType, int32_t, PassiveSkill_Self = 0, PassiveAwake_Self, PassiveRune_Self,
               Affect_Self, PassiveSkill_Other, PassiveAwake_Other, PassiveRune_Other, Affect_Other, InField,
               ExpeditionWeather, EvnAffect, TeamBonus, LeaderSkill, EquipItem, EquipItemJewel, Talent, End)

DESCRIBED_ENUM(PreviewAbilType, int32_t, AddStr = 0, AddDex, AddInt, AddAtk, AddHit, AddPdef, AddMdef,
               RatioCritRate, RatioHP, RatioCritDmg, RatioHaste, RatioAvd, RatioHit, RatioPDmgReduction,
               RatioMDmgReduction, RatioResourceReduction, RatioCooltimeReduction, RatioTenacityReduction,
               CombatDamage, CombatArmor, AddVit, AddAvd, SkillResource, End)
