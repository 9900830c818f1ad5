#pragma once

#include <map>
#include <string>

#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"
#include "engine/world/StaticEvent.h"
#include "store/platform/PlatformTypes.h"
#include "store/platform/PushType.h"
#include "store/platform/SignInServices.h"

namespace engine {
class Texture;
}

class InappDescriptionData;
class PlatformInappResult;
class PushOption;
struct LocalPush;

// The answer to a login request.
struct PlatformLoginCallBack {
    int32_t _iret = -1;   // 0 success, -2 cancelled, -3 failed
    std::string _result;  // the error text, or empty
    LoginType _logintType = LoginType::None;
};

// Sign-in, store billing, notifications and analytics events of the phone's platform.
class PlatformSDKMgr : public SingletonComponent<PlatformSDKMgr> {
    DESCRIBED_COMPONENT
public:
    using LoginAnswer = Callback<void(Shared<PlatformLoginCallBack>)>;

    inline static bool usePlatform = true;

    inline static StaticEvent<> eventChangedPlatformState;
    inline static StaticEvent<bool> eventChangedFacebookLogin;
    inline static StaticEvent<bool> eventChangedGooglePlusLogin;
    inline static StaticEvent<> eventChangedPushOption;

    // ---- Sign-in ----

    void ClearPlatformInfo();
    void Call_InitializePlatformSDK();
    bool IsPlatformInitialized();
    PlatformState curState() const { return _curState; }
    void SetCurState(PlatformState state);
    void Call_NormalLogin(LoginType logintype, const LoginAnswer& callback);
    std::string GetServerAuthToken();
    void Call_Logout();
    bool IsAblePlatformLogout();
    LoginType platform_loginType = LoginType::None;
    bool isFacebookLogin() const { return _isFacebookLogin; }
    void SetIsFacebookLogin(bool value);
    bool isGooglePlusLogin() const { return _isGooglePlusLogin; }
    void SetIsGooglePlusLogin(bool value);
    void FireFBLoginEvent();
    std::string GetFBAccountID();
    Ref<Texture> GetFBUserPic(const std::string& id);
    bool AddFBUserPics(const std::string& id, const Ref<Texture>& picture);
    bool IsGameroom() { return false; }
    bool IsAndroidOrIOS() { return true; }
    bool useStore() { return usePlatform; }
    bool IsReadyState() const { return _curState == PlatformState::GameServerLogin_End; }
    std::string GetUniqueDeviceID();
    bool useMobileDevicePlatform() const { return isInitialized(); }  // the phone's own services
    // Of the publisher's own platform, which is no part of the game: all empty.
    std::string platform_vid;
    std::string platform_uid;
    std::string platform_did;
    std::string platform_sessionToken;
    std::string platform_nickName;
    void SetInitializeInfo(const std::string& did, bool /*isPGSLogin*/, const std::string& /*playerName*/,
                           const std::string& /*playerID*/) {
        platform_did = did;
    }
    void SetLoginInfo(LoginType loginType, const std::string& vid, const std::string& uid,
                      const std::string& sessionToken);
    std::string GetErrorMsg(const std::string& defaultMsg) { return "[" + defaultMsg + "])"; }
    std::string GetValue(const std::string& param);  // of "key:value", without quotes
    std::string _fbFirstName;

    // ---- Store billing ----

    void InitInAppProducts();
    std::string GetInappPID(const std::string& billing_code);
    Shared<InappDescriptionData> FindInApp(const std::string& billing_code);
    void AddPlatformProduct(const Shared<InappDescriptionData>& data);
    std::string GetAmount(const std::string& billing_code, const std::string& defaultAmount);
    // False when no purchase was started.
    bool Call_InappPurchase(int32_t script_product_id, const std::string& billing_code,
                            const Callback<void(Shared<PlatformInappResult>)>& callback, int32_t count);
    std::string GetUniqueKeyForInapp();
    Shared<PlatformInappResult> GetCurInAppCallback();
    void Back_InappPurchase();
    void Call_InappFinish(int32_t scriptID);
    void Back_Inappfinish();
    bool Call_InappRestore();
    bool RestoreInappProducts();

    // ---- Notifications ----

    void Call_LocalPushRegister(const LocalPush& pushInfo);
    void Call_LocalPushUnregister(int32_t pushId, PushType type);
    bool IsValidPushTime(int64_t pushTime);
    void Call_SetPushDescription(bool use_alram);
    Shared<PushOption> pushOption;

    // ---- Analytics events ----

    void LogCompletedTutorial(int32_t id);
    void LogLevel(int32_t newlevel);
    void LogAchieve(int32_t id);
    void LogPlayMap(int32_t grade, const std::string& mapType, const std::string& isFinishMap,
                    const std::string& finishType);
    void LogSpentGem(int32_t num, const std::string& item);

    // The publisher's own pages are no part of the game.
    void Show_Brisken() {}
    void ShowSocial_MoreGame() {}
    void Show_Offerwall() {}
    void QuitGameShowMoreGames() {}
    void Call_RequestCoupon();
    std::string GetServerID_string() { return {}; }

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

    void OnApplicationPause(bool paused) override;

private:
    void OnMadeAvailable(SignInServices::Error error);
    void OnSocialReady();
    Routine LoadPlayerInfo();
    void Back_FacebookLogin(SignInServices::Error error);
    void Back_GuestLogin();
    void Back_SilentSignIn(SignInServices::Error error);
    void Back_SignIn(SignInServices::Error error);
    void EndPhoneSignIn();
    void SelectLoginTypeAgain();
    void FailLogin();

    LoginAnswer _loginCallback;
    LoginType _loginTypeInGame = LoginType::None;  // of the player who began the sign-in that is under way
    std::map<std::string, Ref<Texture>> _fbUserPics;
    PlatformState _curState = PlatformState::Start;
    bool _isFacebookLogin = false;
    bool _isGooglePlusLogin = false;
};
