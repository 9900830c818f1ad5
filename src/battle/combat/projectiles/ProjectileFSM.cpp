/*
 * Runs a projectile from launch to removal as a chain of states: Ready checks it, Shoot picks a
 * flight by the design's fly type, the flight moves it and Remove ends it. The state objects are
 * shared, so whatever belongs to one shot is kept in the ProjectileObject passed in. A flight's
 * InitPosition sets the start, the aim and the current position, SetStartPositionAndDirection then
 * places the object, and once the fire delay is over Fly moves it step by step. Victims are first
 * marked with SetHitTarget, and Fly then applies the hits.
 */
#include "battle/combat/projectiles/ProjectileFSM.h"

#include <algorithm>

#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "battle/combat/projectiles/Helper_Projectile.h"
#include "battle/combat/projectiles/ProjectileObject.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/Bezier.h"
#include "engine/space/BoxCollider.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

constexpr float copyOvershoot = 10;
constexpr float pierceLength = 30;  // behind the aim
constexpr float fallHeight = 5;
constexpr Vector3 pierceBox{20, 4, 2};
constexpr float pierceReach = 2;  // beside its line

void Remove(ProjectileObject& owner) { owner.ChangeState(ProjectileFSM_Remove::Instance()); }

ProjectileState* FlightOf(PROJECTILE_FLY_TYPE type) {
    switch (type) {
        case PROJECTILE_FLY_TYPE::DIRECT: return ProjectileFSM_Fly_Direct::Instance();
        case PROJECTILE_FLY_TYPE::DIRECT_PENETRATION: return ProjectileFSM_Fly_Penetration::Instance();
        case PROJECTILE_FLY_TYPE::BEZIER: return ProjectileFSM_Fly_Bezier::Instance();
        case PROJECTILE_FLY_TYPE::TOP_DOWN: return ProjectileFSM_Fly_TopDown::Instance();
        case PROJECTILE_FLY_TYPE::STEPPING_TARGET: return ProjectileFSM_Fly_SteppingTarget::Instance();
        case PROJECTILE_FLY_TYPE::BEZIER_CURVE: return ProjectileFSM_Fly_BezierCurve::Instance();
    }
    // Without a flight Shoot changes nothing, and the projectile stays in that state until it is
    // no longer alive.
    return nullptr;
}

Vector3 OnGround(const Vector3& way) { return {way.x, 0, way.z}; }

// ---- Taking aim ----

bool IsCopy(const ProjectileObject& owner) { return owner._fireInfo.isDuplicateProjectile; }

Vector3 Scatter(const ProjectileObject& owner) {
    return Helper_Projectile::GetDuplicateProjectileRandomPosition(owner);
}

void AimFromBoneToBone(ProjectileObject& owner) {
    owner._StartPos = owner._fireInfo.GetShooterBonePosition(owner._data->eShooterBoneType);
    owner._TargetPos = owner.GetTargetBoneTR() + owner.GetEndOffset();
}

Vector3 LineOfFire(const ProjectileObject& owner) {
    return (owner._TargetPos - owner._StartPos).Normalized();
}

void StandAtMuzzle(ProjectileObject& owner, const Vector3& direction) {
    owner._CurrentPos =
        owner._StartPos + Helper_Effect::GetDirOffset(direction, owner.GetStartOffset(), Vector3::one);
}

// By where the two stand, not by their bones: a bow reaches past a near enemy, and a boss's chest is far above it.
void AimLevel(ProjectileObject& owner) {
    const Transform& shooter = owner._fireInfo.GetShooterTR()->GetTransform();
    const Vector3 way =
        OnGround(owner._fireInfo.GetTargetTR()->GetTransform().GetPosition() - shooter.GetPosition());
    // Two units on the same spot give no direction, so the shooter's facing is used.
    const Vector3 direction = way == Vector3::zero ? shooter.GetForward() : way.Normalized();
    StandAtMuzzle(owner, direction);
    // A target 8 units away puts the aim 38 units beyond the muzzle.
    owner._TargetPos = owner._CurrentPos + way + direction * pierceLength;
    // Lets the first CheckTargets begin at the shooter, so that a unit between him and the muzzle
    // is not missed.
    owner._sweepStart = shooter.GetPosition();
}

