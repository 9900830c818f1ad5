#include "BattleRun.h"
#include "core/loading/LoadScene.h"
#include "engine/Time.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/CurrencyMgr.h"
#include "ui/windows/UIControl_BattleResultWindow.h"

namespace {

using Trouble = GameHost::Trouble;

struct TroubleTest : BattleRun {
    TroubleTest() { showsResults = true; }

    void Fall() {
        Kill(ActorType::Player);
        Play("wait window CombatLoseWindow\nrun 1");
    }
    void ExpectGems(int32_t gems) {
        EXPECT_EQ(account().diamond, gems);
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem), gems);
    }
};

}  // namespace

// "Revive" costs 30 gems, whatever happens to its request.
TEST_F(TroubleTest, APayingRequestIsPaidOnceAndThePlayerCanGoOn) {
    const Trouble lost{.kind = Trouble::CutsOff, .isCarriedOut = true};
    const struct {
        const char* what;
        std::vector<Trouble> troubles;
        const char* then;  // what the player sees and does
    } cases[] = {
        {"cut off", {lost}, ""},
        {"refused",
         {GameHost::Refusal(3, "network_err_server")},
         "wait text \"went wrong\"\ntap OK\ntap _btnOk"},
        {"500",
         {GameHost::Refusal(500, "network_err_server")},
         "wait text \"went wrong\"\ntap OK\ntap _btnOk"},
        {"a refusal that does not fit",
         {{Trouble::Says, R"({"packet_status":3,"packet_reason":"network_err_server","value":"x"})"}},
         "wait text \"went wrong\"\ntap OK\ntap _btnOk"},
        {"the connection is gone", std::vector(5, lost), "wait text \"connection failed\"\ntap Confirm"},
        {"silent", {{.kind = Trouble::IsSilent, .isCarriedOut = true}}, ""},
    };
    Enter();
    for (const auto& each : cases) {
        SCOPED_TRACE(each.what);
        const int32_t gems = account().diamond;
        Begin(1);
        Fall();
        for (const Trouble& trouble : each.troubles) host->Order(trouble);
        Play("tap _btnOk");
        if (each.troubles[0].kind == Trouble::IsSilent) {
            while (!host->IsHolding()) Testing::RunFrame(0);
            Scenes::FindComponent<UIControl_BattleResultWindow>()->TryFinishBattleAsLose();
            Testing::RunFrame(QWNetworkMgr::requestTimeout() / 1000.0f);
            Testing::RunFrame(1);
            host->LetGo();
        }
        Play(each.then);
        handle().TryContinueBattle();  // another tap, before the reply or after it
        UntilAnswered();
        Play("wait no window CombatLoseWindow\nrun 3");
        EXPECT_TRUE(stage()->IsPlaying());
        ExpectGems(gems - 30);
        Fall();
        Play("tap GiveUp");
        UntilMapIsOver();
        Errors();
        ComeBack();
    }

    const int32_t gems = account().diamond;
    Begin(1);
    Fall();
    host->Order({.kind = Trouble::Says, .text = R"({"value":"x"})", .isCarriedOut = true});
    Play("tap _btnOk\nwait text \"could not be used\"");
    handle().TryContinueBattle();
    EXPECT_THAT(Errors(), testing::HasSubstr("does not fit"));
    Play("tap OK\nwait scene scRestart");
    EnterAgain();
    EXPECT_FALSE(QWNetworkMgr::IsWaitingRecv());
    ExpectGems(gems - 30);
}

TEST_F(TroubleTest, AStartOrFinishWhoseReplyCannotBeUsedLeadsToANewLogin) {
    const auto answerWith = [&](const char* text) {
        host->Order({.kind = Trouble::Says, .text = text, .isCarriedOut = true});
    };
    const auto restart = [&](const char* key) {
        Play("wait text \"could not be used\" 30\nrun 1\nsee no window RewardWindow");
        EXPECT_NE(Errors(), "");
        Play(std::string(key) + "\nwait scene scRestart");
        EnterAgain();
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
        Errors();
    };
    Enter();
    for (const char* reply :
         {R"({"reward_gold":"x"})", R"({"rewardlist":7})", R"({"isfinishmap":1,"rewardlist":[null]})"}) {
        SCOPED_TRACE(reply);
        Begin(311);
        answerWith(reply);
        Until([] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return QWNetworkMgr::IsWaitingRecv();
        });
        restart("tap OK");
        EXPECT_FALSE(account().currentbattle);
    }

    answerWith(R"({"mapID":"x"})");
    Play(R"(
        open adventure
        run 1
        tap Chapter1
        tap "Forest Edge"
        run 1
        tap enterBattleButton
    )");
    restart("back");

    // The one that was kept for the time after the prologue.
    LobbyMgr::Instance()->_accoutLoginInfo->herolist->front() = nullptr;
    LobbyMgr::Instance()->LoginToLobby();
    restart("tap OK");
}

// Nothing leaves until such a box is answered.
TEST_F(TroubleTest, TheNetworksBoxesOutlastAChangeOfScene) {
    Enter();
    const auto meet = [&](const std::vector<Trouble>& troubles, const std::string& text) {
        for (const Trouble& trouble : troubles) host->Order(trouble);
        QWNetworkMgr::Instance()->SendTeamLeaderUpdate(0, 2);
        Play("wait text \"" + text + "\" 60");
        LoadScene::GotoLobby();
        Play("run 5\nsee text \"" + text + '"');
    };
    meet(std::vector(5, Trouble{.kind = Trouble::CutsOff}), "connection failed");
    Play("tap Confirm");
    UntilAnswered();
    meet({{Trouble::Says, R"({"leaderslot":"x"})"}}, "could not be used");
    Play("tap OK\nwait scene scRestart\nsee no window MessageBox");
    EnterAgain();
    EXPECT_EQ(Time::GetScale(), 1);
    Errors();
}
