#include "store/CouponMgr.h"

DESCRIBE_COMPONENT(CouponMgr, SingletonComponent<CouponMgr>, FIELDS())

void CouponMgr::ReleaseInstance() {}
