/*
 * Shows one owned piece of equipment as a list row, by way of a StandardItemSlot that is copied
 * once and then refilled. SetItem comes first, since the new mark and the selection work on the
 * data it stores. A selection goes to EquipItemMgr, and the window for taking items apart then
 * refreshes its count.
 */
#include "roster/display/UIEquipItem.h"

#include "data/ProgramItemScript.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/inventory/SubWindow_Disassemble.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIEquipItem, UIItemBase,
                   FIELDS(_itemGrade, _standardObj, _standardSlot, _itemName, selectMark, _jewel),
                   OPERATIONS(OnSelectItem))

void UIEquipItem::SetItem(const Shared<EquipItem>& data, const Shared<JewelItem>& jewel, bool isShowTooltip) {
    _data = data;
    if (data) {
        ShowIcon(isShowTooltip);
        Helper_UI::Write(_itemName, LocalizeMgr::Instance()->GetItemColorLocalizeStr(
                                        data->_script->InName, EnumText(data->_script->ItemGradeType)));
    }
    if (_jewel) _jewel->SetJewel(jewel, data, nullptr);
    Helper_UI::SetActive(_jewel, data != nullptr);
    Helper_UI::SetActive(selectMark, true);
    if (_standardSlot) _standardSlot->SetGrownMark(false);
}

void UIEquipItem::ShowIcon(bool isShowTooltip) {
    if (!_standardSlot) {
        _standardSlot = Helper_UI::ShowCopy<StandardItemSlot>(_standardObj, GetObject());
        if (!_standardSlot) return;
        _standardSlot->GetRect().SetSize(GetRect().GetSize());
        // The copy was added after the mark and would cover it, so the mark moves to the end
        // again.
        if (selectMark) selectMark->SetAsLastSibling();
    }
    // The serial makes the slot read the owned item from the store; the base level is only what it
    // falls back on.
    _standardSlot->InitRewardItem(GDE_RewardType::ItemEquip, _data->_script->ID, _data->baseLevel(), 0,
                                  _data->_serialID);
    // Filling the slot switches its tooltip on, so the wish of the caller is applied afterwards.
    Helper_UI::SetEnabled(_standardSlot->tooltip(), isShowTooltip);
}

void UIEquipItem::SetNewMark() {
    if (_standardSlot && _data) _standardSlot->SetNewMark(_data->isNew);
}

void UIEquipItem::OnSelectItem() {
    if (!selectMark || !_data) return;
    // The mark is shown when the manager answers false and hidden when it answers true.
    selectMark->SetActive(!EquipItemMgr::Instance()->SelectDiassembleItem(_data->_serialID));
    if (const auto window =
            RefCast<SubWindow_Disassemble>(UIMgr::Instance()->GetSubWindowUI(SubWindowType::dissassemble)))
        window->RefreshCount();
}
