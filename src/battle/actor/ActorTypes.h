#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// The vocabulary of battle units: their handles, flags, bones, marks and material states.
DESCRIBED_ENUM(ActorHandleType, int32_t, Model = 0, Status, Ability, Animation, Move, Attack, Effect, Skill,
               Affect, Sound, Event, End)

DESCRIBED_ENUM(ActorType, int32_t, Unknown = 0, Player, Enemy, End)

DESCRIBED_ENUM(ActorFlag, int32_t, None = 0, EventActor = 1, Friend = 2, Boss = 4)
FLAGS(ActorFlag)

DESCRIBED_ENUM(ActorPropertyFlag, int32_t, None = 0, IgnoreActiveSkill_ScreenEffect = 1, UsingAlphaSync = 2,
               ApplyMaterial_ForStruck_of_SpecialSkill = 4)
FLAGS(ActorPropertyFlag)

DESCRIBED_ENUM(InfluenceType, int32_t, None = 0, Fire_Earth, Fire_Water, Water_Fire, Water_Earth, Earth_Water,
               Earth_Fire, Light_Dark, Dark_Light)

DESCRIBED_ENUM(MoveFlag, int32_t, None = 0, Goal = 1, Impact = 2, FallGround = 4, StopInRange = 8,
               Teleport = 16)
FLAGS(MoveFlag)

DESCRIBED_ENUM(ImpactType, int32_t, None = 0, Push, AirBorn)

DESCRIBED_ENUM(BONE_TYPE, int32_t, Bip001_Footsteps = 0, Bip001_HeadTop, Bip001_Spine, Bip001_Head,
               Bip001_L_Hand, Bip001_R_Hand, L_Weapon_Tail, R_Weapon_Tail, Locomotion, Weapon_Enchant,
               Bip001_Pelvis)

DESCRIBED_ENUM(TargetMark, int32_t, None = 0, MainPlayer, MainTarget, WholeTarget)

DESCRIBED_ENUM(MatState, int32_t, None = 0, BreakState, AngryState)

DESCRIBED_ENUM(ModelHighlightType, int32_t, None = 0, Outline, Light, RimOutline)

DESCRIBED_ENUM(ActorMaterialState, int32_t, None = 0, Die = 1, Affect = 2, Struck = 4, ActiveSkill = 8,
               UltimateSkill = 16)
FLAGS(ActorMaterialState)
