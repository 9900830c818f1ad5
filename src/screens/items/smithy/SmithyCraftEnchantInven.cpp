#include "screens/items/smithy/SmithyCraftEnchantInven.h"

#include <algorithm>
#include <tuple>

#include "data/ProgramItemScript.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/equipment/MenuSlot.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftEnchantDetail.h"
#include "screens/items/smithy/SmithyCraftEnchantSlot.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftEnchantInven, Component,
                   FIELDS(_EnchantDetail, _enchantScrollContent, _menuSlotList, _emptyNote))
DESCRIBE_COMPONENT(SmithyCraftEnchantWindow, Component, FIELDS(_inven))

void SmithyCraftEnchantInven::OnProcessOpen() {
    Helper_Smithy::SetMenuSlot(_menuSlotList, Bind<&SmithyCraftEnchantInven::FilterPartsType>(this));
    _enchantScrollContent->eventItemUpdate =
        Bind<&SmithyCraftEnchantInven::OnScrollUpdateEnchantListItem>(this);
    FilterPartsType(*_partsType);
    Listen(SubWindow_Reward::eventClosed, Bind<&SmithyCraftEnchantInven::ListAnew>(this));
    _EnchantDetail->SetDetailEnchant(std::exchange(*SmithyWindow::_reservedEnchant, nullptr), this);
}

void SmithyCraftEnchantInven::OnProcessClose() { _EnchantDetail->CloseDetatil(); }

void SmithyCraftEnchantInven::FilterPartsType(GDE_ItemPartsType partsType) {
    *_partsType = partsType;
    ListAnew();
    _enchantScrollContent->SelectedItemIndex(0);
    Helper_Smithy::SelectPart(_menuSlotList, partsType);
    _EnchantDetail->CloseDetatil();
}

bool SmithyCraftEnchantInven::CompareEnchantItem(const Shared<EquipItem>& left,
                                                 const Shared<EquipItem>& right) {
    const auto rank = [](const EquipItem& item) {
        const int32_t bonus = item.GetExpBonus(0);
        return std::tuple(item.IsOwner(), item._script->ItemGradeType,
                          item._script->IsAccessory() ? item.GetPrimaryTotalAbility(bonus)
                                                      : item.GetMainTotalAbility(bonus));
    };
    return rank(*right) < rank(*left);
}

void SmithyCraftEnchantInven::UpdateInventory() { _enchantScrollContent->TryListUpdate(); }

void SmithyCraftEnchantInven::ListAnew() {
    curEquipPartsList = EquipItemMgr::Instance()->GetPartsTypeEquipList(
        *_partsType, true, GDE_ActorClassType::None, 0, false, false);
    std::ranges::stable_sort(curEquipPartsList, CompareEnchantItem);
    _enchantScrollContent->TryListUpdate(static_cast<int32_t>(curEquipPartsList.size()));
    Helper_UI::SetActive(_emptyNote, curEquipPartsList.empty());
}

void SmithyCraftEnchantInven::OnScrollUpdateEnchantListItem(int32_t index, Ref<SmithyCraftEnchantSlot> cell) {
    if (index < std::ssize(curEquipPartsList))
        cell->SetItem(curEquipPartsList[static_cast<size_t>(index)], this);
}

void SmithyCraftEnchantWindow::CloseWindow() {
    _inven->OnProcessClose();
    GetObject()->SetActive(false);
}
