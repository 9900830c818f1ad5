/*
 * Turns the parts that DrawCollector finds for a camera into OpenGL calls. Paint sends the parts'
 * records before any pass selects from them, and notes in hasShadowMap whether PaintMesh may ask
 * for shadows. Blending, depth and culling are global state: BeginSolids sets the ground, and
 * BeginSeeThrough must be followed by EndSeeThrough before anything clears or writes depths again.
 * Prepare and the rehearsals do uploads and program building ahead of time, through the same
 * stores and shaders that Paint uses.
 */
#include "engine/render/WorldPainter.h"

#include <algorithm>
#include <chrono>

#include "engine/math/CutOut.h"
#include "engine/render/TextureStore.h"
#include "engine/space/Camera.h"

namespace engine {

// Mixes to build ahead. One that is not listed, such as Lit | Textured, still works, but is built
// when a part first needs it.
static constexpr auto rehearsedMeshes = [] {
    using enum WorldShaders::Need;
    return std::to_array<uint32_t>({0, Lit, Lit | Shadowed, Lit | Figure, SeeThrough, SeeThrough | Textured,
                                    Lit | Figure | SeeThrough, Lit | Figure | Crumbles,
                                    Lit | Figure | Crumbles | SeeThrough});
}();

static void Clear(const Color& color, bool clearsColor, bool clearsDepth) {
    glClearColor(color.r, color.g, color.b, color.a);
    glClear((clearsColor ? GL_COLOR_BUFFER_BIT : 0) | (clearsDepth ? GL_DEPTH_BUFFER_BIT : 0));
}

static void BeginSolids() {
    // Set although blending is off, because BeginSeeThrough only switches it on. The shaders
    // deliver colours already multiplied by alpha, hence GL_ONE.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_CULL_FACE);
}

static void BeginSeeThrough() {
    glEnable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    // See-through things are hidden by solid ones but not by each other; their order from back to
    // front does the rest.
    glDepthMask(GL_FALSE);
    // What lies flat on the ground must win against it.
    glEnable(GL_POLYGON_OFFSET_FILL);
    glPolygonOffset(-1, -2);
}

static void EndSeeThrough() {
    glDisable(GL_POLYGON_OFFSET_FILL);
    // glClear obeys the depth mask too, so without this the next camera's depths would not be
    // cleared.
    glDepthMask(GL_TRUE);
}

// Nothing gets past the depths there any more.
static void Close(const Surface& surface, std::span<const Rect> places) {
    // 0 is the nearest depth, so under GL_LEQUAL everything behind it fails. The usual 1 must come
    // back, since Clear relies on it.
    glClearDepthf(0);
    surface.DrawIn(places, [] { glClear(GL_DEPTH_BUFFER_BIT); });
    glClearDepthf(1);
}

void WorldPainter::Paint(const Camera& camera, Surface& surface, std::span<const Rect> seen) {
    surface.PrepareForCamera();
    std::vector<DrawPart> parts = DrawCollector::Collect(camera);
    const ShadowMap map = ShadowPainter::Plan(camera, parts);
    hasShadowMap = map.sun != nullptr;
    if (!parts.empty()) records.Send(camera, map, parts);

    BeginSolids();
    if (hasShadowMap) shadows.PaintMap(map, parts, records, shaders, meshes);

    // Only after the shadow map, because things outside the view can throw shadows into it.
    std::erase_if(parts, [](const DrawPart& part) { return !part.isSeen; });
    // Counts on solid parts coming first, as does the loop in PaintSolids, which stops at the
    // first other one.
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
    // Alpha in the draft carries the mark that the shaders write for each part, not cover. The
    // background gets mark 0, and its real alpha goes to Finish instead.
    Clear(empty.WithAlpha(0), true, camera.clear != CameraClear::Nothing);
    if (camera.clear != CameraClear::Nothing) {
        // What is left of the viewport after taking out the seen parts is closed, so solids cost
        // no pixels there. With CameraClear::Nothing this is skipped, as the depths already there
        // must survive.
        std::vector<Rect> hidden{camera.viewport};
        for (const Rect& part : seen) CutOut(hidden, part);
        Close(surface, hidden);
        // DrawIn leaves the last hidden part as the scissor, so the whole viewport has to be
        // selected again.
        surface.BeginDraft(camera.viewport);
    }
    Color highlight;
    for (const DrawPart& part : parts) {
        if (!part.isSolid) break;
        PaintMesh(part);
        // The finishing pass takes a single colour, so the last outlined part decides.
        if (part.look.outline.a > 0) highlight = part.look.outline;
    }
    surface.Begin(camera.viewport);
    // A camera that fills its background replaces what was there; any other is laid over it.
    gl::SetEnabled(GL_BLEND, !fills);
    surface.DrawIn(seen, [&] { finisher.Finish(surface, empty.a, highlight); });
    surface.Begin(camera.viewport);
}

void WorldPainter::PaintSeeThrough(const Camera& camera, std::span<const DrawPart> parts) {
    BeginSeeThrough();
    flats.Begin(camera);
    ShadowPainter::AddBlots(camera, parts, flats);
    for (const DrawPart& part : parts) {
        if (part.flat != nullptr) {
            flats.Add(part);
        } else if (!part.isSolid) {
            // Flats are gathered and drawn together, so those farther away must go out before the
            // mesh. For flat, flat, mesh, flat, the first two are drawn at once, then the mesh,
            // then the last.
            flats.Flush();
            PaintMesh(part);
        }
    }
    flats.Flush();
    EndSeeThrough();
}

bool WorldPainter::Prepare(const Camera& camera) {
    using Clock = std::chrono::steady_clock;
    const Clock::time_point end = Clock::now() + std::chrono::milliseconds(3);
    const std::vector<DrawPart> parts = DrawCollector::Collect(camera);
    if (ShadowPainter::Plan(camera, parts).sun != nullptr) shadows.SelectMap();
    for (const DrawPart& part : parts) {
        // Looked at between parts, so one large mesh can still overrun the 3 ms. The next call
        // starts from the first part again, where textures already sent are merely bound.
        if (Clock::now() > end) return false;
        if (part.flat == nullptr) meshes.Prepare(part.renderer->mesh, false);
        if (part.CastsShadow()) meshes.Prepare(part.renderer->mesh, true);
        if (part.look.texture) textures.Bind(part.look.texture);
    }
    // A camera without parts never counts as ready.
    return !parts.empty();
}

std::vector<std::function<void(WorldPainter&, const Surface&)>> WorldPainter::GetRehearsals(
    const Ref<Texture>& texture) {
    // Each step sets all the state it needs and holds its own reference to the texture, so the
    // steps can be spread over frames. The surface must have been through PrepareForCamera, as no
    // step makes its draft.
    std::vector<std::function<void(WorldPainter&, const Surface&)>> all;
    for (const uint32_t needs : rehearsedMeshes)
        all.push_back([=](WorldPainter& painter, const Surface& surface) {
            painter.RehearseMesh(needs, surface, texture);
        });
    for (const Ref<Texture>& each : {Ref<Texture>(), texture})
        all.push_back([=](WorldPainter& painter, const Surface& surface) {
            BeginSolids();
            surface.Begin();
            BeginSeeThrough();
            painter.flats.AddNothing(each);
            painter.flats.Flush();
            EndSeeThrough();
        });
    for (const bool isOverOthers : {false, true})
        all.push_back([=](WorldPainter& painter, const Surface& surface) {
            BeginSolids();
            surface.Begin();
            gl::SetEnabled(GL_BLEND, isOverOthers);
            painter.finisher.Finish(surface, 0, Color::clear);
        });
    all.push_back([](WorldPainter&, const Surface& surface) {
        // Smaller than the whole, so that Cut really switches the scissor on.
        static constexpr Rect corner{0, 0, 0.5f, 0.5f};
        surface.BeginDraft({0, 0, 1, 1});
        Close(surface, {&corner, 1});
    });
    return all;
}

void WorldPainter::RehearseMesh(uint32_t needs, const Surface& surface, const Ref<Texture>& texture) {
    records.SendNothing();
    // Comes before the surface is selected, because it draws on the shadow map's own surface.
    shadows.Rehearse(shaders, meshes);
    BeginSolids();
    if ((needs & WorldShaders::SeeThrough) != 0) {
        surface.Begin();
        BeginSeeThrough();
    } else {
        surface.BeginDraft({0, 0, 1, 1});
    }
    textures.Bind(texture);
    gl::SetEnabled(GL_CULL_FACE, (needs & WorldShaders::Lit) != 0);
    shaders.Use(needs);
    meshes.DrawNothing();
    // Does no harm after a solid rehearsal, where the offset is off and the depth mask on already.
    EndSeeThrough();
}

void WorldPainter::PaintMesh(const DrawPart& part) {
    shaders.UseFor(part, hasShadowMap);
    records.Select(part);
    // Without a texture the old one may stay bound, since UseFor then picks a program that does
    // not read it.
    if (part.look.texture) textures.Bind(part.look.texture);
    gl::SetEnabled(GL_CULL_FACE, part.look.IsLit());
    meshes.Draw(part.renderer->mesh, part.slot);
}

}  // namespace engine
