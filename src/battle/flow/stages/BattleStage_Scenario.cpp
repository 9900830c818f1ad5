#include "battle/flow/stages/BattleStage_Scenario.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorMove.h"
#include "battle/flow/AutoRepeatBattleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleHandle.h"
#include "battle/states/ActorFSM_End.h"
#include "core/storage/PlayInfo.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/AccountMgr.h"
#include "story/tutorial/TutorialMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(BattleStage_Scenario, BattleStage, FIELDS())

void BattleStage_Scenario::UpdateBattleStage() { TutorialMgr::Instance()->Trigger_Battle(); }

// Those of his followers who are awake and free cheer him.
void BattleStage_Scenario::OnBossEntrance() {
    for (const Ref<Actor>& monster : GetStandingActors(ActorType::Enemy))
        if (!monster->isBossActor() && (monster->curState == ActorStateType::Idle || monster->isMoving())) {
            monster->actorMove().Stop();
            monster->ChangeState(ActorFSM_BoastPose::Instance());
        }
}

void BattleStage_Scenario::TryBattle_Win() {
    Actors heroes = GetActorList(ActorType::Player);
    std::erase_if(heroes, [](const Ref<Actor>& unit) { return !IsHero(*unit); });
    MissionMgr::Instance()->OnTrophyClearBattle(totalPlayTime(),
                                                BattleDataMgr::Instance()->score->GetClearGrade(), heroes);
    BattleStage::TryBattle_Win();
}

// Where the player can pay to go on, the server hears nothing until he has decided in the lose window.
Routine BattleStage_Scenario::OnProcess_Defeat() {
    GDE_PriceType priceType{};
    int32_t cost = 0;
    if (bSurrender || !SelectedBattle().GetContinuePrice(priceType, cost)) {
        co_await BattleStage::OnProcess_Defeat();
        co_return;
    }
    const bool isGivenUp = SelectedBattle().lastBattleFinishType == sectorFinishType();  // meanwhile
    if (CurBattleUI && !isGivenUp) UIMgr::Instance()->OpenWindow(WindowType::lose);
}

Routine BattleStage_Scenario::OnProcess_Result(BattleFinishType type, bool isFinishMap) {
    CloseLoseWindow();
    // Nobody is there to answer while battles repeat by themselves, and a lesson would cover the question.
    const bool mayAsk = CurBattleUI && !AutoRepeatBattleMgr::Instance()->useAutoRepeat() &&
                        !TutorialMgr::Instance()->IsPlayingTutorial();
    if (isFinishMap && type == BattleFinishType::Win && mayAsk && !DataStorage::PlayInfo::LoadReview())
        co_await OnProcess_Review();
    co_await BattleStage::OnProcess_Result(type, isFinishMap);
}

// A prompt that cannot be had does not hold the result back.
Routine BattleStage_Scenario::OnProcess_Review() {
    constexpr float victoryPose = 2;  // seconds; the question would hide it
    co_await WaitSeconds(victoryPose);
    const Ref<UIMgr> windows = UIMgr::Instance();
    AccountMgr::Instance()->Show_Review();
    while (windows->IsLoadingSubWindowType(SubWindowType::gamereview)) co_await NextFrame();
    while (!AccountMgr::Instance()->IsReviewPopupOpen &&
           windows->IsOpenSubWindowList(SubWindowType::gamereview))
        co_await NextFrame();
}
