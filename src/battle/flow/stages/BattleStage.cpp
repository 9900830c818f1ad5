#include "battle/flow/stages/BattleStage.h"

#include "assets/ResourceMgr.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorMove.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/BattleMissions.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleBosses.h"
#include "battle/flow/stages/BattleSector.h"
#include "battle/flow/stages/BattleStage_Scenario.h"
#include "battle/flow/stages/BattleTargets.h"
#include "battle/flow/stages/BattleTeam.h"
#include "battle/flow/stages/BattleTriggerGoalEachActor.h"
#include "battle/flow/stages/BattleTriggerSpawn.h"
#include "battle/hud/BattleUI.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/macros/MacroMgr.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/loading/SceneNameConst.h"
#include "core/managers/GameMgr.h"
#include "core/managers/TimeMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "core/storage/GameOption.h"
#include "data/GameConst.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "data/tables/StoryTables.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/math/Curve.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Lighting.h"
#include "engine/world/Transform.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"
#include "lobby/select/MapDataMgr.h"
#include "net/account/PlayerData.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/VirtualCamera.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/scenery/EnvScroll.h"
#include "presentation/scenery/EnvScrollCamera.h"
#include "presentation/sound/SoundMgr.h"
#include "store/platform/QWLogger.h"
#include "story/StoryMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/Localized.h"
#include "ui/TouchEvent.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/windows/MainWindow.h"
#include "ui/windows/UIMgr.h"

DESCRIBE(TestHero, actorID, level, testSettingID)
DESCRIBE_COMPONENT(BattleStage, Component,
                   FIELDS(mapObjectInstance, testHeroes, vCam, vCamParentTransfrom, _trackDolly))

namespace {

constexpr int32_t stepsPerSecond = 25;
static_assert(1.0f / stepsPerSecond == GameConst::FIXED_UPDATE_DELTA_TIME);

Lasting<float> fieldHeight;

int32_t WholeSecondsOf(int32_t steps) { return (steps + stepsPerSecond - 1) / stepsPerSecond; }

Routine WaitForCameraEffects() {
    while (ScreenEffectMgr::Instance()->IsProcessing_CameraEffect()) co_await NextFrame();
}

}  // namespace

float BattleStage::curFieldHeight() { return *fieldHeight; }

// ---- Hooks ----

void BattleStage::OnCreate() {
    BattleDataMgr::Instance()->curBattleStage = this;
    _sectors = ComponentsOfChildren<BattleSector>(*this);
    *fieldHeight = GetTransform().GetPosition().y;
    DataStorage::GameOption::ApplyQualityOptionByLobyyOrNot();
}

void BattleStage::OnEnable() {
    Listen(BattleHandle::eventFinishBattle, Bind<&BattleStage::OnFinishBattle>(this));
    Listen(TouchEvent::eventClick, Bind<&BattleStage::OnClickEvent>(this));
    Listen(ObjectPoolMgr::eventClearObjectPool, Bind(this, [this] {
               if (_map)
                   SetPhase(Phase::Closed);  // the units leave their states now; nothing may follow from that
           }));
}

void BattleStage::OnStart() {
    if (_sectors.empty() || !SelectedBattle().curMapScript) return;
    _mainCamera = Camera::GetMain();
    GameMgr::PushEscapeFunc(Bind<&BattleStage::OnEscapeProcess>(this));
    AssetBundleMgr::Instance()->LoadLevel(AssetBundleSceneType::Battle, {}, SceneNameConst::BATTLE_UI_DEFAULT,
                                          true);
    StartRoutine(_process, OnProcess_Begin());
}

void BattleStage::OnFixedUpdate() {
    if (!IsReadyForPlay()) return;
    const float step = TimeMgr::Instance()->GetDeltaTime();
    const bool isTimeOver = IsPlaying() && UpdateBattleTime(step);
    if (IsPlaying() && _map) UpdateSector();
    // The last blow may have fallen in the last moment.
    if (isTimeOver && IsSectorOpen()) EndSector(BattleFinishType::TimeOver);
    UpdateActor(step);
}

