#pragma once

#include <cstdint>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/math/Color32.h"

namespace engine {

DESCRIBED_ENUM(TextureWrap, uint8_t, Clamp, Repeat)
// Of the four parts of a pixel. Half floats hold values beyond 0..1.
DESCRIBED_ENUM(TextureFormat, uint8_t, Bytes, HalfFloats)

// A picture in memory, or the target that a camera draws into.
class Texture final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Texture> Create(int32_t width, int32_t height, Color32 fill = Color32(255, 255, 255));
    // Cameras draw into it; it has no pixels that code could read.
    static Ref<Texture> CreateTarget(int32_t width, int32_t height,
                                     TextureFormat format = TextureFormat::Bytes);

    int32_t GetWidth() const { return width; }
    int32_t GetHeight() const { return height; }
    bool IsTarget() const { return isTarget; }
    TextureFormat GetFormat() const { return format; }

    // Row by row, the lowest first. Whoever writes to them calls MarkChanged afterwards.
    std::vector<Color32>& GetPixels() { return pixels; }
    const std::vector<Color32>& GetPixels() const { return pixels; }
    Color32 GetPixel(int32_t x, int32_t y) const;        // of the nearest one inside
    void SetPixel(int32_t x, int32_t y, Color32 color);  // outside: ignored
    // Grows with every change of the pixels, so that a copy elsewhere knows when it is out of date.
    uint32_t GetRevision() const { return revision; }
    void MarkChanged() { ++revision; }

    TextureWrap wrap = TextureWrap::Clamp;
    bool smooth = true;  // false: hard pixels when enlarged

private:
    int32_t width = 0;
    int32_t height = 0;
    bool isTarget = false;
    TextureFormat format = TextureFormat::Bytes;
    uint32_t revision = 0;
    std::vector<Color32> pixels;
};

}  // namespace engine
