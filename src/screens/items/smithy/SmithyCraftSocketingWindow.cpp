#include "screens/items/smithy/SmithyCraftSocketingWindow.h"

#include <algorithm>
#include <tuple>

#include "data/ProgramItemScript.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/equipment/MenuSlot.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftSocktingSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftSocketingWindow, Component,
                   FIELDS(_menuSlotList, _socketItemContent, _emptyNote))

void SmithyCraftSocketingWindow::OpenWindow() {
    Helper_Smithy::SetMenuSlot(_menuSlotList, Bind<&SmithyCraftSocketingWindow::FilterPartsType>(this));
    _socketItemContent->eventItemUpdate =
        Bind<&SmithyCraftSocketingWindow::OnScrollUpdateSocketItemList>(this);
    FilterPartsType(_partsType);
    Listen(SubWindow_Reward::eventClosed, Bind<&SmithyCraftSocketingWindow::ListAnew>(this));
}

void SmithyCraftSocketingWindow::CloseWindow() { GetObject()->SetActive(false); }

void SmithyCraftSocketingWindow::FilterPartsType(GDE_ItemPartsType partsType) {
    _partsType = partsType;
    ListAnew();
    _socketItemContent->SelectedItemIndex(0);
    Helper_Smithy::SelectPart(_menuSlotList, partsType);
}

void SmithyCraftSocketingWindow::ListAnew() {
    curEquipPartsList = EquipItemMgr::Instance()->GetPartsTypeEquipList(
        _partsType, false, GDE_ActorClassType::None, 0, false, false);
    std::ranges::stable_sort(curEquipPartsList, CompareSocecktingItem);
    _socketItemContent->TryListUpdate(static_cast<int32_t>(curEquipPartsList.size()));
    Helper_UI::SetActive(_emptyNote, curEquipPartsList.empty());
}

bool SmithyCraftSocketingWindow::CompareSocecktingItem(const Shared<EquipItem>& left,
                                                       const Shared<EquipItem>& right) {
    const auto rank = [](const EquipItem& item) {
        return std::tuple(-item.GetNumOpeneSocket(), item.IsOwner(), item._script->ItemGradeType,
                          item.GetMainTotalAbility(item.GetExpBonus(0)));
    };
    return rank(*right) < rank(*left);
}

void SmithyCraftSocketingWindow::OnScrollUpdateSocketItemList(int32_t index,
                                                              Ref<SmithyCraftSocktingSlot> cell) {
    if (index < std::ssize(curEquipPartsList)) cell->Init(curEquipPartsList[static_cast<size_t>(index)]);
}