// While the last heroes fall nothing goes on: nobody could walk to a goal, and they have not won.
void BattleStage::UpdateSector() {
    if (!_team->FirstStandingHero()) {
        if (!_team->IsAnyFalling()) EndSector(BattleFinishType::Lose);
    } else if (!(_curSector && _curSector->UpdateSector()) && IsSectorOpen()) {
        EndSector(BattleFinishType::Win);
    }
}

void BattleStage::OnUpdate() {
    UpdateClock();
    if (IsPlaying()) UpdateBattleStage();
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : GetStandingActors(side))
            unit->actorMove().KeepFigureApart(Time::DeltaTime());
}

// Also while the battle is paused: a lesson may be waiting for it.
void BattleStage::OnClickEvent(int32_t, float curX, float curY) {
    if (IsSectorOpen()) _targets->SelectAt({curX, curY});
}

void BattleStage::OnEscapeProcess() {
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    const bool isGuided = tutorials->IsPlayingFirstTutorial() || tutorials->IsPlayingTutorial();
    if (IsPlaying() && !IsTutorialPlaying && !isGuided) DispatchEvent_Pause();
}

// The event switches: a battle that is paused already must stay so.
void BattleStage::OnApplicationPause(bool paused) {
    const bool isHalted = paused && !IsPlaying() && TutorialMgr::Instance()->IsPlayingFirstTutorial();
    _absence = isHalted ? Time::Pause() : nullptr;
    if (paused && !BattleDataMgr::Instance()->IsPause()) OnEscapeProcess();
}

void BattleStage::OnDestroy() { GameMgr::PopEscapeFunc(Bind<&BattleStage::OnEscapeProcess>(this)); }

// ---- The beginning ----

void BattleStage::BeginFight(uint64_t seed) {
    _seed = seed;
    RandomizerBattle::Init(seed);
    Affect::InitSerialID();
    BattleDataMgr::Instance()->score->Clear();
    SetPhase(Phase::Playing);
}

void BattleStage::Restart() {
    StopAllRoutines();
    _isPlayingCine = _bPlayingDarkScreenEffect = false;
    SetPhase(Phase::Closed);
    _bosses->EndBossSequence();
    ProjectileMgr::Instance()->ReleaseProjectileAll();
    ClearActors(ActorType::Enemy);
    ClearActors(ActorType::Player);
    ScreenEffectMgr::Instance()->StopEffect();
    ScreenEffectMgr::Instance()->ForceStopEffect();
    Lighting::SetAmbientColor(_defaultAmbientColor);
    Lighting::SetAmbientIntensity(_defaultAmbientIntensity);
    MainCameraActive(true);
    ScreenEffectMgr::Instance()->ClearCamPostProcess();
    ScreenEffectMgr::Instance()->ChangePlayerMoveSpeed(1, 0, {});
    if (const Ref<SmoothFollow> camera = SmoothFollow::OnMainCamera()) camera->_latestFollowEvent = nullptr;
    if (CurBattleUI) CurBattleUI->ReStart();
    SelectedBattle().Rewind();
    StartRoutine(_process, OnProcess_Begin());
}

Routine BattleStage::OnProcess_Begin() {
    InitBattle();
    // At a restart too: the options may have changed while another camera was on.
    DataStorage::GameOption::ApplyForceBloom(false, false);
    DataStorage::GameOption::ApplyPostEffects(_mainCamera);
    co_await NextFrame();  // the interface arrives
    BattleStage_Scenario::eventBeginFirstFieldSequence.Raise();
    co_await OnProcess_Cache();

    EnterSector();
    _team->CreateHeroes(ActorFSM_Spawn::Instance(), SelectedBattle().useHeroStatus);
    BringBackAlly();
    if (_curSector) _team->MoveTo(*_curSector);
    FillSlotBar();
    if (CurBattleUI) CurBattleUI->BattleTime(totalPlayTime());
    co_await NextFrame();  // the camera finds the main hero
    TakeDefaults();
    QWLogger::Instance()->Battle(_map->ID, 0, 0, 0);
    SetPhase(Phase::Waiting);

    co_await OnProcess_WaitForStart();
    co_await WaitForCameraEffects();
    BattleStage_Scenario::eventEndFirstFieldSequence.Raise();
    co_await NextFixedStep();
    StartSector();
}

