#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/math/Matrix4.h"
#include "engine/render/Gl.h"
#include "engine/world/Object.h"

namespace engine {

class Canvas;
struct DrawList;
class TextureStore;
struct DrawBatch;

// Draws the interface, one canvas at a time.
class CanvasPainter {
public:
    explicit CanvasPainter(TextureStore& textures);

    // `toClip` leads from the canvas's world, or from pixels of the screen, into clip space.
    void Paint(const Ref<Canvas>& canvas, const Matrix4& toClip);
    // A list without a canvas, see Rehearsal.
    void Rehearse(const DrawList& list);
    // Once a frame.
    void DropUnused();

private:
    // A draw list in graphics memory; sent again only when it changed.
    struct Copy {
        Ref<Canvas> source;
        gl::VertexArray layout;
        gl::Buffer vertices;
        gl::Buffer indices;
        uint64_t version = 0;
    };

    struct Look {
        explicit Look(const char* steps);

        gl::Program program;
        GLint toClip;
    };

    void BindSampler(const DrawBatch& batch);
    static void Send(const DrawList& list, Copy& copy);
    void Paint(const DrawList& list, const Matrix4& toClip);

    TextureStore& textures;
    Look plain, pictured, gray;
    std::vector<gl::Sampler> halved;            // for textures that are halved so often
    std::unordered_map<uint64_t, Copy> copies;  // by the canvas's identity
    Copy rehearsed;
};

}  // namespace engine
