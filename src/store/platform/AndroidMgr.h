#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"

// Calls the phone's activity and takes its messages, each with one text.
class AndroidMgr : public SingletonComponent<AndroidMgr> {
    DESCRIBED_COMPONENT
public:
    void CallJavaFuncASync(const std::string& method, const std::vector<std::string>& arguments = {});
    void Request_Coupon();

    void CouponCheck(std::string couponMsg);
    void UpdatePackage(std::string text);
    void ThroughPackage(std::string text);
    void LoginSuccess(std::string isLogin);
    void Back_GetPGSSignedState(std::string isPGSLogined);
    void Back_CancelPreSignPGS(std::string emptyArg);
};
