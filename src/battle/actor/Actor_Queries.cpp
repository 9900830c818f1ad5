// What a unit is asked before somebody acts: sides, validity, targets and ranges. And how it turns.

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"
#include "ui/Localized.h"

int32_t Actor::bundleID() const { return Helper_Actor::GetBundleID(_actorID); }
Vector3 Actor::position() const { return GetTransform().GetPosition(); }
std::string Actor::GetName() const { return Localized(_actor_script->InName); }

bool Actor::HasCondition(GDE_ConditionType type) const {
    return actorAffect().HasConditionByConditionType(type);
}

// ---- Sides ----

void Actor::SetActorType(ActorType type) {
    if (std::exchange(_actorType, type) == type) return;
    SetActionTarget(nullptr);
    eventHandle().OnChangedActorType(type);
}

ActorType Actor::GetActorTargetType() const {
    if (_actorType != ActorType::Player && _actorType != ActorType::Enemy) return ActorType::Unknown;
    return isPlayerType() != HasCondition(GDE_ConditionType::CC_Charm) ? ActorType::Enemy : ActorType::Player;
}

bool Actor::IsEnemyTarget(const Actor& target) const {
    return &target != this &&
           (isPlayerType() != target.isPlayerType()) != HasCondition(GDE_ConditionType::CC_Charm);
}

int32_t Actor::GetEnemyCount() const {
    return _battleStage ? _battleStage->GetValidActorCount(GetActorTargetType()) : 0;
}

// ---- What it can do now ----

bool Actor::IsPlaying() const { return _battleStage && _battleStage->IsPlaying(); }

bool Actor::IsFillTeamEnergy() const {
    return _battleStage &&
           _battleStage->GetTeamEnergy(const_cast<Actor*>(this)) > GameDB::ActiveSkillEnergyCost;
}

bool Actor::IsValidActor(bool bCheckHP, bool bCheckDie) const {
    if (!IsEnabled() || (bCheckDie && isDie()) || curState == ActorStateType::None || !_actor_script)
        return false;
    return !bCheckHP || actorStatus().GetCurHP() >= 1 || HasCondition(GDE_ConditionType::Buff_Immortal);
}

bool Actor::IsValidTarget(bool checkHP, bool checkDie) const {
    return IsValidActor(checkHP, checkDie) && !IsEventProcessing() && curState != ActorStateType::Revive;
}

bool Actor::IsZombie() const {
    if (isDie() || curState == ActorStateType::Revive || curState == ActorStateType::WaitToDie) return false;
    return !_bReservedDie && !HasCondition(GDE_ConditionType::Buff_Immortal) && actorStatus().GetCurHP() < 1;
}

bool Actor::CheckChangeToDie() {
    if (isDie() || !_bReservedDie || IsValidActor(true, true)) return false;
    ChangeState(ActorFSM_Die::Instance());
    return true;
}

bool Actor::IsEventProcessing() const {
    return curState == ActorStateType::MovingNextBattleField || curState == ActorStateType::Event;
}

bool Actor::IsUsableActiveSkillEffect() const {
    return curState == ActorStateType::ActiveSkill || curState == ActorStateType::SpecialSkill;
}

bool Actor::IsDontMoveState() const {
    return Helper_Actor::IsNoMove(_actor_script) || actorAffect().HasDontMoveCondition() ||
           actorMove().IsMoveFlag(MoveFlag::Impact);
}

bool Actor::IsDontEnergyChargingTime() const {
    return !IsPlaying() || _pause || isDie() || actorAffect().HasDontAttackCondition();
}

bool Actor::IsDontAttackState() const {
    return isMoving() || isDie() || curState == ActorStateType::MovingNextBattleField ||
           actorAffect().HasDontAttackCondition();
}

// ---- Targets ----

// Keeps the target and listens for its death in place of the last one's. False when it was kept already.
template <auto OnDie> bool Actor::Follow(Ref<Actor>& kept, const Ref<Actor>& target) {
    if (kept == target) return false;
    if (kept) kept->eventHandle().eventDie.Remove(Bind<OnDie>(this));
    kept = target;
    if (kept) kept->eventHandle().eventDie.Add(Bind<OnDie>(this));
    return true;
}

