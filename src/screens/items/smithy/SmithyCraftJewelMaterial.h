#pragma once

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

class LocalizeString;
class StandardItemSlot;

// What a synthesis takes, for the chosen number of crafts, and its price. Socketing shows its drills with it.
class SmithyCraftJewelMaterial : public Component {
    DESCRIBED_COMPONENT
public:
    // For a synthesis; need and cost are those of one craft.
    void SetMaterialItem(GDE_ItemCraftType type, int32_t itemid, int32_t needCount, int32_t maxcraftCount,
                         int32_t cost);
    void SetMultiCraftCount(int32_t multiCnt);
    // For socketing, which fills the icon itself.
    void SetMaterialItem(int32_t itemid, int32_t needCount, int32_t cost);
    void Release();

    bool isEnoughCost() const;
    bool IsEnoughMaterial() const { return _usercount >= _needCount; }  // for one craft
    int32_t GetMaxCraftCount(int32_t userCnt, int32_t needCnt) const;

    int32_t _ableMaxCraftCount = 1;  // with what the player has

private:
    void UpdateNeedCount(int32_t _count, int32_t _multicraft);
    void UpdateDefaultIcon(bool active);
    void ShowCost(const std::string& text);

    Ref<LocalizeString> _userCountTxt;  // what will be left
    Ref<LocalizeString> _itemCountTxt;
    Ref<LocalizeString> _craftCountTxt;
    Ref<LocalizeString> _maxCraftTxt;
    Ref<LocalizeString> _craftCostTxt;
    Ref<StandardItemSlot> _itemSlot;
    Color enoughColor = Color::white;
    Color notEnoughColor{1, 0, 0, 1};

    int32_t _cost = 0;
    int32_t _needCount = 0;
    int32_t _multiCount = 0;
    int32_t _usercount = 0;
    int32_t _maxCraftCount = 0;
};
