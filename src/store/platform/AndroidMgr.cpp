#include "store/platform/AndroidMgr.h"

#include "assets/PackagePathMgr.h"
#include "engine/platform/Log.h"
#include "engine/text/Utf.h"
#include "store/platform/CouponMgr.h"
#include "store/platform/GPGSMgr.h"
#include "store/platform/StandInActivity.h"

DESCRIBE_COMPONENT(AndroidMgr, SingletonComponent<AndroidMgr>, FIELDS())

void AndroidMgr::AwakeInstance() {
    _activity = GetObject()->AddComponent<StandInActivity>();
    Log::DebugInfo("The activity is known");
}

void AndroidMgr::CallJavaFuncASync(const std::string& method, const std::vector<std::string>&) {
    if (method.empty() || !_activity) return;
    Log::DebugInfo(method);
    Log::Guarded("the activity", [&] { _activity->Call(method); });
}

void AndroidMgr::CouponCheck(std::string couponMsg) {
    CouponMgr::Instance()->Respone_GetCouponCode(couponMsg);
}

void AndroidMgr::UpdatePackage(std::string) { PackagePathMgr::Instance()->End_StoreVersionCheck(true); }

void AndroidMgr::ThroughPackage(std::string) {
    Log::DebugInfo("Through Android Package");
    PackagePathMgr::Instance()->End_StoreVersionCheck(false);
}

void AndroidMgr::LoginSuccess(std::string isLogin) {
    Log::DebugInfo("LoginSuccess :" + isLogin);
    GPGSMgr::Instance()->SetLoginSucess(ToLower(isLogin) == "true");
}

void AndroidMgr::Back_GetPGSSignedState(std::string isPGSLogined) {
    Log::Info("Back_GetPGSSignedState()");
    const std::string word = ToLower(isPGSLogined);
    if (word != "true" && word != "false") Log::Info("Back_GetPGSSignedState error: " + isPGSLogined);
    GPGSMgr::Instance()->SetLoginSucess(word == "true");
}

void AndroidMgr::Back_CancelPreSignPGS(std::string) { GPGSMgr::Instance()->SetUseAutoLogin(false); }

void AndroidMgr::AndroidComponet(std::string params) { Log::DebugInfo("Recive Call : " + params); }
