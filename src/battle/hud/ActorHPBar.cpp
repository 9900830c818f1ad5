#include "battle/hud/ActorHPBar.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/Gauges.h"
#include "battle/hud/SpecialSkillUIController.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/storage/GameOption.h"
#include "engine/space/Camera.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/world/Transform.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(ActorHPBar, Component,
                   FIELDS(hpBarImage, HpBarDecImage, playerHPBarSprite, enemyHPBarSprite, _SkillArea,
                          skillGaugeImage, _skillGaugeDot, bg_1, bg_2, targetObject_1_one, targetObject_2_one,
                          targetObject_3_one, targetObject_1_all, targetObject_2_all, targetObject_3_all,
                          _BreakArea, _breakGaugeImage),
                   OPERATIONS(OnClickActorHPBar))

void ActorHPBar::Init(const Ref<Actor>& owner) {
    const bool isMonster = owner->actorType() == ActorType::Enemy && !owner->isBossActor();
    if (owner != _owner && (isMonster || owner->isEventActor())) BindTo(owner);
    SetVisible(DataStorage::GameOption::LoadHPBarTimer(), !_owner);
    SetTargetFrame(false, false);
}

void ActorHPBar::BindTo(const Ref<Actor>& owner) {
    Clear();
    _casting.Init();
    _owner = owner;
    GetObject()->SetParent(UIMgr::Instance()->hpBarTransform());
    GetTransform().SetLocalScale(Vector3::one);
    GetTransform().SetLocalRotation(Quaternion::identity);
    UpdatePosition();

    const ActorStatus& status = owner->actorStatus();
    _showBreakGauge = status.IsHasBreakGauge();
    _showSkillEnergy = status.IsHasSkillGauge();
    Helper_UI::SetActive(bg_1, _showBreakGauge);
    Helper_UI::SetActive(bg_2, !_showBreakGauge);
    ShowGauges();

    ActorEventHandle& events = owner->eventHandle();
    _following.Add(events.eventChangedHP, Bind<&ActorHPBar::OnChangedHP>(this));
    if (_showSkillEnergy) _following.Add(events.eventChangedEnergy, Bind<&ActorHPBar::OnChangedEnergy>(this));
    if (_showBreakGauge) _following.Add(events.eventChangedBreak, Bind<&ActorHPBar::SetBreakBar>(this));
    SetHPBar(status.GetCurHP(), status.GetMaxHP(), true);
    if (_breakGaugeImage) _breakGaugeImage->SetFill(status.GetBreakRatio());
    Reset();
}

void ActorHPBar::ShowGauges() {
    Helper_UI::SetActive(_BreakArea, _showBreakGauge);
    Helper_UI::SetActive(_SkillArea, _showSkillEnergy);
    Helper_UI::SetActive(_skillGaugeDot, _showSkillEnergy);
}

void ActorHPBar::Reset() {
    if (!_owner) return;
    UpdateHPBarSprite();
    SetEnergyBar(_owner->actorSkill().GetCurSkillEnergy(), _owner->actorSkill().GetMaxSkillEnergy());
    SetBreakBar(_owner, 0, _owner->actorStatus().GetCurBreak(), _owner->actorStatus().GetMaxBreak());
}

void ActorHPBar::Clear() {
    _following.End();
    _owner = nullptr;
    StopAllRoutines();
    _forceHide = _showSkillEnergy = _showBreakGauge = false;
    _breakForceEndTime = 0;
    ShowGauges();
    SetTargetFrame(false, false);
}

// ---- Showing ----

void ActorHPBar::SetVisible(bool visible, bool force) {
    if (!force && SpecialSkillUIController::Instance()->IsActivated()) return;
    if (_owner && visible && _forceHide) return;
    Helper_UI::SetActive(GetObject(), _owner && visible && *DataStorage::GameOption::showHPBar);
}

void ActorHPBar::SetForceHide(bool hide) {
    _forceHide = hide;
    if (hide) SetVisibleForce(false);
}

