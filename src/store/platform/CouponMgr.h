#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/managers/SingletonComponent.h"
#include "engine/world/Callback.h"

// Redeems the coupon code that the phone's side hands over. The goods come by mail; the player hears only of a
// failure. A code is worth something, so none is logged.
class CouponMgr : public SingletonComponent<CouponMgr> {
    DESCRIBED_COMPONENT
public:
    using Form = std::vector<std::pair<std::string, std::string>>;
    using Answer = Callback<void(std::string)>;  // the error; empty for none

    static std::string baseCouponURL();  // the setting "couponUrl"

    void Respone_GetCouponCode(const std::string& resCouponCode);
    void Begin_UseCoupon();  // keeps the code, and does nothing, outside the lobby and during a tutorial
    void End_UseCoupon(std::string error);
    void Request_GetCouponCode() {}
    const std::string& couponCode() const { return _couponCode; }
    void ClearCouponCode() { _couponCode.clear(); }

    Shared<Form> MakeRequestCouponData();
    Shared<Form> MakeWWWForm(const Shared<Form>& post);
    // In place of the one under way, which is never answered then.
    void Send_CouponServer(const Shared<Form>& form, const Answer& callback);

    bool showLog = false;

protected:
    void ReleaseInstance() override { _sendCouponEnumerator.Stop(); }

private:
    Routine OnProcess_Send(Shared<Form> form, std::string code, Answer callback);
    std::string Judge(const std::string& reply, const std::string& code) const;
    void Log(const std::string& line) const;

    std::string _couponCode;
    RoutineHandle _sendCouponEnumerator;
};

// Marks where the publisher's own coupon page would be.
class BriskenCoupon : public Component {
    DESCRIBED_COMPONENT
};
