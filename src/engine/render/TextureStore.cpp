#include "engine/render/TextureStore.h"

#include "engine/space/Texture.h"
#include "engine/ui/DrawList.h"

namespace engine {

using gl::SetSampling;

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
        const GLint filter = texture->smooth ? GL_LINEAR : GL_NEAREST;
        SetSampling(filter, filter, texture->wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
        return;
    }

    Copy& copy = copies[texture.GetId()];
    if (copy.texture == 0) {
        copy.source = texture;
        copy.texture = gl::Texture::Make();
        copy.revision = texture->GetRevision() - 1;
    }
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (copy.revision != texture->GetRevision()) {
        copy.revision = texture->GetRevision();
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, texture->GetWidth(), texture->GetHeight(), 0, GL_RGBA,
                     GL_UNSIGNED_BYTE, texture->GetPixels().data());
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    SetSampling(texture->smooth ? GL_LINEAR_MIPMAP_LINEAR : GL_NEAREST_MIPMAP_LINEAR,
                texture->smooth ? GL_LINEAR : GL_NEAREST,
                texture->wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

void TextureStore::Bind(const GlyphPage& page) {
    PageCopy& copy = pages[&page];
    const bool isNew = copy.texture == 0;
    if (isNew) copy.texture = gl::Texture::Make();
    glBindTexture(GL_TEXTURE_2D, copy.texture);
    if (!isNew && copy.version == page.version) return;
    copy.version = page.version;
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, page.width, page.height, 0, GL_RED, GL_UNSIGNED_BYTE,
                 page.pixels.data());
    SetSampling(GL_LINEAR, GL_LINEAR, GL_CLAMP_TO_EDGE);
}

Surface& TextureStore::GetSurface(const Ref<Texture>& target) {
    Copy& copy = copies[target.GetId()];
    if (!copy.surface) {
        copy.source = target;
        copy.surface =
            std::make_unique<Surface>(target->GetWidth(), target->GetHeight(), target->GetFormat());
    }
    return *copy.surface;
}

void TextureStore::DropUnused() {
    std::erase_if(copies, [](const auto& entry) { return !entry.second.source; });
}

}  // namespace engine
