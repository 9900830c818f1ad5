#include "engine/ui/Graphic.h"

#include "engine/math/Color32.h"
#include "engine/platform/Log.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/MeshBuilder.h"
#include "engine/ui/RectTransform.h"

namespace engine {

DESCRIBE_COMPONENT(Graphic, Component, FIELDS(color, hitTarget, material))

Graphic::Graphic() = default;
Graphic::~Graphic() = default;

void Graphic::SetColor(const Color& value) {
    if (color == value) return;
    color = value;
    MarkChanged();
}

void Graphic::SetRendererColor(const Color& value) {
    if (rendererColor == value) return;
    rendererColor = value;
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForDrawing();
}

Ref<Material> Graphic::GetMaterial() const { return material; }

void Graphic::SetMaterial(const Ref<Material>& value) {
    if (material == value) return;
    material = value;
    if (RectTransform* rect = RectTransform::Of(*this)) rect->MarkForDrawing();
}

void Graphic::SetMesh(const Ref<Mesh>& value) {
    mesh = value;
    MarkChanged();
}

void Graphic::MarkChanged(bool resized) {
    isCurrent = false;
    RectTransform* rect = RectTransform::Of(*this);
    if (rect == nullptr) return;
    if (resized)
        rect->MarkForLayout();
    else
        rect->MarkForDrawing();
}

const MeshBuilder& Graphic::GetTriangles(float pixelsPerUnit) {
    const Rect area = GetRect().GetRect();
    if (!triangles) triangles = std::make_unique<MeshBuilder>();
    if (isCurrent && triangles->area == area && triangles->pixelsPerUnit == pixelsPerUnit) return *triangles;
    triangles->Clear();
    triangles->area = area;
    triangles->pixelsPerUnit = pixelsPerUnit;
    isCurrent = true;
    if (mesh)
        Graphic::Draw(*triangles);
    else
        Draw(*triangles);
    return *triangles;
}

void Graphic::Draw(MeshBuilder& into) const {
    if (!mesh) return;
    std::vector<DrawVertex> corners;
    for (const MeshVertex& vertex : mesh->GetVertices())
        corners.push_back({vertex.position, vertex.uv, Color(vertex.color) * color});
    if (material) into.UseTexture(material->GetTexture());
    for (int32_t slot = 0; slot < mesh->GetSlotCount(); ++slot)
        into.AddTriangles(corners, mesh->GetIndices(slot));
}

void Graphic::OnAttached() {
    RectTransform* rect = RectTransform::Of(*this);
    if (rect == nullptr || rect->parts.graphic)
        Log::Warning(
            "\"" + GetName() + "\" cannot show its " + std::string(GetType().name) +
            (rect == nullptr ? ": it has no layout rectangle" : ": one graphic is all an object can show"));
    else
        rect->parts.graphic = Ref<Graphic>(this);
}

void Graphic::OnEnable() { MarkChanged(true); }

void Graphic::OnDisable() { MarkChanged(true); }

}  // namespace engine
