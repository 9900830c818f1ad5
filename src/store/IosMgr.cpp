#include "store/IosMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(IosMgr, SingletonComponent<IosMgr>, FIELDS())

void IosMgr::CouponRecvCheck(std::string) { NotBuilt(); }

void IosMgr::UpdatePackage(std::string) { NotBuilt(); }

void IosMgr::ThroughPackage(std::string) { NotBuilt(); }

void IosMgr::SetLog(std::string) { NotBuilt(); }

void IosMgr::CallShowToastMsg(const std::string&, int32_t) { NotBuilt(); }
