#include "core/storage/Account.h"
#include "engine/assets/Resources.h"
#include "engine/scenefile/SceneBuilder.h"
#include "net/account/CurrencyMgr.h"
#include "screens/login/LoginWindow.h"
#include "screens/login/Login_UI.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/SignInServices.h"
#include "support/GameOnline.h"

namespace {

struct LoginTest : ::testing::Test, GameOnline {
    LoginTest() {
        platform->Initialize();
        platform->Call_InitializePlatformSDK();
        platform->Call_NormalLogin(LoginType::Guest, {});
        panel = Make("Panel Login_UI\n  TxtAccount [fill] InputField\n  _AccountObj\n  _BtnStart")
                    ->GetComponent<Login_UI>();
        startButton = panel->GetObject()->FindChild("_BtnStart");
    }
    static Ref<SceneObject> Make(const char* scene) {
        return SceneObject::Copy(SceneBuilder("test", nullptr).Build(scene, Scenes::Shelf()).at(0));
    }

    Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    Ref<Login_UI> panel;
    Ref<SceneObject> startButton;
};

}  // namespace

TEST_F(LoginTest, FillsEveryStoreFromTheReply) {
    panel->OnTryLogin();
    EXPECT_FALSE(startButton->IsActiveSelf());
    RunUntilAnswered();
    EXPECT_EQ(platform->curState(), PlatformState::GameServerLogin_End);
    EXPECT_FALSE(network->sessionKey.empty());
    std::vector<Shared<ActorData>> heroes;
    ActorDataMgr::Instance()->GetActorList(heroes);
    EXPECT_GE(heroes.size(), 3u);
    EXPECT_EQ(TeamMgr::Instance()->GetTeamActors(TeamMgr::Instance()->GetCurTeamIndex()).size(), 3u);
    EXPECT_GT(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), 0);
    EXPECT_GT(EquipItemMgr::Instance()->GetItemCount(), 0);
    EXPECT_FALSE(network->eventRecvPacket.HasListeners());
}

// The server refuses either step in whatever way: the player can press the button again.
TEST_F(LoginTest, ARefusalBringsTheStartButtonBack) {
    for (const auto& trouble : {GameHost::Refusal(3, "no"), GameHost::Refusal(500, "oh")}) {
        for (const int32_t accepted : {0, 1}) {
            panel->OnTryLogin();
            if (accepted == 1)
                RunUntil([&] { return platform->curState() == PlatformState::GameServerLogin_End; });
            host.Order(trouble);
            RunUntilAnswered();
            EXPECT_TRUE(startButton->IsActiveSelf()) << trouble.text << " after " << accepted;
            EXPECT_FALSE(network->eventRecvPacket.HasListeners());
            platform->SetCurState(PlatformState::AutoLogin_End);
        }
    }
}

TEST_F(LoginTest, EveryWayToSignInEndsWhereThePlayerCanGoOn) {
    using Outcome = SignInServices::Outcome;
    const struct {
        LoginType type;
        Outcome outcome;
        PlatformState state;
        LoginType stored;
    } cases[] = {
        {LoginType::Facebook, Outcome::Succeeds, PlatformState::AutoLogin_End, LoginType::Facebook},
        {LoginType::Facebook, Outcome::IsCancelled, PlatformState::SelectLoginType, LoginType::None},
        {LoginType::Facebook, Outcome::Fails, PlatformState::AutoLogin_Failed, LoginType::None},
        {LoginType::GOOGLEPLAY, Outcome::Succeeds, PlatformState::AutoLogin_End, LoginType::GOOGLEPLAY},
        {LoginType::GOOGLEPLAY, Outcome::Fails, PlatformState::SelectLoginType, LoginType::None},
        {LoginType::Guest, Outcome::Fails, PlatformState::AutoLogin_End, LoginType::Guest},
        {LoginType::None, Outcome::Succeeds, PlatformState::SelectLoginType, LoginType::None},
    };
    for (const auto& test : cases) {
        SignInServices::LogOutOfSocial();
        DataStorage::Account::SaveLoginType(LoginType::None);
        SignInServices::SetOutcome(test.outcome);
        platform->Call_NormalLogin(test.type, {});
        EXPECT_EQ(platform->curState(), test.state) << EnumText(test.type);
        EXPECT_EQ(DataStorage::Account::GetLoginType(), test.stored) << EnumText(test.type);
    }
}

TEST_F(LoginTest, ASecondSignInThatComesToNothingLeavesTheGuestInTheGame) {
    platform->SetCurState(PlatformState::GameServerLogin_End);
    SignInServices::SetOutcome(SignInServices::Outcome::IsCancelled);
    for (const LoginType type : {LoginType::Facebook, LoginType::GOOGLEPLAY}) {
        platform->Call_NormalLogin(type, {});
        EXPECT_EQ(platform->platform_loginType, LoginType::Guest);
        EXPECT_EQ(platform->curState(), PlatformState::GameServerLogin_End);
    }
    SignInServices::SetOutcome(SignInServices::Outcome::Fails);
    platform->Call_NormalLogin(LoginType::Facebook, {});
    EXPECT_EQ(DataStorage::Account::GetLoginType(), LoginType::Guest);
}

TEST_F(LoginTest, ASocialAccountThatStopsWorkingBringsTheChoiceBack) {
    DataStorage::Account::SaveLoginType(LoginType::Facebook);
    SignInServices::SetOutcome(SignInServices::Outcome::Fails);
    platform->Call_NormalLogin(LoginType::None, {});
    EXPECT_EQ(platform->curState(), PlatformState::AutoLogin_Failed);
    platform->Call_NormalLogin(LoginType::None, {});  // as after the restart
    EXPECT_EQ(platform->curState(), PlatformState::SelectLoginType);
}

// Who is still logged in with the social network is not asked again, and the game soon knows his face.
TEST_F(LoginTest, AReturningPlayerOfTheSocialNetworkIsRecognised) {
    ASSERT_TRUE(Resources::SetRoot("content/resources"));
    platform->Call_NormalLogin(LoginType::Facebook, {});
    platform->ClearPlatformInfo();
    SignInServices::SetOutcome(SignInServices::Outcome::Fails);  // a question would now end badly
    platform->Call_InitializePlatformSDK();
    platform->Call_NormalLogin(LoginType::None, {});
    EXPECT_EQ(platform->curState(), PlatformState::AutoLogin_End);
    Testing::RunFrames(2);
    EXPECT_FALSE(platform->_fbFirstName.empty());
    EXPECT_TRUE(platform->GetFBUserPic(platform->GetFBAccountID()));
}

TEST_F(LoginTest, TheWindowThatComesBackAfterTheFirstBattleCanStartAgain) {
    platform->SetCurState(PlatformState::GameServerLogin_End);
    const Ref<LoginWindow> window =
        Make("Window LoginWindow\n  _loginUI Login_UI")->GetComponent<LoginWindow>();
    window->ShowLoginUI(false);
    window->UpdateContinueAlertState();
    EXPECT_TRUE(window->GetObject()->FindChild("_loginUI")->IsActiveSelf());
}
