#include <gtest/gtest.h>

#include "data/GameDB.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Log.h"
#include "net/ServerTime.h"
#include "net/TimerItem.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/account/Helper_Account.h"
#include "net/account/Helper_Currency.h"
#include "net/packets/ServerRecords.h"
#include "support/SampleWorld.h"

namespace {

// Notes what it is told, one line a call.
struct Notebook : SharedSelf<Notebook> {
    std::vector<std::string> lines;
    template <class... Args> void Note(Args... values) {
        std::string line;
        ((line += (line.empty() ? "" : " ") + Text(values)), ...);
        lines.push_back(line);
    }
    template <class T> static std::string Text(const T& value) {
        if constexpr (std::is_enum_v<T>)
            return EnumText(value);
        else
            return std::to_string(value);
    }
    std::vector<std::string> Take() { return std::exchange(lines, {}); }
};
using Lines = std::vector<std::string>;

struct AccountTest : ::testing::Test {
    TestWorld world;
    SampleWorld sample;
    Shared<AccountMgr> account = AccountMgr::Instance();
    Shared<Notebook> notes = MakeShared<Notebook>();
};

}  // namespace

TEST_F(AccountTest, DaysAndWeeksEndByTheServerClock) {
    const Ref<ServerTime> clock = ServerTime::Instance();
    const struct {
        DateTime now;
        float more;  // seconds on top
        int32_t toNextDay, toNextMonday;
    } moments[] = {
        {{2026, 1, 6, 23, 59, 30}, 0.5f, 29, 5 * 86400 + 30},
        {{2026, 1, 6}, 0, 86400, 6 * 86400 + 1},
        {{2026, 1, 4, 23}, 0, 3600, 3601},                            // a Sunday
        {{2026, 1, 5, 10}, 0, 14 * 3600, 6 * 86400 + 14 * 3600 + 1},  // a Monday
    };
    for (const auto& moment : moments) {
        clock->SetServerTime(moment.now.ToUnixSeconds(), 1);
        Clock::Advance(Clock::TicksOf(moment.more));
        EXPECT_EQ(clock->GetRemainedSecondToNextDay(), moment.toNextDay);
        EXPECT_NEAR(clock->GetRemainedSecToNextMonday(), moment.toNextMonday, moment.more == 0 ? 0 : 6);
    }
    // Setting the device's clock changes nothing.
    const int32_t before = clock->GetCurrTime();
    Clock::SetDevice(DateTime(2001, 1, 1).GetTicks());
    EXPECT_EQ(clock->GetCurrTime(), before);
    // A night with the lid closed counts, and yet no wait runs out in it.
    const float awake = Time::RealSinceStart();
    Clock::Sleep(Clock::TicksOf(30000));
    EXPECT_EQ(clock->GetCurrTime(), before + 30000);
    Testing::RunFrame();
    EXPECT_NEAR(Time::RealSinceStart() - awake, Testing::frameSeconds, 0.001f);
}

TEST_F(AccountTest, CraftsAndExpeditionsEndOnTime) {
    const Ref<ServerTime> clock = ServerTime::Instance();
    clock->SetServerTime(1000, 1);
    clock->StartTimer();
    const auto explores = MakeShared<std::vector<Shared<ServerDefExplore>>>();
    for (const auto& [id, end] : {std::pair{7, 1005}, {3, 1002}, {5, 1003}}) {
        explores->push_back(MakeShared<ServerDefExplore>());
        explores->back()->id = id;
        explores->back()->finishtime = end;
    }
    account->SetMaxExploreSlot(3);
    account->LoadExploretList(explores);
    const auto craft = MakeShared<ServerDefItemCraft>();
    craft->slot = 1;
    craft->finishtime = 1004;
    account->UpdateItemCraft(craft);
    EXPECT_EQ(account->curExploreSlot(), 3);

    Testing::RunSeconds(3.5f);
    EXPECT_EQ(account->GetComplteExplore()->id, 3);
    EXPECT_TRUE(account->IsCompleteExplore(5));
    EXPECT_FALSE(account->IsCompleteExplore(7));
    EXPECT_NE(account->GetItemCraft(1)->finishtime, 0);
    account->DeleteIExplore(3);
    account->DeleteIExplore(7);
    Testing::RunSeconds(3);
    EXPECT_EQ(account->GetComplteExplore()->id, 5);
    EXPECT_EQ(account->GetItemCraft(1)->finishtime, 0);

    account->SetCurExploreSlot(4);  // more than there are, and all are taken
    EXPECT_EQ(account->curExploreSlot(), 3);
    account->LoadExploretList(nullptr);
    account->LoadItemCraftList(nullptr);
    EXPECT_EQ(account->curExploreSlot(), 0);
    EXPECT_FALSE(account->GetItemCraft(1));
}

// A timer's end may take others off the list or fail; all the others end all the same.
TEST_F(AccountTest, TimersDoNotDisturbEachOther) {
    const Ref<ServerTime> clock = ServerTime::Instance();
    clock->SetServerTime(1000, 1);
    clock->StartTimer();
    const auto end = [&](int32_t id, const auto& action) {
        clock->AddTimerItem(TimerType::Explore, id, 1001,
                            Bind(notes, [this, action](Shared<TimerItem> timer) {
                                notes->Note(timer->_id);
                                action();
                            }));
    };
    end(1, [] {});
    end(2, [] {});
    end(3, [] { throw std::runtime_error("broken"); });
    end(4, [&] { clock->RemoveTimerItem(TimerType::Explore, 2); });
    end(1, [] {});  // in place of the first
    Testing::RunSeconds(5);
    EXPECT_EQ(notes->Take(), (Lines{"1", "4", "3"}));
}

