#include "GameRun.h"

#include <filesystem>

#include "core/loading/LoadTask_GameInitialize.h"
#include "core/managers/GameMgr.h"
#include "data/DataFiles.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "pack/Packer.h"
#include "support/GameData.h"
#include "support/SampleWorld.h"

namespace fs = std::filesystem;

// The way of every player, and then the same device day after day.
TEST_F(GameRun, ANewPlayerComesToTheLobbyAndBackAtEveryLaterStart) {
    PlayToLobby();
    Play("see text Brynhild\nsee text Scarlet\nsee text 50,000");
    EXPECT_GT(CountDownloads(), 40);

    const DataRef<GDS_Preset> row = GameDB::Instance()->FindPreset(1);
    for (int i = 0; i < 2; ++i) {
        GameMgr::TryRestart();
        Play("wait scene scLogo");
        EnterAgain();
        Play("see text Brynhild");
        EXPECT_EQ(GameDB::Instance()->FindPreset(1), row);  // or each restart would leave all tables behind
    }

    Start();
    const auto isInLobby = [] {
        EXPECT_TRUE(ScreenReader::FindObjects("Guest").empty());  // not even for a frame
        return !ScreenReader::FindObjects("LobbyUI").empty();
    };
    EXPECT_TRUE(pilot.RunUntil(isInLobby, 6));  // half of it with the logo
    EnterAgain();
    Play("see text Brynhild");
    EXPECT_EQ(CountDownloads(), 0);
}

TEST_F(GameRun, WhoseLoginTakesLongCanChooseAnotherAccount) {
    PlayToLobby();
    for (const auto kind : {GameHost::Trouble::Nothing, GameHost::Trouble::IsSilent})
        host->Order({.kind = kind});
    Start();  // first comes the check of the version
    ASSERT_TRUE(pilot.RunUntil([&] { return host->IsHolding(); }, 60));
    Play("run 1\nsee no text \"Other account\"\nrun 3");  // a tap meant for the lobby would sign him out
    Look("login");
    Play("tap \"Other account\"\nwait object Guest 60\nsee no object _BtnAccount");
}

// What `./play` shows where there is no display.
TEST_F(GameRun, TheTourLeadsANewPlayerThroughHisFirstMinutes) {
    rules.newAccounts = NewAccount::Fresh;
    std::istringstream tour(Files::ReadAnywhere("content/tour.txt").value());
    for (std::string line; std::getline(tour, line);)
        if (!line.starts_with("picture ")) Play(line);
    Play("see scene scLobby\nsee text \"Guide 2\"");
}

TEST_F(GameRun, APatchBringsWhatChangedAndNothingElse) {
    PlayToLobby();
    CountDownloads();

    const std::string sources = data + "/content";
    fs::copy("content", sources, fs::copy_options::recursive);
    const auto append = [&](const char* file, const char* text) {
        Files::WriteAnywhere(sources + file, Files::ReadAnywhere(sources + file).value() + text);
    };
    append("/bundles/Scenes/LobbyAlways/lobbyUI.scene",
           "    News [bottom 0 20 600 40] Text(text=\"The gates are open\")\n");
    append("/bundles/UI/UI_MsgBox/MessageBox.object", "  News off\n");
    append("/tables/LoadingTip.txt", "99\n");
    fs::copy(GameDataFolder(), data + "/packed", fs::copy_options::recursive);
    Packer(sources, data + "/packed").Run();
    Serve(data + "/packed");

    // The game was open all the while: it only begins anew.
    Device::Get().arguments.back() = "--cdnBaseUrl=" + content->Address() + "Bundle/Cinderhold/";
    GameMgr::TryRestart();
    Play("wait text \"must be downloaded\"\ntap OK");
    EnterAgain();
    Play("see text \"The gates are open\"");
    EXPECT_EQ(CountDownloads(), 3);
    EXPECT_TRUE(GameDB::Instance()->DB_LoadingTipMgr.Find(99));
}

TEST_F(GameRun, AGameServerThatIsDownIsToldAndWaitedFor) {
    StopGameServer();
    Play("wait text \"The connection failed\"\nrun 20");
    StartGameServer();
    Play("tap Confirm\nwait text \"must be downloaded\"");

    // Whoever does not want to wait starts again.
    StopGameServer();
    Start();
    Play("wait text \"The connection failed\"\nrun 1");
    content->Replace("config.json", "{}");
    Play("tap Cancel\nwait text \"could not be downloaded\"");
    StartGameServer();
    content->Replace("config.json", "");
    Play(R"(
        tap OK
        wait text "must be downloaded"
        see no text "could not be downloaded"
    )");
}

// What the first file of a start can say, and what the player then reads.
TEST_F(GameRun, TheConfigurationDecidesWhetherTheGameStarts) {
    for (const char* damaged : {"{ \"issue\": ", "{}", "{ \"issue\": \"InvaidData\" }"}) {
        SCOPED_TRACE(damaged);
        content->Replace("config.json", damaged);
        Start();
        Play("wait text \"could not be downloaded\"");
        content->Replace("config.json", "");
        Play("tap OK\nwait text \"must be downloaded\"");
    }
    content->Replace("config.json", "{ \"issue\": \"Maintenace\" }");
    Start();
    Play(R"(
        wait text "We are working on the game"
        back
        see text "We are working on the game"
    )");
    content->Replace("config.json", "{ \"issue\": \"GameVersion\" }");
    Start();
    Play("wait text \"There is a newer version\"");
}

TEST_F(GameRun, AManagerThatFailsStopsTheStart) {
    DataFiles::SetSource([](AssetBundleType, const std::string&) { return std::optional<std::string>(); });
    Play("wait text \"must be downloaded\"\ntap OK\nwait text GameDB");
    const SampleWorld mended;
    Play("tap OK\nwait object Guest");
}

TEST(StartTexts, ADownloadErrorTellsItsSource) {
    const auto postfix = &LoadTask_GameInitialize::GetPostfix;
    EXPECT_EQ(postfix(""), "");
    EXPECT_EQ(postfix("config.json_(serve)_x"), " (111)(1)");
    EXPECT_EQ(postfix("patch_list_v1.txt config.json"), " (111)(0)");
    EXPECT_EQ(postfix("patch_list_v1.txt"), " (222)(0)");
    EXPECT_EQ(postfix("icons_(serve)"), " (1)\nicons_(serve)");
    EXPECT_EQ(postfix("icons"), " (0)\nicons");
}
