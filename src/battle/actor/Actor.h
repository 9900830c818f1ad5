#pragma once

#include <array>
#include <string>
#include <vector>

#include "battle/actor/ActorHandle.h"
#include "battle/states/ActorStateType.h"
#include "core/FiniteStateMachine.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Quaternion.h"
#include "engine/world/Component.h"

namespace engine {
class WalkAgent;
}
class ActorAbility;
class ActorAffect;
class ActorAnimation;
class ActorAttack;
class ActorDialog;
class ActorEffect;
class ActorEventHandle;
class ActorHPBar;
class ActorinfluanceContainer;
class ActorModel;
class ActorMove;
class ActorSkill;
class ActorSkillData;
class ActorSound;
class ActorStatus;
class BattleStage;
class TeleportHitTarget;
struct BattleActorData;
struct GDS_Actor;

// A hero or monster on a battle map. It decides little itself: the shared states say what it does, and eleven
// handles each keep one side of it. The stage takes it from the pool, steps it, and gives it back.
//
// Each life has an identity of its own: Release empties every Ref to the unit and ends every callback to it, so
// that nobody takes the next unit on this object for the old one.
class Actor : public Component {
    DESCRIBED_COMPONENT
public:
    using State = FSMState<Actor>;

    // ---- Life ----

    // False without a stage, a table row or a model; the caller then gives the unit back.
    bool Init(const Ref<BattleStage>& _battle_stage, ActorType _actor_type, const BattleActorData& _data,
              State* _default_state);
    void UpdateActor(float _delta_time);  // one step of the battle
    void Release();

    // A unit that is dying or not set up changes to Dead only.
    void ChangeState(State* e);
    State* CurrentState() const { return _FSM.CurrentState; }
    State* PreviousState() const { return _FSM.PreviousState; }

    // ---- Handles; they exist from the create hook on ----

    ActorModel& actorModel() const;
    ActorStatus& actorStatus() const;
    ActorAbility& actorAbility() const;
    ActorAnimation& actorAnimation() const;
    ActorMove& actorMove() const;
    ActorAttack& actorAttack() const;
    ActorEffect& actorEffect() const;
    ActorSkill& actorSkill() const;
    ActorAffect& actorAffect() const;
    ActorSound& actorSound() const;
    ActorEventHandle& eventHandle() const;

    // ---- Who it is ----

    int32_t actorID() const { return _actorID; }
    int32_t bundleID() const;
    int32_t actorLevel() const { return _actorLevel; }
    int32_t leaderSkill() const { return _leaderSkill; }
    int32_t battleActorUniqueID() const { return _battleActorUniqueID; }
    const DataRef<GDS_Actor>& actorScript() const { return _actor_script; }
    const Ref<BattleStage>& battleStage() const { return _battleStage; }
    Transform& actorTransform() const { return GetTransform(); }
    Vector3 position() const;
    const Ref<WalkAgent>& GetNavAgent() const { return _NavAgent; }
    float GetRadius() const { return _radius; }
    std::string GetName() const;  // as players read it; the scene object is called like the row
    void SetMacroIndex(int32_t index) { _macroIndex = index; }
    int32_t GetMacroIndex() const { return _macroIndex; }
    void setMasterActor(bool bIsMasterActor) { _isMasterActor = bIsMasterActor; }
    bool IsMasterActor() const { return _isMasterActor; }

    void AddActorFlag(ActorFlag _flag) { _actorFlag |= _flag; }
    void RemoveActorFlag(ActorFlag _flag) { _actorFlag &= ~_flag; }
    void SetActorFlag(ActorFlag _flag) { _actorFlag = _flag; }
    bool IsActorFlag(ActorFlag _flag) const { return HasFlag(_actorFlag, _flag); }
    ActorFlag GetActorFlag() const { return _actorFlag; }
    void AddPropertyFlag(ActorPropertyFlag _flag) { _propertyFlag |= _flag; }
    void RemovePropertyFlag(ActorPropertyFlag _flag) { _propertyFlag &= ~_flag; }
    bool IsPropertyFlag(ActorPropertyFlag _flag) const { return HasFlag(_propertyFlag, _flag); }
    bool isEventActor() const { return IsActorFlag(ActorFlag::EventActor); }
    bool isFriendActor() const { return IsActorFlag(ActorFlag::Friend); }
    bool isBossActor() const { return isEnemyType() && IsActorFlag(ActorFlag::Boss); }

    // ---- Sides ----

