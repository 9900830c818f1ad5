#include "store/PlatformSDKMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(PlatformSDKMgr, SingletonComponent<PlatformSDKMgr>, FIELDS())

void PlatformSDKMgr::ClearPlatformInfo() { NotBuilt(); }

void PlatformSDKMgr::Call_InitializePlatformSDK() { NotBuilt(); }

bool PlatformSDKMgr::IsPlatformInitialized() {
    NotBuilt();
    return false;
}

void PlatformSDKMgr::SetCurState(PlatformState) { NotBuilt(); }

void PlatformSDKMgr::Call_NormalLogin(LoginType, const LoginAnswer&) { NotBuilt(); }

std::string PlatformSDKMgr::GetServerAuthToken() {
    NotBuilt();
    return {};
}

void PlatformSDKMgr::Call_Logout() { NotBuilt(); }

bool PlatformSDKMgr::IsAblePlatformLogout() {
    NotBuilt();
    return false;
}

void PlatformSDKMgr::SetIsFacebookLogin(bool) { NotBuilt(); }

void PlatformSDKMgr::SetIsGooglePlusLogin(bool) { NotBuilt(); }

void PlatformSDKMgr::FireFBLoginEvent() { NotBuilt(); }

std::string PlatformSDKMgr::GetFBAccountID() {
    NotBuilt();
    return {};
}

Ref<Texture> PlatformSDKMgr::GetFBUserPic(const std::string&) {
    NotBuilt();
    return {};
}

bool PlatformSDKMgr::AddFBUserPics(const std::string&, const Ref<Texture>&) {
    NotBuilt();
    return false;
}

void PlatformSDKMgr::InitInAppProducts() { NotBuilt(); }

std::string PlatformSDKMgr::GetInappPID(const std::string&) {
    NotBuilt();
    return {};
}

Shared<InappDescriptionData> PlatformSDKMgr::FindInApp(const std::string&) {
    NotBuilt();
    return {};
}

void PlatformSDKMgr::AddPlatformProduct(const Shared<InappDescriptionData>&) { NotBuilt(); }

std::string PlatformSDKMgr::GetAmount(const std::string&, const std::string&) {
    NotBuilt();
    return {};
}

bool PlatformSDKMgr::Call_InappPurchase(int32_t, const std::string&,
                                        const Callback<void(Shared<PlatformInappResult>)>&, int32_t) {
    NotBuilt();
    return false;
}

std::string PlatformSDKMgr::GetUniqueKeyForInapp() {
    NotBuilt();
    return {};
}

Shared<PlatformInappResult> PlatformSDKMgr::GetCurInAppCallback() {
    NotBuilt();
    return {};
}

void PlatformSDKMgr::Back_InappPurchase() { NotBuilt(); }

void PlatformSDKMgr::Call_InappFinish(int32_t) { NotBuilt(); }

void PlatformSDKMgr::Back_Inappfinish() { NotBuilt(); }

bool PlatformSDKMgr::Call_InappRestore() {
    NotBuilt();
    return false;
}

bool PlatformSDKMgr::RestoreInappProducts() {
    NotBuilt();
    return false;
}

void PlatformSDKMgr::Call_LocalPushRegister(const LocalPush&) { NotBuilt(); }

void PlatformSDKMgr::Call_LocalPushUnregister(int32_t, PushType) { NotBuilt(); }

bool PlatformSDKMgr::IsValidPushTime(int64_t) {
    NotBuilt();
    return false;
}

void PlatformSDKMgr::Call_SetPushDescription(bool) { NotBuilt(); }

void PlatformSDKMgr::LogCompletedTutorial(int32_t) { NotBuilt(); }

void PlatformSDKMgr::LogLevel(int32_t) { NotBuilt(); }

void PlatformSDKMgr::LogAchieve(int32_t) { NotBuilt(); }

void PlatformSDKMgr::LogPlayMap(int32_t, const std::string&, const std::string&, const std::string&) {
    NotBuilt();
}

void PlatformSDKMgr::LogSpentGem(int32_t, const std::string&) { NotBuilt(); }

void PlatformSDKMgr::Call_RequestCoupon() { NotBuilt(); }

void PlatformSDKMgr::AwakeInstance() {}

bool PlatformSDKMgr::InitInstance() { return true; }

void PlatformSDKMgr::ReleaseInstance() {}
