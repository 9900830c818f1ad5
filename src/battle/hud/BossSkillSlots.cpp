#include "battle/hud/BossSkillSlots.h"

#include "assets/IconCacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/hud/Gauges.h"
#include "core/util/ExtendMath.h"
#include "data/ProgramSkillScript.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "ui/Helper_UI.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/widgets/FillBarUI.h"

DESCRIBE_COMPONENT(BossHPBarUI, Component, FIELDS(_HpSlider, _fillBarUI))
DESCRIBE_COMPONENT(BattleBossSkillSlot, Component,
                   FIELDS(skillImage, skillCoolingImage, skillCoolingText, tooltipData))
DESCRIBE_COMPONENT(BattleBossSkillSlotGroup, Component, FIELDS(bossSkillArray))

// ---- BossHPBarUI ----

void BossHPBarUI::Init(const Ref<Actor>& target) {
    Clear();
    _owner = target;
    if (_owner) _following.Add(target->eventHandle().eventChangedHP, Bind<&BossHPBarUI::OnChangedHP>(this));
    UpdateHPBar();
}

void BossHPBarUI::Clear() {
    _following.End();
    _owner = nullptr;
}

void BossHPBarUI::UpdateHPBar() {
    if (!_owner) return;
    const ActorStatus& status = _owner->actorStatus();
    if (_fillBarUI) _fillBarUI->Init(status.GetCurHP(), status.GetMaxHP());
    OnChangedHP(_owner, status.GetCurHP(), status.GetMaxHP(), true);
}

void BossHPBarUI::OnChangedHP(const Ref<Actor>&, int32_t cur, int32_t max, bool) {
    Helper_UI::SetSliderValue(_HpSlider, Math::Clamp01(ExtendMath::GetRatio(cur, 0, max)));
    if (_fillBarUI) _fillBarUI->SetCurValue(cur, false);
}

void BossHPBarUI::AddActor(const Ref<Actor>& actor) {
    if (_fillBarUI && actor)
        _fillBarUI->Init(actor->actorStatus().GetMaxHP(), actor->actorStatus().GetMaxHP());
}

// ---- BattleBossSkillSlot ----

void BattleBossSkillSlot::Init(const Ref<Actor>& boss, const DataRef<ProgramSkillScript>& skill) {
    if (!boss || !skill) return;
    _owner = boss;
    _skillScript = skill;
    _following.End();
    _following.Add(boss->eventHandle().eventChangedSkillStack,
                   Bind<&BattleBossSkillSlot::ChangedSkillStack>(this));
    SetSkillUI();
}

void BattleBossSkillSlot::SetSkillUI() {
    if (!_skillScript) return;
    Helper_UI::SetSprite(
        skillImage, IconCacheMgr::Instance()->Load(AssetBundleType::UI_Icon_Skill, _skillScript->IconPath));
    if (skillCoolingImage) skillCoolingImage->SetFill(0);
    if (tooltipData) tooltipData->SetData(_skillScript, true, 0, false);
}

// Stacks that come back are shown coming; spent ones go at once.
void BattleBossSkillSlot::ChangedSkillStack(const DataRef<ProgramSkillScript>& skill, int32_t curr,
                                            int32_t max) {
    Log::DebugError("--tavi : battlebossSkillSlot : called OnChangedSkillStack.");
    if (!skillCoolingImage || (skill && skill != _skillScript)) return;
    _goalCoolingValue = max < 1 ? 0 : 1 - Math::Clamp01(Gauges::Ratio(curr, max));
    if (_goalCoolingValue >= _startCoolingValue) {
        StopRoutine(_cooling);
        _startCoolingValue = _goalCoolingValue;
        skillCoolingImage->SetFill(_startCoolingValue);
    } else if (!_cooling.IsRunning()) {
        StartRoutine(_cooling, OnProcess_Cooling());
    }
    SetReadyAttackCount(max - curr);
}

Routine BattleBossSkillSlot::OnProcess_Cooling() {
    const float start = skillCoolingImage->GetFill();
    for (float factor = 0; factor < 1;) {
        factor += Time::DeltaTime() * 5;
        skillCoolingImage->SetFill(Math::Lerp(start, _goalCoolingValue, factor));
        co_await NextFrame();
    }
    _startCoolingValue = _goalCoolingValue;
}

void BattleBossSkillSlot::SetReadyAttackCount(int32_t value) {
    if (!skillCoolingText) return;
    skillCoolingText->SetEnabled(value > 0);
    if (value > 0) skillCoolingText->SetText(std::to_string(value));
}

void BattleBossSkillSlot::Clear() {
    if (_skillScript) Helper_UI::SetSprite(skillImage, nullptr);
    _skillScript = nullptr;
    _following.End();
    _owner = nullptr;
}

void BattleBossSkillSlotGroup::Clear() {
    for (const Ref<BattleBossSkillSlot>& slot : bossSkillArray)
        if (slot) slot->Clear();
}