void BattleStage::InitBattle() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    ObjectPoolMgr::Instance()->SetLargeOverflowUpperLimit(false);  // until the battle's end
    _map = SelectedBattle().curMapScript;
    _wasClearedBefore = MapDataMgr::Instance()->IsClearedMap(_map->ID);
    const auto drawn = static_cast<uint64_t>(Random::Range(0, std::numeric_limits<int32_t>::max()));
    _seed = std::exchange(battle->nextSeed, std::nullopt).value_or(drawn);
    RandomizerBattle::Init(_seed);
    Affect::InitSerialID();
    battle->score->Clear();
    battle->reward->ClearRewardInfo();
    if (SelectedBattle().curSectorIndex == 0) battle->missions->Clear();
    battle->missions->InitTrophyMissons(*_map);
    _battleActorUniqueID = 0;
    _playedSteps = SelectedBattle().prevPlayTime * stepsPerSecond;
    // One that is taken up again only tells how often it was continued.
    _hasLostHero = SelectedBattle().numContinue > 0;
    _team->ResetChangeCool();
    bSurrender = false;
    SetPlayer_Energy(0);
    SetEnemy_Energy(0);
    SetSelectTargetMode(*DataStorage::GameOption::_BattleSelectTargetMode, false);
    PrepareTeam();
}

// What screen effects and restarts go back to.
void BattleStage::TakeDefaults() {
    _defaultAmbientColor = Lighting::GetAmbientColor();
    _defaultAmbientIntensity = Lighting::GetAmbientIntensity();
    ScreenEffectMgr::Instance()->SetDefaultAmbientValue(_defaultAmbientIntensity, _defaultAmbientColor);
    if (!_mainCamera) return;
    ScreenEffectMgr::Instance()->SetDefaultCameraValue(_mainCamera);
    const Ref<EnvScrollCamera> scroller = _mainCamera->GetComponent<EnvScrollCamera>();
    if (!scroller || !mapObjectInstance || scroller->envScrollTarget()) return;
    scroller->set_envScrollTarget(mapObjectInstance->GetComponent<EnvScroll>());
    scroller->InitDefaultCameraPos(_mainCamera->GetTransform().GetPosition());
}

Routine BattleStage::OnProcess_WaitForStart() {
    while (LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
}

// ---- Sectors ----

Ref<BattleSector> BattleStage::FindSector(int32_t sectorIndex) const {
    const DataRef<GDS_BattleSector> row = SelectedBattle().FindSector(sectorIndex);
    if (!row || row->ResourceID < 1 || row->ResourceID > std::ssize(_sectors)) return nullptr;
    return _sectors[static_cast<size_t>(row->ResourceID - 1)];
}

void BattleStage::EnterSector() {
    _curSector = FindSector(SelectedBattle().curSectorIndex);
    if (_curSector) {
        _curSector->Enter();
        *fieldHeight = _curSector->GetTransform().GetPosition().y;
    } else {
        Log::Error("no battle field for sector " + std::to_string(SelectedBattle().curMapSectorID()));
    }
    _team->TakePlacesIn(_curSector);
    _bosses->EnterSector();
    sectorResult = {};
    _sectorFinishType = BattleFinishType::None;
    ResetBattleLimitTime();
    eventOnChangeSector.Raise();
}

void BattleStage::StartSector() {
    SoundMgr::Instance()->PlayBGM(BattleDataMgr::Instance()->GetBGMNameOfCurrentMap(), true);
    if (CurBattleUI && GetMaxSector() > 1)
        MessageBoxMgr::Instance()->ShowSectorPopUp(Localized("ui_sector_start"),
                                                   SelectedBattle().curSectorIndex + 1);
    BattleMsgMgr::Instance()->StartSector(_map->ID, SelectedBattle().curMapSectorID());
    SetPhase(Phase::Playing);
    ActiveSkillMacro();
    SetFirstAttackCoolTimes(_playerList);
    for (const Ref<Actor>& unit : Actors(_playerList))
        if (unit->IsStanding()) unit->actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::OnStartSector);
    if (_curSector) _curSector->Begin(*this);
}

void BattleStage::StartNextSector() {
    if (_sectorFinishType != BattleFinishType::Win ||
        !SelectedBattle().SetSector(SelectedBattle().curSectorIndex + 1, false))
        return;
    _sectorFinishType = BattleFinishType::None;
    SetPhase(Phase::Leaving);
    _process.Stop();
    StartRoutine(_process, OnProcess_NextSector());
}

