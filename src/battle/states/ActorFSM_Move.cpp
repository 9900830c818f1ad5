#include "battle/states/ActorFSM_Move.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorMove.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/Helper_FSMSkill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/text/Format.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"

static constexpr float slotAngle = 45;

static float DistanceBetween(const Actor& a, const Actor& b) {
    return Vector3::Distance(a.position(), b.position());
}

static PathKind PathTo(Actor& owner, const Vector3& goal) { return owner.GetNavAgent()->FindPath(goal).kind; }

// Walking uses up affects that count it, and the time of standing still begins a second later.
static void CountWalking(Actor& owner) {
    if (owner.battleStage()) owner._nextStayProcTime = owner.battleStage()->GetPlayTime() + 1;
    owner.actorAffect().ConsumeCount(GDE_AffectCountType::Move);
}

static void RememberProgress(Actor& owner) {
    owner._moveEnterTime = owner.battleStage()->GetPlayTime();
    owner._moveStartPos = owner.position();
}

void ActorFSM_Move::Enter(Actor& owner) {
    owner.actorSkill().ResetNextAttackSkillIndex();
    owner.curState = ActorStateType::Moving;
    MoveToActionTargetOrGoal(owner, true);
    owner.actorMove()._NeedSyncAgent = true;
    owner._remainedTimeForState = FindTargetTime;
    if (owner.battleStage()) RememberProgress(owner);
    if (owner.isPlayerType() && !CheckCurGoalPath(owner, true)) EndMoveState(owner);
    CountWalking(owner);
    owner._latestAttackTarget = nullptr;
}

// The run begins when the agent has taken over; that of a hero only with a way that leads all the way.
static void StartRunning(Actor& owner) {
    ActorMove& move = owner.actorMove();
    ActorFSM_Move::MoveToActionTargetOrGoal(owner, false);
    if (!move.ReadyAgent()) return;
    if (owner.isPlayerType()) {
        if (!ActorFSM_Move::CheckCurGoalPath(owner, false)) return ActorFSM_Move::EndMoveState(owner);
        if (!owner.GetNavAgent()->HasPath()) return;
        if (PathTo(owner, move.moveGoal()) != PathKind::Complete) return ActorFSM_Move::EndMoveState(owner);
    }
    owner.actorAnimation().PlayAnimation(ANIM_STATE::RUN, move.GetMoveAniSpeed());
    move._NeedSyncAgent = false;
}

void ActorFSM_Move::Execute(Actor& owner, float _delta_time) {
    ActorMove& move = owner.actorMove();
    if (!move.isMoving()) return owner.ChangeState(ActorFSM_Idle::Instance());
    if (move._NeedSyncAgent) return StartRunning(owner);

    CheckStuck(owner);
    owner._remainedTimeForState -= _delta_time;
    if (owner._remainedTimeForState <= 0) {
        CountWalking(owner);
        if (owner.CurrentState() != this) return;  // an affect that ran out has left a stun behind
        owner._remainedTimeForState = FindTargetTime;
        owner.actorSkill().SelectSkill();
        Helper_FSMSkill::UpdateMainActorTarget(owner);
    }
    MoveToActionTargetOrGoal(owner, false);
    // A push has no path of its own, and must not end with the walk that it interrupts.
    if (owner.isPlayerType() && move.ReadyAgent() && !move.IsMoveFlag(MoveFlag::Impact) &&
        (PathTo(owner, move.moveGoal()) != PathKind::Complete || !owner.GetNavAgent()->HasPath()))
        EndMoveState(owner);
}

void ActorFSM_Move::Exit(Actor& owner) {
    if (!owner.actorMove()._ChangeToRush) owner.actorMove().StopWalking();
}

void ActorFSM_Move::EndMoveState(Actor& owner) {
    CountWalking(owner);
    if (owner.isMoving()) owner.ChangeState(ActorFSM_Idle::Instance());
}

