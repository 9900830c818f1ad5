#include "store/platform/GPGSMgr.h"

void GPGSMgr::ReleaseInstance() {}
