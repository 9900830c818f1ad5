/*
 * Turns the marks of a map scene into shapes for WalkLayers, and loads the finished layers while a
 * WalkArea is enabled. Both kinds of mark pass world coordinates, so place, rotation and scale of
 * their objects are baked in.
 */
#include "engine/walk/WalkMarks.h"

#include <stdexcept>

#include "engine/assets/DataAsset.h"
#include "engine/space/Mesh.h"
#include "engine/space/Renderer.h"
#include "engine/walk/WalkGround.h"
#include "engine/walk/WalkLayers.h"
#include "engine/walk/WalkMesh.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(WalkMark, Component, FIELDS())
DESCRIBE_COMPONENT(WalkSurface, WalkMark, FIELDS(mesh))
DESCRIBE_COMPONENT(WalkBlocker, WalkMark, FIELDS(size, isRound))
DESCRIBE_COMPONENT(WalkArea, Component, FIELDS(layers))

void WalkSurface::AddTo(WalkLayers& layers) const {
    const Ref<Renderer> renderer = GetComponent<Renderer>();
    // A mesh of its own goes before that of the renderer.
    const Ref<Mesh> shape = !mesh && renderer ? renderer->mesh : mesh;
    if (!shape) throw std::runtime_error("the ground \"" + GetName() + "\" has no mesh");
    for (int32_t slot = 0; slot < shape->GetSlotCount(); ++slot) {
        const std::vector<uint32_t>& indices = shape->GetIndices(slot);
        const auto corner = [&](size_t i) {
            return GetTransform().TransformPoint(shape->GetVertices()[indices[i]].position);
        };
        for (size_t i = 0; i + 2 < indices.size(); i += 3)
            layers.AddTriangle(corner(i), corner(i + 1), corner(i + 2));
    }
}

void WalkBlocker::AddTo(WalkLayers& layers) const {
    const int32_t sides = isRound ? 12 : 4;
    // Turned about the y axis, this gives a circle of radius 0.5 in 12 corners, or the four
    // corners of a unit square. Scaling comes after turning: a box of size 2 by 1 has its corners
    // at 1 and 0.5 from the middle.
    const Vector3 first(isRound ? 0 : 0.5f, 0, 0.5f);
    std::vector<Vector3> outline;
    for (int32_t i = 0; i < sides; ++i) {
        const Vector3 corner = Quaternion::Euler(0, 360.0f * i / sides, 0) * first;
        outline.push_back(GetTransform().TransformPoint(Vector3::Scale(corner, size)));
    }
    // Starts a headroom lower, so that ground beneath a blocker hanging up to 1.8 above it is
    // closed as well.
    layers.AddBlocker(std::move(outline), GetTransform().GetPosition().y - WalkLayers::headroom,
                      GetTransform().TransformPoint(Vector3::up * size.y).y);
}

void WalkArea::OnEnable() {
    WalkGround::Load(layers->bytes);
    // A number and not the pointer, since a later mesh may get the same address but never the same
    // identity.
    loaded = WalkMesh::Current()->GetIdentity();
}

void WalkArea::OnDisable() {
    // The next map may have come before this one goes.
    if (WalkMesh::Current() != nullptr && WalkMesh::Current()->GetIdentity() == loaded) WalkGround::Unload();
}

}  // namespace engine
