#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"
#include "engine/world/StaticEvent.h"
#include "store/platform/PlatformTypes.h"
#include "store/platform/PushOption.h"
#include "store/platform/PushType.h"
#include "store/platform/SignInServices.h"

namespace engine {
class Texture;
}

class BillingService;
class InappDescriptionData;
struct LocalPush;
struct StoreAnswer;
struct StorePurchase;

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

    // How a purchase in the store went. There is one, which every purchase and every restore uses anew.
    struct PlatformInappResult {
        void Reset() { *this = {}; }

        int32_t _iret = -1;  // 0 success, -1 no answer yet, -2 cancelled; else the store's error code
        std::string _result;
        int32_t _iErrorCode = 0;
        std::string _errorcode;  // the store's message
        std::string _productid;  // the shop's row
        std::string _inapp_pid;  // the store's product
        std::string _paymentid;  // the store's order
        std::string _requestid;
        std::string _signedrequest;  // the token, like the next; these two and _rawString are never logged
        std::string _purchaseToken;
        std::string _status;
        bool _DoneConsume = false;
        Callback<void(Shared<PlatformInappResult>)> _inappCallback;  // empty in a restore
        std::string _rawString;
    };

    inline static bool usePlatform = true;

    inline static StaticEvent<> eventChangedPlatformState;
    inline static StaticEvent<bool> eventChangedFacebookLogin;
    inline static StaticEvent<bool> eventChangedGooglePlusLogin;
    inline static StaticEvent<> eventChangedPushOption;

    // ---- Sign-in ----

    void ClearPlatformInfo();
    void Call_InitializePlatformSDK();
    bool IsPlatformInitialized() const;
    PlatformState curState() const { return _curState; }
    void SetCurState(PlatformState state);
    void Call_NormalLogin(LoginType logintype, const LoginAnswer& callback);
    void Back_NormalLogin(int32_t code, const std::string& error);  // the answer where there is no phone
    std::string GetServerAuthToken() const;
    void Call_Logout();
    bool IsAblePlatformLogout() const;
    LoginType platform_loginType = LoginType::None;
    bool isFacebookLogin() const { return _isFacebookLogin; }
    void SetIsFacebookLogin(bool value);
    bool isGooglePlusLogin() const { return _isGooglePlusLogin; }
    void SetIsGooglePlusLogin(bool value);
    void FireFBLoginEvent();
    std::string GetFBAccountID() const;
    Ref<Texture> GetFBUserPic(const std::string& id) const;
    bool AddFBUserPics(const std::string& id, const Ref<Texture>& picture);
    bool IsGameroom() const { return false; }
    bool IsAndroidOrIOS() const { return true; }
    bool useStore() { return usePlatform; }
    bool IsReadyState() const { return _curState == PlatformState::GameServerLogin_End; }
    std::string GetUniqueDeviceID() const;
    bool useMobileDevicePlatform() const { return isInitialized(); }  // the phone's own services
    // Of the publisher's own platform, which is no part of the game: empty, but for the two that coupons need.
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
    void IdentifyForCoupons();  // once the game server has said who the player is
    std::string GetErrorMsg(const std::string& defaultMsg) const { return "[" + defaultMsg + "])"; }
    std::string GetValue(const std::string& param) const;  // of "key:value", without quotes
    std::string _fbFirstName;

    // ---- Store billing. The game server gives the goods; an order is consumed only when it says that it has. ----

    void InitInAppProducts();  // connects, after every login
    static std::string GetInappPID(const std::string& billing_code);
    Shared<InappDescriptionData> FindInApp(const std::string& billing_code) const;
    void AddPlatformProduct(const Shared<InappDescriptionData>& data);
    std::string GetAmount(const std::string& billing_code, const std::string& defaultAmount) const;
    // False when no purchase was started.
    bool Call_InappPurchase(int32_t script_product_id, const std::string& billing_code,
                            const Callback<void(Shared<PlatformInappResult>)>& callback, int32_t count);
    std::string GetUniqueKeyForInapp() const;
    Shared<PlatformInappResult> GetCurInAppCallback() const { return _purchaseCallback; }
    void Back_InappPurchase();
    // The server has answered the request that carried `token`. With row 0 it delivered nothing, and the order
    // stays for the next start. Any other token than that of the order under way changes nothing.
    void Call_InappFinish(int32_t scriptID, const std::string& token);
    void Back_Inappfinish() { SetCurState(PlatformState::GameServerLogin_End); }
    // Sends the paid orders that were never consumed, one after the other. False: ask again later.
    bool Call_InappRestore();
    bool RestoreInappProducts();

    // ---- Notifications ----

    void Call_LocalPushRegister(const LocalPush& pushInfo);
    void Call_LocalPushUnregister(int32_t pushId, PushType type);
    bool IsValidPushTime(int64_t pushTime) const;  // one that is due in so many seconds may come
    void Call_LoadPushDescription();
    void Call_SetPushDescription(bool use_alram);
    void Call_SetPushDescription(bool use_push, bool sound, bool vibrate, bool operation_gcm,
                                 bool operation_local, bool use_notice, bool use_night);
    Shared<PushOption> pushOption = MakeShared<PushOption>();

    // ---- Analytics events; dropped until the social network is ready ----

    bool UseFBLog() { return usePlatform && IsPlatformInitialized(); }
    void LogCompletedTutorial(int32_t id);
    void LogLevel(int32_t newlevel);
    void LogAchieve(int32_t id);
    void LogPlayMap(int32_t grade, const std::string& mapType, const std::string& isFinishMap,
                    const std::string& finishType);
    void LogSpentGem(int32_t num, const std::string& item);
    void CustomLog(const std::string& key, float value, const std::vector<std::string>& pairParams);
    void LogPurchased(const std::string& /*type*/, const std::string& /*id*/, int32_t /*num*/) {}
    void LogPurchaseFB(const std::string& /*id*/, const std::string& /*purchaseRet*/) {}
    void onAppOpenAttribution(const std::string& /*validateResult*/) {}

    // ---- The publisher's own platform, which is no part of the game ----

    void Show_Brisken() {}
    void ShowSocial_MoreGame() {}
    void Show_Offerwall() {}
    void QuitGameShowMoreGames() {}
    void Call_GameServerLoginWithPlatform() {}
    void Call_PushDescription() {}
    void Back_PushDescription() {}
    void Back_LocalPushRegister() {}
    void Back_LocalPushUnregister() {}
    void Back_InappRestore() {}
    void Call_RequestCoupon();
    void Back_RequestCoupon(std::string /*error*/) {}
    std::string GetServerID_string() const { return {}; }

    // Boxes for the answers of a login. The first restarts the game.
    void Msgbox_Restart(const std::string& titleKey, const std::string& msgKey, const std::string& addMsg);
    void Msgbox_Notify(const std::string& titleKey, const std::string& msgKey, const std::string& addMsg,
                       const Callback<void(bool)>& callback);

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;

    void OnApplicationPause(bool paused) override;

