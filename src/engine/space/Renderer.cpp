#include "engine/space/Renderer.h"

#include <algorithm>

#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(Renderer, Component, FIELDS(mesh, materials, castsShadows, receivesShadows))
DESCRIBE_COMPONENT(MeshRenderer, Renderer, FIELDS())

static ActiveList<Renderer> activeRenderers;

Renderer::~Renderer() {
    for (const Ref<Material>& copy : ownCopies) DestroyNow(copy);
}

const std::vector<Ref<Material>>& Renderer::GetMaterials() {
    SetMaterials(GetSharedMaterials());
    for (Ref<Material>& material : current) {
        if (!material || std::find(ownCopies.begin(), ownCopies.end(), material) != ownCopies.end()) continue;
        material = Material::Copy(material);
        ownCopies.push_back(material);
    }
    return current;
}

Ref<Material> Renderer::GetMaterial() {
    const std::vector<Ref<Material>>& own = GetMaterials();
    return own.empty() ? nullptr : own.front();
}

void Renderer::SetMaterials(const std::vector<Ref<Material>>& value) {
    current = value;
    isReplaced = true;
}

Bounds Renderer::GetWorldBounds() const {
    const Matrix4& place = GetTransform().GetLocalToWorld();
    return mesh ? mesh->GetBounds().front().Transformed(place) : Bounds{place.Position(), Vector3::zero};
}

const std::vector<Ref<Renderer>>& Renderer::AllActive() { return activeRenderers.All(); }
void Renderer::OnEnable() { activeRenderers.Add(this); }
void Renderer::OnDisable() { activeRenderers.Remove(this); }

}  // namespace engine
