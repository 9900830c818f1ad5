#include <algorithm>
#include <csignal>
#include <filesystem>

#include <sys/resource.h>

#include "PatchWorld.h"
#include "assets/bundles/AssetBundleMgr.h"
#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/WWWDownloadMgr.h"
#include "assets/patch/WWWDownloader.h"
#include "core/managers/SingletonComponent.h"
#include "core/managers/SingletonData.h"
#include "core/util/Crypt.h"
#include "engine/assets/DataAsset.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Http.h"
#include "engine/text/Json.h"
#include "pack/Packer.h"
#include "pack/PatchListWriter.h"

namespace fs = std::filesystem;
using Trouble = ContentServer::Trouble;

namespace {

const std::string big(300'000, 'x');

class PatchTest : public PatchWorld {
protected:
    PatchTest() { Pack({{"bundles/Localize/en.txt", "hello"}, {"bundles/ModelETC/stone.txt", big}}); }

    // Listens like the start of the game, and answers every question.
    void Listen() {
        const Ref<WWWDownloadMgr> manager = WWWDownloadMgr::Instance();
        manager->notifyDownloadErrorRetry.Add(
            Bind(manager, [this](WWWDownloadMgr::Answer answer, FailDownload kind, std::string text) {
                failures.push_back(kind);
                texts.push_back(text);
                if (isAnswering) answer(false);
            }));
        manager->notifyDownloadErrorGameRestart.Add(
            Bind(manager, [this](std::string text) { texts.push_back(text); }));
    }

    int CountRequests(const std::string& ending) const {
        const std::vector<std::string> all = server->Requests();
        return static_cast<int>(std::count_if(
            all.begin(), all.end(), [&](const std::string& path) { return path.ends_with(ending); }));
    }

    void ExpectComplete() {
        EXPECT_NE(CachedFile("localize"), "");
        EXPECT_NE(CachedFile("modeletc"), "");
    }

    bool isAnswering = true;
    std::vector<FailDownload> failures;
    std::vector<std::string> texts;
};

TEST_F(PatchTest, AStartDownloadsWhatIsMissingAndTheNextOneNothing) {
    std::vector<std::pair<int32_t, int32_t>> totals;
    WWWDownloadMgr::notifyTotalProgress.Add(
        Bind(WWWDownloadMgr::Instance(), [&](int32_t current, int32_t total) {
            totals.push_back({current, total});
        }));
    BeginStart();
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    ExpectComplete();
    const int32_t size =
        AssetBundlePatch::GetBundleSize("localize") + AssetBundlePatch::GetBundleSize("modeletc");
    EXPECT_EQ(totals.front(), std::pair(0, size));
    EXPECT_EQ(totals[totals.size() - 2], std::pair(size, size));
    EXPECT_EQ(totals.back(), std::pair(2, 2));

    ASSERT_TRUE(StartAgain());
    EXPECT_EQ(CountRequests(".pak"), 2);

    // Another version of one bundle: only that one comes, and the old one goes.
    const std::string old = fs::path(CachedFile("localize")).parent_path().filename();
    Pack({{"bundles/Localize/en.txt", "hello again"}, {"bundles/ModelETC/stone.txt", big}});
    BeginStart();  // broken off as soon as it knows
    ASSERT_TRUE(
        RunUntil([&] { return !IsStarted() && AssetBundlePatch::GetHashFolderName("localize") != old; }));
    ASSERT_TRUE(StartAgain());
    ExpectComplete();
    EXPECT_EQ(CountRequests(".pak"), 3);
    EXPECT_FALSE(Files::FolderExists(Files::DataFolder() + "/" + old));
}

TEST_F(PatchTest, ASizeOrChecksumThatIsNoNumberIsNotComparedAndWithoutASizeABundleComesEachTime) {
    server->Replace("patch_list_v1.txt", Crypt::EncodeBase64(WriteBinaryNodes(JsonNode::Parse(R"({"total": [
        {"bundleName": "a", "hash": "ab", "size": "big", "crc": )" + std::to_string(Crc32("one")) +
                                                                                              R"(},
        {"bundleName": "b", "hash": "cd", "size": 3, "crc": "none"}]})"))));
    server->Replace("a.pak", "one");
    server->Replace("b.pak", "two");
    ASSERT_TRUE(StartAgain());
    ASSERT_TRUE(StartAgain());
    EXPECT_EQ(std::pair(CountRequests("a.pak"), CountRequests("b.pak")), std::pair(2, 1));
}

TEST_F(PatchTest, BundlesThatShipWithTheGameAreNotDownloaded) {
    Device::Get().arguments.push_back("--streamingAssets=" + folder + "/out/server/" + Packer::releaseFolder);
    BeginStart();
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    EXPECT_EQ(CountRequests(".pak"), 0);
    const Ref<DataAsset> text =
        AssetBundleMgr::Instance()->LoadAsset<DataAsset>(AssetBundleType::Localize, "en", {"txt"});
    EXPECT_EQ(text->bytes, "hello");
}

TEST_F(PatchTest, TroubleIsToldAndTheStartGoesOnAfterTheAnswer) {
    const struct {
        Trouble trouble;
        const char* file;
        FailDownload kind;
        const char* text;
    } cases[] = {
        {Trouble::BreaksOff, "modeletc.pak", FailDownload::WWWError, "modeletc_(serve)_WWWError"},
        {Trouble::WrongBytes, "modeletc.pak", FailDownload::CRC, "modeletc_(serve)_CRC"},
        {Trouble::Missing, "modeletc.pak", FailDownload::NotFound, "modeletc_(serve)_NotFound"},
        {Trouble::IsEmpty, "modeletc.pak", FailDownload::CRC, "modeletc_(serve)_CRC"},
        {Trouble::IsEmpty, "config.json", FailDownload::TimeOut, "config.json_(serve)_TimeOut"},
        {Trouble::BreaksOff, "config.json", FailDownload::WWWError, "config.json_(serve)_WWWError"},
        {Trouble::Missing, "patch_list_v1.txt", FailDownload::NotFound, "patch_list_v1.txt_(serve)_NotFound"},
    };
    for (const auto& [trouble, file, kind, text] : cases) {
        SCOPED_TRACE(text);
        BeginProgram();
        failures.clear();
        texts.clear();
        Listen();
        server->Order(trouble, file, 4);  // more often than a file was once asked for
        BeginStart();
        ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
        EXPECT_EQ(failures, std::vector(4, kind));
        EXPECT_EQ(texts, std::vector(4, std::string(text)));
        ExpectComplete();
    }
}

// The player leaves in the middle of the trouble.
TEST_F(PatchTest, ANewStartCompletesWhatTroubleLeftBehind) {
    isAnswering = false;
    for (const Trouble trouble :
         {Trouble::BreaksOff, Trouble::WrongBytes, Trouble::Missing, Trouble::Stalls}) {
        SCOPED_TRACE(static_cast<int>(trouble));
        BeginProgram();
        failures.clear();
        Listen();
        server->Order(trouble, "modeletc.pak");
        BeginStart();
        const auto isHalfway = [&] {
            IsStarted();
            return WWWDownloadMgr::Instance()->totalBundleDownloadSize > 100'000 || !failures.empty();
        };
        ASSERT_TRUE(RunUntil(isHalfway));
        ASSERT_TRUE(RunUntil([&] { return !failures.empty(); }, trouble == Trouble::Stalls ? 0.1f : 0.001f));
        EXPECT_EQ(failures.size(), 1u);
        EXPECT_EQ(CachedFile("modeletc"), "");
        ASSERT_TRUE(StartAgain());
        ExpectComplete();
    }
}

// The same program goes on, with managers of its own for the new start.
TEST_F(PatchTest, ARestartOfTheGameEndsItsDownloadsAndTakesThePatch) {
    const auto restart = [] {
        SingletonData<>::ReleaseSingletons();
        SingletonComponent<>::ReleaseSingletons();
        Testing::RunFrames(2);
    };
    const auto readText = [] {
        return AssetBundleMgr::Instance()
            ->LoadAsset<DataAsset>(AssetBundleType::Localize, "en", {"txt"})
            ->bytes;
    };
    server->Order(Trouble::Stalls, "modeletc.pak");
    BeginStart();
    ASSERT_TRUE(RunUntil([&] {
        IsStarted();
        return WWWDownloadMgr::Instance()->totalBundleDownloadSize > 100'000;
    }));
    start = {};
    restart();
    EXPECT_FALSE(HttpExchange::IsAnyUnderWay());
    BeginStart();
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    ExpectComplete();
    EXPECT_EQ(readText(), "hello");

    Pack({{"bundles/Localize/en.txt", "hello again"}, {"bundles/ModelETC/stone.txt", big}});
    start = {};
    restart();
    BeginStart();
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    EXPECT_EQ(readText(), "hello again");
}

// What cannot be written to the disk is a failure, too.
TEST_F(PatchTest, AFullDiskIsToldAndTheStartGoesOnOnceThereIsRoom) {
    Listen();
    rlimit usual;
    getrlimit(RLIMIT_FSIZE, &usual);
    std::signal(SIGXFSZ, SIG_IGN);
    const rlimit full = {100'000, usual.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    BeginStart();
    EXPECT_TRUE(RunUntil([&] { return IsStarted() || !failures.empty(); }));
    setrlimit(RLIMIT_FSIZE, &usual);
    EXPECT_EQ(failures, std::vector{FailDownload::WWWError});
    EXPECT_EQ(CachedFile("modeletc"), "");
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    ExpectComplete();
}

TEST_F(PatchTest, AFolderThatCannotBeMadeIsAFailure) {
    ASSERT_TRUE(StartAgain());
    const fs::path folder = fs::path(CachedFile("modeletc")).parent_path();
    fs::remove_all(folder);
    Files::Write(folder.native(), "in the way");
    Listen();
    BeginStart();
    ASSERT_TRUE(RunUntil([&] { return IsStarted() || !failures.empty(); }));
    EXPECT_EQ(failures, std::vector{FailDownload::WWWError});
    fs::remove(folder);
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    ExpectComplete();
}

// The first request still runs when the player is asked, because the network seemed to be gone.
TEST_F(PatchTest, ARetryEndsTheRequestBefore) {
    isAnswering = false;
    Listen();
    server->Order(Trouble::Stalls, "modeletc.pak");
    BeginStart();
    ASSERT_TRUE(RunUntil([&] {
        IsStarted();
        return WWWDownloadMgr::Instance()->totalBundleDownloadSize > 100'000;
    }));
    ASSERT_TRUE(RunUntil([&] { return !failures.empty(); }, 0.1f));
    WWWDownloader::Instance()->OnMsgBox_Retry(true);
    ASSERT_TRUE(RunUntil([this] { return IsStarted(); }));
    ExpectComplete();
    EXPECT_EQ(WWWDownloadMgr::Instance()->totalBundleDownloadSize, *WWWDownloadMgr::downloadFileTotalSize);
    EXPECT_FALSE(HttpExchange::IsAnyUnderWay());
    EXPECT_EQ(Files::ListFiles(fs::path(CachedFile("modeletc")).parent_path().native()).size(), 1u);
}

}  // namespace
