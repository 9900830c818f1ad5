#include "store/CouponMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(CouponMgr, SingletonComponent<CouponMgr>, FIELDS())

void CouponMgr::Respone_GetCouponCode(const std::string&) { NotBuilt(); }

void CouponMgr::Begin_UseCoupon() { NotBuilt(); }

void CouponMgr::End_UseCoupon(const std::string&) { NotBuilt(); }

void CouponMgr::ReleaseInstance() {}
