#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What makes an attack, how it was resisted and how it hit.
DESCRIBED_ENUM(AttackInfoType, int32_t, None = 0, Normal, Skill, Affect, Projectile)

DESCRIBED_ENUM(AttackType, int32_t, Normal = 0, AutoSkill, ActiveSkill, Empty)

DESCRIBED_ENUM(ResistType, int32_t, None = 0, ResistBadCondition, ResistGoodCondition, ResistCC, ImmuneCC,
               CantResist)

DESCRIBED_ENUM(HitType, int32_t, Miss = 0, Dodge, Critical, Normal, Block, Absorb, Immune, ImmuneForceMove,
               ImmuneCC, Heal, Reflection, Immortal_struck, End)
