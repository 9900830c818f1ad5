#include "battle/hud/BattleStageActorSlot.h"

#include <ranges>

#include "assets/IconCacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorAbilityGroup.h"
#include "battle/hud/ActorSkillSlotScroll.h"
#include "battle/hud/Gauges.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SkillTables.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorData.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/GrayUI.h"
#include "ui/widgets/UIButtonEffect.h"

DESCRIBE_COMPONENT(BattleStageActorSlot, Component,
                   FIELDS(actorImage, hpBarImage, HpBarDecImage, hitImage, spd, animationCurve, skillBarImage,
                          actorShieldImage, shieldObj, hpText, shieldText, _abilityGroup, actorskillSlotGroup,
                          _influnceRect, autoButton, _actorChangeCoolGO, _markActorCool,
                          _imgRemainedActorCool, _txtRemainedActorCool, _animator, _aniName_slotmoveTo1,
                          _aniName_slotmoveTo2, _aniName_slotmoveTo3, _aniName_slotscaleup, CC_Gauge, cc_text,
                          GaugeObject, _ccSkillGrayArr),
                   OPERATIONS(OnChangeCameraTarget))

namespace {

bool KnowsChangingHeroes() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    return QWNetworkMgr::IsClientMode() ||
           tutorials->IsCompletedTutorial(TutorialMgr::_ChangeMainActorTutorialID) ||
           tutorials->curTutorialID() == TutorialMgr::_ChangeMainActorTutorialID;
}

void SetEnergyText(const Ref<Text>& text, int32_t cur, int32_t max) {
    Helper_UI::SetActive(text, true);
    Helper_UI::SetText(text,
                       TaviUtil::GetThousandCommaText(cur) + " / " + TaviUtil::GetThousandCommaText(max));
}

}  // namespace

// ---- Taking a hero ----

void BattleStageActorSlot::InitSlot(const Ref<Actor>& actor) {
    const Ref<Actor> unit = actor;  // it may be one of the fields that are cleared
    Clear();
    ClearCC(false);
    GetObject()->SetActive(true);
    _owner = unit;
    if (unit) {
        InitEventFunc();
        InitSlotImage(unit->actorScript()->IconPath, false);
        SetHpBar(unit->actorStatus().GetCurHP(), unit->actorStatus().GetMaxHP());
        OnChangedEnergy(unit, unit->actorSkill().GetCurSkillEnergy(), unit->actorSkill().GetMaxSkillEnergy());
        InitShield();
    }
    if (_abilityGroup) _abilityGroup->Init(unit);
    if (actorskillSlotGroup) actorskillSlotGroup->Init(unit, 0);
    Helper_UI::SetActive(autoButton, false);
    OnActorDie(unit);
}

void BattleStageActorSlot::InitSlot(const Shared<ActorData>& data) {
    const Shared<ActorData> hero = data;
    Clear();
    _ownerData = hero;
    if (!hero) return;
    Helper_UI::SetActive(autoButton, false);
    InitSlotImage(hero->actorScript() ? hero->actorScript()->IconPath : "", true);
    Helper_UI::SetActive(_actorChangeCoolGO, !TutorialMgr::Instance()->_bEnable || KnowsChangingHeroes());
    if (_abilityGroup) _abilityGroup->Init(nullptr);  // or it would go on showing the affects of another hero
    if (actorskillSlotGroup) actorskillSlotGroup->Init(hero->skill_deck_array());
    OnChangedEnergy(nullptr, 0, 0);
    SetHpBar(0, 0);
    Helper_UI::SetActive(hpText, false);
    InitShield();
    ClearCC(true);
}

