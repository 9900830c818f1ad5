#pragma once

#include <cstdint>
#include <span>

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
    // All drawing goes to the window, and is cut away.
    static void BeginUnseen();

    // What `draw` does reaches only these parts, in 0..1. Afterwards the last one stays selected.
    template <class Draw> void DrawIn(std::span<const Rect> parts, Draw draw) const {
        for (const Rect& part : parts) {
            Cut(part);
            draw();
        }
    }

    int32_t GetWidth() const { return width; }
    int32_t GetHeight() const { return height; }
    GLuint GetTexture() const { return texture; }
    GLuint GetDraft() const { return draft; }
    GLuint GetDepth() const { return depth; }

    // While on, it lies in the window itself, which has its size, and has no texture or draft: a driver without a
    // graphics card would need a tenth of a frame to copy it there.
    void SetInWindow(bool on) { isInWindow = on; }
    bool IsInWindow() const { return isInWindow; }

    Picture Read() const;
    // Of the same size. Its depths stay as they are.
    void CopyFrom(const Surface& other) const;

private:
    struct Pixels {
        GLint left, bottom;
        GLsizei across, up;
    };

    Pixels PixelsOf(const Rect& part) const;
    void Cut(const Rect& part) const;
    void Select(const Rect& viewport, bool isDraft) const;
    GLuint GetFrame() const { return isInWindow ? 0 : GLuint{frame}; }

    int32_t width;
    int32_t height;
    bool isInWindow = false;
    gl::Texture texture, draft, depth;
    gl::Framebuffer frame, draftFrame;
};

}  // namespace engine
