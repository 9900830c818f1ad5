#pragma once

#include <string>
#include <vector>

#include "core/managers/SingletonComponent.h"

class StandInActivity;

// Calls the phone's activity and takes its messages, each with one text.
class AndroidMgr : public SingletonComponent<AndroidMgr> {
    DESCRIBED_COMPONENT
public:
    // What goes wrong on the other side is only logged.
    void CallJavaFuncASync(const std::string& method, const std::vector<std::string>& arguments = {});
    void Request_Coupon() { CallJavaFuncASync("checkCoupon"); }
    // The game brings no classes of its own to the phone.
    void CallStaticJar(const std::string& /*className*/, const std::vector<std::string>& /*arguments*/) {}
    void CallJar(const std::string& /*className*/, const std::vector<std::string>& /*arguments*/) {}

    // ---- Messages ----

    void CouponCheck(std::string couponMsg);
    void UpdatePackage(std::string text);
    void ThroughPackage(std::string text);
    void LoginSuccess(std::string isLogin);
    void Back_GetPGSSignedState(std::string isPGSLogined);
    void Back_CancelPreSignPGS(std::string emptyArg);
    void AndroidComponet(std::string params);

protected:
    void AwakeInstance() override;

private:
    Ref<StandInActivity> _activity;
};
