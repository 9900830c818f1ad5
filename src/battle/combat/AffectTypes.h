#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Where affects are attached, and the values that their texts can name.
DESCRIBED_ENUM(Affect_Bone, int32_t, FootStep = 0, HeadTop, Spine, Head, L_Hand, R_Hand, L_Weapon_Tail,
               R_Weapon_Tail, Bip001_Pelvis)

DESCRIBED_ENUM(LocalizeSkillAffectParam, int32_t, unknown = -1, id, inname, affecttype, affectconditiontype,
               affectconditionparam, affectconditionparam2, damagetype, skillpower, duration, maxstack,
               affectcount, isseperate, abilitytype1, ability1, abilitytype2, ability2, ability3, effectname,
               onworkeffect, iconpath, triggeraffect, onworkaffectid, onworkaffectprob, scalebycollider,
               skillpower_0, skillpower_100, end)
