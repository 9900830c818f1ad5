#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "battle/flow/BattleActorData.h"
#include "battle/flow/BattleFinishType.h"
#include "battle/flow/SectorResult.h"
#include "battle/flow/stages/StandingActors.h"
#include "battle/states/ActorStateType.h"
#include "core/FSMState.h"
#include "core/storage/SelectTargetMode.h"
#include "data/tables/DataRef.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"
#include "engine/world/Hold.h"
#include "engine/world/StaticEvent.h"
#include "story/CineType.h"

namespace engine {
class Camera;
}
class Actor;
class BattleBosses;
class BattleSector;
class BattleTargets;
class BattleTeam;
class BattleTriggerBase;
class BattleUI;
class TrackedDolly;
class VirtualCamera;
class LobbyExtendArea_CombatPrepare;
struct GDS_Actor;
struct GDS_BattleMap;
struct GDS_Story;

// A hero who is there for one battle. Without a test setting he has no items and the skills of a beginner.
struct TestHero {
    DESCRIBED_RECORD
    int32_t actorID = 0;
    int32_t level = 1;
    int32_t testSettingID = 0;
};

// The running battle of a map scene: the units of both sides, the clock, and the way from sector to sector.
// What is asked about the team, targets and bosses it hands on to BattleTeam, BattleTargets and BattleBosses. The
// kinds of stage add what their map type does differently; the selected BattleHandle talks to the server for it.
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
    Event<int32_t> eventChangedBattleLimitTime;  // whole seconds left
    Event<> eventOnChangeSector;
    Event<int32_t> eventBattleFieldClear;  // the sector's index
    Event<> eventStartBattleTutorial;
    Event<> eventPause;  // asks the interface to pause, or to end its pause
    Event<SelectTargetMode> eventOnChangeSelectTargetMode;
    Event<float, float> eventOnChangeActorCool;  // seconds left, and in all

    // ---- Life ----

    BattleStage();
    ~BattleStage() override;
    void BeginFight(uint64_t seed);  // of a bare field: ready and playing
    bool IsReadyForPlay() const { return _phase != Phase::Closed; }
    void Restart();  // from the first sector
    void StartNextSector();
    void ContinueBattle();  // after a defeat that was paid for
    void Surrender();
    virtual void OnRecvWipeout() {}
    void SetSectorResult(int32_t teamExp, int32_t rewardGold, int32_t itemExp,
                         const ServerList<ServerDefBattleResultItem>& list);
    virtual bool IsIntroBattle() const { return false; }
    virtual int32_t GetLeastHP(const Actor&) const { return 0; }  // no damage takes the unit below it
    uint64_t GetSeed() const { return _seed; }
    const DataRef<GDS_BattleMap>& map() const { return _map; }
    BattleFinishType sectorFinishType() const { return _sectorFinishType; }  // None until it has ended

    // ---- Playing and time ----

    bool IsPlaying() const { return _phase == Phase::Playing; }
    void PauseBattle(
        bool movingPlayersToIdle);  // units go on stepping, but decide nothing and take no damage
    void ResumeBattle();            // unless the sector has ended, or a story or entrance is on
    // The game's clock stands still while anybody keeps this, for as long as there is a fight to come back to.
    [[nodiscard]] Hold PauseClock();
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

    // In the order in which they came; empty for other sides. As a rule these are what one wants.
    StandingActors GetStandingActors(ActorType type) const { return StandingActors(GetActorList(type)); }
    // The dying too. Summons lengthen a list: walk it by index where a skill can fire.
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
    void InitTestPlayerTeam(bool force);                          // the heroes of the prologue
    static bool IsHero(const Actor& actor);                       // no ally, no summon
    static int32_t GetHealByRest(Actor& unit);                    // between two sectors, at most
    int32_t GetRestedHP(const Ref<Actor>& unit) const;            // the last time
    bool IsTeamBeaten() const;                                    // its last hero is falling
    Ref<Actor> GetLeader() const;
    Ref<Actor> GetAlly() const;       // while he stands
    Ref<Actor> GetMainActor() const;  // the steered hero
    // False when refused: he cannot fight, or `applyCool` and the last change is too fresh.
    bool SetMainPlayer(Ref<Actor> actor, bool applyCool, bool reduceSkillCool, bool showSlotChange);
    float GetRemainedActorChangeCool() const;
    void ActiveSkillMacro();
    void FillPlayerSkillEnergy(float _breakGainResource);  // for each living hero
    float Player_Energy() const { return _playerEnergy; }
    float Enemy_Energy() const { return _enemyEnergy; }
    void SetPlayer_Energy(float energy);  // both stay between 0 and the team's maximum
    void SetEnemy_Energy(float energy);
    float GetTeamEnergy(const Ref<Actor>& actor) const;

    // ---- Targets ----

    BattleTargets& targets() const { return *_targets; }
    SelectTargetMode GetSelectTargetMode() const;
    void SetSelectTargetMode(SelectTargetMode mode, bool store);
    void ToggleSelectTargetMode();  // and stores it
    bool IsTeamTarget() const;
    void setSelectedTarget(const Ref<Actor>& target, bool setForceTarget, bool forceShowMainActorTarget);
    Ref<Actor> selectedTarget() const;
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
    bool IsBossEntering() const;  // one is in the middle of his entrance
    void UpdateBossUI();
    void OnBossDie(float fWaitBossDie);  // the last one's death holds his trigger for that long
    void setWaitBossDie(bool wait);
    bool IsWaitBossDie() const;

    // ---- Sectors and triggers ----

    int32_t GetMaxSector() const;
    bool IsLastSector() const;
    bool IsEndedSector() const { return _phase == Phase::Ended || _phase == Phase::Leaving; }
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
    std::vector<TestHero> testHeroes;    // lent to the player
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
    enum class Phase : uint8_t {
        Closed,   // no field to play on: it is being loaded, or cleared away
        Waiting,  // the heroes stand in their sector, or are being summoned back
        Playing,
        Paused,
        Ended,    // `_sectorFinishType` says how
        Leaving,  // for the next sector
    };

    // BattleStage.cpp: the life of a battle
    bool IsFighting() const { return _phase == Phase::Playing || _phase == Phase::Paused; }
    bool IsSectorOpen() const;  // entered, and not yet decided
    void SetPhase(Phase phase);
    void OnChangedPlaying(bool playing);
    Routine OnProcess_Begin();
    void InitBattle();
    void TakeDefaults();
    void EnterSector();
    void StartSector();
    Routine OnProcess_NextSector();
    Routine OnProcess_Continue();
    bool UpdateBattleTime(float _delta_time);  // whether it has run out in this step
    void ResetBattleLimitTime();
    void HaltPlayers();
    void UpdateSector();
    void UpdateClock();
    void EndSector(BattleFinishType type);
    void StopFighting(BattleFinishType type);
    Routine OnProcess_EndSector();
    int32_t CalculateClearGrade() const;
    bool IsTeamComplete() const;  // every hero stands
    void OnFinishBattle(BattleFinishType type, bool isFinishMap);
    Routine OnProcess_Finished(BattleFinishType type, bool isFinishMap);
    void OnClickEvent(int32_t id, float curX, float curY);
    void OnEscapeProcess();
    void OnChangedBossState(ActorStateType state);
    DataRef<GDS_Story> FindCine(CineType type) const;
    Ref<BattleSector> FindSector(int32_t sectorIndex) const;
    std::vector<std::vector<int32_t>> GetWaves(int32_t sectorIndex) const;  // the ids of their monsters
    Routine OnProcess_EndDarkEffect(float delay);

    // BattleStage_Cache.cpp
    static void CachePlayerTeam();
    DataRows<GDS_Actor> GetActorListToCache(bool onlyCurSector) const;

    // BattleStage_Units.cpp
    void AddedActor(Actor& actor, const BattleActorData& data);
    void OnEvent_DieActor(const Ref<Actor>& actor);
    void BringBackAlly();
    void KillZombies();

    DataRef<GDS_BattleMap> _map;     // empty on a bare field. The handle may point at the next one already
    bool _wasClearedBefore = false;  // its stories are known
    std::vector<Ref<BattleSector>> _sectors;
    Ref<BattleSector> _curSector;
    RoutineHandle _process;
    Ref<Camera> _mainCamera;
    Ref<LobbyExtendArea_CombatPrepare> _combatPrepareArea;
    Color _defaultAmbientColor;
    float _defaultAmbientIntensity = 1;

    Actors _playerList;
    Actors _enemyList;
    const std::unique_ptr<BattleTeam> _team;
    const std::unique_ptr<BattleTargets> _targets;
    const std::unique_ptr<BattleBosses> _bosses;
    Phase _phase = Phase::Closed;
    bool _isPlayingCine = false;  // in a pause, or after the end
    Holdable _clockPauses;
    Hold _clock;
    Hold _absence;  // while a beginner's halted battle waits for him
    BattleFinishType _sectorFinishType = BattleFinishType::None;
    uint64_t _seed = 0;
    int32_t _battleActorUniqueID = 0;
    int32_t _playedSteps = 0;
    int32_t _remainedSteps = 0;  // of the time limit; 0: there is none
    bool _hasLostHero = false;   // whom a continue has brought back
    float _playerEnergy = 0;
    float _enemyEnergy = 0;
};
