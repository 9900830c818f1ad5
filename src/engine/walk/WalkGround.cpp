/*
 * Owns the one walk mesh that the rest of the walking code gets from WalkMesh::Current, where null
 * means that no ground is loaded. The fixed step phase drives it through Step.
 */
#include "engine/walk/WalkGround.h"

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/walk/WalkLayers.h"
#include "engine/walk/WalkMesh.h"
#include "engine/walk/WalkObstacle.h"
#include "engine/world/Lasting.h"

namespace engine {

namespace {

std::unique_ptr<WalkMesh> current;
const LastingReset unloads{&WalkGround::Unload};
const bool isInFrame = Engine::OnPhase(
    Phase::FixedStep, [] { WalkGround::Step(Time::DeltaTime()); }, 1);

}  // namespace

WalkMesh* WalkMesh::Current() { return current.get(); }

void WalkGround::Load(const std::string& layers) {
    // The old ground goes first: if the new layers are damaged and the constructor throws, none is
    // loaded.
    Unload();
    current = std::make_unique<WalkMesh>(layers);
}

void WalkGround::LoadFlat(float side) {
    const float half = side / 2;
    WalkLayers layers;
    layers.AddTriangle({-half, 0, -half}, {-half, 0, half}, {half, 0, half});
    layers.AddTriangle({-half, 0, -half}, {half, 0, half}, {half, 0, -half});
    Load(layers.Build());
}

void WalkGround::Unload() { current.reset(); }

bool WalkGround::IsLoaded() { return current != nullptr; }

bool WalkGround::FindNearest(const Vector3& point, float reach, Vector3& found, uint32_t areas) {
    if (!current || (areas & 1) == 0) return false;
    const std::optional<WalkPlace> place = current->FindNearest(point, reach);
    // On a miss `found` keeps its old value.
    if (place) found = place->point;
    return place.has_value();
}

void WalkGround::Step(float seconds) {
    if (!current) return;
    // Holes are requested, then built into the mesh, then walked around; in another order the
    // agents would walk a step over outdated ground.
    WalkObstacle::CutAll();
    current->Rebuild();
    WalkAgent::StepAll(seconds);
}

}  // namespace engine
