#include "screens/items/inventory/SubWindow_IncreaseInven.h"

#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SubWindow_IncreaseInven, SubWindow,
                   FIELDS(curSlotTxt, extendSlotTxt, _txtCost, _txtButton, btnImg, enableSprite,
                          disableSprite),
                   OPERATIONS(OnIncreaseInvetory))

static int32_t Price() {
    const DataRef<GDS_ContentsCost> row =
        GameDB::Instance()->FindContentsCost(GDE_ContentsCostType::EquipInventory, 0);
    return row ? row->Cost : 0;
}

Routine SubWindow_IncreaseInven::OnProcess_Open() {
    ListenWhileOpen(CurrencyMgr::eventChangedCurrency,
                    Bind<&SubWindow_IncreaseInven::notifyChangedDiamond>(this));
    if (AccountMgr::Instance()->maxInventorySlot() >= GameDB::MaxEquipInventory) {
        Helper_MsgBox::LocalizeDefault({}, "ui_common_notice", "ui_msg_inventory_expand_max");
        UIMgr::Instance()->CloseOpenSubWindow(nullptr, true);
        co_return;
    }
    Init();
    co_await NextFrame();
}

Routine SubWindow_IncreaseInven::OnProcess_Close() {
    Release();
    co_await NextFrame();
}

void SubWindow_IncreaseInven::Init() {
    const int32_t size = AccountMgr::Instance()->maxInventorySlot();
    Helper_UI::Write(curSlotTxt, std::to_string(size));
    Helper_UI::Write(extendSlotTxt, std::to_string(size + GameDB::AddEquipInventory));
    UpdateDiamondCost(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem));
}

void SubWindow_IncreaseInven::Release() {
    Helper_UI::Write(curSlotTxt, "");
    Helper_UI::Write(extendSlotTxt, "");
    Helper_UI::Write(_txtCost, "");
}

void SubWindow_IncreaseInven::UpdateDiamondCost(int32_t accountDiamond) {
    const bool isEnough = accountDiamond >= Price();
    Helper_UI::Write(_txtCost, Helper_UI::GetCostText(accountDiamond, Price()));
    Helper_UI::SetSprite(btnImg, isEnough ? enableSprite : disableSprite);
    Helper_UI::SetKey(_txtButton, isEnough ? "ui_btn_inventory_expand" : "ui_btn_purchase");
}

void SubWindow_IncreaseInven::notifyChangedDiamond(GDE_PriceType priceType, int32_t value) {
    if (priceType == GDE_PriceType::Gem) UpdateDiamondCost(value);
}

void SubWindow_IncreaseInven::OnIncreaseInvetory() {
    if (CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem) < Price())
        return ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gem);
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    if (RefuseWhileWaiting()) return;
    AwaitReply(
        *this, [&] { network->SendEquipInventoryExtend(); },
        Bind<&SubWindow_IncreaseInven::RecvPacketIncrease>(this));
}

void SubWindow_IncreaseInven::RecvPacketIncrease(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) UIMgr::Instance()->CloseRemoveSubWindow(SubWindowType::increaseInven);
}
