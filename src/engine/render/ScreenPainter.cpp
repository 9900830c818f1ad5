#include "engine/render/ScreenPainter.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/math/CutOut.h"
#include "engine/render/Rehearsal.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/space/PostProcessing.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"
#include "engine/world/SceneObject.h"

namespace engine {

static Matrix4 ToClip(const Camera& camera) { return camera.GetProjection() * camera.GetWorldToCamera(); }

static bool Shows(const Camera& camera, const DrawList& list) {
    return (static_cast<uint32_t>(camera.layerMask) >> (list.layer & 31) & 1) != 0;
}

static bool Fills(const Camera& camera) {
    return camera.clear == CameraClear::Color && camera.viewport == Rect{0, 0, 1, 1};
}

// Whether a later camera fills all that this one would draw on.
static bool IsCovered(const std::vector<Ref<Camera>>& cameras, size_t index) {
    return std::any_of(cameras.begin() + static_cast<ptrdiff_t>(index) + 1, cameras.end(),
                       [&](const Ref<Camera>& later) {
                           return later && later->target == cameras[index]->target && Fills(*later);
                       });
}

// The parts of a camera's target, in 0..1, where no interface that is drawn later hides everything.
static std::vector<Rect> SeenOf(const Camera& camera, std::span<const Ref<Camera>> later,
                                const Matrix4& pixelsToClip) {
    const Rect& all = camera.viewport;
    std::vector<Rect> seen{all};
    // A pass may spread what lies under the interface.
    if (std::ranges::any_of(
            later, [](const Ref<Camera>& each) { return each && !Pictures::PassesOf(*each).empty(); }))
        return seen;
    const Rect pixels = camera.GetPixelRect();
    const Vector2 pixel(all.width / std::max(pixels.width, 1.0f), all.height / std::max(pixels.height, 1.0f));
    for (const Ref<Canvas>& canvas : Canvas::Shown()) {
        const DrawList& list = canvas->GetDrawList();
        const bool isAbove = list.camera
                                 ? std::ranges::find(later, list.camera) != later.end() &&
                                       list.camera->target == camera.target && Shows(*list.camera, list)
                                 : !camera.target;
        if (list.covers.empty() || !isAbove) continue;
        const Rect area = list.camera ? list.camera->viewport : Rect{0, 0, 1, 1};
        const Matrix4 toClip = (list.camera ? ToClip(*list.camera) : pixelsToClip) * list.toWorld;
        const auto place = [&](Vector2 corner) {
            const Vector3 at = toClip.MultiplyPointProjected(corner);
            return area.Min() + Vector2::Scale(area.Size(), (static_cast<Vector2>(at) + Vector2::one) / 2);
        };
        // The finishing pass looks a pixel further, unless the picture ends there.
        const auto lower = [](float at, float end, float step) {
            return at < end + step / 2 ? end : at + 2 * step;
        };
        const auto upper = [](float at, float end, float step) {
            return at > end - step / 2 ? end : at - 2 * step;
        };
        for (const Rect& cover : list.covers) {
            const Vector2 min = place(cover.Min()), max = place(cover.Max());
            constexpr float leastPart = 0.01f;  // what surrounds smaller ones falls into too many pieces
            if ((max.x - min.x) * (max.y - min.y) < leastPart) continue;
            CutOut(seen,
                   Rect::FromMinMax({lower(min.x, all.XMin(), pixel.x), lower(min.y, all.YMin(), pixel.y)},
                                    {upper(max.x, all.XMax(), pixel.x), upper(max.y, all.YMax(), pixel.y)}));
        }
    }
    return seen;
}

static void ClearAll(const Surface& surface) {
    surface.Begin();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
}

// The kinds of pictures in an interface, those of the first pages in front. Drivers tell sizes that are powers of two
// from others, and smaller copies of a picture from itself.
static std::vector<DrawList> MakeSamples() {
    static const GlyphPage glyphs{2, 2, std::vector<uint8_t>(4)};
    std::vector<DrawBatch> batches{{}, {.glyphs = &glyphs}};
    for (const int32_t width : {3, 2})
        for (const int32_t height : {3, 2})
            for (const int8_t halvings : {0, 1, -1})
                batches.push_back({.texture = Texture::Create(width, height), .halvings = halvings});
    for (size_t i = 2, end = batches.size(); i < end; ++i) {
        batches.push_back(batches[i]);
        batches.back().effect = DrawEffect::Gray;
    }

    std::vector<DrawList> samples;
    for (DrawBatch& batch : batches) {
        batch.indexCount = 3;
        samples.push_back({.vertices{{}}, .indices{0, 0, 0}, .batches{batch}, .version = 1});
    }
    return samples;
}

ScreenPainter::ScreenPainter(Rehearsal* rehearsal)
    : canvases(textures), world(textures), passes(textures), rehearsal(rehearsal) {
    stage.PrepareForCamera();
    if (rehearsal == nullptr) return;
    static const std::vector<DrawList> samples = MakeSamples();
    const auto addSamples = [&](bool isInWindow) {
        for (const DrawList& sample : samples)
            rehearsal->Add([&sample, isInWindow](ScreenPainter& painter) {
                isInWindow ? Surface::BeginUnseen() : painter.stage.Begin();
                painter.canvases.Rehearse(sample);
            });
    };
    addSamples(true);
    passes.Prepare(nullptr, *rehearsal);
    rehearsal->Add([](ScreenPainter& painter) {
        painter.small.SetInWindow(true);
        painter.stage.CopyFrom(painter.small);
        painter.small.SetInWindow(false);
    });
    static const Ref<Texture> pattern = Texture::Create(2, 2);
    pattern->wrap = TextureWrap::Repeat;
    for (const auto& rehearse : WorldPainter::GetRehearsals(pattern))
        rehearsal->Add([=](ScreenPainter& painter) { rehearse(painter.world, painter.stage); });
    addSamples(false);
    static const std::vector<Ref<Material>> effects = PostProcessing::MakeUsualMaterials();
    for (const Ref<Material>& material : effects) passes.Prepare(material, *rehearsal);
}

const Surface& ScreenPainter::Paint(int32_t width, int32_t height, bool isForWindow) {
    Pictures::DropUnused();
    textures.DropUnused();
    canvases.DropUnused();
    world.DropUnused();

    const Ref<Texture> screen = Pictures::Borrow(width, height);
    Surface& surface = textures.GetSurface(screen);
    surface.PrepareForCamera();
    surface.SetInWindow(isForWindow);
    bool isBlank = true;

    const Matrix4 pixelsToClip =
        Matrix4::Orthographic(0, static_cast<float>(width), 0, static_cast<float>(height), -10000, 10000);
    const std::vector<Ref<Camera>> cameras = Camera::AllActive();
    std::vector<View> views;
    for (size_t i = 0; i < cameras.size(); ++i) {
        const Ref<Camera>& camera = cameras[i];
        if (rehearsal != nullptr)
            for (const Ref<PicturePass>& pass : camera->GetObject()->GetComponents<PicturePass>())
                for (const Ref<Material>& material : pass->GetMaterials())
                    passes.Prepare(material, *rehearsal);
        if (IsCovered(cameras, i)) continue;
        std::vector<Rect> seen = SeenOf(*camera, std::span(cameras).subspan(i + 1), pixelsToClip);
        const Ref<Texture> target = camera->target ? camera->target : screen;
        if (seen.empty()) {
            if (world.Prepare(*camera)) {
                const Ref<Texture> picture = Pictures::BorrowLike(target);
                textures.GetSurface(picture).PrepareForCamera();
                Pictures::GiveBack(picture);
            }
            continue;
        }
        views.push_back(
            {camera, target, std::move(seen), NeedsOwnPicture(*camera, textures.GetSurface(target))});
    }
    Ref<Texture> begun;  // the own picture of the next camera
    for (size_t i = 0; i < views.size(); ++i) {
        const View& view = views[i];
        if (!view.camera) continue;  // a pass may have destroyed it
        const bool isFirst = view.target == screen && std::exchange(isBlank, false);
        // What lies behind is drawn there at once, which spares a copy.
        const View* const next = i + 1 < views.size() ? &views[i + 1] : nullptr;
        const bool isBehind = !view.needsOwnPicture && next != nullptr && next->camera &&
                              next->needsOwnPicture && next->target == view.target && !Fills(*next->camera);
        if (!view.needsOwnPicture && !isBehind) {
            if (isFirst) ClearAll(surface);
            PaintCamera(*view.camera, textures.GetSurface(view.target), view.seen);
            continue;
        }
        if (!begun) begun = BeginOwnPicture(view, isFirst);
        if (isBehind)
            PaintCamera(*view.camera, textures.GetSurface(begun), view.seen);
        else
            PaintOwnPicture(view, std::exchange(begun, nullptr));
    }

    isBlank ? ClearAll(surface) : surface.Begin();
    for (const Ref<Canvas>& canvas : Canvas::Shown())
        if (!canvas->GetDrawList().camera) canvases.Paint(canvas, pixelsToClip);
    surface.SetInWindow(false);
    Pictures::GiveBack(screen);
    return surface;
}

// Passes read what was drawn, and solid things need a draft.
bool ScreenPainter::NeedsOwnPicture(const Camera& camera, const Surface& surface) const {
    return !Pictures::PassesOf(camera).empty() || (surface.IsInWindow() && WorldPainter::ShowsSolids(camera));
}

Ref<Texture> ScreenPainter::BeginOwnPicture(const View& view, bool isBlank) {
    const Ref<Texture> drawn = Pictures::BorrowLike(view.target);
    Surface& surface = textures.GetSurface(drawn);
    surface.PrepareForCamera();
    if (!Fills(*view.camera) && isBlank) {
        ClearAll(surface);
    } else if (!Fills(*view.camera)) {
        surface.CopyFrom(textures.GetSurface(view.target));
        glClear(GL_DEPTH_BUFFER_BIT);
    }
    return drawn;
}

void ScreenPainter::PaintOwnPicture(const View& view, const Ref<Texture>& drawn) {
    Surface& surface = textures.GetSurface(drawn);
    // A pass may need what lies beside a pixel, or even all.
    const Rect viewport = view.camera->viewport;
    const bool isPlain = Pictures::PassesOf(*view.camera).empty();
    PaintCamera(*view.camera, surface, isPlain ? view.seen : std::span(&viewport, 1));
    static constexpr Rect all{0, 0, 1, 1};
    Pictures::RunPasses(*view.camera, drawn, view.target, [&](const PictureStep& step) {
        const bool isLast = step.destination == view.target && viewport == all;
        passes.Paint(step, isLast ? view.seen : std::span(&all, 1), surface.GetDepth());
    });
    textures.GetSurface(view.target).Begin();
    glClear(GL_DEPTH_BUFFER_BIT);
    Pictures::GiveBack(drawn);
}

void ScreenPainter::PaintCamera(const Camera& camera, Surface& surface, std::span<const Rect> seen) {
    world.Paint(camera, surface, seen);
    const Matrix4 toClip = ToClip(camera);
    for (const Ref<Canvas>& canvas : Canvas::Shown()) {
        const DrawList& list = canvas->GetDrawList();
        if (Shows(camera, list) && list.camera.Get() == &camera) canvases.Paint(canvas, toClip);
    }
}

}  // namespace engine
