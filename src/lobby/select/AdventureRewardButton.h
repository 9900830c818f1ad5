#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Button;
class Image;
class Sprite;
}  // namespace engine

// Where the buttons of the reward window lead. The next battle is prepared without leaving the map's scene.

// The buttons after a victory in the adventure, the treasure vaults or the tower.
class AdventureRewardButton : public Component {
    DESCRIBED_COMPONENT
public:
    void Init();     // a chapter's last map has no next one
    void InitNox();  // the same for a tower floor
    void SetInteractable(bool _interactable);
    void SetTutorial(bool _toLobby);

    void OnClickNextMap();  // for the tower it only tells the limits
    void SetNextMap();
    bool CheckNextChapter();  // moves on to it, if there is one

    void OnOpenSubWindow(SubWindowType type);
    void OnCloseSubWindow(SubWindowType type);

    Ref<SceneObject> nextEffectObj;
    Ref<SceneObject> mapEffectObj;
    Ref<SceneObject> replayEffectObj;
    Ref<Image> nextButtonImg;
    Ref<Sprite> enableSprite;
    Ref<Sprite> disableSprite;
    std::vector<Ref<Button>> buttonArray;
    Ref<Button> _nextButton;

protected:
    void OnEnable() override;

private:
    void EnableNextButton(bool on);
    void PointOut();
    void ShowEffects(bool next, bool map, bool replay);

    int32_t _curChapterID = 0;  // where the next button steps from
    int32_t _curMapID = 0;
};

// After a victory in the tower.
class NoxTowerRewardButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnNextNoxTower();
};

// After a defeat: back to the window in which the battle was chosen.
class AdventureRewardLoseButton : public Component {
    DESCRIBED_COMPONENT
public:
    void OnClickLoseMapBtn();
};
