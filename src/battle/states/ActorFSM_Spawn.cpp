#include "battle/states/ActorFSM_Spawn.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Move.h"
#include "core/storage/GameOption.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "presentation/cameras/SmoothFollow.h"

static void HideModel(Actor& owner, bool hide) {
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController())
        model->SetModelHide(hide);
}

// A boss with a presentation has no ring on the ground until that is over.
static void HideBossMarker(Actor& owner, bool hide) {
    const Ref<ActorModelController>& model = owner.actorModel().modelController();
    if (owner._playWakeupCine && model) model->SetActorPositionColorHide(hide);
}

static void JoinFight(Actor& unit) {
    unit.actorMove().Stop();
    unit.ShowHUD(true);
    unit.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_Spawn_Ready::Enter(Actor& owner) {
    Begin(owner, ActorStateType::Event, ANIM_STATE::IDLE);
    owner._timeToStartSpawn = _fPrepareSpawnTime;
    HideModel(owner, true);
    owner.HideHUD(true);
}

// Counts whole steps, also while the unit is paused. The clock itself would end the wait on different steps
// at different frame rates.
void ActorFSM_Spawn_Ready::Execute(Actor& owner, float) {
    owner._timeToStartSpawn -= Time::FixedStep();
    if (owner._timeToStartSpawn >= Time::FixedStep() / 2) return;
    owner.ChangeState(ActorFSM_Spawn::Instance());
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController()) model->Appear();
}

void ActorFSM_Spawn_Ready::Exit(Actor& owner) { HideModel(owner, false); }

static void SleepOrFight(Actor& owner) {
    if (owner._useIdleReady)
        owner.ChangeState(ActorFSM_Battle_Idle_Ready::Instance());
    else
        JoinFight(owner);
}

void ActorFSM_Spawn::Enter(Actor& owner) {
    owner.curState = ActorStateType::Event;
    SleepOrFight(owner);
}

void ActorFSM_Spawn::Execute(Actor& owner, float) {
    if (owner.actorAnimation().IsAlmostEnd()) SleepOrFight(owner);
}

bool ActorFSM_Spawn::IsValidSpawnAnimation(Actor& owner) {
    return owner.actorAnimation().IsExistAnimation(ANIM_STATE::SPAWN) &&
           (!owner.isBossActor() || *DataStorage::GameOption::isSpecialBossSequence);
}

void ActorFSM_Battle_Idle_Ready::Enter(Actor& owner) {
    owner.curState = ActorStateType::IdleReady;
    owner._useIdleReady = true;  // until it has woken
    owner.actorAnimation().PlayAnimation(ANIM_STATE::IDLE_READY, 1, -1, 0, 1, 0);
    if (owner.isEnemyType()) HideBossMarker(owner, true);
}

static bool IsCameraOnBone() {
    const Ref<SmoothFollow> follow = SmoothFollow::OnMainCamera();
    return follow && follow->IsPlayingBoneCam();
}

static bool IsOpponentNear(Actor& owner) {
    return std::ranges::any_of(
        owner.battleStage()->GetStandingActors(owner.GetActorTargetType()), [&](const Ref<Actor>& unit) {
            return Vector3::Distance(unit->position(), owner.position()) <= owner._wakeReadyRadius;
        });
}

void ActorFSM_Battle_Idle_Ready::Execute(Actor& owner, float) {
    if (!owner.IsPlaying() || owner.isPause()) return;
    const bool isHurt = owner.actorStatus().GetCurHPRatio() < 1;  // a bow reaches farther than he hears
    if (owner._wakeReadyRadius <= 0.1f || (!IsCameraOnBone() && (isHurt || IsOpponentNear(owner))))
        EndState(owner);
}

void ActorFSM_Battle_Idle_Ready::Wake(Actor& owner) {
    if (!std::exchange(owner._useIdleReady, false)) return;
    if (owner.isEnemyType()) HideBossMarker(owner, false);
    owner.ShowHUD(true);
    owner._isEntranceDue = owner.isBossActor();
    for (const Ref<Actor>& mate : owner.battleStage()->GetStandingActors(owner.actorType())) {
        if (mate == &owner || mate->curState != ActorStateType::IdleReady || mate->isBossActor()) continue;
        mate->_useIdleReady = false;
        JoinFight(*mate);
    }
}