bool ActorFSM_Move::CheckCurGoalPath(Actor& owner, bool bCalledFromEnter) {
    if (!owner.actorMove().ReadyAgent()) return true;
    if (!owner.GetNavAgent()->IsOnGround()) return false;
    const PathKind kind = PathTo(owner, owner.actorMove().moveGoal());
    if (kind == PathKind::None && bCalledFromEnter)
        Log::DebugError(FormatText(
            "--tavi CheckCurGoalPath failed on enter move : frame : {3}, {0} , num corners : {1} , path status : {2} ",
            owner.Component::GetName(), 0, kind, Time::FrameCount()));
    return kind != PathKind::None;
}

void ActorFSM_Move::CheckStuck(Actor& owner) {
    if (!owner.battleStage() || owner.battleStage()->GetPlayTime() >= owner._moveEnterTime + stuckCheckTime)
        return;
    if (Vector3::Distance(owner._moveStartPos, owner.position()) < 0.2f * owner.actorMove().GetMoveSpeed())
        owner.actorMove().SetAgentAvoidToPush();
    RememberProgress(owner);
}

int32_t ActorFSM_Move::GetPartyIndex(Actor& owner) {
    const ActorRefs& party = owner.battleStage()->GetActorList(ActorType::Player);
    const auto found = std::ranges::find(party, Ref<Actor>(&owner));
    return found == party.end() ? 0 : static_cast<int32_t>(found - party.begin());
}

// The owner and those of its side who go for the same target, in the stage's order.
static ActorRefs AttackersOf(Actor& owner, Actor& target) {
    ActorRefs attackers;
    for (const Ref<Actor>& unit : owner.battleStage()->GetActorList(owner.actorType()))
        if (unit == &owner || (unit && unit->IsValidActor(true, true) && unit->actionTarget() == &target))
            attackers.push_back(unit);
    return attackers;
}

static Actor& NearestOf(const ActorRefs& attackers, Actor& owner, const Actor& target) {
    Actor* nearest = &owner;
    float least = 9999;
    for (const Ref<Actor>& unit : attackers) {
        const float distance = DistanceBetween(*unit, target);
        if (distance >= least) continue;
        least = distance;
        nearest = unit.Get();
    }
    return *nearest;
}

// How many slots away from the nearest attacker's line the owner stands, with the side as its sign: one, and
// one more for each team mate on that side who is closer to the line or much closer to the target.
static int32_t SlotOf(const Actor& owner, const Actor& nearest, const ActorRefs& attackers,
                      const Actor& target) {
    if (&nearest == &owner) return 0;
    const Vector3 normal = Vector3::Cross(target.position() - nearest.position(), Vector3::up).Normalized();
    const auto sideOf = [&](const Actor& unit) {
        return Vector3::Dot(normal, unit.position() - target.position());
    };

    const float own = sideOf(owner);
    int32_t slots = 1;
    for (const Ref<Actor>& mate : attackers) {
        if (mate == &owner || mate == &nearest || own * sideOf(*mate) <= 0) continue;
        if (std::abs(own) > std::abs(sideOf(*mate)) ||
            DistanceBetween(owner, target) > 1.5f * DistanceBetween(*mate, target))
            ++slots;
    }
    return own > 0 ? slots : -slots;
}

static Vector3 PlaceBeside(Actor& owner, Actor& target) {
    const float radii = target.GetRadius() + owner.GetRadius();
    if (!owner.isPlayerType() || !owner.battleStage())
        return target.position() + (owner.position() - target.position()).Normalized() * radii;

    const ActorRefs attackers = AttackersOf(owner, target);
    const Actor& nearest = NearestOf(attackers, owner, target);
    const float angle = static_cast<float>(SlotOf(owner, nearest, attackers, target)) * slotAngle;
    const Vector3 line = (nearest.position() - target.position()).Normalized();
    return target.position() + Quaternion::AngleAxis(angle, Vector3::up) * line * (radii + 0.1f);
}

