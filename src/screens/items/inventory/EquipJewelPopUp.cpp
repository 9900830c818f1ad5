#include "screens/items/inventory/EquipJewelPopUp.h"

#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "roster/display/CUIJewelSlot.h"
#include "roster/display/UIEquipItem.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(EquipJewelPopUp, Component,
                   FIELDS(_jewelSlot, _itemSlot, _jewelEquipDecs, _confirmEquipDesc, _jewelEquipObj,
                          _confirmEquipObj),
                   OPERATIONS(OnEquipJwel, OnCancel))

void EquipJewelPopUp::Init(const Shared<JewelItem>& jewel, const Shared<EquipItem>& item, int32_t slotidx) {
    if (!jewel || !item) return;
    _jewel = jewel;
    GetObject()->SetActive(true);
    ShowWarning(false);
    const Shared<JewelItem> present = item->GetEquipJewel(slotidx);
    _jewelSlot->SetJewel(jewel, item, nullptr);
    _itemSlot->SetItem(item, present, true);
    const auto nameOf = [](const auto& row) {
        return LocalizeMgr::Instance()->GetItemColorLocalizeStr(row->InName, EnumText(row->ItemGradeType));
    };
    Helper_UI::SetKey(_jewelEquipDecs, "ui_smithy_jewel_mount_msg_1",
                      {nameOf(item->_script), nameOf(jewel->_script)});
    Helper_UI::SetKey(_confirmEquipDesc, "ui_smithy_jewel_mount_msg_2");
    isEquipJewel = present && present->_script;
    GameMgr::PushEscapeFunc(Bind<&EquipJewelPopUp::OnCancel>(this));
}

void EquipJewelPopUp::OnEquipJwel() {
    if (isEquipJewel) return ConfrimEquip();
    if (!eventEquipJewel.HasListeners()) return;
    eventEquipJewel.Raise(_jewel);
    ClosePopUp();
}

void EquipJewelPopUp::ConfrimEquip() {
    ShowWarning(true);
    isEquipJewel = false;
}

void EquipJewelPopUp::ShowWarning(bool on) {
    Helper_UI::SetActive(_jewelEquipObj, !on);
    Helper_UI::SetActive(_confirmEquipObj, on);
}

void EquipJewelPopUp::ClosePopUp() {
    GetObject()->SetActive(false);
    GameMgr::PopEscapeFunc(Bind<&EquipJewelPopUp::OnCancel>(this));
}
