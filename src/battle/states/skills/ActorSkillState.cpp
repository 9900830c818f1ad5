/*
 * Answers whether a unit may use a skill at this moment. The checks build on one another: the
 * unit's state comes first, then the skill's, and choosing adds cool-down, energy, charm and
 * conditions to what reserving asks. Passive procs go their own way past the skill ban and the
 * playing test, and end in a trigger that may draw a random number, so asking twice can give two
 * answers.
 */
#include "battle/states/skills/ActorSkillState.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/ProgramSkillScript.h"
#include "engine/math/Math.h"
#include "roster/heroes/ActorSkillData.h"
#include "story/tutorial/TutorialMgr.h"

static bool IsCharmed(Actor& unit) {
    return unit.actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Charm);
}

bool ActorSkillState::CheckCommonActorState(const Unit& owner, bool skipDontSkillState, bool skipIsPlaying) {
    if (!Stands(owner) || owner->curState == ActorStateType::Revive) return false;
    // One of these is enough, so skills also pass between waves and during a tutorial while the
    // unit itself is not playing.
    const bool isUnderWay = skipIsPlaying || owner->IsPlaying() ||
                            (owner->battleStage() && owner->battleStage()->IsMovingToNextWave()) ||
                            TutorialMgr::Instance()->IsPlayingTutorial();
    return isUnderWay && (skipDontSkillState || !owner->IsDontSkillState());
}

bool ActorSkillState::CheckCommonSkillState(const Unit& owner, const Skill& skillInfo) {
    // Callers such as CheckPassiveProcState read Script right after this check and rely on it
    // having found one.
    return owner && skillInfo && owner->IsStanding() && skillInfo->Script && skillInfo->IsFillStack() &&
           skillInfo->IsActivated;
}

bool ActorSkillState::CheckSkillStateToSelect(const Unit& owner, const Skill& activeSkill,
                                              bool checkCoolAndEnergy) {
    if (!owner || !activeSkill) return false;
    if (checkCoolAndEnergy) {
        const auto cost = static_cast<float>(activeSkill->_equipSkillData->GetEnergyCost());
        // Energy equal to the cost is enough: at a cost of 40, 40 passes and 39 fails.
        if (activeSkill->isCool || owner->actorSkill().GetCurSkillEnergy() < cost) return false;
    }
    return CheckReserveSkillStateToSelect(owner, activeSkill) && !IsCharmed(*owner) &&
           !owner->actorAffect().HasDontSkillCondition();
}

bool ActorSkillState::CheckReserveSkillStateToSelect(const Unit& owner, const Skill& activeSkill) {
    return CheckCommonActorState(owner, false, false) && CheckCommonSkillState(owner, activeSkill);
}

bool ActorSkillState::CheckAffectToSelect(const Unit& owner, const Skill& skill, const Unit& target) {
    if (!owner || !skill) return false;
    const ActorSkillData& data = *skill->_equipSkillData;
    if (data.GetReqAffectID() == 0) return true;
    const Unit& holder = data.IsTargetAffect() ? target : owner;
    if (!holder) return false;
    // A minimum below 1 passes without looking the affect up. With a minimum of 3, two stacks fail
    // and three pass.
    if (data.GetMinAffectStack() < 1) return true;
    const Shared<Affect> affect = holder->actorAffect().GetAffect(data.GetReqAffectID());
    return affect && affect->stack() >= data.GetMinAffectStack();
}

bool ActorSkillState::CheckSpecialSkillState(const Unit& owner) {
    // The first check fails for a missing owner, so it has to stay ahead of the charm test, which
    // dereferences him.
    return CheckCommonActorState(owner, false, false) &&
           BattleDataMgr::Instance()->selectedMapType() != GDE_MapType::Arena && !IsCharmed(*owner);
}

static bool IsTriggered(Actor& owner, const ActorSkillData& data, int32_t dmg) {
    const ActorStatus& status = owner.actorStatus();
    // A percentage of the maximum health: 2000 health and a parameter of 30 give 600, so UnderHP
    // fires at 600 or less and DmgBlockAbove from 600 damage on.
    const float threshold = static_cast<float>(status.GetMaxHP()) * data.GetSkillParam2() * 0.01f;
    switch (data.GetPassiveProcType()) {
        case GDE_PassiveProcType::UnderHP: return status.GetCurHP() <= Math::ToInt(threshold);
        case GDE_PassiveProcType::DmgBlockAbove: return static_cast<float>(dmg) >= threshold;
        default: return RandomizerBattle::Rand_10k() <= data.GetProcRate();
    }
}

static bool CarriesAffectOf(Actor& owner, const ActorSkillData& data) {
    // An id of 0 is an empty slot. One affect that is still there is enough.
    for (const int32_t id : {data.GetAffectSkillID1(), data.GetAffectSkillID2(), data.GetAffectSkillID3()})
        if (id != 0 && owner.actorAffect().GetAffect(id)) return true;
    return false;
}

bool ActorSkillState::CheckPassiveProcState(const Unit& owner, const Skill& passiveProcSkill, int32_t dmg,
                                            const Unit& target) {
    if (!CheckCommonActorState(owner, true, true) || !CheckCommonSkillState(owner, passiveProcSkill) ||
        passiveProcSkill->Script->SkillType != GDE_SkillType::PassiveProc ||
        !CheckAffectToSelect(owner, passiveProcSkill, target) || passiveProcSkill->isCool)
        return false;
    const ActorSkillData& data = *passiveProcSkill->_equipSkillData;
    // The trigger comes first, so a skill with a chance spends its roll even if an affect that the
    // owner still carries then holds it back.
    return IsTriggered(*owner, data, dmg) && (data.IsOverWriteAffect() || !CarriesAffectOf(*owner, data));
}
