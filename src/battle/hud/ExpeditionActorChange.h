#pragma once

#include "core/Game.h"
#include "engine/world/Component.h"

namespace engine {
class WidgetAnimator;
}
class Actor;
class ActorSlotUI;

// The banner with a fallen hero and the one who takes his place. It returns to its pool when its clip is over.
class ExpeditionActorChange : public Component {
    DESCRIBED_COMPONENT
public:
    void init(const Ref<Actor>& dieActor, const Ref<Actor>& actor);

    Ref<ActorSlotUI> outActor, InActor;
    Ref<WidgetAnimator> animator;

private:
    Routine OnProcess_Unload();
};
