#include "lobby/LobbyUI.h"

#include <utility>

#include "core/LoadTaskMgr.h"
#include "engine/ui/Canvas.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "presentation/SoundMgr.h"
#include "store/PlatformSDKMgr.h"
#include "story/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/UIMgr.h"

DESCRIBE_COMPONENT(LobbyUI, Component, FIELDS(goBlindImage, submenuObject))

void LobbyUI::OnCreate() { LobbyMgr::Instance()->curLobbyUI = this; }

void LobbyUI::OnStart() {
    const Ref<Canvas> canvas = GetObject()->GetComponentInParents<Canvas>();
    UIMgr::Instance()->InitDefaultUI(canvas ? canvas->GetObject() : nullptr, GetObject());
    if (UIMgr::Instance()->IsOpenWindowList()) GetObject()->SetActive(false);
}

void LobbyUI::OnEnable() { StartRoutine(InitLobbySetting(std::exchange(_firstEnable, false))); }

void LobbyUI::OnDestroy() {
    if (LobbyMgr::IsInLobby() && LobbyMgr::Instance()->curLobbyUI == this)
        LobbyMgr::Instance()->curLobbyUI = nullptr;
}

// The lobby shows when nothing covers it any more: no loading page and no first steps of a new player.
Routine LobbyUI::InitLobbySetting(bool bFirstEnable) {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    while (tutorials->IsPlayingFirstTutorial() &&
           PlatformSDKMgr::Instance()->platform_loginType == LoginType::Guest &&
           !tutorials->IsCompletedTutorial(TutorialMgr::_createNickTutorial))
        co_await NextFrame();
    const auto isStoryNext = [&] {
        return _loadTutorialStroy && tutorials->IsPlayingFirstTutorial() &&
               !tutorials->IsCompletedTutorial(TutorialMgr::_firstLobbyStoryTutorial);
    };
    while (LoadTaskMgr::Instance()->IsLoading && !isStoryNext()) co_await NextFrame();

    if (!_loadTutorialStroy) SoundMgr::Instance()->PlayBGM("BGM_Lobby", true, 1, 1);
    SetBlindImage(false, bFirstEnable);
}

void LobbyUI::SetBlindImage(bool isOk, bool sendEventToLobby) {
    Helper_UI::SetActive(goBlindImage, isOk);
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    if (!isOk && sendEventToLobby && lobby) lobby->OnEndLobbyLoadingImg();
}

void LobbyUI::ShowMenu(bool show, bool all) {
    if (!all) return;
    for (const Ref<SceneObject>& menu : submenuObject) Helper_UI::SetActive(menu, show);
}
