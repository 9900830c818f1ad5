#pragma once

#include <cstdint>

#include "engine/render/Gl.h"
#include "engine/render/Picture.h"

namespace engine {

// Something of any size to draw on, with depth and smooth edges. What was drawn becomes visible as a texture,
// a picture, or in the window once Finish was called.
class Surface {
public:
    Surface(int32_t width, int32_t height);

    int32_t GetWidth() const { return width; }

    int32_t GetHeight() const { return height; }

    void Begin() const;  // all drawing goes here, until the next Begin
    void Finish() const;

    GLuint GetTexture() const { return texture; }

    Picture Read() const;
    // Fills the window's own framebuffer of that size.
    void CopyToWindow(int32_t windowWidth, int32_t windowHeight) const;

private:
    int32_t width;
    int32_t height;
    gl::Renderbuffer color;
    gl::Renderbuffer depth;
    gl::Framebuffer samples;
    gl::Texture texture;
    gl::Framebuffer smooth;
};

}  // namespace engine
