/*
 * Moves a unit either by walking, where the nav agent steers to a goal, or by a push, where a
 * point interpolated over time is fed to the agent as offsets. _curMoveFlag selects what Update
 * runs, and Stop ends both: it clears the flags, parks the agent and brings back the obstacle of
 * units that have one. Agent and obstacle take turns, so the obstacle goes off before the agent
 * comes on, and the other way round. Sidesteps of overlapping heroes and the shift of the drawn
 * figure run beside these flags.
 */
#include "battle/actor/ActorMove.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Rush.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/space/StepBlend.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"
#include "engine/walk/WalkObstacle.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

constexpr const char* RUN_EFFECT_NAME = "run_01";
constexpr int32_t stepsUntilHoleCloses = 5;  // 0.2 s

bool IsSamePlace(const Vector3& a, const Vector3& b) { return Vector3::Distance(a, b) < 0.00001f; }

// Impact is asked for separately, so that a unit in the middle of a push does not count as
// standing, whatever the actor says of its own movement.
bool IsStanding(const Actor& unit) {
    return unit.IsStanding() && !unit.isMoving() && !unit.actorMove().IsMoveFlag(MoveFlag::Impact);
}

}  // namespace

bool ActorMove::Init() {
    ActorEventHandle& events = _owner.eventHandle();
    Listen(events.eventDie, Bind<&ActorMove::OnDieActor>(this));
    Listen(events.eventChangedSkillAffect, Bind<&ActorMove::OnChangedAffect>(this));
    Listen(events.eventChangedPause, Bind<&ActorMove::OnChangedPause>(this));
    return true;
}

void ActorMove::Release() {
    ActorHandle::Release();

    _curMoveFlag = MoveFlag::None;
    _actionRange = 0;
    _MoveSpeedFactor = _NavAgentRadiusFactor = 1;
    _NeedSyncAgent = _ChangeToRush = _RushFired = _adjustInterval = false;
    _waitAgentForceEnable = 0;
    _KnockbackNears.clear();
    // The shift is taken off the transform here as well; clearing the field alone would leave the
    // figure displaced.
    _figureOffset = {};
    StepBlend::Shift(_owner.GetTransform(), _figureOffset);
    SetEnableAgentObstacle(false);
    // Switched off directly, because SetEnableAgent(false) keeps the agent of a unit without an
    // obstacle running.
    if (_NavAgent) _NavAgent->SetEnabled(false);
    _NavAgent = nullptr;
}

void ActorMove::Update(float _delta_time) {
    if (_waitAgentForceEnable > 0) --_waitAgentForceEnable;
    // A push wins over a walk when both flags are set; the goal is looked at again only once the
    // push is over.
    if (IsMoveFlag(MoveFlag::Impact))
        Update_Impact(_delta_time);
    else if (IsMoveFlag(MoveFlag::Goal))
        Update_Goal();
    if (IsMoveFlag(MoveFlag::FallGround)) Update_FallGround(_delta_time);
    if (_adjustInterval) Update_AdjustInterval(_delta_time);
}

// ---- Walking ----

void ActorMove::Move(const Vector3& goal, float actionRange, bool forceUpdate, bool warp) {
    _actionRange = actionRange;
    // Without an enabled agent the unit does not count as under way, so a repeated call with the
    // same goal gets through and can finish a start that waited for the hole to close.
    const bool isUnderWay = ReadyAgent() && isMoving() && !forceUpdate;
    if (isUnderWay && IsSamePlace(goal, _moveGoal)) return;
    Vector3 onGround;
    if (!WalkGround::FindNearest(goal, 2, onGround)) onGround = goal;
    // _moveGoal holds the point on the ground, not the one asked for. A goal beside the walkable
    // ground differs from it in each call and is recognised as the same only after the search.
    if (isUnderWay && IsSamePlace(onGround, _moveGoal)) return;

    // Ends a sidestep but leaves the agent on, since the walk needs it at once.
    SetAdjustInterval(false, true);
    AddMoveFlag(MoveFlag::Goal);
    _moveGoal = onGround;
    // The result may be ignored: while the agent is still off, SetNavAgentGoal below does nothing,
    // and the next Move tries again.
    SyncNavAgnetPos(true, warp, _owner.position());
    SetNavAgentSpeed(GetMoveSpeed());
    SetNavAgentGoal(_moveGoal);
}

