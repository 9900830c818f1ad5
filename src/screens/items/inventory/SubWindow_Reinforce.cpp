#include "screens/items/inventory/SubWindow_Reinforce.h"

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/SmithyTables.h"
#include "engine/math/Math.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardItem.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/Helper_Item.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "store/shop/ShopMgr.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SubWindow_Reinforce, SubWindow,
                   FIELDS(costTxt, currentLv, reinforceLv, needTxt, descTxt, _txtButton, btnImg, enableSprite,
                          disableSprite, graySprite, tempSlot, equipParent, materialParent),
                   OPERATIONS(OnEventReinForce))

static int32_t Gold() { return CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold); }

Routine SubWindow_Reinforce::OnProcess_Open() {
    _item = EquipItemMgr::Instance()->_reinForceItem;
    const DataRef<GDS_ItemReinforce> row =
        GameDB::Instance()->FindItemItemReinforce(_item->_script->ReinForceID);
    const Shared<MaterialItem> owned = MaterialItemMgr::Instance()->GetMaterialItemByItemID(row->MaterialID);
    needCount = row->MaterialCount;
    userCount = owned ? owned->_count : 0;
    cost = Helper_Item::GetReinforceCost(*row, _item->baseLevel());
    Helper_UI::Write(descTxt, Localized("ui_equip_reinforce_desc", {Localized(_item->_script->InName)}));
    ShowIcons(row->MaterialID);
    ShowLevels();
    ShowPrice();
    co_await NextFrame();
}

Routine SubWindow_Reinforce::OnProcess_Close() { co_await NextFrame(); }

void SubWindow_Reinforce::ShowIcons(int32_t materialID) {
    if (!_EquipitemSlot) _EquipitemSlot = Helper_UI::ShowCopy<RewardItem>(tempSlot->GetObject(), equipParent);
    if (!_materialSlot)
        _materialSlot = Helper_UI::ShowCopy<RewardItem>(tempSlot->GetObject(), materialParent);
    _EquipitemSlot->SetRewardItem(_item->_script->ID, _item->baseLevel(), 0, false, GDE_RewardType::ItemEquip,
                                  _item->_serialID, false);
    _materialSlot->SetRewardItem(materialID, 0, userCount, false, GDE_RewardType::Material, 0, false);
}

// The level stays what it is with its expertise; what rises is how far it can go.
void SubWindow_Reinforce::ShowLevels() {
    const int32_t level = _item->CurLevel();
    const auto line = [level](const std::string& color, int32_t limit) {
        return Localized("ui_common_level", {std::to_string(level)}) + " / <color=" + color + ">" +
               std::to_string(limit) + "</color>";
    };
    Helper_UI::Write(currentLv, line("#FFBB00", level));
    Helper_UI::Write(reinforceLv, line("#6CFF00", level + GameDB::ItemExpertiseMaxLevel));
}

void SubWindow_Reinforce::ShowPrice() {
    Helper_UI::Write(costTxt, Helper_UI::GetCostText(Gold(), Math::ToInt(cost)));
    Helper_UI::Write(needTxt, Localized("ui_common_require_count", {std::to_string(needCount)}));
    const bool lacksMaterial = userCount < needCount;
    const bool lacksOnlyGold = !lacksMaterial && cost > static_cast<float>(Gold());
    Helper_UI::SetSprite(btnImg, lacksMaterial ? graySprite : lacksOnlyGold ? disableSprite : enableSprite);
    Helper_UI::SetKey(_txtButton, lacksOnlyGold ? "ui_btn_purchase" : "ui_btn_levelup");
}

void SubWindow_Reinforce::OnEventReinForce() {
    if (cost > static_cast<float>(Gold())) return ShopMgr::Instance()->OpenShop(GDE_ShopCategoryType::Gold);
    if (userCount < needCount) return Tell("ui_msg_reinforce_lack_gold");
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    if (RefuseWhileWaiting()) return;
    network->SendEquipItemReinforce(_item->_serialID);
}