Routine BattleStage::OnProcess_NextSector() {
    if (CurBattleUI) {  // nobody sees the heroes change their places
        constexpr float fadeTime = 0.2f;
        UIMgr::Instance()->FadeInOut(fadeTime, 0, fadeTime, {});
        co_await WaitRealSeconds(fadeTime);  // like the fade, or a pause would show it
    }
    ClearActors(ActorType::Enemy);
    _team->LeaveSector();
    co_await OnProcess_PrepareNextSector();
    SetPhase(Phase::Waiting);
    EnterSector();
    if (_curSector) _team->MoveTo(*_curSector);
    OnEnteredNextSector();
    co_await NextFixedStep();
    StartSector();
}

Routine BattleStage::OnProcess_PrepareNextSector() { co_return; }

int32_t BattleStage::GetMaxSector() const { return SelectedBattle().GetMaxSector(); }
bool BattleStage::IsLastSector() const { return SelectedBattle().IsLastSector(); }
int32_t BattleStage::GetWaveIndex() const { return _curSector ? _curSector->triggerIndex() : -1; }

Ref<BattleTriggerBase> BattleStage::GetCurBattleTrigger() const {
    return _curSector ? _curSector->curTrigger() : nullptr;
}

bool BattleStage::IsLastTrigger(const Ref<BattleTriggerBase>& trigger) const {
    return _curSector && _curSector->IsLastTrigger(trigger);
}

bool BattleStage::IsMovingToNextWave() const {
    return IsPlaying() && RefCast<BattleTriggerGoalEachActor>(GetCurBattleTrigger());
}

bool BattleStage::GetGoalPos(int32_t index, Vector3& vpos, float& validRange) const {
    const Ref<BattleTriggerGoalEachActor> walk = RefCast<BattleTriggerGoalEachActor>(GetCurBattleTrigger());
    const Ref<Transform> goal = walk ? walk->GetPlayerGoal(index) : nullptr;
    if (!goal) return false;
    vpos = goal->GetPosition();
    validRange = walk->validRange;
    return true;
}

std::optional<BattleActorData> BattleStage::FindSpawner(int32_t sectorIndex, int32_t number) const {
    const DataRef<GDS_Spawner> row =
        GameDB::Instance()->FindSpawnerActorInfo(_map->ID, SpawnerID(sectorIndex, number));
    if (!row) return std::nullopt;
    return BattleActorData::OfSpawner(*row);
}

std::vector<std::vector<int32_t>> BattleStage::GetWaves(int32_t sectorIndex) const {
    std::vector<std::vector<int32_t>> waves;
    const Ref<BattleSector> sector = FindSector(sectorIndex);
    if (!sector) return waves;
    for (const Ref<BattleTriggerSpawnMonster>& trigger :
         ComponentsOfChildren<BattleTriggerSpawnMonster>(*sector)) {
        std::vector<int32_t>& wave = waves.emplace_back();
        for (const Ref<BattleSpawnPoint>& point : ComponentsOfChildren<BattleSpawnPoint>(*trigger))
            if (const auto monster = FindSpawner(sectorIndex, point->number))
                wave.push_back(monster->actorID);
    }
    return waves;
}

int32_t BattleStage::GetNumAllMonsters() const {
    size_t count = 0;
    for (int32_t sector = 0; sector < GetMaxSector(); ++sector)
        for (const std::vector<int32_t>& wave : GetWaves(sector)) count += wave.size();
    return static_cast<int32_t>(count);
}

// ---- Playing and time ----

bool BattleStage::IsSectorOpen() const { return _phase == Phase::Waiting || IsFighting(); }

void BattleStage::SetPhase(Phase phase) {
    const bool wasPlaying = IsPlaying();
    _phase = phase;
    if (IsPlaying() != wasPlaying) OnChangedPlaying(IsPlaying());
}

void BattleStage::OnChangedPlaying(bool playing) {
    // What stands between the camera and a fight is seen through.
    if (const Ref<EnvScroll> scenery =
            mapObjectInstance ? mapObjectInstance->GetComponent<EnvScroll>() : nullptr)
        scenery->SetVisibleHideGroup(!playing);
    for (const ActorType side : {ActorType::Player, ActorType::Enemy})
        for (const Ref<Actor>& unit : GetStandingActors(side)) unit->actorMove().OnChangeBattlePause();
}

