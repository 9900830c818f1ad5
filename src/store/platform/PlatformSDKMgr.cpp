#include "store/platform/PlatformSDKMgr.h"

#include "core/managers/GameMgr.h"
#include "core/storage/Account.h"
#include "core/util/Helper_Device.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"
#include "engine/space/Texture.h"
#include "net/QWNetworkMgr.h"
#include "net/account/AccountMgr.h"
#include "store/platform/BillingService.h"
#include "store/platform/CouponMgr.h"
#include "store/platform/FBGraph.h"
#include "store/platform/FBLogin.h"
#include "store/platform/UsedCoupon.h"
#include "ui/Localized.h"
#include "ui/boxes/Helper_MsgBox.h"

DESCRIBE_COMPONENT(PlatformSDKMgr, SingletonComponent<PlatformSDKMgr>, FIELDS())

// Sign-in; billing, notifications and events stand in files of their own.

void PlatformSDKMgr::ClearPlatformInfo() {
    SetCurState(PlatformState::Start);
    platform_loginType = LoginType::None;
    platform_vid.clear();
    platform_uid.clear();
    platform_did.clear();
    platform_sessionToken.clear();
    platform_nickName.clear();
    _isGooglePlusLogin = false;
    _isFacebookLogin = false;
}

void PlatformSDKMgr::SetCurState(PlatformState state) {
    if (state == _curState) return;
    Log::Info("[ChangedPlatformState] " + EnumText(_curState) + " => " + EnumText(state));
    _curState = state;
    eventChangedPlatformState.Raise();
}

void PlatformSDKMgr::Call_InitializePlatformSDK() {
    if (!usePlatform || _curState == PlatformState::Initialize_Ing) return;
    if (_curState != PlatformState::Start) {
        GameMgr::RestartGameForce("error vorda state. action='platform initialize call', curState='" +
                                  EnumText(_curState) + "', tryState='" +
                                  EnumText(PlatformState::Initialize_Try) + "'");
        return;
    }
    if (SignInServices::CheckAvailability() == 0) {
        Log::Info("Success - IsGooglePlayServicesAvailable");
    } else {
        Log::Warning("Google Api not avaliable on current device, trying to resolve");
        SignInServices::MakeAvailable(Bind<&PlatformSDKMgr::OnMadeAvailable>(this));
    }

    if (!SignInServices::IsSocialReady()) {
        SetCurState(PlatformState::Initialize_Ing);
        SignInServices::InitializeSocial(Bind<&PlatformSDKMgr::OnSocialReady>(this));
        return;
    }
    SignInServices::ActivateApp();
    SetCurState(PlatformState::Initialize_End);
}

// Nobody waits for it: there are other ways to sign in.
void PlatformSDKMgr::OnMadeAvailable(SignInServices::Error error) {
    Log::Info(error.code == 0 ? "Success - MakeGooglePlayServicesAvailable"
                              : "Failed  - Google Api not avaliable on current device");
}

// A returning player of the social network is logged in without a prompt.
void PlatformSDKMgr::OnSocialReady() {
    SetCurState(PlatformState::Initialize_End);
    if (!SignInServices::IsSocialReady()) return;
    SignInServices::ActivateApp();
    if (SignInServices::IsSocialLoggedIn() && DataStorage::Account::GetLoginType() == LoginType::Facebook)
        Back_FacebookLogin(0, {});
}

bool PlatformSDKMgr::IsPlatformInitialized() const { return SignInServices::IsSocialReady(); }

void PlatformSDKMgr::Call_NormalLogin(LoginType logintype, const LoginAnswer& callback) {
    if (!usePlatform) return;
    _loginCallback = callback;
    _loginTypeInGame = _curState == PlatformState::GameServerLogin_End ? platform_loginType : LoginType::None;
    const bool isAutomatic = logintype == LoginType::None;
    if (isAutomatic) logintype = DataStorage::Account::GetLoginType();
    switch (logintype) {
        case LoginType::None:
            platform_loginType = LoginType::None;
            SetCurState(PlatformState::SelectLoginType);
            break;
        case LoginType::Facebook:
            platform_loginType = LoginType::Facebook;
            SetCurState(PlatformState::AutoLogin_Ing);
            if (SignInServices::IsSocialLoggedIn())
                Back_FacebookLogin(0, {});
            else if (SignInServices::IsSocialReady())
                FBLogin::PromptForLogin(Bind<&PlatformSDKMgr::Back_FacebookLogin>(this), isAutomatic);
            else
                SelectLoginTypeAgain();
            break;
        case LoginType::Guest: Back_GuestLogin(); break;
        case LoginType::GOOGLEPLAY:
            SetCurState(PlatformState::AutoLogin_Ing);
            GoogleSignIn(true);
            break;
        default: break;
    }
}

