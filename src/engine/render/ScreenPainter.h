#pragma once

#include <cstdint>
#include <memory>

#include "engine/render/CanvasPainter.h"
#include "engine/render/Surface.h"
#include "engine/render/TextureStore.h"
#include "engine/render/WorldPainter.h"

namespace engine {

// Draws all that is to be seen: camera by camera the 3D world and its canvases, then the canvases on the
// screen itself. Lives as long as the window's graphics context.
class ScreenPainter {
public:
    ScreenPainter() : canvases(textures), world(textures) {}

    // The answer is finished and stays valid until the next call.
    const Surface& Paint(int32_t width, int32_t height);

private:
    void PaintCamera(const Camera& camera, const Surface& surface);

    TextureStore textures;
    CanvasPainter canvases;
    WorldPainter world;
    std::unique_ptr<Surface> screen;
};

}  // namespace engine