void BattleStageActorSlot::InitEventFunc() {
    using Slot = BattleStageActorSlot;
    ActorEventHandle& events = _owner->eventHandle();
    _following.Add(events.eventChangedHP, Bind<&Slot::OnChangedHP>(this));
    _following.Add(events.eventChangedEnergy, Bind<&Slot::OnChangedEnergy>(this));
    _following.Add(events.eventChangedShieldEnergy, Bind<&Slot::OnChangedShield>(this));
    _following.Add(events.eventChangedSkillAffect, Bind<&Slot::OnChangedAffect>(this));
    const Ref<BattleStage> stage = _owner->battleStage();
    if (!stage) return;
    _following.Add(stage->eventOnChangeActorCool, Bind<&Slot::OnChangedActorCool>(this));
    _following.Add(stage->eventDieActor, Bind<&Slot::OnActorDie>(this));
    _following.Add(stage->eventOnChangeSector, Bind<&Slot::OnChangeSector>(this));
    OnChangedActorCool(stage->GetRemainedActorChangeCool(), static_cast<float>(GameDB::ActorChangeCooltime));
}

void BattleStageActorSlot::InitSlotImage(const std::string& iconPath, bool gray) {
    if (!actorImage) return;
    const Ref<IconCacheMgr> icons = IconCacheMgr::Instance();
    icons->Unload(actorImage->GetSprite());
    actorImage->SetSprite(icons->Load(AssetBundleType::UI_Icon_Actor, iconPath));
    actorImage->SetColor(gray ? Color::gray : Color::white);
    actorImage->SetEnabled(actorImage->GetSprite() != nullptr);
}

void BattleStageActorSlot::Clear(const Ref<Actor>& deadActor) {
    _following.End();
    StopRoutine(_hpDecRoutine);
    StopHitEffectProcess();
    _deadActor = deadActor;
    _owner = nullptr;
    _ownerData = nullptr;
    Helper_UI::SetActive(_markActorCool, false);
}

void BattleStageActorSlot::OnActorDie(Ref<Actor> unit) {
    if (!unit || unit != _owner || !unit->isDie()) return;
    OnChangedEnergy(unit, 0, 0);
    SetHpBar(0, unit->actorStatus().GetMaxHP());
    Clear(unit);
    if (actorImage) actorImage->SetColor(Color::gray);
    Helper_UI::SetActive(autoButton, false);
    Helper_UI::SetActive(shieldObj, false);
    ClearCC(true);
}

// ---- Changing heroes with another slot ----

void BattleStageActorSlot::InitSlot(bool showChange, int32_t destination, Ref<Actor> actor,
                                    Shared<ActorData> data) {
    StopRoutine(_SlotChangerRoutine);
    FinishChange();
    OnEnable();
    if (showChange && GetObject()->IsActive())
        StartRoutine(_SlotChangerRoutine, moveSlot(destination, actor, data));
    else
        Take(actor, data);
}

void BattleStageActorSlot::Take(const Ref<Actor>& actor, const Shared<ActorData>& data) {
    if (actor)
        InitSlot(actor);
    else if (data)
        InitSlot(data);
    RefreshCC();
}

Routine BattleStageActorSlot::moveSlot(int32_t destination, Ref<Actor> actor, Shared<ActorData> data) {
    _needInitSlotChangerUI = _needInitActorOnSlotChanger = true;
    _slotChangeActor = actor;
    _slotChangerActorData = data;
    const std::string moves[] = {_aniName_slotmoveTo1, _aniName_slotmoveTo2, _aniName_slotmoveTo3};
    if (destination >= 0 && destination < std::ssize(moves)) Play(moves[destination], 0);
    co_await WaitSeconds(0.13f);
    FinishChange();
    Play(_aniName_slotscaleup, 0);
    co_await WaitSeconds(1);
    _needInitSlotChangerUI = false;
}

void BattleStageActorSlot::FinishChange() {
    if (std::exchange(_needInitActorOnSlotChanger, false)) Take(_slotChangeActor, _slotChangerActorData);
}

void BattleStageActorSlot::Play(const std::string& clip, float normalizedTime) {
    if (_animator && !clip.empty()) _animator->Play(clip, normalizedTime);
}

void BattleStageActorSlot::OnEnable() {
    if (GetObject()->IsActive() && std::exchange(_needInitSlotChangerUI, false))
        Play(_aniName_slotscaleup, 1);
    RefreshCC();
}

