#pragma once

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Object.h"

class Actor;

// Remembers where a unit stood before a skill took it to its target, to put it back afterwards.
class TeleportHitTarget {
public:
    explicit TeleportHitTarget(Actor& owner) : _owner(owner) {}

    void Begin(bool bDontMoved);
    void End();

    Ref<Actor> Target;
    bool isMoved = false;

private:
    Actor& _owner;  // whose member this is
    Vector3 _OriginalPosition;
    Vector3 _OriginalFoward;
    bool isBegined = false;
    bool isDontMoved = false;
};
