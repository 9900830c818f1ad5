#pragma once

#include "BattleRun.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "game/Holdings.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/rewards/Rewards.h"
#include "meta/rewards/SubWindow_Reward.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "ui/windows/UIMgr.h"

// Missions, mail and options, on a Monday whose daily missions are 1, 2 and 3.
struct MetaRun : BattleRun {
    static constexpr int32_t day = GameRules::secondsPerDay;

    MetaRun() {
        rules.SetNow(20808 * day + 36000);
        pilot.patience = 20;
    }

    void Menu(const std::string& entry, const std::string& window) {
        Play("tap GlobalMenu\ntap Entries/" + entry + "\nwait window " + window + "\nrun 0.5");
        UntilAnswered();
    }
    static size_t CountShown(const std::string& path) { return ScreenReader::FindObjects(path).size(); }
    static bool HasNotice(NoticeType type) { return NoticeMgr::Instance()->isCompleteMissionType(type); }

    // Closes the reward window, and answers what it showed: "Gold 500, FreeGem 5".
    std::string TakeRewards() {
        Play("wait window SubWindow_Reward\nrun 1.2");
        const auto window =
            RefCast<SubWindow_Reward>(UIMgr::Instance()->GetSubWindowUI(SubWindowType::reward));
        std::string text;
        for (const RewardInfo& reward : window->GetRewards()->_rewards)
            text +=
                FormatText("{0}{1} {2}", text.empty() ? "" : ", ", EnumText(reward._rewardType), reward._num);
        Play("tap _confirmButton\nrun 0.5");
        return text;
    }

    static std::vector<int32_t> Amounts() {
        const auto held = [](GDE_PriceType type) { return CurrencyMgr::Instance()->GetCurrency(type); };
        return {held(GDE_PriceType::Gold), held(GDE_PriceType::Gem), held(GDE_PriceType::MissionToken),
                AccountMgr::Instance()->accountExp()};
    }
    void ExpectTheSameAfterAnotherStart() {
        const std::vector<int32_t> before = Amounts();
        ComeBack();
        EXPECT_EQ(Amounts(), before);
    }
};
