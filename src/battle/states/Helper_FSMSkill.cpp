#include "battle/states/Helper_FSMSkill.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/TeleportHitTarget.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "roster/heroes/ActorSkillData.h"

// In the unit's own list, so that the later hits of the skill go to the replacement as well.
static void ReplaceLostMainTarget(Actor& owner, const Shared<ActorSkillData>& data) {
    const Ref<Actor> lost = owner.actorSkill().GetCurFirstTarget();
    if (data->ChangeTargetRadius() <= 0 || !lost || lost->IsValidActor(true, true)) return;
    const Ref<Actor> replacement = owner.actorSkill().GetNewTarget(
        lost, static_cast<float>(data->ChangeTargetRadius()), GameDB::SkillChangeTargetDistance, data);
    if (!replacement) return;
    ActorRefs& targets = owner.actorSkill().GetCurTargetList();
    std::erase(targets, replacement);
    targets.front() = replacement;
}

// A copy: the hit may end the skill, which empties the unit's list.
static ActorRefs TargetsOfHit(Actor& owner, const Shared<ActorSkillData>& data) {
    const ActorRefs& targets = owner.actorSkill().GetCurTargetList();
    if (data->GetTargetPriorityType() == GDE_TargetPriorityType::RandomRepeatable)
        return Helper_FSMSkill::GetNewOneRepeatableTarget(owner, targets, data).value_or(targets);
    ReplaceLostMainTarget(owner, data);
    return targets;
}

bool Helper_FSMSkill::Execute_SkillAttack(Actor& owner, const Shared<SkillInfo>& usingSkill,
                                          bool isFromSpecialSkill, float specialSkillPower, float) {
    if (!usingSkill || !owner.IsStanding()) return false;
    const Shared<ActorSkillData> data = usingSkill->_equipSkillData;
    ActorAnimation& animation = owner.actorAnimation();

    bool isFirstHit = false, isLastHit = false;
    ANIMEVENT_TYPE kind{};
    const auto event =
        animation.PopEvent_BySkillFireType(data->GetSkillFireType(), isFirstHit, kind, isLastHit);
    if (isFirstHit && Helper_Skill::IsNormalAttack(usingSkill))
        owner.actorSkill().IncreaseNextAttackSkillIndex();
    if (!event) return false;

    AttackProcessor::FireSkill(
        &owner, TargetsOfHit(owner, data), data, animation.GetTotalEventCount(kind), isFirstHit,
        isFromSpecialSkill, specialSkillPower, event, isLastHit && !animation.IsHaveRemainedAttackSync(),
        usingSkill->_usedAffectStack, usingSkill->_usedSkillEnergy, usingSkill->_firedSkillInstID);
    return true;
}

std::optional<ActorRefs> Helper_FSMSkill::GetNewOneRepeatableTarget(Actor& owner, const ActorRefs& targets,
                                                                    const Shared<ActorSkillData>& skilldata) {
    const float range = owner.GetSkillRange(skilldata, true, true);
    const size_t start = RandomizerBattle::Pick(targets.size());
    for (size_t i = 0; i < targets.size(); ++i) {
        const Ref<Actor>& unit = targets[(start + i) % targets.size()];
        if (Stands(unit) && owner.IsTargetInAttackRange(unit, range)) return ActorRefs{unit};
    }
    return std::nullopt;
}

bool Helper_FSMSkill::IsChosenSkillInRange(Actor& owner) {
    const Shared<SkillInfo> skill = owner.actorSkill().AbleAutoSkill();
    const Ref<Actor> target = owner.actorSkill().GetCurFirstTarget();
    return skill &&
           owner.IsTargetInRange(skill->_equipSkillData, target == owner._latestAttackTarget, false, target);
}

void Helper_FSMSkill::UpdateMainActorTarget(Actor& owner) {
    const Ref<BattleStage>& stage = owner.battleStage();
    if (owner.isPlayerType() && stage && stage->GetMainActor() == &owner) stage->UpdateMainActorTarget();
}

void Helper_FSMSkill::StopDarkEffect(Actor& owner) {
    if (owner.battleStage()) owner.battleStage()->StopDarkEffect(0.2f, &owner);
}

void Helper_FSMSkill::CountSkillUse(Actor& owner) {
    const Shared<SkillInfo> skill = owner.actorSkill().CurUsingSkill();
    if (!skill) return;
    owner.actorSkill().IncreaseCurCooltime(1);
    if (Helper_Skill::IsEnemyTargetType(skill->_equipSkillData->GetTargetType()))
        owner.actorAffect().ConsumeCountWithAttack(skill->_equipSkillData, skill->_firedSkillInstID);
}

void Helper_FSMSkill::Common_Exit(Actor& owner) {
    owner.actorSkill().FinishedSkillFire();
    owner.teleportHitTarget->End();
    owner.ResetGlobalCooltime();
    owner.actorSkill().ClearRushKnockBackBlockTarget();
    owner._delayToMoveFromAttack = owner.isPlayerType() ? GameDB::PlayerMoveDelay : GameDB::MonsterMoveDelay;
}
