#include "lobby/bar/LobbyUI.h"

#include <algorithm>
#include <array>

#include "core/loading/LoadTaskMgr.h"
#include "engine/space/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/world/Transform.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMgr.h"
#include "lobby/bar/TopMenuBar.h"
#include "presentation/sound/SoundMgr.h"
#include "store/platform/PlatformSDKMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Helper_UI.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(LobbyUI, Component,
                   FIELDS(lobbyViewLeftButton, lobbyViewRightButton, goBlindImage, submenuObject,
                          guideMissionEffect))

// The effect on the guide mission would shine through these.
constexpr std::array coveringTypes{SubWindowType::guideWindow, SubWindowType::attendance,
                                   SubWindowType::globalMenu};

void LobbyUI::OnCreate() {
    LobbyMgr::Instance()->curLobbyUI = this;
    if (lobbyViewLeftButton)
        lobbyViewLeftButton->clicked.Add(
            Bind<&LobbyUI::OnClick_MoveLobbyView>(this, LobbyViewMoveType::Left));
    if (lobbyViewRightButton)
        lobbyViewRightButton->clicked.Add(
            Bind<&LobbyUI::OnClick_MoveLobbyView>(this, LobbyViewMoveType::Right));
    _windowChanges.Add(UIMgr::eventOpenSubWindow, Bind<&LobbyUI::OnOpenSubWindow>(this));
    _windowChanges.Add(UIMgr::eventClosedSubWindow, Bind<&LobbyUI::OnCloseSubWindow>(this));
    // No view brings it back when it hid at its start behind a window that has none of its own.
    _windowChanges.Add(UIMgr::eventClosedLastWindow, Bind<&LobbyUI::Show>(this, true));
}

void LobbyUI::OnStart() {
    const Ref<UIMgr> windows = UIMgr::Instance();
    const Ref<Canvas> canvas = GetObject()->GetComponentInParents<Canvas>();
    _hasStarted = true;
    windows->InitDefaultUI(canvas ? canvas->GetObject() : nullptr, GetObject());
    if (windows->IsOpenWindowList()) Show(false);
    windows->LoadTopMenu();
    if (windows->topMenu)
        windows->topMenu->updateModeMainWindowUI();  // the lobby's, unless a window came first
}

// Hidden before its start it would bring no top menu bar; the start hides it then.
void LobbyUI::Show(bool on) {
    // Under a window that comes with the lobby it does not get to the end of its start.
    if (!on && _hasStarted && _firstEnable) PlayMusic();
    if (on || _hasStarted) GetObject()->SetActive(on);
}

void LobbyUI::OnEnable() {
    Listen(LobbyMgr::eventMoveLobbyView, Bind<&LobbyUI::OnEventMoveLobbyView>(this));
    StartRoutine(InitLobbySetting());
}

void LobbyUI::OnDestroy() {
    if (LobbyMgr::Exists() && LobbyMgr::Instance()->curLobbyUI == this)
        LobbyMgr::Instance()->curLobbyUI = nullptr;
}

// The lobby shows when nothing covers it any more: no loading page and no first steps of a new player.
Routine LobbyUI::InitLobbySetting() {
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
    PlayMusic();
    SetBlindImage(false, _firstEnable);
}

void LobbyUI::PlayMusic() {
    if (!_loadTutorialStroy) SoundMgr::Instance()->PlayBGM("BGM_Lobby", true, 1, 1);
}

void LobbyUI::SetBlindImage(bool isOk, bool sendEventToLobby) {
    Helper_UI::SetActive(goBlindImage, isOk);
    const Ref<Lobby> lobby = LobbyMgr::Instance()->curLobby();
    if (isOk || !lobby) return;
    lobby->AllowTouches();
    if (!sendEventToLobby) return;
    _firstEnable = false;
    lobby->OnEndLobbyLoadingImg();
}

bool LobbyUI::IsShowingLoadingImg() const { return Helper_UI::IsActive(goBlindImage); }

void LobbyUI::ShowMenu(bool bShow, bool bAll) {
    if (!bAll) return;
    for (const Ref<SceneObject>& menu : submenuObject) Helper_UI::SetActive(menu, bShow);
}

void LobbyUI::OnEventMoveLobbyView() {
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return;
    const float x = camera->GetTransform().GetPosition().x;
    const bool isAtLeftEnd = x <= LobbyMgr::Instance()->lobbyMinX + TempVal;
    const bool isAtRightEnd = x >= LobbyMgr::Instance()->lobbyMaxX - TempVal;
    SetActiveViewButton(!isAtLeftEnd, !isAtLeftEnd && !isAtRightEnd);
}

void LobbyUI::SetActiveViewButton(bool _isLeft, bool _isCenter) {
    Helper_UI::SetActive(lobbyViewLeftButton, _isLeft || _isCenter);
    Helper_UI::SetActive(lobbyViewRightButton, _isCenter || !_isLeft);
}

void LobbyUI::OnClick_MoveLobbyView(LobbyViewMoveType _type) {
    LobbyMgr::Instance()->MoveDefaultLobbyView(_type);
}

void LobbyUI::OnOpenSubWindow(SubWindowType _type) {
    if (std::ranges::count(coveringTypes, _type) > 0) Helper_UI::SetActive(guideMissionEffect, false);
}

void LobbyUI::OnCloseSubWindow(SubWindowType _type) {
    const auto isOpen = [](SubWindowType type) { return UIMgr::Instance()->IsOpenSubWindowList(type); };
    if (std::ranges::count(coveringTypes, _type) > 0 && std::ranges::none_of(coveringTypes, isOpen))
        Helper_UI::SetActive(guideMissionEffect, true);
}
