#include "screens/login/LoginWindow.h"

#include "core/BuildInfo.h"
#include "core/loading/LoadPageType.h"
#include "core/managers/GameMgr.h"
#include "core/util/TaviUtil.h"
#include "engine/platform/Log.h"
#include "engine/ui/Text.h"
#include "screens/login/Login_UI.h"
#include "store/platform/AndroidMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoginWindow, MainWindow,
                   FIELDS(txtBuildVersion, _txtDebug, _loginUI, _BtnGuest, _BtnFacebook, _BtnGoogle,
                          _LoginGroup, _BtnAccount),
                   OPERATIONS(OnClickGuest, OnClickFacebook, OnClickGooglePlay, OnLogout))

namespace {

void Show(const Ref<SceneObject>& object, bool show) {
    if (object) object->SetActive(show);
}

}  // namespace

void LoginWindow::InitWindow() {
    if (!_loginUI && Log::IsDebugBuild()) Log::Error("_loginUI object is null");
    ShowLoginUI(false);
    UIMgr::Instance()->RootIntroImage(LoadIntroType::Login);
}

void LoginWindow::ShowLoginUI(bool show) {
    if (!_loginUI) return;
    _loginUI->GetObject()->SetActive(show);
    UpdateLoginStateBtns();
}

Routine LoginWindow::OnProcess_Open() {
    SetBuildVersion();
    if (PlatformSDKMgr::usePlatform) {
        ListenWhileOpen(PlatformSDKMgr::eventChangedPlatformState,
                        Bind<&LoginWindow::OnChangedPlatformState>(this));
        const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
        if (platform->curState() == PlatformState::Initialize_End)
            platform->Call_NormalLogin(LoginType::None, {});
        UpdateContinueAlertState();
    } else {
        ShowLoginUI(true);
    }
    co_await NextFrame();
}

Routine LoginWindow::OnProcess_Close() { co_await NextFrame(); }

void LoginWindow::OnChangedPlatformState() {
    switch (PlatformSDKMgr::Instance()->curState()) {
        case PlatformState::Initialize_End:
            PlatformSDKMgr::Instance()->Call_NormalLogin(LoginType::None, {});
            break;
        case PlatformState::SelectLoginType:
        case PlatformState::AutoLogin_Failed: UpdateLoginStateBtns(); break;
        case PlatformState::AutoLogin_End: ShowLoginUI(true); break;
        default: break;
    }
}

// Who comes back from a lost first battle is signed in as well, and starts a second time.
void LoginWindow::UpdateContinueAlertState() {
    if (UIMgr::IsQuitting() || !PlatformSDKMgr::usePlatform) return;
    const PlatformState state = PlatformSDKMgr::Instance()->curState();
    if (state == PlatformState::AutoLogin_End || state == PlatformState::GameServerLogin_End)
        ShowLoginUI(true);
}

// The player chooses how to sign in only while nobody is signed in.
void LoginWindow::UpdateLoginStateBtns() {
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    const PlatformState state = platform->curState();
    Log::DebugInfo(" logintype : " + EnumText(platform->platform_loginType) +
                   " , state : " + EnumText(state) + ",  UpdateLoginBtns.");
    const bool isNobody =
        state == PlatformState::AutoLogin_End && platform->platform_loginType == LoginType::None;
    const bool chooses = !platform->IsGameroom() && (state == PlatformState::SelectLoginType ||
                                                     (platform->useMobileDevicePlatform() && isNobody));
    Show(_BtnGuest, chooses);
    Show(_BtnFacebook, chooses);
    Show(_LoginGroup, chooses);
    Show(_BtnGoogle, false);
    Show(_BtnAccount, !chooses && !platform->IsGameroom());
}

void LoginWindow::OnClickGuest() {
    Log::DebugInfo("LoginWindow::OnClickGuest()");
    MessageBoxMgr::Instance()->ShowMessage_Default(
        Bind<&LoginWindow::DoGuestLogin>(this), Localized("ui_common_notice"),
        Localized("ui_login_guest_desc") + "\r\n\r\n" + Localized("ui_login_guest_notice"),
        MessageButtonType::OK_CANCEL, true);
}

void LoginWindow::DoGuestLogin(bool isOk) {
    if (isOk) PlatformSDKMgr::Instance()->Call_NormalLogin(LoginType::Guest, {});
}

void LoginWindow::OnClickFacebook() {
    Log::DebugInfo("LoginWindow::OnClickFacebook()");
    PlatformSDKMgr::Instance()->Call_NormalLogin(LoginType::Facebook, {});
}

void LoginWindow::OnClickGooglePlay() {
    Log::DebugInfo("LoginWindow::OnClickGooglePlay()");
    PlatformSDKMgr::Instance()->Call_NormalLogin(LoginType::GOOGLEPLAY, {});
}

void LoginWindow::OnPointerClick(const PointerEvent&) {
    if (UIMgr::IsQuitting() || !PlatformSDKMgr::usePlatform) return;
    Log::DebugInfo("LoginWindow::OnPointerClick()");
    const Ref<PlatformSDKMgr> platform = PlatformSDKMgr::Instance();
    if (platform->curState() == PlatformState::Initialize_End)
        platform->Call_NormalLogin(LoginType::None, {});
}

void LoginWindow::GoogleLogin() { AndroidMgr::Instance()->CallJavaFuncASync("AndroidLogin"); }

void LoginWindow::OnLogout() { PlatformSDKMgr::Instance()->Call_Logout(); }
void LoginWindow::OnLogoutInEditor() { PlatformSDKMgr::Instance()->Call_Logout(); }

void LoginWindow::SetBuildVersion() {
    if (txtBuildVersion) txtBuildVersion->SetText(GameMgr::GetCopyrightString());
    if (!_txtDebug) return;
    const bool shows = TaviUtil::IsShowDebugLog();
    _txtDebug->GetObject()->SetActive(shows);
    if (shows)
        _txtDebug->SetText(ReleaseInfo::cdnBaseUrl() + "___" + RunTime::APP_ID_ANDROID + "__RELEASE_REAL");
}

bool LoginWindow::isDev() { return ReleaseInfo::cdnBaseUrl().find("dev") != std::string::npos; }
