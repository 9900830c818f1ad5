#pragma once

#include <array>
#include <optional>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "battle/flow/BattleActorData.h"
#include "battle/flow/BattleFinishType.h"
#include "battle/flow/SectorResult.h"
#include "battle/states/ActorStateType.h"
#include "core/FSMState.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"
#include "net/account/SelectTargetMode.h"
#include "story/CineType.h"

namespace engine {
class Camera;
}
class Actor;
class BattleHandle;
class BattleSector;
class BattleTriggerBase;
class BattleUI;
class TrackedDolly;
class VirtualCamera;
class LobbyExtendArea_CombatPrepare;
struct GDS_Actor;
struct GDS_BattleMap;
struct GDS_Story;

// The running battle of a map scene: the units of both sides, the clock, the player's choice of hero and
// target, and the way from sector to sector. The kinds of stage add what their map type does differently; the
// selected BattleHandle talks to the server for it.
//
// A stage without sectors is a bare field for trials. It needs no map, interface or server:
//
//     stage->BeginFight(seed);
//     BattleStage::CreateActorInField(stage, ActorType::Enemy, data, stage->startActorState(), ActorFlag::None);
//
// From then on it moves with the engine's fixed step.
class BattleStage : public Component {
    DESCRIBED_COMPONENT
public:
    using Actors = std::vector<Ref<Actor>>;

    // At once, before the server has answered: last sector won, lost, or out of time.
    inline static StaticEvent<BattleFinishType> eventFinishMap;
    Event<Ref<Actor>> eventCreatedActor;  // its totals are built
    Event<Ref<Actor>> eventDieActor;
    Event<ActorType, float> eventChangedTeamEnergy;
    Event<bool> eventChangedPlaying;
    Event<int32_t> eventChangedBattleLimitTime;  // whole seconds left
    Event<> eventOnChangeSector;
    Event<int32_t> eventBattleFieldClear;  // the sector's index
    Event<> eventStartBattleTutorial;
    Event<> eventPause;  // asks the interface to pause, or to end its pause
    Event<SelectTargetMode> eventOnChangeSelectTargetMode;
    Event<float, float> eventOnChangeActorCool;  // seconds left, and in all

    // ---- Life ----

    void BeginFight(uint64_t seed);  // of a bare field: ready and playing
    bool IsReadyForPlay() const { return _isReadyForPlay; }
    void Restart();  // from the first sector
    void StartNextSector();
    void ContinueBattle();  // after a defeat that was paid for
    void Surrender();
    virtual void OnRecvWipeout() {}
    void SetSectorResult(int32_t teamExp, int32_t rewardGold, int32_t itemExp,
                         const ServerList<ServerDefBattleResultItem>& list);
    virtual bool IsIntroBattle() const { return false; }
    uint64_t GetSeed() const { return _seed; }
    const DataRef<GDS_BattleMap>& map() const { return _map; }
    BattleFinishType sectorFinishType() const { return _sectorFinishType; }  // None until it has ended

    // ---- Playing and time ----

    bool IsPlaying() const { return _isPlaying; }
    void PauseBattle(
        bool movingPlayersToIdle);  // units go on stepping, but decide nothing and take no damage
    void ResumeBattle();            // unless the sector has ended, or a story is being told
    void TutorialPause();
    void TutorialResume();
    void DispatchEvent_Pause() { eventPause.Raise(); }
    void DispatchEvent_StartBattleTutorial() { eventStartBattleTutorial.Raise(); }
    void OnChangedAutoBattle();
    void UpdateActor(float _delta_time);  // players, enemies, projectiles
    float GetPlayTime() const;            // seconds in which the battle played, over all sectors
    int32_t totalPlayTime() const { return static_cast<int32_t>(GetPlayTime()); }
    virtual int32_t GetFieldBattleTime() const;  // the sector's limit in seconds; 0: none
    // Pauses the battle for the sector's story of that moment, when it has one.
    Routine PlayCine(CineType type);
    bool isPlayingCine() const { return _isPlayingCine; }
    void StopDarkEffect(float fDelay, const Ref<Actor>& owner);

    // ---- Units ----

    // Empty when the unit cannot be made, or has no health.
    static Ref<Actor> CreateActorInField(const Ref<BattleStage>& _battle_stage, ActorType _actor_type,
                                         const BattleActorData& _actor_data, FSMState<Actor>* _default_state,
                                         ActorFlag _add_flag);
    virtual void RemoveActor(const Ref<Actor>& _actor);  // back to its pool
    FSMState<Actor>* startActorState() const;
    int32_t popBattleActorUniqueID() { return ++_battleActorUniqueID; }
    engine::Transform& stageTransform() const { return GetTransform(); }
    static float curFieldHeight();

