#pragma once

#include <cstdint>

#include "engine/render/CanvasPainter.h"
#include "engine/render/PassPainter.h"
#include "engine/render/TextureStore.h"
#include "engine/render/WorldPainter.h"

namespace engine {

// Draws all that is to be seen: camera by camera the 3D world, its canvases and its passes, then the canvases
// on the screen itself. Lives as long as the window's graphics context.
class ScreenPainter {
public:
    ScreenPainter() : canvases(textures), world(textures), passes(textures) {}

    // In the window itself, or for reading. The answer stays valid until the next call.
    const Surface& Paint(int32_t width, int32_t height, bool isForWindow = false);

private:
    bool NeedsOwnPicture(const Camera& camera, const Surface& surface) const;
    void PaintOwnPicture(const Camera& camera, const Ref<Texture>& target, bool isBlank,
                         std::span<const Rect> seen);
    void PaintCamera(const Camera& camera, Surface& surface, std::span<const Rect> seen);

    TextureStore textures;
    CanvasPainter canvases;
    WorldPainter world;
    PassPainter passes;
};

}  // namespace engine
