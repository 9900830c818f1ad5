#pragma once

#include <vector>

#include "battle/actor/ActorHandle.h"
#include "engine/math/Vector3.h"
#include "engine/world/Lasting.h"
#include "engine/world/Object.h"
#include "engine/world/Routine.h"

namespace engine {
class WalkAgent;
class WalkObstacle;
}  // namespace engine
class AttackInfoAffect;

// Walks and pushes a unit over the ground. A monster is an agent only while it moves: at rest it is a hole in the
// ground, around which the others find their way. Heroes stay agents, and step aside when they stand in each other.
class ActorMove final : public ActorHandle {
public:
    explicit ActorMove(Actor& owner) : ActorHandle(owner, ActorHandleType::Move) {}
    bool Init() override;
    void Release() override;
    void Update(float _delta_time) override;

    // Walks until it arrives or the target of its next skill is in range. A unit that stood as an obstacle starts
    // only with a later call, when its hole has closed.
    void Move(const Vector3& goal, float actionRange, bool forceUpdate, bool warp);
    void Stop();
    void StopWalking();  // the same, but a push goes on
    bool IsArrived() const;
    void KnockBack(const Vector3& moveVector, bool pushNear, float duration);
    // Away from the attacker; a negative distance pulls.
    bool KnockBack(const Vector3& attackerPos, float distance, Vector3& moveVector, bool pushNear,
                   float duration);
    void SetActorWorldPos(const Vector3& position, bool syncAgent);

    bool isMoving() const { return _curMoveFlag != MoveFlag::None; }
    bool IsMoveFlag(MoveFlag flags) const { return HasFlag(_curMoveFlag, flags); }
    void AddMoveFlag(MoveFlag flags) { _curMoveFlag |= flags; }
    void RemoveMoveFlag(MoveFlag flags) { _curMoveFlag &= ~flags; }
    const Vector3& moveGoal() const { return _moveGoal; }

    float GetMoveSpeed() const;  // 0 while it may not move
    float GetMoveAniSpeed() const;
    void UpdateMoveSpeed();
    void SetMoveSpeedFactor(float factor);
    float GetMoveSpeedFactor() const { return _MoveSpeedFactor; }

    void SetNavAgent(const Ref<WalkAgent>& agent);
    // Lets the agent take over. False while the unit's own hole is still open.
    bool SyncNavAgnetPos(bool sync, bool warp, const Vector3& position);
    void SetNavAgentSpeed(float speed);
    bool SetNavAgentGoal(const Vector3& position);
    void SetNavAgentStop(bool stop);  // it keeps its goal
    void StopNavAgent();
    bool ReadyAgent() const;
    bool IsHasObstacle() const;
    void SetEnableAgent(bool on);  // a unit without an obstacle keeps its agent
    void SetEnableAgentObstacle(bool on);
    void SetAgentAvoid(int32_t priority);
    void SetAgentAvoidToPush() { SetAgentAvoid(_NavAgentDefaultPriority - 1); }
    void SetAgentAvoidByImmuneMove() { SetAgentAvoid(_NavAgentDefaultPriority - 2); }

    void SetAdjustInterval(bool adjust, bool startMove);
    void CheckAdjustInterval();  // a team mate in whom it stands steps aside
    bool IsInAdjustInterval() const { return _adjustInterval; }
    void KeepFigureApart(float seconds);  // from the others, in each frame; changes only the picture
    void OnChangeBattlePause();

    void ForceMove(const Vector3& direction, float step);
    float GetMoveLength(float step) const;
    Vector3 GetRushGoal(const Actor& target, float attackRange) const;
    void UpdateMoveDir(const Vector3& goal);
    void SetReturnPos(bool returns, const Vector3& position, bool jump);
    void ReleseReturnPos() { _returnToPos = _bJumpToPos = false; }
    bool IsReturnToPos() const { return _returnToPos; }
    const Vector3& GetReturnPos() const { return _vReturnPos; }
    bool IsJumpReturn() const { return _bJumpToPos; }
    void GenerateMoveEffect(float interval);  // dust behind its feet
    void StopMoveEffect();
    // Standing units of that side that are in its way give way until it stops.
    void ProcessKnockbackNear(ActorType side, const Vector3& direction);

    // Nothing is left for these: the states choose places and priorities, and a teleport takes no time.
    void AdjustAgentAvoid(bool /*reset*/, int32_t /*distanceOrder*/) {}
    void Update_Teleport(float /*step*/) {}
    static bool FindDestPos(const Ref<Actor>& target, Vector3& position);  // zero, and false

    inline static Lasting<float> _moveSpeedMultiply{1.0f};  // of all units
    static constexpr int32_t _NavAgentDefaultPriority = 50;

    // The memory of the rush states.
    bool _NeedSyncAgent = false;
    bool _ChangeToRush = false;
    bool _RushFired = false;
    float _rushSpeed = 32;

private:
    void Update_Goal();
    void Update_Impact(float step);
    void Update_FallGround(float step);
    void Update_AdjustInterval(float step);
    Vector3 GetSidestep(const Actor& target) const;
    void SetRadiusFactor(float factor);
    void RestoreKnockbackNears();
    Routine OnProcess_MoveEffect(float interval);
    void OnDieActor(const Ref<Actor>& unit);
    void OnChangedAffect(const Shared<AttackInfoAffect>& info, uint32_t serial, bool isAdd);
    void OnChangedPause(bool pause);

    MoveFlag _curMoveFlag = MoveFlag::None;
    Vector3 _moveGoal;
    Vector3 _moveDir;
    float _actionRange = 0;
    float _MoveSpeedFactor = 1;

    ImpactType _impactType = ImpactType::None;
    Vector3 _impactStartPos;
    Vector3 _impactGoalPos;
    float _impactAirBornHeight = 0;
    float _impactFactor = 0;
    float _impactTransTime = 0;
    float _fallGroundStartHeight = 0;
    float _fallGroundFactor = 0;

    Ref<WalkAgent> _NavAgent;
    Ref<WalkObstacle> _NavObstacle;
    float _NavAgentRadius = 1;
    float _NavAgentRadiusFactor = 1;
    int32_t _waitAgentForceEnable = 0;  // steps in which its hole may still be open
    bool _adjustInterval = false;
    float _adjustIntervalTime = 0;
    Vector3 _figureOffset;

    bool _returnToPos = false;
    bool _bJumpToPos = false;
    Vector3 _vReturnPos{1, 1, 1};
    RoutineHandle _generateMoveEffectProcess;
    std::vector<Ref<Actor>> _KnockbackNears;
};
