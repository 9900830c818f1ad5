#include "battle/states/ActorFSM_Rush.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorMove.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/Helper_FSMSkill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/sync/ActorAnimSync.h"
#include "engine/Time.h"
#include "roster/heroes/ActorSkillData.h"

Vector3 ActorRush::GetRushGoal(Actor& owner, Actor& target, float attackRange) {
    return owner.actorMove().GetRushGoal(target, attackRange);
}

float ActorRush::getRushSpeed(Actor& owner) { return owner.actorMove()._rushSpeed; }

void ActorRush::EndState(Actor& owner) {
    owner.actorMove().SetNavAgentSpeed(owner.actorMove().GetMoveSpeed());
    owner.ChangeState(ActorFSM_Idle::Instance());
}

static void Prepare(Actor& owner) {
    owner.actorSkill().ResetNextAttackSkillIndex();
    owner.curState = ActorStateType::Skill;
    ActorMove& move = owner.actorMove();
    move._ChangeToRush = false;
    move._NeedSyncAgent = true;
    move._RushFired = false;
}

static void EndRush(Actor& owner) {
    ActorMove& move = owner.actorMove();
    move._RushFired = false;
    if (move.isMoving()) move.StopWalking();  // whom a blow interrupts would slide on while he flinches
    Helper_FSMSkill::StopDarkEffect(owner);
    Helper_FSMSkill::CountSkillUse(owner);
    Helper_FSMSkill::Common_Exit(owner);
}

// Starts the chosen skill and its clip. Empty when it cannot start, and when the answer to one of its procs
// has already ended it.
static Shared<SkillInfo> StartSkill(Actor& owner) {
    ActorSkill& skills = owner.actorSkill();
    const Shared<SkillInfo> skill = skills.AbleAutoSkill();
    if (!skill || !skills.StartSkillFire(skill)) return nullptr;
    owner.actorMove()._NeedSyncAgent = false;
    owner.actorMove()._RushFired = true;
    skills.FirePassiveProcSkill(GDE_PassiveProcType::SkillFire);
    skills.FirePassiveProcSkill(GDE_PassiveProcType::UseAttack);
    if (skills.CurUsingSkill() != skill) return nullptr;

    owner.RotationToActor(skills.GetCurFirstTarget());
    owner.actorAnimation().PlayAnimation(skill->GetAnimState(), skill->_equipSkillData->GetAniSpeed(),
                                         skill->GetSyncID());
    return skill;
}

static Vector3 GoalOf(Actor& owner) {
    return ActorRush::GetRushGoal(owner, *owner.actorSkill().GetCurFirstTarget(),
                                  ActorRush::_rushAttackRange);
}

// Move sets the walking speed, so the speed of the rush must follow it.
static void RushTo(Actor& owner, const Vector3& goal, bool isStart) {
    owner.actorMove().Move(goal, 0, isStart, isStart);
    owner.actorMove().SetNavAgentSpeed(ActorRush::getRushSpeed(owner));
}

static float TimeToFirstHit(Actor& owner, const SkillInfo& skill) {
    const Ref<ActorModelController>& model = owner.actorModel().modelController();
    if (const DataRef<ActorAnimSync> sync =
            model ? model->GetSync(skill.GetAnimState(), skill.GetSyncID()) : nullptr) {
        const auto hits = sync->_eventInfoDic.find(ANIMEVENT_TYPE::HIT);
        if (hits != sync->_eventInfoDic.end() && !hits->second.empty())
            return std::max(hits->second.front().info.timeHit, Time::FixedStep());
    }
    return 0.3f;
}

void ActorFSM_Rush::Enter(Actor& owner) {
    Prepare(owner);
    if (!FireRushSkill(owner)) EndState(owner);
}

