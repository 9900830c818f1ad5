/*
 * Checks how the order in which units fire their skills is edited, stored and obeyed. Panels put
 * together by hand turn taps on slots into numbers, and the numbers land in singletons, MacroMgr
 * for the running battle and MacroDefenseSkillMgr for the defence teams. Results are therefore
 * read both from what a panel shows and from what a manager holds. A defence panel shows what is
 * already stored, so its orders are loaded and its team is chosen before it is built.
 */
#include "Rigging.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/states/macros/MacroActorInfo.h"
#include "battle/states/macros/MacroActorSkillSlot.h"
#include "battle/states/macros/MacroDefenseSkillMgr.h"
#include "battle/states/macros/MacroMgr.h"
#include "engine/ui/Text.h"
#include "engine/world/SceneObject.h"

namespace {

using Kind = BattleTeamType;
using Order = MacroDefenseSkillMgr::Order;

struct MacroTest : RiggedField {
    // The hint and the five slots, each with a number text of its own, must be in place before
    // Init, because Init and the taps work on them.
    template <class Panel> static Ref<Panel> NewPanel() {
        const Ref<Panel> panel = SceneObject::Create("Panel")->AddComponent<Panel>();
        panel->_SkillSelect = SceneObject::Create("Hint");
        for (int32_t i = 0; i < 5; ++i) {
            const auto slot = SceneObject::Create("Slot")->AddComponent<MacroActorSkillSlot>();
            slot->NumberText = SceneObject::Create("Number")->AddComponent<Text>();
            panel->_skill_slot.push_back(slot);
        }
        return panel;
    }
    // "-" for a hidden slot, "." for a hero without a number.
    static std::string Shown(const Ref<MacroActorInfo>& panel) {
        std::string shown;
        for (const Ref<MacroActorSkillSlot>& slot : panel->_skill_slot) {
            const std::string& number = slot->NumberText->GetText();
            // Whether the slot is hidden is asked first, so the text of a hidden slot does not
            // matter. Two hidden slots, number 1, a hero without a number and number 2 give
            // "--1.2".
            shown += !slot->GetObject()->IsActive() ? "-" : number.empty() ? "." : number;
        }
        return shown;
    }

    MacroDefenseSkillMgr& orders = *MacroDefenseSkillMgr::Instance();
};

TEST_F(MacroTest, TappingNumbersTheHeroesAndTheNextPanelRemembersIt) {
    const ActorRefs heroes{AddHero(1, {0, 0, 0}), AddHero(2, {2, 0, 0}), AddHero(3, {4, 0, 0})};
    const auto panel = NewPanel<MacroActorInfo_Play>();
    panel->Init(heroes);
    panel->SetMacro(true);
    EXPECT_EQ(Shown(panel), "--...");
    EXPECT_TRUE(panel->_SkillSelect->IsActive());
    EXPECT_FALSE(MacroMgr::Instance()->IsMacro) << "nobody has a number";

    for (const int32_t position : {2, 3, 4}) panel->OnClick_MacroTeam(panel->GetSkillSlot(position));
    EXPECT_EQ(Shown(panel), "--123");
    // A second tap takes the number away and closes the gap: the hero in slot 4 moves up from 3 to
    // 2.
    panel->OnClick_MacroTeam(panel->GetSkillSlot(3));
    EXPECT_EQ(Shown(panel), "--1.2");
    EXPECT_FALSE(panel->_SkillSelect->IsActive());

    const auto next = NewPanel<MacroActorInfo_Play>();
    next->Init(heroes);
    EXPECT_EQ(Shown(next), "--1.2");
    // The list holds slot positions in firing order, not hero ids: slots 2 and 4 carry the numbers
    // 1 and 2.
    EXPECT_THAT(MacroMgr::Instance()->GetMacroActorList(), testing::ElementsAre(2, 4));

    next->GetObject()->SetActive(false);
    // The event is raised on the first hero, but the reservation is looked for on the third.
    // Nothing here clears a reservation, so the call that is expected to make one has to come
    // last.
    const auto reserves = [&](AutoBattleType mode, float energy) {
        BattleDataMgr::Instance()->control->curAutoBattleType = mode;
        stage->SetPlayer_Energy(energy);
        heroes[0]->eventHandle().OnChangedCanuseActiveSkill(true);
        return heroes[2]->actorSkill().GetReserveSkill() != nullptr;
    };
    const auto cost = static_cast<float>(GameDB::ActiveSkillEnergyCost);
    EXPECT_FALSE(reserves(AutoBattleType::Normal, cost));
    EXPECT_FALSE(reserves(AutoBattleType::Auto, cost - 1));
    EXPECT_TRUE(reserves(AutoBattleType::Auto, cost));
    EXPECT_FALSE(heroes[0]->actorSkill().GetReserveSkill());
}

TEST_F(MacroTest, DefenceOrdersAreLoadedEachIntoItsPlace) {
    const auto stored = [&](Kind kind) {
        orders.TrySendMacroRegister(kind);
        return orders.LoadMacroTeamSerialList(kind);
    };
    // Blocks arrive out of order and with wrong lengths. A team arena order has three blocks of
    // five: {11, 12} is filled up with zeros, the sixth entry 26 is dropped, and the block with
    // index 3 leaves no trace. The single arena keeps four entries, so its 5 is dropped too.
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {31}, true, 2);
    orders.LoadTeamMacroSetting(Kind::SingleArenaDefense, {1, 2, 3, 4, 5}, true, 0);
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {11, 12}, false, 0);
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {21, 22, 23, 24, 25, 26}, false, 1);
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {99}, true, 3);
    EXPECT_THAT(orders.IsTeamAreanUseMacro, testing::ElementsAre(false, false, true));
    EXPECT_EQ(stored(Kind::GuildSiegeDefense), Order());
    EXPECT_EQ(stored(Kind::SingleArenaDefense), Order({1, 2, 3, 4}));
    orders.TryMacroActorUnRegister(2);
    EXPECT_EQ(stored(Kind::SingleArenaDefense), Order({1, 3, 4, 0}));

    EXPECT_EQ(stored(orders.BattleTeamType = Kind::TeamArenaDefense),
              Order({11, 12, 0, 0, 0, 21, 22, 23, 24, 25, 31, 0, 0, 0, 0}));
    // Only the block of the removed unit closes up: 21, 22, 23, 24, 25 becomes 21, 23, 24, 25, 0,
    // while 31 keeps its place. The swap with 15, one past the last index 14, changes nothing.
    orders.TryMacroActorUnRegister(22);
    orders.LoadSwapMacroDefenseTeam(Kind::TeamArenaDefense, 0, 15);
    EXPECT_EQ(stored(Kind::TeamArenaDefense), Order({11, 12, 0, 0, 0, 21, 23, 24, 25, 0, 31, 0, 0, 0, 0}));
    // The comparison goes block by block. 12 is removed from the first block, 23 and 24 from the
    // second. 21 stays, because the given list has it in the first block and the stored order in
    // the second.
    EXPECT_EQ(orders.FindArenaComparerRemove(true, {12, 21, 0, 0, 0, 23, 24}), Order({11, 21, 25, 31}));

    orders.TeamBattleIndex = 1;
    EXPECT_FALSE(orders.IsEnemyTeamOnAuto()) << "no flag has come";
}

