#include "screens/items/smithy/SmithyCarftInstant.h"

#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/ui/Button.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/items/smithy/SmithyCraftStatusSlot.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SmithyCarftInstant, Component, FIELDS(title, instantDesc, needCostTxt, okButton, _slot),
                   OPERATIONS(closeInstantSlot))

void SmithyCarftInstant::Init(const Ref<SmithyCraftStatusSlot>& slot) {
    constexpr GDE_ItemMaterialType kind = GDE_ItemMaterialType::InstantComplete;
    const int32_t needCost = slot->_script->InstantCompleteCount;
    const Shared<MaterialItem> stack = MaterialItemMgr::Instance()->GetMaterialItemByType(kind);
    const std::string name = Localized(GameDB::Instance()->FindMaterialItmeByType(kind)->InName);
    if (!stack || stack->_count < needCost) return Tell("ui_msg_craft_instantcomplete_nocost", {name});

    GetObject()->SetActive(true);
    _slot->InitRewardItem(GDE_RewardType::Material, stack->_script->ID, 0, stack->_count, stack->_serialID);
    Helper_UI::SetKey(title, "ui_smithy_craft_instant");
    Helper_UI::SetKey(instantDesc, "ui_msg_craft_instantcomplete", {name});
    Helper_UI::SetKey(needCostTxt, "ui_craft_instantcomplete_cost", {std::to_string(needCost)});
    okButton->clicked.Clear();
    okButton->clicked.Add(Bind<&SmithyCraftStatusSlot::OnRequestInstantComplete>(slot));
    GameMgr::PushEscapeFunc(Bind<&SmithyCarftInstant::closeInstantSlot>(this));
}

void SmithyCarftInstant::closeInstantSlot() {
    GetObject()->SetActive(false);
    GameMgr::PopEscapeFunc(Bind<&SmithyCarftInstant::closeInstantSlot>(this));
}
