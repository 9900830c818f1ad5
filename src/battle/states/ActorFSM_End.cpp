#include "battle/states/ActorFSM_End.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Idle.h"
#include "data/sync/ActorAnimSync.h"
#include "engine/space/Camera.h"
#include "engine/space/StepBlend.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/effects/ScreenEffectMgr.h"

static void CountDeath(Actor& owner) {
    owner.actorStatus().SetZeroHP();
    owner.actorStatus().IncreaseDeath();
}

static void ReleaseMarker(Actor& owner) {
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController())
        model->ReleaseActorPositionColor();
}

void ActorFSM_WaitToDie::Enter(Actor& owner) { Begin(owner, ActorStateType::WaitToDie, ANIM_STATE::STRUCK); }

void ActorFSM_WaitToDie::Execute(Actor& owner, float) { ChangeAfterClip(owner, ActorFSM_Die::Instance()); }

static void RecordKill(const Actor& owner) {
    const ActorStatus::LastBlow& blow = owner.actorStatus().lastBlow;
    BattleDataMgr::Instance()->AddKilledEnemy(owner.actorID(), blow.attackerID, blow.skillID);
}

void ActorFSM_Die::Enter(Actor& owner) {
    owner.curState = ActorStateType::Die;
    owner._skillSoundType = GDE_SoundType::Death;
    if (owner.isEnemyType()) RecordKill(owner);
    const int32_t syncID = owner._bPlayDeathAni ? ActorAnimSync::GetAnimSyncID(ANIM_STATE::DEATH, 0) : -1;
    owner.actorAnimation().PlayAnimation(ANIM_STATE::DEATH, 1, syncID);
    if (!owner._bPlayDeathAni) owner.actorMove().SetEnableAgent(false);
    CountDeath(owner);
    owner.eventHandle().OnPlayAnimation(&owner, ANIM_STATE::DEATH);

    const Ref<BattleStage>& stage = owner.battleStage();
    if (owner.isEnemyType() && stage && stage->GetValidActorCount(ActorType::Enemy) == 0)
        stage->rewardObjectStartPos = owner.position();
    ReleaseMarker(owner);
    ScreenEffectMgr::Instance()->UndoInfiniteScreenEffect(&owner);
    owner.StartProcess_Die();
}

void ActorFSM_Die::Execute(Actor& owner, float) {
    if (!owner._bPlayDeathAni || !owner.actorAnimation().IsAlmostEnd()) return;
    owner.actorMove().SetEnableAgent(false);
    owner.ChangeState(ActorFSM_Dead::Instance());
}

void ActorFSM_Dead::Enter(Actor& owner) {
    owner.StartRoutine(owner.AshAndRemove(2));
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController())
        model->ReleaseActorShadow();
}

void ActorFSM_Revive::Enter(Actor& owner) {
    Begin(owner, ActorStateType::Revive, ANIM_STATE::DEATH);
    CountDeath(owner);
    owner.StartProcess_Revive(false);
    owner.actorAffect().RemoveAffectAll();
}

static void CloseInOnVictor() {
    const Ref<SmoothFollow> follow = SmoothFollow::OnMainCamera();
    if (!follow) return;
    follow->offsetRotation = {4, 0, 0};
    follow->SetOffsetPos(false, {0, 1.15f, 0}, Vector3::zero);
    follow->distance = 4.5f;
    follow->isDistanceDamping = false;
    follow->offsetDistance = 0;
    follow->offsetFOV = 0;
    follow->isRotationDamping = false;
    follow->SetRotationDamping(1.8f);
    follow->SetDistanceDamping(1.8f);
    follow->SetOffsetPosDamping(false);
    follow->SetBossTargetCamMode(false);
    follow->SetDragOffset({}, {});
    follow->ResetFactor();
    follow->_addRangerHeightThreshold = 0;
    StepBlend::Cut();
}

void ActorFSM_Victory::Enter(Actor& owner) {
    owner.actorModel().StopMaterial_Struck();
    owner.actorMove().Stop();
    owner.curState = ActorStateType::Victory;
    owner.actorAnimation().PlayAnimation(ANIM_STATE::VICTORY, 1, -1, 0, 1, 0);
    ReleaseMarker(owner);
    if (owner.isPlayerType()) CloseInOnVictor();
    RotateToCam(owner);
}

void ActorFSM_Victory::RotateToCam(Actor& owner) {
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return;
    Vector3 direction = camera->GetTransform().GetPosition() - owner.position();
    direction.y = 0;
    owner.RotateToDest(true, Quaternion::LookRotation(direction.Normalized()));
}

void ActorFSM_Victory::Execute(Actor& owner, float _delta_time) {
    ActorAnimation& animation = owner.actorAnimation();
    if (animation.GetCurAnimState() != ANIM_STATE::VICTORY) return;
    RotateToCam(owner);
    owner.UpdateRot(_delta_time, true);
    if (animation.IsAlmostEnd()) animation.PlayAnimation(ANIM_STATE::IDLE);
}

void ActorFSM_BoastPose::Enter(Actor& owner) { Begin(owner, ActorStateType::Event, ANIM_STATE::VICTORY); }

void ActorFSM_BoastPose::Execute(Actor& owner, float) { ChangeAfterClip(owner, ActorFSM_Idle::Instance()); }

void ActorFSM_BackOut::Enter(Actor& owner) {
    owner.curState = ActorStateType::Event;
    owner.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_BackOut::Execute(Actor& owner, float) {
    if (!owner.actorMove().isMoving()) owner.ChangeState(ActorFSM_Idle::Instance());
}
