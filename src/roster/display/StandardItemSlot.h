#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Component.h"

namespace engine {
class Button;
class Image;
class Text;
}  // namespace engine

class ActorData;
class EquipItem;
class JewelSocketUI;
class SpriteList;
class StandardItem;
class StandardItemUISprites;
class TooltipTargetUI;
class UIAssetIcon;

// The icon of an item or a reward, wherever one is shown: with its grade, its level or count, and its marks.
// Scenes place the template "interface/ItemSlot"; a slot may lack any of its widgets.
class StandardItemSlot : public Component {
    DESCRIBED_COMPONENT
public:
    // With a serial it shows what the player owns.
    void InitRewardItem(GDE_RewardType type, int32_t itemid, int32_t level, int32_t count,
                        uint64_t serverSerial);
    void Init(Shared<StandardItem> item);  // takes it over; the one it holds is shown anew; none empties it
    void SetRandomLevel(int32_t plusLevel, int32_t minusLevel);  // for the tooltip of a preview

    const Shared<StandardItem>& item() const { return _item; }
    int32_t GetScriptID() const;
    int32_t Count() const;
    void SetCount(int32_t count);
    Ref<TooltipTargetUI> tooltip() const;  // on the same object, or empty

    void ClearItemIcon();
    void HideCount();
    void SetNewMark(bool on);
    void SetGrownMark(bool on);
    void SetExploreBonusItem();
    void SetNormaFrame(bool isNormal);
    // Marks owned equipment that is better than what a hero wears; a tap then compares the two.
    void SetGrownUp();
    void OnOpenComapreItem(const Shared<EquipItem>& rewardItem, const Shared<EquipItem>& comapreItem,
                           const Shared<ActorData>& compareActor, bool isCompare);

    Ref<StandardItemUISprites> _refIconUISprites;
    Ref<SpriteList> _refRewardSprites;  // by reward type
    Ref<Image> _gradeBG;
    Ref<UIAssetIcon> _itemIcon;
    Ref<Image> _rewardTypeIcon;
    Ref<Image> _labelBg;
    Ref<SceneObject> _objLevel;
    Ref<Text> _txtLevel;
    Ref<Text> _txtBonusLevel;
    Ref<JewelSocketUI> _jewelSocket;
    Ref<SceneObject> _objCount;
    Ref<Text> _txtCount;
    Ref<Image> _iconFrame;
    Ref<SceneObject> _markFirstReward;
    Ref<Image> lockImg;
    Ref<SceneObject> _equipStateObj;
    Ref<SceneObject> _equipedObj;
    Ref<SceneObject> _levelMaxObj;
    Ref<SceneObject> _markNew;
    Ref<SceneObject> _grownUpObj;
    Ref<Button> _grownUpBtn;

protected:
    void OnDestroy() override;

private:
    void HideDetails();
    void ShowIcon();
    void ShowCount();
    void ShowLevel();
    bool IsPartOfWornSet() const;

    Shared<StandardItem> _item;
};
