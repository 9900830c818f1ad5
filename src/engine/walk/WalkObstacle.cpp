#include "engine/walk/WalkObstacle.h"

#include "engine/walk/WalkMesh.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(WalkObstacle, Component, FIELDS(radius, height))

static ActiveList<WalkObstacle> activeObstacles;

void WalkObstacle::OnEnable() { activeObstacles.Add(this); }

void WalkObstacle::OnDisable() {
    activeObstacles.Remove(this);
    Close();
}

void WalkObstacle::CutAll() {
    for (const Ref<WalkObstacle>& obstacle : activeObstacles.All()) obstacle->Follow();
}

void WalkObstacle::Follow() {
    constexpr float tolerance = 0.05f;  // a third of a cell
    WalkMesh& mesh = *WalkMesh::Current();
    const Vector3 foot = GetTransform().GetPosition();
    if (cut.mesh == mesh.GetIdentity() && cut.radius == radius && cut.height == height &&
        Vector3::Distance(cut.foot, foot) < tolerance)
        return;
    Close();
    cut = {mesh.GetIdentity(), mesh.Cut(foot, radius, height), foot, radius, height};
}

void WalkObstacle::Close() {
    WalkMesh* const mesh = WalkMesh::Current();
    if (mesh != nullptr && mesh->GetIdentity() == cut.mesh) mesh->Close(cut.hole);
    cut = {};
}

}  // namespace engine
