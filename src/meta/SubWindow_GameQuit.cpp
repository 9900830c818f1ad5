#include "meta/SubWindow_GameQuit.h"

#include "core/GameMgr.h"
#include "store/PlatformSDKMgr.h"

DESCRIBE_COMPONENT(SubWindow_GameQuit, SubWindow, FIELDS(),
                   OPERATIONS(OnClick_GameQuit, OnClick_CloseBtn, OnClick_GameMore))

void SubWindow_GameQuit::OnClick_GameQuit() { GameMgr::DoQuit(); }

void SubWindow_GameQuit::OnClick_GameMore() { PlatformSDKMgr::Instance()->ShowSocial_MoreGame(); }
