#include "battle/combat/projectiles/FireProjectileInfo.h"

#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/Helper_Combat.h"
#include "data/sync/AnimEvent.h"
#include "engine/world/Transform.h"

namespace {

Ref<ActorModelController> ModelOf(const Ref<Actor>& unit) {
    return unit ? unit->actorModel().modelController() : nullptr;
}

void Aim(const AttackInfoBase& attack, const Ref<Actor>& victim, FireProjectileInfo& info) {
    FireProjectileInfo::SetInfoBase(attack, info);
    info.SetShooter(ModelOf(attack.attacker()), attack.attacker());
    info.SetTarget(ModelOf(victim), victim);
}

// A unit that has changed shape since has another model.
Vector3 BonePosition(const Ref<Actor>& unit, const Ref<ActorModelController>& known, BONE_TYPE type) {
    const Ref<ActorModelController> model = unit ? ModelOf(unit) : known;
    const Ref<SceneObject> bone = model ? model->GetBone(type) : nullptr;
    return bone ? bone->GetTransform().GetPosition() : Vector3::zero;
}

Ref<SceneObject> ObjectOf(const Ref<Actor>& unit, const Ref<ActorModelController>& model) {
    if (unit) return unit->GetObject();
    return model ? model->modelTransform() : nullptr;
}

}  // namespace

FireProjectileInfo FireProjectileInfo::GetInfo(const AnimEvent& animEvent) {
    return GetInfo(animEvent.info.sProjectileName);
}

FireProjectileInfo FireProjectileInfo::GetInfo(const std::string& name) {
    FireProjectileInfo info;
    info.sProjectileName = name;
    return info;
}

void FireProjectileInfo::SetInfoBase(const AttackInfoBase& attack, FireProjectileInfo& info) {
    info.Clear();
    if (attack.animEvent) info.sProjectileName = attack.animEvent->info.sProjectileName;
    info.attackerInfo = attack.attackerInfo;
    info._validTargetCount = attack._validTargetCount;
    info._prevDmg = attack._prevDmg;
    info.totalHitCount = attack.totalHitCount;
    info.isFirstHit = attack.isFirstHit;
    info._isLastHit = attack._isLastHit;
    info._usedAffectStack = attack._usedAffectStack;
    info._usedEnergy = attack._usedEnergy;
    info.isSingleTargetDamage = attack.isSingleTargetDamage;
    info.isFromPassiveProc = attack.isFromPassiveProc;
    info.isSkipElementPenalty = attack.isSkipElementPenalty;
}

void FireProjectileInfo::SetInfo_Normal(const AttackInfoNormal& attack, const Ref<Actor>& victim,
                                        FireProjectileInfo& info) {
    Aim(attack, victim, info);
}

void FireProjectileInfo::SetInfo_Skill_Default(const AttackInfoSkill& attack, const Ref<Actor>& victim,
                                               FireProjectileInfo& info) {
    Aim(attack, victim, info);
    info.eAttackType = attack.actorAttackType;
    info._skilldata = attack._skillData;
    info.skill_power = attack.skillPower;
}

void FireProjectileInfo::SetInfo_Skill_Stepping(const AttackInfoSkill& attack, FireProjectileInfo& info) {
    SetInfo_Skill_Default(attack, attack.victimList.front(), info);
    info.Targets = attack.victimList;
}

void FireProjectileInfo::Clear() {
    sProjectileName.clear();
    isDuplicateProjectile = isFromTool = false;
    Shooter = Target = nullptr;
    _shooter_model_controller = _target_model_controller = nullptr;
    shooterScript = targetScript = nullptr;
    Targets.clear();
    attackerInfo.reset();
    eAttackType = AttackType::Normal;
    totalHitCount = 1;
    isFirstHit = _isLastHit = isSingleTargetDamage = false;
    _usedAffectStack = _usedEnergy = 0;
    _skilldata = nullptr;
    skill_power = 1;
    iMaxPenetrationCount = 1;
    lastClashPosition = Vector3::zero;
}

void FireProjectileInfo::SetShooter(const Ref<ActorModelController>& controller, const Ref<Actor>& actor) {
    Shooter = actor;
    _shooter_model_controller = controller;
    shooterScript = actor ? actor->actorScript() : nullptr;
    shooterActorType = actor ? actor->actorType() : ActorType::Unknown;
}

void FireProjectileInfo::SetTarget(const Ref<ActorModelController>& controller, const Ref<Actor>& actor) {
    Target = actor;
    _target_model_controller = controller;
    targetScript = actor ? actor->actorScript() : nullptr;
}

void FireProjectileInfo::NextTarget() {
    Target = Targets.empty() ? nullptr : Targets.front();
    if (!Targets.empty()) Targets.erase(Targets.begin());
}

bool FireProjectileInfo::IsValid_Actor() const { return isFromTool || (Target && Stands(Shooter)); }

Vector3 FireProjectileInfo::GetShooterBonePosition(BONE_TYPE bone) const {
    return BonePosition(Shooter, _shooter_model_controller, bone);
}

Vector3 FireProjectileInfo::GetTargetBonePosition(BONE_TYPE bone) const {
    return BonePosition(Target, _target_model_controller, bone);
}

Ref<SceneObject> FireProjectileInfo::GetShooterTR() const {
    return ObjectOf(Shooter, _shooter_model_controller);
}

Ref<SceneObject> FireProjectileInfo::GetTargetTR() const {
    return ObjectOf(Target, _target_model_controller);
}
