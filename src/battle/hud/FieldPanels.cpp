#include "battle/hud/FieldPanels.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/ActorAbilityGroup.h"
#include "battle/hud/ActorGameOption.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossSkillSlots.h"
#include "core/storage/GameOption.h"
#include "engine/Time.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(BattleNormalFieldGroupUI, Component, FIELDS(regionNameText, battleFieldStepText))
DESCRIBE_COMPONENT(BattleRaidFieldGroupUI, Component, FIELDS(bossHPBar, bossAbilityGroup, bossSkillSlotGroup))
DESCRIBE_COMPONENT(BattleThridThon, Component, FIELDS(_objThridThon))
DESCRIBE_COMPONENT(BattleCondition, Component, FIELDS(ConditionAniObj, ConditionText, AniTime))
DESCRIBE_COMPONENT(BattleConditionGroup, Component, FIELDS(ConditionGroup))

// ---- BattleNormalFieldGroupUI ----

void BattleNormalFieldGroupUI::Init(const Ref<BattleStage>& stage) {
    if (stage == _battleStage) return;
    Clear();
    _battleStage = stage;
    if (!stage) return;
    GetObject()->SetActive(true);
    const BattleHandle& handle = SelectedBattle();
    SetRegionName(handle.curMapName());
    OnChangedBattleField(handle.curSectorIndex, stage->GetMaxSector());
}

void BattleNormalFieldGroupUI::Clear() {
    _battleStage = nullptr;
    GetObject()->SetActive(false);
}

void BattleNormalFieldGroupUI::SetRegionName(const std::string& name) {
    Helper_UI::SetText(regionNameText, name);
}

void BattleNormalFieldGroupUI::OnChangedBattleField(int32_t curIndex, int32_t maxCount) {
    BattleUI::SetFieldStep(battleFieldStepText, curIndex, maxCount);
}

// ---- BattleRaidFieldGroupUI ----

void BattleRaidFieldGroupUI::Init(const Ref<BattleStage>& stage) {
    if (stage == _battleStage) return;
    Clear();
    _battleStage = stage;
    if (!stage) return;
    GetObject()->SetActive(true);
    if (stage->bossActor)
        ApplyBossUI(stage->bossActor);
    else
        _waiting.Add(stage->eventCreatedActor, Bind<&BattleRaidFieldGroupUI::OnCreatedActor>(this));
}

void BattleRaidFieldGroupUI::Clear() {
    if (std::exchange(_battleStage, nullptr)) ClearBossUI();
    _waiting.End();
    GetObject()->SetActive(false);
}

void BattleRaidFieldGroupUI::ApplyBossUI(const Ref<Actor>& actor) {
    if (!actor || !actor->isBossActor()) return;
    if (bossHPBar) bossHPBar->Init(actor);
    if (bossAbilityGroup) bossAbilityGroup->Init(actor);
    if (bossSkillSlotGroup) bossSkillSlotGroup->Init(actor);
}

void BattleRaidFieldGroupUI::ClearBossUI() {
    if (bossHPBar) bossHPBar->Clear();
    if (bossAbilityGroup) bossAbilityGroup->Clear(true);
    if (bossSkillSlotGroup) bossSkillSlotGroup->Clear();
}

// ---- BattleThridThon ----

void BattleThridThon::OnEnable() {
    _whileLoaded.End();
    _whileLoaded.Add(ActorGameOption::eventChangeOnThridThon,
                     Bind<&BattleThridThon::OnChangeThridThon>(this));
    Helper_UI::SetActive(_objThridThon, DataStorage::GameOption::LoadSkillThirdTone());
}

void BattleThridThon::OnChangeThridThon(bool isOn) {
    constexpr int32_t tutorialThatShowsIt = 20;
    Helper_UI::SetActive(_objThridThon,
                         isOn || TutorialMgr::Instance()->curTutorialID() == tutorialThatShowsIt);
}

// ---- Conditions ----

void BattleCondition::Init(ConditionType type, const std::string& text) {
    CurTime = 0;
    CurType = type;
    Helper_UI::SetText(ConditionText, text);
    if (ConditionAniObj && !ConditionAniObj->clips.empty()) AniTime = ConditionAniObj->GetFirstClipLength();
    GetObject()->SetActive(true);
}

void BattleCondition::OnUpdate() {
    CurTime += Time::UnscaledDeltaTime();
    if (CurTime <= AniTime) return;
    CurTime = 0;
    GetObject()->SetActive(false);
}

void BattleConditionGroup::StartBattleCondition(ConditionType type, const std::string& text) {
    const auto index = static_cast<size_t>(type);
    if (index < ConditionGroup.size() && ConditionGroup[index]) ConditionGroup[index]->Init(type, text);
}