Hold BattleStage::PauseClock() {
    Hold pause = _clockPauses.Take();
    UpdateClock();
    return pause;
}

// A paused battle can be left in many ways, and the story in which a boss speaks needs the clock.
void BattleStage::UpdateClock() {
    const bool canGoOn = _phase != Phase::Closed && _phase != Phase::Ended && !_isPlayingCine &&
                         !LoadTaskMgr::Instance()->IsLoading;
    _clock = _clockPauses.IsHeld() && canGoOn ? Time::Pause() : nullptr;
}

void BattleStage::PauseBattle(bool movingPlayersToIdle) {
    if (!IsPlaying()) return;
    SetPhase(Phase::Paused);
    if (movingPlayersToIdle) HaltPlayers();
}

void BattleStage::HaltPlayers() {
    for (const Ref<Actor>& unit : GetStandingActors(ActorType::Player)) {
        if (!unit->isMoving()) continue;
        unit->actorMove().Stop();
        unit->ChangeState(ActorFSM_Idle::Instance());
    }
}

void BattleStage::ResumeBattle() {
    if (_phase == Phase::Paused && !_isPlayingCine && !IsBossEntering()) SetPhase(Phase::Playing);
}

void BattleStage::TutorialPause() { PauseBattle(false); }
void BattleStage::TutorialResume() { ResumeBattle(); }

float BattleStage::GetPlayTime() const { return static_cast<float>(_playedSteps) / stepsPerSecond; }

int32_t BattleStage::GetFieldBattleTime() const {
    return _map && SelectedBattle().curMapSector ? SelectedBattle().curMapSector->TimeLimit : 0;
}

void BattleStage::ResetBattleLimitTime() {
    _remainedSteps = GetFieldBattleTime() * stepsPerSecond;
    eventChangedBattleLimitTime.Raise(GetFieldBattleTime());
}

bool BattleStage::UpdateBattleTime(float _delta_time) {
    ++_playedSteps;
    if (CurBattleUI) CurBattleUI->BattleTime(totalPlayTime());
    _team->UpdateChangeCool(_delta_time);
    // A boss who has fallen in time is beaten, however long he takes to burn.
    if (IsWaitBossDie()) {
        _bosses->UpdateWaitBossDie(_delta_time);
        return false;
    }
    if (_remainedSteps == 0) return false;
    if (--_remainedSteps % stepsPerSecond == 0)
        eventChangedBattleLimitTime.Raise(WholeSecondsOf(_remainedSteps));
    return _remainedSteps == 0;
}

void BattleStage::StopDarkEffect(float fDelay, const Ref<Actor>& owner) {
    if (!_bPlayingDarkScreenEffect) return;
    ScreenEffectMgr::Instance()->StopEffect_DarkChange(owner, false);
    StartRoutine(OnProcess_EndDarkEffect(fDelay));
}

Routine BattleStage::OnProcess_EndDarkEffect(float delay) {
    co_await WaitSteps(delay);
    _bPlayingDarkScreenEffect = false;
}

// ---- Bosses and stories ----

void BattleStage::OnChangedBossState(ActorStateType) {
    if (_bosses->IsPresenting()) return;
    _bosses->EndBossSequence();
    const Ref<Actor> boss = _bosses->FindUnpresented();
    if (!boss) return;
    _bosses->BeginBossSequence(boss);
    OnBossEntrance();
    if (_mainCamera) _bosses->AimCamera(*_mainCamera);
}

void BattleStage::OnAfterBoss() {
    if (!IsSectorOpen()) return;
    const bool isFirst = !_bosses->WasAnyPresented();
    if (_bosses->PresentAwake() && isFirst) StartRoutine(PlayCine(CineType::AfterBossScene));
}

