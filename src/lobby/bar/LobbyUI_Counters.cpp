#include "lobby/bar/LobbyUI_Counters.h"

#include "data/GameDB.h"
#include "data/tables/SmithyTables.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyUI_Counter, LobbyUI_Tooltip, FIELDS(valueText))
DESCRIBE_COMPONENT(LobbyUI_Diamond, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_GoldCoin, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_MissionToken, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_GoldBar, LobbyUI_Counter, FIELDS(), OPERATIONS(SetGoldBar))
DESCRIBE_COMPONENT(LobbyUI_Honor, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_ValorPoint, LobbyUI_Counter, FIELDS(valorPointText))
DESCRIBE_COMPONENT(LobbyUI_NoxTower, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_ResetTalent, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_SkillBook, LobbyUI_Counter, FIELDS())
DESCRIBE_COMPONENT(LobbyUI_Recipe, LobbyUI_Counter, FIELDS())

static int32_t CountOf(const Shared<MaterialItem>& stack) { return stack ? stack->_count : 0; }

void LobbyUI_Counter::Follow(GDE_PriceType currency, const Show& show) {
    LobbyUI_Tooltip::OnEnable();
    Listen(CurrencyMgr::eventChangedCurrency, Bind(this, [=](GDE_PriceType type, int32_t value) {
               if (type == currency) show(value);
           }));
    show(CurrencyMgr::Instance()->GetCurrency(currency));
}

void LobbyUI_Counter::Follow(GDE_ItemMaterialType material, const Show& show) {
    LobbyUI_Tooltip::OnEnable();
    Listen(MaterialItemMgr::eventChangeItem, Bind(this, [=](GDE_ItemMaterialType type, int32_t value) {
               if (type == material) show(value);
           }));
    show(CountOf(MaterialItemMgr::Instance()->GetMaterialItemByType(material)));
}

void LobbyUI_Counter::WriteWhole(int32_t value) { Helper_UI::Write(valueText, FormatNumber(value, "N0")); }

void LobbyUI_Counter::WriteGoods(int32_t value) { Helper_UI::WriteGoods(valueText, value); }

void LobbyUI_ValorPoint::SetValorPoint(int32_t value) { Helper_UI::WriteGoods(valorPointText, value); }

void LobbyUI_Recipe::OnEnable() {
    Follow(GDE_ItemMaterialType::Craft, Bind<&LobbyUI_Recipe::notifyChangedRecipe>(this));
}

void LobbyUI_Recipe::UpdateRecipe() {
    const auto craft = GameDB::Instance()->FindItemCraftReqLv(AccountMgr::Instance()->accountLevel);
    SetRecipe(craft ? CountOf(MaterialItemMgr::Instance()->GetMaterialItemByItemID(craft->RecipeID)) : 0);
}
