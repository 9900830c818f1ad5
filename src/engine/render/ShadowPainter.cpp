#include "engine/render/ShadowPainter.h"

#include <algorithm>
#include <optional>

#include "engine/render/FlatPainter.h"
#include "engine/render/MeshStore.h"
#include "engine/render/WorldShaders.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Quality.h"
#include "engine/world/Transform.h"

namespace engine {

namespace {

constexpr float tallestCaster = 50;

const Light* FindSun(const Camera& camera) {
    for (const Ref<Light>& light : Light::AllActive())
        if (light->kind == LightKind::Directional && light->castsShadows &&
            (light->layerMask & camera.layerMask))
            return light.Get();
    return nullptr;
}

int32_t MapSize() {
    constexpr int32_t sizes[] = {512, 768, 1024, 2048};
    return sizes[ToInt(Quality::GetShadowResolution())];
}

void Include(std::optional<Bounds>& whole, const Bounds& more) {
    whole ? whole->Encapsulate(more) : void(whole = more);
}

// The near part of the view that lies inside of `box`, found along a grid of rays.
std::optional<Bounds> SeenOf(const Camera& camera, const Bounds& box, const Matrix4& toLight) {
    const float reach = camera.orthographic ? camera.farClip : Quality::GetShadowDistance();
    std::optional<Bounds> seen;
    for (int32_t i = 0; i < 25; ++i) {
        const Ray ray =
            camera.ViewportPointToRay({static_cast<float>(i % 5) / 4, static_cast<float>(i / 5) / 4});
        const Vector3 end = ray.origin + ray.direction * reach;
        const std::optional<float> enters = box.Hit(ray), leaves = box.Hit(end, -ray.direction);
        const bool isThrough = enters && leaves && *enters < reach;
        for (const Vector3& point :
             {isThrough ? ray.origin + ray.direction * *enters : box.ClosestPoint(ray.origin),
              isThrough ? end - ray.direction * *leaves : box.ClosestPoint(end)})
            Include(seen, {toLight.MultiplyPoint(point), Vector3::zero});
    }
    return seen;
}

}  // namespace

ShadowMap ShadowPainter::Plan(const Camera& camera, std::span<const DrawPart> parts) {
    const Light* const sun = Quality::GetShadows() == ShadowMode::None ? nullptr : FindSun(camera);
    std::optional<Bounds> catchers;
    for (const DrawPart& part : parts)
        if (part.isSeen && part.flat == nullptr && part.look.kind == ShaderKind::Lit &&
            part.renderer->receivesShadows)
            Include(catchers, part.bounds);
    if (sun == nullptr || !catchers || std::ranges::none_of(parts, &DrawPart::CastsShadow)) return {};

    const Matrix4 toLight = Matrix4::Placement({}, sun->GetTransform().GetRotation().Inverse(), Vector3::one);
    catchers->extents += Vector3::one * 0.1f;
    const Bounds seen = *SeenOf(camera, *catchers, toLight);
    // Its size changes in steps and it moves in whole pixels, or the edges would crawl as the camera moves.
    const auto stepped = [](float half) {
        return std::pow(1.2f, std::ceil(std::log(half + 0.5f) / std::log(1.2f)));
    };
    const Vector2 half{stepped(seen.extents.x), stepped(seen.extents.y)};
    const Vector2 pixel = half * 2 / static_cast<float>(MapSize());
    const float x = std::round(seen.center.x / pixel.x) * pixel.x,
                y = std::round(seen.center.y / pixel.y) * pixel.y;
    return {sun,
            Matrix4::Orthographic(x - half.x, x + half.x, y - half.y, y + half.y,
                                  seen.Min().z - tallestCaster, seen.Max().z + tallestCaster) *
                toLight,
            std::max(pixel.x, pixel.y) * 0.5f};
}

void ShadowPainter::PaintMap(const ShadowMap& map, std::span<const DrawPart> parts,
                             const FrameRecords& records, WorldShaders& shaders, MeshStore& meshes) {
    glActiveTexture(GL_TEXTURE1);
    if (size != MapSize()) {
        size = MapSize();
        depths = gl::MakeTexture(GL_DEPTH_COMPONENT16, size, size, GL_LINEAR);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
        surface = gl::Framebuffer::Make();
        glBindFramebuffer(GL_FRAMEBUFFER, surface);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths, 0);
    }
    glBindTexture(GL_TEXTURE_2D, depths);
    const GLint filter = Quality::GetShadows() == ShadowMode::Hard ? GL_NEAREST : GL_LINEAR;
    gl::SetSampling(filter, filter, GL_CLAMP_TO_EDGE);
    glActiveTexture(GL_TEXTURE0);

    glBindFramebuffer(GL_FRAMEBUFFER, surface);
    glViewport(0, 0, size, size);
    glDisable(GL_SCISSOR_TEST);
    glClear(GL_DEPTH_BUFFER_BIT);
    // Only the sides that face away: lit ones then never shade themselves, and the ground costs nothing.
    glCullFace(GL_FRONT);
    shaders.UseForShadowMap();
    const ViewVolume inMap(map.fromWorld);
    for (const DrawPart& part : parts) {
        if (!part.CastsShadow() || !inMap.Touches(part.bounds)) continue;
        records.Select(part);
        meshes.Draw(part.renderer->mesh, part.slot, true);
    }
    glCullFace(GL_BACK);
}

void ShadowPainter::AddBlots(const Camera& camera, std::span<const DrawPart> parts, FlatPainter& flats) {
    if (Quality::GetShadows() != ShadowMode::None || FindSun(camera) == nullptr) return;
    for (const DrawPart& part : parts) {
        if (!part.isSeen || part.look.kind != ShaderKind::Figure || part.slot != 0 || !part.CastsShadow())
            continue;
        const float ground = part.renderer->GetTransform().GetPosition().y;
        const Vector3& half = part.bounds.extents;
        if (part.bounds.Min().y - ground > half.y / 2) continue;  // a weapon or a helmet
        flats.AddShadowBlot({part.bounds.center.x, ground + 0.02f, part.bounds.center.z}, half.x + half.z);
    }
}

}  // namespace engine
