#include "store/GPGSMgr.h"

#include "core/NotBuilt.h"

void GPGSMgr::SetUseAutoLogin(bool) { NotBuilt(); }

void GPGSMgr::ReleaseInstance() {}
