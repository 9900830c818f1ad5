#include "screens/items/smithy/SmithyCraftStatusSlot.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/util/ExtendMath.h"
#include "data/GameDB.h"
#include "data/tables/SmithyTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/smithy/SmithyCarftInstant.h"
#include "screens/items/smithy/SmithyCraftEquipSlot.h"
#include "screens/items/smithy/SmithyCraftEquipWindow.h"
#include "screens/items/smithy/SmithyCraftUnLockSlot.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SmithyCraftStatusSlot, SmithyCraftSlot,
                   FIELDS(craftEquipSlot, _unLockConfirm, _instantConfirm, stateImage, emptySprite,
                          craftingSprite, lockSprite, completeSprite, stateBgImage, waitBgSprite,
                          craftingBgSprite, lockBgSprite, btnImage, emptyBtbSprite, craftingBtnSprite,
                          lockBtnSprite, completBtnSprite, costImg, _txtCost, _txtBtnState, _txtSlotState))

using Slot = SmithyCraftStatusSlot;

void SmithyCraftStatusSlot::SetCraftStatusInfo(const DataRef<GDS_ItemCraft>& script) {
    if (script) _script = script;
}

void SmithyCraftStatusSlot::UpdateCraftState() {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const bool isLocked = _state == CraftState::Lock;
    Helper_UI::SetActive(stateImage, !isLocked);
    Helper_UI::SetActive(_lockImage, isLocked);
    Helper_UI::SetActive(costImg, isLocked);
    SetGray(isLocked);
    isAbleCraft = true;
    switch (_state) {
        case CraftState::None:
            ShowLook(emptySprite, waitBgSprite, emptyBtbSprite, "ui_smithy_craft", &Slot::OnCraftButton);
            return Helper_UI::SetKey(_txtSlotState, "ui_smithy_empty_slot");
        case CraftState::Lock:
            ShowLook(lockSprite, lockBgSprite, lockBtnSprite, "ui_smithy_open_slot", &Slot::OnOpenUnlockSlot);
            Helper_UI::Write(_txtCost, FormatNumber(SmithyCraftUnLockSlot::GetPrice(), "N0"));
            return Helper_UI::SetKey(_txtSlotState, "ui_smithy_locked_slot");
        case CraftState::Complete:
            ShowLook(completeSprite, craftingBgSprite, completBtnSprite, "ui_smithy_get_item",
                     &Slot::OnRequestComplete);
            return Helper_UI::SetKey(_txtSlotState, "ui_common_complete");
        case CraftState::Ing:
            ShowLook(craftingSprite, craftingBgSprite, craftingBtnSprite, "ui_smithy_craft_instantcomplete",
                     &Slot::OnOpenInstant);
            if (const Shared<ServerDefItemCraft> craft = account->GetItemCraft(_craftslot);
                craft && craft->finishtime != 0) {
                _finishtime = craft->finishtime;
                isAbleCraft = false;
                UpdateRemainTime();
            }
    }
}

void SmithyCraftStatusSlot::ShowLook(const Ref<Sprite>& state, const Ref<Sprite>& ground,
                                     const Ref<Sprite>& button, const char* buttonKey, void (Slot::*tap)()) {
    if (stateImage) stateImage->SetSprite(state);
    Helper_UI::SetSprite(stateBgImage, ground);
    Helper_UI::SetSprite(btnImage, button);
    Helper_UI::SetKey(_txtBtnState, buttonKey);
    for (const Ref<Button>& each : {_eventButton, _eventButton_sub}) {
        if (!each) continue;
        each->clicked.Clear();
        each->clicked.Add(Bind(this, [this, tap] { (this->*tap)(); }));
    }
}

void SmithyCraftStatusSlot::OnUpdate() {
    if (!isAbleCraft) UpdateRemainTime();
}

void SmithyCraftStatusSlot::UpdateRemainTime() {
    const std::string left = ExtendMath::RemainTime(_finishtime);
    if (!left.empty()) return Helper_UI::Write(_txtSlotState, left);
    _state = CraftState::Complete;
    UpdateCraftState();
}

void SmithyCraftStatusSlot::OnCraftButton() {
    craftEquipSlot->Open(GameDB::Instance()->FindItemCraftReqLv(AccountMgr::Instance()->accountLevel),
                         _craftslot);
}

// ---- Finishing ----

void SmithyCraftStatusSlot::OnOpenInstant() { _instantConfirm->Init(this); }

void SmithyCraftStatusSlot::OnRequestComplete() {
    if (_script && IsAble_isMaxInventory()) SendFinish(false);
}

void SmithyCraftStatusSlot::OnRequestInstantComplete() {
    if (_script && IsAble_isMaxInventory()) SendFinish(true);
}

void SmithyCraftStatusSlot::SendFinish(bool isInstant) {
    if (RefuseWhileWaiting()) return;  // a second tap would pay a second time
    AwaitReply(
        *this,
        [&] { QWNetworkMgr::Instance()->SendItemCraftFinish(_craftslot, _script->ID, isInstant ? 2 : 1); },
        Bind<&Slot::RecvPacketFinish>(this));
}

void SmithyCraftStatusSlot::RecvPacketFinish(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    _instantConfirm->closeInstantSlot();
    _state = CraftState::None;
    UpdateCraftState();
}

bool SmithyCraftStatusSlot::IsAble_isMaxInventory() {
    const int32_t owned = EquipItemMgr::Instance()->GetItemCount();
    const int32_t room = AccountMgr::Instance()->maxInventorySlot();
    if (owned < room) return true;
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind<&Slot::OnAnswerExpand>(this), Localized("ui_common_notice"),
        Localized("ui_craft_inventory_error", {std::to_string(owned) + "/" + std::to_string(room)}),
        MessageButtonType::THIRD, true, Bind<&Slot::OnAnswerGotoInventory>(this),
        {.ok = "ui_btn_start_error_inventory_expand", .third = "ui_btn_start_error_inventory_go"});
    return false;
}

void SmithyCraftStatusSlot::OnAnswerExpand(bool yes) {
    if (!yes) return;
    _instantConfirm->closeInstantSlot();
    UIMgr::Instance()->OpenSubWindow(SubWindowType::increaseInven);
}

void SmithyCraftStatusSlot::OnAnswerGotoInventory(bool yes) {
    if (!yes) return;
    _instantConfirm->closeInstantSlot();
    SelectedBattle().TryGotoLobby(WindowType::inventory, SubWindowType::none);
}

// ---- Buying a place ----

void SmithyCraftStatusSlot::OnOpenUnlockSlot() { _unLockConfirm->Init(this); }

void SmithyCraftStatusSlot::OnUnLockSlotButton() {
    if (RefuseWhileWaiting()) return;  // a second tap would pay a second time
    AwaitReply(
        *this, [] { QWNetworkMgr::Instance()->SendCraftSlotUnlock(); },
        Bind<&Slot::RecvCraftSlotUnlock>(this));
}

// What was bought is the first locked place, which need not be this one.
void SmithyCraftStatusSlot::RecvCraftSlotUnlock(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    _unLockConfirm->closeConfirmSlot();
    Tell("ui_msg_unlock_craft_slot");
    GetObject()->GetComponentInParents<SmithyCraftStatusWindow>()->Init();
}
