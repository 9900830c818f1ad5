#include <gtest/gtest.h>

#include <csignal>
#include <random>
#include <sys/ptrace.h>
#include <sys/wait.h>
#include <unistd.h>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Control.h"
#include "core/storage/Account.h"
#include "core/storage/Battle.h"
#include "core/storage/GameOption.h"
#include "core/storage/Manager.h"
#include "core/storage/Push.h"
#include "engine/Testing.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"
#include "engine/space/Quality.h"
#include "engine/space/Shader.h"
#include "net/account/PlayerData.h"

using namespace DataStorage;

namespace {

std::string Bytes(const std::vector<int32_t>& integers, const std::string& tail = {}) {
    return std::string(reinterpret_cast<const char*>(integers.data()), integers.size() * 4) + tail;
}

std::string SaveFile() { return Files::Read("save.bin").value_or("none"); }

// The record as a new run of the game reads it.
Shared<PlayerData> ReadSaveFile(const std::string& bytes) {
    Testing::Reset();
    Files::Write("save.bin", bytes);
    return PlayerData::instance();
}

// Does the work in a process of its own that is killed at its n-th entry to or return from the system. False
// when it came to its end before, or when no process can be watched here.
template <class Work> bool IsKilledAt(int n, const Work& work) {
    const pid_t child = fork();
    if (child == 0) {
        if (ptrace(PTRACE_TRACEME, 0, nullptr, nullptr) != 0) _exit(1);
        raise(SIGSTOP);
        work();
        _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    for (int i = 0; i < n && !WIFEXITED(status); ++i) {
        ptrace(PTRACE_SYSCALL, child, nullptr, nullptr);
        waitpid(child, &status, 0);
    }
    if (WIFEXITED(status)) return false;
    kill(child, SIGKILL);
    waitpid(child, &status, 0);
    return true;
}

struct StorageTest : ::testing::Test {
    StorageTest() { Log::SetOutput(false); }
    ~StorageTest() override { Log::SetOutput(true); }

    TestWorld world;
};

}  // namespace

TEST_F(StorageTest, TheSaveFileKeepsWhatWasSeen) {
    const Shared<PlayerData> data = PlayerData::instance();
    EXPECT_EQ(SaveFile(), Bytes({1, 0}));
    data->AddSeenCine(500);
    data->AddSeenCine(500);
    EXPECT_EQ(SaveFile(), Bytes({1, 1, 500}));

    Shared<PlayerData> older = ReadSaveFile(Bytes({2, 2, 7, 9, 2, 3, 4}));
    EXPECT_TRUE(older->IsInSeenCine(9));
    EXPECT_TRUE(older->IsInGuideMsg(4));
    older->AddSeenCine(11);
    EXPECT_EQ(SaveFile(), Bytes({1, 3, 7, 9, 11, 3, 4}));  // nobody reads the tail

    older = ReadSaveFile(Bytes({3, 1, 7, 1}, "\3Zo\xEB" + Bytes({1, 5})));
    EXPECT_FALSE(older->IsInSeenCine(5));
    older->SetAccount("Zo\xEB");
    EXPECT_TRUE(older->IsInSeenCine(5));
    EXPECT_TRUE(ReadSaveFile(Bytes({4, 1, 7, 99}))->IsInSeenCine(7));
}

TEST_F(StorageTest, ADamagedSaveFileStopsNothing) {
    const std::string files[] = {"",
                                 "\1",
                                 Bytes({1}),
                                 Bytes({1, 2'000'000'000, 7}),
                                 Bytes({2, 1, 7, -1}),
                                 Bytes({3, 1, 7, 2'000'000'000}, "\xFF\xFF\xFF\xFF\xFF"),
                                 Bytes({3, 0, 9, 500})};
    for (const std::string& bytes : files) ReadSaveFile(bytes)->AddSeenCine(8);
    EXPECT_TRUE(ReadSaveFile(Bytes({1, 5, 7, 9}))->IsInSeenCine(9));  // what can be read counts
    std::mt19937 random(3);
    for (int i = 0; i < 50; ++i) {
        std::string bytes = Bytes({3, 2, 7, 9, 2}, "\3abc" + Bytes({1, 5}) + "\1d" + Bytes({2, 5, 6}));
        for (int j = 0; j < 3; ++j) bytes[random() % bytes.size()] = static_cast<char>(random());
        bytes.resize(random() % (bytes.size() + 1));
        const Shared<PlayerData> data = ReadSaveFile(bytes);
        data->SetAccount("abc");
        data->AddSeenCine(1000);
        data->Read();
        EXPECT_TRUE(data->IsInSeenCine(1000));
    }
}

TEST_F(StorageTest, ACrashAtAnyPointOfASaveLosesNothing) {
    const Shared<PlayerData> data = ReadSaveFile(Bytes({2, 1, 1, 6, 1, 2, 3, 4, 5, 6}));
    int32_t known = 1;
    int steps = 0;
    while (IsKilledAt(steps, [&] { data->AddSeenCine(known + 1); })) {
        ++steps;
        data->Read();
        for (int32_t id = 1; id <= known; ++id) ASSERT_TRUE(data->IsInSeenCine(id)) << "killed at " << steps;
        if (data->IsInSeenCine(known + 1)) ++known;
    }
    if (steps == 0) GTEST_SKIP() << "no process can be watched here, as under an emulator";
    EXPECT_GT(steps, 10);
    data->Read();
    EXPECT_TRUE(data->IsInSeenCine(known + 1));
}

TEST_F(StorageTest, AFullDiskKeepsTheSaveFileWaiting) {
    const Shared<PlayerData> data = PlayerData::instance();
    Files::MakeFolder("save.bin.new/x");
    data->AddSeenCine(500);
    EXPECT_EQ(SaveFile(), Bytes({1, 0}));
    Files::Delete("save.bin.new/x");
    Files::Delete("save.bin.new");
    Testing::RunSeconds(1.1f);
    EXPECT_EQ(SaveFile(), Bytes({1, 1, 500}));
}

TEST_F(StorageTest, ANewInstallationHasItsSettings) {
    Manager::Init();
    const std::pair<const char*, int32_t> written[] = {{"quality_setting", 2},
                                                       {"option_posteffect_bloom", 1},
                                                       {"option_posteffect_chromaticaberration", 1},
                                                       {"shadow_quality_monster", 1},
                                                       {"option_halvo_quality", 4},
                                                       {"ChatBlockCount", 1},
                                                       {"battle_auto", 0}};
    for (const auto& [key, value] : written) EXPECT_EQ(Preferences::GetInt(key, -7), value) << key;
    EXPECT_FALSE(Preferences::Has("option_sleepTimeout"));
    EXPECT_EQ(Quality::GetLevel(), 4);
    EXPECT_EQ(Shader::GetMaximumLevelOfDetail(), 600);
    EXPECT_TRUE(Shader::IsKeywordEnabled("LOW_SPEC_MODE_OFF"));
    EXPECT_TRUE(Files::Exists("save.bin"));
    EXPECT_FALSE(*Push::isAllPushAlram);

    Manager::Reset();
    EXPECT_EQ(Preferences::GetInt("battle_auto"), 3);
    EXPECT_EQ(Preferences::GetInt("battle_team_Tower", -7), 0);
    EXPECT_FALSE(Preferences::Has("leader_skill_id_guild_siege_front"));
    Manager::Init();
    EXPECT_EQ(BattleDataMgr::Instance()->control->curAutoBattleType, AutoBattleType::Auto);
}

TEST_F(StorageTest, TheLowQualityIsForSlowDevices) {
    for (const auto& [frames, seconds, quality, isOver] :
         {std::tuple{95, 5.0f, 0, true}, {101, 5.0f, 2, true}, {10, 3.9f, 2, false}}) {
        GameOption::SaveQualitySetting(2);
        GameOption::SaveUseAutoOption(true);
        GameOption::StartCountForAutoOption();
        Testing::RunFrames(frames, seconds / static_cast<float>(frames));
        GameOption::CheckAutoOption();
        EXPECT_EQ(GameOption::LoadQualitySetting(), quality);
        EXPECT_EQ(GameOption::LoadUseAutoOption(), !isOver);
    }
    EXPECT_TRUE(Quality::GetShadows() == ShadowMode::HardAndSoft);
    GameOption::SavePlayerRealtimeShadow(false);
    EXPECT_TRUE(Quality::GetShadows() == ShadowMode::HardAndSoft);
    GameOption::SaveMonsterRealtimeShadow(false);
    EXPECT_TRUE(Quality::GetShadows() == ShadowMode::None);
}

TEST_F(StorageTest, WhatOpensAnAccountIsNoOrdinarySetting) {
    Account::SaveID("a token from elsewhere");
    Account::SaveLoginType(LoginType::Facebook);
    Preferences::Save();
    EXPECT_EQ(Account::LoadID(), "a token from elsewhere");
    EXPECT_EQ(Account::GetLoginType(), LoginType::Facebook);
    EXPECT_EQ(Preferences::GetText("user_id"), "");
    Preferences::SetText("login_type", "guest");
    EXPECT_EQ(Account::GetLoginType(), LoginType::None);
}

TEST_F(StorageTest, QuietHoursAreTimesOfDay) {
    constexpr Push::TimeSpan minute = 60 * Push::ticksPerSecond;
    Push::SaveStartTimeAlarm(23 * Push::ticksPerHour + 30 * minute);
    EXPECT_EQ(Preferences::GetText("option_push_alram_night_start_time"), "23:30:00");
    for (const auto& [text, span] : {std::pair<const char*, Push::TimeSpan>{"23:30:00", 1410 * minute},
                                     {"1.02:00:00.5000000", 1560 * minute + Push::ticksPerSecond / 2},
                                     {"-00:01:00", -minute}}) {
        Preferences::SetText("option_push_alram_night_start_time", text);
        EXPECT_EQ(Push::LoadStartTimeSpan(), span);
    }
    for (const char* nonsense : {"", "noon", "25:00:00", "1:2", "1:2:3:4"}) {
        Preferences::SetText("option_push_alram_night_start_time", nonsense);
        EXPECT_EQ(Push::LoadStartTimeSpan(), -minute);  // as it was
    }
    EXPECT_EQ(Push::LoadEndTimeSpan(), 7 * Push::ticksPerHour);
    EXPECT_EQ(Push::ConvertStringTimer("7:5:0"), 425 * minute);
    EXPECT_EQ(Push::ConvertStringTimer("7:5"), 0);
}
