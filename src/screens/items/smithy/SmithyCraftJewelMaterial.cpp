#include "screens/items/smithy/SmithyCraftJewelMaterial.h"

#include <algorithm>

#include "core/util/TaviUtil.h"
#include "roster/display/StandardItemSlot.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SynthesisGoods.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftJewelMaterial, Component,
                   FIELDS(_userCountTxt, _itemCountTxt, _craftCountTxt, _maxCraftTxt, _craftCostTxt,
                          _itemSlot, enoughColor, notEnoughColor))

void SmithyCraftJewelMaterial::SetMaterialItem(GDE_ItemCraftType type, int32_t itemid, int32_t needCount,
                                               int32_t maxcraftCount, int32_t cost) {
    const auto goods = SynthesisGoods::Find(type, itemid);
    _cost = cost;
    _needCount = needCount;
    _maxCraftCount = maxcraftCount;
    _usercount = goods ? goods->held : 0;
    _ableMaxCraftCount = GetMaxCraftCount(_usercount, needCount);
    UpdateDefaultIcon(goods.has_value());
    if (!goods) return;
    _itemSlot->InitRewardItem(goods->type, itemid, 0, 0, 0);
    _itemSlot->HideCount();
    SetMultiCraftCount(0);
}

void SmithyCraftJewelMaterial::SetMultiCraftCount(int32_t multiCnt) {
    UpdateNeedCount(_needCount, multiCnt);
    Helper_UI::Write(_maxCraftTxt, std::to_string(multiCnt) + " / " + std::to_string(_ableMaxCraftCount));
    ShowCost(TaviUtil::GetThousandCommaText(multiCnt * _cost));
}

void SmithyCraftJewelMaterial::SetMaterialItem(int32_t itemid, int32_t needCount, int32_t cost) {
    const auto goods = SynthesisGoods::Find(GDE_ItemCraftType::Material, itemid);
    _cost = cost;
    UpdateDefaultIcon(goods.has_value());
    if (!goods) return;
    _usercount = goods->held;
    UpdateNeedCount(needCount, 0);
    _multiCount = 1;
    ShowCost(std::to_string(cost));
}

void SmithyCraftJewelMaterial::UpdateNeedCount(int32_t _count, int32_t _multicraft) {
    _needCount = _count;
    _multiCount = _multicraft;
    Helper_UI::SetKey(_itemCountTxt, "ui_common_require_count",
                      {std::to_string(_count * std::max(_multicraft, 1))});
    Helper_UI::SetColor(_itemCountTxt, IsEnoughMaterial() ? Color::white : notEnoughColor);
    Helper_UI::Write(_craftCountTxt, std::to_string(_multicraft));
    Helper_UI::Write(_userCountTxt, std::to_string(_usercount - _count * _multicraft));
}

void SmithyCraftJewelMaterial::ShowCost(const std::string& text) {
    Helper_UI::Write(_craftCostTxt, text);
    Helper_UI::SetColor(_craftCostTxt, isEnoughCost() ? enoughColor : notEnoughColor);
}

void SmithyCraftJewelMaterial::UpdateDefaultIcon(bool active) { Helper_UI::SetActive(_itemSlot, active); }

void SmithyCraftJewelMaterial::Release() {
    _usercount = _ableMaxCraftCount = 0;
    UpdateDefaultIcon(false);
    for (const Ref<LocalizeString>& label :
         {_userCountTxt, _itemCountTxt, _craftCountTxt, _maxCraftTxt, _craftCostTxt})
        Helper_UI::Write(label, "");
}

bool SmithyCraftJewelMaterial::isEnoughCost() const {
    return Helper_Smithy::Gold() >= int64_t{_cost} * _multiCount;
}

int32_t SmithyCraftJewelMaterial::GetMaxCraftCount(int32_t userCnt, int32_t needCnt) const {
    return needCnt < 1 ? _maxCraftCount : std::max(std::min(userCnt / needCnt, _maxCraftCount), 0);
}