    ActorType actorType() const { return _actorType; }
    void SetActorType(ActorType type);  // a change drops the action target
    bool isPlayerType() const { return _actorType == ActorType::Player; }
    bool isUserControl() const { return isPlayerType(); }
    bool isEnemyType() const { return !isPlayerType(); }
    ActorType GetActorTargetType() const;  // the side that it attacks: its own while it is charmed
    bool IsEnemyTarget(const Actor& target) const;
    int32_t GetEnemyCount() const;

    // ---- What it can do now ----

    bool IsBattleActor() const { return static_cast<bool>(_battleStage); }
    bool IsPlaying() const;
    bool IsFillTeamEnergy() const;
    // Set up and, if asked for, with some health left (or immortal) and not dying.
    bool IsValidActor(bool bCheckHP, bool bCheckDie) const;
    bool IsStanding() const { return IsValidActor(false, true); }  // on the field and not dying
    bool IsValidTarget(bool checkHP, bool checkDie) const;  // and not between fields, in an event or reviving
    bool IsZombie() const;                                  // out of health, and nothing is going to end it
    bool CheckChangeToDie();                                // dies now if its death was put off
    bool isDie() const { return curState == ActorStateType::Die; }
    bool isMoving() const { return curState == ActorStateType::Moving; }
    bool IsEventProcessing() const;
    bool IsUsableActiveSkillEffect() const;
    bool IsUsableStruckOfActiveSkillEffect() const { return true; }
    bool IsDontSkillState() const { return isDie(); }
    bool IsDontMoveState() const;
    bool IsDontEnergyChargingTime() const;
    bool IsDontAttackState() const;

    // Paused while any other unit pauses it; it then lives at a thousandth of the speed.
    bool isPause() const { return _pause; }
    void PauseInc(const Ref<Actor>& occurActor);
    void PauseDec(const Ref<Actor>& occurActor);
    void ClearPauseList();
    bool isGlobalCooling() const { return _globalCooltime > 0; }
    void ResetGlobalCooltime() { _globalCooltime = 0.1f; }

    // ---- Targets; each is dropped when it dies ----

    const Ref<Actor>& actionTarget() const { return _actionTarget; }
    void SetActionTarget(Ref<Actor> target);
    const Ref<Actor>& tauntTarget() const { return _tauntTarget; }
    void SetTauntTarget(Ref<Actor> target);
    const Ref<Actor>& ForceTarget() const { return _forceTarget; }
    void SetForceTarget(Ref<Actor> target);
    // Who taunts it, else whom the player chose, else, if asked for, the action target.
    Ref<Actor> GetCurTarget(bool bReturnActionTarget) const;
    void InduceToReselectSkill();

    float GetSameTargetRangeBonus(const Shared<ActorSkillData>& skill) const;
    float GetSkillRange(const Shared<ActorSkillData>& skilldata, bool bAddSameTargetBonus,
                        bool bAddAdditionalRange) const;
    bool IsTargetInAttackRange(const Ref<Actor>& target, float attackRange) const;
    bool IsTargetInRange(const Shared<ActorSkillData>& skilldata, bool bAddSameTargetBonus,
                         bool bAddAdditionalRange, const Ref<Actor>& target) const;
    float GetDistance(const Ref<Actor>& target) const;  // between the rims; 99999 to none

    // ---- Turning ----

    void RotateToDest(bool bStart, const Quaternion& dest);
    void UpdateRot(float deltatime, bool bJustSetToDest);
    void RotationToActor(const Ref<Actor>& target);
    static Vector3 GetLimitDegreeForward(const Vector3& absDir, const Vector3& dstDir, float lockDegree);

    // ---- Death and revival; the waits count steps of the battle ----

    void StartProcess_Die();
    Routine AshAndRemove(float ashDuration);
    Routine OnProcess_Die(float _remove_delay_time);
    float GetRemoveDelayTime() const;
    void StartProcess_Revive(bool reviveNow);
    void OnPauseStruck();

    // ---- What stands over its head; the unit does without any of it ----

    void ShowHUD(bool bReleaseForceHide);
    void HideHUD(bool bForceHide);
    void ShowDialog(const std::string& _dialog_key, float _show_time);
    void ReleaseDialog();
    void UpdateInfluencePosition();
    void PlaceOverHead(Transform& widget, float raise) const;  // one of the interface
    const Ref<ActorinfluanceContainer>& acotrInfluenceContainer() const { return _actorInfluenceContainer; }

    ActorStateType curState = ActorStateType::None;  // each state writes it when it is entered
    uint64_t actorServerSerial = 0;                  // of the player's hero; 0 for others
    int32_t slotIndex = 0;
    int32_t startPosIndex = 0;
    int32_t _presetIndex = 0;  // the stage sets it before Init
    float _spawnedBattleTime = 0;
    Shared<TeleportHitTarget> teleportHitTarget;
    Ref<Actor> _latestAttackTarget;

