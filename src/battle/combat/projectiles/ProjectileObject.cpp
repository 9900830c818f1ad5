#include "battle/combat/projectiles/ProjectileObject.h"

#include <algorithm>

#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorSound.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "battle/combat/projectiles/ProjectileFSM.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/StepBlend.h"
#include "engine/world/Transform.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/sound/SoundMgr.h"

DESCRIBE_COMPONENT(ProjectileObject, Component, FIELDS())

namespace {

constexpr float bigRadius = 2;

Shared<AttackInfoProjectile> LoadAttack(const FireProjectileInfo& order,
                                        const DataRef<AnimEvent>& animEvent) {
    if (order.isFromTool) return MakeShared<AttackInfoProjectile>();
    return SelfPoolObjectMgr::Instance()->LoadAttackInfoProjectile(
        {order.Shooter, order.totalHitCount, order.isFirstHit, order._isLastHit, animEvent,
         order._usedAffectStack, order._usedEnergy},
        order.Target, order.Targets, order.eAttackType, order.isSingleTargetDamage, order.isFromPassiveProc,
        order._skilldata, order.skill_power);
}

}  // namespace

bool ProjectileObject::Init(const DataRef<ProjectileData>& data, const DataRef<AnimEvent>& animEvent,
                            const FireProjectileInfo& fireInfo) {
    if (!data || !fireInfo.IsValid_ModelController() || !fireInfo.IsValid_Actor()) return false;
    Clear();
    _attackInfo = LoadAttack(fireInfo, animEvent);
    if (!_attackInfo) return false;

    _data = data;
    _RemoveDelay = data->info.fRemoveDelayTime;
    _FireDelay = animEvent ? animEvent->info._fParam1 : 0;
    _vHoldOnOffsetRot = animEvent ? animEvent->info.vEffectOffsetRot : Vector3::zero;
    _fireInfo = fireInfo;
    _attackInfo->_firedSkillCount = Helper_Skill::GetCurFiredSkillInstID();
    _attackInfo->_validTargetCount = fireInfo._validTargetCount;
    _attackInfo->_prevDmg = fireInfo._prevDmg;
    if (fireInfo.Shooter)
        fireInfo.Shooter->eventHandle().eventChangedPause.Add(Bind<&ProjectileObject::OnChangedPause>(this));
    if (_bodyEffect) _bodyEffect->SetActive(true);
    return true;
}

void ProjectileObject::StartFSM(float scale) {
    _fxElement.Init(scale, false, false);
    _FSM.Configure(this, ProjectileFSM_Ready::Instance());
}

void ProjectileObject::UpdateProjectile(float dt) {
    const bool isHeld = Stands(_fireInfo.Shooter) ? _bPause : Helper_Skill::useingSkill();
    if (isHeld) dt *= 0.001f;
    if (Time::GetScale() <= 0) dt = 0;
    _elapseLifeTime += dt;
    _FSM.Update(dt);
    _fxElement.Update(dt);
}

void ProjectileObject::OnChangedPause(bool pause) {
    _bPause = pause;
    _fxElement.SetPause(pause);
}

bool ProjectileObject::IsAlive() const {
    return !(curState == PROJECTILE_STATE::REMOVE && _RemoveDelay <= 0) && _elapseLifeTime <= MAX_LIFE_TIME;
}

void ProjectileObject::Clear() {
    if (_attackInfo && !_fireInfo.isFromTool)
        SelfPoolObjectMgr::Instance()->UnloadAttackInfoProjectile(_attackInfo);
    _attackInfo = nullptr;
    _bPause = false;
    _StartPos = _BezierViaPos = _CurrentPos = _TargetPos = Vector3::zero;
    _HitTarget = nullptr;
    _HitTargets.clear();
    _HittedTargets.clear();
    _sweepStart.reset();
    _elapseLifeTime = 0;
    TargetHitCount = 0;
    _fireInfo.Clear();
}

bool ProjectileObject::SetHitTarget(const Ref<Actor>& actor) {
    _func_hit_for_tool(this);
    if (!Helper_Combat::IsOnField(actor) || actor == _fireInfo.Shooter) return false;
    const bool mayBeHit = Stands(_fireInfo.Shooter) ? actor->IsValidTarget(false, false)
                                                    : actor->actorType() != _fireInfo.shooterActorType;
    if (!mayBeHit) return false;

    if (_data->eFlyType != PROJECTILE_FLY_TYPE::DIRECT_PENETRATION) {
        _HitTarget = actor;
        return true;
    }
    // Only hits that have landed count: all whom it meets in one step are taken.
    if (TargetHitCount >= _fireInfo.iMaxPenetrationCount) return false;
    if (std::ranges::count(_HittedTargets, actor) == 0) {
        _HittedTargets.push_back(actor);
        _HitTargets.push_back(actor);
    }
    return true;
}

void ProjectileObject::HitTarget(Ref<Actor> actor) {
    if (!actor) return;
    _fireInfo.lastClashPosition = _TargetPos;
    ++TargetHitCount;
    FireEffect(actor);
    FireSound(actor);
    Helper_ScreenEffect::Apply_ShakeCameraOnProjHit(_data.Get(), _fireInfo.Shooter);
    if (!_fireInfo.isDuplicateProjectile && _fireInfo.eAttackType != AttackType::Empty) {
        HitDamage(actor);
        FireSecondEffect(actor);
    }
    _HitTarget = nullptr;
}

void ProjectileObject::HitTargets_Penetrate() {
    for (size_t i = 0; i < _HitTargets.size(); ++i) HitTarget(_HitTargets[i]);
    _HitTargets.clear();
}