// From somewhere around it.
void AimThroughOwnStart(ProjectileObject& owner) {
    // Scatter picks around _TargetPos, so the shooter's bone has to be put there first. The copy
    // then flies from the scattered point through the bone and 30 units on.
    owner._TargetPos = owner._StartPos;
    owner._StartPos = Scatter(owner);
    const Vector3 direction = LineOfFire(owner);
    owner._TargetPos += direction * pierceLength;
    StandAtMuzzle(owner, direction);
}

// ---- Moving ----

// One step along the straight line to the aim point.
struct Step {
    // It passes once the remaining way no longer points forward: with the aim at 10 and a step
    // from 9.8 to 10.2, the rest points back and the product is -1. A zero direction passes too,
    // so such a flight does not hang in the air.
    Step(const ProjectileObject& owner, float dt)
        : direction(owner.GetDirection()),
          next(owner._CurrentPos + direction * owner._data->info.fFlySpeed * dt),
          passes(Vector3::Dot(direction, (owner._TargetPos - next).Normalized()) <= 0) {}

    // Initialised in this order: next needs direction, and passes needs next.
    Vector3 direction;
    Vector3 next;
    bool passes;
};

void MoveTo(ProjectileObject& owner, Vector3 position) {
    owner.GetTransform().SetPosition(position);
    owner._CurrentPos = position;
}

void MoveFacing(ProjectileObject& owner, const Step& step) {
    owner.GetTransform().SetForward(step.direction);
    MoveTo(owner, step.next);
}

// The square of the distance within which it touches.
float ContactValue(const ProjectileObject& owner) {
    const Shared<AttackInfoProjectile>& attack = owner.GetAttackInfo();
    if (!attack || !attack->_skilldata) return 0.25f;
    const float splash = attack->_skilldata->GetSplashRange();
    // A splash range of 3 gives 9; without splash it touches within 1 unit.
    return splash > 0 ? splash * splash : 1;
}

// It hits only if the target is still there. Always true.
bool Land(ProjectileObject& owner) {
    // The move comes first because the range is measured from _CurrentPos, against where the
    // target's bone is now.
    MoveTo(owner, owner._TargetPos);
    if (ProjectileObject::IsTargetInRange(owner._CurrentPos, owner.GetTargetBoneTR(), ContactValue(owner)))
        owner.SetHitTarget(owner._fireInfo.Target);
    return true;
}

// A big unit is hit on its skin, not deep inside at its bone.
bool MeetsBigTarget(ProjectileObject& owner, const Vector3& probe, const Vector3& shown) {
    const Ref<Actor>& target = owner._fireInfo.Target;
    if (!owner.IsBigTarget(target)) return false;
    const Ref<ActorModelController>& model = target->actorModel().modelController();
    Vector3 contact;
    if (!model || !model->IsHit(probe, shown, contact)) return false;
    MoveTo(owner, contact);
    owner.SetHitTarget(target);
    return true;
}

}  // namespace

void ProjectileFSM_Ready::Enter(ProjectileObject& owner) {
    if (!IsvalidProjectile(owner)) return Remove(owner);
    owner.curState = PROJECTILE_STATE::READY;
    owner.ChangeState(ProjectileFSM_Shoot::Instance());
}

void ProjectileFSM_Ready::Execute(ProjectileObject& owner, float) {
    if (!owner.IsAlive()) Remove(owner);
}

bool ProjectileFSM_Ready::IsvalidProjectile(const ProjectileObject& owner) {
    return owner._data && owner._fireInfo.IsValid_ModelController();
}

void ProjectileFSM_Shoot::Enter(ProjectileObject& owner) {
    if (!owner._data) return Remove(owner);
    owner.curState = PROJECTILE_STATE::SHOOT;
    if (ProjectileState* flight = FlightOf(owner._data->eFlyType)) owner.ChangeState(flight);
}

void ProjectileFSM_Shoot::Execute(ProjectileObject& owner, float) {
    if (!owner.IsAlive()) Remove(owner);
}

void ProjectileFSM_Remove::Enter(ProjectileObject& owner) {
    owner.curState = PROJECTILE_STATE::REMOVE;
    if (owner.TargetHitCount < 1) owner.ShowMiss();
    owner.HideBodyEffect();
    owner._fireInfo.attackerInfo.reset();
}

