#include "battle/actor/Actor.h"

#include "core/NotBuilt.h"

DESCRIBE_COMPONENT(Actor, Component, FIELDS())

void Actor::OnCreate() {}
void Actor::OnEnable() {}
void Actor::OnDisable() {}
void Actor::OnDestroy() {}

bool Actor::IsValidActor(bool, bool) const {
    NotBuilt();
    return false;
}
