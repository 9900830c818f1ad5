#pragma once

#include <string>

#include "battle/actor/Actor.h"

class FXEffect;

// What attacks, affects and projectiles keep asking of a unit that may have gone since they last saw it.
struct Helper_Combat {
    static bool IsOnField(const Ref<Actor>& unit) { return unit && unit->IsValidActor(false, false); }
    static bool IsHittable(const Ref<Actor>& unit) {
        return Stands(unit) && unit->curState != ActorStateType::Revive;
    }

    // An effect that does not go with the unit's animation. None for an empty name or a unit that is gone.
    static Ref<FXEffect> ShowEffect(const Ref<Actor>& unit, const std::string& name);
};
