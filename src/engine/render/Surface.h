#pragma once

#include <cstdint>

#include "engine/math/Rect.h"
#include "engine/render/Gl.h"
#include "engine/render/Picture.h"
#include "engine/space/Texture.h"

namespace engine {

// Something of any size to draw on, which can be read as a texture. One that cameras draw on also has depths,
// and a draft that shares them: solid things go there first, and the finishing pass brings them over.
class Surface {
public:
    Surface(int32_t width, int32_t height, TextureFormat format);

    void Begin() const;  // all drawing goes to the whole of it, until the next Begin
    void PrepareForCamera();
    // The same for a part of it, in 0..1.
    void Begin(const Rect& viewport) const { Select(viewport, false); }
    void BeginDraft(const Rect& viewport) const { Select(viewport, true); }

    int32_t GetWidth() const { return width; }
    int32_t GetHeight() const { return height; }
    GLuint GetTexture() const { return texture; }
    GLuint GetDraft() const { return draft; }
    GLuint GetDepth() const { return depth; }

    Picture Read() const;
    // Fills the window's own framebuffer of that size.
    void CopyToWindow(int32_t windowWidth, int32_t windowHeight) const;

private:
    void Select(const Rect& viewport, bool isDraft) const;

    int32_t width;
    int32_t height;
    gl::Texture texture, draft, depth;
    gl::Framebuffer frame, draftFrame;
};

}  // namespace engine