void ActorMove::Update_Goal() {
    const Ref<Actor> target = _owner.actorSkill().GetCurFirstTarget();
    const Shared<SkillInfo> skill = _owner.actorSkill().AbleAutoSkill();
    // With no skill ready or its target out of range the walk goes on, and only arrival ends it.
    if (!skill || !_owner.IsTargetInRange(skill->_equipSkillData, false, false, target)) {
        if (IsArrived()) Stop();
        return;
    }
    const GDE_SkillResultType result = skill->_equipSkillData->GetSkillResultType();
    if (Helper_Skill::IsRushTendency(result)) {
        // Set ahead of the change of state, so that the rush state finds it. Neither rush branch
        // calls Stop, so the Goal flag is still set when the change is asked for.
        _ChangeToRush = true;
        _owner.ChangeState(ActorFSM_Rush::Instance());
    } else if (Helper_Skill::IsRushLoop(result)) {
        _ChangeToRush = true;
        _owner.ChangeState(ActorFSM_RushLoop::Instance());
    } else {
        if (_owner.isPlayerType()) _owner._latestAttackTarget = target;
        Stop();
    }
}

// False while the agent is off, so a unit that waits for its hole to close has not arrived.
bool ActorMove::IsArrived() const {
    return ReadyAgent() && _NavAgent->IsOnGround() && std::abs(_NavAgent->GetDistanceLeft()) < 0.1f;
}

void ActorMove::Stop() {
    _curMoveFlag = MoveFlag::None;
    _actionRange = 0;
    // Undoes the wider radius of a push before the agent is parked.
    SetRadiusFactor(1);
    StopNavAgent();
    // Comes after the flags are cleared and the own agent is parked; the neighbours that gave way
    // turn back into obstacles.
    RestoreKnockbackNears();
    if (_owner.isPlayerType())
        CheckAdjustInterval();
    else if (_NavAgent)
        _NavAgent->avoidance = Avoidance::Low;
}

void ActorMove::StopWalking() {
    if (!IsMoveFlag(MoveFlag::Impact)) Stop();
}

void ActorMove::SetActorWorldPos(const Vector3& position, bool syncAgent) {
    if (IsMoveFlag(MoveFlag::Impact)) Stop();  // or the push would bring it back
    _owner.GetTransform().SetPosition(position);
    if (!syncAgent) return;
    // The obstacle goes first, or the agent would start inside the unit's own hole. A unit with an
    // obstacle stays an agent after this until something such as Stop swaps them back.
    SetEnableAgentObstacle(false);
    SetEnableAgent(true);
    if (_NavAgent) _NavAgent->Warp(position);
}

// ---- Speed ----

float ActorMove::GetMoveSpeed() const {
    if (_owner.IsDontMoveState()) return 0;
    return _owner.actorStatus().GetMoveSpeed() * _MoveSpeedFactor * GameDB::ActorMoveSpeed *
           *_moveSpeedMultiply;
}

// The run cycle follows the real speed: with 4 in the table and 6 now it plays at 1.5. A table
// speed of 0 gives 1 and avoids the division.
float ActorMove::GetMoveAniSpeed() const {
    const float usual = _owner.actorScript()->MoveSpeed;
    return usual > 0 ? GetMoveSpeed() / usual : 1;
}

void ActorMove::UpdateMoveSpeed() {
    SetNavAgentSpeed(GetMoveSpeed());
    ActorAnimation& animation = _owner.actorAnimation();
    // Other animations keep their own speed, so only a running one is adjusted.
    if (animation.GetCurAnimState() == ANIM_STATE::RUN) animation.SetCurAniSpeed(GetMoveAniSpeed());
}

void ActorMove::SetMoveSpeedFactor(float factor) {
    _MoveSpeedFactor = factor;
    UpdateMoveSpeed();
}

// ---- Being pushed ----

void ActorMove::KnockBack(const Vector3& moveVector, bool, float duration) {
    // Must come before the fields below are set, since Stop clears the flags and resets radius and
    // priority.
    if (_owner.isMoving()) Stop();
    // The lower limit also keeps the division in Update_Impact away from zero.
    _impactTransTime = std::max(0.2f, duration);
    _impactFactor = 0;
    _impactStartPos = _owner.position();
    _impactGoalPos = _impactStartPos + moveVector;
    _impactType = ImpactType::Push;
    RemoveMoveFlag(MoveFlag::FallGround);
    AddMoveFlag(MoveFlag::Impact);

    SetRadiusFactor(1.5f);
    SetEnableAgentObstacle(false);
    SetEnableAgent(true);
    SetAgentAvoidToPush();
    if (_NavAgent) _NavAgent->avoidance = Avoidance::None;
    _KnockbackNears.clear();
}

