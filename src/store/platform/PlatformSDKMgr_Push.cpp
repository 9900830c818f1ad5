#include "store/platform/PlatformSDKMgr.h"

#include "core/storage/Push.h"
#include "net/ServerTime.h"
#include "store/platform/LocalPush.h"

using DataStorage::Push;

// The stored timer is the whole registration: nothing shows a notification.
void PlatformSDKMgr::Call_LocalPushRegister(const LocalPush& pushInfo) {
    if (usePlatform && IsValidPushTime(pushInfo.after))
        Push::SavePushTimer(pushInfo.pushId, static_cast<int32_t>(pushInfo.after));
}

void PlatformSDKMgr::Call_LocalPushUnregister(int32_t pushId, PushType) {
    if (usePlatform) Push::UnRegisterPush(pushId);
}

bool PlatformSDKMgr::IsValidPushTime(int64_t pushTime) const {
    if (!Push::LoadAllPushAlram()) return false;
    if (pushTime <= 0 || !Push::LoadPushOptionTimer()) return true;
    const Push::TimeSpan due =
        ServerTime::Instance()->Now().AddSeconds(pushTime).GetTicks() % DateTime::ticksPerDay;
    // "24:30" is half past midnight.
    const auto timeOfDay = [](Push::TimeSpan span) {
        return span > DateTime::ticksPerDay ? span - DateTime::ticksPerDay : span;
    };
    const Push::TimeSpan start = timeOfDay(Push::LoadStartTimeSpan());
    const Push::TimeSpan end = timeOfDay(Push::LoadEndTimeSpan());
    const bool isQuiet = start <= end ? start <= due && due <= end : start <= due || due <= end;
    return !isQuiet;
}

void PlatformSDKMgr::Call_LoadPushDescription() {
    if (usePlatform) pushOption->lastRequestType = PushOption::RequestType::Load;
}

void PlatformSDKMgr::Call_SetPushDescription(bool) {
    Call_SetPushDescription(false, false, false, false, false, false, false);
}

void PlatformSDKMgr::Call_SetPushDescription(bool, bool, bool, bool, bool, bool, bool) {
    if (usePlatform) pushOption->lastRequestType = PushOption::RequestType::Setting;
}
