#include "engine/space/Texture.h"

#include <algorithm>

namespace engine {

DESCRIBE_OBJECT(Texture, Asset, wrap, smooth)

Ref<Texture> Texture::Create(int32_t width, int32_t height, Color32 fill) {
    Texture* texture = new Texture();
    texture->width = std::max(width, 1);
    texture->height = std::max(height, 1);
    texture->pixels.assign(static_cast<size_t>(texture->width) * static_cast<size_t>(texture->height), fill);
    return texture;
}

Ref<Texture> Texture::CreateTarget(int32_t width, int32_t height, TextureFormat format) {
    Texture* texture = new Texture();
    texture->width = std::max(width, 1);
    texture->height = std::max(height, 1);
    texture->isTarget = true;
    texture->format = format;
    return texture;
}

Color32 Texture::GetPixel(int32_t x, int32_t y) const {
    if (pixels.empty()) return Color32(0, 0, 0, 0);
    x = std::clamp(x, 0, width - 1);
    y = std::clamp(y, 0, height - 1);
    return pixels[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)];
}

void Texture::SetPixel(int32_t x, int32_t y, Color32 color) {
    if (pixels.empty() || x < 0 || x >= width || y < 0 || y >= height) return;
    pixels[static_cast<size_t>(y) * static_cast<size_t>(width) + static_cast<size_t>(x)] = color;
    MarkChanged();
}

}  // namespace engine
