#include "battle/hud/BossBreakBar.h"

#include "assets/IconCacheMgr.h"
#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorAbilityGroup.h"
#include "battle/hud/ActorAbilityIcon.h"
#include "battle/hud/Gauges.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SkillTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(BossBreakBar, Component,
                   FIELDS(bossActorImage, bossHpDecImage, bossActorBreakImage, rageImage, rageEffectImg,
                          rageEffect_1, rageEffect_2, bustEffect, targetFrame_one, targetFrame_all, hpBarRc,
                          hpdotImg, breakBarRc, breakdotImg, bossHpMultipleText, _breakSkillUI, _AbilityGroup,
                          tempImg, bossHpBarList),
                   OPERATIONS(OnClickActorHPBar))

static void PlaceDot(const Ref<RectTransform>& dot, const Ref<RectTransform>& bar, float ratio) {
    if (dot) dot->SetAnchoredPosition({bar ? bar->GetWidth() * ratio : 0, dot->GetAnchoredPosition().y});
}

// ---- Taking a boss ----

// Affects may lie on him already: a boss keeps them when a lost battle goes on.
void BossBreakBar::OnEnable() {
    if (!_owner) return;
    for (const Shared<Affect>& affect : _owner->actorAffect().affectList())
        if (affect->IsAlive()) OnChangedAffect(affect->attackInfo, affect->SerialID, true);
}

void BossBreakBar::InitSlot(const Ref<Actor>& actor, bool treasure, bool active) {
    const Ref<Actor> boss = actor;
    Clear();
    _owner = boss;
    if (!boss) return;
    GetObject()->SetActive(active);
    _isTreasure = treasure;
    ActorEventHandle& events = boss->eventHandle();
    _following.Add(events.eventDie, Bind<&BossBreakBar::OnActorDie>(this));
    _following.Add(events.eventChangedHP, Bind<&BossBreakBar::SetHpBar>(this));
    _following.Add(events.eventChangedBreak, Bind<&BossBreakBar::SetBreakBar>(this));
    _following.Add(events.eventChangedEnergy, Bind<&BossBreakBar::SetSkillEnergyBar>(this));
    _following.Add(events.eventChangedSkillAffect, Bind<&BossBreakBar::OnChangedAffect>(this));

    if (bossActorImage) {
        bossActorImage->SetSprite(
            IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Actor, boss->actorScript()->IconPath));
        bossActorImage->SetColor(Color::white);
    }
    const ActorStatus& status = boss->actorStatus();
    const float maxEnergy = boss->actorSkill().GetMaxSkillEnergy();
    SetBreakBar(boss, 0, status.GetCurBreak(), status.GetMaxBreak());
    SetRageGauge(maxEnergy > 0 ? boss->actorSkill().GetCurSkillEnergy() / maxEnergy : 1);
    if (rageEffectImg) rageEffectImg->SetColor(Color::white.WithAlpha(0));
    if (_AbilityGroup) _AbilityGroup->Init(boss);

    hpBarCount = std::min(boss->_hpGaugeCount, status.GetMaxHP());  // each holds some health
    MakeGauges();
    // He is hurt already when a lost battle goes on.
    if (hpBarCount > 0) {
        curDecHpBarFillValue = FillGauges(status.GetCurHP(), status.GetMaxHP());
        SetDecGauge(curDecHpBarFillValue);
    }
    if (const Ref<BattleStage> stage = boss->battleStage(); stage && stage->selectedTarget() == boss)
        SetTargetFrame(stage->IsTeamTarget(), true);
}

void BossBreakBar::MakeGauges() {
    RemoveGauges();
    Helper_UI::SetText(bossHpMultipleText, "x" + std::to_string(hpBarCount));
    for (size_t i = 0; tempImg && std::cmp_less(i, hpBarCount); ++i) {
        const Ref<SceneObject> gauge =
            SceneObject::Copy(tempImg->GetObject(), tempImg->GetObject()->GetParent());
        const Ref<Image> image = hpImageList.emplace_back(gauge->GetComponent<Image>());
        if (!bossHpBarList.empty())
            image->SetSprite(bossHpBarList[bossHpBarList.size() - 1 - i % bossHpBarList.size()]);
        gauge->SetActive(true);
    }
}

