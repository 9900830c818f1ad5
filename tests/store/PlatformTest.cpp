#include "core/storage/Push.h"
#include "core/util/Helper_Device.h"
#include "engine/platform/Device.h"
#include "engine/platform/Http.h"
#include "net/ServerTime.h"
#include "store/platform/InappDescriptionData.h"
#include "store/platform/LocalPush.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/QWLogger.h"
#include "support/GameOnline.h"

namespace {

using DataStorage::Push;

struct Platform : testing::Test, GameOnline {
    Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
};

TEST_F(Platform, PricesAreTheStoresOrElseTheDollarPrice) {
    platform->AddPlatformProduct(
        MakeShared<InappDescriptionData>("won", "1,200 won", "", "", "KRW", "1200000000"));
    platform->AddPlatformProduct(
        MakeShared<InappDescriptionData>("dollar", "US$4.99", "", "", "USD", "4990000"));
    EXPECT_EQ(platform->GetAmount("WON", "1.99"), "1,200 won");
    EXPECT_EQ(platform->GetAmount("Dollar", "1.99"), "$ 4.99");
    EXPECT_EQ(platform->GetAmount("other", "1.99"), "$ 1.99");
    EXPECT_EQ(platform->GetAmount("other", ""), "notfound");
}

TEST_F(Platform, TheRestoreWaitsForTheConnectionAndAPurchaseForGemsLeavesItAlone) {
    Device::Get().arguments = host.ServiceSettings();
    rules.store.Purchase(Device::GetId(), "gem_100");  // as earlier versions of the game did
    platform->SetCurState(PlatformState::GameServerLogin_End);
    const auto untilQuiet = [&] {
        while (HttpExchange::IsAnyUnderWay()) Testing::RunFrame(0);
    };
    platform->InitInAppProducts();
    EXPECT_FALSE(platform->Call_InappRestore());
    untilQuiet();

    network->SendBuyProduct("11", "for gems", "", "", 0);
    EXPECT_TRUE(platform->Call_InappRestore());
    RunUntil([&] { return network->m_RequestQueue.size() == 1; });
    EXPECT_EQ(platform->curState(), PlatformState::InappFinish_Try);
    EXPECT_FALSE(platform->Call_InappPurchase(2, "gem_500", {}, 1));
    RunUntilAnswered();
    untilQuiet();
    EXPECT_TRUE(platform->IsReadyState());
    EXPECT_EQ(player.state.diamond, 1000 - 20 + 100);
    EXPECT_EQ(rules.store.Unconsumed(Helper_Device::GetServiceId()).size(), 0);
}

TEST_F(Platform, TwoPurchasesAreTwoWhateverTheClockSays) {
    for (int i = 0; i < 2; ++i) {
        ServerTime::Instance()->SetServerTime(1000, 0);
        network->SendBuyProduct("11", platform->GetUniqueKeyForInapp(), "", "", 0);
        RunUntilAnswered();
    }
    EXPECT_EQ(player.state.diamond, 1000 - 2 * 20);
}

TEST_F(Platform, NoNotificationIsRegisteredForTheQuietHours) {
    ServerTime::Instance()->SetServerTime(DateTime(2027, 1, 1, 12).ToUnixSeconds(), 0);
    EXPECT_FALSE(platform->IsValidPushTime(0));  // all are off at first
    Push::SaveAllPushAlram(true);
    const struct {
        int32_t start, end, minutesFromNoon;
        bool isValid;
    } cases[] = {{22, 7, 599, true},        {22, 7, 600, false}, {22, 7, 900, false},  {22, 7, 1140, false},
                 {22, 7, 1141, true},       {1, 5, 750, true},   {22, 25, 750, false}, {1, 5, 780, false},
                 {1, 5, 780 + 1440, false}, {11, 13, 0, true}};
    for (const auto& [start, end, minutes, isValid] : cases) {
        Push::SaveStartTimeAlarm(start * Push::ticksPerHour);
        Push::SaveEndTimeAlarm(end * Push::ticksPerHour);
        EXPECT_EQ(platform->IsValidPushTime(minutes * 60), isValid) << start << " " << minutes;
    }
    for (const int64_t after : {7200, 60})
        platform->Call_LocalPushRegister(
            {after, LocalPush::PushStateType::Bar, PushType::singleStamina, "", "", "", "app"});
    EXPECT_EQ(Push::LoadPushTimer(10001), 7200);
    platform->Call_LocalPushUnregister(10001, PushType::none);
    EXPECT_EQ(Push::LoadPushTimer(10001), 0);
}

TEST_F(Platform, PushOptionsThatWereSetAreAnnouncedAndLoadedOnesAreNot) {
    std::vector<bool> heard;
    PlatformSDKMgr::eventChangedPushOption.Add(
        Bind(platform, [&] { heard.push_back(platform->pushOption->useNight); }));
    platform->pushOption->Set(false, true, true, true, true, true, false);
    EXPECT_FALSE(platform->pushOption->usePush);
    platform->Call_SetPushDescription(true);
    platform->pushOption->Set(true, true, true, true, true, true, true);
    platform->Call_LoadPushDescription();
    platform->pushOption->Set(true, true, true, true, true, true, false);
    EXPECT_EQ(heard, std::vector{true});
}

TEST_F(Platform, OnlyPurchasesAreReportedBeforeTheSocialNetworkIsReady) {
    const Shared<QWLogger> logger = QWLogger::Instance();
    const auto linesOfEvents = [&] {
        const LogRecorder log;
        for (const int32_t step : {0, 1, 2}) logger->SendCustomTutorialEvent(7, step, "Touch");
        logger->Battle(3, 2, 2, 0);
        logger->SendPurchased("PaidGem", "2", 4.99f, 1);
        platform->CustomLog("odd", 1, {"a", "b", "c"});
        std::string lines;
        for (const LogRecorder::Line& line : log.lines) lines += line.text + "\n";
        return lines;
    };
    EXPECT_EQ(linesOfEvents(), "[Attribution] af_purchase product_id='2'\n");
    platform->Call_InitializePlatformSDK();
    EXPECT_EQ(
        linesOfEvents(),
        "[AppEvent] fb_mobile_tutorial_completion 7 fb_success='1' fb_content_id='7'\n"
        "[AppEvent] PlayMap 0 fb_content_type='3' fb_description='finishMap:FinishMap, finishType:Lose'\n"
        "[Attribution] af_purchase product_id='2'\n"
        "[AppEvent] odd 1\n");
}

}  // namespace
