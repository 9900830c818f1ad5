#include "screens/login/Login_UI.h"

#include "core/managers/GameMgr.h"
#include "core/storage/Account.h"
#include "engine/platform/Log.h"
#include "engine/ui/InputField.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "store/platform/QWLogger.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"

DESCRIBE_COMPONENT(Login_UI, Component, FIELDS(TxtAccount, _AccountObj, _BtnStart, _autoStart),
                   OPERATIONS(OnTryLogin, OnResetValues, OnEscapeFunc))

void Login_UI::OnEnable() {
    Listen(PlatformSDKMgr::eventChangedPlatformState, Bind<&Login_UI::OnChangedPlatformState>(this));
    GameMgr::PushEscapeFunc(Bind<&Login_UI::OnEscapeProcess>(this));
    LoadValues();
    Init();
}

void Login_UI::OnDisable() { GameMgr::PopEscapeFunc(Bind<&Login_UI::OnEscapeProcess>(this)); }

void Login_UI::OnEscapeProcess() { GameMgr::QuitGameAsk(); }
void Login_UI::OnEscapeFunc() { GameMgr::OnEscapeFunc(); }

void Login_UI::LoadValues() {
    if (TxtAccount) TxtAccount->SetText(DataStorage::Account::LoadID());
}
void Login_UI::ResetValues() {
    if (TxtAccount) DataStorage::Account::SaveID("");
}
void Login_UI::OnResetValues() {
    ResetValues();
    LoadValues();
}

void Login_UI::OnChangedPlatformState() {
    if (PlatformSDKMgr::Instance()->curState() == PlatformState::AutoLogin_End) Init();
}

void Login_UI::Init() {
    if (_AccountObj) _AccountObj->SetActive(false);
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    const LoginType type = platform->platform_loginType;
    const bool isSignedIn =
        type == LoginType::Facebook || type == LoginType::Guest || type == LoginType::GOOGLEPLAY;
    if (!isSignedIn || !PlatformSDKMgr::usePlatform) return;
    ShowStartButton(true);
    if (platform->curState() != PlatformState::AutoLogin_End) return;

    const std::string token = platform->GetServerAuthToken();
    DataStorage::Account::SaveID(token);
    if (!TxtAccount) return;
    _platformAccount = token;
    TxtAccount->SetText(token);
    if (!_autoStart) return;
    Log::Info("Login auto start.");
    OnTryLogin();
}

void Login_UI::OnTryLogin() {
    Log::Info("OnTryLogin");
    QWLogger::Instance()->SendFirstInteraction("Login_Try");
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    if (Log::IsDebugBuild() && PlatformSDKMgr::usePlatform)
        Log::Info("--platform state : " + EnumText(platform->curState()) + ".");
    if (TxtAccount) {
        if (TxtAccount->GetText().empty()) return;
        DataStorage::Account::SaveID(TxtAccount->GetText());
    }

    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    network->Initialize();
    network->ResetServerAddress();
    const std::string account = DataStorage::Account::LoadID();
    if (account.empty()) {
        MessageBoxMgr::Instance()->ShowMessage_Default({}, "Error", "No Account info(2001)",
                                                       MessageButtonType::OK, true);
        return;
    }

    _platformLogin = platform->platform_loginType == LoginType::Facebook;
    if (AwaitReply(
            *this, [&] { network->SendAccountConnect(account, _platformLogin ? 1 : 0, "", ""); },
            Bind<&Login_UI::RecvPacket>(this)))
        ShowStartButton(false);
}

void Login_UI::RecvPacket(const ReplyOutcome& reply) {
    if (!reply.IsAccepted()) return ShowStartButton(true);
    const Shared<AccountMgr> account = AccountMgr::Instance();
    AwaitReply(
        *this, [&] { QWNetworkMgr::Instance()->SendAccountLogin(account->AccountID, account->userkey, 0); },
        Bind<&Login_UI::RecvAccountLogin>(this));
}

void Login_UI::RecvAccountLogin(const ReplyOutcome& reply) {
    if (reply.IsAccepted()) return;
    ShowStartButton(true);
    if (PlatformSDKMgr::Instance()->IsGameroom())
        GameMgr::RestartGameForce(Localized("common_restartgameforce"));
}

void Login_UI::ShowStartButton(bool show) {
    if (_BtnStart) _BtnStart->SetActive(show);
}
