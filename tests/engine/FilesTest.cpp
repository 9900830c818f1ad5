#include "engine/platform/Files.h"

#include <cstdlib>
#include <filesystem>
#include <sys/stat.h>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "engine/platform/Preferences.h"

using namespace engine;
namespace fs = std::filesystem;

struct FilesTest : ::testing::Test {
    TestWorld world;
};
using PreferencesTest = FilesTest;

TEST_F(FilesTest, AFileIsReplacedWholeOrNotAtAll) {
    EXPECT_EQ(Files::Read("a/save.bin"), std::nullopt);
    EXPECT_EQ(Files::Size("a/save.bin"), -1);
    EXPECT_TRUE(Files::Write("a/save.bin", std::string("one\0two", 7)));
    EXPECT_EQ(Files::Read(Files::Resolve("a/save.bin")), std::string("one\0two", 7));
    EXPECT_TRUE(Files::Write("a/save.bin", "3"));
    EXPECT_EQ(Files::Size("a/save.bin"), 1);

    fs::create_directories(Files::Resolve("a/blocked.new/x"));  // in the way of the new file
    Files::Write("a/blocked", "old");
    LogRecorder log;
    EXPECT_FALSE(Files::Write("a/blocked", "new"));
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    EXPECT_EQ(Files::ListFiles("a"), (std::vector<std::string>{"save.bin"}));
    EXPECT_EQ(Files::ListFolders(Files::DataFolder() + "/a"), (std::vector<std::string>{"blocked.new"}));
}

TEST_F(FilesTest, PathsOutsideTheDataFolderAreRefused) {
    Log::SetOutput(false);
    for (const std::string path : {"../x", "/etc/passwd", "a/../../x", "/", ".."}) {
        EXPECT_EQ(Files::Resolve(path), "") << path;
        EXPECT_FALSE(Files::Write(path, "x")) << path;
        EXPECT_FALSE(Files::Delete(path)) << path;
        EXPECT_EQ(Files::Read(path), std::nullopt) << path;
        EXPECT_FALSE(FileStream(path).IsOpen()) << path;
    }
    EXPECT_EQ(Files::Resolve(Files::DataFolder() + "x/y"), "");  // a folder beside it with a longer name
    EXPECT_EQ(Files::Resolve("a/../b/"), Files::Resolve("b"));
    EXPECT_FALSE(Files::Delete(""));
    Log::SetOutput(true);
}

TEST_F(FilesTest, AStreamWritesFromTheStartAndLeavesTheTail) {
    Files::Write("save.bin", "0123456789");
    FileStream stream("save.bin");
    EXPECT_TRUE(stream.Write("ab"));
    EXPECT_TRUE(stream.Write("cd"));
    EXPECT_TRUE(stream.Close());
    EXPECT_EQ(Files::Read("save.bin"), "abcd456789");
    EXPECT_FALSE(stream.Write("e"));
    EXPECT_FALSE(FileStream("no/such/folder").IsOpen());
}

TEST_F(PreferencesTest, ValuesOutliveTheProgramWithTheirTypes) {
    Preferences::SetInt("level", -7);
    Preferences::SetFloat("volume", 1);
    Preferences::SetText("name \"x\"\n", "\xED\x95\x9C\n\"");
    Preferences::SetText("gone", "x");
    Preferences::Delete("gone");
    EXPECT_TRUE(Preferences::Save());
    Preferences::SetInt("level", 8);  // never saved
    Preferences::Reload();

    EXPECT_EQ(Preferences::GetInt("level"), -7);
    EXPECT_EQ(Preferences::GetFloat("volume"), 1);
    EXPECT_EQ(Preferences::GetText("name \"x\"\n"), "\xED\x95\x9C\n\"");
    EXPECT_FALSE(Preferences::Has("gone"));
    // Absent, or of another type.
    EXPECT_EQ(Preferences::GetInt("absent", 3), 3);
    EXPECT_EQ(Preferences::GetInt("volume", 3), 3);
    EXPECT_EQ(Preferences::GetFloat("level", 0.5f), 0.5f);
    EXPECT_EQ(Preferences::GetText("level", "x"), "x");
}

