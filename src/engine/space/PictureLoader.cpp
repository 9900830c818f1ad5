#include <png.h>
#include <stb/stb_image.h>

#include <cstring>
#include <memory>
#include <stdexcept>

#include "engine/assets/AssetLoaders.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"
#include "engine/text/Json.h"

// Picture files as textures and as sprites. What a picture cannot say itself stands in a JSON file next to it
// with the fields of both: "panel.png.json" may hold {"wrap": 1, "border": {"left": 8, "right": 8}}.
namespace engine {

namespace {

void ReadSettings(const AssetFile& file, Asset& asset) {
    const std::string settings = std::string(file.name) + ".json";
    if (!file.source.Contains(settings)) return;
    try {
        Json::Read(file.source.Read(settings), asset.GetType(), &asset);
    } catch (const std::exception& error) {
        DestroyNow(&asset);
        throw std::runtime_error(settings + ": " + error.what());
    }
}

// Windows wait for their pictures, and libpng is much quicker than stb: it writes straight into the texture.
Ref<Texture> DecodePng(const AssetFile& file) {
    png_image image{.version = PNG_IMAGE_VERSION};
    const std::unique_ptr<png_image, void (*)(png_image*)> release(&image, &png_image_free);
    if (png_image_begin_read_from_memory(&image, file.bytes.data(), file.bytes.size())) {
        image.format = PNG_FORMAT_RGBA;
        const auto width = static_cast<int32_t>(image.width);
        const Ref<Texture> texture = Texture::Create(width, static_cast<int32_t>(image.height));
        // The negative stride puts the lowest row first.
        if (png_image_finish_read(&image, nullptr, texture->GetPixels().data(), -4 * width, nullptr))
            return texture;
        DestroyNow(texture);
    }
    throw std::runtime_error(std::string("no picture: ") + image.message);
}

Ref<Texture> DecodeJpg(const AssetFile& file) {
    int width = 0, height = 0, channels = 0;
    const std::unique_ptr<stbi_uc, void (*)(void*)> bytes(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.bytes.data()),
                              static_cast<int>(file.bytes.size()), &width, &height, &channels, 4),
        &stbi_image_free);
    if (!bytes) throw std::runtime_error(std::string("no picture: ") + stbi_failure_reason());

    // Picture files begin with the top row, textures with the lowest.
    const Ref<Texture> texture = Texture::Create(width, height);
    const size_t rowBytes = static_cast<size_t>(width) * 4;
    for (int y = 0; y < height; ++y)
        std::memcpy(&texture->GetPixels()[static_cast<size_t>(height - 1 - y) * static_cast<size_t>(width)],
                    bytes.get() + static_cast<size_t>(y) * rowBytes, rowBytes);
    return texture;
}

template <auto Decode> Asset* LoadTexture(const AssetFile& file) {
    const Ref<Texture> texture = Decode(file);
    ReadSettings(file, *texture);
    return texture.Get();
}

Asset* LoadSprite(const AssetFile& file) {
    const Ref<Texture> texture = file.source.Load<Texture>(file.name);
    if (!texture) throw std::runtime_error("its texture cannot be loaded");
    const Ref<Sprite> sprite = Sprite::Create(texture);
    ReadSettings(file, *sprite);
    return sprite.Get();
}

const AssetLoaders::Registration<Texture> pngTexture{".png", &LoadTexture<DecodePng>};
const AssetLoaders::Registration<Texture> jpgTexture{".jpg", &LoadTexture<DecodeJpg>};
const AssetLoaders::Registration<Sprite> pngSprite{".png", &LoadSprite};
const AssetLoaders::Registration<Sprite> jpgSprite{".jpg", &LoadSprite};

}  // namespace

}  // namespace engine