void ProjectileObject::HitDamage(const Ref<Actor>& actor) {
    if (Helper_Combat::IsOnField(actor))
        AttackProcessor::ExecuteSkillAttack(_attackInfo, actor, _attackInfo->_skilldata, false, true);
}

void ProjectileObject::FireEffect(const Ref<Actor>& victim) {
    const ProjectileSaveInfo& design = _data->info;
    if (!victim || !victim->actorScript() || design.sHitEffectName.empty()) return;
    const GDS_Actor& row = *victim->actorScript();
    const bool isOnBox = IsBigTarget(victim);
    const FireEffectInfo effect{
        .sEffectName = design.sHitEffectName,
        .eBoneType = _data->eVictimBoneType,
        .eEffectAttachType = isOnBox ? EFFECT_ATTACH_TYPE::ONCE_BIG_FRONT : EFFECT_ATTACH_TYPE::ONCE_POSITION,
        .eEffectForwardType = EFFECT_FORWARD_TYPE::ACTOR,
        .vEffectOffsetPos = design.vEffectOffsetPos,
        .vEffectOffsetRot = design.vEffectOffsetRot,
        .vEffectOffsetScale = design.vEffectOffsetScale,
        .fAdjustmentPosition = design.fHitEffectDontAdjustmentPosition,
        .fModelRadius = row.ActorRadius,
        .fModelScale = row.ModelScale,
        .eEventType = ANIMEVENT_TYPE::EFFECT};
    if (isOnBox)
        ActorEffect::CreatePosEffect(effect, *victim, _CurrentPos);
    else
        victim->actorEffect().OnFireEffect(effect);
}

void ProjectileObject::FireSound(const Ref<Actor>& victim) {
    if (victim && !_data->info.sHitSoundName.empty()) victim->actorSound().OnFireSound(HitSound());
}

void ProjectileObject::FireSecondEffect(const Ref<Actor>& victim) {
    const ProjectileSaveInfo& design = _data->info;
    if (!victim || !victim->actorScript() || design.sHitEffectName_second.empty()) return;
    const GDS_Actor& row = *victim->actorScript();
    victim->actorEffect().OnFireEffect({.sEffectName = design.sHitEffectName_second,
                                        .eBoneType = _data->eVictimBoneType,
                                        .eEffectAttachType = EFFECT_ATTACH_TYPE::ONCE_POSITION,
                                        .eEffectForwardType = EFFECT_FORWARD_TYPE::TEAM,
                                        .vEffectOffsetPos = design.vEffectOffsetPos_second,
                                        .vEffectOffsetRot = design.vEffectOffsetRot_second,
                                        .vEffectOffsetScale = design.vEffectOffsetScale_second,
                                        .fAdjustmentPosition = design.fHitEffectDontAdjustmentPosition_second,
                                        .fModelRadius = row.ActorRadius,
                                        .fModelScale = row.ModelScale,
                                        .eEventType = ANIMEVENT_TYPE::EFFECT});
}

void ProjectileObject::ShowMiss() {
    const Ref<Actor>& target = _fireInfo.Target;
    if (!target || !_data) return;
    const auto show = [&](const std::string& name) {
        FXEffectMgr::Instance()->CreateFXEffect_NonTarget(
            target->GetObject(), name, _TargetPos, target->actorTransform().GetForward(), target->isPause());
    };
    show(_data->info.sHitEffectName);
    if (!_data->info.sHitSoundName.empty()) SoundMgr::Instance()->PlayEffect(HitSound());
    if (!_fireInfo.isDuplicateProjectile) show(_data->info.sHitEffectName_second);
}

void ProjectileObject::HideBodyEffect() {
    if (_RemoveDelay > 0 && std::exchange(_needFindBody, false)) {
        for (const Ref<Transform>& part : GetObject()->GetComponentsInChildren<Transform>())
            if (!_bodyEffect && part->GetName() == "body") _bodyEffect = part->GetObject();
    }
    if (_bodyEffect) _bodyEffect->SetActive(false);
}

bool ProjectileObject::IsBigTarget(const Ref<Actor>& unit) const {
    return _data->_hitType == PROJECTILE_HIT_TYPE::TARGET_BIG_BOUNDARY && unit &&
           unit->GetRadius() >= bigRadius;
}

PROJECTILE_LOAD_RESULT ProjectileObject::LoadProjectileData() {
    return ProjectileIntegratedDataLoader::Load(GetName(), _data);
}

bool ProjectileObject::SetProjectileData(const DataRef<ProjectileData>& data) {
    if (data) _data = data;
    return static_cast<bool>(data);
}

void ProjectileObject::OnCreate() {
    _box_collider = GetComponent<BoxCollider>();
    _fxElement.Listup(GetObject());
    StepBlend::Track(GetTransform());
}

void ProjectileObject::OnDisable() {
    if (_fireInfo.Shooter)
        _fireInfo.Shooter->eventHandle().eventChangedPause.Remove(
            Bind<&ProjectileObject::OnChangedPause>(this));
    // A copy that is made ahead of time is put away before anybody has noted the size of its box.
    if (_box_collider && _attackInfo) _box_collider->size = _original_collider_size;
    Clear();
    _FSM.Reset();
    _func_hit_for_tool = nullptr;
}

FireSoundInfo ProjectileObject::HitSound() const {
    return FireSoundInfo::GetInfo(_data->eSoundAssetBundleType, _data->info.sHitSoundName,
                                  _fireInfo.shooterScript ? _fireInfo.shooterScript->Bundle : "",
                                  Helper_Effect::GetSoundTypeByProj(_attackInfo),
                                  Helper_Effect::GetAttackActorGrade(_attackInfo),
                                  _data->info.hitSoundVolume);
}