    // In the order in which they came, the dying included; empty for other sides. Summons lengthen a list:
    // walk it by index where a skill can fire.
    const Actors& GetActorList(ActorType _actor_type) const;
    const Actors& GetTargetActorList(ActorType _actor_type) const;  // the other side
    int32_t GetValidActorCount(ActorType actorType) const;
    Ref<Actor> GetActorFromActorID(ActorType type, int32_t actorId) const;  // the first valid one
    Ref<Actor> FindPlayerBySerialID(uint64_t serial) const;
    // 1.6 s for the quickest of them, and 0.2 s more for each other one.
    static void SetFirstAttackCoolTimes(Actors units);
    void ApplyVictoryPose(ActorType actor_type);
    void ApplyIdle(ActorType actor_type);
    void Clear_Affect_Player();
    void UpdateActorsShadow(ActorType type);
    void ShowActorHUD(ActorType _actor_type, bool bReleaseForceHide);
    void HideActorHUD(ActorType _actor_type, bool bForceHide, bool removeInfluences);
    void ShowActorsHPBar(bool show);

    // ---- The player's team ----

    static BattleActorDataGroup GetPlayerBattleActorDataGroup();  // of the current team
    static void InitTestPlayerTeam(bool force);                   // the heroes of the prologue
    static bool IsHero(const Actor& actor);                       // no ally, no summon
    static int32_t GetHealByRest(Actor& unit);                    // between two sectors
    Ref<Actor> GetLeader() const;
    Ref<Actor> GetAlly() const;                             // while he stands
    Ref<Actor> GetMainActor() const { return _mainActor; }  // the steered hero
    // False when refused: he cannot fight, or `applyCool` and the last change is too fresh.
    bool SetMainPlayer(Ref<Actor> actor, bool applyCool, bool reduceSkillCool, bool showSlotChange);
    float GetRemainedActorChangeCool() const { return _remainedActorChangeCool; }
    void ActiveSkillMacro();
    void FillPlayerSkillEnergy(float _breakGainResource);  // for each living hero
    float Player_Energy() const { return _playerEnergy; }
    float Enemy_Energy() const { return _enemyEnergy; }
    void SetPlayer_Energy(float energy);  // both stay between 0 and the team's maximum
    void SetEnemy_Energy(float energy);
    float GetTeamEnergy(const Ref<Actor>& actor) const;

    // ---- Targets ----

    SelectTargetMode GetSelectTargetMode() const { return _selectTargetMode; }
    void SetSelectTargetMode(SelectTargetMode mode, bool store);
    void ToggleSelectTargetMode();  // and stores it
    bool IsTeamTarget() const { return _isTeamTarget; }
    void setSelectedTarget(const Ref<Actor>& target, bool setForceTarget, bool forceShowMainActorTarget);
    Ref<Actor> selectedTarget() const { return _selectedTarget; }
    void UpdateMainActorTarget();
    void ReleaseTargetMark(ActorType type);
    void ReleaseOtherPlayerTargetMark(const Ref<Actor>& except);
    void ReleaseSelectUI();

    // ---- Bosses ----

    Ref<Actor> GetBossActor(ActorType type) const;  // the first valid one
    Actors GetBossActors(ActorType type) const;
    bool IsPlayCineAfterBossSpawn() const;
    void OnAfterBoss();           // once for each boss: his story, and his bars
    bool IsBossFighting() const;  // one is awake
    void UpdateBossUI();
    void OnBossDie(float fWaitBossDie);  // the last one's death holds his trigger for that long
    void setWaitBossDie(bool wait) { _waitBossDie = wait; }
    bool IsWaitBossDie() const { return _waitBossDie; }

    // ---- Sectors and triggers ----

    int32_t GetMaxSector() const;
    bool IsLastSector() const;
    bool IsEndedSector() const { return _isEndedSector; }
    int32_t GetWaveIndex() const;  // of the current trigger; -1 without a sector
    Ref<BattleTriggerBase> GetCurBattleTrigger() const;
    bool IsLastTrigger(const Ref<BattleTriggerBase>& trigger) const;
    bool IsMovingToNextWave() const;
    bool GetGoalPos(int32_t index, Vector3& vpos, float& validRange) const;  // false unless the heroes walk
    int32_t GetNumAllMonsters() const;
    static int32_t SpawnerID(int32_t sectorIndex, int32_t number) { return sectorIndex * 100 + number % 100; }
    // The monster of that spawn point in that sector of the map, from 0.
    virtual std::optional<BattleActorData> FindSpawner(int32_t sectorIndex, int32_t number) const;

    // ---- The scene ----

    void MainCameraActive(bool active);
    void SetVisible_CombatPrepareArea(bool _is_visible);

    Ref<SceneObject> mapObjectInstance;  // the scenery
    Ref<engine::Transform> vCamParentTransfrom;
    Ref<VirtualCamera> vCam;  // these two only on maps whose camera rides on a path
    Ref<TrackedDolly> _trackDolly;
    Ref<BattleUI> CurBattleUI;  // it enters itself; a battle also runs without
    Ref<Actor> bossActor;
    SectorResult sectorResult;
    Vector3 rewardObjectStartPos;
    float actorRemoveDelayTime = 0.5f;
    float bossRemoveDelayTime = 2;
    float _onEndTriggerTime = 0;  // game time
    bool _bPlayingDarkScreenEffect = false;
    bool IsTutorialPlaying = false;
    bool bSurrender = false;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnFixedUpdate() override;
    void OnUpdate() override;
    void OnApplicationPause(bool paused) override;
    void OnDestroy() override;