void PlatformSDKMgr::Back_FacebookLogin(int32_t code, std::string error) {
    if (code == 0) {
        platform_loginType = LoginType::Facebook;
        DataStorage::Account::SaveLoginType(LoginType::Facebook);
        FBGraph::GetPlayerInfo();
        SetIsFacebookLogin(true);
        SetCurState(PlatformState::AutoLogin_End);
    } else if (code == -2) {
        SelectLoginTypeAgain();
    } else {
        FailLogin();
    }
    const Shared<PlatformLoginCallBack> answer = MakeShared<PlatformLoginCallBack>();
    answer->_iret = code;
    answer->_result = error;
    answer->_logintType = LoginType::Facebook;
    _loginCallback(answer);
}

void PlatformSDKMgr::Back_GuestLogin() {
    platform_loginType = LoginType::Guest;
    DataStorage::Account::SaveLoginType(LoginType::Guest);
    SetCurState(PlatformState::AutoLogin_End);
}

void PlatformSDKMgr::Back_NormalLogin(int32_t code, const std::string&) {
    code == 0 ? SetCurState(PlatformState::AutoLogin_End) : FailLogin();
}

void PlatformSDKMgr::GoogleSignIn(bool silent) {
    if (!silent) return SignInServices::SignInToPhone(false, Bind<&PlatformSDKMgr::Back_SignIn>(this));
    Log::Info("Let's try Silent SignIn first");
    SignInServices::SignInToPhone(true, Bind<&PlatformSDKMgr::Back_SilentSignIn>(this));
}

void PlatformSDKMgr::Back_SilentSignIn(SignInServices::Error error) {
    if (error.code == 0) {
        Log::Info("SilentSignIn Succeeded");
        EndPhoneSignIn();
        return;
    }
    Log::Info("SilentSignIn Failed with code: " + std::to_string(error.code));
    Log::Info("Starting the default Sign in flow");
    GoogleSignIn(false);
}

void PlatformSDKMgr::Back_SignIn(SignInServices::Error error) {
    Log::Info("Sign In StatusCode: " + std::to_string(error.code));
    if (error.code == 0) {
        Log::Info("SignIn Succeeded");
        EndPhoneSignIn();
    } else {
        Log::Info("SignIn failed: " + error.text);
        SelectLoginTypeAgain();
    }
}

void PlatformSDKMgr::EndPhoneSignIn() {
    platform_loginType = LoginType::GOOGLEPLAY;
    DataStorage::Account::SaveLoginType(LoginType::GOOGLEPLAY);
    SetCurState(PlatformState::AutoLogin_End);
}

// Who tried a second account from inside the game stays who he was. Otherwise nobody is logged in and the player
// chooses anew; the login screen would show no buttons in any other state.
void PlatformSDKMgr::SelectLoginTypeAgain() {
    platform_loginType = std::exchange(_loginTypeInGame, LoginType::None);
    const bool isInGame = platform_loginType != LoginType::None;
    SetCurState(isInGame ? PlatformState::GameServerLogin_End : PlatformState::SelectLoginType);
}

void PlatformSDKMgr::FailLogin() {
    // Or the restart would try the same account again, for ever.
    if (DataStorage::Account::GetLoginType() == LoginType::Facebook)
        DataStorage::Account::SaveLoginType(LoginType::None);
    platform_loginType = LoginType::None;
    SetCurState(PlatformState::AutoLogin_Failed);
    Msgbox_Restart("ui_login_disagree_title", "ui_login_disagree_desc", {});
}

void PlatformSDKMgr::Msgbox_Restart(const std::string& titleKey, const std::string& msgKey,
                                    const std::string&) {
    GameMgr::RestartGameForce(titleKey.empty() ? "" : Localized(titleKey), Localized(msgKey));
}

void PlatformSDKMgr::Msgbox_Notify(const std::string& titleKey, const std::string& msgKey, const std::string&,
                                   const Callback<void(bool)>& callback) {
    Helper_MsgBox::LocalizeDefault(callback, titleKey, msgKey);
}

