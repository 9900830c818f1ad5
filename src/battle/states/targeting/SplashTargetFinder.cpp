#include "battle/states/targeting/SplashTargetFinder.h"

#include "battle/actor/Actor.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/targeting/SkillTargetFinder.h"
#include "roster/heroes/ActorSkillData.h"

const ActorRefs& SplashTargetFinder::FindSplashTargets_WithVictim(const Ref<Actor>& victim,
                                                                  const Shared<ActorSkillData>& skilldata,
                                                                  const Ref<Actor>& spared) {
    SplashTargets.clear();
    if (!victim) return SplashTargets;
    if (victim->curState != ActorStateType::Revive) SplashTargets.push_back(victim);

    const int32_t maximum = skilldata ? skilldata->GetAreaEffectMaxTarget() : 0;
    if (maximum < 2 || skilldata->GetSplashRange() <= 0 || !victim->battleStage()) return SplashTargets;

    for (const Ref<Actor>& unit : victim->battleStage()->GetStandingActors(victim->actorType())) {
        if (std::ssize(SplashTargets) >= maximum) break;
        if (unit == victim || unit == spared || unit->curState == ActorStateType::Revive ||
            unit->actorAffect().HasDontAttackMeCondition())
            continue;
        const float distance = Vector3::Distance(unit->position(), victim->position()) - victim->GetRadius();
        if (distance <= skilldata->GetSplashRange()) SplashTargets.push_back(unit);
    }
    return SplashTargets;
}

bool SplashTargetFinder::IsTargetStandOnLine(Actor& caster, Actor& baseTarget, Actor& target) {
    return SkillTargetFinder::IsTargetStandOnLine(caster, baseTarget, target);
}
