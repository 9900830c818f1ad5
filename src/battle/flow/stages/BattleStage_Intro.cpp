#include "battle/flow/stages/BattleStage_Intro.h"

#include "assets/CacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleHandle.h"
#include "battle/states/ActorFSM_Skill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/loading/LoadPage_BattleIntro.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/BattleTables.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/storage/GameOption.h"
#include "roster/heroes/ActorDataMgr.h"
#include "store/platform/QWLogger.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleStage_Intro, BattleStage, FIELDS(finishStoryID, finishSkillID, resultWindow))

namespace {

constexpr int32_t prologueTutorial = TutorialMgr::_lastPrologueTutorialID;
constexpr float poseTime = 2.5f;
constexpr float fadeTime = 0.5f;

bool IsAtUltimate(const Actor& hero) {
    const ActorSkill& skills = hero.actorSkill();
    const Shared<SkillInfo> ultimate = skills.GetCurUltimateSkill();
    return ultimate && (skills.CurUsingSkill() == ultimate || skills.GetReserveSkill() == ultimate);
}

}  // namespace

void BattleStage_Intro::OnEnable() {
    BattleStage::OnEnable();
    Listen(LoadPage_BattleIntro::_eventOnClosePrologue, Bind<&BattleStage_Intro::OnClosePrologue>(this));
}

void BattleStage_Intro::PrepareTeam() {
    ActorDataMgr::Instance()->DoRemoveActorAll();
    InitTestPlayerTeam(true);
    SelectedBattle().InitHeroSerials();
    _isFinishStarted = false;
}

Routine BattleStage_Intro::OnProcess_Cache() {
    TakeReplayStep();
    LoadTaskMgr::Instance()->SetProgressAddWhenBattleLoading(0.05f);
    co_await NextFrame();
    co_await CacheUnits(false);
    BattleData_Reward::OnCache_DropList(*map());
    CacheBackgroundEffects();
    CacheMgr::Instance()->SetCacheEffect("summoning", 5, false, false);
    CacheMgr::Instance()->ClearUnusedInstance();
}

Routine BattleStage_Intro::OnProcess_WaitForStart() {
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::Prologue_BattleStart);
    *LoadPage_BattleIntro::_mapDoneReady = true;
    while (!_isPrologueClosed && LoadTaskMgr::Instance()->IsLoading) co_await NextFrame();
    DataStorage::GameOption::StartCountForAutoOption();
}

void BattleStage_Intro::OnEnteredNextSector() {
    for (const Ref<Actor>& hero : GetStandingActors(ActorType::Player))
        hero->actorSkill().ResetPrologueSkill();
    FillSlotBar();
}

void BattleStage_Intro::UpdateBattleStage() {
    DataStorage::GameOption::CheckAutoOption();
    const Ref<TutorialMgr> tutorials = TutorialMgr::Instance();
    tutorials->Trigger_Battle();
    if (_isFinishStarted || !IsLastSector() || !IsLastTrigger(GetCurBattleTrigger())) return;
    if (!tutorials->IsCompletedTutorial(prologueTutorial)) return;
    _isFinishStarted = true;
    StartRoutine(StartFinishPrologue());
}

// The hero with the skill, once he has a boss within its reach. The player sees his first ultimate to its end.
Ref<Actor> BattleStage_Intro::FindFinisher(Shared<SkillInfo>& skill) const {
    const Ref<Actor> boss = GetBossActor(ActorType::Enemy);
    if (!IsPlaying() || !IsBossFighting() || GetStandingActors(ActorType::Player).First(IsAtUltimate))
        return nullptr;
    for (const Ref<Actor>& hero : GetStandingActors(ActorType::Player))
        for (const Shared<SkillInfo>& known : hero->actorSkill().UltimateSkillList())
            if (known->Script->ID == finishSkillID && hero->IsValidActor(true, true) &&
                hero->IsTargetInRange(known->_equipSkillData, false, true, boss)) {
                skill = known;
                return hero;
            }
    return nullptr;
}

Routine BattleStage_Intro::StartFinishPrologue() {
    Shared<SkillInfo> skill;
    Ref<Actor> hero;
    while (!(hero = FindFinisher(skill))) {
        if (IsEndedSector()) co_return;
        co_await NextFixedStep();
    }
    if (const DataRef<GDS_Story> story = GameDB::Instance()->GetStory(finishStoryID))
        co_await PlayStory(story, CineType::Tutorial);
    if (!IsPlaying() || !hero || !hero->IsValidActor(true, true)) co_return;
    SetMainPlayer(hero, false, false, true);
    ApplyIdle(ActorType::Player);
    hero->SetForceTarget(GetBossActor(ActorType::Enemy));
    if (hero->actorSkill().SelectSkill(finishSkillID, false, true))
        hero->ChangeState(ActorFSM_AutoSkill::Instance());
}

Routine BattleStage_Intro::OnProcess_Defeat() {
    co_await WaitSeconds(1);
    ShowActorsHPBar(false);
    resultWindow->SetActive(true);
}

Routine BattleStage_Intro::OnProcess_Result(BattleFinishType type, bool isFinishMap) {
    if (type != BattleFinishType::Win) co_return;
    if (isFinishMap) {
        co_await OnProcess_Win();
        co_return;
    }
    co_await WaitSeconds(1);
    StartNextSector();
}

Routine BattleStage_Intro::OnProcess_Win() {
    QWNetworkMgr::Instance()->SendTutorialUpdate(prologueTutorial);
    co_await WaitSeconds(poseTime);
    UIMgr::Instance()->FadeInOut(fadeTime, fadeTime, fadeTime, {});
    co_await WaitSeconds(fadeTime);
    ClearActors(ActorType::Player);
    ActorDataMgr::Instance()->DoRemoveActorAll();
    QWLogger::Instance()->SendCustomPlayProgress(AppStep::Prologue_BattleEnd);
    BattleDataMgr::Instance()->ClearBattleHandle();
    LobbyMgr::Instance()->LoginToLobby();
}