bool ActorMove::KnockBack(const Vector3& attackerPos, float distance, Vector3& moveVector, bool pushNear,
                          float duration) {
    // With the attacker at x 0 and the unit at x 2, a distance of 3 pushes it to x 5, and -1 pulls
    // it to x 1. The caller gets the vector back through moveVector.
    moveVector = (_owner.position() - attackerPos).Normalized() * distance;
    KnockBack(moveVector, pushNear, duration);
    return true;
}

void ActorMove::Update_Impact(float step) {
    // The push ends one update after the factor reaches 1, so the last stretch is still moved.
    // With 0.5 s and steps of 0.25 the factor is 0.5, then 1, and the third update stops.
    if (_impactFactor >= 1) {
        _impactFactor = 0;
        Stop();
        return;
    }
    _impactFactor = Math::Clamp01(_impactFactor + step / _impactTransTime);
    // The factor has already advanced, so a push without a working agent still ends in time.
    if (!ReadyAgent()) return;

    Vector3 point =
        Vector3::LerpUnclamped(_impactStartPos, _impactGoalPos, ExtendMath::EaseOutCirc(0, 1, _impactFactor));
    // The first half rises to the air-born height and the second falls to the field: a factor of
    // 0.25 is halfway through the rise in time, 0.75 halfway through the fall.
    if (_impactType == ImpactType::AirBorn) {
        point.y = _impactFactor < 0.5f
                      ? ExtendMath::EaseOutCirc(_impactStartPos.y, _impactAirBornHeight, 2 * _impactFactor)
                      : ExtendMath::EaseInCirc(_impactAirBornHeight, BattleStage::curFieldHeight(),
                                               2 * _impactFactor - 1);
    }
    // Measured from the present position, not from the last point, so a distance the agent could
    // not cover is asked for again in the next step.
    _NavAgent->MoveBy(point - _owner.position());
}

void ActorMove::Update_FallGround(float step) {
    // Four times the step makes the whole fall last 0.25 s.
    _fallGroundFactor = Math::Clamp01(_fallGroundFactor + step * 4);
    Vector3 position = _owner.position();
    position.y =
        ExtendMath::EaseInCirc(_fallGroundStartHeight, BattleStage::curFieldHeight(), _fallGroundFactor);
    _owner.GetTransform().SetPosition(position);
    if (_fallGroundFactor < 1) return;
    // Back to 0, so that the next fall starts from the top.
    _fallGroundFactor = 0;
    RemoveMoveFlag(MoveFlag::FallGround);
}

// Turns standing neighbours from obstacles into agents, which can be shoved aside, and remembers
// them for RestoreKnockbackNears. The pushed unit must have its agent.
void ActorMove::ProcessKnockbackNear(ActorType side, const Vector3& direction) {
    for (const Ref<Actor>& unit : _owner.battleStage()->GetStandingActors(side)) {
        // Units already on the list are skipped, so this can be called in each step of a push.
        if (unit == &_owner || std::ranges::count(_KnockbackNears, unit) != 0) continue;
        if (!IsStanding(*unit) || Helper_Actor::HasImmuneForceMove(unit->actorScript())) continue;
        const Vector3 offset = unit->position() - _owner.position();
        if (offset.SqrLength() > _NavAgent->radius + unit->GetNavAgent()->radius + 1) continue;
        // Keeps those within about 37 degrees of the line of the push. The sign is dropped, so
        // units behind count as well.
        if (std::abs(Vector3::Dot(direction.Normalized(), offset.Normalized())) <= 0.8f) continue;
        unit->actorMove().SetEnableAgentObstacle(false);
        unit->actorMove().SetEnableAgent(true);
        _KnockbackNears.push_back(unit);
    }
}

void ActorMove::RestoreKnockbackNears() {
    for (const Ref<Actor>& unit : _KnockbackNears) {
        // A neighbour that is gone or has begun to move is left alone: its agent may be in use,
        // and the obstacle would block it.
        if (!unit || !IsStanding(*unit)) continue;
        unit->actorMove().SetEnableAgent(false);
        unit->actorMove().SetEnableAgentObstacle(true);
    }
    _KnockbackNears.clear();
}

