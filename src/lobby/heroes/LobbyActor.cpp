#include "lobby/heroes/LobbyActor.h"

#include <algorithm>
#include <utility>

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorEquipItem.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "data/GameDB.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/Camera.h"
#include "engine/space/RayCast.h"
#include "engine/space/SpringBones.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/ActorNameBoard.h"
#include "lobby/heroes/LobbyActorFSM.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "ui/Helper_UI.h"
#include "ui/TouchEvent.h"

DESCRIBE_COMPONENT(LobbyActor, Component,
                   FIELDS(pickTargetCamera, cameraObj, cameraObjLeft, cameraObjZoom, receiveTouchEvent,
                          clickAction, zoomAction, _useShadow, _fixedModel, _focusDelay, _npcAngleOnNormal,
                          _npcAngleOnFocus))

static Ref<Lobby> LoadedLobby() { return LobbyMgr::IsInLobby() ? LobbyMgr::Instance()->curLobby() : nullptr; }

void LobbyActor::OnCreate() {
    offset = GetTransform().GetAngles();
    rotationAction = false;
}

void LobbyActor::OnEnable() {
    if (!receiveTouchEvent) return;
    for (auto* event : {&TouchEvent::eventBegin[0], &TouchEvent::eventMove[0], &TouchEvent::eventEnd[0]})
        Listen(*event, Bind<&LobbyActor::OnTouchEvent>(this));
}

void LobbyActor::OnUpdate() {
    if (_modelController) {
        _FSM.Update(Time::DeltaTime());
        if (_modelController) _modelController->UpdateAnimtion(Time::DeltaTime(), false);
    } else if (_fixedModel && _animation && !_animation->IsPlaying()) {
        PlayAni("IDLE_LOBBY_1");
    }
}

// ---- Loading ----

bool LobbyActor::Init(int32_t actorID, int32_t level, uint64_t serial, const LoadCallback& onLoaded,
                      bool isExplore, bool isStuable, int32_t token, int32_t slotIndex) {
    PosIndex = slotIndex;
    return Init(GameDB::Instance()->FindActor(actorID), level, serial, onLoaded, isExplore, isStuable, token);
}

bool LobbyActor::Init(const DataRef<GDS_Actor>& row, int32_t level, uint64_t serial,
                      const LoadCallback& onLoaded, bool isExplore, bool isStuable, int32_t token) {
    Seq = token;
    actorSerial = serial;
    _actorLevel = level;
    _funcModelLoadComplete = onLoaded;
    // The row alone does not tell: its model may have been dropped as a late answer.
    if (row == actorScript && _modelController) {
        InitModelState();
        CallBack(true);
    } else {
        Clear();
        actorScript = row;
        _IsExplore = isExplore;
        _IsStuable = isStuable;
        LoadModel();
    }
    InitStatus();
    return static_cast<bool>(_modelController);
}

bool LobbyActor::InitSync(int32_t actorID, int32_t level, uint64_t serial, const LoadCallback& onLoaded,
                          bool isExplore, bool isStuable) {
    _IsExplore = isExplore;
    _IsStuable = isStuable;
    return InitSync(GameDB::Instance()->FindActor(actorID), level, serial, onLoaded);
}

bool LobbyActor::InitSync(const DataRef<GDS_Actor>& row, int32_t level, uint64_t serial,
                          const LoadCallback& onLoaded) {
    Seq = 1;
    actorSerial = serial;
    _actorLevel = level;
    _funcModelLoadComplete = onLoaded;
    if (row == actorScript && _modelController) {
        InitModelState();
    } else {
        Clear();
        actorScript = row;
        LoadModelSync();
    }
    EquipItems();
    InitStatus();
    return static_cast<bool>(_modelController);
}

void LobbyActor::EquipItems() {
    if (!_modelController) return;
    if (!_EquipItem) _EquipItem = ActorEquipItem::Create(Ref<LobbyActor>(this));
    _EquipItem->UpdateRegisterEventHandleer();
    _EquipItem->EquipItemModels(modelTransform(), actorScript->ActorClassType, actorSerial);
    _modelController->SetAsPlayerModel(true, _EquipItem);
}

void LobbyActor::InitStatus() {
    if (!_status) _status = MakeShared<LobbyActor_Status>();
    if (actorScript) _status->Init(actorScript, actorSerial);
}

// Whoever counts his loads must hear of one that cannot even begin.
void LobbyActor::LoadModel() {
    if (!actorScript) return CallBack(false);
    GetObject()->SetActive(true);
    NowAsyncload = true;
    try {
        ResourceMgr::Instance()->LoadAsync_ActorModelWithToken(
            Seq, Ref<Component>(this), Bind<&LobbyActor::OnLoadComplete>(this), actorScript);
    } catch (const std::exception& error) {
        Log::Exception("LobbyActor", error);
        if (NowAsyncload) OnLoadComplete(nullptr, Seq);
    }
}

