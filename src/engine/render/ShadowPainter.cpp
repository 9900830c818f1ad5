#include "engine/render/ShadowPainter.h"

#include <algorithm>

#include "engine/math/Math.h"
#include "engine/render/FlatPainter.h"
#include "engine/render/MeshStore.h"
#include "engine/render/WorldShaders.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/space/Mesh.h"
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
    if (whole)
        whole->Encapsulate(more);
    else
        whole = more;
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
    // It changes its size and place in steps of many pixels: its edges would crawl as the camera moves, and the
    // scenery would have to be drawn in every frame.
    constexpr float stepsAcross = 16, stepOfDepth = 10;
    const auto stepped = [](float half) {
        return std::pow(1.2f, std::ceil(std::log((half + 0.5f) * (1 + 1 / stepsAcross)) / std::log(1.2f)));
    };
    const auto snapped = [](float value, float step) { return std::round(value / step) * step; };
    const Vector2 half{stepped(seen.extents.x), stepped(seen.extents.y)};
    const float x = snapped(seen.center.x, half.x * 2 / stepsAcross),
                y = snapped(seen.center.y, half.y * 2 / stepsAcross);
    return {sun,
            Matrix4::Orthographic(x - half.x, x + half.x, y - half.y, y + half.y,
                                  std::floor(seen.Min().z / stepOfDepth) * stepOfDepth - tallestCaster,
                                  std::ceil(seen.Max().z / stepOfDepth) * stepOfDepth + tallestCaster) *
                toLight,
            2 * std::max(half.x, half.y) / static_cast<float>(MapSize())};
}

ShadowPainter::Layer::Layer(int32_t size)
    : depths(gl::MakeTexture(GL_DEPTH_COMPONENT16, size, size, GL_LINEAR)), surface(gl::Framebuffer::Make()) {
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_COMPARE_MODE, GL_COMPARE_REF_TO_TEXTURE);
    Begin();
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depths, 0);
}

void ShadowPainter::Layer::Begin() const { glBindFramebuffer(GL_FRAMEBUFFER, surface); }

void ShadowPainter::SelectMap() {
    glActiveTexture(GL_TEXTURE1);
    if (size != MapSize()) {
        size = MapSize();
        scenery.emplace(size);
        whole.emplace(size);
        stills.clear();
    }
    glBindTexture(GL_TEXTURE_2D, whole->depths);
    const GLint filter = Quality::GetShadows() == ShadowMode::Hard ? GL_NEAREST : GL_LINEAR;
    gl::SetSampling(filter, filter, GL_CLAMP_TO_EDGE);
    glActiveTexture(GL_TEXTURE0);
}

void ShadowPainter::Rehearse(WorldShaders& shaders, MeshStore& meshes) {
    SelectMap();
    whole->Begin();
    glDisable(GL_BLEND);
    shaders.UseForShadowMap();
    meshes.DrawNothing();
}

void ShadowPainter::PaintMap(const ShadowMap& map, std::span<const DrawPart> parts,
                             const FrameRecords& records, WorldShaders& shaders, MeshStore& meshes) {
    SelectMap();
    std::vector<const DrawPart*> standing, moving;
    std::optional<Bounds> covers;
    const ViewVolume inMap(map.fromWorld);
    for (const DrawPart& part : parts) {
        if (!part.CastsShadow() || !inMap.Touches(part.bounds)) continue;
        const bool stands = part.look.kind != ShaderKind::Figure && part.renderer->mesh->GetBones().empty();
        (stands ? standing : moving).push_back(&part);
        if (!stands) Include(covers, part.bounds.Transformed(map.fromWorld));
    }
    // The parts come in the camera's order, which changes as it moves.
    std::ranges::sort(standing, {},
                      [](const DrawPart* part) { return std::pair(part->renderer, part->slot); });
    std::vector<Still> seen;
    for (const DrawPart* part : standing) {
        const Renderer& renderer = *part->renderer;
        seen.push_back({renderer.mesh.GetId(), renderer.mesh->GetRevision(), part->slot,
                        renderer.GetTransform().GetLocalToWorld()});
    }

    glViewport(0, 0, size, size);
    glDisable(GL_SCISSOR_TEST);
    // Only the sides that face away: lit ones then never shade themselves, and the ground costs nothing.
    glCullFace(GL_FRONT);
    shaders.UseForShadowMap();
    const auto paint = [&](const std::vector<const DrawPart*>& casters) {
        for (const DrawPart* caster : casters) {
            records.Select(*caster);
            meshes.Draw(caster->renderer->mesh, caster->slot, true);
        }
    };
    if (map.fromWorld != sceneryFromWorld || seen != stills) {
        sceneryFromWorld = map.fromWorld;
        stills = std::move(seen);
        scenery->Begin();
        glClear(GL_DEPTH_BUFFER_BIT);
        paint(standing);
        covered = Bounds(Vector3::zero, Vector3::one);
    }
    whole->Begin();
    if (covered) PutBack(*covered);
    covered = covers;
    paint(moving);
    glCullFace(GL_BACK);
}

// The scenery, where figures were drawn over it: a driver without a graphics card copies pixel by pixel.
void ShadowPainter::PutBack(const Bounds& place) const {
    const auto pixel = [this](float at, int32_t margin) {
        return std::clamp(Math::RoundToInt((at * 0.5f + 0.5f) * static_cast<float>(size)) + margin, 0, size);
    };
    const GLint left = pixel(place.Min().x, -2), right = pixel(place.Max().x, 2),
                bottom = pixel(place.Min().y, -2), top = pixel(place.Max().y, 2);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, scenery->surface);
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_DEPTH_BUFFER_BIT, GL_NEAREST);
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
