#include "battle/states/ActorFSM_Skill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/ActorFSM_Move.h"
#include "battle/states/ActorFSM_Rush.h"
#include "battle/states/Helper_FSMSkill.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/ActorSkillState.h"
#include "battle/states/skills/SkillInfo.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

static bool TurnsAtOnce(const ActorSkillData& data) {
    const GDE_SkillResultType result = data.GetSkillResultType();
    return result == GDE_SkillResultType::RushKnockBack || result == GDE_SkillResultType::RushKnockBackAlone;
}

static void FireStartProcs(ActorSkill& skills, const ActorSkillData& data) {
    const auto fire = [&](GDE_PassiveProcType type) {
        skills.FirePassiveProcSkill(type, nullptr, false, false, data.GetSkillID());
    };
    if (data.GetSkillType() != GDE_SkillType::Attack) fire(GDE_PassiveProcType::SkillFire);
    if (data.GetSkillType() == GDE_SkillType::Ultimate) fire(GDE_PassiveProcType::UseUltimateSkill);
    fire(GDE_PassiveProcType::UseAttack);
}

// Heroes and bosses turn while they strike, after a jump over most of a wide turn. Others simply face it.
static void Face(Actor& owner, const Ref<Actor>& target, const ActorSkillData& data) {
    if (target == &owner || data.GetFixRotation()) return;
    if (!target || !(owner.isPlayerType() || owner.isBossActor()))
        return owner.RotationToActor(owner.actorSkill().GetCurFirstTarget());

    Vector3 direction = target->position() - owner.position();
    direction.y = 0;
    const Quaternion current = owner.actorTransform().GetRotation();
    const Quaternion destination = Quaternion::LookRotation(direction);
    if (Quaternion::Dot(current, destination) < 0.5f) {
        owner.RotateToDest(true, Quaternion::Lerp(current, destination, 0.7f));
        owner.UpdateRot(1, true);
    }
    owner.RotateToDest(true, destination);
    if (TurnsAtOnce(data)) owner.UpdateRot(0.1f, true);
}

void ActorFSM_AutoSkill::Enter(Actor& owner) {
    owner.curState = ActorStateType::Skill;
    ActorSkill& skills = owner.actorSkill();
    const Shared<SkillInfo> skill = skills.AbleAutoSkill();
    if (!skill || !skills.StartSkillFire(skill)) return EndState(owner);

    const Shared<ActorSkillData>& data = skill->_equipSkillData;
    const Ref<Actor> mainTarget = skills.GetCurFirstTarget();
    owner._latestAttackTarget = mainTarget;
    skills.UpdateNearTargets(data, mainTarget, true);
    FireStartProcs(skills, *data);
    if (owner.CurrentState() != this) return;  // the answer to a proc has stunned or killed it
    Face(owner, mainTarget, *data);

    const float haste =
        GameCalculation::GetHaste(owner.actorScript(), owner.actorLevel(), owner.actorStatus().abil());
    const float fade = data->GetSkillType() == GDE_SkillType::Ultimate ? 0 : 0.2f;
    owner.actorAnimation().PlayAnimation(skill->GetAnimState(), data->GetAniSpeed() * (1 + haste * 0.01f),
                                         skill->GetSyncID(), 0, 1, fade);

    // A camera ride takes its own time, whatever the haste.
    const Ref<ActorModelController>& model = owner.actorModel().modelController();
    if (haste != 0 && model && model->IsHaveBoneCamSync()) model->ChangeStartAniSpeed(1);
}

static bool YieldsToReservedSkill(Actor& owner, const Shared<SkillInfo>& current) {
    return owner.isPlayerType() && Helper_Skill::IsNormalAttack(current) &&
           !owner.actorAnimation().IsHaveRemainedAttackSync() && owner.actorSkill().IsReservedSkillReady();
}

// A clip without hits or shots takes effect at its end.
static void FireWithoutEvent(Actor& owner, const Shared<SkillInfo>& skill) {
    ActorSkill& skills = owner.actorSkill();
    if (Helper_Skill::IsNormalAttack(skill)) skills.IncreaseNextAttackSkillIndex();
    AttackProcessor::FireSkill_PassiveProc(&owner, ActorRefs(skills.TargetList()), skill->_equipSkillData, 0);
    skills._actorAI->OnSkillStart(skill);
}

void ActorFSM_AutoSkill::Execute(Actor& owner, float _delta_time) {
    const Shared<SkillInfo> skill = owner.actorSkill().CurUsingSkill();
    if (!skill) return EndState(owner);

    owner.UpdateRot(_delta_time, TurnsAtOnce(*skill->_equipSkillData));
    Helper_FSMSkill::Execute_SkillAttack(owner, skill, false, 1, _delta_time);
    if (owner.CurrentState() != this) return;  // the hit came back at it

    if (YieldsToReservedSkill(owner, skill)) {
        if (!owner.CheckChangeToDie()) owner.ChangeState(ActorFSM_CutAttack::Instance());
        return;
    }
    if (!owner.actorAnimation().IsAlmostEnd()) return;
    if (!owner.actorAnimation().IsAleadyPop_AttackSync()) FireWithoutEvent(owner, skill);
    EndState(owner);
}

