#include "store/shop/CachaMgr.h"

bool CachaMgr::InitInstance() { return true; }

void CachaMgr::ReleaseInstance() {}
