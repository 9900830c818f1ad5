#include "BattleRun.h"
#include "net/QWNetworkMgr.h"
#include "net/account/CurrencyMgr.h"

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

// "Fight on" costs 30 gems, whatever happens to its request.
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