TEST_F(MacroTest, TheDefencePanelEditsTheBlockOfItsTeam) {
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {7}, true, 0);
    orders.LoadTeamMacroSetting(Kind::TeamArenaDefense, {3, 1}, true, 2);
    orders.BattleTeamType = Kind::TeamArenaDefense;
    orders.TeamArenaDefenseIndex = 2;
    const auto panel = NewPanel<MacroActorInfo_Defense>();
    const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(1010);
    panel->Init(std::vector<MacroSlot>{{row, 1}, {row, 2}, {row, 3}});
    EXPECT_EQ(Shown(panel), "--1.2");

    // The last unit given to Init sits in the first visible slot, so slots 2, 3 and 4 hold the
    // serials 3, 2 and 1. Tapping slot 3 makes the order 3, 1, 2; tapping slot 2 then leaves 1, 2.
    // With team index 2 that is written from place 10 on, and the 7 of the first team is
    // untouched.
    panel->OnClick_MacroTeam(panel->GetSkillSlot(3));
    panel->OnClick_MacroTeam(panel->GetSkillSlot(2));
    EXPECT_EQ(Shown(panel), "--.21");
    EXPECT_EQ(orders.FindTeamMacroList(Kind::TeamArenaDefense),
              Order({7, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 2, 0, 0, 0}));
    EXPECT_FALSE(panel->_SkillSelect->IsActive());
    for (const int32_t position : {3, 4}) panel->OnClick_MacroTeam(panel->GetSkillSlot(position));
    EXPECT_TRUE(panel->_SkillSelect->IsActive());
}

TEST_F(MacroTest, OpponentsAreNumberedByTheirOrder) {
    const ActorRefs enemies{AddDummy({0, 0, 0}), AddDummy({2, 0, 0}), AddDummy({4, 0, 0})};
    enemies[0]->actorServerSerial = 5;
    enemies[1]->actorServerSerial = 6;
    // Serial 5 stands at places 1 and 3, and the later place counts. The closing 0 gives no number
    // to the third enemy, which was assigned no serial here.
    orders._enemyUlongs = {5, 6, 5, 0};
    orders.LoadEnemyTeamSetting(stage);
    EXPECT_EQ(enemies[0]->GetMacroIndex(), 3);
    EXPECT_EQ(enemies[1]->GetMacroIndex(), 2);
    EXPECT_EQ(enemies[2]->GetMacroIndex(), 0);
}

}  // namespace
