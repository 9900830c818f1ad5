/*
 * Stores the player's material stacks, runs the dialogs for using one, and tells whether something
 * can be crafted. Using goes in two steps: UseMaterialitem remembers the stack in _useItem and
 * OfferUse opens a box for its type; the box then calls OnEventItemUse, which sends the request.
 * The count is not changed on that path but in UpdateItemCount, which also raises eventChangeItem
 * for listeners. IsCraftItem only reads the stacks and the account.
 */
#include "roster/items/MaterialItemMgr.h"

#include <algorithm>
#include <array>
#include <utility>

#include "data/GameDB.h"
#include "data/tables/SmithyTables.h"
#include "engine/math/Math.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/ItemList.h"
#include "roster/items/MaterialItem.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

void MaterialItemMgr::LoadMaterialItem(const ServerList<ServerDefItemMaterial>& materials) {
    RemoveAllItems();
    if (!materials) return;
    for (const Shared<ServerDefItemMaterial>& material : *materials) {
        material->Convert();
        // Empty stacks are left out, in line with UpdateItemCount, which drops a stack once it
        // runs out.
        if (material->count > 0) AddItem(material->itemid, material->itemidx, material);
    }
}

Shared<MaterialItem> MaterialItemMgr::AddItem(int32_t scriptID, uint64_t serial,
                                              const Shared<ServerDefItemMaterial>& info) {
    const DataRef<GDS_ItemMaterial> script = GameDB::Instance()->FindMaterialItem(scriptID);
    // No stack is stored without a definition, so the searches can read _script unchecked.
    if (scriptID == 0 || !script) return {};
    const Shared<MaterialItem> material = MakeShared<MaterialItem>();
    material->_script = script;
    material->_serialID = serial;
    material->_count = info->count;
    _items.push_back(material);
    return material;
}

bool MaterialItemMgr::DeleteItem(uint64_t serial) { return ItemList::Delete(_items, serial); }

void MaterialItemMgr::RemoveAllItems() { _items.clear(); }

Shared<MaterialItem> MaterialItemMgr::GetMaterialItem(uint64_t serial) const {
    return ItemList::Find(_items, serial);
}

Shared<MaterialItem> MaterialItemMgr::GetMaterialItemByItemID(int32_t id) const {
    return ItemList::First(_items, [&](const MaterialItem& material) { return material._script->ID == id; });
}

Shared<MaterialItem> MaterialItemMgr::GetMaterialItemByType(GDE_ItemMaterialType type) const {
    // With several stacks of the type, the one that was added first is taken.
    return ItemList::First(
        _items, [&](const MaterialItem& material) { return material._script->ItemMaterialType == type; });
}

std::vector<Shared<MaterialItem>> MaterialItemMgr::GetMaterialsByInvenType(GDE_InvenMaterialType tab) const {
    if (tab == GDE_InvenMaterialType::None) return _items;
    using Type = GDE_ItemMaterialType;
    using Tab = GDE_InvenMaterialType;
    // Tickets for the daily dungeon are in none of them.
    static constexpr std::pair<Type, Tab> tabs[] = {
        {Type::Upgrade, Tab::Craft},
        {Type::Craft, Tab::Craft},
        {Type::Gold, Tab::Consumables},
        {Type::Gem, Tab::Consumables},
        {Type::TalentPoint, Tab::Consumables},
        {Type::InstantComplete, Tab::Consumables},
        {Type::ResetTalent, Tab::Consumables},
        {Type::TicketTower, Tab::Consumables},
        {Type::TicketRaid, Tab::Consumables},
        {Type::RecoverFatigue, Tab::Consumables},
        {Type::RecoverCorruption, Tab::Consumables},
        {Type::Package, Tab::PackageBox},
        {Type::Jewel, Tab::Etc},
    };
    return ItemList::Where(_items, [&](const MaterialItem& material) {
        // A stack belongs to the tab if the table pairs its type with it: Upgrade is found under
        // Craft but not under Etc. A type without a row shows up only under None.
        return std::ranges::find(tabs, std::pair(material._script->ItemMaterialType, tab)) != std::end(tabs);
    });
}

void MaterialItemMgr::UpdateItemCount(uint64_t serial, int32_t count) {
    const Shared<MaterialItem> material = GetMaterialItem(serial);
    if (serial == 0 || !material) return;
    material->_count = count;
    if (count < 1) DeleteItem(serial);
    // Comes after the deletion, so listeners find the list already up to date. The local pointer
    // keeps the material alive for reading its type.
    eventChangeItem.Raise(material->_script->ItemMaterialType, count);
}

void MaterialItemMgr::Send_ChangeResetTalent(GDE_ItemMaterialType type, int32_t value) {
    // Raises the same event without changing a stack, so value need not match a stored count.
    eventChangeItem.Raise(type, value);
}

// ---- Using them ----

void MaterialItemMgr::UseMaterialitem(GDE_ItemMaterialType type, int32_t heroidx,
                                      const std::string& heroName) {
    // May be null if the player has none; the dialogs below deal with that.
    _useItem = GetMaterialItemByType(type);
    OfferUse(type, heroidx, heroName);
}

