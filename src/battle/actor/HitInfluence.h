#pragma once

#include "battle/actor/ActorTypes.h"
#include "battle/combat/AttackTypes.h"

// What one floating text says about a hit.
struct HitInfluence {
    ActorType _actorType = ActorType::Unknown;  // of the unit that was hit or healed
    HitType _HitType = HitType::Miss;
    InfluenceType _InfluenceType = InfluenceType::None;
    int32_t _HitValue = 0;
};