private:
    void OnMadeAvailable(SignInServices::Error error);
    void OnSocialReady();
    void Back_FacebookLogin(int32_t code, std::string error);
    void Back_GuestLogin();
    void GoogleSignIn(bool silent);
    void Back_SilentSignIn(SignInServices::Error error);
    void Back_SignIn(SignInServices::Error error);
    void EndPhoneSignIn();
    void SelectLoginTypeAgain();
    void FailLogin();

    void InitAttribution();
    void OnBillingConnected(StoreAnswer answer);
    void OnPurchased(StoreAnswer answer);
    void OnOpenOrdersKnown(StoreAnswer answer);
    void OnConsumed(bool isRestoring, StoreAnswer answer);
    void BeginResult(int32_t scriptID, const std::string& productId);
    void TakeOrder(const StorePurchase& purchase);
    void RestoreNext();

    LoginAnswer _loginCallback;
    LoginType _loginTypeInGame = LoginType::None;  // of the player who began the sign-in that is under way
    std::map<std::string, Ref<Texture>> _fbUserPics;
    PlatformState _curState = PlatformState::Start;
    bool _isFacebookLogin = false;
    bool _isGooglePlusLogin = false;

    Ref<BillingService> _billing;
    std::map<std::string, Shared<InappDescriptionData>> _inappDescDic;  // by the store's product
    Shared<PlatformInappResult> _purchaseCallback;
    std::set<std::string> _sentOrders;  // since the start; none goes to the server twice
    bool _hasBillingAnswered = false;
    bool _isBillingConnected = false;
};
