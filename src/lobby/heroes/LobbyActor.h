#pragma once

#include <string>
#include <vector>

#include "core/FiniteStateMachine.h"
#include "core/Game.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "engine/math/Vector3.h"
#include "engine/platform/Input.h"
#include "engine/world/Callback.h"
#include "engine/world/Component.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyTypes.h"

namespace engine {
class AnimationPlayer;
class Camera;
}  // namespace engine

class ActorEquipItem;
class ActorModelController;
class ActorNameBoard;
class LobbyActor_Status;
class PoolObjectData;
struct AnimEvent;
struct GDS_Actor;

// A place outside battle where one hero stands: in the lobby, on a stage or in a view of the interface. It
// borrows the hero's model from the pool, dresses and animates it, and lets the player pick and turn it. The
// shopkeeper is one too, with a model that the scene gives it. The kinds are in LobbyActorKinds.h.
class LobbyActor : public Component {
    DESCRIBED_COMPONENT
public:
    using LoadCallback = Callback<void(Ref<LobbyActor>)>;
    using State = FSMState<LobbyActor>;

    // ---- Loading. All four answer whether a model is there now. ----
    // In the background. Every call is reported once, with TryReLoad set when it failed; answers to another
    // token than the last are dropped.
    bool Init(int32_t actorID, int32_t level, uint64_t serial, const LoadCallback& onLoaded, bool isExplore,
              bool isStuable, int32_t token, int32_t slotIndex);
    bool Init(const DataRef<GDS_Actor>& row, int32_t level, uint64_t serial, const LoadCallback& onLoaded,
              bool isExplore, bool isStuable, int32_t token);
    // At once, and dressed.
    bool InitSync(int32_t actorID, int32_t level, uint64_t serial, const LoadCallback& onLoaded,
                  bool isExplore, bool isStuable);
    bool InitSync(const DataRef<GDS_Actor>& row, int32_t level, uint64_t serial,
                  const LoadCallback& onLoaded);
    void EquipItems();  // what the owned hero wears
    void InitStatus();
    void Clear();  // and hides the place
    void IncItemAndModelDontDestroy(std::vector<Shared<PoolObjectData>>& pinned);

    void ChangeState(State* state);  // ignored without a model, unless it is the shopkeeper

    // ---- Questions ----
    bool IsLoaded() const;
    bool IsSameActor(int32_t actorID, int32_t level, uint64_t serial) const;
    bool IsShopNpc() const;
    int32_t loadedActorID() const;  // 0 for none
    std::string actorName() const;  // a text key
    const Shared<LobbyActor_Status>& status() const { return _status; }
    Transform& actorTransform() const { return GetTransform(); }
    Ref<SceneObject> modelTransform() const;
    const Ref<ActorModelController>& GetModelController() const { return _modelController; }
    void SetModelController(const Ref<ActorModelController>& model) { _modelController = model; }

    // ---- Looks ----
    void ResetRot();
    void SetCameraType(Lobby::LobbyCameraType type, bool show);
    void PlayAnimation(ANIM_STATE state, float speed, float fadeTime);
    void PlayAni(const std::string& clipName);  // on the fixed model
    void ResumeAnimation();
    void PauseAnimation();
    bool IsAnimationEnd() const;
    void LoadNameBoard(float scale, float posY, int32_t awakeLevel);
    void UnloadNameBoard();

    // ---- Touch, in pixels ----
    void TryClickAction();
    bool ChackPickTarget(float x, float y);
    void BeginInteractive();
    void MoveInteractive(float distX, float distY);  // since the drag began: turns, and scales
    void EndInteractive() { _pickingModel = false; }

    // ---- What the kinds differ in ----
    virtual void InitLobbyActor() {}  // a model has come
    virtual void ClearLobbyActor() {}
    virtual Vector3 GetDefaultAngle() const = 0;
    virtual State* GetDefaultState() const = 0;
    virtual void OnClickAction() {}
    virtual void OnProcessing_Idle(float /*deltaTime*/) {}

    Ref<Camera> pickTargetCamera;
    Ref<SceneObject> cameraObj;  // the one of the wanted camera type is active while the hero is in focus
    Ref<SceneObject> cameraObjLeft;
    Ref<SceneObject> cameraObjZoom;
    Vector3 offset;                  // its angles in the world when it was made
    bool receiveTouchEvent = false;  // turns under a finger; the lobby tells him of taps
    bool clickAction = true;
    bool rotationAction = false;
    bool zoomAction = false;
    uint64_t actorSerial = 0;  // 0: a model that the player does not own
    bool _useShadow = true;
    LobbyActorStateType curState = LobbyActorStateType::Unknown;
    DataRef<GDS_Actor> actorScript;  // empty: nobody stands here
    Ref<SceneObject> modelTarget;    // what rays hit
    Ref<SceneObject> _fixedModel;
    float _focusDelay = 0.5f;
    bool NowAsyncload = false;
    int32_t Seq = -1;  // the token of the load that counts; 0: none does
    int32_t PosIndex = 0;
    bool TryReLoad = false;
    float _npcAngleOnNormal = 0;
    float _npcAngleOnFocus = 100;

protected:
    void Select();  // unless the lobby has a selected hero already

    void OnCreate() override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    void LoadModel();
    void LoadModelSync();
    void OnLoadComplete(Ref<ActorModelController> model, int32_t token);
    void SetUpModel(const Ref<ActorModelController>& model);
    void CallBack(bool success);
    void InitModelState();
    void UnloadModel();
    void OnAnimSyncEvent(DataRef<AnimEvent> event);
    void OnTouchEvent(TouchPhase phase, int32_t id, float curX, float curY, float distX, float distY);

    LoadCallback _funcModelLoadComplete;
    Ref<ActorModelController> _modelController;
    Shared<LobbyActor_Status> _status;
    Shared<ActorEquipItem> _EquipItem;
    Ref<ActorNameBoard> _nameBoard;
    bool _pickingModel = false;
    float _pickStartAngle = 0;
    float _pickStartScale = 1;
    bool _IsExplore = false;  // casts no shadow
    bool _IsStuable = false;
    int32_t _actorLevel = 0;
    FiniteStateMachine<LobbyActor> _FSM;
    Ref<AnimationPlayer> _animation;  // of the fixed model
};
