#include <gtest/gtest.h>

#include <map>
#include <set>

#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/Testing.h"
#include "game/Holdings.h"
#include "net/packets/ItemPackets.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/items/EquipItem.h"
#include "support/SampleWorld.h"

namespace {

// The prepared account: level 10, two places, fifty of every material and five of every jewel.
struct SmithyCommandsTest : ::testing::Test {
    struct Tables : GameDB {
        Tables() { Initialize(); }
    };

    SmithyCommandsTest() { rules.SetSeed(1); }

    template <class Reply = SC_Base, class Request> Reply Ask(Request request) {
        request.sessionkey = session;
        Reply reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        return reply;
    }
    template <class Request> void ExpectRefused(const Request& request, const std::string& reason) {
        const std::string before = Json::Write(player);
        EXPECT_EQ(Ask(request).packet_reason, "network_err_" + reason) << Json::Write(request);
        EXPECT_EQ(Json::Write(player), before);
    }
    static CS_ItemCraftStart Craft(uint8_t slot, int32_t recipe, int32_t first = 0, int32_t second = 0,
                                   int32_t third = 0) {
        return {.slot = slot, .craftid = recipe, .main_per1 = first, .main_per2 = second, .main_per3 = third};
    }
    int16_t& Count(int32_t material) {
        return Find(player.state.materiallist, &ServerDefItemMaterial::itemid, material)->count;
    }

