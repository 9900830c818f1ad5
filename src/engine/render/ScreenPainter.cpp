#include "engine/render/ScreenPainter.h"

#include <cmath>

#include "engine/SceneObject.h"
#include "engine/space/Camera.h"
#include "engine/space/Texture.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawList.h"

namespace engine {

const Surface& ScreenPainter::Paint(int32_t width, int32_t height) {
    textures.DropUnused();
    canvases.DropUnused();
    world.DropUnused();
    if (!screen || screen->GetWidth() != width || screen->GetHeight() != height)
        screen = std::make_unique<Surface>(width, height);

    // Solid stays solid when something transparent is drawn on it.
    glBlendFuncSeparate(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    screen->Begin();
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);

    for (const Ref<Camera>& camera : Camera::AllActive()) {
        if (!camera->target) {
            PaintCamera(*camera, *screen);
            continue;
        }
        const Surface& target = textures.GetSurface(camera->target);
        PaintCamera(*camera, target);
        target.Finish();
    }

    screen->Begin();
    glDisable(GL_SCISSOR_TEST);
    const Matrix4 pixelsToClip =
        Matrix4::Orthographic(0, static_cast<float>(width), 0, static_cast<float>(height), -10000, 10000);
    for (const Ref<Canvas>& canvas : Canvas::Shown())
        if (!canvas->GetDrawList().camera) canvases.Paint(canvas, pixelsToClip);
    screen->Finish();
    return *screen;
}

void ScreenPainter::PaintCamera(const Camera& camera, const Surface& surface) {
    surface.Begin();
    const auto width = static_cast<float>(surface.GetWidth());
    const auto height = static_cast<float>(surface.GetHeight());
    const auto pixel = [](float value) { return static_cast<GLint>(std::lround(value)); };
    const GLint left = pixel(camera.viewport.x * width);
    const GLint bottom = pixel(camera.viewport.y * height);
    const GLsizei across = pixel(camera.viewport.XMax() * width) - left;
    const GLsizei up = pixel(camera.viewport.YMax() * height) - bottom;
    if (across <= 0 || up <= 0) return;
    glViewport(left, bottom, across, up);
    glScissor(left, bottom, across, up);
    glEnable(GL_SCISSOR_TEST);

    glDepthMask(GL_TRUE);
    glClearColor(camera.background.r, camera.background.g, camera.background.b, camera.background.a);
    if (camera.clear == CameraClear::Color) glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    if (camera.clear == CameraClear::Depth) glClear(GL_DEPTH_BUFFER_BIT);

    world.Paint(camera);
    glEnable(GL_SCISSOR_TEST);
    const Matrix4 toClip = camera.GetProjection() * camera.GetWorldToCamera();
    for (const Ref<Canvas>& canvas : Canvas::Shown()) {
        const DrawList& list = canvas->GetDrawList();
        const bool isInMask = (static_cast<uint32_t>(camera.layerMask) >> (list.layer & 31) & 1) != 0;
        if (isInMask && list.camera.Get() == &camera) canvases.Paint(canvas, toClip);
    }
}

}  // namespace engine
