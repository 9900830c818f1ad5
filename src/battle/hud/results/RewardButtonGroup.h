#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

class AdventureRewardButton;
class LocalizeString;

// The ways out of the reward window: one group of buttons for a victory on each kind of map, one for all defeats.
class RewardButtonGroup : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();  // after a won adventure or treasure map the buttons wait for SetInteractable
    void SetInteractable(bool interactable);
    void Close();

private:
    void ShowWinGroup();
    void ShowLoseGroup();

    Ref<AdventureRewardButton> adventrueBtnUI, noxBtnUI, kingstreasureBtnUI;
    Ref<LocalizeString> losebtnName;
    Ref<SceneObject> loseMapObj;
    Ref<SceneObject> adventureBtnGroup, dailyBattleBtnGroup, loseBtnGroup, noxTowerBtnGroup,
        kingsTreasureBtnGroup;
};
