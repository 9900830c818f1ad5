#include "battle/hud/BattleUI_PVE.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage_Scenario.h"
#include "engine/ui/Text.h"
#include "net/QWNetworkMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/UIButtonEffect.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleUI_PVE, BattleUI,
                   FIELDS(regionNameText, battleFieldStepText, stageinfoObj, firstSequenceObject,
                          firstSequenceDesc, sequenceHideList, _tutorialObjectHide, _markTargetModeMainActor,
                          _markTargetModeAll),
                   OPERATIONS(OnClickToggleTargetMode, OnPause))

namespace {

bool KnowsTargetModes() {
    return QWNetworkMgr::IsClientMode() ||
           TutorialMgr::Instance()->IsCompletedTutorial(TutorialMgr::_SelectTargetModeTutorialID);
}

}  // namespace

void BattleUI_PVE::Init() {
    ShowPlace();
    Listen(BattleStage_Scenario::eventHideSequenceObject, Bind<&BattleUI_PVE::OnHideSequenceObject>(this));
    Listen(BattleStage_Scenario::eventBeginFirstFieldSequence,
           Bind<&BattleUI_PVE::OnStartScenarioSequence>(this));
    Listen(BattleStage_Scenario::eventEndFirstFieldSequence,
           Bind<&BattleUI_PVE::OnEndScenarioSequence>(this));
    if (const Ref<BattleStage> stage = battleStage()) {
        Listen(stage->eventOnChangeSector, Bind<&BattleUI_PVE::OnChangeSector>(this));
        Listen(stage->eventStartBattleTutorial, Bind<&BattleUI_PVE::OnStartBattleTutorial>(this));
        Listen(stage->eventPause, Bind<&BattleUI_PVE::OnPause>(this));
        Listen(stage->eventOnChangeSelectTargetMode, Bind<&BattleUI_PVE::OnChangeTagetMode>(this));
        OnChangeTagetMode(stage->GetSelectTargetMode());
    }
    UpdateShowTargetModeButtons();
}

void BattleUI_PVE::ReInit() {
    ShowPlace();
    UpdateShowTargetModeButtons();
}

void BattleUI_PVE::Release() {
    if (battleStage() && !_tutorialObjectHide) battleStage()->IsTutorialPlaying = false;
}

bool BattleUI_PVE::IsHideAfterBattle() const { return !battleStage() || battleStage()->IsLastSector(); }

// ---- The place ----

void BattleUI_PVE::ShowPlace() {
    if (battleStage() && !_tutorialObjectHide)
        battleStage()->IsTutorialPlaying = TutorialMgr::Instance()->CheckBattleTutorial();
    OnChangeSector();
    Helper_UI::SetActive(firstSequenceObject, false);
    OnHideSequenceObject(false);  // the battle may have ended in a story
}

// The name too: the next map or floor may be played on the stage that is loaded.
void BattleUI_PVE::OnChangeSector() {
    InitRegionName();
    UpdateCurSectorIndex();
}

void BattleUI_PVE::InitRegionName() {
    Helper_UI::SetActive(stageinfoObj, SelectedBattle().curMapType() != GDE_MapType::KingsTreasure);
    Helper_UI::SetText(regionNameText, GetRegionName());
}

void BattleUI_PVE::UpdateCurSectorIndex() {
    if (battleStage())
        SetFieldStep(battleFieldStepText, SelectedBattle().curSectorIndex, battleStage()->GetMaxSector());
}

// ---- Whom a tapped target counts for ----

void BattleUI_PVE::OnClickToggleTargetMode() {
    if (battleStage()) battleStage()->ToggleSelectTargetMode();
}

void BattleUI_PVE::OnChangeTagetMode(SelectTargetMode mode) {
    const bool isAll = mode == SelectTargetMode::TargetOfAll;
    const bool shows = KnowsTargetModes() ||
                       TutorialMgr::Instance()->curTutorialID() == TutorialMgr::_SelectTargetModeTutorialID;
    if (shows && !isAll && mode != SelectTargetMode::TargetOfMainActor) return;
    Helper_UI::SetActive(_markTargetModeMainActor, shows && !isAll);
    Helper_UI::SetActive(_markTargetModeAll, shows && isAll);
    if (const Ref<SceneObject> mark = isAll ? _markTargetModeAll : _markTargetModeMainActor; mark && shows)
        if (const Ref<UIButtonEffect> effect = mark->GetComponent<UIButtonEffect>()) effect->ActivateEffect();
}

// Also who skips the lesson about the switch has it from then on.
void BattleUI_PVE::OnStartBattleTutorial() { OnChangeTagetMode(battleStage()->GetSelectTargetMode()); }

void BattleUI_PVE::UpdateShowTargetModeButtons() {
    if (KnowsTargetModes()) return;
    Helper_UI::SetActive(_markTargetModeMainActor, false);
    Helper_UI::SetActive(_markTargetModeAll, false);
}

// ---- The opening ----

void BattleUI_PVE::OnHideSequenceObject(bool hide) {
    for (const Ref<SceneObject>& object : sequenceHideList) Helper_UI::SetActive(object, !hide);
}

void BattleUI_PVE::OnStartScenarioSequence() {
    OnHideSequenceObject(true);
    Helper_UI::SetText(firstSequenceDesc, SelectedBattle().curMapName());
    Helper_UI::SetActive(firstSequenceObject, true);
}

void BattleUI_PVE::OnEndScenarioSequence() {
    OnHideSequenceObject(false);
    StartRoutine(OnProcess_HideFirstSequenceObject());
}

Routine BattleUI_PVE::OnProcess_HideFirstSequenceObject() {
    co_await WaitSeconds(5);
    Helper_UI::SetActive(firstSequenceObject, false);
}

// ---- The options ----

void BattleUI_PVE::OnPause() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    // Their own button may have closed them meanwhile.
    if (std::exchange(isPause, false) && windows->IsOpenSubWindowList(SubWindowType::option))
        return windows->CloseOpenSubWindow(nullptr, true);
    // The result is on its way.
    if (battleStage() && battleStage()->sectorFinishType() != BattleFinishType::None) return;

    isPause = true;
    if (!windows->IsActiveWindow(WindowType::lose)) windows->OpenSubWindow(SubWindowType::option);
}
