#pragma once

#include <vector>

#include "battle/states/ActorState.h"
#include "engine/math/Vector3.h"
#include "engine/world/Object.h"

// A unit walks to a place beside its target, a hero without one to its place in the party. The goal is
// worked out anew every step; the walking itself, and the arrival, belong to ActorMove.
class ActorFSM_Move final : public ActorState<ActorFSM_Move> {
public:
    static constexpr float FindTargetTime = 0.6f;  // between two choices of a skill on the way
    static constexpr float stuckCheckTime = 1.4f;

    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static void MoveToActionTargetOrGoal(Actor& owner, bool forceUpdate);
    // Whether there is a way towards the goal; it need not get there.
    static bool CheckCurGoalPath(Actor& owner, bool bCalledFromEnter);
    static void EndMoveState(Actor& owner);
    static void CheckStuck(Actor& owner);        // who barely moves gets the right of way
    static int32_t GetPartyIndex(Actor& owner);  // among the heroes of its stage; 0 for others

    // Another placement, on eight cells around the target. The state does not use it.
    static void MoveToActionTargetOrGoalTest(Actor& owner, bool forceUpdate);
    static Vector3 GetMyGoal(Actor& owner, Actor& target);
    static std::vector<Ref<Actor>> GetSortedMembers(Actor& owner, Actor& target);  // as they claim cells
    static float GetEmptyPosAngle(float fangle, const std::vector<float>& takenAngles);
    static Vector3 GetDestAnglePos(float fangle, const Vector3& vGoal, float fOffset);
};