void LobbyActor::LoadModelSync() {
    if (!actorScript) return;
    GetObject()->SetActive(true);
    Log::Guarded("LobbyActor", [&] {
        OnLoadComplete(ResourceMgr::Instance()->LoadActorModel(GetObject(), actorScript), Seq);
    });
}

void LobbyActor::OnLoadComplete(Ref<ActorModelController> model, int32_t token) {
    NowAsyncload = false;
    if (Seq == 0) {
        UnloadModel();
    } else if (!model) {
        Clear();
    } else if (token == Seq && !actorScript) {
        UnloadModel();
    } else if (token == Seq) {
        if (model->GetName() == Helper_Actor::GetActorResFilename(actorScript) + "(Clone)") {
            SetUpModel(model);
            return CallBack(true);
        }
        if (!_funcModelLoadComplete) return ResourceMgr::Instance()->UnloadActorModel(model);
    }
    ResourceMgr::Instance()->UnloadActorModel(model);
    CallBack(false);
}

void LobbyActor::SetUpModel(const Ref<ActorModelController>& model) {
    UnloadModel();
    _modelController = model;
    modelTarget = model->GetObject();
    modelTarget->SetActive(true);
    modelTarget->SetParent(GetObject(), false);
    model->GetTransform().SetLocalPosition(model->defaultPivotOffset);
    model->GetTransform().SetLocalScale(Vector3::one * actorScript->ModelScale);
    ResetRot();
    model->InitModelSize();
    model->InitAnimation(actorScript);
    if (const Ref<SpringBones> springs = model->GetComponent<SpringBones>()) springs->Settle();
    model->eventAnimSync.Add(Bind<&LobbyActor::OnAnimSyncEvent>(this));
    if (!_IsExplore && _useShadow) model->InitActorShadow(GetObject(), GetTransform().GetPosition().y);
    InitModelState();
    InitLobbyActor();
}

void LobbyActor::CallBack(bool success) {
    TryReLoad = !success;
    _funcModelLoadComplete(this);
}

// The selected hero stays in focus.
void LobbyActor::InitModelState() {
    const Ref<Lobby> lobby = LoadedLobby();
    if (modelTarget && !(lobby && lobby->curSelectActor == this)) ChangeState(GetDefaultState());
}

void LobbyActor::Clear() {
    TryReLoad = false;
    if (!actorScript) return;
    ClearLobbyActor();
    UnloadModel();
    UnloadNameBoard();
    actorScript = nullptr;
    GetObject()->SetActive(false);
}

void LobbyActor::UnloadModel() {
    if (_EquipItem) _EquipItem->ReleaseItemModels();
    if (const auto model = std::exchange(_modelController, nullptr))
        ResourceMgr::Instance()->UnloadActorModel(model);
    modelTarget = nullptr;
    EndInteractive();
}

void LobbyActor::IncItemAndModelDontDestroy(std::vector<Shared<PoolObjectData>>& pinned) {
    if (_EquipItem) _EquipItem->IncDonDestroy(pinned);
    if (!_modelController) return;
    if (const auto entry = ResourceMgr::Instance()->IncDontDestroy(modelTransform())) pinned.push_back(entry);
}

void LobbyActor::ChangeState(State* state) {
    if (state == nullptr || (!_modelController && !IsShopNpc())) return;
    _FSM.Owner = this;  // a hero may be filled while hidden, before its create hook
    _FSM.ChangeState(state);
}

// ---- Questions ----

bool LobbyActor::IsLoaded() const { return !NowAsyncload && !TryReLoad && actorScript && _modelController; }

bool LobbyActor::IsSameActor(int32_t actorID, int32_t level, uint64_t serial) const {
    return actorScript && actorScript->ID == actorID && _actorLevel == level && actorSerial == serial;
}

bool LobbyActor::IsShopNpc() const {
    const Ref<Lobby> lobby = LoadedLobby();
    return lobby && lobby->lobbyShopActor() == this;
}

int32_t LobbyActor::loadedActorID() const { return actorScript ? actorScript->ID : 0; }

std::string LobbyActor::actorName() const { return actorScript ? actorScript->InName : std::string(); }

Ref<SceneObject> LobbyActor::modelTransform() const {
    return _modelController ? _modelController->GetObject() : nullptr;
}

// ---- Looks ----

void LobbyActor::ResetRot() {
    EndInteractive();  // the finger may have been lifted while he was hidden
    if (_modelController) _modelController->GetTransform().SetLocalRotation(Quaternion::identity);
}

void LobbyActor::SetCameraType(Lobby::LobbyCameraType type, bool show) {
    for (const Ref<SceneObject>& target : {cameraObj, cameraObjLeft, cameraObjZoom})
        Helper_UI::SetActive(target, false);
    switch (type) {
        case Lobby::LobbyCameraType::Default: Helper_UI::SetActive(cameraObj, show); break;
        case Lobby::LobbyCameraType::Left:
            Helper_UI::SetActive(cameraObjLeft ? cameraObjLeft : cameraObj, show);
            break;
        case Lobby::LobbyCameraType::Zoom:
            Helper_UI::SetActive(cameraObjZoom ? cameraObjZoom : cameraObj, show);
            break;
    }
    if (_fixedModel && IsShopNpc())
        _fixedModel->GetTransform().SetLocalAngles({0, show ? _npcAngleOnFocus : _npcAngleOnNormal, 0});
}

