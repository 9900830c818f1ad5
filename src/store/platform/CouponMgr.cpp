#include "store/platform/CouponMgr.h"

DESCRIBE_COMPONENT(CouponMgr, SingletonComponent<CouponMgr>, FIELDS())

void CouponMgr::ReleaseInstance() {}
