#include <algorithm>
#include <cstdlib>
#include <regex>
#include <set>

#include "Findings.h"
#include "WindowTour.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "engine/world/ObjectMemory.h"
#include "engine/world/RoutineScheduler.h"
#include "lobby/LobbyMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "ui/windows/MainWindowScene.h"
#include "ui/windows/SubWindowScene.h"
#include "ui/windows/UIMgr.h"

namespace {

using EveryWindow = WindowTour;

template <class Type, class Scenes> void AddThoseWithScene(std::set<std::string>& names) {
    for (const EnumMember& member : TypeOf<Type>().members)
        if (!Scenes::GetSceneName(static_cast<Type>(member.value)).empty()) names.emplace(member.name);
}

TEST_F(EveryWindow, OpensAndClosesWithoutAnErrorOrAKeyOnTheScreen) {
    std::set<std::string> left;
    AddThoseWithScene<WindowType, MainWindowScene>(left);
    AddThoseWithScene<SubWindowType, SubWindowScene>(left);
    for (const char* const withoutClass : {"dictionary", "focusOnBoss", "StoryDialog"})
        left.erase(withoutClass);

    Walk([&](const Stop& stop) {
        Open(stop);
        Play("run 1.5");
        UntilAnswered();
        EXPECT_TRUE(stop.IsOpen());
        EXPECT_EQ(KeysOnScreen(), "");
        Close(stop);
        EXPECT_FALSE(stop.IsOpen());
        EXPECT_EQ(Errors(), "");
        left.erase(stop.Name());
    });
    EXPECT_THAT(left, testing::IsEmpty());
}

// One after each stop of the tour, which so takes more than a month.
TEST_F(EveryWindow, StandsThroughMidnight) {
    Walk([&](const Stop& stop) {
        Open(stop);
        Play("run 0.5");
        UntilAnswered();
        if (LobbyMgr::IsInLobby() || stage()) {
            const DateTime midnight = ServerTime::Instance()->Now().GetDate().AddDays(1);
            rules.SetNow(static_cast<int32_t>(midnight.ToUnixSeconds()));
            account().attendance->attendanceDate = rules.Today();  // its board would cover the next stop
            ServerTime::Instance()->SetServerTime(midnight.ToUnixSeconds() - 1, 0);
            Play("run 5");
            UntilAnswered();
            const bool isFight = stage() && stage()->IsPlaying();  // which nothing disturbs
            EXPECT_TRUE(isFight || GameMgr::Instance()->curDayOfWeek() == midnight.GetDayOfWeek());
        }
        EXPECT_EQ(KeysOnScreen(), "");
        EXPECT_EQ(Errors(), "");
        Close(stop);
    });
}

// Each claim brings the next level, too.
TEST_F(EveryWindow, ShowsWhatIsClaimedAboveItAsIfItHadOpenedAfterwards) {
    Enter();
    BattleDataMgr::Instance()->SetBattleHandle(GameDB::Instance()->FindBattleMap(1), 1);
    Play("open actorInfo\nrun 1\ntap Btn_Status\nrun 1");  // stays unfolded
    const Mailbox::Gift piece{GDE_RewardType::ItemEquip, 20105, 1}, essence{GDE_RewardType::Material, 107, 1},
        ruby{GDE_RewardType::Jewel, 101, 3};
    const std::pair<const char*, Mailbox::Gift> cases[] = {
        {"actorInfo", piece},
        {"Explore", piece},
        {"combatPrepare", piece},
        {"actorInfo\nrun 1\ntap Btn_Tab_Equip", piece},
        {"smithyWindow\nrun 1\ntap SmithyCraftStatusSlot_1\ntap Odds", piece},
        {"smithyWindow\nrun 1\ntap TabJewels\ntap SmithyCraftRecipeSlot_1", ruby},
        {"smithyWindow\nrun 1\ntap TabEnchant\ntap Choose\ntap Abilities/_primarySlot", essence},
        {"smithyWindow\nrun 1\ntap TabEnchant", piece},
        {"smithyWindow\nrun 1\ntap TabSockets", piece},
        {"inventory", piece}};
    for (const auto& [page, gift] : cases) {
        SCOPED_TRACE(page);
        const auto read = [] {  // without the menu and what counts down
            const std::string screen = ScreenReader::Describe();
            return std::regex_replace(screen.substr(0, screen.find("Menu(Clone)")),
                                      std::regex("\\d+(:\\d+)+"), "");
        };
        const auto open = [&] {
            UIMgr::Instance()->CloseAllLobbyWindow();
            Play(FormatText("run 1\nopen {0}\nrun 1", page));
            return read();
        };
        const std::string before = open();
        ClaimLevelAnd(gift);
        const std::string after = read();
        EXPECT_NE(after, before);
        EXPECT_EQ(after, open());
    }
}

// With the variable LONG_RUN set, each window opens 20 times and 100 battles are fought.
struct Growth : WindowTour {
    // Pools fill during the first third of the rounds, and chance moves the counts a little. Whatever each round
    // leaves behind lifts the whole of the last third above it.
    static void ExpectNone(int32_t rounds, const std::function<void()>& round) {
        std::vector<size_t> counts;
        for (int32_t i = 0; i < rounds; ++i) {
            round();
            counts.push_back(ObjectMemory::LiveCount() + RoutineScheduler::WaitingCount());
        }
        EXPECT_LE(*std::min_element(counts.end() - rounds / 3, counts.end()),
                  *std::max_element(counts.begin(), counts.begin() + rounds / 3))
            << testing::PrintToString(counts);
    }

    void FightAndReturn(int32_t map) {
        const Ref<UIMgr> windows = UIMgr::Instance();
        AccountMgr::Instance()->UpdateStamina(account().fatigue = 0);
        if (!isLong) BattleDataMgr::Instance()->nextSeed = 1;  // few rounds, so each must need the same
        Begin(map);
        Until([&] {
            return windows->IsActiveWindow(WindowType::winReward) ||
                   windows->IsActiveWindow(WindowType::lose);
        });
        Play("run 3");
        SelectedBattle().TryGotoLobby(WindowType::none, SubWindowType::none);
        Until([] { return !stage() && LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading; });
        Play("run 5");
        windows->CloseAllLobbyWindow();
        Play("run 1");
        EXPECT_EQ(Errors(), "");
    }

    const bool isLong = std::getenv("LONG_RUN") != nullptr;
};

TEST_F(Growth, WindowsLeaveNothingBehind) {
    Walk([&](const Stop& stop) {
        ExpectNone(isLong ? 20 : 6, [&] {
            Open(stop);
            Play("run 1");
            Close(stop);
        });
    });
}

TEST_F(Growth, BattlesLeaveNothingBehind) {
    showsResults = true;
    rules.AccountOf(Device::GetId()).state.invenequipcount = 1000;
    Enter();
    OpenAllMaps();
    const std::vector<int32_t> maps = isLong ? std::vector{1, 2, 3, 4, 103} : std::vector{1};
    ExpectNone(isLong ? 20 : 6, [&] {
        for (const int32_t map : maps) FightAndReturn(map);
    });
}

}  // namespace
