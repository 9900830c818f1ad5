#include "engine/render/WorldPainter.h"

#include <algorithm>
#include <utility>

#include "engine/render/TextureStore.h"
#include "engine/space/Camera.h"

namespace engine {

static void Clear(const Color& color, bool clearsColor, bool clearsDepth) {
    glClearColor(color.r, color.g, color.b, color.a);
    glClear((clearsColor ? GL_COLOR_BUFFER_BIT : 0) | (clearsDepth ? GL_DEPTH_BUFFER_BIT : 0));
}

void WorldPainter::Paint(const Camera& camera, Surface& surface, std::span<const Rect> seen) {
    surface.PrepareForCamera();
    std::vector<DrawPart> parts = DrawCollector::Collect(camera);
    const ShadowMap map = ShadowPainter::Plan(camera, parts);
    hasShadowMap = map.sun != nullptr;
    if (!parts.empty()) records.Send(camera, map, parts);

    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
    if (hasShadowMap) shadows.PaintMap(map, parts, records, shaders, meshes);

    std::erase_if(parts, [](const DrawPart& part) { return !part.isSeen; });
    if (!parts.empty() && parts.front().isSolid) {
        PaintSolids(camera, surface, parts, seen);
    } else {
        surface.Begin(camera.viewport);
        // The interface has no use for depths.
        if (camera.clear == CameraClear::Color || !parts.empty())
            Clear(camera.background, camera.clear == CameraClear::Color,
                  camera.clear != CameraClear::Nothing);
    }
    PaintSeeThrough(camera, parts);
    surface.Begin(camera.viewport);
    glBindVertexArray(0);
}

bool WorldPainter::ShowsSolids(const Camera& camera) {
    return std::ranges::any_of(DrawCollector::Collect(camera),
                               [](const DrawPart& part) { return part.isSolid && part.isSeen; });
}

void WorldPainter::PaintSolids(const Camera& camera, const Surface& surface, std::span<const DrawPart> parts,
                               std::span<const Rect> seen) {
    const bool fills = camera.clear == CameraClear::Color;
    const Color empty = fills ? camera.background : Color::clear;
    surface.BeginDraft(camera.viewport);
    Clear(empty.WithAlpha(0), true, camera.clear != CameraClear::Nothing);
    if (camera.clear != CameraClear::Nothing && (seen.size() != 1 || seen.front() != camera.viewport)) {
        // Elsewhere nothing gets past the depths.
        glClearDepthf(0);
        glClear(GL_DEPTH_BUFFER_BIT);
        glClearDepthf(1);
        surface.DrawIn(seen, [] { glClear(GL_DEPTH_BUFFER_BIT); });
        surface.BeginDraft(camera.viewport);
    }
    Color highlight;
    for (const DrawPart& part : parts) {
        if (!part.isSolid) break;
        PaintMesh(part);
        if (part.look.outline.a > 0) highlight = part.look.outline;
    }
    Rehearse(parts, true);
    surface.Begin(camera.viewport);
    // The other way is rehearsed, too.
    if (rehearsedCount > 0 && !std::exchange(hasFinishedBothWays, true)) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(0, 0, 0, 0);
        gl::SetEnabled(GL_BLEND, fills);
        finisher.Finish(surface, empty.a, highlight);
        surface.Begin(camera.viewport);
    }
    gl::SetEnabled(GL_BLEND, !fills);
    surface.DrawIn(seen, [&] { finisher.Finish(surface, empty.a, highlight); });
    surface.Begin(camera.viewport);
}

void WorldPainter::PaintSeeThrough(const Camera& camera, std::span<const DrawPart> parts) {
    glEnable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    // What lies flat on the ground must win against it.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1, -2);
    flats.Begin(camera);
    ShadowPainter::AddBlots(camera, parts, flats);
    for (const DrawPart& part : parts) {
        if (part.flat != nullptr) {
            flats.Add(part);
        } else if (!part.isSolid) {
            flats.Flush();
            PaintMesh(part);
        }
    }
    flats.Flush();
    Rehearse(parts, false);
    glDisable(GL_POLYGON_OFFSET_FILL);
    glDepthMask(GL_TRUE);
}

// Looks that units take on in the middle of a fight, and scenery without shadows, as windows show it behind heroes,
// are drawn before, unseen: a driver gets ready for each at its first use, and would hold the game up for a tenth of
// a second or more. One a frame, from the first figure on.
void WorldPainter::Rehearse(std::span<const DrawPart> parts, bool isSolid) {
    struct Rare {
        bool isSolid;
        ShaderKind kind;
        float crumbled;
    };
    static constexpr Rare rareLooks[] = {{true, ShaderKind::Lit, 0},
                                         {true, ShaderKind::Figure, 0.5f},
                                         {false, ShaderKind::Figure, 0},
                                         {false, ShaderKind::Figure, 0.5f}};
    if (rehearsedCount == std::size(rareLooks) || rareLooks[rehearsedCount].isSolid != isSolid) return;
    const auto figure =
        std::ranges::find(parts, ShaderKind::Figure, [](const DrawPart& part) { return part.look.kind; });
    if (figure == parts.end()) return;
    DrawPart part = *figure;
    part.isSolid = isSolid;
    part.look.kind = rareLooks[rehearsedCount].kind;
    part.look.crumbled = rareLooks[rehearsedCount++].crumbled;
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 0, 0);
    const bool hadShadowMap = std::exchange(hasShadowMap, false);
    PaintMesh(part);
    hasShadowMap = hadShadowMap;
}

void WorldPainter::PaintMesh(const DrawPart& part) {
    shaders.UseFor(part, hasShadowMap);
    records.Select(part);
    if (part.look.texture) textures.Bind(part.look.texture);
    gl::SetEnabled(GL_CULL_FACE, part.look.IsLit());
    meshes.Draw(part.renderer->mesh, part.slot);
}

}  // namespace engine
