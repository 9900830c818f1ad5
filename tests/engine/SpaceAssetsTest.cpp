#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include <stb/stb_image_write.h>

#include "engine/Testing.h"
#include "engine/assets/Resources.h"
#include "engine/space/AnimationClip.h"
#include "engine/space/Material.h"
#include "engine/space/Mesh.h"
#include "engine/space/Shader.h"
#include "engine/space/Sprite.h"
#include "engine/space/Texture.h"

using namespace engine;

namespace {

struct SpaceAssetsTest : ::testing::Test {
    SpaceAssetsTest() {
        std::filesystem::create_directories(folder);
        // The top row is red and green, the lower one blue and half transparent.
        const uint8_t pixels[] = {255, 0, 0, 255, 0, 255, 0, 255, 0, 0, 255, 255, 9, 9, 9, 128};
        stbi_write_png((folder / "panel.png").c_str(), 2, 2, 4, pixels, 8);
        Write("panel.png.json", R"({"wrap": 1, "border": {"left": 1}, "pixelsPerUnit": 50})");
        Write("damaged.png", "no picture");
        Write("skin.shader", "properties = [_Color _AshVal]");
        Write("skin.material", "shader = skin.shader\ncolors = [(_Color #ff0000)]\n"
                               "textures = [(_MainTex panel.png (0 0) (2 2))]\nkeywords = [_AMBIENT]\n");
        Write("hero.mesh", "parts = [(size=(1 2 1) color=#00ff00)\n"
                           "  (form=Ball position=(0 1.5 0) bone=head)]\n");
        Write("walk.anim", "length = 0.8\nloops = true\nevents = [(0.4 OnStep)]\n"
                           "tracks = [(path=head value=Angles keys=[(0 (0 0 0)) (0.8 (0 20 0))])]\n");
        Write("faulty.anim", "length = 2\nlenght = 3\n");
        Resources::SetRoot(folder.string());
    }
    ~SpaceAssetsTest() override {
        Resources::Source().UnloadAll();
        std::filesystem::remove_all(folder);
    }

    void Write(const char* name, const char* text) const { std::ofstream(folder / name) << text; }

    TestWorld world;
    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("space-assets-" + std::to_string(::getpid()));
};

}  // namespace

TEST_F(SpaceAssetsTest, APictureIsATextureAndASpriteWithItsSettings) {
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

TEST_F(SpaceAssetsTest, ADamagedPictureIsMissing) { EXPECT_FALSE(Resources::Load<Sprite>("damaged")); }

TEST_F(SpaceAssetsTest, MeshesMaterialsAndClipsAreReadAsPeopleWriteThem) {
    const Ref<Mesh> mesh = Resources::Load<Mesh>("hero");
    ASSERT_TRUE(mesh);
    EXPECT_EQ(mesh->GetBones(), (std::vector<std::string>{"", "head"}));
    EXPECT_EQ(mesh->GetBounds()[0].Size(), Vector3(1, 2, 1));
    EXPECT_EQ(mesh->GetVertices().front().color, Color32(0, 255, 0));

    const Ref<Material> material = Resources::Load<Material>("skin");
    ASSERT_TRUE(material);
    EXPECT_TRUE(material->HasProperty("_AshVal"));
    EXPECT_TRUE(material->IsKeywordEnabled("_AMBIENT"));
    EXPECT_EQ(material->GetColor(), Color::red);
    EXPECT_EQ(material->GetTexture(), Resources::Load<Texture>("panel"));
    EXPECT_EQ(material->GetTextureScale(), Vector2(2, 2));

    const Ref<AnimationClip> clip = Resources::Load<AnimationClip>("walk");
    ASSERT_TRUE(clip);
    EXPECT_EQ(clip->name, "walk");
    EXPECT_TRUE(clip->loops);
    EXPECT_EQ(clip->events.at(0).operation, "OnStep");
    EXPECT_EQ(clip->tracks.at(0).Evaluate(0.4f), Vector3(0, 10, 0));
    EXPECT_EQ(Resources::Load<AnimationClip>("faulty")->length, 2);  // the unknown field is only reported
}