    // ---- What the kinds of stage do differently, in the order of a battle ----

    virtual void PrepareTeam() {}
    virtual Routine OnProcess_Cache();
    virtual Routine OnProcess_WaitForStart();  // ready, behind the loading page
    virtual void UpdateBattleStage() {}        // each frame of play
    virtual void OnBossEntrance() {}           // the battle is paused for it
    virtual void TryBattle_Win();              // the map; its grade is settled
    virtual Routine OnProcess_Defeat();
    virtual Routine OnProcess_Result(BattleFinishType type, bool isFinishMap);  // the server has answered
    virtual Routine OnProcess_PrepareNextSector();
    virtual void OnEnteredNextSector() {}

    static void TakeReplayStep();
    static void RenewCache(int32_t summonings = 0);
    static void CacheBackgroundEffects();
    Routine CacheUnits(bool onlyCurSector);
    Routine CacheMonsters(bool onlyCurSector, bool dontRemove);
    static void CloseLoseWindow();
    Routine PlayStory(DataRef<GDS_Story> story, CineType type);
    void FillSlotBar();
    void ClearActors(ActorType type, bool keepAlly = false);

private:
    // BattleStage.cpp: the life of a battle
    Routine OnProcess_Begin();
    void InitBattle();
    void TakeDefaults();
    void EnterSector();
    void StartSector();
    Routine OnProcess_NextSector();
    Routine OnProcess_Continue();
    void UpdateBattleTime(float _delta_time);
    void ResetBattleLimitTime();
    void CheckLose();
    void EndSector(BattleFinishType type);
    void StopFighting(BattleFinishType type);
    Routine OnProcess_EndSector();
    int32_t CalculateClearGrade() const;
    void OnFinishBattle(BattleFinishType type, bool isFinishMap);
    Routine OnProcess_Finished(BattleFinishType type, bool isFinishMap);
    void SetPlaying(bool playing);
    void OnEscapeProcess();
    DataRef<GDS_Story> FindCine(CineType type) const;
    Ref<BattleSector> FindSector(int32_t sectorIndex) const;
    std::vector<std::vector<int32_t>> GetWaves(int32_t sectorIndex) const;  // the ids of their monsters
    Routine OnProcess_EndDarkEffect(float delay);

    // BattleStageCache.cpp
    static void CachePlayerTeam();
    DataRows<GDS_Actor> GetActorListToCache(bool onlyCurSector) const;

    // BattleStageUnits.cpp
    void AddedActor(Actor& actor, const BattleActorData& data);
    void OnEvent_DieActor(const Ref<Actor>& actor);
    void CreateHeroes(FSMState<Actor>* state, bool useCarriedStatus);
    void BringBackAlly();
    void ApplyLeaderSkill(Actor& hero, int32_t health) const;
    void LeaveSector();
    void MovePlayersToSector();
    void RestPlayers();
    void KillZombies();
    Ref<Actor> FirstStandingHero() const;

    // BattleStageTargets.cpp
    void MarkMainActor();
    void OnChangedBossState(ActorStateType state);
    void BeginBossSequence(const Ref<Actor>& boss);
    void EndBossSequence();
    bool WasPresented(const Actor& boss) const;

    struct Place {
        Vector3 position;
        Quaternion rotation;
    };

    DataRef<GDS_BattleMap> _map;  // empty on a bare field. The handle may point at the next one already
    std::vector<Ref<BattleSector>> _sectors;
    Ref<BattleSector> _curSector;
    RoutineHandle _process;
    Ref<Camera> _mainCamera;
    Ref<LobbyExtendArea_CombatPrepare> _combatPrepareArea;
    Color _defaultAmbientColor;
    float _defaultAmbientIntensity = 1;

    Actors _playerList;
    Actors _enemyList;
    std::array<Place, 3> _heroPlaces;  // by slot: where he starts, or where he left the field
    Ref<Actor> _mainActor;
    Ref<Actor> _selectedTarget;
    Ref<Actor> _presentingBoss;
    std::vector<int32_t> _presentedBosses;  // their unique ids
    SelectTargetMode _selectTargetMode = SelectTargetMode::TargetOfMainActor;
    BattleFinishType _sectorFinishType = BattleFinishType::None;
    uint64_t _seed = 0;
    int32_t _battleActorUniqueID = 0;
    int32_t _playedSteps = 0;
    int32_t _remainedSteps = 0;  // of the time limit; 0: there is none
    float _playerEnergy = 0;
    float _enemyEnergy = 0;
    float _remainedActorChangeCool = 0;
    float _waitBossDieTime = 0;
    bool _isTeamTarget = false;  // the player has picked the selected target for all
    bool _waitBossDie = false;
    bool _isReadyForPlay = false;
    bool _isPlaying = false;
    bool _isPlayingCine = false;
    bool _isSectorStarted = false;
    bool _isEndedSector = false;
};
