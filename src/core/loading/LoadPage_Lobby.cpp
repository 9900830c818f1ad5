#include "core/loading/LoadPage_Lobby.h"

#include <algorithm>

#include "engine/Time.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/LobbyUI.h"
#include "presentation/effects/FadeCamera.h"
#include "store/platform/PlatformSDKMgr.h"
#include "story/StoryMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LoadPage_Lobby, LoadPage_Normal, FIELDS(_fadeCamera, _fadeOutDuration))

bool LoadPage_Lobby::OpenLoadPage() {
    if (!LoadPage_Normal::OpenLoadPage()) return false;
    UIMgr::Instance()->RemoveRootIntroImage();
    return true;
}

Routine LoadPage_Lobby::OnProcess_Close() {
    co_await NextFrame();
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    const bool isBeginner = tutorials->IsPlayingFirstTutorial();
    const bool isGuest = PlatformSDKMgr::Instance()->platform_loginType == LoginType::Guest;
    if (isGuest && isBeginner && !tutorials->IsCompletedTutorial(TutorialMgr::_createNickTutorial)) {
        tutorials->Trigger_Login();
        co_await WaitSeconds(0.5f);
    } else if (isBeginner && !tutorials->IsCompletedTutorial(TutorialMgr::_firstLobbyStoryTutorial)) {
        co_await WaitForStoryIntro();
    }
    End();
}

void LoadPage_Lobby::TellLobbyOfStory() {
    if (const Ref<LobbyUI> lobby = LobbyMgr::Instance()->curLobbyUI) lobby->_loadTutorialStroy = true;
}

Routine LoadPage_Lobby::WaitForStoryIntro() {
    constexpr float patience = 3;
    const Ref<StoryMgr> story = StoryMgr::Instance();
    story->_bWaitIntroFadeIn = true;
    TellLobbyOfStory();
    for (float waited = 0; !story->_curDialog && waited < patience; waited += Time::DeltaTime())
        co_await NextFrame();
    if (_fadeCamera) co_await FadeOut();

    TellLobbyOfStory();
    story->_bWaitIntroFadeIn = false;
    if (!story->_curDialog) co_return;
    for (float waited = 0; !story->_bDoneChapterIntroFadeIn && waited < patience; waited += Time::DeltaTime())
        co_await NextFrame();
}

Routine LoadPage_Lobby::FadeOut() {
    for (float elapsed = 0; elapsed < _fadeOutDuration;) {
        elapsed += Time::DeltaTime();
        _fadeCamera->setOpacity(std::clamp(1 - elapsed / _fadeOutDuration, 0.0f, 1.0f));
        co_await NextFrame();
    }
}
