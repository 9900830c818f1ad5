#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <unordered_map>

#include "engine/render/Gl.h"
#include "engine/render/Surface.h"
#include "engine/world/Object.h"

namespace engine {

struct GlyphPage;
class Texture;

// The graphics memory's copies of textures and glyph pages. They are made at first use, follow every change,
// and go when their texture is destroyed.
class TextureStore {
public:
    TextureStore();

    // Bind to the active texture unit. No texture binds a white pixel.
    void Bind(const Ref<Texture>& texture);
    void Bind(const GlyphPage& page);

    // What cameras draw on when the texture is their target.
    Surface& GetSurface(const Ref<Texture>& target);

    // Once a frame.
    void DropUnused();

private:
    struct Copy {
        Ref<Texture> source;
        gl::Texture texture;
        std::unique_ptr<Surface> surface;  // of targets, in place of a texture
        uint32_t revision = 0;
    };

    std::unordered_map<uint64_t, Copy> copies;  // by the texture's identity

    struct PageCopy {
        gl::Texture texture;
        uint32_t version = 0;
    };

    std::map<const GlyphPage*, PageCopy> pages;
    gl::Texture white;
};

}  // namespace engine
