#include <filesystem>

#include "BattleRun.h"
#include "assets/patch/AssetBundlePatch.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Device.h"
#include "engine/platform/Files.h"
#include "engine/platform/Preferences.h"

namespace fs = std::filesystem;

namespace {

// What can happen to the files that the game keeps on the device.
struct DamageTest : BattleRun {
    enum Damage { Table, Contents, Cut, Missing };

    void Harm(const std::string& bundle, Damage damage) {
        const std::string path = AssetBundlePatch::MakeHashBundlePath(data + "/", bundle);
        if (damage == Missing) {
            ASSERT_TRUE(fs::remove(path));
            return;
        }
        std::string bytes = Files::ReadAnywhere(path).value();
        constexpr size_t header = 16, lengthOfTable = 8;
        uint32_t table = 0;
        std::memcpy(&table, &bytes[lengthOfTable], sizeof table);
        if (damage == Table) bytes[header] ^= 1;
        if (damage == Contents) std::fill(bytes.begin() + header + table, bytes.end(), '\0');
        if (damage == Cut) bytes.pop_back();
        Files::WriteAnywhere(path, bytes);
    }
};

}  // namespace

TEST_F(DamageTest, TheNextStartMendsWhateverHappenedToADownload) {
    const auto ask = [] { GameMgr::RestartGameForce("the boxes are gone"); };
    const auto fight = [] {
        BattleDataMgr::Instance()->SetBattleHandle(GameDB::Instance()->FindBattleMap(1), 1);
        handle().TryStartBattle(false, false);
    };
    const char* const begins = "wait text \"must be downloaded\"\ntap OK";
    const std::string restarts = "wait text \"has to restart\"\nrun 1\ntap OK\nwait scene scLogo\n";
    const struct {
        const char* bundle;
        Damage damage;
        std::string meets;  // what the player does until all is well again
        void (*inLobby)() = nullptr;
    } cases[] = {
        {"gamebindata", Missing, begins},
        {"gamebindata", Cut, begins},
        {"gamebindata", Table, restarts + begins},
        {"gamebindata", Contents, restarts + begins},
        {"scenes/login", Contents, restarts + begins},
        {"scenes/lobbyalways", Table, restarts + begins},
        {"scenes/lobbyalways", Contents, restarts + begins},
        {"level/forest/forest_01", Contents, restarts + begins, fight},
        {"ui/ui_msgbox", Table, "wait text \"boxes are gone\"\n" + restarts + begins, ask},
    };
    Enter();
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.bundle) + " " + std::to_string(each.damage));
        CountDownloads();
        Harm(each.bundle, each.damage);
        Start();
        if (each.inLobby != nullptr) {
            EnterAgain();
            each.inLobby();
        }
        Play(each.meets);
        EnterAgain();
        EXPECT_EQ(CountDownloads(), 1);
        Errors();
    }
}

// The identifier is all that opens a guest's account.
TEST_F(DamageTest, AGuestKeepsHisAccount) {
    const std::string inTheWay[] = {data + "/device.id.new", data + "/secrets.json.new"};
    for (const std::string& path : inTheWay) fs::create_directories(path + "/x");  // like a disk that is full
    Enter();
    for (const std::string& path : inTheWay) fs::remove_all(path);
    Play("run 2");
    Start();
    EnterAgain();
    Play("see text Brynhild");

    // On a new device, with nothing but the file of an older version, which an editor has touched.
    const std::string id = Device::GetId();
    Preferences::Reload();
    for (const fs::directory_entry& entry : fs::directory_iterator(data)) fs::remove_all(entry);
    Files::WriteAnywhere(data + "/device.id", id + "\r\n");
    Start();
    SignInAsGuest();
    EnterAgain();
    Play("see text Brynhild");
    Errors();
}
