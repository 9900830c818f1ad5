#pragma once

#include "battle/hud/BattleUI.h"
#include "core/storage/SelectTargetMode.h"

// The interface of every battle against monsters. It adds the place and the sector, the title over the opening,
// the switch for whom a tapped target counts, and the way to the options.
class BattleUI_PVE final : public BattleUI {
    DESCRIBED_COMPONENT
public:
    void ReInit() override;
    void OnClickToggleTargetMode();
    void OnChangeTagetMode(SelectTargetMode mode);
    void OnPause();  // opens the options, or closes them

    Ref<Text> regionNameText, battleFieldStepText;
    Ref<SceneObject> stageinfoObj;
    Ref<SceneObject> firstSequenceObject;
    Ref<Text> firstSequenceDesc;
    std::vector<Ref<SceneObject>> sequenceHideList;  // hidden during the opening and in stories
    bool _tutorialObjectHide = false;                // leaves the stage's IsTutorialPlaying alone
    Ref<SceneObject> _markTargetModeMainActor, _markTargetModeAll;

protected:
    bool IsHideAfterBattle() const override;
    void Init() override;
    void Release() override;

private:
    void ShowPlace();
    void InitRegionName();
    void UpdateCurSectorIndex();
    void OnChangeSector();
    void OnStartBattleTutorial();
    void UpdateShowTargetModeButtons();
    void OnHideSequenceObject(bool hide);
    void OnStartScenarioSequence();
    void OnEndScenarioSequence();
    Routine OnProcess_HideFirstSequenceObject();

    bool isPause = false;  // it has opened the options
};
