#include "store/platform/IosMgr.h"

#include "assets/PackagePathMgr.h"
#include "engine/platform/Log.h"
#include "store/platform/CouponMgr.h"

DESCRIBE_COMPONENT(IosMgr, SingletonComponent<IosMgr>, FIELDS())

void IosMgr::CouponRecvCheck(std::string code) { CouponMgr::Instance()->Respone_GetCouponCode(code); }

void IosMgr::UpdatePackage(std::string) { PackagePathMgr::Instance()->End_StoreVersionCheck(true); }

void IosMgr::ThroughPackage(std::string) {
    engine::Log::Info("Through IOS Package");
    PackagePathMgr::Instance()->End_StoreVersionCheck(false);
}

void IosMgr::SetLog(std::string text) { engine::Log::DebugInfo("iOS Log : " + text); }

void IosMgr::CallShowToastMsg(const std::string&, int32_t) { engine::Log::Info("Show Toast Msg"); }
