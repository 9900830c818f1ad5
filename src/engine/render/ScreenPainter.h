#pragma once

#include <cstdint>

#include "engine/render/CanvasPainter.h"
#include "engine/render/PassPainter.h"
#include "engine/render/TextureStore.h"
#include "engine/render/WorldPainter.h"

namespace engine {

class Rehearsal;

// Draws all that is to be seen: camera by camera the 3D world, its canvases and its passes, then the canvases
// on the screen itself. Lives as long as the window's graphics context.
class ScreenPainter {
public:
    // With a rehearsal it has everything rehearsed that it is going to need.
    explicit ScreenPainter(Rehearsal* rehearsal = nullptr);

    // In the window itself, or for reading. The answer stays valid until the next call.
    const Surface& Paint(int32_t width, int32_t height, bool isForWindow = false);

    // See PassPainter.
    void Rehearse(const std::string& passSource, bool isInWindow) {
        passes.Rehearse(passSource, stage, isInWindow ? nullptr : &small);
    }

private:
    struct View {
        Ref<Camera> camera;
        Ref<Texture> target;
        std::vector<Rect> seen;  // the parts of the target, in 0..1, that the interface will not hide
        bool needsOwnPicture;
    };

    bool NeedsOwnPicture(const Camera& camera, const Surface& surface) const;
    Ref<Texture> BeginOwnPicture(const View& view, bool isBlank);
    void PaintOwnPicture(const View& view, const Ref<Texture>& drawn);
    void PaintCamera(const Camera& camera, Surface& surface, std::span<const Rect> seen);

    TextureStore textures;
    CanvasPainter canvases;
    WorldPainter world;
    PassPainter passes;
    Rehearsal* rehearsal;
    Surface stage{7, 5, TextureFormat::Bytes}, small{3, 3, TextureFormat::Bytes};  // for rehearsals
};

}  // namespace engine