void Actor::SetActionTarget(Ref<Actor> target) {
    if (Follow<&Actor::OnEvent_Die_ActionTarget>(_actionTarget, target))
        eventHandle().OnChangedTarget(target);
}

void Actor::SetTauntTarget(Ref<Actor> target) {
    if (!Follow<&Actor::OnEvent_Die_TauntTarget>(_tauntTarget, target)) return;
    eventHandle().OnChangedTauntTarget(target);
    InduceToReselectSkill();
}

void Actor::SetForceTarget(Ref<Actor> target) {
    if (Follow<&Actor::OnEvent_Die_ForceTarget>(_forceTarget, target)) InduceToReselectSkill();
}

Ref<Actor> Actor::GetCurTarget(bool bReturnActionTarget) const {
    for (const Ref<Actor>& target : {actorAffect().GetTauntTarget(), _forceTarget})
        if (Stands(target)) return target;
    return bReturnActionTarget ? _actionTarget : nullptr;
}

void Actor::InduceToReselectSkill() {
    if (isMoving()) _remainedTimeForState = 0;
}

// ---- Ranges ----

float Actor::GetSameTargetRangeBonus(const Shared<ActorSkillData>& skill) const {
    const bool isCombo = isPlayerType() && skill->GetSkillType() == GDE_SkillType::Attack &&
                         !actorSkill().IsAttackSkillIndexReset();
    return isCombo ? 0.4f : 0;
}

float Actor::GetSkillRange(const Shared<ActorSkillData>& skilldata, bool bAddSameTargetBonus,
                           bool bAddAdditionalRange) const {
    if (!skilldata) return 0;
    float range = skilldata->GetSkillRange();
    if (bAddSameTargetBonus) range += GetSameTargetRangeBonus(skilldata);
    if (bAddAdditionalRange) range += skilldata->GetAdditionalRange();
    if (range < 2.0f) return range;
    return range + range * actorAbility().GetAbil(GDE_AbilityType::AddSkillRange) * 0.01f;
}

bool Actor::IsTargetInAttackRange(const Ref<Actor>& target, float attackRange) const {
    return target &&
           Vector3::Distance(position(), target->position()) <= _radius + target->_radius + attackRange;
}

bool Actor::IsTargetInRange(const Shared<ActorSkillData>& skilldata, bool bAddSameTargetBonus,
                            bool bAddAdditionalRange, const Ref<Actor>& target) const {
    return target &&
           IsTargetInAttackRange(target, GetSkillRange(skilldata, bAddSameTargetBonus, bAddAdditionalRange));
}

float Actor::GetDistance(const Ref<Actor>& target) const {
    if (!Stands(target)) return 99999;
    return Vector3::Distance(position(), target->position()) - _radius - target->_radius;
}

// ---- Turning ----

void Actor::RotateToDest(bool bStart, const Quaternion& dest) {
    _rotateToDest = bStart;
    _destRot = dest;
}

void Actor::UpdateRot(float deltatime, bool bJustSetToDest) {
    if (!_rotateToDest) return;
    const Quaternion rotation = GetTransform().GetRotation();
    if (rotation == _destRot)
        _rotateToDest = false;
    else if (bJustSetToDest || eventHandle().IsRunningCamBoneAni())
        GetTransform().SetRotation(_destRot);
    else
        GetTransform().SetRotation(Quaternion::RotateTowards(rotation, _destRot, deltatime * 90));
}

void Actor::RotationToActor(const Ref<Actor>& target) {
    if (target && target != this) GetTransform().SetForward((target->position() - position()).Normalized());
}

Vector3 Actor::GetLimitDegreeForward(const Vector3& absDir, const Vector3& dstDir, float lockDegree) {
    const float limit = Math::Clamp(lockDegree, 0.0f, 90.0f);
    if (Vector3::Angle(absDir, dstDir) <= limit) return dstDir;
    const Vector3 side = Vector3::Dot(Vector3::forward, dstDir) > 0 ? Vector3::forward : Vector3::back;
    return Vector3::Lerp(absDir, side, ExtendMath::GetRatio(limit, 0.0f, 90.0f));
}
