#include "ItemWorld.h"
#include "Look.h"
#include "data/GameDB.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/account/AccountMgr.h"
#include "net/requests/RewardSteps.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum SubWindowType;
using Kind = GDE_RewardType;

struct RewardWindowTest : ItemWorld {
    std::string Show(const Shared<Rewards>& set) {
        ShowRewards(set);
        pilot.Run("run 4");
        return Read(windows->GetSubWindowUI(reward));
    }
    static Shared<Rewards> Gold(RewardPopupType type, int32_t usedItem = 0, int32_t times = 2) {
        const Shared<Rewards> set = Rewards::GetRewards(type, usedItem);
        while (times-- > 0) set->AddRewardInfo(Kind::Gold, 7);
        return set;
    }

    Ref<UIMgr> windows = UIMgr::Instance();
    Shared<AutoPopupMgr> popups = AutoPopupMgr::Instance();
    Shared<AccountMgr> account = AccountMgr::Instance();
};

TEST_F(RewardWindowTest, ShowsSixKindsAndIsLeftOnlyAfterTheReveal) {
    const ServerDefReward records[] = {
        {.type = ToInt(Kind::Gold), .value = 1200},
        {.type = ToInt(Kind::FreeGem), .value = 20},
        {.type = ToInt(Kind::ItemEquip), .itemidx = 9001, .itemid = 20104, .level = 12},
        {.type = ToInt(Kind::Rune), .itemidx = 9002, .itemid = 1011, .level = 3},
        {.type = ToInt(Kind::Jewel), .param = 2, .itemidx = 9003, .itemid = 203},
        {.type = ToInt(Kind::Material), .param = 5, .itemidx = 9004, .itemid = 107}};
    const auto list = MakeShared<std::vector<Shared<ServerDefReward>>>();
    for (const ServerDefReward& record : records) list->push_back(MakeShared<ServerDefReward>(record));
    const Shared<Rewards> set = TakeRewards(list);
    set->UnlockContent = GDE_ContentsType::Tower;
    ShowRewards(set);
    pilot.Run(R"(
        run 0.5
        back
        run 0.6
        see text 1200
        see text "New: Tower"
    )");
    Look("reward");
    EXPECT_FALSE(popups->ExistAutoPopupData(teamLevelUP));
    pilot.Run("back\nrun 0.1\nsee no window SubWindow_Reward");
}

TEST_F(RewardWindowTest, TellsItsOccasion) {
    const auto closed = [&](const std::string& shown) {
        windows->CloseRemoveSubWindow(reward);
        return shown;
    };
    EXPECT_EQ(closed(Show(nullptr)), "Mission complete|Here is your reward.|Confirm");
    EXPECT_EQ(closed(Show(Gold(RewardPopupType::Mail, 0, 1))), "Mail|This was in your mail.|7|Gold|Confirm");
    EXPECT_EQ(closed(Show(Gold(RewardPopupType::Disassamble))),
              "Taken apart|This is what you got from it.|7|7|Confirm");
    EXPECT_THAT(closed(Show(Gold(RewardPopupType::PackageMaterial, 201))), ::testing::HasSubstr("|From "));

    const Shared<Rewards> expedition = Gold(RewardPopupType::Explore, 0, 9);
    expedition->BigSucces = true;
    account->selectExplore = (*GameDB::Instance()->DB_ExploreMgr.DataList.begin()).first;
    GameDB::ExploreBigWinRatioRewardCount = 1.3f;
    EXPECT_THAT(Show(expedition), ::testing::MatchesRegex("Great success.*\\|\\+30%\\|Close\\|Send again"));
    Look("reward-expedition");
}

TEST_F(RewardWindowTest, AFullStackGainsNothing) {
    const ServerDefReward full{.type = ToInt(Kind::Material), .param = 32767, .itemidx = 9004, .itemid = 101};
    const auto twice = MakeShared<std::vector<Shared<ServerDefReward>>>();
    for (int32_t time = 0; time < 2; ++time) twice->push_back(MakeShared<ServerDefReward>(full));
    EXPECT_THAT(Show(TakeRewards(twice)), ::testing::HasSubstr("|32767|0|"));
}

// Claiming several missions at once brings their experience one after the other.
TEST_F(RewardWindowTest, ALevelInTheMiddleOfTheExperienceIsToldWithAllItsPoints) {
    account->SetAccountExp(0);
    account->_latestBeforeUILevel = account->accountLevel;
    for (const int32_t exp : {100, 150, 1}) account->AddDelayExp(exp);
    popups->AddAutoPopup(gamequit);
    Show(Gold(RewardPopupType::Default));
    pilot.Run("tap Confirm");
    popups->OpenAutoPopupList();
    pilot.Run(R"(
        run 1
        back
        tap 640 100
        run 1.2
    )");
    EXPECT_EQ(Read(windows->GetSubWindowUI(teamLevelUP)),
              "Team level up|3|+4 talent points|Touch the screen to continue");
    Look("level-up");
    pilot.Run("tap 640 100\nrun 0.1\nsee no window SubWindow_TeamLevelUP");

    popups->ClearAutoPopupList(false);
    Show(Gold(RewardPopupType::Default));
    EXPECT_FALSE(popups->HasAutoPopupList(false));
}

TEST_F(RewardWindowTest, PopupsThatCannotOpenLeaveTheQueue) {
    for (const SubWindowType type : {attendance, gamequit, firstClear, teamLevelUP, teamLevelUP, reward})
        popups->AddAutoPopup(type);
    popups->OpenAutoPopupList();
    pilot.Run("wait window SubWindow_TeamLevelUP\nsee no window SubWindow_Reward");
    popups->RemoveAutoPopup(SectorResult, true);
    popups->RemoveAutoPopup(teamLevelUP, true);
    pilot.Run("wait window SubWindow_Reward");
    popups->RemoveAutoPopup(reward, true);
    EXPECT_FALSE(popups->HasAutoPopupList(true));
    popups->ClearAutoPopupList(true);
    EXPECT_TRUE(popups->ExistAutoPopupData(attendance));  // it waits for the lobby
}

}  // namespace
