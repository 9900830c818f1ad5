#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Routine.h"
#include "lobby/LobbyTypes.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Button;
}

// The layer of the interface over the lobby. It covers the lobby until that is ready, brings the top menu bar,
// and has the arrows that move the view.
class LobbyUI : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr float TempVal = 1;  // so near to an end of the lobby its arrow goes

    void Show(bool on);  // with the lobby's views
    // Covers the lobby, or uncovers it; then the lobby can be told that the player has arrived.
    void SetBlindImage(bool isOk, bool sendEventToLobby);
    bool IsShowingLoadingImg() const;
    void ShowMenu(bool bShow, bool bAll);  // the sub menus; nothing unless it is all of them

    void OnEventMoveLobbyView();
    void SetActiveViewButton(bool _isLeft, bool _isCenter);
    void OnClick_MoveLobbyView(LobbyViewMoveType _type);

    Ref<Button> lobbyViewLeftButton;
    Ref<Button> lobbyViewRightButton;
    Ref<SceneObject> goBlindImage;
    std::vector<Ref<SceneObject>> submenuObject;
    Ref<SceneObject> guideMissionEffect;
    bool _loadTutorialStroy = false;  // the first story is about to play over the lobby

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    Routine InitLobbySetting();
    void PlayMusic();
    void OnOpenSubWindow(SubWindowType _type);
    void OnCloseSubWindow(SubWindowType _type);

    bool _hasStarted = false;
    bool _firstEnable = true;  // until the lobby has been told; a window may hide this layer before that
    Listening _windowChanges;
};
