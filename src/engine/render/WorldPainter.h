#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/Object.h"
#include "engine/math/Matrix4.h"
#include "engine/render/Gl.h"

namespace engine {

class Camera;
class Light;
class Material;
class Mesh;
class Renderer;
class TextureStore;

// Draws the meshes of the 3D world: softly lit, with the shadows of one directional light. A material's
// "_Color" and "_MainTex" count; with a shader whose name contains "Unlit" no light does. Colours that are
// not solid let through what lies behind.
class WorldPainter {
public:
    explicit WorldPainter(TextureStore& textures);

    void Paint(const Camera& camera);
    // Once a frame.
    void DropUnused();

private:
    struct MeshCopy {
        Ref<Mesh> source;
        gl::VertexArray layout;
        gl::Buffer vertices;
        gl::Buffer indices;
        std::vector<GLsizei> slotEnds;  // in indices
        uint32_t revision = 0;
    };

    // One slot of one renderer.
    struct Part {
        Ref<Renderer> renderer;
        Ref<Material> material;  // empty: plain white
        int32_t slot;
        float distance;  // to the camera
        bool isSolid;
    };

    std::vector<Part> CollectParts(const Camera& camera) const;
    struct Shadow {
        Matrix4 fromWorld;  // into the shadow's picture
        float offset;       // how far apart its pixels let surfaces and their own shadow look
    };
    // Nothing when no light throws any.
    std::optional<Shadow> PaintShadows(const std::vector<Part>& parts, const Camera& camera);
    void SetLights(const Camera& camera, bool hasShadows);
    void DrawPart(const Part& part);
    void PlaceBones(Renderer& renderer);
    MeshCopy& CopyOf(const Ref<Mesh>& mesh);

    TextureStore& textures;
    gl::Program program;
    gl::Program shadowProgram;
    gl::Buffer bones;
    gl::Texture shadow;
    gl::Framebuffer shadowSurface;
    int32_t shadowSize = 0;
    std::unordered_map<uint64_t, MeshCopy> meshes;  // by the mesh's identity
};

}  // namespace engine
