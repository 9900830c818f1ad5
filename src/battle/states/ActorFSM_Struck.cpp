#include "battle/states/ActorFSM_Struck.h"

#include "battle/actor/Actor.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Mes.h"
#include "battle/states/skills/ActorSkill.h"

void ActorFSM_Struck::Enter(Actor& owner) {
    Begin(owner, ActorStateType::Struck, ANIM_STATE::STRUCK);
    owner.actorSkill().ResetNextAttackSkillIndex();
}

void ActorFSM_Struck::Execute(Actor& owner, float) { ChangeAfterClip(owner, ActorFSM_Idle::Instance()); }

void ActorFSM_PauseStruck::Enter(Actor& owner) {
    Begin(owner, ActorStateType::PauseStruck, ANIM_STATE::STRUCK);
    owner.OnPauseStruck();
}

void ActorFSM_PauseStruck::Execute(Actor& owner, float) {
    ChangeAfterClip(owner, ActorFSM_PauseIdle::Instance());
}

void ActorFSM_PauseIdle::Enter(Actor& owner) { Begin(owner, ActorStateType::PauseIdle, ANIM_STATE::IDLE); }

void ActorFSM_PauseIdle::Execute(Actor& owner, float) {
    if (owner.isPause()) return;
    if (owner.actorAffect().HasMesCondition())
        owner.ChangeState(ActorFSM_Mes::Instance());
    else
        owner.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_DownStruck::Enter(Actor& owner) {
    Begin(owner, ActorStateType::DownStruck, ANIM_STATE::STRUCK_KNOCKDOWN_DOWN);
}

void ActorFSM_DownStruck::Execute(Actor& owner, float) {
    if (!owner.actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Stun))
        ChangeAfterClip(owner, ActorFSM_DownStruckUp::Instance());
}

void ActorFSM_DownStruckUp::Enter(Actor& owner) {
    Begin(owner, ActorStateType::Struck, ANIM_STATE::STRUCK_KNOCKDOWN_UP);
}

void ActorFSM_DownStruckUp::Execute(Actor& owner, float) {
    ChangeAfterClip(owner, ActorFSM_Idle::Instance());
}
