#pragma once

#include "core/Game.h"
#include "engine/world/Shared.h"
#include "roster/heroes/ActorListTypes.h"

class ActorData;

// How hero lists are sorted. Below 0 when `left` goes first, 0 when the two rank equal.
struct ActorDataComparer {
    using Hero = Shared<ActorData>;
    using Compare = int32_t (*)(const Hero& left, const Hero& right);

    // Null for the two orders that have none, ExploreCombat and ExploreGrade; Normal's above them.
    static Compare GetComparer(ActorDataAlignType order);
    // For whoever sorts by those two himself.
    static int32_t ExploreCombat(const Hero& left, const Hero& right);
    static int32_t ExploreGrade(const Hero& left, const Hero& right);
};
