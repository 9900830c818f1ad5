#include "engine/render/DrawCollector.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/space/FlatRenderer.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/Texture.h"
#include "engine/world/Transform.h"

namespace engine {

static void ReadKeyword(std::string_view keyword, const Material& material, Look& look) {
    if (keyword == "_DISSOLVE_ON") look.crumbled = std::max(look.crumbled, material.GetFloat("_Dissolve"));
    if (look.kind != ShaderKind::Figure) return;
    if (keyword == "_IS_ACTOR_AMBIENT") {
        look.ignoresDark = false;
    } else if (keyword == "_IS_ACTOR_STRUCK") {
        look.flash =
            material.GetColor("_StruckColor").WithAlpha(Math::Clamp01(material.GetFloat("_StruckAmount")));
    } else if (keyword == "_IS_ACTOR_ASH") {
        look.crumbled = std::max(look.crumbled, material.GetFloat("_AshVal"));
        look.burns = true;
    } else if (keyword == "_COLOR_VARIATION" && look.dye.a == 0) {
        look.dye = material.GetColor("_VarColor").WithAlpha(0.7f);
    } else if (keyword == "_ACTOR_COLOR_FACTOR_") {
        look.color = (look.color * material.GetFloat("_ActorColorFactor")).WithAlpha(look.color.a);
    }
}

Look Look::Of(const Material* material) {
    Look look;
    if (material == nullptr) return look;
    const Shader* const shader = material->shader.Get();
    if (shader != nullptr) look.kind = shader->kind;
    look.color = material->GetColor();
    if (material->HasProperty("_AlphaValue")) look.color.a *= material->GetFloat("_AlphaValue");
    look.texture = material->GetTexture();
    look.uvOffset = material->GetTextureOffset();
    look.uvScale = material->GetTextureScale();
    if (!look.IsLit())
        look.color = look.color * material->GetColor("_TintColor") * material->GetColor("_ShadowColor");
    if (look.kind == ShaderKind::Figure) {
        const Color rim = material->GetColor("_RimColor");
        look.rim = rim.WithAlpha(rim.a * 0.4f + shader->rim);
        look.outline = shader->outline;
        look.ignoresDark = true;
        // Multiplying could not turn a red coat to stone or ice. The paler the dye, the more of the coat remains.
        const Color dye = std::exchange(look.color, Color::white.WithAlpha(look.color.a));
        look.dye = dye.WithAlpha(std::clamp(0.7f * (3 - dye.r - dye.g - dye.b), 0.0f, 0.94f));
    }
    for (const std::string& keyword : material->keywords) ReadKeyword(keyword, *material, look);
    return look;
}

bool DrawPart::CastsShadow() const {
    return isSolid && look.IsLit() && look.crumbled < 0.5f && renderer->castsShadows;
}

static bool IsSolid(const Look& look, const Mesh& mesh, int32_t slot) {
    if (look.kind == ShaderKind::Glow || (look.kind == ShaderKind::Unlit && look.texture)) return false;
    return look.color.a >= 1 && !mesh.IsSeeThrough(slot);
}

std::vector<DrawPart> DrawCollector::Collect(const Camera& camera) {
    std::vector<DrawPart> parts;
    const ViewVolume view(camera);
    const Vector3 eye = camera.GetTransform().GetPosition(), forward = camera.GetTransform().GetForward();
    for (const Ref<Renderer>& each : Renderer::AllActive()) {
        const Renderer* const renderer = each.Get();
        if (renderer == nullptr || !view.ShowsLayerOf(*renderer)) continue;
        const Mesh* const mesh = renderer->mesh.Get();
        const auto* const flat = mesh == nullptr ? dynamic_cast<const FlatRenderer*>(renderer) : nullptr;
        if (mesh == nullptr && flat == nullptr) continue;

        const Bounds bounds = renderer->GetWorldBounds();
        const bool isSeen = view.Touches(bounds);
        if (!isSeen && (flat != nullptr || !renderer->castsShadows)) continue;
        const std::vector<Ref<Material>>& materials = renderer->GetSharedMaterials();
        for (int32_t slot = 0; slot < (flat != nullptr ? 1 : mesh->GetSlotCount()); ++slot) {
            const Look look =
                Look::Of(static_cast<size_t>(slot) < materials.size() ? materials[slot].Get() : nullptr);
            if (look.crumbled >= 1 || look.color.a <= 0) continue;
            const bool isSolid = flat == nullptr && IsSolid(look, *mesh, slot);
            // A solid counts by its far end: the ground comes after all that stands on it and hides it.
            const float reach = isSolid ? Vector3::Dot(bounds.extents, Vector3::Max(forward, -forward)) : 0;
            const DrawPart part{renderer, flat,   slot,
                                look,     bounds, Vector3::Dot(bounds.center - eye, forward) + reach,
                                isSolid,  isSeen};
            if (isSeen || part.CastsShadow()) parts.push_back(part);
        }
    }
    std::stable_sort(parts.begin(), parts.end(), [](const DrawPart& a, const DrawPart& b) {
        if (a.isSolid != b.isSolid) return a.isSolid;
        return a.isSolid ? a.distance < b.distance : a.distance > b.distance;
    });
    return parts;
}

}  // namespace engine
