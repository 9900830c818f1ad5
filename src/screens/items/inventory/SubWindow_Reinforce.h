#pragma once

#include "ui/windows/SubWindow.h"

namespace engine {
class Image;
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class LocalizeString;
class RewardItem;

// Offers to raise the level of the piece that EquipItemMgr::ReinforceEquipitem was given, for gold and one
// material. It shows what the player had when it opened; the reply's handler closes it.
class SubWindow_Reinforce : public SubWindow {
    DESCRIBED_COMPONENT
public:
    void OnEventReinForce();  // short of gold, it leads to the shop

protected:
    SubWindowType GetWindowType() const override { return SubWindowType::Reinforce; }
    void InitWindow() override {}
    Routine OnProcess_Open() override;
    Routine OnProcess_Close() override;

private:
    void ShowIcons(int32_t materialID);
    void ShowLevels();
    void ShowPrice();

    Ref<Text> costTxt;
    Ref<Text> currentLv;
    Ref<Text> reinforceLv;
    Ref<Text> needTxt;
    Ref<Text> descTxt;
    Ref<LocalizeString> _txtButton;
    Ref<Image> btnImg;
    Ref<Sprite> enableSprite;
    Ref<Sprite> disableSprite;  // short of gold
    Ref<Sprite> graySprite;     // short of the material
    Ref<RewardItem> tempSlot;   // to copy
    Ref<SceneObject> equipParent;
    Ref<SceneObject> materialParent;

    Shared<EquipItem> _item;
    Ref<RewardItem> _EquipitemSlot;
    Ref<RewardItem> _materialSlot;
    int32_t needCount = 0;
    int32_t userCount = 0;
    float cost = 0;
};
