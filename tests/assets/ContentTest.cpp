#include <filesystem>

#include <gtest/gtest.h>

#include "core/Game.h"
#include "engine/Testing.h"
#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Log.h"
#include "engine/scenefile/Template.h"
#include "engine/sound/AudioClip.h"
#include "engine/space/AnimationClip.h"
#include "engine/space/Mesh.h"
#include "engine/space/Sprite.h"
#include "support/GameData.h"

namespace {

const TypeInfo* TypeOfFile(const std::string& name) {
    const std::pair<const char*, const TypeInfo*> types[] = {
        {".object", &Template::StaticType()}, {".png", &Sprite::StaticType()},
        {".wav", &AudioClip::StaticType()},   {".ogg", &AudioClip::StaticType()},
        {".mesh", &Mesh::StaticType()},       {".anim", &AnimationClip::StaticType()},
    };
    for (const auto& [extension, type] : types)
        if (name.ends_with(extension)) return type;
    return nullptr;
}

// Whatever the sample world holds can be loaded, and names nothing that is not there.
TEST(Content, LoadsWithoutComplaint) {
    const TestWorld world;
    ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
    std::vector<Shared<Archive>> bundles;
    for (const auto& file : std::filesystem::recursive_directory_iterator(GameDataFolder() + "/server"))
        if (file.path().extension() == ".pak") bundles.push_back(Archive::Open(file.path()));
    EXPECT_GT(bundles.size(), 30u);

    const LogRecorder log;
    const auto loadAll = [](AssetSource& source) {
        for (const std::string& name : source.GetNames()) {
            const TypeInfo* const type = TypeOfFile(name);
            EXPECT_TRUE(type == nullptr || source.Load(name, *type)) << name;
        }
    };
    loadAll(Resources::Source());
    for (const Shared<Archive>& bundle : bundles) loadAll(*bundle);
    for (const LogRecorder::Line& line : log.lines) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
}

}  // namespace