// ---- Agent and obstacle ----

void ActorMove::SetNavAgent(const Ref<WalkAgent>& agent) {
    _NavAgent = agent;
    // Read before SetRadiusFactor writes to the agent, because all later radii are worked out from
    // this one.
    _NavAgentRadius = agent->radius;
    SetRadiusFactor(_NavAgentRadiusFactor);
    agent->stopped = false;
    agent->speed = 0;  // that of its last life would let others push it before its first step
    _moveGoal = _owner.position();
    agent->priority = _NavAgentDefaultPriority;

    // Made once and kept: Release drops the agent but not the obstacle.
    if (!_NavObstacle) _NavObstacle = _owner.GetObject()->AddComponent<WalkObstacle>();
    _NavObstacle->SetEnabled(false);
    const float share = _owner.actorScript() ? _owner.actorScript()->NavObstacleRadius : 1;
    // With a share of 1, an agent radius of 1 gives 0.3, and one of 0.5 would give 0.15 and is
    // raised to 0.2.
    _NavObstacle->radius = std::max(0.2f, share * agent->radius * 0.3f);
    _NavObstacle->height = agent->height;
    // A monster that cannot walk becomes an obstacle at once instead of waiting for the end of a
    // first move.
    if (!_owner.isPlayerType() && GetMoveSpeed() <= 0) Stop();
}

bool ActorMove::SyncNavAgnetPos(bool sync, bool warp, const Vector3& position) {
    if (!_NavAgent) return false;
    // The first call only removes the obstacle and starts the countdown; a later one switches the
    // agent on.
    if (_NavObstacle->IsEnabled()) {
        _NavObstacle->SetEnabled(false);
        _waitAgentForceEnable = stepsUntilHoleCloses;
        return false;
    }
    Vector3 onGround;
    // During the countdown the agent starts early if walkable ground is found within 0.1 of the
    // position. Once the count is 0 it starts without that test.
    if (_waitAgentForceEnable > 0 && !WalkGround::FindNearest(position, 0.1f, onGround, 1)) return false;
    SetEnableAgent(true);
    if (warp) _NavAgent->Warp(position);
    _NavAgent->drivesPosition = _NavAgent->drivesRotation = sync;
    return true;
}

void ActorMove::SetNavAgentSpeed(float speed) {
    if (_NavAgent) _NavAgent->speed = speed;
}

// On false the agent has not received the goal, and the caller has to set it again.
bool ActorMove::SetNavAgentGoal(const Vector3& position) {
    if (!ReadyAgent() || !_owner.IsValidActor(true, true)) return false;
    // A unit that was stopped in the middle of a pause has not heard of its end.
    _NavAgent->stopped = _owner.isPause();
    return _NavAgent->SetDestination(position);
}

void ActorMove::SetNavAgentStop(bool stop) {
    if (ReadyAgent()) _NavAgent->stopped = stop;
}

void ActorMove::StopNavAgent() {
    _NeedSyncAgent = false;
    if (!_NavAgent) return;
    SetAgentAvoid(_NavAgentDefaultPriority);
    _NavAgent->Warp(_owner.position());
    // Agent off, then obstacle on, so that the agent does not stand in its own hole. A unit that
    // is no longer valid leaves no hole.
    SetEnableAgent(false);
    if (_owner.IsValidActor(true, true)) SetEnableAgentObstacle(true);
}

bool ActorMove::ReadyAgent() const { return _NavAgent && _NavAgent->IsEnabled(); }
// The one place that decides who becomes a hole; the cart does so even if it is of the player
// type.
bool ActorMove::IsHasObstacle() const {
    return !_owner.isPlayerType() || _owner.actorID() == GameDB::ActorID_NPC_Cart;
}

void ActorMove::SetEnableAgent(bool on) {
    if (_NavAgent) _NavAgent->SetEnabled(on || !IsHasObstacle());
}

void ActorMove::SetEnableAgentObstacle(bool on) {
    if (_NavObstacle) _NavObstacle->SetEnabled(on && IsHasObstacle());
}

void ActorMove::SetAgentAvoid(int32_t priority) {
    if (_NavAgent) _NavAgent->priority = priority;
}

