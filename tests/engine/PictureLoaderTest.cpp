#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include <stb/stb_image_write.h>


#include "engine/Resources.h"
#include "engine/Testing.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"

using namespace engine;

namespace {

struct PictureLoaderTest : ::testing::Test {
    PictureLoaderTest() {
        std::filesystem::create_directories(folder);
        // The top row is red and green, the lower one blue and half transparent.
        const uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 9, 9, 9, 128};
        stbi_write_png((folder / "panel.png").c_str(), 2, 2, 4, pixels, 8);
        std::ofstream(folder / "panel.png.json")
            << R"({"wrap": 1, "border": {"left": 1}, "pixelsPerUnit": 50})";
        std::ofstream(folder / "damaged.png") << "no picture";
        Resources::SetRoot(folder.string());
    }
    ~PictureLoaderTest() override {
        Resources::Source().UnloadAll();
        std::filesystem::remove_all(folder);
    }

    TestWorld world;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("pictures-" + std::to_string(::getpid()));
};

}  // namespace

TEST_F(PictureLoaderTest, APictureIsATextureAndASpriteWithItsSettings) {
    const Ref<Sprite> sprite = Resources::Load<Sprite>("panel");
    ASSERT_TRUE(sprite);
    EXPECT_EQ(sprite->rect, (Rect{0, 0, 2, 2}));
    EXPECT_EQ(sprite->border.left, 1);
    EXPECT_EQ(sprite->pixelsPerUnit, 50);

    const Ref<Texture> texture = Resources::Load<Texture>("panel");
    EXPECT_EQ(sprite->texture, texture);
    EXPECT_EQ(texture->wrap, TextureWrap::Repeat);
    EXPECT_EQ(texture->GetPixel(0, 1), Color32(255, 0, 0));
    EXPECT_EQ(texture->GetPixel(0, 0), Color32(0, 0, 255));
    EXPECT_EQ(texture->GetPixel(1, 0), Color32(9, 9, 9, 128));
}

TEST_F(PictureLoaderTest, ADamagedPictureIsMissing) { EXPECT_FALSE(Resources::Load<Sprite>("damaged")); }
