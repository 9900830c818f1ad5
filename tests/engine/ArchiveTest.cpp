#include "engine/assets/Archive.h"

#include <fstream>

#include <sys/resource.h>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/assets/AssetLoaders.h"
#include "engine/assets/DataAsset.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"

using namespace engine;

namespace {

// Refers to another asset: its file holds the reference.
class Badge final : public Asset {
    DESCRIBED_OBJECT
public:
    Ref<Asset> target;
};
DESCRIBE_OBJECT(Badge, Asset)

Asset* LoadBadge(const AssetFile& file) {
    if (file.bytes.empty()) throw std::runtime_error("a badge needs a target");
    Badge* const badge = new Badge();
    badge->target = FindAsset<Asset>(file.bytes, &file.source);
    return badge;
}
const AssetLoaders::Registration<Badge> badges{".badge", &LoadBadge};
const AssetLoaders::Registration<Badge> textBadges{".txt", &LoadBadge};

struct ArchiveTest : ::testing::Test {
    Shared<Archive> Pack(const std::string& name, const std::map<std::string, std::string>& files) {
        ArchiveWriter writer(name);
        for (const auto& [fileName, bytes] : files) writer.Add(fileName, bytes);
        EXPECT_TRUE(writer.Save(Files::Resolve(name)));
        return Archive::Open(Files::Resolve(name));
    }

    TestWorld world;
};

}  // namespace

