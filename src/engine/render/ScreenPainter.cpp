#include "engine/render/ScreenPainter.h"

#include <algorithm>
#include <span>
#include <utility>

#include "engine/space/Camera.h"
#include "engine/space/Material.h"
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

// Where the interface that is drawn later hides everything, in 0..1 of the camera's target.
static std::vector<Rect> CoversOver(const Camera& camera, std::span<const Ref<Camera>> later,
                                    const Matrix4& pixelsToClip) {
    std::vector<Rect> covers;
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
        for (const Rect& cover : list.covers)
            covers.push_back(Rect::FromMinMax(place(cover.Min()), place(cover.Max())));
    }
    return covers;
}

static bool IsHidden(const Camera& camera, std::span<const Ref<Camera>> later, const Matrix4& pixelsToClip) {
    const Rect& all = camera.viewport;
    constexpr float hairsbreadth = 1e-4f;
    return std::ranges::any_of(CoversOver(camera, later, pixelsToClip), [&](const Rect& cover) {
        return cover.XMin() < all.XMin() + hairsbreadth && cover.YMin() < all.YMin() + hairsbreadth &&
               cover.XMax() > all.XMax() - hairsbreadth && cover.YMax() > all.YMax() - hairsbreadth;
    });
}

static void ClearAll(const Surface& surface) {
    surface.Begin();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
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
    for (size_t i = 0; i < cameras.size(); ++i) {
        const Ref<Camera>& camera = cameras[i];
        if (!camera || IsCovered(cameras, i)) continue;  // a pass may have destroyed it
        if (IsHidden(*camera, std::span(cameras).subspan(i + 1), pixelsToClip)) continue;
        const Ref<Texture> target = camera->target ? camera->target : screen;
        const bool isFirst = !camera->target && std::exchange(isBlank, false);
        for (const Ref<PicturePass>& pass : camera->GetObject()->GetComponents<PicturePass>())
            for (const Ref<Material>& material : pass->GetMaterials()) passes.Prepare(material, target);
        if (NeedsOwnPicture(*camera, textures.GetSurface(target))) {
            PaintOwnPicture(*camera, target, isFirst);
        } else {
            if (isFirst) ClearAll(surface);
            PaintCamera(*camera, textures.GetSurface(target));
        }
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

void ScreenPainter::PaintOwnPicture(const Camera& camera, const Ref<Texture>& target, bool isBlank) {
    const Ref<Texture> drawn = Pictures::BorrowLike(target);
    Surface& surface = textures.GetSurface(drawn);
    surface.PrepareForCamera();
    if (!Fills(camera) && isBlank) {
        ClearAll(surface);
    } else if (!Fills(camera)) {
        surface.CopyFrom(textures.GetSurface(target));
        glClear(GL_DEPTH_BUFFER_BIT);
    }
    PaintCamera(camera, surface);
    Pictures::RunPasses(camera, drawn, target,
                        [&](const PictureStep& step) { passes.Paint(step, surface.GetDepth()); });
    textures.GetSurface(target).Begin();
    if (isBlank) glClear(GL_DEPTH_BUFFER_BIT);
    Pictures::GiveBack(drawn);
}

void ScreenPainter::PaintCamera(const Camera& camera, Surface& surface) {
    world.Paint(camera, surface);
    const Matrix4 toClip = ToClip(camera);
    for (const Ref<Canvas>& canvas : Canvas::Shown()) {
        const DrawList& list = canvas->GetDrawList();
        if (Shows(camera, list) && list.camera.Get() == &camera) canvases.Paint(canvas, toClip);
    }
}

}  // namespace engine