void BossBreakBar::RemoveGauges() {
    for (const Ref<Image>& image : std::exchange(hpImageList, {})) DestroyNow(image->GetObject());
}

void BossBreakBar::Clear() {
    if (_AbilityGroup) _AbilityGroup->Clear(true);
    RemoveIcons();
    if (bossActorImage) IconCacheMgr::Instance()->Unload(bossActorImage->GetSprite());
    _following.End();
    _owner = nullptr;
    _breakForceEndTime = 0;
    SetDecGauge(1);
    SetBreakGauge(1);
    Helper_UI::SetActive(bustEffect, false);
    HideRageEffects();
    SetTargetFrame(false, false);
    GetObject()->SetActive(false);
}

void BossBreakBar::OnActorDie(const Ref<Actor>& owner) {
    if (owner != _owner || !owner->isDie()) return;
    _following.End();
    StopAllRoutines();
    RemoveGauges();
    HideRageEffects();
    if (bossActorImage) bossActorImage->SetColor(Color::gray);
    if (rageEffectImg) rageEffectImg->SetColor(Color::white.WithAlpha(0));
    Helper_UI::SetText(bossHpMultipleText, "");
    SetRageGauge(0);
    SetBreakGauge(0);
    SetDecGauge(0);
    SetTargetFrame(false, false);
    RemoveIcons();
    if (!_isTreasure) GetObject()->SetActive(false);
    _owner = nullptr;
}

// ---- Health ----

void BossBreakBar::SetHpBar(const Ref<Actor>& owner, int32_t curHP, int32_t maxHP, bool) {
    if (owner != _owner || hpBarCount <= 0) return;
    const int32_t gaugeBefore = _gauge;
    const float fill = FillGauges(curHP, maxHP);
    float before = std::exchange(curDecHpBarFillValue, fill);
    if (_gauge != gaugeBefore) before = _gauge < gaugeBefore ? 1 : fill;  // the next one begins full
    StopRoutine(_decProcess);
    if (GetObject()->IsActive())
        StartRoutine(_decProcess, Gauges::Slide(before, fill, 1, Bind<&BossBreakBar::SetDecGauge>(this)));
    else
        SetDecGauge(fill);
}

float BossBreakBar::FillGauges(int32_t curHP, int32_t maxHP) {
    const int32_t changeMaxHp = std::max(maxHP / hpBarCount, 1);  // what one gauge holds
    const int32_t index = std::clamp(curHP / changeMaxHp, 0, hpBarCount - 1);
    const int32_t lostGauges = hpBarCount - index - 1;
    const int32_t changeHp = maxHP - curHP - lostGauges * changeMaxHp;  // lost of the current one
    const float fill = std::clamp(1 - Gauges::Ratio(changeHp, changeMaxHp), 0.0f, 1.0f);
    Helper_UI::SetText(bossHpMultipleText, "x" + std::to_string(index + 1));
    _gauge = index;
    for (size_t i = 0; i < hpImageList.size(); ++i)
        hpImageList[i]->SetFill(std::cmp_equal(i, index) ? fill : std::cmp_less(i, index) ? 1 : 0);
    if (bossHpDecImage) bossHpDecImage->GetObject()->SetSiblingIndex(static_cast<size_t>(index) + 2);
    return fill;
}

void BossBreakBar::SetDecGauge(float fill) {
    if (bossHpDecImage) bossHpDecImage->SetFill(fill);
    PlaceDot(hpdotImg, hpBarRc, fill);
}

// ---- Break and rage ----

