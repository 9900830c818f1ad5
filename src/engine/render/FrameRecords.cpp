#include "engine/render/FrameRecords.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/render/Finisher.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Lighting.h"
#include "engine/space/Mesh.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/world/Transform.h"

namespace engine {

static constexpr size_t viewRows = 12 + 3 * FrameRecords::mostLights;
static constexpr size_t partRows = 7 + 3 * FrameRecords::mostBones;

FrameRecords::FrameRecords() : buffer(gl::Buffer::Make()) {
    GLint bytes = 0;
    glGetIntegerv(GL_UNIFORM_BUFFER_OFFSET_ALIGNMENT, &bytes);
    alignment = std::max<size_t>(static_cast<size_t>(bytes) / sizeof(Row), 1);
}

void FrameRecords::Send(const Camera& camera, const ShadowMap& shadows, std::span<DrawPart> parts) {
    rows.clear();
    AddView(camera, shadows);
    int32_t number = 0;
    for (DrawPart& part : parts)
        if (part.flat == nullptr) AddPart(part, Finisher::MarkOf(part.look, number++));
    rows.resize(rows.size() + partRows);  // the last range, too, must be as long as the block
    gl::Fill(GL_UNIFORM_BUFFER, buffer, rows, GL_STREAM_DRAW);
    glBindBufferRange(GL_UNIFORM_BUFFER, viewBlock, buffer, 0, viewRows * sizeof(Row));
}

void FrameRecords::SendNothing() {
    rows.assign(std::max(viewRows, partRows), {});
    gl::Fill(GL_UNIFORM_BUFFER, buffer, rows, GL_STREAM_DRAW);
    for (const GLuint block : {viewBlock, partBlock}) glBindBufferBase(GL_UNIFORM_BUFFER, block, buffer);
}

void FrameRecords::Select(const DrawPart& part) const {
    glBindBufferRange(GL_UNIFORM_BUFFER, partBlock, buffer, static_cast<GLintptr>(part.record * sizeof(Row)),
                      partRows * sizeof(Row));
    glFrontFace(part.isMirrored ? GL_CCW : GL_CW);
}

void FrameRecords::Add(const Matrix4& matrix, size_t rowCount) {
    const auto& m = matrix.m;
    for (size_t row = 0; row < rowCount; ++row) rows.push_back({m[row], m[4 + row], m[8 + row], m[12 + row]});
}

void FrameRecords::AddView(const Camera& camera, const ShadowMap& shadows) {
    std::vector<const Light*> lights;
    for (const Ref<Light>& light : Light::AllActive())
        if ((light->layerMask & camera.layerMask) != 0) lights.push_back(light.Get());
    std::ranges::stable_partition(lights, [&](const Light* light) { return light == shadows.sun; });
    lights.resize(std::min(lights.size(), mostLights));

    const float intensity = Lighting::GetAmbientIntensity();
    const float fogRate = camera.fogEnd > camera.fogStart ? 1 / (camera.fogEnd - camera.fogStart) : 0;
    const Vector3 eye = camera.GetTransform().GetPosition(), forward = camera.GetTransform().GetForward();
    Add(camera.GetProjection() * camera.GetWorldToCamera(), 4);
    Add(shadows.fromWorld, 3);
    Add(eye, shadows.offset);
    Add(forward, camera.orthographic ? 1 : 0);
    Add(forward * fogRate, -(Vector3::Dot(eye, forward) + camera.fogStart) * fogRate);
    Add(camera.background.WithAlpha(static_cast<float>(lights.size())));
    Add((Lighting::GetAmbientColor() * intensity).WithAlpha(Math::Lerp(0.2f, 1, intensity)));
    for (const Light* light : lights) {
        const float halfCone = light->spotAngle / 2 * Math::degreesToRadians;
        Add(light->GetTransform().GetPosition(),
            light->kind == LightKind::Directional ? 0 : std::max(light->range, 0.001f));
        Add(light->GetTransform().GetForward(), light->kind == LightKind::Spot ? std::cos(halfCone) : -2);
        Add(light->color * light->intensity);
    }
    rows.resize(viewRows);
}

void FrameRecords::AddPart(DrawPart& part, float mark) {
    part.record = (rows.size() + alignment - 1) / alignment * alignment;
    rows.resize(part.record);
    const Look& look = part.look;
    Add(look.color);
    rows.push_back({look.uvScale.x, look.uvScale.y, look.uvOffset.x, look.uvOffset.y});
    Add(look.flash);
    Add(look.dye);
    Add(look.rim);
    rows.push_back({mark, look.ignoresDark ? 1.0f : 0, look.kind == ShaderKind::Glow ? coverOfGlow : 1, 0});
    rows.push_back({look.crumbled, look.burns ? 1.0f : 0, part.bounds.Min().y,
                    1 / std::max(part.bounds.Size().y, 0.01f)});

    // Without bones that move, the whole mesh stands in the renderer's own place.
    const Renderer& renderer = *part.renderer;
    const auto* const skinned = dynamic_cast<const SkinnedMeshRenderer*>(&renderer);
    const std::span<const Ref<Transform>> bones =
        skinned != nullptr ? skinned->GetBones() : std::span<const Ref<Transform>>();
    const size_t count = std::clamp<size_t>(renderer.mesh->GetBones().size(), 1, mostBones);
    for (size_t i = 0; i < count; ++i) {
        const Matrix4& place =
            (i < bones.size() && bones[i] ? *bones[i] : renderer.GetTransform()).GetLocalToWorld();
        Add(place, 3);
        if (i == 0)
            part.isMirrored =
                Vector3::Dot(Vector3::Cross(place.Column(0), place.Column(1)), place.Column(2)) < 0;
    }
}

}  // namespace engine