DataRef<GDS_Story> BattleStage::FindCine(CineType type) const {
    if (!_map || !SelectedBattle().curMapSector) return nullptr;
    const int32_t id = type == CineType::AfterBossScene   ? SelectedBattle().curMapSector->AfterBossSpawn
                       : type == CineType::EndSectorScene ? _map->InstermissionStoryID
                                                          : 0;
    const DataRef<GDS_Story> story = id != 0 ? GameDB::Instance()->GetStory(id) : nullptr;
    if (!story || story->StoryType != GDE_StoryType::Dialog) return nullptr;
    return StoryMgr::IsSkipped(*story, _wasClearedBefore) ? nullptr : story;
}

bool BattleStage::IsPlayCineAfterBossSpawn() const {
    return static_cast<bool>(FindCine(CineType::AfterBossScene));
}

Routine BattleStage::PlayCine(CineType type) {
    const DataRef<GDS_Story> story = FindCine(type);
    if (!story) co_return;
    PlayerData::instance()->AddSeenCine(story->ID);
    co_await PlayStory(story, type);
}

Routine BattleStage::PlayStory(DataRef<GDS_Story> story, CineType type) {
    const Ref<StoryMgr> stories = StoryMgr::Instance();
    _isPlayingCine = true;
    if (type != CineType::EndSectorScene) PauseBattle(true);
    if (CurBattleUI) CurBattleUI->ActiveBossNameBorad(nullptr, {}, true);
    BattleStage_Scenario::eventHideSequenceObject.Raise(true);
    co_await stories->LoadStoryDialog(story, nullptr, this, type, 0, true, 0);
    while (!stories->EndDialog) co_await NextFrame();
    BattleStage_Scenario::eventHideSequenceObject.Raise(false);
    _isPlayingCine = false;
    ResumeBattle();
}

// ---- The end ----

// Also between two sectors, where the tower may be waiting for the server.
void BattleStage::Surrender() {
    if (!IsSectorOpen() && _phase != Phase::Leaving) return;
    bSurrender = true;
    EndSector(BattleFinishType::Lose);
}

void BattleStage::EndSector(BattleFinishType type) {
    StopFighting(type);
    const bool isWin = type == BattleFinishType::Win;
    if (isWin) eventBattleFieldClear.Raise(SelectedBattle().curSectorIndex);
    if (isWin && !IsLastSector()) {
        _team->Rest();
    } else {
        BattleDataMgr::Instance()->score->SetClearGrade(isWin ? CalculateClearGrade() : 0);
        eventFinishMap.Raise(type);
    }
    _process.Stop();
    StartRoutine(_process, OnProcess_EndSector());
}

void BattleStage::StopFighting(BattleFinishType type) {
    const bool wasPlaying = IsPlaying();
    _sectorFinishType = type;
    SetPhase(Phase::Ended);
    if (wasPlaying) HaltPlayers();
    _bosses->EndBossSequence();
    KillZombies();
    ProjectileMgr::Instance()->ReleaseProjectileAll();
    ScreenEffectMgr::Instance()->StopEffect();
    BattleMsgMgr::Instance()->EndSector();
    setSelectedTarget(nullptr, false, false);
}

int32_t BattleStage::CalculateClearGrade() const {
    const bool nobodyFell = !_hasLostHero && IsTeamComplete();
    const bool isInTime = GetFieldBattleTime() == 0 || totalPlayTime() <= GetFieldBattleTime();
    return 1 + nobodyFell + isInTime;
}

bool BattleStage::IsTeamComplete() const {
    const std::vector<BattleActorData> team = GetPlayerBattleActorDataGroup().actorList;
    return std::ranges::all_of(team, [&](const BattleActorData& member) {
        return !member.IsValidActor() || Stands(FindPlayerBySerialID(member.actorSerial));
    });
}

Routine BattleStage::OnProcess_EndSector() {
    co_await WaitForCameraEffects();
    if (_sectorFinishType != BattleFinishType::Win) {
        co_await OnProcess_Defeat();
        co_return;
    }
    if (IsLastSector()) TryBattle_Win();
    SelectedBattle().TryFinishBattle(BattleFinishType::Win);
}

void BattleStage::TryBattle_Win() {
    BattleDataMgr::Instance()->ProcessKillMissions();
    BattleDataMgr::Instance()->missions->CheckTrophyComplete();
    // A fanfare begins with a blow.
    SoundMgr::Instance()->PlayBGM(GameConst::BGM_Battle_Victory_Pose, false, 0.2f, 0);
    ShowActorsHPBar(false);
    Clear_Affect_Player();
    ClearActors(ActorType::Enemy);  // or who fell with the boss would lie in the picture
    ApplyVictoryPose(ActorType::Player);
}