// The routines that would have ended these end with it.
void BattleStageActorSlot::OnDisable() {
    FinishChange();
    StopHitEffectProcess();
    if (hpBarImage) SetDecBar(hpBarImage->GetFill());
    if (_owner) ClearCC(false);
}

// ---- Health, energy, shield ----

void BattleStageActorSlot::SetHpBar(int32_t curHP, int32_t maxHP) {
    if (!hpBarImage) return;
    if (maxHP >= 1) SetEnergyText(hpText, curHP, maxHP);
    hpBarImage->SetFill(Gauges::Ratio(curHP, maxHP));
    curDecHpBarFillValue = hpBarImage->GetFill();
    SetDecBar(curDecHpBarFillValue);
}

void BattleStageActorSlot::OnChangedHP(const Ref<Actor>& unit, int32_t curHP, int32_t maxHP, bool) {
    if (unit != _owner || !hpBarImage) return;
    StopRoutine(_hpDecRoutine);
    const float ratio = Gauges::Ratio(curHP, maxHP);
    if (ratio >= hpBarImage->GetFill() || !GetObject()->IsActive()) return SetHpBar(curHP, maxHP);

    if (maxHP >= 1) SetEnergyText(hpText, curHP, maxHP);
    curDecHpBarFillValue = hpBarImage->GetFill();
    hpBarImage->SetFill(ratio);
    StartRoutine(_hpDecRoutine, OnProcess_HpBarDecrease(hpBarImage->GetFill()));
    StopHitEffectProcess();
    StartRoutine(hitProcess, OnProcess_HitProcess());
}

void BattleStageActorSlot::SetDecBar(float fill) {
    if (HpBarDecImage) HpBarDecImage->SetFill(fill);
}

Routine BattleStageActorSlot::OnProcess_HpBarDecrease(float goal) {
    co_await WaitSeconds(0.5f);
    Routine slide =
        Gauges::Slide(curDecHpBarFillValue, goal, 2, Bind<&BattleStageActorSlot::SetDecBar>(this));
    co_await std::move(slide);
}

Routine BattleStageActorSlot::OnProcess_HitProcess() {
    if (!hitImage || Time::GetScale() <= 0) co_return;
    hitImage->SetEnabled(true);
    for (float factor = 0; factor < 1; factor += Time::UnscaledDeltaTime() * spd) {
        hitImage->SetColor(Color::white.WithAlpha(Math::Clamp01(animationCurve.Evaluate(factor))));
        co_await NextFrame();
    }
    hitImage->SetEnabled(false);
}

void BattleStageActorSlot::StopHitEffectProcess() {
    StopRoutine(hitProcess);
    if (hitImage) hitImage->SetEnabled(false);
}

void BattleStageActorSlot::OnChangedEnergy(const Ref<Actor>&, float cur, float max) {
    if (skillBarImage) skillBarImage->SetFill(Gauges::Ratio(cur, max));
}

void BattleStageActorSlot::InitShield() {
    const Shared<Affect> shield = _owner ? _owner->actorAffect().shieldAffect() : nullptr;
    if (!shield) return OnChangedShield(_owner, 0, 1, false);
    const Shared<AttackInfoAffect>& info = shield->attackInfo;
    OnChangedShield(
        _owner, shield->shield_energy, shield->shield_max,
        info && Helper_Affect::IsAbsoluteShield(info->GetAffectType(), info->GetAffectConditionParam()));
}

void BattleStageActorSlot::OnChangedShield(const Ref<Actor>&, int32_t cur, int32_t max, bool isAbsolute) {
    if (!actorShieldImage) return;
    const bool holds = cur != 0 && max != 0;
    Helper_UI::SetActive(shieldObj, holds);
    if (isAbsolute) return actorShieldImage->SetFill(1);
    if (!holds) return;
    if (max >= 1) SetEnergyText(shieldText, cur, max);
    actorShieldImage->SetFill(Gauges::Ratio(cur, max));
}

