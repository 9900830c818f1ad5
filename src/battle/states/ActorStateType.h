#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// What a battle unit is doing, as interface, AI and validity checks see it.
DESCRIBED_ENUM(ActorStateType, int32_t, None = 0, Idle, Moving, Attack, ActiveSkill, SkillCast, Skill, Struck,
               PauseIdle, PauseStruck, Die, Revive, PreMesmrization, Mesmerization, Victory,
               MovingNextBattleField, Event, SpecialSkill, WaitToDie, DownStruck, IdleReady, Wakeup)
