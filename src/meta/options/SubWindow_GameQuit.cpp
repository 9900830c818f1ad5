#include "meta/options/SubWindow_GameQuit.h"

#include "core/managers/GameMgr.h"
#include "store/platform/PlatformSDKMgr.h"

DESCRIBE_COMPONENT(SubWindow_GameQuit, SubWindow, FIELDS(),
                   OPERATIONS(OnClick_GameQuit, OnClick_CloseBtn, OnClick_GameMore))

void SubWindow_GameQuit::OnClick_GameQuit() { GameMgr::DoQuit(); }

void SubWindow_GameQuit::OnClick_GameMore() { PlatformSDKMgr::Instance()->ShowSocial_MoreGame(); }
