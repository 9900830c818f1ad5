#include <array>

#include "Drop.h"
#include "Holdings.h"
#include "battle/combat/GameCalculation.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/RewardTables.h"
#include "data/tables/SmithyTables.h"
#include "net/packets/ItemPackets.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/items/EquipItem.h"
#include "rules/SmithyPrices.h"

// The smithy: crafting in timed slots, synthesis, enchanting and sockets.
namespace {

void Report(const StackLeft& left, uint64_t& serial, int16_t& count) {
    serial = left.serial;
    count = left.count;
}

template <class Reply> void ReportMain(const std::array<StackLeft, 3>& left, Reply& reply) {
    Report(left[0], reply.main_idx1, reply.main_count1);
    Report(left[1], reply.main_idx2, reply.main_count2);
    Report(left[2], reply.main_idx3, reply.main_count3);
}

// ---- Crafting ----

// By how many percent the player has shifted the three main materials. They stand for weapons, armour and jewellery.
using Shares = std::array<int32_t, 3>;

size_t KindOf(const GDS_ItemEquip& piece) {
    if (piece.ItemPartsType == GDE_ItemPartsType::Weapon) return 0;
    return ProgramItemScript::IsArmor(piece.ItemPartsType) ? 1 : 2;
}

void CheckShares(const Shares& shares) {
    const auto isInRange = [](int32_t share) {
        return share >= GameDB::CraftMaxRemovePercent && share <= GameDB::CraftMaxAddPercent;
    };
    if (!std::ranges::all_of(shares, isInRange) || shares[0] + shares[1] + shares[2] != 0)
        throw Refusal{"network_err_shares"};
}

// First the grade, by the odds that the player was shown; the shares only choose among the pieces of that grade.
DataRef<ProgramItemScript> DrawPiece(GameRules& rules, const GDS_ItemCraft& recipe, const Shares& shares) {
    DataRows<GDS_RewardList> rows;
    for (const int32_t list :
         {recipe.ResultRewardListID1, recipe.ResultRewardListID2, recipe.ResultRewardListID3})
        rules.tables.FindRewardIDList(list, rows);
    std::erase_if(rows, [](const auto& row) {
        return row->RewardType != GDE_RewardType::ItemEquip || row->DropProb <= 0;
    });
    if (rows.empty()) throw Refusal{"network_err_server"};

    const auto pieceOf = [&](const DataRef<GDS_RewardList>& row) {
        return rules.tables.FindItem(row->Reward);
    };
    const GDE_ItemGradeType grade =
        pieceOf(Draw(rules, rows, [](const auto& row) { return row->DropProb; }))->ItemGradeType;
    std::erase_if(rows, [&](const auto& row) { return pieceOf(row)->ItemGradeType != grade; });
    return pieceOf(Draw(rules, rows, [&](const auto& row) { return 100 + shares[KindOf(*pieceOf(row))]; }));
}

void TakeIngredients(Call& call, const GDS_ItemCraft& recipe, const Shares& shares,
                     SC_ItemCraftStart& reply) {
    const ServerDefItemMaterial* const held =
        Find(call.player().state.materiallist, &ServerDefItemMaterial::itemid, recipe.RecipeID);
    if ((held != nullptr ? held->count : 0) < recipe.RecipeCount) throw Refusal{"network_err_recipe"};
    Holdings holdings(call);
    const auto takeMain = [&](int32_t id, int32_t count, int32_t share) {
        return holdings.TakeMaterial(id, SmithyPrices::NeedCount(recipe, count, share));
    };
    Report(holdings.TakeMaterial(recipe.RecipeID, recipe.RecipeCount), reply.recipe_idx, reply.recipe_count);
    ReportMain({takeMain(recipe.MainMaterial1, recipe.MainMaterialCount1, shares[0]),
                takeMain(recipe.MainMaterial2, recipe.MainMaterialCount2, shares[1]),
                takeMain(recipe.MainMaterial3, recipe.MainMaterialCount3, shares[2])},
               reply);
    Report(holdings.TakeMaterial(recipe.SubMaterial1, recipe.SubMaterialCount1), reply.sub_idx1,
           reply.sub_count1);
    Report(holdings.TakeMaterial(recipe.SubMaterial2, recipe.SubMaterialCount2), reply.sub_idx2,
           reply.sub_count2);
}

void CraftStart(Call& call, const CS_ItemCraftStart& request, SC_ItemCraftStart& reply) {
    SC_AccountLogin& state = call.player().state;
    // The guide gives the one recipe that its own craft needs.
    if (!Holdings(call).HasOpened(GDE_ContentsType::Craft)) throw Refusal{"network_err_locked"};
    const DataRef<GDS_ItemCraft> recipe = call.rules.tables.FindItemCraft(request.craftid);
    if (!recipe || state.level < recipe->ReqLevel || request.slot < 1 || request.slot > state.maxcraftslot)
        throw Refusal{"network_err_locked"};
    if (Find(state.craftlist, &ServerDefItemCraft::slot, request.slot)) throw Refusal{"network_err_craft"};
    const Shares shares{request.main_per1, request.main_per2, request.main_per3};
    CheckShares(shares);
    TakeIngredients(call, *recipe, shares, reply);

    const DataRef<ProgramItemScript> piece = DrawPiece(call.rules, *recipe, shares);
    reply.slot = request.slot;
    reply.craftid = recipe->ID;
    reply.rewarditemid = piece->ID;
    reply.finishtime = call.rules.Now() + piece->CraftTime;
    Add(state.craftlist) = {.slot = request.slot,
                            .craftid = recipe->ID,
                            .rewardtype = ToInt(GDE_RewardType::ItemEquip),
                            .rewardid = piece->ID,
                            .rewardlevel = state.level,
                            .rewardcount = 1,
                            .finishtime = reply.finishtime};
    Holdings(call).missions().Count(GDE_MissionType::CraftBegin);
}

void CountCraft(MissionProgress missions, const GDS_ItemEquip& piece) {
    using enum GDE_MissionType;
    constexpr GDE_MissionType byKind[] = {CraftWeapon, CraftArmor, CraftAccessory};
    constexpr std::pair<GDE_ItemGradeType, GDE_MissionType> byGrade[] = {
        {GDE_ItemGradeType::Uncommon, CraftUncommon},
        {GDE_ItemGradeType::Rare, CraftRare},
        {GDE_ItemGradeType::Epic, CraftEpic},
        {GDE_ItemGradeType::Legendary, CraftLegendary}};
    missions.Count(CraftComplete);
    missions.Count(byKind[KindOf(piece)]);
    for (const auto& [grade, mission] : byGrade)
        if (grade == piece.ItemGradeType) missions.Count(mission);
}

void CraftFinish(Call& call, const CS_ItemCraftFinish& request, SC_ItemCraftFinish& reply) {
    constexpr uint8_t atOnce = 2;
    SC_AccountLogin& state = call.player().state;
    Holdings holdings(call);
    const ServerDefItemCraft* const craft = Find(state.craftlist, &ServerDefItemCraft::slot, request.slot);
    if (craft == nullptr || craft->craftid != request.craftid) throw Refusal{"network_err_no_craft"};
    if (holdings.IsInventoryFull()) throw Refusal{"network_err_inventory"};
    if (call.rules.Now() < craft->finishtime) {
        if (request.mode != atOnce) throw Refusal{"network_err_craft"};
        const DataRef<GDS_ItemCraft> recipe = call.rules.tables.FindItemCraft(craft->craftid);
        Report(holdings.TakeMaterial(recipe->InstantCompleteMaterialID, recipe->InstantCompleteCount),
               reply.itemidx, reply.itemcount);
    }
    const uint64_t serial =
        holdings.Give(GDE_RewardType::ItemEquip, craft->rewardid, 1, craft->rewardlevel)->itemidx;
    CountCraft(holdings.missions(), *call.rules.tables.FindItem(craft->rewardid));
    reply.slot = request.slot;
    reply.craftid = request.craftid;
    reply.mode = request.mode;
    reply.rewardtype = craft->rewardtype;
    reply.rewarditem = MakeShared<ServerDefItem>(holdings.Equipment(serial));
    std::erase_if(*state.craftlist, [&](const auto& each) { return each->slot == request.slot; });
}

void CraftSlotUnlock(Call& call, const CS_CraftSlotUnlock&, SC_CraftSlotUnlock& reply) {
    SC_AccountLogin& state = call.player().state;
    if (state.maxcraftslot >= call.rules.tables.FindConstance("MaxCraftSlot"))
        throw Refusal{"network_err_limit"};
    Holdings(call).Buy(GDE_ContentsCostType::CraftSlot, state.maxcraftslot + 1 - GameDB::BaseCraftSlot,
                       reply);
    reply.slotcount = ++state.maxcraftslot;
}

// ---- Synthesis ----

void Synthesize(Call& call, const CS_ItemCraftMaterailStart& request, SC_ItemCraftMaterialStart& reply) {
    const DataRef<GDS_ItemCraftMaterial> recipe =
        call.rules.tables.DB_ItemCraftMaterialMgr.Find(request.craftid);
    if (!recipe || call.player().state.level < recipe->ReqLevel) throw Refusal{"network_err_locked"};
    const int32_t times = request.multicraft;
    if (times < 1 || times > recipe->MaxMultiCraft) throw Refusal{"network_err_limit"};

    Holdings holdings(call);
    const bool isJewel = recipe->ItemCraftType == GDE_ItemCraftType::Jewel;
    const auto take = [&](int32_t id, int32_t count) {
        return isJewel ? holdings.TakeJewel(id, count * times) : holdings.TakeMaterial(id, count * times);
    };
    ReportMain(
        {take(recipe->Material1, recipe->MaterialCount1), take(recipe->Material2, recipe->MaterialCount2),
         take(recipe->Material3, recipe->MaterialCount3)},
        reply);
    reply.costtype = ToInt(recipe->CostType);
    reply.cost = recipe->Cost * times;
    reply.usercost = holdings.Pay(recipe->CostType, reply.cost);

    const int32_t made = recipe->ResultItemCount * times;
    reply.craftid = recipe->ID;
    reply.itemcrafttype = ToInt(recipe->ItemCraftType);
    reply.resultitemtype = ToInt(recipe->ResultItemType);
    reply.resultitemid = recipe->ResultItemID;
    reply.resultitemcount = static_cast<int16_t>(made);
    reply.rewarditem = holdings.GiveUncounted(isJewel ? GDE_RewardType::Jewel : GDE_RewardType::Material,
                                              recipe->ResultItemID, made);
    if (reply.rewarditem->value < made) throw Refusal{"network_err_amount"};
    // As the game counts: jewels that were made are not collected, and a batch of materials is one find.
    holdings.missions().Count(isJewel ? GDE_MissionType::CombineJewel : GDE_MissionType::CombineMaterial,
                              made);
    if (!isJewel) holdings.missions().Count(GDE_MissionType::CollectCraftMaterial);
}

// ---- Enchanting ----

struct Line {
    uint8_t ServerDefItem::*type;
    int16_t ServerDefItem::*value;
};

// By enchant type, which begins at 1.
constexpr Line lines[] = {{&ServerDefItem::primaryAbilityType, &ServerDefItem::primaryAbilityValue},
                          {&ServerDefItem::randomAbilityType1, &ServerDefItem::randomAbilityValue1},
                          {&ServerDefItem::randomAbilityType2, &ServerDefItem::randomAbilityValue2},
                          {&ServerDefItem::randomAbilityType3, &ServerDefItem::randomAbilityValue3}};

// Refuses an ability that the piece lacks, and any but the one that was enchanted before.
const Line& LineToEnchant(const ServerDefItem& item, uint8_t enchanttype) {
    if (enchanttype < 1 || enchanttype > std::size(lines) || item.*lines[enchanttype - 1].type == 0 ||
        (item.enchanttype != 0 && item.enchanttype != enchanttype))
        throw Refusal{"network_err_enchant"};
    return lines[enchanttype - 1];
}

// What the piece has, then two that the group has for it. No two of them read the same.
ServerList<ServerDefAbility> MakeOffer(Call& call, const ServerDefItem& item, const Line& line,
                                       int32_t group) {
    std::vector<uint8_t> taken{item.mainAbilityType};
    for (const Line& other : lines)
        if (&other != &line) taken.push_back(item.*other.type);

    struct Choice {
        ServerDefAbility ability;
        std::string text;
    };
    const int32_t level = Holdings(call).AsShown(item).CurLevel();
    const auto textOf = [&](const GDS_AbilityGroup& row, int32_t value) {
        return EnumText(row.AbilityType) +
               ItemAbilitySlotUI::GetValueText(GameCalculation::GetBaseLevelAbility(row, level, value),
                                               row.AbilityType);
    };
    std::string shown;
    std::vector<Choice> choices;
    for (const DataRef<GDS_AbilityGroup>& row : *call.rules.tables.FindAbilitysGroup(group)) {
        const auto type = static_cast<uint8_t>(row->AbilityType);
        if (type == item.*line.type) shown = textOf(*row, item.*line.value);
        if (std::ranges::count(taken, type) > 0) continue;
        for (int32_t value = -row->RandomRange; value <= row->RandomRange; ++value)
            choices.push_back({{.type = type, .value = static_cast<int16_t>(value)}, textOf(*row, value)});
    }

    ServerList<ServerDefAbility> offer;
    Add(offer) = {.type = item.*line.type, .value = item.*line.value};
    for (int32_t roll = 0; roll < 2; ++roll) {
        std::erase_if(choices, [&](const Choice& choice) { return choice.text == shown; });
        if (choices.empty()) break;
        const Choice drawn = Draw(call.rules, choices, [](const Choice&) { return 1; });
        Add(offer) = drawn.ability;
        shown = drawn.text;
    }
    if (offer->size() < 2) throw Refusal{"network_err_enchant"};
    return offer;
}

// And those for pieces that are gone.
void DropOffer(Player& player, uint64_t itemidx) {
    std::erase_if(player.offers, [&](const Player::Offer& offer) {
        return offer.itemidx == itemidx ||
               !Find(player.state.itemlist, &ServerDefItem::itemidx, offer.itemidx);
    });
}

void EnchantStart(Call& call, const CS_ItemEnchantStart& request, SC_ItemEnchantStart& reply) {
    Holdings holdings(call);
    ServerDefItem& item = holdings.Equipment(request.itemidx);
    const DataRef<ProgramItemScript> piece = call.rules.tables.FindItem(item.itemid);
    const DataRef<GDS_ItemEnchant> price = call.rules.tables.FindItemEnchant(piece->EnchantID);
    if (!price) throw Refusal{"network_err_enchant"};
    const Line& line = LineToEnchant(item, request.enchanttype);
    reply.cost = SmithyPrices::NextEnchant(*price, holdings.AsShown(item));
    reply.usercost = holdings.Pay(GDE_PriceType::Gold, reply.cost);
    ReportMain({holdings.TakeMaterial(price->MaterialID1, price->MaterialCount1),
                holdings.TakeMaterial(price->MaterialID2, price->MaterialCount2),
                holdings.TakeMaterial(price->MaterialID3, price->MaterialCount3)},
               reply);

    reply.itemidx = item.itemidx;
    reply.enchanttype = item.enchanttype = request.enchanttype;
    reply.enchantcount = ++item.enchantcount;
    reply.abilitylist = MakeOffer(
        call, item, line, &line == lines ? piece->PrimaryAbilityGroupID : piece->RandomAbilityGroupID);
    DropOffer(call.player(), item.itemidx);
    call.player().offers.push_back({item.itemidx, reply.abilitylist});
}

void EnchantFinish(Call& call, const CS_ItemEnchantFinish& request, SC_ItemEnchantFinish& reply) {
    ServerDefItem& item = Holdings(call).Equipment(request.itemidx);
    const std::vector<Player::Offer>& offers = call.player().offers;
    const auto offer = std::ranges::find(offers, item.itemidx, &Player::Offer::itemidx);
    if (offer == offers.end() || request.enchantindex < 1 || request.enchantindex > offer->abilities->size())
        throw Refusal{"network_err_offer"};
    const ServerDefAbility picked = *offer->abilities->at(request.enchantindex - 1u);
    const Line& line = LineToEnchant(item, item.enchanttype);
    reply = {.itemidx = item.itemidx,
             .enchantindex = request.enchantindex,
             .enchanttype = item.enchanttype,
             .type = item.*line.type = picked.type,
             .value = item.*line.value = picked.value};
    DropOffer(call.player(), item.itemidx);
    Holdings(call).missions().Count(GDE_MissionType::Enchant);
}

// ---- Sockets ----

// One, since the screens show no more.
void OpenSocket(Call& call, const CS_ItemSocketing& request, SC_ItemSocketing& reply) {
    Holdings holdings(call);
    ServerDefItem& item = holdings.Equipment(request.itemidx);
    const DataRef<GDS_ItemSocketing> price =
        call.rules.tables.FindSocketingItem(call.rules.tables.FindItem(item.itemid)->SocketingID);
    if (!price || item.jewelSlotCount != 0) throw Refusal{"network_err_limit"};
    reply.itemidx = item.itemidx;
    reply.spent_currency = price->Cost;
    reply.cur_currency = holdings.Pay(GDE_PriceType::Gold, price->Cost);
    Report(holdings.TakeMaterial(price->MaterialID, price->MaterialCount), reply.material_itemidx,
           reply.material_count);
    reply.slotcount = item.jewelSlotCount = 1;
}

const CommandTable smithyCommands{
    Command::For<&CraftStart>(), Command::For<&CraftFinish>(),  Command::For<&CraftSlotUnlock>(),
    Command::For<&Synthesize>(), Command::For<&EnchantStart>(), Command::For<&EnchantFinish>(),
    Command::For<&OpenSocket>(),
};

}  // namespace
