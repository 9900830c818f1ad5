#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "ui/widgets/UIAssetIcon.h"

namespace engine {
class Sprite;
class Text;
}  // namespace engine

class EquipItem;
class ItemAbilitySlotUI;
class ItemSocketUI;
class LocalizeString;
struct ProgramItemScript;

// An item as its row describes it, with name and description beside the icon. Unlike StandardItemSlot it asks
// no store.
class ItemSlotUI : public Component {
    DESCRIBED_COMPONENT
public:
    // Equipment, with its name in the colour of its grade.
    void Init(int32_t _item_id, int32_t _item_lv, int32_t _item_bonus_lv);
    void Init(const DataRef<ProgramItemScript>& script, int32_t _item_lv, int32_t _item_bonus_lv);
    // Items and free gems; other rewards leave it empty.
    void Init(GDE_RewardType rewardType, int32_t _item_id, int32_t _item_lv, int32_t count, bool isCountable);
    void Clear();
    // Name and description are text keys. What is empty or 0 is hidden; without a path nothing happens.
    void ItemSlot(const std::string& icon_path, GDE_ItemGradeType gradeType, int32_t item_lv,
                  int32_t item_count, const std::string& name, const std::string& desc,
                  UIAssetIcon::IconType iconType = UIAssetIcon::IconType::Item);

    void SetTooltipItem(GDE_RewardType type, int32_t id);
    void SetToolTipEquipItem(const Shared<EquipItem>& item);
    void SetItemImage(UIAssetIcon::IconType type, const std::string& path);
    void SetJewel(const Shared<EquipItem>& item);

    Ref<Text> actorFragmentCountText;
    Ref<UIAssetIcon> itemImage;
    Ref<Image> actorPieceImage;
    Ref<Image> actorSummonPieceImage;
    Ref<Text> countText;
    Ref<Text> levelText;
    Ref<Text> bonuslevelText;
    Ref<Image> itemgrade;
    Ref<Text> gradeText;
    Ref<Image> bgImg;
    Ref<LocalizeString> itemName;
    Ref<LocalizeString> itemDesc;
    Ref<Sprite> gemSprite;
    Ref<SceneObject> _actorFragmentParentObj;
    Ref<ItemSocketUI> _jewelSocket;
    std::vector<Ref<ItemAbilitySlotUI>> _itemAbilityArr;  // of a jewel
};
