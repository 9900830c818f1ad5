#pragma once

#include "battle/states/SkillTypes.h"
#include "engine/math/Vector3.h"

// Measures for rushes along the battle line, which is the x axis. The rush states need none of them.
class Helper_FSMSkill_Rush {
public:
    static Vector3 GetRushForward(Actor& owner);
    static float GetRushDistance(Actor& owner, const Vector3& rush_forward, float default_distance);
    static bool IsAble_RushProcess(Actor& owner);
    static bool Exist_RushTarget_In_AttackRange(Actor& owner, const Ref<Actor>& target,
                                                const Vector3& rush_forward);
    // The nearest of those that block the rush.
    static Ref<Actor> Find_MoveImmuneTarget_In_AttackRange(Actor& owner, const Vector3& rush_forward,
                                                           float& distMoveImmuneTarget);
    static Ref<Actor> Find_MoveImmuneTarget_In_AttackRange_Old(Actor& owner, const Vector3& rush_forward,
                                                               float& distMoveImmuneTarget);
};
