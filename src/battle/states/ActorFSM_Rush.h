#pragma once

#include "battle/states/ActorState.h"
#include "engine/math/Vector3.h"
#include "engine/world/Shared.h"

class SkillInfo;

// What both kinds of rush have in common.
class ActorRush {
public:
    static constexpr float _rushAttackRange = 1.0f;  // the gap that stays between the two bodies

    static Vector3 GetRushGoal(Actor& owner, Actor& target, float attackRange);
    static float getRushSpeed(Actor& owner);
    static void EndState(Actor& owner);
};

// A dash that follows the target and arrives with the skill's first hit. ActorMove hands over to it.
class ActorFSM_Rush final : public ActorState<ActorFSM_Rush>, public ActorRush {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static bool FireRushSkill(Actor& owner);  // false when fired before, or without a target
    static bool updateGoalAndSpeed(Actor& owner, const Shared<SkillInfo>& skill);  // false without a target
};

// A run at the skill's own speed, its clip looping, to where the target stood when it began.
class ActorFSM_RushLoop final : public ActorState<ActorFSM_RushLoop>, public ActorRush {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static bool FireRushSkill(Actor& owner);  // false when fired before, or while the agent cannot be placed
    static bool updateGoalAndSpeed(Actor& owner, const Shared<SkillInfo>& skill);
};
