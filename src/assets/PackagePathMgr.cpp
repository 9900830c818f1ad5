#include "assets/PackagePathMgr.h"

#include "core/NotBuilt.h"

void PackagePathMgr::Begin_StoreVersionCheck() { NotBuilt(); }

void PackagePathMgr::End_StoreVersionCheck(bool) { NotBuilt(); }

void PackagePathMgr::Show_VersionUpdateMsgBox() { NotBuilt(); }

void PackagePathMgr::OnCheckUpdatePackage(bool) { NotBuilt(); }