void LobbyActor::PlayAnimation(ANIM_STATE state, float speed, float fadeTime) {
    if (!_modelController) return;
    if (const Ref<SpringBones> springs = _modelController->GetComponent<SpringBones>())
        springs->SetEnabled(state != ANIM_STATE::IDLE_LOBBY_1);
    _modelController->PlayAnimation(state, -1, speed, 0, 1, fadeTime);
}

void LobbyActor::PlayAni(const std::string& clipName) {
    if (!_fixedModel || clipName.empty()) return;
    _animation = _fixedModel->GetComponent<AnimationPlayer>();
    if (_animation) _animation->Play(clipName);
}

void LobbyActor::ResumeAnimation() {
    if (_modelController) _modelController->ResumeAnimation();
}

void LobbyActor::PauseAnimation() {
    if (_modelController) _modelController->PauseAnimation();
}

bool LobbyActor::IsAnimationEnd() const { return !_modelController || _modelController->IsAnimationEnd(); }

void LobbyActor::OnAnimSyncEvent(DataRef<AnimEvent> event) {
    if (!actorScript) return;
    const GDS_Actor& row = *actorScript;
    if (event->eEventType == ANIMEVENT_TYPE::EFFECT && !FXEffectMgr::Instance()->IsSkip)
        FXEffectMgr::Instance()->CreateFXEffect(
            GetObject(), _modelController, false,
            FireEffectInfo::GetInfo(event, row.ActorRadius, row.ModelScale));
    else if (event->eEventType == ANIMEVENT_TYPE::SOUND)
        SoundMgr::Instance()->PlayEffect(
            FireSoundInfo::GetInfo(*event, row.Bundle, GDE_SoundType::ActiveSkill, row.ActorGradeType));
}

void LobbyActor::LoadNameBoard(float scale, float posY, int32_t awakeLevel) {
    if (!actorScript) return;
    if (!_nameBoard) _nameBoard = ResourceMgr::Instance()->LoadActorNameBoard();
    if (!_nameBoard)
        return Log::DebugError(
            "Error, I'm not work to Load NameBoard and I have not Found NameBoard . Sorry.");
    _nameBoard->InitLocalInfo(GetObject(), scale, posY);
    _nameBoard->InitData(actorScript, _actorLevel, actorSerial, awakeLevel, actorSerial);
}

void LobbyActor::UnloadNameBoard() {
    if (const auto board = std::exchange(_nameBoard, nullptr))
        ResourceMgr::Instance()->UnloadActorNameBoard(board);
}

// ---- Touch ----

void LobbyActor::TryClickAction() {
    if (clickAction) OnClickAction();
}

void LobbyActor::Select() {
    const Ref<Lobby> lobby = LoadedLobby();
    if (curState != LobbyActorStateType::Click && lobby && !lobby->curSelectActor)
        ChangeState(LobbyActorFSM_Click::Instance());
}

bool LobbyActor::ChackPickTarget(float x, float y) {
    if (!modelTarget) modelTarget = _fixedModel;
    if (!modelTarget || !pickTargetCamera) return false;
    // In focus he is seen through a camera of his own.
    Ref<Camera> camera = pickTargetCamera;
    for (const Ref<SceneObject>& own : {cameraObj, cameraObjLeft, cameraObjZoom})
        if (Helper_UI::IsActive(own) && own->GetComponent<Camera>()) camera = own->GetComponent<Camera>();
    return RayCast::Nearest(camera->ScreenPointToRay({x, y, 0})).GetObject() == modelTarget;
}

void LobbyActor::OnTouchEvent(TouchPhase phase, int32_t id, float curX, float curY, float distX,
                              float distY) {
    if (id != 0) return;
    if (phase == TouchPhase::Ended)
        return EndInteractive();  // also over the interface, or the drag would last
    if (TouchEvent::IsPointerOverUI()) return;
    if (phase == TouchPhase::Began && ChackPickTarget(curX, curY)) BeginInteractive();
    if (phase == TouchPhase::Moved) MoveInteractive(distX, distY);
}

void LobbyActor::BeginInteractive() {
    if (std::exchange(_pickingModel, true)) return;
    if (_modelController) _pickStartAngle = _modelController->GetTransform().GetLocalAngles().y;
    _pickStartScale = GetTransform().GetLocalScale().x;
}

void LobbyActor::MoveInteractive(float distX, float distY) {
    if (!_pickingModel) return;
    if (rotationAction && _modelController)
        _modelController->GetTransform().SetLocalAngles({0, _pickStartAngle - distX, 0});
    if (zoomAction)
        GetTransform().SetLocalScale(Vector3::one * std::clamp(_pickStartScale + distY * 0.01f, 0.8f, 2.5f));
}