void ActorFSM_AutoSkill::EndState(Actor& owner) {
    owner._skillSoundType = GDE_SoundType::None;
    if (owner.CheckChangeToDie() || owner.curState != ActorStateType::Skill) return;

    const ActorSkill& skills = owner.actorSkill();
    if (owner.isPlayerType() && Helper_Skill::IsNormalAttack(skills.CurUsingSkill()))
        owner.ChangeState(ActorFSM_OnEndAttack::Instance());
    else if (owner.isEnemyType() && skills._actorAI->_nextChainAI)
        owner.ChangeState(ActorFSM_ReadyChain::Instance());
    else
        owner.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_AutoSkill::Exit(Actor& owner) {
    Helper_FSMSkill::StopDarkEffect(owner);
    if (owner.eventHandle().IsRunningCamBoneAni()) owner.eventHandle().OnCameraBoneAnimation(nullptr, false);
    const Shared<SkillInfo> skill = owner.actorSkill().CurUsingSkill();
    Helper_FSMSkill::CountSkillUse(owner);
    if (skill && !Helper_Skill::IsNormalAttack(skill)) owner.actorSkill().ResetNextAttackSkillIndex();
    Helper_FSMSkill::Common_Exit(owner);
}

static bool IsInCombo(Actor& owner) {
    ActorSkill& skills = owner.actorSkill();
    return owner.isPlayerType() && owner.IsPlaying() &&
           skills.GetSkillList(GDE_SkillType::Attack).size() > 1 && !skills.IsAttackSkillIndexReset();
}

static bool HasChosenAttackInRange(Actor& owner) {
    const ActorSkill& skills = owner.actorSkill();
    const Shared<SkillInfo> next = skills.AbleAutoSkill();
    return Helper_Skill::IsNormalAttack(next) &&
           owner.IsTargetInRange(next->_equipSkillData, false, false, skills.GetCurFirstTarget());
}

void ActorFSM_OnEndAttack::Enter(Actor& owner) {
    if (!IsInCombo(owner)) return owner.ChangeState(ActorFSM_Idle::Instance());
    const bool hasChosen = owner.actorSkill().SelectSkill();
    if (!hasChosen || !HasChosenAttackInRange(owner)) return owner.ChangeState(ActorFSM_Idle::Instance());
    owner.ChangeState(ActorFSM_AutoSkill::Instance());
    Helper_FSMSkill::UpdateMainActorTarget(owner);
}

static bool SelectChainedSkill(Actor& owner) {
    ActorAI& ai = *owner.actorSkill()._actorAI;
    if (owner.isPlayerType() || !ai._nextChainAI) return false;
    ai._selectedAI = nullptr;
    ai._selectedSkill = nullptr;
    return ai.SelectAI(std::exchange(ai._nextChainAI, nullptr), true);
}

void ActorFSM_ReadyChain::Enter(Actor& owner) {
    if (!SelectChainedSkill(owner)) return owner.ChangeState(ActorFSM_Idle::Instance());
    if (!Helper_FSMSkill::IsChosenSkillInRange(owner)) return;

    const Shared<SkillInfo> skill = owner.actorSkill().AbleAutoSkill();
    if (Helper_Skill::IsRushLoop(skill->_equipSkillData->GetSkillResultType()))
        owner.ChangeState(ActorFSM_RushLoop::Instance());
    else
        ActorFSM_Idle::ChangeToSkillState(owner, skill);
}

void ActorFSM_ReadyChain::Execute(Actor& owner, float) { owner.ChangeState(ActorFSM_Idle::Instance()); }

void ActorFSM_CutAttack::Enter(Actor& owner) {
    owner.curState = ActorStateType::Idle;
    const ActorSkill& skills = owner.actorSkill();
    const Shared<SkillInfo> attack = skills.GetAttackSkill(skills.GetPrevAttackSkillIndex());
    // The idle clip, which stands in for a missing ending, loops: nobody can wait for its end.
    const ANIM_STATE ending = attack ? attack->GetCutAttackAniState() : ANIM_STATE::IDLE;
    if (ending == ANIM_STATE::IDLE || !owner.actorAnimation().PlayAnimation(ending))
        owner.ChangeState(ActorFSM_Idle::Instance());
}

void ActorFSM_CutAttack::Execute(Actor& owner, float) { ChangeAfterClip(owner, ActorFSM_Idle::Instance()); }