TEST_F(AccountTest, LevelsFollowTheExperience) {
    AccountMgr::eventChangedAccountExp.Add(Bind<&Notebook::Note<int32_t, int32_t>>(notes));
    const auto listenToLevels = Bind(notes, [this](int32_t before, int32_t now) {
        notes->lines.push_back("level " + std::to_string(before) + " " + std::to_string(now));
    });
    AccountMgr::eventChangedAccountLevel.Add(listenToLevels);

    account->SetAccountExp(120);  // the first value is no gain
    EXPECT_EQ(notes->Take(), (Lines{"level 0 2", "120 120"}));
    EXPECT_EQ(account->beforeAccountLevel, 2);
    account->AddDelayExp(10);
    account->AddDelayExp(130);
    account->ProcessDealyedExp();
    EXPECT_EQ(notes->Take(), (Lines{"120 130", "level 2 3", "130 260"}));
    EXPECT_EQ(account->beforeAccountLevel, 2);
    account->SetAccountExp(260);  // what was gained has been shown
    EXPECT_EQ(notes->Take(), Lines{});
    EXPECT_EQ(account->beforeAccountLevel, 3);
    account->SetAccountExp(2'000'000'000);
    EXPECT_TRUE(account->IsMaxLevel());
    EXPECT_EQ(account->accountMaxExp, Helper_Account::GetLevelMaxExp());
}

TEST_F(AccountTest, TellsWhenStaminaAndTicketsComeBack) {
    GameDB::Instance();  // a point every 6 minutes, a ticket every 4 hours
    ServerTime::Instance()->SetServerTime(10000, 1);
    for (const auto& [last, stamina, ticket] :
         {std::tuple{0, 0, 0}, {9900, 260, 14300}, {10001, 360, 14400}, {5000, 0, 9400}}) {
        account->SetStamina(last, 50);
        account->SetDailyTicket(last, 1);
        EXPECT_EQ(account->GetRemainStaminaRefrechSecond(), stamina);
        EXPECT_EQ(account->GetRemainDailyTicketRefreshSecond(), ticket);
    }
}

TEST_F(AccountTest, CurrenciesAreAnnounced) {
    const Shared<CurrencyMgr> money = CurrencyMgr::Instance();
    CurrencyMgr::eventChangedCurrency.Add(Bind<&Notebook::Note<GDE_PriceType, int32_t>>(notes));
    const auto list = MakeShared<std::vector<Shared<ServerDefCurrency>>>();
    for (const auto& [type, value] : {std::pair{GDE_PriceType::Gem, 100},
                                      {GDE_PriceType::PaidGem, 50},
                                      {GDE_PriceType::Gold, 100},
                                      {GDE_PriceType(99), 1}}) {
        list->push_back(MakeShared<ServerDefCurrency>());
        list->back()->priceType = ToInt(type);
        list->back()->priceValue = value;
    }
    money->LoadCurrency(list);
    EXPECT_EQ(money->GetCurrency(GDE_PriceType::Gem), 150);
    EXPECT_EQ(money->GetCurrency(GDE_PriceType::PaidGem), 0);
    EXPECT_EQ(notes->Take(), Lines{});

    money->Increase(GDE_PriceType::Gold, -30);
    money->Decrease(GDE_PriceType::Gem, 160);
    money->SetFinalCurrency(GDE_PriceType::MissionToken, 0);
    money->Decrease(GDE_PriceType::Gold, -5);  // is no way to lose everything
    money->Increase(GDE_PriceType::None, 5);
    EXPECT_EQ(notes->Take(), (Lines{"Gold 70", "Gem -10", "MissionToken 0"}));
    EXPECT_TRUE(money->HasCurrency(GDE_PriceType::Gold, 70));
    EXPECT_FALSE(money->HasCurrency(GDE_PriceType::None, 1));
}

TEST(CurrencyTextTest, PricesLookLikeAtHome) {
    const std::tuple<const char*, double, const char*> prices[] = {{"EUR", 4.99, "4,99 €"},
                                                                   {"USD", 1234.5, "$ 1,234.50"},
                                                                   {"KRW", 12000, "₩ 12,000"},
                                                                   {"PLN", 10, "PLN 10.00"},
                                                                   {"JPY", 0, "¥"},
                                                                   {"", 1, " 1.00"}};
    for (const auto& [code, amount, text] : prices)
        EXPECT_EQ(Helper_Currency::GetFormattedCurrencyString(code, amount), text);
}

TEST_F(AccountTest, ContentsOpenOnce) {
    const Shared<ContentsUnlockChecker> contents = ContentsUnlockChecker::Instance();
    GDE_ContentsType type{};
    EXPECT_FALSE(contents->IsContentUnlock(GDE_ContentsType::Tower));
    EXPECT_TRUE(contents->TryContentUnlock(8, type));
    EXPECT_EQ(type, GDE_ContentsType::Tower);
    EXPECT_TRUE(contents->IsContentUnlock(GDE_ContentsType::Tower));
    EXPECT_FALSE(contents->TryContentUnlock(8, type));
    EXPECT_FALSE(contents->TryContentUnlock(999, type));
    EXPECT_EQ(type, GDE_ContentsType::None);
    contents->Initialize();
    EXPECT_FALSE(contents->IsContentUnlock(GDE_ContentsType::Tower));
}
