#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/platform/Input.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"
#include "engine/world/Shared.h"

class ActorData;
class EnvScroll;
class Lobby;
class LobbyActor;
class LobbyMenuObject;
class LobbyScrollCamera;
struct BattleActorData;

// The lobby's wide set, with the places where the current team stands. It turns touches into drags of the
// camera, and into taps on menu objects and heroes.
class LobbyScrollEnv : public Component {
    DESCRIBED_COMPONENT
public:
    enum class LobbyEnvTouchType : int32_t { None = 0, Menu, Background };

    void Init(const Ref<Lobby>& lobby);
    void Clear();

    // ---- Heroes ----
    void ReflashLobbyActorListExceptOnEable(bool force);  // without force: only if the team has changed
    void LoadLobbyActorList(const std::vector<BattleActorData>& entries);
    void UpdateLobbyActor(int32_t slot, const Shared<ActorData>& hero);  // an empty one clears the slot
    void UpdateLobbyActor(int32_t slot, const BattleActorData& entry);
    void ClearActorSlot();
    void OnChangedBattleTeamMember(int32_t, uint64_t, int32_t) { _changedBattleMemberData = true; }
    void OnChangedBattleTeamIndex(int32_t) { _changedBattleMemberData = true; }
    void OnClosedLastWindow();

    // ---- Camera and touch ----
    void SetFixedCamera(bool on) { _isFixedCamera = on; }  // touches then reach only the heroes
    bool IsFixedCamera() const { return _isFixedCamera; }
    void ApplyDefaultPos();
    void OnTouchEvent(TouchPhase phase, int32_t id, float curX, float curY, float distX, float distY);
    void OnClickEvent(int32_t id, float curX, float curY);
    static bool IsPointerOverUI();  // or a main window is on show
    static bool IsLobbyMenuObject(const Ref<SceneObject>& object);

    bool interactive = true;          // off from each enabling until the interface uncovers the lobby
    Ref<Transform> leftTopTransform;  // the ends of the area
    Ref<Transform> rightBottomTransform;
    std::vector<Ref<LobbyActor>> lobbyActorList;
    Ref<EnvScroll> envScroll;
    Ref<SceneObject> _dayEnv;
    Ref<SceneObject> _nightEnv;
    float nameBoardPosY = 0;  // 0: the heroes show no names

    // The lobby takes up its heroes anew the next time it is set up.
    inline static Lasting<bool> forceMemberUpdate;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override { EndTouch(); }
    void OnDestroy() override;

private:
    Ref<LobbyActor> SlotAt(int32_t slot) const;
    bool ShowsCurrentTeam() const;
    void ShowName(LobbyActor& hero) const;
    void BeginTouch(float x, float y);
    void EndTouch();
    Ref<SceneObject> Pick(float x, float y) const;

    Ref<LobbyScrollCamera> _lobbyCamera;
    bool _changedBattleMemberData = false;
    bool _isFixedCamera = false;
    LobbyEnvTouchType _curTouchType = LobbyEnvTouchType::None;
    bool _canTap = false;  // finger 0 last came down on the yard itself, and did not stop a glide
    Vector3 _touchStartCameraPos;
    Ref<LobbyMenuObject> _selectedMenuObject;
    Listening _teamChanges;  // they happen while a window has switched the lobby off
};
