#pragma once

#include <optional>
#include <vector>

#include "engine/render/FrameRecords.h"

namespace engine {

class FlatPainter;
class MeshStore;
class WorldShaders;

// The shadows of the first directional light that throws any: a map of depths, or, where the quality allows no
// shadows, a soft blot under each figure. What stands still is only drawn anew when the map has moved.
class ShadowPainter {
public:
    // Lays the map over what the camera sees of the parts; none where blots or nothing will do.
    static ShadowMap Plan(const Camera& camera, std::span<const DrawPart> parts);
    // Leaves the map in texture unit 1, as it was painted last.
    void SelectMap();
    // The same, and its own surface selected.
    void PaintMap(const ShadowMap& map, std::span<const DrawPart> parts, const FrameRecords& records,
                  WorldShaders& shaders, MeshStore& meshes);
    // A map without anything in it, left in the same place.
    void Rehearse(WorldShaders& shaders, MeshStore& meshes);
    static void AddBlots(const Camera& camera, std::span<const DrawPart> parts, FlatPainter& flats);

private:
    struct Layer {
        explicit Layer(int32_t size);
        void Begin() const;

        gl::Texture depths;
        gl::Framebuffer surface;
    };
    // A part of the scenery as it was drawn.
    struct Still {
        uint64_t mesh;
        uint32_t revision;
        int32_t slot;
        Matrix4 place;
        bool operator==(const Still&) const = default;
    };

    void PutBack(const Bounds& place) const;

    int32_t size = 0;
    std::optional<Layer> scenery, whole;
    Matrix4 sceneryFromWorld;  // as the map of the scenery was drawn
    std::vector<Still> stills;
    std::optional<Bounds> covered;  // by moving things, in the map
};

}  // namespace engine
