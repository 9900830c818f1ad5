#include <filesystem>

#include <stdlib.h>

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "assets/patch/AssetBundlePatch.h"
#include "engine/Testing.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Files.h"
#include "pack/Packer.h"

namespace fs = std::filesystem;

namespace {

class PackTest : public ::testing::Test {
protected:
    PackTest() {
        std::string name = fs::temp_directory_path() / "pack-XXXXXX";
        folder = mkdtemp(name.data());
        Write("config.json", R"({"bundle_version": 3})");
    }
    ~PackTest() override { fs::remove_all(folder); }

    void Write(const std::string& path, const std::string& text) {
        Files::WriteAnywhere(folder + "/content/" + path, text);
    }
    bool Pack(const std::string& out = "out") {
        return Packer(folder + "/content", folder + "/" + out).Run();
    }
    std::string PatchList(const std::string& out = "out") {
        return Files::ReadAnywhere(folder + "/" + out + "/server/" + Packer::releaseFolder +
                                   "patch_list_v3.txt")
            .value_or("missing");
    }

    TestWorld world;
    std::string folder;
};

TEST_F(PackTest, ABundleNamesAllThatItsReferencesLeadTo) {
    Write("resources/common/Frame.object", "Frame");
    Write("bundles/Scenes/Login/scLogin.scene", "Login\n  Door : Door\n  Frame : common/Frame\n");
    Write("bundles/ModelETC/Door.object", "Door MeshRenderer(mesh=\"effects:door.mesh\")");
    Write("bundles/Effects/door.mesh", "parts = [()]");
    Write("bundles/ModelETC/door.mesh.txt", "no mesh");
    Write("bundles/level/Forest/Glade.scene", "Glade MeshRenderer(mesh=tree.mesh)");
    Write("bundles/level/Forest/tree.mesh", "parts = [()]");
    ASSERT_TRUE(Pack());
    AssetBundlePatch::LoadPatchData(PatchList());
    EXPECT_THAT(
        AssetBundlePatch::allBundleList(),
        ::testing::ElementsAre("effects", "level/Forest", "level/Forest/Glade", "modeletc", "scenes/login"));
    EXPECT_THAT(AssetBundlePatch::GetAllDependency("scenes/login"),
                ::testing::ElementsAre("effects", "modeletc"));
    EXPECT_THAT(AssetBundlePatch::GetAllDependency("level/Forest/Glade"),
                ::testing::ElementsAre("level/Forest"));
    EXPECT_TRUE(Resources::SetRoot(folder + "/out/resources.pak"));
}

TEST_F(PackTest, OnlyWhatChangedIsPackedAgain) {
    Write("bundles/Effects/a.txt", "a");
    Write("bundles/Localize/b.txt", "b");
    ASSERT_TRUE(Pack());
    EXPECT_FALSE(Pack());
    const auto packs = [this] {
        std::map<std::string, fs::file_time_type> found;
        for (const auto& file : fs::recursive_directory_iterator(folder + "/out/server"))
            if (file.path().extension() == ".pak") found[file.path()] = file.last_write_time();
        return found;
    };
    const auto before = packs();
    Write("bundles/Effects/a.txt", "changed");
    ASSERT_TRUE(Pack());
    const auto after = packs();
    EXPECT_EQ(after.size(), 2u);
    size_t same = 0;
    for (const auto& pack : after)
        same += before.contains(pack.first) && before.at(pack.first) == pack.second;
    EXPECT_EQ(same, 1u);

    Pack("elsewhere");
    EXPECT_EQ(PatchList("elsewhere"), PatchList());
}

}  // namespace