Routine BattleStage::OnProcess_Defeat() {
    SelectedBattle().TryFinishBattle(_sectorFinishType);
    co_return;
}

void BattleStage::CloseLoseWindow() {
    if (const Ref<MainWindow> window = UIMgr::Instance()->GetWindowUI(WindowType::lose))
        window->CloseWindow();
}

void BattleStage::ContinueBattle() {
    _process.Stop();
    CloseLoseWindow();
    _hasLostHero = _hasLostHero || !IsTeamComplete();
    ClearActors(ActorType::Player, true);
    _sectorFinishType = BattleFinishType::None;
    SetPhase(Phase::Waiting);
    _team->ResetChangeCool();
    if (const Ref<SmoothFollow> camera = SmoothFollow::OnMainCamera()) camera->_latestFollowEvent = nullptr;
    if (CurBattleUI) CurBattleUI->GetObject()->SetActive(true);
    _team->CreateHeroes(ActorFSM_SummonGen::Instance(), false);
    FillSlotBar();
    if (IsBossFighting()) UpdateBossUI();
    ResetBattleLimitTime();
    StartRoutine(_process, OnProcess_Continue());
}

// The monsters hold still while the heroes are summoned.
Routine BattleStage::OnProcess_Continue() {
    co_await WaitSteps(GameConst::WAIT_CONTINUE_TIME);
    if (_phase == Phase::Waiting) SetPhase(Phase::Paused);  // a story may still be told
    ResumeBattle();
    ActiveSkillMacro();
}

void BattleStage::SetSectorResult(int32_t teamExp, int32_t rewardGold, int32_t itemExp,
                                  const ServerList<ServerDefBattleResultItem>& list) {
    sectorResult = {teamExp, rewardGold, itemExp, list};
}

void BattleStage::OnFinishBattle(BattleFinishType type, bool isFinishMap) {
    if (!_map) return;
    if (IsSectorOpen()) StopFighting(type);  // somebody else has asked for the end
    MacroMgr::Instance()->FinishBattle();
    if (isFinishMap) ObjectPoolMgr::Instance()->SetOverflowDefaultUpperLimit(true);
    StartRoutine(OnProcess_Finished(type, isFinishMap));
}

// A frame later all others have heard of the end too: affects are gone, and missions have counted.
Routine BattleStage::OnProcess_Finished(BattleFinishType type, bool isFinishMap) {
    co_await NextFrame();
    if (isFinishMap) BattleDataMgr::Instance()->missions->ClearProgressingTrophy();
    co_await OnProcess_Result(type, isFinishMap);
}

// The window leads on from here. A battle without an interface goes on by itself.
Routine BattleStage::OnProcess_Result(BattleFinishType, bool isFinishMap) {
    if (CurBattleUI)
        UIMgr::Instance()->OpenSubWindow(SubWindowType::SectorResult);
    else if (!isFinishMap)
        StartNextSector();
    co_return;
}

// ---- The scene ----

void BattleStage::MainCameraActive(bool active) {
    if (_mainCamera) _mainCamera->GetObject()->SetActive(active);
}

void BattleStage::SetVisible_CombatPrepareArea(bool _is_visible) {
    const Shared<ResourceMgr> resources = ResourceMgr::Instance();
    // The area brings its own lamp; under the map's sun as well it would be washed out.
    const auto switchMapLights = [this](bool on) {
        for (const Ref<Light>& light : GetObject()->GetComponentsInChildren<Light>(true))
            light->SetEnabled(on);
    };
    if (_is_visible && !_combatPrepareArea) {
        switchMapLights(false);
        _combatPrepareArea = resources->LoadCombatPrepareArea(GetObject());
        if (_combatPrepareArea) _combatPrepareArea->GetObject()->SetActive(true);
    } else if (!_is_visible && _combatPrepareArea) {
        resources->UnloadCombatPrepareArea(std::exchange(_combatPrepareArea, nullptr));
    }
    if (!_combatPrepareArea) switchMapLights(true);
    MainCameraActive(!_combatPrepareArea);
}