    TestWorld world;
    SampleWorld sample;
    Tables tables;
    GameRules rules{tables};
    Player& player = rules.AccountOf("phone");
    const std::string session = rules.BeginSession(player);
};

TEST_F(SmithyCommandsTest, WhatIsRefusedChangesNothing) {
    ASSERT_EQ(Ask(Craft(1, 2)).packet_status, 0);
    Count(103) = 19;
    Count(201) = 0;
    const std::pair<CS_ItemCraftStart, const char*> starts[] = {
        {Craft(0, 2), "locked"},
        {Craft(3, 2), "locked"},
        {Craft(2, 3), "locked"},
        {Craft(2, 99), "locked"},
        {Craft(1, 2), "craft"},
        {Craft(2, 1), "recipe"},
        {Craft(2, 2), "material"},
        {Craft(2, 2, 10, -5, -10), "shares"},
        {Craft(2, 2, 15, 0, -15), "shares"},
        {Craft(2, 2, INT32_MAX, INT32_MAX, 2), "shares"}};
    for (const auto& [request, reason] : starts) ExpectRefused(request, reason);

    const auto open = std::exchange(player.state.unlockcontentlist, nullptr);
    ExpectRefused(Craft(2, 2), "locked");
    player.state.unlockcontentlist = open;

    Count(6) = 0;
    ExpectRefused(CS_ItemCraftFinish{.slot = 2, .craftid = 2, .mode = 2}, "no_craft");
    ExpectRefused(CS_ItemCraftFinish{.slot = 1, .craftid = 2, .mode = 1}, "craft");
    ExpectRefused(CS_ItemCraftFinish{.slot = 1, .craftid = 2, .mode = 2}, "material");
    ExpectRefused(CS_ItemCraftMaterailStart{.craftid = 1, .multicraft = -1}, "limit");
    ExpectRefused(CS_ItemCraftMaterailStart{.craftid = 1, .multicraft = 2}, "material");
    ExpectRefused(CS_ItemCraftMaterailStart{.craftid = 3, .multicraft = 1}, "locked");

    const uint64_t sword = player.state.presetlist->front()->weapon;
    ExpectRefused(CS_ItemEnchantStart{.itemidx = sword, .enchanttype = 0}, "enchant");
    ExpectRefused(CS_ItemEnchantStart{.itemidx = sword, .enchanttype = 3}, "enchant");
    ExpectRefused(CS_ItemEnchantFinish{.itemidx = sword, .enchantindex = 1}, "offer");
    ASSERT_EQ(Ask(CS_ItemEnchantStart{.itemidx = sword, .enchanttype = 2}).packet_status, 0);
    ExpectRefused(CS_ItemEnchantStart{.itemidx = sword, .enchanttype = 1}, "enchant");
    ExpectRefused(CS_ItemEnchantFinish{.itemidx = sword, .enchantindex = 4}, "offer");
    ASSERT_EQ(Ask(CS_ItemEnchantFinish{.itemidx = sword, .enchantindex = 2}).packet_status, 0);
    ExpectRefused(CS_ItemEnchantFinish{.itemidx = sword, .enchantindex = 3}, "offer");
    ExpectRefused(CS_ItemSocketing{.itemidx = 99999}, "item");
    ASSERT_EQ(Ask(CS_ItemSocketing{.itemidx = sword}).packet_status, 0);
    ExpectRefused(CS_ItemSocketing{.itemidx = sword}, "limit");

    player.state.gold = 499;
    ExpectRefused(CS_ItemCraftMaterailStart{.craftid = 1, .multicraft = 1}, "cost");
    player.state.maxcraftslot = 5;
    ExpectRefused(CS_CraftSlotUnlock{}, "limit");

    // The craft that is due needs room, but no hourglass.
    rules.SetNow(rules.Now() + 300);
    Count(6) = 1;
    const CS_ItemCraftFinish atOnce{.slot = 1, .craftid = 2, .mode = 2};
    player.state.invenequipcount = static_cast<int16_t>(player.state.itemlist->size());
    ExpectRefused(atOnce, "inventory");
    ++player.state.invenequipcount;
    EXPECT_EQ(Ask<SC_ItemCraftFinish>(atOnce).rewarditem->level, 10);
    EXPECT_EQ(Count(6), 1);
}

TEST_F(SmithyCommandsTest, TheGradeFollowsTheOddsAndTheKindTheShares) {
    constexpr int32_t crafts = 1500;
    std::map<GDE_ItemGradeType, double> grades;
    double weapons = 0;
    player.state.itemlist = nullptr;
    for (int32_t i = 0; i < crafts; ++i) {
        for (const int32_t material : {101, 102, 103, 202}) Count(material) = 50;
        player.state.craftlist = nullptr;
        const auto piece = tables.FindItem(Ask<SC_ItemCraftStart>(Craft(1, 2, 20, -10, -10)).rewarditemid);
        grades[piece->ItemGradeType] += 100.0 / crafts;
        if (piece->ItemPartsType == GDE_ItemPartsType::Weapon) weapons += 100.0 / crafts;
    }
    EXPECT_NEAR(grades[GDE_ItemGradeType::Uncommon], 76.2, 3);
    EXPECT_NEAR(grades[GDE_ItemGradeType::Epic], 4.8, 1.5);
    EXPECT_NEAR(weapons, 100.0 * 360 / 810, 3.5);  // 37.5 with even shares
}

TEST_F(SmithyCommandsTest, AnOfferIsAChoiceBeginningWithThePresentAbility) {
    constexpr uint8_t primary = 1, second = 3;
    for (const auto& [id, enchant] : {std::pair{20102, primary}, {20204, primary}, {20104, second}})
        for (int32_t i = 0; i < 50; ++i) {
            player.state.gold = 50000;
            for (const auto& material : *player.state.materiallist) material->count = 50;
            const ServerDefItem piece = Holdings(player, rules).AddEquipment(*tables.FindItem(id), 1);
            const auto offer = Ask<SC_ItemEnchantStart>(
                                   CS_ItemEnchantStart{.itemidx = piece.itemidx, .enchanttype = enchant})
                                   .abilitylist;
            ASSERT_EQ(offer->size(), 3u);
            const bool isPrimary = enchant == primary;
            EXPECT_EQ(offer->front()->type, isPrimary ? piece.primaryAbilityType : piece.randomAbilityType2);
            EXPECT_EQ(offer->front()->value,
                      isPrimary ? piece.primaryAbilityValue : piece.randomAbilityValue2);

            const EquipItem shown = Holdings(player, rules).AsShown(piece);
            std::set<std::string> lines;
            for (const auto& ability : *offer) {
                const GDE_AbilityType type{ability->type};
                const float value = isPrimary ? shown.GetEnchantPrimaryTotalAbility(type, ability->value, 0)
                                              : shown.GetEnchantRandomTotalAbility(type, ability->value, 0);
                lines.insert(EnumText(type) + ItemAbilitySlotUI::GetValueText(value, type));
                EXPECT_TRUE(ability->type != piece.randomAbilityType1 &&
                            ability->type != piece.randomAbilityType3);
            }
            EXPECT_EQ(lines.size(), 3u);
        }
}

}  // namespace
