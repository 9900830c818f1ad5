#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/Component.h"

// The layer of the interface over the lobby. It covers the lobby until that is ready.
class LobbyUI : public Component {
    DESCRIBED_COMPONENT
public:
    // Covers the lobby, or uncovers it; then the lobby can be told.
    void SetBlindImage(bool isOk, bool sendEventToLobby);
    void ShowMenu(bool show, bool all);  // the sub menus; nothing unless it is all of them

    Ref<SceneObject> goBlindImage;
    std::vector<Ref<SceneObject>> submenuObject;
    bool _loadTutorialStroy = false;  // the first story is about to play over the lobby

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    Routine InitLobbySetting(bool bFirstEnable);

    bool _firstEnable = true;
};
