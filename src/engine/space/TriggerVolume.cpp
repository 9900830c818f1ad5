#include "engine/space/TriggerVolume.h"

#include <algorithm>
#include <utility>

#include "engine/Engine.h"
#include "engine/platform/Log.h"
#include "engine/space/BoxCollider.h"
#include "engine/world/ActiveList.h"

namespace engine {

DESCRIBE_COMPONENT(TriggerVolume, Component, FIELDS())

static ActiveList<TriggerVolume> activeVolumes;
static const bool findsOverlaps = Engine::OnPhase(Phase::FixedStep, &TriggerVolume::FindAllOverlaps, 2);

void TriggerVolume::OnEnable() { activeVolumes.Add(this); }

void TriggerVolume::OnDisable() {
    activeVolumes.Remove(this);
    inside.clear();
}

void TriggerVolume::FindAllOverlaps() {
    const std::vector<Ref<TriggerVolume>> volumes = activeVolumes.All();  // the hooks may change the list
    for (const Ref<TriggerVolume>& volume : volumes)
        if (volume && volume->IsActiveAndEnabled()) volume->FindOverlaps();
}

void TriggerVolume::FindOverlaps() {
    std::vector<Ref<BoxCollider>> found;
    if (const Ref<BoxCollider> box = GetComponent<BoxCollider>(); box && box->IsEnabled()) {
        const Bounds around = box->GetWorldBounds();
        for (const Ref<BoxCollider>& other : BoxCollider::AllActive())
            if (other != box && around.Intersects(other->GetWorldBounds()) &&
                !other->GetComponent<TriggerVolume>() && box->Overlaps(*other))
                found.push_back(other);
    }
    const std::vector<Ref<BoxCollider>> before = std::exchange(inside, found);
    for (const Ref<BoxCollider>& other : found) {
        if (!other || !IsActiveAndEnabled()) continue;
        const bool isNew = std::ranges::find(before, other) == before.end();
        Log::Guarded("a trigger volume", [&] { isNew ? OnTriggerEnter(other) : OnTriggerStay(other); });
    }
}

}  // namespace engine
