#include "store/GPGSMgr.h"

void GPGSMgr::ReleaseInstance() {}
