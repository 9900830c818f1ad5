#include "screens/items/smithy/SubWindow_Socketing.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/SmithyTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/smithy/Helper_Smithy.h"
#include "screens/items/smithy/SmithyCraftJewelMaterial.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SubWindow_Socketing, SubWindow,
                   FIELDS(_itemSlot, _material, _materialSub, buttonImg, enableSprite, disableSprite,
                          _txtButton),
                   OPERATIONS(OnSocketing))

Routine SubWindow_Socketing::OnProcess_Open() {
    _item = EquipItemMgr::Instance()->_socketItem;
    _price = nullptr;
    if (_item && _item->IsOpenJewelSocket())
        Tell("ui_msg_equip_socketing_none");
    else if (_item)
        ShowOffer();
    co_await NextFrame();
}

void SubWindow_Socketing::ShowOffer() {
    const DataRef<GDS_ItemSocketing> price =
        GameDB::Instance()->FindSocketingItem(_item->_script->SocketingID);
    if (!price || !GameDB::Instance()->FindMaterialItem(price->MaterialID)) return;
    _price = price;
    Helper_Smithy::ShowItem(_itemSlot, *_item);
    _materialSub->SetMaterialItem(price->MaterialID, price->MaterialCount, price->Cost);
    _material->InitRewardItem(GDE_RewardType::Material, price->MaterialID, 0,
                              Helper_Smithy::Held(GDE_RewardType::Material, price->MaterialID), 0);
    const bool hasGold = _materialSub->isEnoughCost(), hasMaterial = _materialSub->IsEnoughMaterial();
    Helper_UI::SetKey(_txtButton, hasGold || !hasMaterial ? "ui_btn_smithy_socketing" : "ui_btn_purchase");
    Helper_UI::SetSprite(buttonImg, hasGold && hasMaterial ? enableSprite : disableSprite);
}

bool SubWindow_Socketing::IsAbleSocketing(const GDS_ItemSocketing& price) {
    const bool hasMaterial =
        Helper_Smithy::Held(GDE_RewardType::Material, price.MaterialID) >= price.MaterialCount;
    const char* const lacksGold = "ui_msg_socketing_lack_gold";
    if (Helper_Smithy::Gold() >= price.Cost)
        return hasMaterial || Helper_Smithy::Refuse("ui_msg_socketing_lack_material");
    if (!hasMaterial) return Helper_Smithy::Refuse(lacksGold);  // no shop has the rest
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind(ShopMgr::Instance(),
             [](bool ok) {
                 if (ok) ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gold);
             }),
        Localized("ui_common_notice"), Localized(lacksGold), MessageButtonType::OK_CANCEL, true, {},
        {.ok = "ui_btn_purchase"});
    return false;
}

void SubWindow_Socketing::OnSocketing() {
    if (!_price || !IsAbleSocketing(*_price) || RefuseWhileWaiting()) return;
    QWNetworkMgr::Instance()->SendItemSocketing(_item->_serialID);
}
