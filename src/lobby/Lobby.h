#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"
#include "engine/world/Routine.h"
#include "engine/world/Shared.h"
#include "engine/world/Type.h"
#include "lobby/LobbyTypes.h"
#include "ui/windows/SubWindowType.h"

namespace engine {
class Camera;
}

class ActorData;
class LobbyActor;
class LobbyScrollCamera;
class LobbyScrollEnv;
struct BattleActorData;

// The lobby's scene. It brings up the set and the interface, sees to all that waits for the player on arrival
// (an unfinished battle, popups, tutorials, purchases, a new day), and focuses on a selected hero. Windows
// switch it off while they cover it.
class Lobby : public Component {
    DESCRIBED_COMPONENT
public:
    DESCRIBED_NESTED_ENUM(LobbyCameraType, int32_t, Default = 0, Left, Zoom)

    // ---- The set ----
    void LoadLobbyTheme(LobbyThemeType) { LoadEnvironment(); }
    void LoadEnvironment();
    void UnloadEnvironment();
    void SetFixedCamera(bool on);
    void ApplyDefaultPos();
    void AllowTouches();  // until it is next switched off

    // ---- Heroes ----
    void ClearActorSlot();
    void ReflashLobbyActorListExceptOnEable(bool force);
    void LoadLobbyActorList(const std::vector<BattleActorData>& entries);
    std::vector<Ref<LobbyActor>> GetLobbyActorList() const;  // by slot
    const Ref<LobbyActor>& lobbyShopActor() const { return _lobbyShopActor; }
    // Empty when that hero is not in the lobby.
    Ref<LobbyActor> FindLobbyActor(const Shared<ActorData>& hero) const;
    // The hero with that row, selected, with its window opening; empty when it is not in the lobby.
    Ref<LobbyActor> FocusToActor(int32_t actorid);
    // A hero has changed. Those that the lobby does not show are ignored.
    void RefresLobbyActor(const Shared<ActorData>& hero);  // its equipment or level
    void UpdateActorStat(const Shared<ActorData>& hero);
    void ResetLocalRot(const Shared<ActorData>& hero);  // turns it to the front

    // ---- Focus; an empty hero means none ----
    void SetCurActor(const Ref<LobbyActor>& actor);
    void ProcessFocusCamera(const Ref<LobbyActor>& actor);  // hides or blurs the rest
    void SetLobbyCamera(const Ref<LobbyActor>& owner, LobbyCameraType cameraType);
    void SetCurActorCamera(LobbyCameraType cameraType);

    // ---- Arrival ----
    void OnEndLobbyLoadingImg();  // the interface uncovers the lobby
    void TryForcedContent();
    bool TryForcedContent_Tutorial();                          // whether one runs now
    bool TryForcedContent_ContinueBattle(bool openAutoPopup);  // whether a battle is offered or taken up
    bool TryForcedContent_MissionClear();
    void InitAutoPopupList();
    void OnClosedSubWindow(SubWindowType type);
    void OnMsgBoxEvent_ContinueBattle(bool ok);
    void OnMsgBoxEvent_ContinueExpedition(bool) {}
    void LoadFirstTutorialStory();  // once the player has a name
    void OnEscapeProcess();         // offers to quit

    Ref<LobbyScrollCamera> lobbyCamera;
    Ref<LobbyScrollEnv> _lobbyEnv;
    Ref<Camera> _lobbyCam;
    Ref<Camera> _blurCam;  // draws what is not in focus
    Ref<SceneObject> _lobbyNpc;
    Ref<LobbyActor> _lobbyShopActor;
    bool _useHideOnUnfocused = true;
    bool _useBlurOnUnfocused = false;
    bool _IsCartoonPrologue = false;  // the back key does nothing
    Ref<LobbyActor> curSelectActor;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { _isAutoPopup = false; }
    void OnDestroy() override;

private:
    static bool TryAttendance();
    Routine ContinueFirstBattle();
    Routine ProcessFocusCam(float delay, Ref<LobbyActor> actor);
    std::vector<Ref<SceneObject>> Figures() const;
    void BlurAround(const Ref<SceneObject>& focused);
    Routine LoadFirstTutorialStoryRoutine();
    Routine FadeIntoFirstStory();

    int32_t _curActorSlot = -1;
    RoutineHandle _runningProcessCam;
    bool _isAutoPopup = false;  // the popups were gathered since the lobby was last switched on
    bool _endloadingImg = false;
    int32_t UpdateCheck = 0;
};
