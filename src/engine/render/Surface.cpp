#include "engine/render/Surface.h"

#include <algorithm>
#include <stdexcept>

namespace engine {

static constexpr GLsizei samplesPerPixel = 4;

Surface::Surface(int32_t width, int32_t height)
    : width(std::max(width, 1)), height(std::max(height, 1)), color(gl::Renderbuffer::Make()),
      depth(gl::Renderbuffer::Make()), samples(gl::Framebuffer::Make()), texture(gl::Texture::Make()),
      smooth(gl::Framebuffer::Make()) {
    glBindRenderbuffer(GL_RENDERBUFFER, color);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samplesPerPixel, GL_RGBA8, this->width, this->height);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samplesPerPixel, GL_DEPTH24_STENCIL8, this->width,
                                     this->height);
    glBindFramebuffer(GL_FRAMEBUFFER, samples);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, color);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, depth);
    const bool samplesWork = glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE;

    glBindTexture(GL_TEXTURE_2D, texture);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, this->width, this->height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, smooth);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    if (!samplesWork || glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
        throw std::runtime_error("The graphics driver cannot draw a picture of " + std::to_string(width) +
                                 " x " + std::to_string(height) + " pixels");
}

void Surface::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, samples);
    glViewport(0, 0, width, height);
}

void Surface::Finish() const {
    glDisable(GL_SCISSOR_TEST);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, samples);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, smooth);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

Picture Surface::Read() const {
    Picture picture{width, height, std::vector<uint8_t>(static_cast<size_t>(width) * height * 4)};
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth);
    glPixelStorei(GL_PACK_ALIGNMENT, 4);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());

    // OpenGL's first row is the bottom one.
    const auto rowAt = [&](int32_t row) {
        return picture.pixels.begin() + static_cast<ptrdiff_t>(row) * width * 4;
    };
    for (int32_t row = 0; row < height / 2; ++row)
        std::swap_ranges(rowAt(row), rowAt(row + 1), rowAt(height - 1 - row));
    return picture;
}

void Surface::CopyToWindow(int32_t windowWidth, int32_t windowHeight) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, windowWidth, windowHeight, GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

}  // namespace engine
