#include "data/ProgramItemScript.h"
#include "game/Holdings.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "support/GameOnline.h"

namespace {

struct EquipmentCommands : ::testing::Test, GameOnline {
    template <class Request> std::string ReasonFor(Request request) {
        request.sessionkey = network->sessionKey;
        SC_Base reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        return reply.packet_status == 0 ? "accepted" : reply.packet_reason;
    }
    uint64_t Spare(int32_t id) {
        return Holdings(player, rules).AddPlainEquipment(*tables.FindItem(id), 1).itemidx;
    }
};

TEST_F(EquipmentCommands, OnlyWhatFitsIsPutOnAndNobodyLosesHisWeapon) {
    using enum GDE_ItemSlotType;
    const uint64_t ring = player.state.presetlist->front()->ring1;
    const uint64_t band = Spare(25005);
    const struct {
        int32_t hero;
        GDE_ItemSlotType slot;
        uint64_t item;
        const char* reason;
    } cases[] = {{1, Chest, Spare(21001), "network_err_equip"},
                 {1, None, Spare(21001), "network_err_equip"},
                 {1, Weapon, Spare(20201), "network_err_equip"},
                 {1, Weapon, 0, "network_err_weapon"},
                 {1, Ring2, ring, "network_err_item"},
                 {1, Chest, 99999, "network_err_item"},
                 {9, Chest, Spare(22001), "network_err_item"},
                 {1, Ring2, Spare(25001), "accepted"},
                 {1, Ring1, band, "accepted"},
                 {1, Ring2, Spare(25005), "network_err_equip"},
                 {1, Ring1, Spare(25005), "accepted"},
                 {1, Ring2, Spare(25006), "accepted"}};
    for (const auto& [hero, slot, item, reason] : cases)
        EXPECT_EQ(
            ReasonFor(CS_HeroItemEquipPreset{.heroidx = hero, .itemslottype = ToInt(slot), .itemidx = item}),
            reason)
            << EnumText(slot) << " " << item;
}

TEST_F(EquipmentCommands, AnotherWeaponInOnePresetLeavesTheOthersTheirs) {
    ServerDefHeroPreset &first = *player.state.presetlist->at(0), &second = *player.state.presetlist->at(1);
    second.weapon = first.weapon;
    second.neck = first.neck;
    const uint64_t sword = first.weapon;
    for (const auto& [slot, item] :
         {std::pair{GDE_ItemSlotType::Weapon, Spare(20101)}, {GDE_ItemSlotType::Neck, Spare(24001)}})
        EXPECT_EQ(
            ReasonFor(CS_HeroItemEquipPreset{.heroidx = 1, .itemslottype = ToInt(slot), .itemidx = item}),
            "accepted");
    EXPECT_EQ(std::pair(second.weapon, second.neck), std::pair(sword, uint64_t{0}));
}

TEST_F(EquipmentCommands, ATryNeedsAnOwnedRuneWithAChanceAndIsSpentEitherWay) {
    const auto tryOn = [&](uint64_t rune) { return ReasonFor(CS_RuneUpgrade{.idx = rune}); };
    const uint64_t rune = player.state.runelist->front()->runeidx;
    player.state.runeupgrade->maplevel = 1;
    EXPECT_EQ(tryOn(rune), "network_err_limit");
    player.state.runeupgrade->count = 200;
    EXPECT_EQ(tryOn(99999), "network_err_item");
    rules.SetSeed(1);
    int32_t tries = 0;
    while (tryOn(rune) == "accepted") ++tries;
    EXPECT_EQ(player.state.runelist->front()->level, 4);  // three above the floor
    EXPECT_GT(tries, 3);
    EXPECT_EQ(player.state.runeupgrade->count, 200 - tries);
}

}  // namespace