std::string PlatformSDKMgr::GetServerAuthToken() const {
    switch (platform_loginType) {
        case LoginType::GOOGLEPLAY: return SignInServices::PhoneAccountId();
        case LoginType::Guest: return Device::GetId();
        case LoginType::Facebook: return SignInServices::SocialAccessToken();
        default: return {};
    }
}

void PlatformSDKMgr::Call_Logout() {
    if (!IsAblePlatformLogout()) return;
    const LoginType left = platform_loginType;
    DataStorage::Account::SaveLoginType(LoginType::None);
    DataStorage::Account::SaveID({});  // it can open an account elsewhere
    if (left == LoginType::Facebook && SignInServices::IsSocialLoggedIn()) SignInServices::LogOutOfSocial();
    if (left == LoginType::GOOGLEPLAY) {
        if (SignInServices::PhoneAccountId().empty()) return;
        SignInServices::SignOutOfPhone();
    }
    QWNetworkMgr::Instance()->SendAccountLogout(false);
    GameMgr::TryRestart();
}

bool PlatformSDKMgr::IsAblePlatformLogout() const {
    return !usePlatform || platform_loginType != LoginType::None;
}

void PlatformSDKMgr::SetIsFacebookLogin(bool value) {
    if (value == _isFacebookLogin) return;
    _isFacebookLogin = value;
    eventChangedFacebookLogin.Raise(value);
}

void PlatformSDKMgr::SetIsGooglePlusLogin(bool value) {
    if (value == _isGooglePlusLogin) return;
    _isGooglePlusLogin = value;
    eventChangedGooglePlusLogin.Raise(value);
}

void PlatformSDKMgr::FireFBLoginEvent() { eventChangedFacebookLogin.Raise(_isFacebookLogin); }

std::string PlatformSDKMgr::GetFBAccountID() const {
    return _isFacebookLogin ? SignInServices::SocialUserId() : "";
}

Ref<Texture> PlatformSDKMgr::GetFBUserPic(const std::string& id) const {
    const auto found = _fbUserPics.find(id);
    return found == _fbUserPics.end() ? nullptr : found->second;
}

bool PlatformSDKMgr::AddFBUserPics(const std::string& id, const Ref<Texture>& picture) {
    if (id.empty()) return false;
    _fbUserPics[id] = picture;
    return true;
}

std::string PlatformSDKMgr::GetUniqueDeviceID() const { return Helper_Device::GetServiceId(); }

std::string PlatformSDKMgr::GetValue(const std::string& param) const {
    const size_t colon = param.find(':');
    if (colon == std::string::npos || param.find(':', colon + 1) != std::string::npos) return {};
    std::string value = param.substr(colon + 1);
    std::erase(value, '"');
    return value;
}

void PlatformSDKMgr::SetLoginInfo(LoginType loginType, const std::string& vid, const std::string& uid,
                                  const std::string& sessionToken) {
    platform_loginType = loginType;
    platform_vid = vid;
    platform_uid = uid;
    platform_sessionToken = sessionToken;
}

void PlatformSDKMgr::OnApplicationPause(bool paused) {
    if (!paused && SignInServices::IsSocialReady()) SignInServices::ActivateApp();
}

// ---- Coupons ----

void PlatformSDKMgr::IdentifyForCoupons() {
    if (CouponMgr::baseCouponURL().empty()) return;
    platform_did = GetUniqueDeviceID();
    platform_vid = std::to_string(AccountMgr::Instance()->useridx);
}

void PlatformSDKMgr::Call_RequestCoupon() {
    const Ref<CouponMgr> coupons = CouponMgr::Instance();
    if (coupons->couponCode().empty() || UsedCoupon::IsUsedCoupon(coupons->couponCode()))
        return Back_RequestCoupon({});
    SetCurState(PlatformState::PlatformCoupon_Ing);
    coupons->Send_CouponServer(coupons->MakeWWWForm(coupons->MakeRequestCouponData()),
                               Bind<&PlatformSDKMgr::Back_RequestCoupon>(this));
}

// ---- Life ----

void PlatformSDKMgr::AwakeInstance() { _billing = GetObject()->AddComponent<BillingService>(); }

bool PlatformSDKMgr::InitInstance() {
    ClearPlatformInfo();
    InitAttribution();
    return true;
}

void PlatformSDKMgr::ReleaseInstance() {
    eventChangedPlatformState.Clear();
    eventChangedFacebookLogin.Clear();
    eventChangedGooglePlusLogin.Clear();
    eventChangedPushOption.Clear();
}