    // How it was asked to appear and to die.
    bool _useIdleReady = false;
    float _wakeReadyRadius = 0;
    bool _playWakeupCine = false;
    int32_t _aiLevel = 1;
    int32_t _hpGaugeCount = 0;
    bool _bPlayDeathAni = true;
    GDE_DieAniType _dieAniType = GDE_DieAniType::None;
    float inFieldRatioAttackPower = 0;
    float inFieldRatioMagicPower = 0;
    float inFieldRatioMaxHP = 0;
    float inFieldRatioEnergyRegen = 0;
    float inFieldRatioDefense = 0;
    float inFieldRatioResist = 0;

    // The states keep nothing themselves: this is their memory.
    float _timeToStartSpawn = 0;
    bool _bStartSummonInBattleField = false;
    float _remainedTimeForState = 1.0f;
    float _nextStayProcTime = 0;
    float _moveEnterTime = 0;
    Vector3 _moveStartPos;
    float _remainedNextNormalAttack = 0;
    float _delayToMoveFromAttack = 0;
    bool _bReservedDie = false;
    bool bStartedAni = false;     // of waking
    bool _isEntranceDue = false;  // a boss who was torn from his sleep makes it when he is free
    bool _mustEndBreak = false;   // the state that it is in, when that is left
    bool isShowingSpecialBGEffect = false;
    GDE_SoundType _skillSoundType = GDE_SoundType::None;

    // Keys by which a skill's targets are sorted.
    float distanceOfSkillTarget = 0;
    float attackPowerOfSkillTarget = 0;
    float magicPowerOfSkillTarget = 0;

    Ref<ActorHPBar> hpBarUI;
    Ref<ActorDialog> dialogUI;
    Ref<RectTransform> influnceObject;  // on the screen; the floating texts hang below it

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDestroy() override;

private:
    template <class Handle> void AddHandle();
    template <class Handle> Handle& HandleAt(ActorHandleType type) const;
    bool SetActorScript(int32_t _actor_id);
    bool InitActor(ActorType _actor_type, const BattleActorData& _data, State* _default_state);
    void ForgetStateMemory();
    bool InitHandle();
    void InitNavAgent();
    void ReleaseHandle();
    void DestoryHandle();
    void UpdateHandle(float _delta_time);
    void SetPause(bool pause);
    void OnEvent_ClearObjectPool();

    template <auto OnDie> bool Follow(Ref<Actor>& kept, const Ref<Actor>& target);
    void OnEvent_Die_ActionTarget(const Ref<Actor>&) { SetActionTarget(nullptr); }
    void OnEvent_Die_TauntTarget(const Ref<Actor>&) { SetTauntTarget(nullptr); }
    void OnEvent_Die_ForceTarget(const Ref<Actor>&) { SetForceTarget(nullptr); }
    bool HasCondition(GDE_ConditionType type) const;

    Routine OnProcess_Revive(float _revive_wait_time);
    Routine PauseStruckShake();

    void AwakeInfluenceContainer();
    void InitHUD_HPBar();
    void ReleaseHUD_HPBar();
    void InitHUD_InflunceGrid();
    void ReleaseHUD_InflunceGrid();
    void HideCastingBar();
    void RemoveInfluences();

    FiniteStateMachine<Actor> _FSM;
    std::array<Shared<ActorHandle>, static_cast<size_t>(ActorHandleType::End)> _handleArray;
    bool _initializedHandle = false;
    Ref<BattleStage> _battleStage;
    DataRef<GDS_Actor> _actor_script;
    int32_t _actorID = 0;
    int32_t _actorLevel = 0;
    int32_t _leaderSkill = 0;
    int32_t _battleActorUniqueID = 0;
    int32_t _macroIndex = 0;
    ActorType _actorType = ActorType::Unknown;
    ActorFlag _actorFlag = ActorFlag::None;
    ActorPropertyFlag _propertyFlag = ActorPropertyFlag::None;
    bool _isMasterActor = false;
    Ref<Actor> _actionTarget;
    Ref<Actor> _tauntTarget;
    Ref<Actor> _forceTarget;
    float _globalCooltime = 0;
    bool _pause = false;
    std::vector<Ref<Actor>> pause_occur_list;
    bool _rotateToDest = false;
    Quaternion _destRot;
    Ref<WalkAgent> _NavAgent;
    float _radius = 0;
    Ref<ActorinfluanceContainer> _actorInfluenceContainer;
};

// For a unit that may have gone since one last saw it.
inline bool Stands(const Ref<Actor>& unit) { return unit && unit->IsStanding(); }
