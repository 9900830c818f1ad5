#include <filesystem>

#include <gtest/gtest.h>

#include "PackedContent.h"
#include "core/Game.h"
#include "core/loading/LoadTaskMgr.h"
#include "engine/Testing.h"
#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/world/Scene.h"

namespace fs = std::filesystem;

namespace {

// The files beside a scene, which become one bundle with it.
class Folder : public AssetSource {
public:
    explicit Folder(fs::path path) : path(std::move(path)) {}
    ~Folder() override { UnloadAll(); }

    std::vector<std::string> GetNames() const override {
        std::vector<std::string> names;
        for (const fs::directory_entry& entry : fs::directory_iterator(path))
            if (entry.is_regular_file()) names.push_back(entry.path().filename());
        return names;
    }
    bool Contains(std::string_view name) const override { return fs::is_regular_file(Find(name)); }
    std::string Read(std::string_view name) const override { return Files::ReadAnywhere(Find(name)).value(); }

private:
    // Maps refer to objects inside the pieces that they share.
    fs::path Find(std::string_view name) const {
        return fs::exists(path / name) ? path / name : path.parent_path() / "pieces" / name;
    }

    const fs::path path;
};

// An asset may lie in another bundle; the packer looks after those.
bool IsAboutAnAsset(const std::string& text) {
    constexpr std::string_view missing = "there is no ";
    const size_t begin = text.find(missing);
    if (begin == std::string::npos) return false;
    const std::string name = text.substr(begin + missing.size());
    const TypeInfo* const type = FindType(name.substr(0, name.find(' ')));
    return name.starts_with("template") || (type != nullptr && type->IsA(Asset::StaticType()));
}

}  // namespace

// Every scene and object of the sample world names only classes, fields, operations and objects that there
// are.
TEST(ContentTest, ScenesFitTheirClasses) {
    const TestWorld world;
    Resources::SetRoot("content/resources");
    LogRecorder log;
    int files = 0;
    for (const char* folder : {"content/resources", "content/bundles"})
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            const fs::path& file = entry.path();
            if (file.extension() != ".scene" && file.extension() != ".object") continue;
            Folder beside(file.parent_path());
            SceneBuilder builder(file, &beside);
            for (const Ref<SceneObject>& root :
                 builder.Build(Files::ReadAnywhere(file).value(), Scenes::Shelf()))
                DestroyNow(root);
            ++files;
        }
    EXPECT_GT(files, 0);
    for (const LogRecorder::Line& line : log.lines)
        if (!IsAboutAnAsset(line.text)) ADD_FAILURE() << line.text;
}

TEST(ContentTest, ALoadingPageThatCannotOpenHoldsNothingUp) {
    const TestWorld world;
    const PackedContent packed(
        {{"bundles/LoadPage/LoadPage_Normal.object", "Page [fill] Canvas LoadPage_Normal"}}, {});
    packed.Use();
    struct Nothing : LoadTask {
        Nothing() : LoadTask(LoadTaskType::Custom) {}
        Routine OnProcess() override { co_return OnTaskDone(); }
        void Destory() override {}
    };
    const Ref<LoadTaskMgr> tasks = LoadTaskMgr::Instance();
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(tasks->BeginPush());
        tasks->PushTask(MakeShared<Nothing>());
        tasks->EndPush(LoadPageType::LoadPage_Normal);
        Testing::RunSeconds(2);
        EXPECT_FALSE(tasks->IsLoading);
    }
}
