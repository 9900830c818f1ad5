#include "engine/space/SkinnedMeshRenderer.h"

#include <algorithm>

#include "engine/space/Mesh.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(SkinnedMeshRenderer, Renderer, FIELDS(root))

bool SkinnedMeshRenderer::AreBonesCurrent() const {
    return bonesOf == mesh && bonesRoot == root && bonesRevision == mesh->GetRevision() &&
           std::all_of(bones.begin(), bones.end(),
                       [](const Ref<Transform>& bone) { return static_cast<bool>(bone); });
}

const std::vector<Ref<Transform>>& SkinnedMeshRenderer::GetBones() const {
    if (!mesh) bones.clear();
    if (!mesh || AreBonesCurrent()) return bones;
    bonesOf = mesh;
    bonesRoot = root;
    bonesRevision = mesh->GetRevision();

    Ref<SceneObject> top = root ? root->GetObject() : GetObject()->GetParent();
    if (!top) top = GetObject();
    const std::vector<Ref<Transform>> below = top->GetComponentsInChildren<Transform>(true);
    bones.clear();
    for (const std::string& name : mesh->GetBones()) {
        const auto found = std::find_if(below.begin(), below.end(), [&](const Ref<Transform>& candidate) {
            return !name.empty() && candidate->GetName() == name;
        });
        bones.push_back(found != below.end() ? *found : Ref<Transform>(&GetTransform()));
    }
    return bones;
}

void SkinnedMeshRenderer::SetBones(const std::vector<Ref<Transform>>& borrowed) {
    if (!mesh) return;
    bonesOf = mesh;
    bonesRoot = root;
    bonesRevision = mesh->GetRevision();
    bones = borrowed;
    bones.resize(mesh->GetBones().size());
    for (Ref<Transform>& bone : bones)
        if (!bone) bone = Ref<Transform>(&GetTransform());
}

Bounds SkinnedMeshRenderer::GetWorldBounds() const {
    const std::vector<Ref<Transform>>& places = GetBones();
    if (places.empty()) return Renderer::GetWorldBounds();
    const std::vector<Bounds>& parts = mesh->GetBounds();
    Bounds whole = parts[0].Transformed(places[0]->GetLocalToWorld());
    for (size_t i = 1; i < places.size(); ++i)
        whole.Encapsulate(parts[i].Transformed(places[i]->GetLocalToWorld()));
    return whole;
}

}  // namespace engine