// ---- Crowd control ----

void BattleStageActorSlot::OnChangedAffect(const Shared<AttackInfoAffect>& info, uint32_t, bool) {
    if (info && info->IsAffectCCtype()) RefreshCC();
}

// The signs of the latest that is still on him, or of none.
void BattleStageActorSlot::RefreshCC() {
    if (!_owner || _owner->isDie()) return;
    for (const Shared<Affect>& affect : std::views::reverse(_owner->actorAffect().affectList())) {
        const Shared<AttackInfoAffect>& info = affect->attackInfo;
        if (affect->IsAlive() && info->IsAffectCCtype() &&
            info->GetAffectConditionType() != GDE_ConditionType::None)
            return StartCC(affect);
    }
    ClearCC(false);
}

void BattleStageActorSlot::StartCC(const Shared<Affect>& affect) {
    if (!GetObject()->IsActive() || !CC_Gauge) return;
    isDonSkillCondition = _owner->actorAffect().HasDontSkillCondition();
    StopRoutine(_curProcess);
    StartRoutine(_curProcess, OnProcess_CC(affect));
}

// The gauge follows the affect's own clock, which stands while a boss enters.
Routine BattleStageActorSlot::OnProcess_CC(Shared<Affect> affect) {
    const std::string name = EnumText(affect->affect_script->AffectConditionType);
    co_await NextFrame();
    if (cc_text) cc_text->SetLocaleKey(name);
    Helper_UI::SetActive(GaugeObject, true);
    SetSkillsGray(isDonSkillCondition);
    for (; affect->IsAlive(); co_await NextFrame()) {
        const float left = affect->remainDurationTime();
        CC_Gauge->SetFill(Gauges::Ratio(left, left + affect->elapsedTime()));
    }
}

void BattleStageActorSlot::ClearCC(bool gray) {
    Helper_UI::SetActive(GaugeObject, false);
    if (cc_text) cc_text->SetCustomText("");
    if (CC_Gauge) CC_Gauge->SetFill(1);
    isDonSkillCondition = false;
    StopRoutine(_curProcess);
    SetSkillsGray(gray);
}

void BattleStageActorSlot::SetSkillsGray(bool gray) {
    for (const Ref<GrayUI>& image : _ccSkillGrayArr)
        if (image) image->SetGrayMaterial(gray);
}

// ---- Choosing him ----

void BattleStageActorSlot::OnChangedActorCool(float remaining, float full) {
    const bool cools = remaining > 0 && _owner && !_owner->isDie();
    Helper_UI::SetActive(_markActorCool, cools);
    if (!cools) return;
    Helper_UI::SetActive(_actorChangeCoolGO, true);
    if (_imgRemainedActorCool) _imgRemainedActorCool->SetFill(full > 0 ? remaining / full : 1);
    Helper_UI::SetText(_txtRemainedActorCool, Gauges::CountdownText(remaining));
}

void BattleStageActorSlot::OnChangeCameraTarget() {
    if (KnowsChangingHeroes()) MakeMainHero(_owner);
}

void BattleStageActorSlot::MakeMainHero(const Ref<Actor>& hero) {
    const Ref<BattleStage> stage = hero ? hero->battleStage() : nullptr;
    if (stage && !stage->IsIntroBattle() && hero->IsValidActor(true, true))
        stage->SetMainPlayer(hero, true, true, true);
}

void BattleStageActorSlot::ActiveEffect() {
    if (const Ref<UIButtonEffect> effect = actorImage ? actorImage->GetComponent<UIButtonEffect>() : nullptr)
        effect->ActivateEffect();
}

void BattleStageActorSlot::OnDrag(const PointerEvent& event) {
    const auto isInside = [&](Vector2 point) {
        return RectTransform::Of(*this)->ContainsScreenPoint(point, event.camera);
    };
    if (_owner && isInside(event.position - event.delta) && !isInside(event.position))
        _owner->SetForceTarget(nullptr);
}
