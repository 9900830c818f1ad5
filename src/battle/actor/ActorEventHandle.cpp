#include "battle/actor/ActorEventHandle.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/storage/GameOption.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/ActorTables.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/BoneCam.h"
#include "presentation/effects/Helper_ScreenEffect.h"
#include "presentation/effects/ScreenEffectMgr.h"

void ActorEventHandle::Release() {
    ActorHandle::Release();
    const auto clear = [](auto&... events) { (events.Clear(), ...); };
    clear(eventFireEffect, eventFireSound, eventDie, eventChangedPause, eventChangedActorType,
          eventChangedTarget, eventChangedActorState, eventActiveSkillFire, eventReserveSkill,
          eventReserveSkillFire, eventChangedHP, eventChangedEnergy, eventChangedShieldEnergy,
          eventChangedAbility, eventChangeCanuseActiveSkill, eventChangeCanuseSpecialSkill,
          eventChangedSkillAffect, eventChangedSkillStack, eventNormalSkillFire, eventFireSkill,
          eventChangeCanuseCounterSkill, eventPlayAni, eventChangedBreak, eventChangedSkillCoolTime,
          eventChangedGlobalCoolTime);
    _bonecam = nullptr;
    DestroyNow(virtualCamObj);
}

// ---- The events of clips ----

void ActorEventHandle::OnAnimEvent(const AnimEvent& event, const std::string& actorBundleName) {
    const AnimEvent* const animEvent = &event;
    const DataRef<GDS_Actor>& row = _owner.actorScript();
    const auto directsSkills = &DataStorage::GameOption::LoadSkillDirection;
    switch (animEvent->eEventType) {
        case ANIMEVENT_TYPE::EFFECT:
            if (eventFireEffect.HasListeners())
                eventFireEffect.Raise(FireEffectInfo::GetInfo(event, row->ActorRadius, row->ModelScale));
            break;
        case ANIMEVENT_TYPE::SOUND:
            if (eventFireSound.HasListeners())
                eventFireSound.Raise(
                    FireSoundInfo::GetInfo(event, actorBundleName, _owner._skillSoundType,
                                           row ? row->ActorGradeType : GDE_ActorGradeType::None));
            break;
        case ANIMEVENT_TYPE::CAMERA_ZOOM:
            if (directsSkills()) Helper_ScreenEffect::Apply_ZoomCamera(animEvent, nullptr, &_owner);
            break;
        case ANIMEVENT_TYPE::CAMERA_SHAKE:
            if (directsSkills()) Helper_ScreenEffect::Apply_ShakeCamera(animEvent, &_owner);
            break;
        case ANIMEVENT_TYPE::GAME_SPEED:
            if (directsSkills()) Helper_ScreenEffect::Apply_GameSpeed(animEvent, &_owner);
            break;
        case ANIMEVENT_TYPE::CAMERA_BONE_ANIMATION: OnCameraBoneAnimation(animEvent, false); break;
        case ANIMEVENT_TYPE::MOTION_BLUR: Helper_ScreenEffect::Apply_MotionBlur(animEvent); break;
        case ANIMEVENT_TYPE::SCREEN_DARK:
            Helper_ScreenEffect::Apply_ScreenDark(animEvent, &_owner, nullptr);
            break;
        case ANIMEVENT_TYPE::SCREEN_FADE_OUTIN:
            Helper_ScreenEffect::Apply_ScreenFadeOutIn(animEvent, &_owner);
            break;
        default: break;
    }
}

void ActorEventHandle::OnCameraBoneAnimation(const AnimEvent* animEvent, bool isActive) {
    const bool active = animEvent ? animEvent->info.IsActiveBoneAnimation : isActive;
    PauseOthers(active);
    if (ScreenEffectMgr::_runCamBoneForPlayers || !_owner.isPlayerType()) RunBoneCamera(animEvent, active);
    if (ScreenEffectMgr::_runDarkenOnPlayerCamEvent && _owner.isPlayerType()) Darken(active);
}

bool ActorEventHandle::IsRunningCamBoneAni() const { return virtualCamObj && virtualCamObj->IsActiveSelf(); }

// A monster that wakes up leaves the other monsters alone. The end of a pause reaches all of them, whatever the
// owner does by then.
void ActorEventHandle::PauseOthers(bool pause) {
    if (!_owner.battleStage()) return;
    const bool isWaking = _owner.curState == ActorStateType::Wakeup && !_owner.isPlayerType();
    for (const ActorType side : {ActorType::Player, ActorType::Enemy}) {
        for (const Ref<Actor>& unit : _owner.battleStage()->GetActorList(side)) {
            if (!unit || unit == &_owner) continue;
            if (!pause)
                unit->PauseDec(&_owner);
            else if (unit->IsStanding() && !(isWaking && side == ActorType::Enemy))
                unit->PauseInc(&_owner);
        }
    }
}

