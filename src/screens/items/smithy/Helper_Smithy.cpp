#include "screens/items/smithy/Helper_Smithy.h"

#include "data/ProgramItemScript.h"
#include "engine/ui/Button.h"
#include "net/AwaitReply.h"
#include "net/account/CurrencyMgr.h"
#include "roster/display/StandardItemSlot.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/items/equipment/MenuSlot.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

int32_t Helper_Smithy::Gold() { return CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold); }

int32_t Helper_Smithy::Held(GDE_RewardType type, int32_t id) {
    const auto countOf = [](const auto& stack) { return stack ? stack->_count : 0; };
    return type == GDE_RewardType::Jewel ? countOf(JewelItemMgr::Instance()->GetJewelItemByItemID(id))
                                         : countOf(MaterialItemMgr::Instance()->GetMaterialItemByItemID(id));
}

bool Helper_Smithy::Refuse(const std::string& reasonKey, const std::vector<std::string>& args) {
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized("ui_common_notice"),
                                                   Localized(reasonKey, args));
    return false;
}

bool Helper_Smithy::Ask(const std::function<void()>& send,
                        const Callback<void(const ReplyOutcome&)>& answered) {
    return AwaitReply(*UIMgr::Instance(), send, answered);
}

void Helper_Smithy::ShowNeed(const Ref<LocalizeString>& label, int32_t need, bool isShort) {
    constexpr Color red{1, 0.3f, 0.25f, 1};  // a pure one cannot be read on the dark ground
    Helper_UI::SetKey(label, "ui_common_require_count", {std::to_string(need)});
    Helper_UI::SetColor(label, isShort ? red : Color::white);
}

void Helper_Smithy::ShowItem(const Ref<StandardItemSlot>& slot, const EquipItem& item) {
    if (slot)
        slot->InitRewardItem(GDE_RewardType::ItemEquip, item._script->ID, item.baseLevel(), 0,
                             item._serialID);
}

void Helper_Smithy::SetMenuSlot(std::span<const Ref<MenuSlot>> tabs,
                                const Callback<void(GDE_ItemPartsType)>& filter) {
    using enum GDE_ItemPartsType;
    constexpr GDE_ItemPartsType parts[] = {Weapon, Chest, Helmet, Back, Neck, Ring};
    for (size_t i = 0; i < std::min(tabs.size(), std::size(parts)); ++i) {
        tabs[i]->Init(parts[i]);
        tabs[i]->button->clicked.Clear();
        tabs[i]->button->clicked.Add(Bind(tabs[i], [filter, part = parts[i]] { filter(part); }));
    }
}

void Helper_Smithy::SelectPart(std::span<const Ref<MenuSlot>> tabs, GDE_ItemPartsType part) {
    for (const Ref<MenuSlot>& tab : tabs) tab->SelectMenu(tab->_partsType == part);
}