TEST_F(ArchiveTest, ASoundFileStaysWhenThereAreTooManyOpenFiles) {
    const std::string path = Pack("map", {{"a.txt", "one"}})->GetPath();
    // Sanitizers need a file handle to check the first error of a kind.
    EXPECT_FALSE(Archive::Open(path + ".none", Archive::IfDamaged::Delete));
    rlimit usual{};
    getrlimit(RLIMIT_NOFILE, &usual);
    const rlimit none{0, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    EXPECT_FALSE(Archive::Open(path, Archive::IfDamaged::Delete));
    setrlimit(RLIMIT_NOFILE, &usual);
    EXPECT_TRUE(Archive::Open(path, Archive::IfDamaged::Delete));
}

TEST_F(ArchiveTest, GivesTheSameObjectUntilItCloses) {
    const Shared<Archive> archive =
        Pack("ui/icons", {{"a.txt", "one"}, {"deep/b.bytes", std::string("\0\1", 2)}, {"c.txt", ""}});
    ASSERT_TRUE(archive);
    EXPECT_EQ(archive->GetName(), "ui/icons");
    EXPECT_EQ(archive->GetNames(), (std::vector<std::string>{"a.txt", "c.txt", "deep/b.bytes"}));

    const Ref<DataAsset> a = archive->Load<DataAsset>("a.txt");
    EXPECT_EQ(a->bytes, "one");
    EXPECT_EQ(a->name, "a");
    EXPECT_EQ(archive->Load<DataAsset>("a.txt"), a);
    EXPECT_EQ(archive->Load<Asset>("a.txt"), a);
    EXPECT_NE(Ref<Asset>(archive->Load<Badge>("a.txt")), a);  // the same file as something else
    const Ref<DataAsset> b = archive->Load<DataAsset>("deep/b.bytes");
    EXPECT_EQ(b->bytes.size(), 2u);

    archive->Unload(a);
    EXPECT_FALSE(a);
    const Ref<DataAsset> again = archive->Load<DataAsset>("a.txt");
    EXPECT_TRUE(again && b);
    archive->Close();
    EXPECT_FALSE(again || b);
    LogRecorder log;
    EXPECT_FALSE(archive->Load<DataAsset>("a.txt"));
    EXPECT_TRUE(log.Contains("the archive is closed"));
}

TEST_F(ArchiveTest, ReportsBackgroundLoadsOnALaterFrame) {
    const Shared<Archive> archive = Pack("x", {{"a.txt", "one"}});
    const Shared<AssetLoad> load = archive->LoadInBackground<DataAsset>("a.txt");
    const Shared<AssetLoad> missing = archive->LoadInBackground<DataAsset>("b.txt");
    EXPECT_FALSE(load->isDone);
    Testing::RunFrame();
    EXPECT_TRUE(load->isDone && missing->isDone);
    EXPECT_EQ(load->Get<DataAsset>()->bytes, "one");
    EXPECT_FALSE(missing->asset);

    const Shared<AssetLoad> late = archive->LoadInBackground<DataAsset>("a.txt");
    archive->Close();
    Testing::RunFrame();
    EXPECT_TRUE(late->isDone);
    EXPECT_FALSE(late->asset);
}

TEST_F(ArchiveTest, ReferencesReachIntoOtherArchives) {
    const Shared<Archive> first = Pack("first", {{"own.badge", "common.txt"},
                                                 {"other.badge", "second:common.txt"},
                                                 {"common.txt", "1"},
                                                 {"far.badge", "only.txt"}});
    EXPECT_FALSE(first->Load<Badge>("other.badge")->target);  // not open yet
    first->UnloadAll();
    const Shared<Archive> second = Pack("second", {{"common.txt", "2"}, {"only.txt", "3"}});
    const auto targetOf = [&](const char* name) {
        return RefCast<DataAsset>(first->Load<Badge>(name)->target)->bytes;
    };
    EXPECT_EQ(targetOf("own.badge"), "1");
    EXPECT_EQ(targetOf("other.badge"), "2");
    EXPECT_EQ(targetOf("far.badge"), "3");

    const Shared<Archive> circle = Pack("circle", {{"a.badge", "b.badge"}, {"b.badge", "a.badge"}});
    LogRecorder log;
    EXPECT_TRUE(circle->Load<Badge>("a.badge"));
    EXPECT_TRUE(log.Contains("refers to itself"));
}

TEST_F(ArchiveTest, NoDamageDoesMoreThanFail) {
    ArchiveWriter writer("name");
    writer.Add("a.txt", "some bytes");
    writer.Add("b.txt", "more of them");
    const std::string whole = writer.Build();
    EXPECT_EQ(writer.Build(), whole);
    Log::SetOutput(false);
    const auto readAll = [&](const std::string& bytes) {
        std::ofstream(Files::Resolve("x"), std::ios::binary) << bytes;
        const Shared<Archive> archive = Archive::Open(Files::Resolve("x"));
        if (!archive) return 0;
        int good = 0;
        for (const std::string& name : archive->GetNames())
            if (const Ref<DataAsset> asset = archive->Load<DataAsset>(name)) {
                EXPECT_EQ(asset->bytes, name == "a.txt" ? "some bytes" : "more of them");
                ++good;
            }
        return good;
    };
    EXPECT_EQ(readAll(whole), 2);
    for (size_t i = 0; i < whole.size(); ++i) {
        EXPECT_EQ(readAll(whole.substr(0, i)), 0) << i;
        std::string changed = whole;
        changed[i] = static_cast<char>(changed[i] ^ 0x81);
        EXPECT_LT(readAll(changed), 2) << i;
    }
    Log::SetOutput(true);
    EXPECT_FALSE(Archive::Open(Files::Resolve("nothing")));
    EXPECT_FALSE(Archive::Open(Files::Resolve("")));
}

TEST_F(ArchiveTest, ScenesComeOutOfOpenArchives) {
    EXPECT_FALSE(Scenes::Load("scLobby"));
    const Shared<Archive> archive = Pack("lobby", {{"scenes/scLobby.scene", "Lobby"}});
    EXPECT_TRUE(Scenes::Load("scLobby"));
    Testing::RunFrame();
    EXPECT_TRUE(Scenes::FindObject("Lobby"));
    EXPECT_EQ(Scenes::ActiveSceneName(), "scLobby");
}

TEST_F(ArchiveTest, ResourcesComeFromAFolderOrAnArchive) {
    Files::Write("root/BGM/Title.txt", "title");
    Files::Write("root/scenes.txt", "first\r\nscLogin\r\n");
    Files::Write("root/scLogin.scene", "Login");
    Files::Write("secret.txt", "x");
    ArchiveWriter writer("resources");
    for (const char* name : {"BGM/Title.txt", "scenes.txt", "scLogin.scene"})
        writer.Add(name, *Files::Read("root/" + std::string(name)));
    writer.Save(Files::Resolve("packed"));

    EXPECT_FALSE(Resources::Load<DataAsset>("BGM/Title"));
    EXPECT_FALSE(Resources::SetRoot(Files::Resolve("nowhere")));
    for (const char* root : {"root", "packed"}) {
        ASSERT_TRUE(Resources::SetRoot(Files::Resolve(root)));
        const Ref<DataAsset> title = Resources::Load<DataAsset>("BGM/Title");
        EXPECT_EQ(title->bytes, "title");
        EXPECT_EQ(Resources::Load<DataAsset>("BGM/Title.txt"), title);
        EXPECT_FALSE(Resources::Load<DataAsset>("../secret.txt"));
        EXPECT_FALSE(Resources::Load<DataAsset>("BGM"));
        const Shared<AssetLoad> load = Resources::LoadInBackground<DataAsset>("BGM/Title");
        Testing::RunFrame();
        EXPECT_EQ(load->asset, title);
        Resources::Unload(title);
        EXPECT_FALSE(title);

        EXPECT_EQ(Scenes::Count(), 2);
        EXPECT_TRUE(Scenes::Load(1));
        Testing::RunFrame();
        EXPECT_TRUE(Scenes::FindObject("Login"));
    }
}