void ProjectileFSM_Remove::Execute(ProjectileObject& owner, float dt) { owner.OnProcess_Remove(dt); }

void ProjectileFlight::Enter(ProjectileObject& owner) {
    // InitPosition reads _data unchecked, so this test has to come first.
    if (!owner._data) return Remove(owner);
    owner.curState = PROJECTILE_STATE::FLY;
    InitPosition(owner);
    SetStartPositionAndDirection(owner, StartAim(owner), true);
}

void ProjectileFlight::Execute(ProjectileObject& owner, float dt) {
    // The step that uses up the delay already flies its full dt: a delay of 0.05 at steps of 0.02
    // flies on the third.
    owner._FireDelay -= dt;
    if (owner._FireDelay <= 0) {
        // Fly runs before the life check, so the last step can still hit.
        if (Fly(owner, dt) || !owner.IsAlive()) Remove(owner);
    } else if (owner._fireInfo.HasBothEnds()) {
        // If either end is gone, the last aim stands. A copy that scatters draws a new point each
        // time.
        InitPosition(owner);
        SetStartPositionAndDirection(owner, StartAim(owner), true);
    }
}

bool ProjectileFlight::Fly(ProjectileObject& owner, float dt) const {
    const bool hasArrived = UpdateFly(owner, dt);
    // A victim ends the flight even short of the aim; without one only arrival does.
    if (!owner._HitTarget) return hasArrived;
    owner.HitTarget(owner._HitTarget);
    return true;
}

const Vector3& ProjectileFlight::StartAim(const ProjectileObject& owner) const { return owner._TargetPos; }

void ProjectileFlight::SetStartPositionAndDirection(ProjectileObject& owner, const Vector3& aim,
                                                    bool holdOnRot) {
    // The way is measured from where it now stands: the muzzle at launch, or the last aim point
    // between two victims.
    owner._StartPos = owner._CurrentPos;
    const Vector3 level = OnGround(aim - owner._CurrentPos);
    Transform& placement = owner.GetTransform();
    placement.SetPosition(owner._CurrentPos);
    placement.SetRotation(holdOnRot
                              ? Quaternion::LookRotation(level) * Quaternion::Euler(owner._vHoldOnOffsetRot)
                              : Quaternion::identity);
}

void ProjectileFSM_Fly_Direct::InitPosition(ProjectileObject& owner) const {
    AimFromBoneToBone(owner);
    StandAtMuzzle(owner, LineOfFire(owner));
    if (!IsCopy(owner)) return;
    // Scattered only after the muzzle is set, so the muzzle offset follows the line to the real
    // target.
    owner._TargetPos = Scatter(owner);
    owner._TargetPos += owner.GetDirection() * copyOvershoot;
}

bool ProjectileFSM_Fly_Direct::UpdateFly(ProjectileObject& owner, float dt) const {
    const Step step(owner, dt);
    if (step.passes) {
        MoveTo(owner, owner._TargetPos);
        owner.SetHitTarget(owner._fireInfo.Target);
        return true;
    }
    if (MeetsBigTarget(owner, step.next, step.next)) return true;
    Transform& placement = owner.GetTransform();
    // The turn is limited to 1 per step, whatever dt is. Only the look lags; the path follows
    // step.direction.
    placement.SetRotation(
        Quaternion::RotateTowards(placement.GetRotation(), Quaternion::LookRotation(step.direction), 1));
    MoveTo(owner, step.next);
    return false;
}

void ProjectileFSM_Fly_TopDown::InitPosition(ProjectileObject& owner) const {
    owner._StartPos = owner.GetTargetBoneTR();
    owner._TargetPos = owner._StartPos + owner.GetEndOffset();
    if (IsCopy(owner)) owner._TargetPos = Scatter(owner);
    // Taken before the start is raised, so that the added height does not tilt the muzzle offset.
    const Vector3 direction = LineOfFire(owner);
    // Over a bone at height 1.5 it starts from 6.5, before the muzzle offset.
    owner._StartPos.y += fallHeight;
    StandAtMuzzle(owner, direction);
}

