#include "battle/actor/Actor.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(Actor, Component, FIELDS())

bool Actor::IsValidActor(bool, bool) {
    NotBuilt();
    return false;
}
