#include "store/platform/GPGSMgr.h"

#include "engine/platform/Preferences.h"

void GPGSMgr::SetUseAutoLogin(bool use) { Preferences::SetInt(PGS_AUTO_LOGIN_KEY, use ? 1 : 0); }

void GPGSMgr::ReleaseInstance() { eventChangedLoginState.Clear(); }
