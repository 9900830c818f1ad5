#include <map>

#include "Holdings.h"
#include "Recovery.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/RewardTables.h"
#include "data/tables/SmithyTables.h"
#include "engine/math/Math.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "roster/PresetFields.h"
#include "roster/items/EquipItem.h"
#include "roster/items/Helper_Item.h"

// What the player does in his inventory: taking apart, reinforcing, setting jewels, using things, buying room.
namespace {

constexpr int32_t firstYieldList = 300;  // plus a piece's DisassembleID

constexpr int32_t ServerDefItem::*sockets[] = {&ServerDefItem::jewelSlotID1, &ServerDefItem::jewelSlotID2,
                                               &ServerDefItem::jewelSlotID3};

// ---- Taking apart ----

using Yields = std::map<std::pair<GDE_RewardType, int32_t>, int32_t>;  // counts by kind and id

void TakeApart(Call& call, uint64_t serial, Yields& yields) {
    SC_AccountLogin& state = call.player().state;
    const ServerDefItem& item = Holdings(call).Equipment(serial);
    const DataRef<ProgramItemScript> row = call.rules.tables.FindItem(item.itemid);
    if (item.islock != 0) throw Refusal{"ui_msg_disassemble_locked"};
    if (Find(state.presetlist, &ServerDefHeroPreset::weapon, serial))
        throw Refusal{"ui_msg_disassemble_equiped_weapon"};
    for (const DataRef<GDS_RewardList>& yield :
         call.rules.tables.FindRewardList(firstYieldList + row->DisassembleID))
        yields[{yield->RewardType, yield->Reward}] += yield->Count;
    for (const auto socket : sockets)
        if (item.*socket != 0) ++yields[{GDE_RewardType::Jewel, item.*socket}];
    for (const Shared<ServerDefHeroPreset>& preset : Entries(state.presetlist))
        for (const PresetField& field : presetFields)
            if (preset.Get()->*field.item == serial) preset.Get()->*field.item = 0;
    std::erase_if(*state.itemlist, [serial](const auto& each) { return each->itemidx == serial; });
}

// A serial that comes twice is refused as one that the player does not have.
void Disassemble(Call& call, const CS_HeroItemDisaaemble& request, SC_HeroItemDisaaemble& reply) {
    if (!request.itemidxlist || request.itemidxlist->empty()) throw Refusal{"network_err_item"};
    const auto count = static_cast<int32_t>(request.itemidxlist->size());
    if (count > GameDB::MaxMultiDisassembleCount) throw Refusal{"network_err_limit"};
    Yields yields;
    for (const uint64_t serial : *request.itemidxlist) TakeApart(call, serial, yields);
    Holdings holdings(call);
    for (const auto& [what, amount] : yields) {
        const Shared<ServerDefReward> given = holdings.Give(what.first, what.second, amount);
        Add(reply.rewardlist) = {
            .type = given->type, .itemidx = given->itemidx, .itemid = given->itemid, .param = given->param};
    }
    reply.itemidxlist = request.itemidxlist;
    holdings.missions().Count(GDE_MissionType::Disassemble, count);
}

// ---- Making equipment better ----

void Reinforce(Call& call, const CS_EquipItemReinforce& request, SC_EquipItemReinforce& reply) {
    Holdings holdings(call);
    ServerDefItem& item = holdings.Equipment(request.itemidx);
    const EquipItem shown = holdings.AsShown(item);
    const DataRef<GDS_ItemReinforce> row =
        call.rules.tables.FindItemItemReinforce(shown._script->ReinForceID);
    if (!row) throw Refusal{"network_err_item"};
    if (!Helper_Item::CanReinforce(shown)) throw Refusal{"ui_msg_reinforce_lack_level"};
    reply.cost = Math::ToInt(Helper_Item::GetReinforceCost(*row, item.level));
    reply.usercost = holdings.Pay(GDE_PriceType::Gold, reply.cost);
    const StackLeft material = holdings.TakeMaterial(row->MaterialID, row->MaterialCount);
    reply.main_idx1 = material.serial;
    reply.main_count1 = material.count;
    reply.itemidx = item.itemidx;
    reply.itemlevel = item.level = static_cast<uint16_t>(item.level + GameDB::ItemExpertiseMaxLevel);
    reply.exp = item.exp = 0;
}

// The jewel that was in the socket is lost.
void SetJewel(Call& call, const CS_HeroJewelEquip& request, SC_HeroJewelEquip& reply) {
    Holdings holdings(call);
    ServerDefItem& item = holdings.Equipment(request.itemidx);
    if (request.jewelslot < 1 ||
        request.jewelslot > std::min<int64_t>(item.jewelSlotCount, std::ssize(sockets)))
        throw Refusal{"ui_msg_equip_socket_none"};
    const ServerDefItemJewel* const stack =
        Find(call.player().state.jewellist, &ServerDefItemJewel::jewelidx, request.jewelidx);
    if (stack == nullptr) throw Refusal{"network_err_material"};
    reply.itemidx = item.itemidx;
    reply.jewelslot = request.jewelslot;
    reply.jewelidx = request.jewelidx;
    reply.jewelid = item.*sockets[request.jewelslot - 1] = stack->jewelid;
    reply.jewelcount = holdings.TakeJewel(reply.jewelid, 1).count;
    holdings.missions().Count(GDE_MissionType::EquipJewel);
}

// ---- Using things ----

void OpenPackage(Call& call, int32_t packageID, SC_ItemUse& reply) {
    DataRows<GDS_RewardPackage> contents;
    if (!call.rules.tables.FindRewardPackageList(packageID, contents)) throw Refusal{"network_err_item"};
    for (const DataRef<GDS_RewardPackage>& row : contents)
        if (const auto given = Holdings(call).Give(row->RewardType, row->RewardID, row->RewardCount))
            Add(reply.rewardlist) = *given;
}

// Rest or a new day may have taken the burden away while the player was being asked.
int32_t Ease(int32_t& burden, int32_t amount, const char* refusal) {
    if (burden == 0) throw Refusal{refusal};
    return burden = std::max(0, burden - amount);
}

void UseItem(Call& call, const CS_ItemUse& request, SC_ItemUse& reply) {
    SC_AccountLogin& state = call.player().state;
    const ServerDefItemMaterial* const stack =
        Find(state.materiallist, &ServerDefItemMaterial::itemidx, request.idx);
    if (stack == nullptr || request.usecount < 1) throw Refusal{"network_err_material"};
    const DataRef<GDS_ItemMaterial> row = call.rules.tables.FindMaterialItem(stack->itemid);
    reply.idx = request.idx;
    reply.usecount = request.usecount;
    reply.heroidx = request.heroidx;
    reply.count = Holdings(call).TakeMaterial(row->ID, request.usecount).count;
    const int32_t amount = row->Param1 * request.usecount;
    switch (row->ItemMaterialType) {
        case GDE_ItemMaterialType::TalentPoint: {
            ServerDefHero* const hero = Find(state.herolist, &ServerDefHero::heroidx, request.heroidx);
            if (hero == nullptr) throw Refusal{"network_err_item"};
            reply.value1 = hero->talent_point += amount;
            break;
        }
        case GDE_ItemMaterialType::RecoverFatigue:
            Recover(call.player(), call.rules);
            reply.value1 = Ease(state.fatigue, amount, "itemuse_recover_fatigue_zero");
            break;
        case GDE_ItemMaterialType::RecoverCorruption:
            Recover(call.player(), call.rules);
            reply.value1 = Ease(state.corruption, amount, "itemuse_recover_corruption_zero");
            break;
        case GDE_ItemMaterialType::Package:
            for (int32_t i = 0; i < request.usecount; ++i) OpenPackage(call, row->Param1, reply);
            break;
        default: throw Refusal{"network_err_item"};
    }
}

// ---- Room ----

void Extend(Call& call, const CS_InvenExtendCount&, SC_InvenExtendCount& reply) {
    SC_AccountLogin& state = call.player().state;
    if (state.invenequipcount >= GameDB::MaxEquipInventory) throw Refusal{"ui_msg_inventory_expand_max"};
    Holdings(call).Buy(GDE_ContentsCostType::EquipInventory, 0, reply);
    reply.invenequipcount = state.invenequipcount = static_cast<int16_t>(
        std::min(state.invenequipcount + GameDB::AddEquipInventory, GameDB::MaxEquipInventory));
}

const CommandTable inventoryCommands{
    Command::For<&Disassemble>(), Command::For<&Reinforce>(), Command::For<&SetJewel>(),
    Command::For<&UseItem>(),     Command::For<&Extend>(),
};

}  // namespace
