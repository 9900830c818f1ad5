#include "battle/actor/Actor.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorAttack.h"
#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorSound.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/TeleportHitTarget.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/BattleActorData.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/ActorFSM_Mes.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/pools/ObjectPoolMgr.h"
#include "core/util/TypeName.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "engine/space/SpringBones.h"
#include "engine/text/Format.h"
#include "engine/walk/WalkAgent.h"
#include "engine/world/Transform.h"
#include "presentation/scenery/SceneTools.h"

DESCRIBE_COMPONENT(Actor, Component, FIELDS())

// ---- Handles ----

template <class Handle> void Actor::AddHandle() {
    const Shared<ActorHandle> handle = MakeShared<Handle>(*this);
    _handleArray[static_cast<size_t>(handle->handleType())] = handle;
}

template <class Handle> Handle& Actor::HandleAt(ActorHandleType type) const {
    return static_cast<Handle&>(*_handleArray[static_cast<size_t>(type)]);
}

ActorModel& Actor::actorModel() const { return HandleAt<ActorModel>(ActorHandleType::Model); }
ActorStatus& Actor::actorStatus() const { return HandleAt<ActorStatus>(ActorHandleType::Status); }
ActorAbility& Actor::actorAbility() const { return HandleAt<ActorAbility>(ActorHandleType::Ability); }
ActorAnimation& Actor::actorAnimation() const { return HandleAt<ActorAnimation>(ActorHandleType::Animation); }
ActorMove& Actor::actorMove() const { return HandleAt<ActorMove>(ActorHandleType::Move); }
ActorAttack& Actor::actorAttack() const { return HandleAt<ActorAttack>(ActorHandleType::Attack); }
ActorEffect& Actor::actorEffect() const { return HandleAt<ActorEffect>(ActorHandleType::Effect); }
ActorSkill& Actor::actorSkill() const { return HandleAt<ActorSkill>(ActorHandleType::Skill); }
ActorAffect& Actor::actorAffect() const { return HandleAt<ActorAffect>(ActorHandleType::Affect); }
ActorSound& Actor::actorSound() const { return HandleAt<ActorSound>(ActorHandleType::Sound); }
ActorEventHandle& Actor::eventHandle() const { return HandleAt<ActorEventHandle>(ActorHandleType::Event); }

bool Actor::InitHandle() {
    if (!_handleArray[0] || _initializedHandle) return true;
    _initializedHandle = true;
    return std::ranges::all_of(_handleArray,
                               [](const Shared<ActorHandle>& handle) { return handle->Init(); });
}

void Actor::UpdateHandle(float _delta_time) {
    for (const Shared<ActorHandle>& handle : _handleArray)
        if (_initializedHandle) handle->Update(_delta_time);
}

void Actor::ReleaseHandle() {
    if (!std::exchange(_initializedHandle, false)) return;
    for (const Shared<ActorHandle>& handle : _handleArray) handle->Release();
}

// The slots stay filled: a handle that is released still speaks to those before it.
void Actor::DestoryHandle() {
    ReleaseHandle();
    for (const Shared<ActorHandle>& handle : _handleArray) handle->Destory();
}

// ---- Life ----

void Actor::OnCreate() {
    teleportHitTarget = MakeShared<TeleportHitTarget>(*this);
    AddHandle<ActorModel>();
    AddHandle<ActorEventHandle>();
    AddHandle<ActorStatus>();
    AddHandle<ActorAbility>();
    AddHandle<ActorAnimation>();
    AddHandle<ActorMove>();
    AddHandle<ActorAttack>();
    AddHandle<ActorEffect>();
    AddHandle<ActorSkill>();
    AddHandle<ActorAffect>();
    AddHandle<ActorSound>();
    for (const Shared<ActorHandle>& handle : _handleArray) handle->Awake();

    AwakeInfluenceContainer();
    if (!GetComponent<ShaderLOD>()) GetObject()->AddComponent<ShaderLOD>();
}

void Actor::OnEnable() {
    Listen(ObjectPoolMgr::eventClearObjectPool, Bind<&Actor::OnEvent_ClearObjectPool>(this));
}

void Actor::OnDestroy() { DestoryHandle(); }

void Actor::OnEvent_ClearObjectPool() { ResourceMgr::Instance()->UnloadActorBase(this); }

bool Actor::Init(const Ref<BattleStage>& _battle_stage, ActorType _actor_type, const BattleActorData& _data,
                 State* _default_state) {
    _latestAttackTarget = nullptr;
    RemoveInfluences();
    _playWakeupCine = _data._playWakeupCine;
    _useIdleReady = _data._useIdleReady;
    if (_useIdleReady) _wakeReadyRadius = _data._WakeReadyRadius;
    _aiLevel = _data._aiLevel;
    _hpGaugeCount = _data._hpGaugeCount;
    _bPlayDeathAni = _data._bPlayDeathAni;
    _dieAniType = _data._dieAniType;

    _battleStage = _battle_stage;
    if (!_battleStage) {
        Log::DebugError("invalid battlestage");
        return false;
    }
    actorServerSerial = _data.actorSerial;
    slotIndex = _data.slotIndex;
    startPosIndex = _data.fixedFieldPosIndex;
    if (!SetActorScript(_data.actorID) || !InitActor(_actor_type, _data, _default_state)) return false;

    _battleActorUniqueID = _battleStage->popBattleActorUniqueID();
    GetObject()->SetParent(_battleStage->stageTransform().GetObject());
    return true;
}

bool Actor::SetActorScript(int32_t _actor_id) {
    _actor_script = GameDB::Instance()->FindActor(_actor_id);
    if (!_actor_script) Log::DebugError(FormatText("invalid actorID({0})", _actor_id));
    return static_cast<bool>(_actor_script);
}

