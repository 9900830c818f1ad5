#include "battle/states/ActorFSM_Idle.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorMove.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/flow/stages/BattleTriggerGoalEachActor.h"
#include "battle/states/ActorFSM_Move.h"
#include "battle/states/ActorFSM_Rush.h"
#include "battle/states/ActorFSM_Skill.h"
#include "battle/states/ActorFSM_Spawn.h"
#include "battle/states/Helper_FSMSkill.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/managers/TimeMgr.h"
#include "engine/Time.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

static bool CanWalk(Actor& owner) { return owner.actorMove().GetMoveSpeed() > 0.0001f; }

// The running trigger, if it gives each hero a place of its own.
static Ref<BattleTriggerGoalEachActor> GoalTriggerOf(Actor& owner) {
    if (!owner.battleStage()) return nullptr;
    return RefCast<BattleTriggerGoalEachActor>(owner.battleStage()->GetCurBattleTrigger());
}

void ActorFSM_Idle::Enter(Actor& owner) {
    if (owner._isEntranceDue) return owner.ChangeState(ActorFSM_Battle_Ready::Instance());
    const ActorStateType previous = std::exchange(owner.curState, ActorStateType::Idle);
    // A model that has played nothing yet says IDLE too, while it lies as its last unit left it.
    const bool isNew = previous == ActorStateType::Event || previous == ActorStateType::None;
    if (isNew || owner.actorAnimation().GetCurAnimState() != ANIM_STATE::IDLE)
        owner.actorAnimation().PlayAnimation(ANIM_STATE::IDLE);
    owner.eventHandle().OnPlayAnimation(&owner, ANIM_STATE::IDLE);
    owner._remainedTimeForState = owner.isPlayerType() && GoalTriggerOf(owner) ? 0 : _delayToMove;
}

static bool IsHeld(const Actor& owner) {
    return !owner.IsPlaying() || owner.battleStage()->_bPlayingDarkScreenEffect || owner.isPause();
}

static bool MustWait(Actor& owner) {
    return owner.isGlobalCooling() ||
           (owner.isEnemyType() && owner.actorMove().IsMoveFlag(MoveFlag::Impact)) ||
           ActorFSM_Idle::waitPartyToNextWave(owner);
}

static void GoForTarget(Actor& owner, float _delta_time) {
    owner._delayToMoveFromAttack -= _delta_time;
    if (Helper_FSMSkill::IsChosenSkillInRange(owner)) {
        const Shared<SkillInfo> skill = owner.actorSkill().AbleAutoSkill();
        const bool isTooSoon =
            owner.isEnemyType() && Helper_Skill::IsNormalAttack(skill) && owner._remainedNextNormalAttack > 0;
        if (!isTooSoon) ActorFSM_Idle::ChangeToSkillState(owner, skill);
    } else if (owner._delayToMoveFromAttack <= 0 && CanWalk(owner)) {
        owner.ChangeState(ActorFSM_Move::Instance());
    }
    Helper_FSMSkill::UpdateMainActorTarget(owner);
}

static void KeepPlaceInParty(Actor& owner) {
    const int32_t index = ActorFSM_Move::GetPartyIndex(owner);
    Vector3 goal;
    float validRange = 1;
    if (owner.battleStage()->GetGoalPos(index, goal, validRange) &&
        Vector3::Distance(owner.position(), goal) >= owner.GetRadius())
        return owner.ChangeState(ActorFSM_Move::Instance());

    const Ref<BattleTriggerGoalEachActor> trigger = GoalTriggerOf(owner);
    if (const Ref<Transform> place = trigger ? trigger->GetPlayerGoal(index) : nullptr) {
        owner.RotateToDest(true, place->GetRotation());
        owner.UpdateRot(1, true);
    }
}

void ActorFSM_Idle::Execute(Actor& owner, float _delta_time) {
    if (IsHeld(owner)) return;
    const bool hasDied = owner.CheckChangeToDie();
    if (hasDied || MustWait(owner)) return;
    owner.actorSkill().SelectSkill();
    if (owner.actorSkill().GetCurFirstTarget()) return GoForTarget(owner, _delta_time);

    owner._remainedTimeForState -= _delta_time;
    if (owner._remainedTimeForState > 0) return;
    owner._remainedTimeForState = _delayToMove;
    if (owner.isPlayerType() && owner.actorMove().GetMoveSpeed() > 0) KeepPlaceInParty(owner);
}

void ActorFSM_Idle::Exit(Actor& owner) { owner._delayToMoveFromAttack = 0; }

void ActorFSM_Idle::ChangeToSkillState(Actor& owner, const Shared<SkillInfo>& skill) {
    const GDE_SkillResultType result =
        skill ? skill->_equipSkillData->GetSkillResultType() : GDE_SkillResultType::None;
    if (Helper_Skill::IsRushTendency(result))
        owner.ChangeState(ActorFSM_Move::Instance());  // ActorMove hands over to the rush
    else if (!Helper_Skill::IsRushLoop(result))
        owner.ChangeState(ActorFSM_AutoSkill::Instance());
    else if (CanWalk(owner))
        owner.ChangeState(ActorFSM_RushLoop::Instance());
}

bool ActorFSM_Idle::waitPartyToNextWave(Actor& owner) {
    const Ref<BattleStage>& stage = owner.battleStage();
    if (!owner.isPlayerType() || !stage || stage->GetWaveIndex() < 1) return false;
    // Half a step of slack: the last bits of the game time must not decide on which step the wait ends.
    if (TimeMgr::Instance()->GetTime() + Time::FixedStep() / 2 >= stage->_onEndTriggerTime + 2.0f)
        return false;

    const auto hasAny = [&](ActorType side, auto fits) {
        return std::ranges::any_of(stage->GetStandingActors(side),
                                   [&](const Ref<Actor>& unit) { return fits(unit->curState); });
    };
    const auto isAwake = [](ActorStateType state) {
        return state != ActorStateType::IdleReady && state != ActorStateType::Event;
    };
    return !hasAny(ActorType::Enemy, isAwake) &&
           hasAny(ActorType::Player, [](ActorStateType state) { return state == ActorStateType::Skill; });
}
