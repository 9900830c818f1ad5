#pragma once

#include <functional>
#include <span>
#include <vector>

#include "engine/math/Rect.h"
#include "engine/render/Finisher.h"
#include "engine/render/FlatPainter.h"
#include "engine/render/FrameRecords.h"
#include "engine/render/MeshStore.h"
#include "engine/render/ShadowPainter.h"
#include "engine/render/WorldShaders.h"

namespace engine {

// Draws what a camera sees of the 3D world, in this order: the shadow map, solid things into the draft, the
// finishing pass, and what is see-through from back to front.
class WorldPainter {
public:
    explicit WorldPainter(TextureStore& textures) : textures(textures), flats(textures) {}

    // Clears as the camera says, and leaves its viewport on the surface selected. Only these parts, in 0..1, must
    // be right.
    void Paint(const Camera& camera, Surface& surface, std::span<const Rect> seen);
    static bool ShowsSolids(const Camera& camera);
    // While the camera is hidden, it gets ready to be seen, a little in each frame. True when all that it shows is.
    bool Prepare(const Camera& camera);
    // All ways in which scenery, figures and effects are drawn, each with nothing and on a surface that nobody sees.
    static std::vector<std::function<void(WorldPainter&, const Surface&)>> GetRehearsals(
        const Ref<Texture>& texture);
    // Once a frame.
    void DropUnused() { meshes.DropUnused(); }

private:
    void PaintSolids(const Camera& camera, const Surface& surface, std::span<const DrawPart> parts,
                     std::span<const Rect> seen);
    void PaintSeeThrough(const Camera& camera, std::span<const DrawPart> parts);
    void PaintMesh(const DrawPart& part);
    void RehearseMesh(uint32_t needs, const Surface& surface, const Ref<Texture>& texture);

    TextureStore& textures;
    MeshStore meshes;
    WorldShaders shaders;
    FrameRecords records;
    ShadowPainter shadows;
    FlatPainter flats;
    Finisher finisher;
    bool hasShadowMap = false;  // of the camera that is being drawn
};

}  // namespace engine