void ActorEventHandle::RunBoneCamera(const AnimEvent* animEvent, bool active) {
    // A change of shape has taken the old one to the pool with its bone.
    if (virtualCamObj && !virtualCamObj->IsChildOf(_owner.GetObject())) DestroyNow(virtualCamObj);
    if (!virtualCamObj) {
        const Ref<ActorModelController>& model = _owner.actorModel().modelController();
        const Ref<SceneObject> cambone = model ? model->GetBone("CAM") : nullptr;
        virtualCamObj = SceneObject::Create("virtualBoneCam_" + _owner.GetObject()->name,
                                            cambone ? cambone : _owner.GetObject());
        virtualCamObj->SetActive(false);
        virtualCamObj->GetTransform().SetLocalAngles({0, -180, 0});
        // Without the bone the sequence still runs and ends, but the battle's own camera goes on showing it.
        _bonecam = cambone ? virtualCamObj->AddComponent<BoneCam>() : nullptr;
    }
    virtualCamObj->SetActive(false);
    if (animEvent && _bonecam) {
        const AnimEventSaveInfo& info = animEvent->info;
        _bonecam->SetEnableFOV(info.isFovContorl);
        _bonecam->_RollbackPosDuraton = info._fParam1;
        _bonecam->_RollbackRotDuraton = info._fParam2;
        if (info.isFovContorl) _bonecam->SetFOV(info._scfx_fov_size);
    }
    virtualCamObj->SetActive(active);

    if (_bonecam && active)
        _bonecam->RegistBoneCam(animEvent ? animEvent->eAnimState : ANIM_STATE::END);
    else if (_bonecam)
        _bonecam->UnRegistBoneCam(false);
}

void ActorEventHandle::Darken(bool active) {
    if (const Ref<ActorModelController>& model = _owner.actorModel().modelController())
        model->SetMaterial_Ambient(!active);
    if (active)
        ScreenEffectMgr::Instance()->ApplyEffect_DarkChange(0.1f, 0.15f, 0.15f, -1, &_owner);
    else
        ScreenEffectMgr::Instance()->StopEffect_DarkChange(&_owner, false);
}

// ---- Announcements ----

void ActorEventHandle::OnDie() {
    eventDie.Raise(&_owner);
    FXEffectMgr::OnDieActor(_owner.GetObject());
}

void ActorEventHandle::OnChangedPause(bool pause) {
    eventChangedPause.Raise(pause);
    FXEffectMgr::OnPauseActor(_owner.GetObject(), pause);
}

void ActorEventHandle::OnChangedActorType(ActorType actor_type) { eventChangedActorType.Raise(actor_type); }
void ActorEventHandle::OnChangedTarget(Unit _target) { eventChangedTarget.Raise(_target); }
void ActorEventHandle::OnChangedActorState(ActorStateType state) { eventChangedActorState.Raise(state); }
void ActorEventHandle::OnChangedSpecialSkillTarget(Unit _target) {
    eventChangedSpecialSkillTarget.Raise(_target);
}
void ActorEventHandle::OnChangedTauntTarget(Unit _target) { eventChangedTauntTarget.Raise(_target); }
void ActorEventHandle::OnActiveSkillFire() { eventActiveSkillFire.Raise(&_owner); }
void ActorEventHandle::OnReserveSkill(Skill _reserveSkill) { eventReserveSkill.Raise(_reserveSkill); }
void ActorEventHandle::OnReserveSkillFire(Skill _reserveSkill) { eventReserveSkillFire.Raise(_reserveSkill); }
void ActorEventHandle::OnChangedAbiSkillCost(Skill info, float cost) { eventAbiSkillCost.Raise(info, cost); }
void ActorEventHandle::OnChangedCanuseActiveSkill(bool bAble) { eventChangeCanuseActiveSkill.Raise(bAble); }
void ActorEventHandle::OnChangedCanuseSpecialSkill(bool bAble) { eventChangeCanuseSpecialSkill.Raise(bAble); }
void ActorEventHandle::OnNormalSkillFire(SkillScript skillScript) { eventNormalSkillFire.Raise(skillScript); }
void ActorEventHandle::OnFireSkill(Unit owner, Skill skill) { eventFireSkill.Raise(owner, skill); }
void ActorEventHandle::OnPlayAnimation(Unit owner, ANIM_STATE state) { eventPlayAni.Raise(owner, state); }

void ActorEventHandle::OnChangedHP(int32_t curHP, int32_t maxHP, bool applyImmediately) {
    eventChangedHP.Raise(&_owner, curHP, maxHP, applyImmediately);
}

void ActorEventHandle::OnChangedEnergy(float curEnergy, float maxEnergy) {
    eventChangedEnergy.Raise(&_owner, curEnergy, maxEnergy);
}

void ActorEventHandle::OnChangedShieldEnergy(int32_t curShieldEnergy, int32_t maxShieldEnergy,
                                             bool absAbsorb) {
    eventChangedShieldEnergy.Raise(&_owner, curShieldEnergy, maxShieldEnergy, absAbsorb);
}

void ActorEventHandle::OnChangedAbility(GDE_AbilityType abilType, float before, float final) {
    eventChangedAbility.Raise(&_owner, abilType, before, final);
}

void ActorEventHandle::OnChangedSkillAffect(const Shared<AttackInfoAffect>& affectInfo,
                                            uint32_t affectSerialID, bool isAdd) {
    eventChangedSkillAffect.Raise(affectInfo, affectSerialID, isAdd);
}

void ActorEventHandle::OnChangedSkillStack(SkillScript skillScript, int32_t curr, int32_t max) {
    eventChangedSkillStack.Raise(skillScript, curr, max);
}

void ActorEventHandle::OnChangeCanuseCounterSKill(bool bAble, Unit target) {
    eventChangeCanuseCounterSkill.Raise(bAble, target);
}

void ActorEventHandle::OnChangedBreak(float preBreak, float curBreak, float maxBreak) {
    eventChangedBreak.Raise(&_owner, preBreak, curBreak, maxBreak);
}

void ActorEventHandle::OnChangedSkillCoolTime(SkillScript skillScript, float curCool, float maxCool) {
    eventChangedSkillCoolTime.Raise(skillScript, curCool, maxCool);
}

void ActorEventHandle::OnChangedGlobalSkillCoolTime(Skill skillInfo, float _delta_time) {
    eventChangedGlobalCoolTime.Raise(skillInfo, _delta_time);
}
