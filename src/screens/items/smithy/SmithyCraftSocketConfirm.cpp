#include "screens/items/smithy/SmithyCraftSocketConfirm.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/SmithyTables.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/ItemSlotUI.h"
#include "roster/items/EquipItem.h"
#include "screens/items/smithy/SmithyCraftJewelMaterial.h"
#include "screens/items/smithy/SubWindow_Socketing.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(SmithyCraftSocketConfirm, Component, FIELDS(_itemSlot, _material),
                   OPERATIONS(OnRequestCraft, OnCacel))

void SmithyCraftSocketConfirm::SetSocketing(const Shared<EquipItem>& item) {
    if (!item) return;
    _item = item;
    _price = GameDB::Instance()->FindSocketingItem(item->_script->SocketingID);
    if (!_price) return;
    if (_itemSlot) _itemSlot->Init(item->_script->ID, item->CurLevel(), item->GetExpBonus(0));
    _material->SetMaterialItem(_price->MaterialID, _price->MaterialCount, _price->Cost);
    GetObject()->SetActive(true);
}

void SmithyCraftSocketConfirm::OnRequestCraft() {
    if (!_price || !SubWindow_Socketing::IsAbleSocketing(*_price)) return;
    AwaitReply(
        *this, [this] { QWNetworkMgr::Instance()->SendItemSocketing(_item->_serialID); },
        Bind<&SmithyCraftSocketConfirm::RecvPacketStart>(this));
}

void SmithyCraftSocketConfirm::RecvPacketStart(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return;
    OnCacel();
    MessageBoxMgr::Instance()->ShowMessage_ItemIcon(
        {}, Localized("ui_msgbox_socketing_complete"), Localized("ui_msg_smithy_socketing_complete"),
        _item->_script->ID, _item->CurLevel(), GDE_RewardType::ItemEquip, 0);
}

void SmithyCraftSocketConfirm::OnCacel() { GetObject()->SetActive(false); }
