#include "battle/hud/ExpeditionActorChange.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/Actor.h"
#include "engine/ui/WidgetAnimator.h"
#include "screens/heroes/widgets/ActorSlotUI.h"

DESCRIBE_COMPONENT(ExpeditionActorChange, Component, FIELDS(outActor, InActor, animator))

void ExpeditionActorChange::init(const Ref<Actor>& dieActor, const Ref<Actor>& actor) {
    if (!outActor || !InActor) return;
    for (const auto& [slot, hero] : {std::pair(outActor, dieActor), std::pair(InActor, actor)}) {
        slot->Clear();
        if (hero) slot->Init(hero->actorID(), hero->actorLevel(), 0, false, 1);
    }
    StartRoutine(OnProcess_Unload());
}

Routine ExpeditionActorChange::OnProcess_Unload() {
    if (animator) co_await WaitSeconds(animator->GetFirstClipLength());
    outActor->Clear();
    InActor->Clear();
    ResourceMgr::Instance()->UnloadExpeditionActorChange(GetObject());
}
