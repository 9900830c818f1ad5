#pragma once

#include "engine/render/FrameRecords.h"

namespace engine {

class FlatPainter;
class MeshStore;
class WorldShaders;

// The shadows of the first directional light that throws any: a map of depths, or, where the quality allows no
// shadows, a soft blot under each figure.
class ShadowPainter {
public:
    // Lays the map over what the camera sees of the parts; none where blots or nothing will do.
    static ShadowMap Plan(const Camera& camera, std::span<const DrawPart> parts);
    // Leaves the map in texture unit 1, and its own surface selected.
    void PaintMap(const ShadowMap& map, std::span<const DrawPart> parts, const FrameRecords& records,
                  WorldShaders& shaders, MeshStore& meshes);
    static void AddBlots(const Camera& camera, std::span<const DrawPart> parts, FlatPainter& flats);

private:
    gl::Texture depths;
    gl::Framebuffer surface;
    int32_t size = 0;
};

}  // namespace engine