TEST_F(PreferencesTest, ChangesReachTheDiskByThemselves) {
    Preferences::SetInt("level", 1);
    Testing::RunSeconds(0.5f);
    EXPECT_FALSE(Files::Exists("preferences.json"));
    Testing::RunSeconds(0.6f);
    EXPECT_EQ(Files::Read("preferences.json"), "{\n\"level\": 1\n}\n");
}

TEST_F(PreferencesTest, TheLastChangeIsSavedWhenTheProgramEnds) {
    Preferences::SetInt("level", 3);
    EXPECT_EXIT(std::exit(0), ::testing::ExitedWithCode(0), "");
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetInt("level"), 3);
}

TEST_F(PreferencesTest, DamageCostsOnlyWhatItHits) {
    const std::string whole = "{\n\"a\": 1,\n\"b\": \"two\",\n\"c\": 3.5\n}\n";
    const std::tuple<std::string, int, std::string, float> cases[] = {
        {whole.substr(0, 19), 1, "", 0},
        {"{\n\"a\": 1,\n\"b\": \"tw\\qo\",\n\"c\": 3.5\n}\n", 1, "", 3.5f},
        {"{\n\"a\" 1,\n\"b\": \"two\",\n\"c\": [3.5]\n}\n", 0, "two", 0},
        {std::string(100, '\0'), 0, "", 0},
        {"", 0, "", 0},
    };
    for (const auto& [text, a, b, c] : cases) {
        Files::Write("preferences.json", text);
        Preferences::Reload();
        LogRecorder log;
        EXPECT_EQ(Preferences::GetInt("a"), a);
        EXPECT_EQ(Preferences::GetText("b"), b);
        EXPECT_EQ(Preferences::GetFloat("c"), c);
        EXPECT_EQ(log.Count(LogLevel::Error), 1u);
        EXPECT_EQ(Files::Read("preferences.json.damaged"), text);
    }
}

TEST_F(PreferencesTest, NumbersThatAreTooLargeAreNamed) {
    Files::Write("preferences.json", "{\n\"a\": 4000000000,\n\"b\": 1e60\n}\n");
    Preferences::Reload();
    LogRecorder log;
    EXPECT_EQ(Preferences::GetInt("a", 7), 7);
    EXPECT_TRUE(log.Contains("4000000000 does not fit") && log.Contains("1e60 does not fit"));
}

TEST_F(PreferencesTest, AFullDiskDelaysSecretsAndNothingMore) {
    Files::MakeFolder("secrets.json.new/x");  // in the way of the new file
    LogRecorder log;
    Preferences::SetSecret("user_id", "token");
    EXPECT_FALSE(Preferences::Save());
    Files::Delete("secrets.json.new/x");
    Files::Delete("secrets.json.new");
    Testing::RunSeconds(1.1f);
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetSecret("user_id"), "token");
}

TEST_F(PreferencesTest, SecretsLieApartAndOnlyTheUserReadsThem) {
    Preferences::SetSecret("user_id", "token");
    Preferences::SetInt("level", 1);
    Preferences::Save();
    Preferences::Reload();
    EXPECT_EQ(Preferences::GetSecret("user_id"), "token");
    EXPECT_EQ(Preferences::GetText("user_id"), "");
    EXPECT_EQ(Files::Read("preferences.json")->find("token"), std::string::npos);
    struct stat status {};
    ASSERT_EQ(stat((Files::Resolve("secrets.json")).c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);

    // A copy that somebody has made and edited.
    Files::Write("secrets.json", "{\n\"user_id\": \"copied\"\r\n}\n\n", Files::Access::Everybody);
    Preferences::Reload();
    LogRecorder log;
    EXPECT_EQ(Preferences::GetSecret("user_id"), "copied");
    EXPECT_EQ(log.lines.size(), 0u);
    ASSERT_EQ(stat((Files::Resolve("secrets.json")).c_str(), &status), 0);
    EXPECT_EQ(status.st_mode & 0777, 0600u);
}
