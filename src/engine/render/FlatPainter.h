#pragma once

#include <vector>

#include "engine/math/Matrix4.h"
#include "engine/render/Gl.h"
#include "engine/space/FlatRenderer.h"

namespace engine {

class Camera;
struct DrawPart;
class Texture;
class TextureStore;

// Gathers the quads of particles, trails and lines, and draws all that share a texture in one go.
class FlatPainter {
public:
    explicit FlatPainter(TextureStore& textures);

    void Begin(const Camera& camera);
    void Add(const DrawPart& part);
    void AddShadowBlot(const Vector3& middle, float radius);
    // A quad without size: of blots, or of a texture.
    void AddNothing(const Ref<Texture>& ofTexture);
    // Draws what has been gathered: before anything else is drawn, and at the end.
    void Flush();

private:
    struct Vertex {
        FlatVertex corner;
        float cover;  // how much of what lies behind it hides
        float heat;   // how white a blot's hot places are
    };

    void SendSheet();

    TextureStore& textures;
    gl::Program blotProgram, textureProgram;
    GLint blotToClip, textureToClip;
    gl::VertexArray layout;
    gl::Buffer vertexBuffer, indexBuffer;
    size_t indexedQuads = 0;
    gl::Texture sheet;

    FlatView view;
    Matrix4 toClip;
    Ref<Texture> texture;  // of what has been gathered; empty: blots
    std::vector<FlatVertex> corners;
    std::vector<Vertex> vertices;
};

}  // namespace engine