static Vector3 PlaceWithoutTarget(Actor& owner) {
    if (!owner.isPlayerType()) return owner.position();
    Vector3 goal;
    float validRange = 1;
    if (owner.battleStage() &&
        owner.battleStage()->GetGoalPos(ActorFSM_Move::GetPartyIndex(owner), goal, validRange))
        return goal;
    return owner.actorMove().moveGoal();
}

// What a hero makes for when there is no way to that goal.
static Vector3 Reachable(Actor& owner, const Vector3& goal, const Ref<Actor>& target) {
    const PathKind kind = PathTo(owner, goal);
    if (kind == PathKind::Complete) return goal;
    if (!target) {
        Vector3 found;
        return kind == PathKind::None && WalkGround::FindNearest(goal, 10, found) ? found : goal;
    }
    if (kind == PathKind::Partial || target->GetRadius() <= 1.2f) return target->position();
    const float gap = DistanceBetween(owner, *target) - target->GetRadius() - owner.GetRadius();
    return owner.position() + (target->position() - owner.position()).Normalized() * gap;
}

void ActorFSM_Move::MoveToActionTargetOrGoal(Actor& owner, bool forceUpdate) {
    const Ref<Actor>& target = owner.actionTarget();
    Vector3 goal = target ? PlaceBeside(owner, *target) : PlaceWithoutTarget(owner);
    if (owner.isPlayerType() && owner.actorMove().ReadyAgent()) goal = Reachable(owner, goal, target);
    owner.actorMove().Move(goal, 0, forceUpdate, forceUpdate);
}

void ActorFSM_Move::MoveToActionTargetOrGoalTest(Actor& owner, bool forceUpdate) {
    const Ref<Actor>& target = owner.actionTarget();
    if (!target || !owner.isPlayerType()) return MoveToActionTargetOrGoal(owner, forceUpdate);
    owner.actorMove().Move(GetMyGoal(owner, *target), 0, forceUpdate, forceUpdate);
}

Vector3 ActorFSM_Move::GetMyGoal(Actor& owner, Actor& target) {
    std::vector<float> taken;
    for (const Ref<Actor>& member : GetSortedMembers(owner, target)) {
        const Vector3 offset = member->position() - target.position();
        taken.push_back(GetEmptyPosAngle(std::atan2(offset.z, offset.x) * Math::radiansToDegrees, taken));
        if (member == &owner) break;
    }
    const Shared<SkillInfo> skill = owner.actorSkill().AbleAutoSkill();
    const float range = skill ? owner.GetSkillRange(skill->_equipSkillData, false, false) : 0;
    return GetDestAnglePos(taken.back(), target.position(),
                           owner.GetRadius() + target.GetRadius() + range / 2);
}

std::vector<Ref<Actor>> ActorFSM_Move::GetSortedMembers(Actor& owner, Actor& target) {
    ActorRefs members = AttackersOf(owner, target);
    std::ranges::stable_sort(members, {}, [&](const Ref<Actor>& unit) {
        return std::pair(unit->isMoving(), DistanceBetween(*unit, target));
    });
    return members;
}

float ActorFSM_Move::GetEmptyPosAngle(float fangle, const std::vector<float>& takenAngles) {
    const auto cell = [&](float steps) {
        return Math::Repeat((Math::Round(fangle / slotAngle) + steps) * slotAngle, 360);
    };
    for (const float steps : {0.0f, 1.0f, -1.0f, 2.0f, -2.0f, 3.0f, -3.0f})
        if (std::ranges::count(takenAngles, cell(steps)) == 0) return cell(steps);
    return cell(0);
}

Vector3 ActorFSM_Move::GetDestAnglePos(float fangle, const Vector3& vGoal, float fOffset) {
    const float radians = fangle * Math::degreesToRadians;
    return vGoal + Vector3(std::cos(radians), 0, std::sin(radians)) * fOffset;
}