// Works from the stored radius, so factors do not pile up: 1.5 set twice is still 1.5.
void ActorMove::SetRadiusFactor(float factor) {
    _NavAgentRadiusFactor = factor;
    if (_NavAgent) _NavAgent->radius = _NavAgentRadius * factor;
}

// ---- Heroes make room for each other ----

void ActorMove::CheckAdjustInterval() {
    if (!_owner.battleStage()) return;
    for (const Ref<Actor>& mate : _owner.battleStage()->GetStandingActors(_owner.actorType())) {
        // A negative distance means that the two overlap. Only the first such mate is dealt with,
        // and if it is moving nobody steps aside.
        if (mate == &_owner || _owner.GetDistance(mate) >= 0) continue;
        if (!mate->actorMove().isMoving()) mate->actorMove().SetAdjustInterval(true, false);
        return;
    }
}

void ActorMove::SetAdjustInterval(bool adjust, bool startMove) {
    if (IsHasObstacle() || !_NavAgent || (!_adjustInterval && !adjust)) return;
    // The clock restarts only on a real change, so repeated requests cannot prolong a sidestep.
    if (std::exchange(_adjustInterval, adjust) != adjust) _adjustIntervalTime = 0;
    _NavAgent->avoidance = adjust ? Avoidance::Low : Avoidance::None;
    if (adjust) {
        SetEnableAgent(true);
        return;
    }
    // Takes back the radius that grew during the sidestep.
    SetRadiusFactor(_NavAgentRadiusFactor);
    if (!startMove) StopNavAgent();
}

void ActorMove::Update_AdjustInterval(float step) {
    _adjustIntervalTime += step;
    // The radius grows by 1 per second: a base of 0.5 is 0.6 after 0.1 s. _adjustInterval is set
    // only when there is an agent, and Release clears both, so the agent is not tested here.
    _NavAgent->radius = _adjustIntervalTime + _NavAgentRadius * _NavAgentRadiusFactor;
    if (const Ref<Actor> target = _owner.GetCurTarget(true); target && _owner.battleStage())
        _NavAgent->MoveBy(GetSidestep(*target) * std::min(step, 0.1f));
    if (_adjustIntervalTime > 0.2f) SetAdjustInterval(false, false);
}

// Towards the target, veering to the side on which more team mates stand.
Vector3 ActorMove::GetSidestep(const Actor& target) const {
    const Vector3 own = _owner.position();
    Vector3 direction = (target.position() - own).Normalized();
    const Vector3 side = Vector3::Cross(direction, Vector3::up).Normalized();
    int32_t balance = 0;
    // Each mate votes for its side; one exactly on the line counts for the negative side. Two
    // against one gives a balance of 1, and a tie goes straight ahead.
    for (const Ref<Actor>& mate : _owner.battleStage()->GetStandingActors(_owner.actorType()))
        if (mate != &_owner) balance += Vector3::Dot(side, mate->position() - own) > 0 ? 1 : -1;
    // A larger target bends the way further: with a radius of 1 and level ground it is 45 degrees.
    if (balance != 0) direction += side * (balance > 0 ? 1.0f : -1.0f) * target.GetRadius();
    direction.y = 0;
    return direction.Normalized();
}

// Fighters may stand in one place; the figures stand side by side, and walk around each other. The camera looks from
// above, roughly along z, so less of a distance in depth is seen; and nothing of it when victors pose before it.
void ActorMove::KeepFigureApart(float seconds) {
    constexpr float speed = 1.5f, returnSpeed = 0.7f;
    const bool isPosing = _owner.curState == ActorStateType::Victory;
    const float room = isPosing ? 1.25f : 0.85f, depth = isPosing ? 0 : 0.5f;
    const Vector3 old = _figureOffset;
    Vector3 offset = Vector3::MoveTowards(old, Vector3::zero, returnSpeed * seconds);
    // Fixed before the loop, so the order of the others does not change the result.
    const Vector3 own = _owner.position() + offset;
    for (const ActorType side : {ActorType::Player, ActorType::Enemy}) {
        for (const Ref<Actor>& other : _owner.battleStage()->GetStandingActors(side)) {
            if (other == &_owner) continue;
            Vector3 away = own - other->position() - other->actorMove()._figureOffset;
            away.y = 0;
            away.z *= depth;
            const float distance = away.Length();
            // Each takes half of the overlap: 0.45 apart with a room of 0.85, this figure gives
            // way by 0.2 and leaves the rest to the other. A distance of 0 has no direction and is
            // passed over.
            if (distance < room && distance > 0) offset += away * ((room - distance) / distance / 2);
        }
    }
    offset = Vector3::MoveTowards(Vector3::zero, offset, room / 2);  // who runs past pushes nobody along
    // Limits the change per frame, so the figure glides to its new place.
    _figureOffset = Vector3::MoveTowards(old, offset, speed * seconds);
    if (_figureOffset != old) StepBlend::Shift(_owner.GetTransform(), _figureOffset);
}