bool ProjectileFSM_Fly_TopDown::UpdateFly(ProjectileObject& owner, float dt) const {
    const Step step(owner, dt);
    if (step.passes) return Land(owner);
    if (MeetsBigTarget(owner, step.next, step.next)) return true;
    MoveFacing(owner, step);
    return false;
}

bool ProjectileCurvedFlight::UpdateFly(ProjectileObject& owner, float dt) const {
    // Here _CurrentPos stays on the straight line and the transform on the curve, so neither can
    // stand in for the other.
    const Step step(owner, dt);
    const float total = Vector3::Distance(owner._StartPos, owner._TargetPos);
    // A start that equals the aim would otherwise divide by zero below.
    if (step.passes || total <= 0) return Land(owner);

    // With 10 units in all and 4 left, progress is 0.6. _CurrentPos has not moved yet, so the
    // shown point is one step behind the line.
    const float progress = (total - Vector3::Distance(owner._CurrentPos, owner._TargetPos)) / total;
    const Vector3 shown =
        Bezier::GetPosition(owner._StartPos, owner._BezierViaPos, owner._TargetPos, progress);
    Transform& placement = owner.GetTransform();
    const Vector3 heading = (shown - placement.GetPosition()).Normalized();
    // In the first step progress is 0 and the shown point is the start itself, so there is no
    // heading and the old facing stays.
    if (heading != Vector3::zero) placement.SetForward(heading);
    placement.SetPosition(shown);
    owner._CurrentPos = step.next;
    // In the first half a big target is not tested, so touching it cannot end the curve there.
    return progress > 0.5f && MeetsBigTarget(owner, step.next, shown);
}

const Vector3& ProjectileCurvedFlight::StartAim(const ProjectileObject& owner) const {
    // A curve leaves its start towards the via point, so the projectile faces that way at launch.
    return owner._BezierViaPos;
}

void ProjectileFSM_Fly_Bezier::InitPosition(ProjectileObject& owner) const {
    AimFromBoneToBone(owner);
    StandAtMuzzle(owner, LineOfFire(owner));
    if (IsCopy(owner)) owner._TargetPos = OnGround(Scatter(owner));
    owner._BezierViaPos = (owner._StartPos + owner._TargetPos) * 0.5f;
    // With level ends 8 units apart and no muzzle offset, the via point is 8 above the middle and
    // the curve peaks at 4, as the via point pulls it only halfway up.
    owner._BezierViaPos.y += Vector3::Distance(owner._CurrentPos, owner._TargetPos);
}

void ProjectileFSM_Fly_BezierCurve::InitPosition(ProjectileObject& owner) const {
    AimFromBoneToBone(owner);
    if (IsCopy(owner)) owner._TargetPos = OnGround(Scatter(owner));
    const Vector3 direction = LineOfFire(owner);
    StandAtMuzzle(owner, direction);
    const float distance = Vector3::Distance(owner._TargetPos, owner._StartPos);
    const Vector3& rate = owner._data->info.vBezierCurveRate;
    // The rates are shares of the distance: a level shot over 10 units with rates 0.2, 0.5 and 0.5
    // has its via point 2 to the side, 5 up and 5 forward.
    owner._BezierViaPos = owner._StartPos + Vector3::Cross(direction, Vector3::up) * distance * rate.x +
                          Vector3::up * distance * rate.y + direction * distance * rate.z;
}

void ProjectileFSM_Fly_Penetration::Enter(ProjectileObject& owner) {
    if (const Shared<ActorSkillData>& skill = owner._fireInfo._skilldata) {
        const int32_t count = skill->GetProjectileMaxPenetration();
        if (count < 1)
            Log::DebugError("invalid penetration count. skill_ID: " + std::to_string(skill->GetSkillID()));
        // A count of 0 is logged and becomes 1. Without skill data the order keeps the count it
        // came with.
        owner._fireInfo.iMaxPenetrationCount = std::max(count, 1);
    }
    ProjectileFlight::Enter(owner);
    ResizeCollider(owner);
}

void ProjectileFSM_Fly_Penetration::InitPosition(ProjectileObject& owner) const {
    owner._StartPos = owner._fireInfo.GetShooterBonePosition(owner._data->eShooterBoneType);
    IsCopy(owner) ? AimThroughOwnStart(owner) : AimLevel(owner);
}

