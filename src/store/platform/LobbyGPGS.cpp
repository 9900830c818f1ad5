#include "store/platform/LobbyGPGS.h"

#include "engine/platform/Log.h"
#include "engine/ui/WidgetAnimator.h"
#include "store/platform/GPGSMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(LobbyGPGS, Component, FIELDS(_GoogleImage, _GoogleGroup),
                   OPERATIONS(CallAndroidLogin, CallAndroidSignOut, CallShowLeaderBoard,
                              CallShowAchievements))

void LobbyGPGS::OnEnable() {
    Listen(GPGSMgr::eventChangedLoginState, Bind<&LobbyGPGS::OnChangedLoginState>(this));
    Helper_UI::SetActive(_GoogleImage, true);
    OnChangedLoginState(false);
}

void LobbyGPGS::OnChangedLoginState(bool isLogin) {
    Log::DebugInfo("Login Success");
    if (std::exchange(aniLoginState, isLogin) != isLogin && _GoogleGroup)
        _GoogleGroup->SetBool("Google", isLogin);
}

void LobbyGPGS::CallAndroidLogin() {
    if (GPGSMgr::Instance()->isLogin())
        OnChangedLoginState(!aniLoginState);
    else
        GPGSMgr::Instance()->SignGPGS();
}

void LobbyGPGS::CallAndroidSignOut() { GPGSMgr::Instance()->SignOutGPGS(); }
void LobbyGPGS::CallShowLeaderBoard() { GPGSMgr::Instance()->ShowallLeaderboard(); }
void LobbyGPGS::CallShowAchievements() { GPGSMgr::Instance()->ShowallAchievements(); }
