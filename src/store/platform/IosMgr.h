#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"

// The twin of AndroidMgr for another kind of phone; only its messages do anything.
class IosMgr : public SingletonComponent<IosMgr> {
    DESCRIBED_COMPONENT
public:
    static constexpr bool USE_IOS_LOG = false;

    void CouponRecvCheck(std::string code);
    void UpdatePackage(std::string text);
    void ThroughPackage(std::string text);
    void SetLog(std::string text);
    void CallShowToastMsg(const std::string& text, int32_t duration);
    std::string DNSResolvedIPAddress(const std::string&) { return {}; }
    std::string GetSystemLanguage() const { return {}; }
    void CalliOSUpdateChecker() {}
    void Request_Coupon() {}
    void Log(const std::string&) {}
    void OnLogEvent(const std::string& /*condition*/, const std::string& /*stackTrace*/, int32_t /*type*/) {}
};
