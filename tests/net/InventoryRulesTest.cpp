#include <set>

#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "game/Holdings.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "support/GameOnline.h"

// What the server makes of equipment, and what it lets a player do with his things.
namespace {

struct InventoryRules : ::testing::Test, GameOnline {
    // The server's reason; empty when it agreed. A refusal must leave the account as it was.
    template <class Packet> std::string Ask(Packet request) {
        request.sessionkey = network->sessionKey;
        const std::string before = Json::Write(player);
        SC_Base reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        if (reply.packet_status != 0) {
            EXPECT_EQ(Json::Write(player), before);
        }
        return reply.packet_reason;
    }
    std::string TakeApart(std::vector<uint64_t> serials) {
        return Ask(CS_HeroItemDisaaemble{.itemidxlist = MakeShared<std::vector<uint64_t>>(serials)});
    }
    uint64_t Add(int32_t id, int32_t level = 1) {
        return holdings.Give(GDE_RewardType::ItemEquip, id, 1, level)->itemidx;
    }
    ServerDefItemMaterial* Material(int32_t id) {
        return Find(state.materiallist, &ServerDefItemMaterial::itemid, id);
    }
    ServerDefItemJewel* Jewel(int32_t id) { return Find(state.jewellist, &ServerDefItemJewel::jewelid, id); }
    ServerDefHeroPreset& Worn() { return *state.presetlist->front(); }

    SC_AccountLogin& state = player.state;
    Holdings holdings{player, rules};
};

TEST_F(InventoryRules, NewPiecesHaveDifferentAbilitiesWithinTheirRanges) {
    using enum GDE_AbilityType;
    using Types = std::set<GDE_AbilityType>;
    const std::pair<int32_t, Types> primaries[] = {
        {20104, {AddStr}}, {20204, {AddInt}}, {20304, {AddDex}}, {24004, {AddStr, AddDex, AddInt}}};
    rules.SetSeed(1);
    for (const auto& [id, expected] : primaries) {
        const int32_t group = rules.tables.FindItem(id)->PrimaryAbilityGroupID;
        EXPECT_TRUE(expected.contains(rules.tables.FindMainAbility(group)->AbilityType));  // as is promised
        Types seen;
        std::set<int32_t> primaryValues, randomValues, randomTypes;
        for (int32_t i = 0; i < 300; ++i) {
            const ServerDefItem& item = holdings.AddEquipment(*rules.tables.FindItem(id), 1);
            const std::set<int32_t> types{item.randomAbilityType1, item.randomAbilityType2,
                                          item.randomAbilityType3};
            ASSERT_EQ(types.size(), 3u);
            randomTypes.insert(types.begin(), types.end());
            seen.insert(GDE_AbilityType(item.primaryAbilityType));
            primaryValues.insert(item.primaryAbilityValue);
            randomValues.insert(
                {item.randomAbilityValue1, item.randomAbilityValue2, item.randomAbilityValue3});
        }
        EXPECT_EQ(seen, expected) << id;
        EXPECT_EQ(randomTypes.size(), 7u);
        EXPECT_EQ(std::pair(*primaryValues.begin(), *primaryValues.rbegin()), std::pair(-10, 10));
        EXPECT_EQ(std::pair(*randomValues.begin(), *randomValues.rbegin()), std::pair(-20, 20));
    }
}

TEST_F(InventoryRules, APieceYieldsItsListAndItsJewelAndLeavesThePresets) {
    const uint64_t helmet = Worn().helmet, spare = Add(21005), locked = Add(21001);
    holdings.Equipment(locked).islock = 1;
    holdings.Equipment(spare).jewelSlotID1 = 104;
    EXPECT_EQ(TakeApart({spare, locked}), "ui_msg_disassemble_locked");
    EXPECT_EQ(TakeApart({spare, Worn().weapon}), "ui_msg_disassemble_equiped_weapon");
    EXPECT_EQ(TakeApart({spare, spare}), "network_err_item");
    EXPECT_EQ(TakeApart({}), "network_err_item");
    EXPECT_EQ(TakeApart(std::vector(11, spare)), "network_err_limit");

    EXPECT_EQ(TakeApart({spare, helmet}), "");
    EXPECT_EQ(Worn().helmet, 0u);
    for (const auto& [id, gain] : {std::pair(5, 8), {7, 4}, {107, 7}, {108, 3}})
        EXPECT_EQ(Material(id)->count, 50 + gain);
    EXPECT_EQ(Jewel(104)->count, 6);
}

TEST_F(InventoryRules, ReinforcingJewelsAndRoomHaveTheirConditions) {
    const uint64_t fresh = Add(21001), high = Add(21001, 21), ready = Add(21001, 20);
    holdings.Equipment(high).exp = holdings.Equipment(ready).exp = 1000000;
    EXPECT_EQ(Ask(CS_EquipItemReinforce{.itemidx = fresh}), "ui_msg_reinforce_lack_level");
    EXPECT_EQ(Ask(CS_EquipItemReinforce{.itemidx = high}), "ui_msg_reinforce_lack_level");
    Material(5)->count = 1;
    EXPECT_EQ(Ask(CS_EquipItemReinforce{.itemidx = ready}), "network_err_material");
    Material(5)->count = 2;
    EXPECT_EQ(Ask(CS_EquipItemReinforce{.itemidx = ready}), "");
    EXPECT_EQ(Material(5), nullptr);

    Jewel(101)->count = 1;
    const uint64_t ruby = Jewel(101)->jewelidx;
    holdings.Equipment(fresh).jewelSlotCount = 1;
    for (const int32_t socket : {0, 2})
        EXPECT_EQ(Ask(CS_HeroJewelEquip{.itemidx = fresh, .jewelslot = socket, .jewelidx = ruby}),
                  "ui_msg_equip_socket_none");
    for (const char* reason : {"", "network_err_material"})
        EXPECT_EQ(Ask(CS_HeroJewelEquip{.itemidx = fresh, .jewelslot = 1, .jewelidx = ruby}), reason);

    state.invenequipcount = 299;
    for (const char* reason : {"", "ui_msg_inventory_expand_max"})
        EXPECT_EQ(Ask(CS_InvenExtendCount{}), reason);
    EXPECT_EQ(state.invenequipcount, 300);
}

TEST_F(InventoryRules, BooksTeachAndPotionsHeal) {
    const auto use = [&](int32_t id, int32_t count, int32_t hero = 0) {
        return Ask(CS_ItemUse{.idx = Material(id)->itemidx, .usecount = count, .heroidx = hero});
    };
    const int32_t points = state.herolist->front()->talent_point;
    EXPECT_EQ(use(3, -1, 1), "network_err_material");
    EXPECT_EQ(use(3, 51, 1), "network_err_material");
    EXPECT_EQ(use(3, 1, 9), "network_err_item");
    EXPECT_EQ(use(101, 1), "network_err_item");
    EXPECT_EQ(use(3, 4, 1), "");
    EXPECT_EQ(state.herolist->front()->talent_point, points + 4);

    state.fatigue = state.corruption = 80;
    EXPECT_EQ(use(13, 1) + use(14, 2), "");
    EXPECT_EQ(std::pair(state.fatigue, state.corruption), std::pair(30, 0));
    EXPECT_EQ(use(14, 1), "itemuse_recover_corruption_zero");
}

}  // namespace
