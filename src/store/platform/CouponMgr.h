#pragma once

#include <string>

#include "core/managers/SingletonComponent.h"

// Redeems the coupon code that the phone's side hands over.
class CouponMgr : public SingletonComponent<CouponMgr> {
    DESCRIBED_COMPONENT
public:
    void Respone_GetCouponCode(const std::string& resCouponCode);
    void Begin_UseCoupon();
    void End_UseCoupon(const std::string& error);
    void Request_GetCouponCode() {}
    const std::string& couponCode() const { return _couponCode; }
    void ClearCouponCode() { _couponCode.clear(); }

protected:
    void ReleaseInstance() override;

private:
    std::string _couponCode;
};