bool Actor::InitActor(ActorType _actor_type, const BattleActorData& _data, State* _default_state) {
    GetObject()->name = _actor_script->InName;
    _actorID = _data.actorID;
    _actorLevel = _data.actorLevel;
    GetTransform().SetPosition(_data.spawnPos);
    GetTransform().SetRotation(_data.spawnRot);
    SetActorType(_actor_type);
    inFieldRatioAttackPower = _data.inFieldRatioAttackPower;
    inFieldRatioMagicPower = _data.inFieldRatioMagicPower;
    inFieldRatioMaxHP = _data.inFieldRatioMaxHP;
    inFieldRatioEnergyRegen = _data.inFieldRatioEnergyRegen;
    inFieldRatioDefense = _data.inFieldRatioDefense;
    inFieldRatioResist = _data.inFieldRatioResist;
    isShowingSpecialBGEffect = false;

    if (!InitHandle()) return false;
    actorStatus().InitDefaultStat(_actorLevel, _actor_script);
    ForgetStateMemory();
    InitHUD_HPBar();
    InitHUD_InflunceGrid();

    // The first state is entered before the unit has its radius and its agent.
    _FSM.Configure(this, _default_state);
    _radius = _actor_script->ActorRadius * actorModel().actorModelRadius();
    InitNavAgent();
    RotateToDest(false, Quaternion::identity);
    if (const Ref<SceneObject> model = actorModel().modelTransform())
        if (const Ref<SpringBones> springs = model->GetComponent<SpringBones>()) springs->SetEnabled(true);
    return true;
}

// Nothing of the last life may decide anything, or the same seed would give another battle.
void Actor::ForgetStateMemory() {
    _remainedNextNormalAttack = _spawnedBattleTime = _timeToStartSpawn = _delayToMoveFromAttack = 0;
    _bReservedDie = _bStartSummonInBattleField = _isEntranceDue = false;
    _remainedTimeForState = 1.0f;
    _nextStayProcTime = _moveEnterTime = _radius = 0;
    _moveStartPos = {};
    _skillSoundType = GDE_SoundType::None;
}

void Actor::InitNavAgent() {
    if (!_NavAgent) {
        _NavAgent = GetObject()->AddComponent<WalkAgent>();
        _NavAgent->brakes = false;
        _NavAgent->acceleration = 99999;
        _NavAgent->angularSpeed = 8888;
    }
    _NavAgent->SetEnabled(true);
    _NavAgent->avoidance = isPlayerType() ? Avoidance::None : Avoidance::Low;
    _NavAgent->radius = _radius;
    _NavAgent->height = 1;
    _NavAgent->drivesPosition = _NavAgent->drivesRotation = true;
    _NavAgent->Warp(position());
    actorMove().SetNavAgent(_NavAgent);
}

void Actor::UpdateActor(float _delta_time) {
    if (!_initializedHandle) return;
    if (_pause)
        _delta_time *= 0.001f;
    else if (_globalCooltime > 0)
        _globalCooltime -= _delta_time;
    _FSM.Update(_delta_time);
    UpdateHandle(_delta_time);
}

void Actor::Release() {
    _FSM.ChangeState(nullptr);
    _FSM.Reset();
    curState = ActorStateType::None;
    _isMasterActor = false;
    ReleaseDialog();
    ReleaseHUD_HPBar();
    ReleaseHandle();

    isShowingSpecialBGEffect = false;
    _battleStage = nullptr;
    _actorID = _actorLevel = _macroIndex = 0;
    _aiLevel = 1;
    _actor_script = nullptr;
    _actorType = ActorType::Unknown;
    _actionTarget = _tauntTarget = _forceTarget = nullptr;
    _globalCooltime = _delayToMoveFromAttack = 0;
    _pause = false;
    pause_occur_list.clear();
    actorServerSerial = 0;
    _actorFlag = ActorFlag::None;
    _propertyFlag = ActorPropertyFlag::None;
    ReleaseHUD_InflunceGrid();
    RenewIdentity();
}

void Actor::ChangeState(State* e) {
    if (!IsStanding() && e != ActorFSM_Dead::Instance()) {
        Log::DebugError(FormatText("Invalid Actor status. curState='{0}' tryState='{1}'", EnumName(curState),
                                   e == nullptr ? "" : TypeName(typeid(*e))));
        return;
    }
    const bool dies = e == ActorFSM_WaitToDie::Instance() || e == ActorFSM_Die::Instance();
    if (dies || e == ActorFSM_Mes::Instance()) HideCastingBar();
    if (curState == ActorStateType::IdleReady && !dies) ActorFSM_Battle_Idle_Ready::Wake(*this);
    _FSM.ChangeState(e);
    eventHandle().OnChangedActorState(curState);
}

// ---- Pause ----

void Actor::PauseInc(const Ref<Actor>& occurActor) {
    if (std::ranges::find(pause_occur_list, occurActor.GetId(), &Ref<Actor>::GetId) == pause_occur_list.end())
        pause_occur_list.push_back(occurActor);
    SetPause(true);
}

void Actor::PauseDec(const Ref<Actor>& occurActor) {
    std::erase_if(pause_occur_list,
                  [&](const Ref<Actor>& source) { return !source || source == occurActor; });
    if (pause_occur_list.empty()) SetPause(false);
}

void Actor::ClearPauseList() {
    pause_occur_list.clear();
    SetPause(false);
}

void Actor::SetPause(bool pause) {
    if (std::exchange(_pause, pause) != pause) eventHandle().OnChangedPause(pause);
}
