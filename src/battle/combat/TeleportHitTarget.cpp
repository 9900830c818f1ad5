#include "battle/combat/TeleportHitTarget.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorMove.h"
#include "engine/world/Transform.h"

void TeleportHitTarget::Begin(bool bDontMoved) {
    if (isBegined) return;
    isDontMoved = bDontMoved;
    isBegined = true;
    isMoved = false;
    _OriginalPosition = _owner.position();
    _OriginalFoward = _owner.actorTransform().GetForward();
}

void TeleportHitTarget::End() {
    if (!isBegined) return;
    if (isMoved && !isDontMoved) {
        _owner.actorMove().SetActorWorldPos(_OriginalPosition, true);
        _owner.actorTransform().SetForward(_OriginalFoward);
    }
    Target = nullptr;
    isBegined = isMoved = false;
}