void ActorHPBar::SetTargetFrame(bool isAll, bool isOn) {
    const Ref<SceneObject> frames[2][3] = {{targetObject_1_one, targetObject_2_one, targetObject_3_one},
                                           {targetObject_1_all, targetObject_2_all, targetObject_3_all}};
    const int32_t ownLayout = _showSkillEnergy ? 1 : _showBreakGauge ? 2 : 0;
    for (const bool all : {false, true})
        for (int32_t layout = 0; layout < 3; ++layout)
            Helper_UI::SetActive(frames[all][layout], isOn && all == isAll && layout == ownLayout);
}

void ActorHPBar::OnUpdate() {
    if (!*DataStorage::GameOption::showHPBar) SetVisible(false, false);
}

// Units and camera have moved by now.
void ActorHPBar::OnLateUpdate() {
    UpdatePosition();
    const Ref<Camera> interface = UIMgr::Instance()->uiCamera;
    if (Camera::GetMain() && interface) GetTransform().SetForward(-interface->GetTransform().GetForward());
}

void ActorHPBar::UpdatePosition() {
    if (_owner && !_owner->isBossActor()) _owner->PlaceOverHead(GetTransform(), 0);
}

void ActorHPBar::OnClickActorHPBar() {
    if (_owner && _owner->IsValidActor(true, true) && _owner->isEnemyType() && _owner->battleStage())
        _owner->battleStage()->setSelectedTarget(_owner, true, false);
}

// ---- Gauges ----

Ref<Sprite> ActorHPBar::GetHPBarSprite(ActorType type) const {
    return type == ActorType::Player ? playerHPBarSprite : enemyHPBarSprite;
}

void ActorHPBar::UpdateHPBarSprite() {
    for (const Ref<Image>& image : {hpBarImage, HpBarDecImage})
        if (image && _owner) image->SetSprite(GetHPBarSprite(_owner->actorType()));
}

void ActorHPBar::OnChangedHP(const Ref<Actor>&, int32_t curHP, int32_t maxHP, bool applyImmediately) {
    SetVisible(curHP >= 1, false);
    if (curHP >= 1) SetHPBar(curHP, maxHP, applyImmediately);
}

void ActorHPBar::SetHPBar(int32_t curHP, int32_t maxHP, bool applyImmediately) {
    if (!hpBarImage) return;
    const float ratio = Gauges::Ratio(curHP, maxHP);
    hpBarImage->SetFill(ratio);
    StopRoutine(curProcess);
    if (!HpBarDecImage) return;
    if (applyImmediately || !GetObject()->IsActive())
        HpBarDecImage->SetFill(ratio);
    else
        StartRoutine(curProcess, ChangeGauge(HpBarDecImage, ratio, 2));
}

void ActorHPBar::SetEnergyBar(float cur, float max) {
    if (!skillGaugeImage) return;
    skillGaugeImage->SetFill(Gauges::Ratio(cur, max));
    if (_skillGaugeDot) _skillGaugeDot->SetLocalAngles({0, 0, Gauges::Ratio(cur, max) * -360});
}

void ActorHPBar::SetBreakBar(const Ref<Actor>& owner, float, float cur, float max) {
    if (owner != _owner || !_showBreakGauge || !_BreakArea || !_breakGaugeImage) return;
    if (!_breakGaugeImage->GetObject()->IsActive()) return;
    const float ratio = Gauges::Ratio(cur, max);
    if (!Gauges::PassesBreakHold(ratio, _breakForceEndTime)) return;
    StopRoutine(_breakProcess);
    StartRoutine(_breakProcess, ChangeGauge(_breakGaugeImage, ratio, Gauges::SpeedTo(ratio)));
}

Routine ActorHPBar::ChangeGauge(const Ref<Image>& image, float target, float speed) {
    return Gauges::Slide(image->GetFill(), target, speed, Bind<&Image::SetFill>(image.Get()));
}