void ActorFSM_Battle_Idle_Ready::EndState(Actor& owner) {
    Wake(owner);
    if (owner.isBossActor())
        owner.ChangeState(ActorFSM_Battle_Ready::Instance());
    else
        JoinFight(owner);
}

static void ShowNameBoard(Actor& boss, bool isActive) {
    if (const Ref<BattleUI> ui = boss.battleStage()->CurBattleUI)
        ui->ActiveBossNameBorad(&boss, boss.actorScript()->InName, isActive);
}

void ActorFSM_Battle_Ready::Enter(Actor& owner) {
    owner._skillSoundType = GDE_SoundType::Ready;
    owner.curState = ActorStateType::Wakeup;
    owner.bStartedAni = owner._isEntranceDue = false;
    if (!owner._playWakeupCine) return owner.ChangeState(ActorFSM_Idle::Instance());  // no clip to wait for
    startAni(owner);
    HideBossMarker(owner, true);
}

void ActorFSM_Battle_Ready::startAni(Actor& owner) {
    if (!owner.IsPlaying()) return;
    BattleStage& stage = *owner.battleStage();
    stage.HideActorHUD(ActorType::Enemy, true, false);
    owner.actorAnimation().PlayAnimation(ANIM_STATE::READY, 1, static_cast<int32_t>(ANIM_STATE::READY), 0, 1,
                                         0);
    stage.PauseBattle(true);
    for (const Ref<Actor>& mate : stage.GetStandingActors(ActorType::Enemy)) {
        if (mate == &owner || !mate->isMoving()) continue;
        mate->actorMove().Stop();
        mate->ChangeState(ActorFSM_Idle::Instance());
        mate->HideHUD(false);
    }
    ShowNameBoard(owner, false);
    owner.bStartedAni = true;
}

void ActorFSM_Battle_Ready::Execute(Actor& owner, float) {
    if (owner.bStartedAni)
        ChangeAfterClip(owner, ActorFSM_Idle::Instance());
    else
        startAni(owner);
}

void ActorFSM_Battle_Ready::Exit(Actor& owner) {
    owner._skillSoundType = GDE_SoundType::None;
    owner.bStartedAni = false;
    if (owner.eventHandle().IsRunningCamBoneAni()) owner.eventHandle().OnCameraBoneAnimation(nullptr, false);
    const Ref<BattleStage> stage = owner.battleStage();
    if (!stage) return;

    if (owner.isBossActor() && !(owner._playWakeupCine && stage->IsPlayCineAfterBossSpawn()))
        ShowNameBoard(owner, true);
    owner.actorMove().Stop();
    stage->ShowActorHUD(ActorType::Enemy, true);
    if (!stage->isPlayingCine()) {
        stage->ResumeBattle();
        stage->OnAfterBoss();
    }
    HideBossMarker(owner, false);
}

static void Appear(Actor& owner) {
    owner.curState = ActorStateType::Event;
    if (owner.actorAnimation().IsExistAnimation(ANIM_STATE::SPAWN))
        owner.actorAnimation().PlayAnimation(ANIM_STATE::SPAWN);
    else
        owner.ChangeState(ActorFSM_Idle::Instance());
}

// Who can walk does not wait for the end of the clip.
static void SetOff(Actor& owner) {
    if (owner.IsDontMoveState()) {
        if (owner.actorAnimation().IsAlmostEnd()) owner.ChangeState(ActorFSM_Idle::Instance());
    } else if (!owner.actorMove().isMoving()) {
        owner.ChangeState(ActorFSM_Move::Instance());
    }
}

void ActorFSM_SummonGen::Enter(Actor& owner) { Appear(owner); }

void ActorFSM_SummonGen::Execute(Actor& owner, float) { SetOff(owner); }

void ActorFSM_EventGen::Enter(Actor& owner) { Appear(owner); }

void ActorFSM_EventGen::Execute(Actor& owner, float) { SetOff(owner); }

void ActorFSM_Spawn_EnterBattle::Enter(Actor& owner) {
    owner.curState = ActorStateType::Event;
    owner.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_Spawn_EnterBattle::Execute(Actor& owner, float) {
    if (!owner.actorMove().isMoving()) owner.ChangeState(ActorFSM_Idle::Instance());
}
