#include "screens/items/smithy/SmithyCraftEquipWindow.h"

#include "data/GameDB.h"
#include "engine/math/Math.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ServerRecords.h"
#include "screens/items/smithy/SmithyCarftInstant.h"
#include "screens/items/smithy/SmithyCraftEquipSlot.h"
#include "screens/items/smithy/SmithyCraftStatusSlot.h"
#include "screens/items/smithy/SmithyCraftUnLockSlot.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(SmithyCraftStatusWindow, Component, FIELDS(tempSlot))
DESCRIBE_COMPONENT(SmithyCraftEquipWindow, Component,
                   FIELDS(_windowCraftStatus, _craftEquipSlot, _instantConfirm, _unLockConfirm))

void SmithyCraftStatusWindow::Init() {
    Release();
    const int32_t count =
        std::min<int32_t>(Math::ToInt(GameDB::Instance()->FindConstance("MaxCraftSlot")), UINT8_MAX);
    for (int32_t number = 1; number <= count; ++number) AddSlot(static_cast<uint8_t>(number));
    GetObject()->SetActive(true);
}

void SmithyCraftStatusWindow::AddSlot(uint8_t number) {
    using enum SmithyCraftSlot::CraftState;
    const Ref<SceneObject> model = tempSlot->GetObject();
    const Ref<SmithyCraftStatusSlot> slot =
        Helper_UI::ShowCopy<SmithyCraftStatusSlot>(model, model->GetParent());
    statusSlotList.push_back(slot);
    slot->_craftslot = number;
    if (number > AccountMgr::Instance()->maxcraftslot) {
        slot->SetState(Lock);
    } else {
        // The tutorial looks for this name.
        slot->GetObject()->name = "SmithyCraftStatusSlot_" + std::to_string(number);
        const Shared<ServerDefItemCraft> craft = AccountMgr::Instance()->GetItemCraft(number);
        if (craft) slot->SetCraftStatusInfo(GameDB::Instance()->FindItemCraft(craft->craftid));
        if (slot->_script) slot->SetState(craft->finishtime != 0 ? Ing : Complete);
    }
    slot->UpdateCraftState();
}

void SmithyCraftStatusWindow::Release() {
    for (const Ref<SmithyCraftStatusSlot>& slot : std::exchange(statusSlotList, {}))
        DestroyNow(slot->GetObject());
    Helper_UI::SetActive(tempSlot, false);
}

void SmithyCraftEquipWindow::OpenWindow() {
    GetObject()->SetActive(true);
    _windowCraftStatus->Init();
    Helper_UI::SetActive(_craftEquipSlot, false);
}

void SmithyCraftEquipWindow::CloseWindow() {
    _instantConfirm->closeInstantSlot();
    _unLockConfirm->closeConfirmSlot();
    _windowCraftStatus->Release();
    _craftEquipSlot->Release();
    Helper_UI::SetActive(_craftEquipSlot, false);
    GetObject()->SetActive(false);
}
