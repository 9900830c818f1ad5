#include "engine/render/Picture.h"

#include <filesystem>
#include <stdexcept>

#include <stb_image_write.h>

#include "engine/platform/Log.h"

namespace engine {

std::array<uint8_t, 4> Picture::At(int32_t x, int32_t y) const {
    if (x < 0 || y < 0 || x >= width || y >= height) throw std::out_of_range("outside of the picture");
    const uint8_t* at = &pixels[(static_cast<size_t>(y) * width + x) * 4];
    return {at[0], at[1], at[2], at[3]};
}

bool Picture::WritePng(const std::string& path) const {
    std::error_code error;
    const std::filesystem::path folder = std::filesystem::path(path).parent_path();
    if (!folder.empty()) std::filesystem::create_directories(folder, error);
    if (!IsEmpty() && stbi_write_png(path.c_str(), width, height, 4, pixels.data(), width * 4) != 0)
        return true;
    Log::Error("The picture " + path + " could not be written");
    return false;
}

}  // namespace engine
