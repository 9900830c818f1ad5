/*
 * Brings textures and glyph pages to the graphics card when they are bound, and sends their pixels
 * again only when the revision or version differs from the one noted. Textures and camera targets
 * share one map, keyed by the texture's identity: an ordinary texture fills Copy::texture, while
 * for a target GetSurface makes a Surface, whose texture Bind then uses. Copy::source tells
 * DropUnused which entries have lost their texture. The smaller copies for drawing at a distance
 * are computed here on the processor.
 */
#include "engine/render/TextureStore.h"

#include <algorithm>
#include <bit>

#include "engine/space/Texture.h"
#include "engine/ui/DrawList.h"

namespace engine {

using gl::SetSampling;

namespace {

// Half as wide and high, each pixel the mean of four.
template <class Pixel>
std::vector<uint32_t> Halved(const std::vector<Pixel>& pixels, int32_t width, int32_t height) {
    const int32_t across = std::max(width / 2, 1), up = std::max(height / 2, 1);
    // A side that is only 1 long has no neighbour, so the step is 0 and the same pixel counts
    // twice. Of an odd side above 1, the last row or column is left out: 5 becomes 2.
    const int32_t right = width > 1 ? 1 : 0, above = height > 1 ? width : 0;
    // Two channels are added at once, each with 8 empty bits above it. Four times 255 plus 2 is
    // 1022, which needs 10 bits and so never reaches the neighbour. The 2 rounds to the nearest:
    // 10, 20, 30 and 41 add up to 101, and 103 / 4 gives 25.
    constexpr uint32_t everyOther = 0x00ff00ff, half = 0x00020002;
    std::vector<uint32_t> halved;
    halved.reserve(static_cast<size_t>(across) * up);
    for (int32_t y = 0; y < up; ++y) {
        const Pixel* at = pixels.data() + static_cast<ptrdiff_t>(2 * y) * width;
        for (int32_t x = 0; x < across; ++x, at += 2) {
            const auto a = std::bit_cast<uint32_t>(at[0]), b = std::bit_cast<uint32_t>(at[right]),
                       c = std::bit_cast<uint32_t>(at[above]), d = std::bit_cast<uint32_t>(at[above + right]);
            const uint32_t low =
                (a & everyOther) + (b & everyOther) + (c & everyOther) + (d & everyOther) + half;
            const uint32_t high = (a >> 8 & everyOther) + (b >> 8 & everyOther) + (c >> 8 & everyOther) +
                                  (d >> 8 & everyOther) + half;
            // The shift pushes the two lowest bits of the upper channel into the gap, where the
            // mask removes them.
            halved.push_back((low >> 2 & everyOther) | (high >> 2 & everyOther) << 8);
        }
    }
    return halved;
}

// With all smaller copies. A driver that draws on the processor takes up to a tenth of a second to make them.
void Send(const Texture& texture) {
    int32_t width = texture.GetWidth(), height = texture.GetHeight();
    const auto send = [&](GLint level, const void* pixels) {
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    };
    glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    send(0, texture.GetPixels().data());
    std::vector<uint32_t> pixels;
    // Runs until both sides are 1, so 8 x 2 is followed by 4 x 1, 2 x 1 and 1 x 1. Halved needs
    // the size of the larger level, which is why width and height shrink only after it.
    for (GLint level = 1; width > 1 || height > 1; ++level) {
        pixels = level == 1 ? Halved(texture.GetPixels(), width, height) : Halved(pixels, width, height);
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        send(level, pixels.data());
    }
}

}  // namespace

TextureStore::TextureStore() : white(gl::Texture::Make()) {
    const uint8_t pixel[4] = {255, 255, 255, 255};
    glBindTexture(GL_TEXTURE_2D, white);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
    SetSampling(GL_NEAREST, GL_NEAREST, GL_CLAMP_TO_EDGE);
}

void TextureStore::Bind(const Ref<Texture>& texture) {
    if (!texture || texture->GetWidth() <= 0 || texture->GetHeight() <= 0) {
        glBindTexture(GL_TEXTURE_2D, white);
        return;
    }
    if (texture->IsTarget()) {
        glBindTexture(GL_TEXTURE_2D, GetSurface(texture).GetTexture());
        // A surface has no smaller copies, so a mipmap filter would leave its texture incomplete.
        const GLint filter = texture->smooth ? GL_LINEAR : GL_NEAREST;
        SetSampling(filter, filter, texture->wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        return;
    }

    Copy& copy = copies[texture.GetId()];
    if (copy.texture == 0) {
        copy.source = texture;
        copy.texture = gl::Texture::Make();
        // Differs from the texture's revision on purpose, so that the comparison below sends the
        // pixels the first time.
        copy.revision = texture->GetRevision() - 1;
        // Room for all sizes at once: a driver that learns of them one by one copies everything when it first draws.
        const auto larger = static_cast<uint32_t>(std::max(texture->GetWidth(), texture->GetHeight()));
        glBindTexture(GL_TEXTURE_2D, copy.texture);
        // The bit width is the number of levels down to 1 x 1: 100 gives 7, for 100, 50, 25, 12,
        // 6, 3 and 1. Send fills exactly these.
        glTexStorage2D(GL_TEXTURE_2D, std::bit_width(larger), GL_RGBA8, texture->GetWidth(),
                       texture->GetHeight());
    }
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (copy.revision != texture->GetRevision()) {
        copy.revision = texture->GetRevision();
        Send(*texture);
    }
    // Set at every bind, so a change of smooth or wrap shows without sending the pixels again.
    SetSampling(texture->smooth ? GL_LINEAR_MIPMAP_NEAREST : GL_NEAREST_MIPMAP_NEAREST,
                texture->smooth ? GL_LINEAR : GL_NEAREST,
                texture->wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

void TextureStore::Bind(const GlyphPage& page) {
    PageCopy& copy = pages[&page];
    // Asked separately, because a new copy's version of 0 may equal the page's and the page would
    // never be sent.
    const bool isNew = copy.texture == 0;
    if (isNew) copy.texture = gl::Texture::Make();
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (!isNew && copy.version == page.version) return;
    copy.version = page.version;
    // A pixel is one byte here, so rows need not end on a multiple of four.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, page.width, page.height, 0, GL_RED, GL_UNSIGNED_BYTE,
                 page.pixels.data());
    SetSampling(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);
    // White, covering as much as the page says.
    for (const GLenum channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
        glTexParameteri(GL_TEXTURE_2D, channel, GL_ONE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
}

Surface& TextureStore::GetSurface(const Ref<Texture>& target) {
    Copy& copy = copies[target.GetId()];
    if (!copy.surface) {
        copy.source = target;
        copy.surface =
            std::make_unique<Surface>(target->GetWidth(), target->GetHeight(), target->GetFormat());
    }
    // The surface lives behind a pointer, so the reference outlasts growth of the map, until
    // DropUnused removes the entry.
    return *copy.surface;
}

void TextureStore::DropUnused() {
    std::erase_if(copies, [](const auto& entry) { return !entry.second.source; });
}

}  // namespace engine
