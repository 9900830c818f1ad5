#include "battle/flow/stages/BattleStage_Intro.h"

#include "assets/CacheMgr.h"
#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleHandle.h"
#include "battle/states/ActorFSM_Skill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/loading/LoadPage_BattleIntro.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/storage/GameOption.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/BattleTables.h"
#include "lobby/LobbyMgr.h"
#include "net/QWNetworkMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "store/platform/QWLogger.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleStage_Intro, BattleStage, FIELDS(finishStoryID, finishSkillID, resultWindow))

namespace {

constexpr int32_t prologueTutorial = TutorialMgr::_lastPrologueTutorialID;
constexpr float poseTime = 2.5f;
constexpr float fadeTime = 0.5f;

// One that is only wished for, and can't be paid yet, is not waited for.
bool IsAtUltimate(const Actor& hero) {
    const ActorSkill& skills = hero.actorSkill();
    const Shared<SkillInfo> ultimate = skills.GetCurUltimateSkill();
    return ultimate && (skills.CurUsingSkill() == ultimate ||
                        (skills.GetReserveSkill() == ultimate && skills.IsReservedSkillReady()));
}

// On his last bar of health the boss speaks.
bool IsWeak(const Ref<Actor>& boss) { return boss && boss->actorStatus().GetCurHPRatio() < 1.0f / 3; }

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
    if (!tutorials->IsCompletedTutorial(prologueTutorial)) {
        // The lesson about ultimates waits for full energy, and the boss for the lesson.
        if (IsWeak(GetBossActor(ActorType::Enemy)) && GetMainActor())
            GetMainActor()->actorStatus().IncreaseEnergy(100);
        return;
    }
    _isFinishStarted = true;
    StartRoutine(StartFinishPrologue());
}

Shared<SkillInfo> BattleStage_Intro::FindFinishSkill() const {
    const DataRef<ProgramSkillScript> script = GameDB::Instance()->FindProgramSkill(finishSkillID);
    if (!script) return nullptr;
    for (const Ref<Actor>& hero : GetStandingActors(ActorType::Player))
        if (const Shared<SkillInfo> skill = hero->actorSkill().HasSkill().FindSkill(script)) return skill;
    return nullptr;
}

int32_t BattleStage_Intro::GetLeastHP(const Actor& unit) const {
    return unit.isBossActor() && FindFinishSkill() ? unit.actorStatus().GetMaxHP() / 10 : 0;
}

// The weakened boss is within the skill's reach, and the player has seen his first ultimate to its end.
bool BattleStage_Intro::IsReadyForFinish() const {
    const Shared<SkillInfo> skill = FindFinishSkill();
    const Ref<Actor> boss = GetBossActor(ActorType::Enemy);
    return skill && IsPlaying() && IsBossFighting() && IsWeak(boss) &&
           !GetStandingActors(ActorType::Player).First(IsAtUltimate) &&
           skill->owner->IsTargetInRange(skill->_equipSkillData, false, true, boss);
}

Routine BattleStage_Intro::StartFinishPrologue() {
    while (!IsReadyForFinish()) {
        if (IsEndedSector()) co_return;
        co_await NextFixedStep();
    }
    if (const DataRef<GDS_Story> story = GameDB::Instance()->GetStory(finishStoryID))
        co_await PlayStory(story, CineType::Tutorial);
    const Shared<SkillInfo> skill = FindFinishSkill();
    if (!skill || IsEndedSector()) co_return;
    SetMainPlayer(skill->owner, false, false, true);
    ApplyIdle(ActorType::Player);
    skill->owner->SetForceTarget(GetBossActor(ActorType::Enemy));
    co_await StrikeDownBoss(skill);
}

// Whatever stops the hero, he strikes again. His last hit fells the boss, however much health that one has left.
Routine BattleStage_Intro::StrikeDownBoss(Shared<SkillInfo> skill) {
    const Ref<Actor> hero = skill->owner;
    const auto isOver = [&] { return IsEndedSector() || !Stands(hero); };
    const auto isStriking = [&] { return hero->actorSkill().CurUsingSkill() == skill; };
    while (!isOver() && (!isStriking() || hero->actorAnimation().IsHaveRemainedAttackSync())) {
        if (IsPlaying() && !isStriking() && hero->actorSkill().SelectSkill(finishSkillID, false, true))
            hero->ChangeState(ActorFSM_AutoSkill::Instance());
        co_await NextFixedStep();
    }
    co_await NextFixedStep();  // in which it lands
    const Ref<Actor> boss = GetBossActor(ActorType::Enemy);
    if (isOver() || !boss) co_return;
    ActorStatus& status = boss->actorStatus();
    status.PrintInfluence(HitType::Critical, status.GetCurHP(), InfluenceType::None);
    status.SetCurHP(0, false, hero);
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
