#include "store/CachaMgr.h"

#include "core/NotBuilt.h"

void CachaMgr::OpenCachaWindow(GDE_RewardType, bool) { NotBuilt(); }

bool CachaMgr::InitInstance() { return true; }

void CachaMgr::ReleaseInstance() {}