bool ActorFSM_Rush::FireRushSkill(Actor& owner) {
    ActorMove& move = owner.actorMove();
    if (move._RushFired || !owner.actorSkill().GetCurFirstTarget()) return false;
    if (move._NeedSyncAgent) move.SyncNavAgnetPos(true, true, owner.position());
    const Shared<SkillInfo> skill = StartSkill(owner);
    if (!skill) return true;  // Execute ends it
    if (move.GetMoveSpeed() <= 0) {
        move.Stop();  // held in place, it strikes from there
        return true;
    }

    // Even a rush of no length needs a speed, in case the target steps away.
    const Vector3 goal = GoalOf(owner);
    move._rushSpeed = std::max(Vector3::Distance(owner.position(), goal) / TimeToFirstHit(owner, *skill),
                               move.GetMoveSpeed());
    RushTo(owner, goal, true);
    return true;
}

void ActorFSM_Rush::Execute(Actor& owner, float _delta_time) {
    const Shared<SkillInfo> skill = owner.actorSkill().CurUsingSkill();
    if (!skill) return EndState(owner);
    Helper_FSMSkill::Execute_SkillAttack(owner, skill, false, 1, _delta_time);
    if (owner.CurrentState() != this) return;  // the hit came back at it

    if (owner.actorMove().IsMoveFlag(MoveFlag::Impact)) return;  // arriving would end the push
    if (owner.actorMove().isMoving() ? !updateGoalAndSpeed(owner, skill)
                                     : owner.actorAnimation().IsAlmostEnd())
        EndState(owner);
}

bool ActorFSM_Rush::updateGoalAndSpeed(Actor& owner, const Shared<SkillInfo>&) {
    const Ref<Actor> target = owner.actorSkill().GetCurFirstTarget();
    if (!target) return false;
    if (!owner.IsTargetInAttackRange(target, _rushAttackRange))
        RushTo(owner, GoalOf(owner), false);
    else if (owner.actorMove().isMoving())
        owner.actorMove().Stop();
    return true;
}

void ActorFSM_Rush::Exit(Actor& owner) { EndRush(owner); }

static void FireLoopStart(Actor& owner, const SkillInfo& skill) {
    owner.actorSkill().FirePassiveProcSkill(GDE_PassiveProcType::LoopStart, nullptr, false, false,
                                            skill._equipSkillData->GetSkillID());
}

void ActorFSM_RushLoop::Enter(Actor& owner) {
    Prepare(owner);
    FireRushSkill(owner);
}

bool ActorFSM_RushLoop::FireRushSkill(Actor& owner) {
    ActorMove& move = owner.actorMove();
    if (move._RushFired) return false;
    if (move._NeedSyncAgent && !move.SyncNavAgnetPos(true, true, owner.position())) return false;

    const Shared<SkillInfo> skill = owner.actorSkill().GetCurFirstTarget() ? StartSkill(owner) : nullptr;
    if (skill) FireLoopStart(owner, *skill);
    if (owner.CurrentState() != Instance()) return true;
    if (!skill) {
        EndState(owner);
        return true;
    }
    const float speed = skill->_equipSkillData->GetSkillParam1();
    move._rushSpeed = speed > 0 ? speed : move.GetMoveSpeed();
    RushTo(owner, GoalOf(owner), true);
    return true;
}

void ActorFSM_RushLoop::Execute(Actor& owner, float _delta_time) {
    if (!owner.actorMove()._RushFired) {
        FireRushSkill(owner);
        return;
    }
    const Shared<SkillInfo> skill = owner.actorSkill().CurUsingSkill();
    if (!skill) return EndState(owner);

    ActorAnimation& animation = owner.actorAnimation();
    if (const int32_t loop = animation.GetCurLoopIndexWithTime(); loop > animation.GetCurLoopIndex()) {
        animation.SetCurLoopIndex(loop);
        FireLoopStart(owner, *skill);
    }
    if (owner.CurrentState() == this)
        Helper_FSMSkill::Execute_SkillAttack(owner, skill, false, 1, _delta_time);
    if (owner.CurrentState() == this && !owner.actorMove().isMoving()) EndState(owner);
}

bool ActorFSM_RushLoop::updateGoalAndSpeed(Actor& owner, const Shared<SkillInfo>&) {
    return owner.actorSkill().GetCurFirstTarget() != nullptr;
}

void ActorFSM_RushLoop::Exit(Actor& owner) { EndRush(owner); }
