#include "store/AndroidMgr.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(AndroidMgr, SingletonComponent<AndroidMgr>, FIELDS())

void AndroidMgr::CallJavaFuncASync(const std::string&, const std::vector<std::string>&) { NotBuilt(); }

void AndroidMgr::Request_Coupon() { NotBuilt(); }

void AndroidMgr::CouponCheck(std::string) { NotBuilt(); }

void AndroidMgr::UpdatePackage(std::string) { NotBuilt(); }

void AndroidMgr::ThroughPackage(std::string) { NotBuilt(); }

void AndroidMgr::LoginSuccess(std::string) { NotBuilt(); }

void AndroidMgr::Back_GetPGSSignedState(std::string) { NotBuilt(); }

void AndroidMgr::Back_CancelPreSignPGS(std::string) { NotBuilt(); }
