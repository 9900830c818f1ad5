#pragma once

#include "battle/states/SkillTypes.h"

// Who else is hit when a blow lands on a victim. The attack pipeline owns the finders.
class SplashTargetFinder {
public:
    // The victim first, then those of its side around it, but never the one who is spared. The next call refills
    // the list.
    const ActorRefs& FindSplashTargets_WithVictim(const Ref<Actor>& victim,
                                                  const Shared<ActorSkillData>& skilldata,
                                                  const Ref<Actor>& spared = nullptr);
    static bool IsTargetStandOnLine(Actor& caster, Actor& baseTarget, Actor& target);

    ActorRefs SplashTargets;
};