void BossBreakBar::SetBreakBar(const Ref<Actor>& owner, float, float cur, float max) {
    if (owner != _owner || !bossActorBreakImage || !GetObject()->IsActive()) return;
    const float ratio = Gauges::Ratio(cur, max);
    if (!Gauges::PassesBreakHold(ratio, _breakForceEndTime)) return;
    StopRoutine(_breakProcess);
    StartRoutine(_breakProcess, Gauges::Slide(bossActorBreakImage->GetFill(), ratio, Gauges::SpeedTo(ratio),
                                              Bind<&BossBreakBar::SetBreakGauge>(this)));
}

void BossBreakBar::SetBreakGauge(float fill) {
    if (bossActorBreakImage) bossActorBreakImage->SetFill(fill);
    PlaceDot(breakdotImg, breakBarRc, fill);
}

void BossBreakBar::SetSkillEnergyBar(const Ref<Actor>& owner, float cur, float max) {
    if (owner != _owner || !rageImage || !GetObject()->IsActive()) return;
    const float ratio = Gauges::Ratio(cur, max);
    StopRoutine(_rageProcess);
    StartRoutine(_rageProcess, Gauges::Slide(rageImage->GetFill(), ratio, Gauges::SpeedTo(ratio),
                                             Bind<&BossBreakBar::SetRageGauge>(this)));
    if (rageEffectImg) rageEffectImg->SetColor(Color::white.WithAlpha(ratio));
    if (ratio < 0.4f) HideRageEffects();
    if (ratio > 0.4f) Helper_UI::SetActive(rageEffect_1, true);
    if (ratio > 0.7f) Helper_UI::SetActive(rageEffect_2, true);
}

void BossBreakBar::SetRageGauge(float fill) {
    if (rageImage) rageImage->SetFill(fill);
}

void BossBreakBar::HideRageEffects() {
    Helper_UI::SetActive(rageEffect_1, false);
    Helper_UI::SetActive(rageEffect_2, false);
}

// ---- Affects and the target ----

void BossBreakBar::OnChangedAffect(const Shared<AttackInfoAffect>&, uint32_t serial, bool added) {
    Ref<ActorAbilityIcon> icon = ActorAbilityIcon::TakeFrom(abilityIconList, serial);
    if (!added) {
        if (icon) ResourceMgr::Instance()->UnloadActorAbilityIcon(icon);
        return;
    }
    if (!_breakSkillUI || !_owner) return;
    const auto& affects = _owner->actorAffect().affectList();
    const auto found =
        std::ranges::find(affects, serial, [](const Shared<Affect>& affect) { return affect->SerialID; });
    if (found == affects.end()) return;
    const GDS_SkillAffect& row = *(*found)->affect_script;
    if (!row.ShowUI || !row.OnBossUI) return;
    if (!icon) icon = ResourceMgr::Instance()->LoadActorAbilityIcon(_breakSkillUI);
    if (!icon) return;
    SkillAffectInfo info = SkillAffectInfo::Of(*found);
    info.isBuff = false;  // here all have one frame
    icon->Init(info, _owner->isPlayerType());
    icon->GetObject()->SetActive(true);
    abilityIconList.push_back(icon);
}

void BossBreakBar::RemoveIcons() {
    for (const Ref<ActorAbilityIcon>& icon : std::exchange(abilityIconList, {}))
        if (icon) ResourceMgr::Instance()->UnloadActorAbilityIcon(icon);
}

void BossBreakBar::SetTargetFrame(bool isAll, bool isOn) {
    Helper_UI::SetActive(targetFrame_all, isAll && isOn);
    Helper_UI::SetActive(targetFrame_one, !isAll && isOn);
}

void BossBreakBar::OnClickActorHPBar() {
    if (_owner && _owner->IsValidActor(true, true) && _owner->isEnemyType() && _owner->battleStage())
        _owner->battleStage()->setSelectedTarget(_owner, true, false);
}
