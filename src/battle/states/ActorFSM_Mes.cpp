#include "battle/states/ActorFSM_Mes.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/GameDB.h"

using enum GDE_ConditionType;

static bool Has(Actor& owner, GDE_ConditionType condition) {
    return owner.actorAffect().HasConditionByConditionType(condition);
}

static void Leave(Actor& owner) { owner.ChangeState(ActorFSM_Mes::Instance()); }

static void LeaveWithout(Actor& owner, GDE_ConditionType condition) {
    if (!owner.CheckChangeToDie() && !Has(owner, condition)) Leave(owner);
}

static void Suffer(Actor& owner, GDE_ConditionType condition, ANIM_STATE clip) {
    if (!Has(owner, condition)) return Leave(owner);
    owner.curState = ActorStateType::Mesmerization;
    owner.actorAnimation().PlayAnimation(clip);
}

static void Stiffen(Actor& owner, GDE_ConditionType condition) {
    if (!Has(owner, condition)) return Leave(owner);
    owner.curState = ActorStateType::Mesmerization;
    owner.actorAnimation().SetPauseForStone(true);
}

void ActorFSM_Mes::Enter(Actor& owner) {
    owner.curState = ActorStateType::PreMesmrization;
    if (!owner.actorAffect().HasMesCondition()) return owner.ChangeState(ActorFSM_Idle::Instance());
    if (!ApplyMesState(owner)) Log::DebugError("ActorFSM_Mes::Enter() not found ActorFSM_Mes_  instance");
    owner.actorSkill().ResetNextAttackSkillIndex();
}

void ActorFSM_Mes::Execute(Actor& owner, float) {
    if (!owner.actorAffect().HasMesCondition()) owner.ChangeState(ActorFSM_Idle::Instance());
}

bool ActorFSM_Mes::ApplyMesState(Actor& owner) {
    static const std::pair<GDE_ConditionType, Actor::State*> strongestFirst[] = {
        {CC_Break, ActorFSM_Mes_BreakStart::Instance()},
        {CC_Stone, ActorFSM_Mes_Stone::Instance()},
        {CC_Airborne, ActorFSM_Mes_Airborn::Instance()},
        {CC_KnockDown, ActorFSM_Mes_KnockDown::Instance()},
        {CC_Stun, ActorFSM_Mes_Stun::Instance()},
        {CC_Sleep, ActorFSM_Mes_Sleep::Instance()},
        {CC_Polymorph, ActorFSM_Mes_Polymorph::Instance()},
        {CC_Freezing, ActorFSM_Freezing::Instance()}};
    for (const auto& [condition, state] : strongestFirst) {
        if (!Has(owner, condition)) continue;
        owner.ChangeState(state);
        return true;
    }
    return false;
}

// Whichever of the three states is left ends the look of the break, unless it has handed that on.
static void EndBreak(Actor& owner) {
    if (!std::exchange(owner._mustEndBreak, false)) return;
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController()) model->OnBreakEnd();
    owner.actorModel().ShowLastingLooks();
    owner.actorSkill()._actorAI->OnBreakEnd();
}

static void ContinueBreak(Actor& owner, Actor::State* next) {
    owner._mustEndBreak = false;
    owner.ChangeState(next);
}

void ActorFSM_Mes_BreakStart::Enter(Actor& owner) {
    if (!Has(owner, CC_Break)) return Leave(owner);
    if (const Ref<ActorModelController>& model = owner.actorModel().modelController()) model->OnBreakStart();
    owner._mustEndBreak = true;
    owner.actorSkill()._actorAI->OnBreak();
    if (owner.battleStage()) owner.battleStage()->FillPlayerSkillEnergy(GameDB::BreakGainResource);
    Begin(owner, ActorStateType::Mesmerization, ANIM_STATE::BREAK_START);
}

void ActorFSM_Mes_BreakStart::Execute(Actor& owner, float) {
    if (owner.actorAnimation().IsAlmostEnd())
        ContinueBreak(owner, ActorFSM_Mes_BreakLoop::Instance());
    else
        LeaveWithout(owner, CC_Break);
}

void ActorFSM_Mes_BreakStart::Exit(Actor& owner) { EndBreak(owner); }

void ActorFSM_Mes_BreakLoop::Enter(Actor& owner) {
    owner._mustEndBreak = true;
    Suffer(owner, CC_Break, ANIM_STATE::BREAK_LOOP);
}

void ActorFSM_Mes_BreakLoop::Execute(Actor& owner, float) {
    if (!Has(owner, CC_Break)) ContinueBreak(owner, ActorFSM_Mes_BreakEnd::Instance());
}

void ActorFSM_Mes_BreakLoop::Exit(Actor& owner) { EndBreak(owner); }

void ActorFSM_Mes_BreakEnd::Enter(Actor& owner) {
    owner._mustEndBreak = true;
    Begin(owner, ActorStateType::Mesmerization, ANIM_STATE::BREAK_END);
}

void ActorFSM_Mes_BreakEnd::Execute(Actor& owner, float) { ChangeAfterClip(owner, ActorFSM_Mes::Instance()); }

void ActorFSM_Mes_BreakEnd::Exit(Actor& owner) { EndBreak(owner); }

void ActorFSM_Mes_Stone::Enter(Actor& owner) { Stiffen(owner, CC_Stone); }
void ActorFSM_Mes_Stone::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Stone); }
void ActorFSM_Mes_Stone::Exit(Actor& owner) { owner.actorAnimation().SetPauseForStone(false); }

void ActorFSM_Freezing::Enter(Actor& owner) { Stiffen(owner, CC_Freezing); }
void ActorFSM_Freezing::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Freezing); }
void ActorFSM_Freezing::Exit(Actor& owner) { owner.actorAnimation().SetPauseForStone(false); }

void ActorFSM_Mes_Airborn::Enter(Actor& owner) { Suffer(owner, CC_Airborne, ANIM_STATE::STUN); }
void ActorFSM_Mes_Airborn::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Airborne); }

void ActorFSM_Mes_Stun::Enter(Actor& owner) { Suffer(owner, CC_Stun, ANIM_STATE::STUN); }
void ActorFSM_Mes_Stun::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Stun); }

void ActorFSM_Mes_Sleep::Enter(Actor& owner) { Suffer(owner, CC_Sleep, ANIM_STATE::STUN); }
void ActorFSM_Mes_Sleep::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Sleep); }

void ActorFSM_Mes_Polymorph::Enter(Actor& owner) { Suffer(owner, CC_Polymorph, ANIM_STATE::IDLE); }
void ActorFSM_Mes_Polymorph::Execute(Actor& owner, float) { LeaveWithout(owner, CC_Polymorph); }

void ActorFSM_Mes_KnockDown::Enter(Actor& owner) {
    Suffer(owner, CC_KnockDown, ANIM_STATE::STRUCK_KNOCKDOWN_DOWN);
}

void ActorFSM_Mes_KnockDown::Execute(Actor& owner, float) {
    if (!Has(owner, CC_KnockDown) && !Has(owner, CC_Stun))
        owner.ChangeState(ActorFSM_Mes_KnockDownUp::Instance());
}

void ActorFSM_Mes_KnockDownUp::Enter(Actor& owner) {
    Begin(owner, ActorStateType::Mesmerization, ANIM_STATE::STRUCK_KNOCKDOWN_UP);
}

void ActorFSM_Mes_KnockDownUp::Execute(Actor& owner, float) {
    ChangeAfterClip(owner, ActorFSM_Mes::Instance());
}
