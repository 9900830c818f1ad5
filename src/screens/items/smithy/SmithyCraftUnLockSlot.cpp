#include "screens/items/smithy/SmithyCraftUnLockSlot.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/AccountTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "screens/items/smithy/SmithyCraftStatusSlot.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCraftUnLockSlot, Component,
                   FIELDS(curSlotTxt, extendSlotTxt, _txtCost, _txtButton, confirmBtn, btnImg, enableSprite,
                          disableSprite),
                   OPERATIONS(closeConfirmSlot))

int32_t SmithyCraftUnLockSlot::GetPrice() {
    const DataRef<GDS_ContentsCost> price = GameDB::Instance()->FindContentsCost(
        GDE_ContentsCostType::CraftSlot, AccountMgr::Instance()->maxcraftslot + 1 - GameDB::BaseCraftSlot);
    return price ? price->Cost : 0;
}

void SmithyCraftUnLockSlot::Init(const Ref<SmithyCraftStatusSlot>& slot) {
    if (!slot) return;
    Release();
    _slot = slot;
    UpdateDiamondCost(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem));
}

void SmithyCraftUnLockSlot::UpdateDiamondCost(int32_t accountDiamond) {
    const int32_t places = AccountMgr::Instance()->maxcraftslot;
    const int32_t need = GetPrice();
    const bool isEnough = need <= accountDiamond;
    Helper_UI::Write(curSlotTxt, std::to_string(places));
    Helper_UI::Write(extendSlotTxt, std::to_string(places + 1));
    Helper_UI::Write(_txtCost, Helper_UI::GetCostText(accountDiamond, need));
    Helper_UI::SetSprite(btnImg, isEnough ? enableSprite : disableSprite);
    Helper_UI::SetKey(_txtButton, isEnough ? "ui_smithy_open_slot" : "ui_btn_purchase");
    confirmBtn->clicked.Clear();
    if (isEnough)
        confirmBtn->clicked.Add(Bind<&SmithyCraftStatusSlot::OnUnLockSlotButton>(_slot));
    else
        confirmBtn->clicked.Add(Bind<&SmithyCraftUnLockSlot::OnLackDiamond>(this));
    GetObject()->SetActive(true);
    GameMgr::PushEscapeFunc(Bind<&SmithyCraftUnLockSlot::closeConfirmSlot>(this));
}

void SmithyCraftUnLockSlot::OnEnable() {
    Listen(CurrencyMgr::eventChangedCurrency, Bind<&SmithyCraftUnLockSlot::OnChangedCurrency>(this));
}

void SmithyCraftUnLockSlot::OnChangedCurrency(GDE_PriceType type, int32_t) {
    if (type == GDE_PriceType::Gem) UpdateDiamondCost(CurrencyMgr::Instance()->GetCurrency(type));
}

void SmithyCraftUnLockSlot::OnLackDiamond() { ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gem); }

void SmithyCraftUnLockSlot::closeConfirmSlot() {
    Release();
    GetObject()->SetActive(false);
    GameMgr::PopEscapeFunc(Bind<&SmithyCraftUnLockSlot::closeConfirmSlot>(this));
}

void SmithyCraftUnLockSlot::Release() {
    confirmBtn->clicked.Clear();
    Helper_UI::Write(curSlotTxt, "");
    Helper_UI::Write(extendSlotTxt, "");
    Helper_UI::Write(_txtCost, "");
}