void MaterialItemMgr::UseMaterialitem(const Shared<MaterialItem>& stack) {
    _useItem = stack;
    // The stack must not be null here, as its type chooses the dialog. No hero is involved, hence
    // 0.
    OfferUse(stack->_script->ItemMaterialType, 0, {});
}

void MaterialItemMgr::OfferUse(GDE_ItemMaterialType type, int32_t heroidx, const std::string& heroName) {
    // Reset on each offer, so that a hero chosen for an earlier talent book is not sent along with
    // another item. Only UseTalentBook sets it again.
    _heroidx = 0;
    switch (type) {
        case GDE_ItemMaterialType::TalentPoint: UseTalentBook(heroidx, heroName); break;
        case GDE_ItemMaterialType::Package: AskToUse("item_package_set", "item_package_set_desc"); break;
        case GDE_ItemMaterialType::RecoverFatigue:
            // Below the limit fatigue does not yet keep the player from battle, so the item is
            // refused. At the limit or above, use is offered.
            if (static_cast<float>(AccountMgr::Instance()->stamina()) < GameDB::FatigueBattleLimit)
                RefuseToUse("item_recover_fatigue", "itemuse_recover_fatigue_zero");
            else
                AskToUse("item_recover_fatigue", "item_recover_fatigue_desc");
            break;
        case GDE_ItemMaterialType::RecoverCorruption:
            // Corruption has to have reached its maximum before the item is offered.
            if (AccountMgr::Instance()->corruption() < GameDB::CorruiptionMax)
                RefuseToUse("item_recover_corruption", "itemuse_recover_corruption_zero");
            else
                AskToUse("item_recover_corruption", "item_recover_corruption_desc");
            break;
        // Other types open no box, although _useItem already points at the stack.
        default: break;
    }
}

void MaterialItemMgr::UseTalentBook(int32_t heroidx, const std::string& heroName) {
    // A missing book gets a message, while AskToUse passes over a missing item in silence.
    if (!_useItem) {
        Tell("ui_msg_no_skill_book");
        return;
    }
    _heroidx = heroidx;
    MessageBoxMgr::Instance()->ShowMessage_SliderMaterial(
        Bind<&MaterialItemMgr::OnEventItemUse>(this), Localized("ui_skill_point_item"),
        Localized("ui_skill_book_use", {heroName}), _useItem);
}

void MaterialItemMgr::AskToUse(const std::string& titleKey, const std::string& textKey) {
    if (!_useItem) return;
    // One piece is used per confirmation; the stack's whole count is passed to the box as well.
    _useCount = 1;
    MessageBoxMgr::Instance()->ShowMessage_ItemIcon(
        Bind<&MaterialItemMgr::OnEventItemUse>(this), Localized(titleKey), Localized(textKey),
        _useItem->_script->ID, 0, GDE_RewardType::Material, _useItem->_count, {}, 0,
        MessageButtonType::OK_CANCEL, {}, {.ok = "ui_btn_use"});
}

void MaterialItemMgr::RefuseToUse(const std::string& titleKey, const std::string& textKey) {
    // The callback is empty, so closing this box sends nothing.
    MessageBoxMgr::Instance()->ShowMessage_Default({}, Localized(titleKey), Localized(textKey));
}

void MaterialItemMgr::OnEventItemUse(bool ok) {
    // _useItem is read unchecked: both methods that bind this callback test it before they open
    // their box. Cancelling or a count of 0 sends nothing.
    if (ok && _useCount > 0) QWNetworkMgr::Instance()->SendItemUse(_useItem->_serialID, _useCount, _heroidx);
}

// ---- Crafting ----

bool MaterialItemMgr::IsCraftItem() const {
    if (!ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::Craft)) return false;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const DataRef<GDS_ItemCraft> recipe = GameDB::Instance()->FindItemCraftReqLv(account->accountLevel);
    // The recipe is itself a material that the player must own, looked up by RecipeID.
    if (!recipe || !GetMaterialItemByItemID(recipe->RecipeID)) return false;

    const std::pair<int32_t, int32_t> needs[] = {{recipe->MainMaterial1, recipe->MainMaterialCount1},
                                                 {recipe->MainMaterial2, recipe->MainMaterialCount2},
                                                 {recipe->MainMaterial3, recipe->MainMaterialCount3}};
    for (const auto& [id, count] : needs) {
        const Shared<MaterialItem> material = GetMaterialItemByItemID(id);
        // A need with no stack at all fails, even if its count is 0. Owning 4 where 5 are needed
        // fails as well.
        if (!material || material->_count < count) return false;
    }

    // The smaller limit holds: a constant of 5 and an account limit of 3 leave slots 1 to 3 to
    // look at. With 0 the loop does not run and the answer is false.
    const int32_t slots = std::min<int32_t>(Math::ToInt(GameDB::Instance()->FindConstance("MaxCraftSlot")),
                                            account->maxcraftslot);
    for (int32_t slot = 1; slot <= slots; ++slot) {
        const Shared<ServerDefItemCraft> craft = account->GetItemCraft(static_cast<uint8_t>(slot));
        // A slot is free if it has no craft or its craft is complete.
        if (!craft || craft->iscomplete == 1) return true;
    }
    return false;
}

// Drops the listeners only; the stacks stay until RemoveAllItems.
void MaterialItemMgr::ReleaseInstance() { eventChangeItem.Clear(); }
