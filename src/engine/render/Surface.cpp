/*
 * Builds a colour texture with a framebuffer round it, and directs OpenGL's drawing to all or part
 * of it. The constructor makes the colour alone; depths and draft come with the first
 * PrepareForCamera, which has to run before BeginDraft is of use. Parts given in 0..1 become
 * pixels in PixelsOf, and Select and Cut turn those into viewport and scissor, which stay in force
 * until the next call changes them.
 */
#include "engine/render/Surface.h"

#include <algorithm>
#include <stdexcept>

#include "engine/math/Math.h"

namespace engine {

// Left bound. False when the driver cannot draw on that format.
static bool MakeLayer(GLenum format, GLsizei width, GLsizei height, GLint filter, gl::Texture& texture,
                      gl::Framebuffer& frame) {
    texture = gl::MakeTexture(format, width, height, filter);
    frame = gl::Framebuffer::Make();
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;
}

Surface::Surface(int32_t width, int32_t height, TextureFormat format)
    : width(std::max(width, 1)), height(std::max(height, 1)) {
    // A target may be asked for in the middle of drawing something else.
    GLint before = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &before);
    const auto make = [this](GLenum pixels) {
        return MakeLayer(pixels, this->width, this->height, GL_LINEAR, texture, frame);
    };
    // Half floats are tried only when asked for. If the driver refuses them, the second make
    // replaces texture and frame with 8-bit ones, and only when that fails too is there an error.
    if (!(format == TextureFormat::HalfFloats && make(GL_RGBA16F)) && !make(GL_RGBA8))
        throw std::runtime_error("The graphics driver cannot draw a picture of " + std::to_string(width) +
                                 " x " + std::to_string(height) + " pixels");
    constexpr GLfloat nothing[4] = {};
    glClearBufferfv(GL_COLOR, 0, nothing);
    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(before));
}

void Surface::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, GetFrame());
    glViewport(0, 0, width, height);
    // A cut left by an earlier Select or BeginUnseen would otherwise still apply here.
    glDisable(GL_SCISSOR_TEST);
}

void Surface::BeginUnseen() {
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 0, 0);
}

void Surface::PrepareForCamera() {
    // The depth texture doubles as the mark that this has been done, so later calls cost nothing.
    if (depth != 0) return;
    depth = gl::MakeTexture(GL_DEPTH_COMPONENT24, width, height, GL_NEAREST);
    MakeLayer(GL_RGBA8, width, height, GL_NEAREST, draft, draftFrame);
    // Both framebuffers get the same depth texture, so what is drawn on the frame later is still
    // hidden by the solid things in the draft.
    for (const GLuint each : {GLuint{draftFrame}, GLuint{frame}}) {
        glBindFramebuffer(GL_FRAMEBUFFER, each);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, depth, 0);
    }
}

Surface::Pixels Surface::PixelsOf(const Rect& part) const {
    const auto pixel = [](float place, int32_t whole) {
        return Math::RoundToInt(place * static_cast<float>(whole));
    };
    // Edges are rounded, not sizes, so neighbouring parts meet exactly. Thirds of 10 pixels have
    // edges at 0, 3, 7 and 10 and are 3, 4 and 3 wide; rounded sizes would give 3 each and leave a
    // gap.
    const GLint left = pixel(part.x, width), bottom = pixel(part.y, height);
    return {left, bottom, std::max(pixel(part.XMax(), width) - left, 0),
            std::max(pixel(part.YMax(), height) - bottom, 0)};
}

void Surface::Cut(const Rect& part) const {
    const auto [left, bottom, across, up] = PixelsOf(part);
    glScissor(left, bottom, across, up);
    gl::SetEnabled(GL_SCISSOR_TEST, left != 0 || bottom != 0 || across != width || up != height);
}

void Surface::Select(const Rect& viewport, bool isDraft) const {
    const auto [left, bottom, across, up] = PixelsOf(viewport);
    glBindFramebuffer(GL_FRAMEBUFFER, isDraft ? GLuint{draftFrame} : GetFrame());
    glViewport(left, bottom, across, up);
    // The viewport does not limit glClear, the scissor does.
    Cut(viewport);
}

Picture Surface::Read() const {
    Picture picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, frame);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());

    // OpenGL's first row is the bottom one.
    const auto rowAt = [&](int32_t row) {
        // Widened before multiplying, so that large pictures do not overflow 32 bits.
        return picture.pixels.begin() + static_cast<ptrdiff_t>(row) * width * 4;
    };
    // With an odd height the middle row stays: of 5 rows, 0 and 4 change places, then 1 and 3.
    for (int32_t row = 0; row < height / 2; ++row)
        std::swap_ranges(rowAt(row), rowAt(row + 1), rowAt(height - 1 - row));
    return picture;
}

void Surface::CopyFrom(const Surface& other) const {
    // Begin binds the frame for reading as well, so the source must be bound after it. It also
    // turns off the scissor, which would cut the blit.
    Begin();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, other.GetFrame());
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

}  // namespace engine