// ---- Reactions ----

void ActorMove::OnChangedPause(bool pause) {
    if (isMoving()) SetNavAgentStop(pause);
}

void ActorMove::OnChangeBattlePause() {
    if (isMoving() && _owner.isMoving()) Stop();
}

void ActorMove::OnChangedAffect(const Shared<AttackInfoAffect>& info, uint32_t, bool isAdd) {
    if (!isMoving()) return;
    // A push does not depend on walking speed, so a speed of 0 does not end it; a root does.
    const bool cannotWalk = !IsMoveFlag(MoveFlag::Impact) && GetMoveSpeed() < 0.0001f;
    if (isAdd && (cannotWalk || info->GetAffectConditionType() == GDE_ConditionType::CC_Root)) return Stop();
    // Only a plain walk takes the new speed; a push or a fired rush keeps its own.
    if (_curMoveFlag == MoveFlag::Goal && !_RushFired) UpdateMoveSpeed();
    // A silence or a charm forbids the skill for which it walks.
    if (isAdd && info->IsAffectCCtype()) _owner.InduceToReselectSkill();
}

void ActorMove::OnDieActor(const Ref<Actor>& unit) {
    // Otherwise the others would go on walking around the dead unit.
    if (unit == &_owner) SetEnableAgentObstacle(false);
}

// ---- Moving without the agent ----

float ActorMove::GetMoveLength(float step) const {
    // Steps count for at most 0.5 s. Unlike GetMoveSpeed this leaves out GameDB::ActorMoveSpeed
    // and the multiplier of all units, and does not ask whether the unit may move.
    return std::min(step, 0.5f) * _owner.actorStatus().GetMoveSpeed() * _MoveSpeedFactor;
}

// Bypasses agent and ground; the direction should have length 1, since its length scales the step.
void ActorMove::ForceMove(const Vector3& direction, float step) {
    _owner.GetTransform().SetPosition(_owner.position() + direction * GetMoveLength(step));
}

bool ActorMove::FindDestPos(const Ref<Actor>&, Vector3& position) {
    position = Vector3::zero;
    return false;
}

Vector3 ActorMove::GetRushGoal(const Actor& target, float attackRange) const {
    const Vector3 way = target.position() - _owner.position();
    // From centre to centre less both radii and the range: 10 - 1 - 0.5 - 2 leaves 6.5 to run.
    // Already in reach, the result is clamped to 0 and the unit stays.
    const float length = way.Length() - target.GetRadius() - _owner.GetRadius() - attackRange;
    return _owner.position() + way.Normalized() * std::max(0.0f, length);
}

void ActorMove::UpdateMoveDir(const Vector3& goal) {
    _moveDir = (goal - _owner.position()).Normalized();
    _owner.GetTransform().SetForward(_moveDir);
}

void ActorMove::SetReturnPos(bool returns, const Vector3& position, bool jump) {
    _returnToPos = returns;
    _vReturnPos = position;
    _bJumpToPos = jump;
}

void ActorMove::GenerateMoveEffect(float interval) {
    // Ends the earlier routine first, or two would puff side by side.
    StopMoveEffect();
    _owner.StartRoutine(_generateMoveEffectProcess, OnProcess_MoveEffect(interval));
}

void ActorMove::StopMoveEffect() { std::exchange(_generateMoveEffectProcess, nullptr).Stop(); }

Routine ActorMove::OnProcess_MoveEffect(float interval) {
    for (;;) {
        // Waits first, so a run shorter than the interval raises no dust.
        co_await WaitSeconds(interval);
        FXEffectMgr::Instance()->CreateFXEffect_NonTarget(
            _owner.GetObject(), RUN_EFFECT_NAME, _owner.position(), _owner.GetTransform().GetForward(),
            _owner.isPause());
    }
}