bool ProjectileFSM_Fly_Penetration::UpdateFly(ProjectileObject& owner, float dt) const {
    const Step step(owner, dt);
    if (step.passes)
        MoveTo(owner, owner._TargetPos);
    else
        MoveFacing(owner, step);
    return step.passes;
}

bool ProjectileFSM_Fly_Penetration::Fly(ProjectileObject& owner, float dt) const {
    const Vector3 before = owner._CurrentPos;
    // The result is not used: hits are looked for over the whole step first, and arrival is then
    // judged by distance.
    UpdateFly(owner, dt);
    CheckTargets(owner, before);
    // Only a step without hits can report the end, once the aim lies within contact range.
    if (owner._HitTargets.empty())
        return ProjectileObject::IsTargetInRange(owner._CurrentPos, owner._TargetPos, ContactValue(owner));
    owner.HitTargets_Penetrate();
    return false;
}

void ProjectileFSM_Fly_Penetration::ResizeCollider(ProjectileObject& owner) {
    if (owner._box_collider) owner._box_collider->size = pierceBox;
}

void ProjectileFSM_Fly_Penetration::CheckTargets(ProjectileObject& owner, const Vector3& beforePos) {
    const Ref<BattleStage> stage = BattleDataMgr::Instance()->curBattleStage;
    if (!stage) return;
    const Vector3 direction = OnGround(owner._TargetPos - owner._StartPos).Normalized();
    // _sweepStart serves once. Later sweeps begin one unit behind the last position, so that units
    // at the seam between two steps are not missed; the test against _HittedTargets keeps the
    // overlap from hitting them again.
    const Vector3 from = std::exchange(owner._sweepStart, std::nullopt).value_or(beforePos - direction);
    const float length = Vector3::Dot(direction, owner._CurrentPos - from);
    for (const Ref<Actor>& unit : stage->GetTargetActorList(owner._fireInfo.shooterActorType)) {
        if (!unit || std::ranges::count(owner._HittedTargets, unit) > 0) continue;
        const Vector3 way = OnGround(unit->position() - from);
        const float ahead = Vector3::Dot(direction, way);
        const float beside = (way - direction * ahead).Length();
        // A step from 4 to 5 sweeps from 3 to 5. A unit at 4.5 and 1.5 to the side has ahead 1.5
        // and beside 1.5 and is hit; at 2.5 to the side it is not.
        if (ahead >= 0 && ahead <= length && beside <= pierceReach) owner.SetHitTarget(unit);
    }
}

void ProjectileFSM_Fly_SteppingTarget::InitPosition(ProjectileObject& owner) const {
    AimFromBoneToBone(owner);
    StandAtMuzzle(owner, LineOfFire(owner));
}

bool ProjectileFSM_Fly_SteppingTarget::UpdateFly(ProjectileObject& owner, float dt) const {
    const Step step(owner, dt);
    if (step.passes) return Land(owner);
    MoveFacing(owner, step);
    return false;
}

bool ProjectileFSM_Fly_SteppingTarget::Fly(ProjectileObject& owner, float dt) const {
    const bool hasArrived = UpdateFly(owner, dt);
    // Has to come before GetNextTarget, which replaces the order's target.
    owner.HitTarget(owner._HitTarget);
    // A miss does not break the chain: the flight goes on to the next victim.
    return hasArrived && !GetNextTarget(owner);
}

bool ProjectileFSM_Fly_SteppingTarget::GetNextTarget(ProjectileObject& owner) {
    FireProjectileInfo& order = owner._fireInfo;
    do {
        // Read before NextTarget moves on. Victims who no longer stand are passed over until one
        // stands or the list has run out.
        const bool isAtEnd = order.Targets.empty();
        order.NextTarget();
        if (isAtEnd) return false;
    } while (!Stands(order.Target));

    order.SetTarget(order.Target->actorModel().modelController(), order.Target);
    // The old aim has to be taken over before it is replaced, so that the next leg starts where
    // the last one ended.
    owner._CurrentPos = owner._TargetPos;
    owner._TargetPos = owner.GetTargetBoneTR();
    SetStartPositionAndDirection(owner, owner._TargetPos, false);
    return true;
}
