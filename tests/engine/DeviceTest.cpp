#include "engine/platform/Device.h"

#include <sys/stat.h>

#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"

using namespace engine;

struct DeviceTest : ::testing::Test {
    TestWorld world;
};

TEST_F(DeviceTest, KnowsTheMachineUntilItIsPutOnAnother) {
    const Device::Properties& device = Device::Get();
    EXPECT_NE(device.model, "");
    EXPECT_GT(device.memoryMegabytes, 100);
    EXPECT_NE(device.arguments.at(0).find("engine_tests"), std::string::npos);

    const std::string id = Device::GetId();
    EXPECT_EQ(id.size(), 32u);
    Device::SetId("");  // forgets it
    EXPECT_EQ(Device::GetId(), id);

    Device::SetNetwork(false);
    EXPECT_FALSE(Device::HasNetwork());
}

// It opens a guest's account.
TEST_F(DeviceTest, TheIdentifierIsKeptWhateverHappensToItsFile) {
    const std::string old = "0123456789abcdef0123456789abcdef";
    for (const std::string& text : {old, old + "\n", "  " + old + "\r\n"}) {
        Files::Write("device.id", text);
        Device::SetId("");
        EXPECT_EQ(Device::GetId(), old);
        EXPECT_EQ(Files::Read("device.id"), text);
        struct stat status {};
        ASSERT_EQ(stat(Files::Resolve("device.id").c_str(), &status), 0);
        EXPECT_EQ(status.st_mode & 0777, 0600u);
    }

    // One that is damaged stays for whoever can mend it; and then the disk is full.
    Files::Write("device.id", "01234");
    Files::MakeFolder("device.id.new/x");
    Device::SetId("");
    const std::string id = Device::GetId();
    EXPECT_NE(id, old);
    EXPECT_EQ(Files::Read("device.id.damaged"), "01234");
    EXPECT_FALSE(Files::Exists("device.id"));
    Files::Delete("device.id.new/x");
    Files::Delete("device.id.new");
    Testing::RunSeconds(1.1f);
    EXPECT_EQ(Files::Read("device.id"), id);
}

TEST_F(DeviceTest, LanguageFollowsTheSystem) {
    const char* const before = std::getenv("LC_ALL");
    const std::string restored = before == nullptr ? "" : before;
    const std::pair<const char*, const char*> cases[] = {
        {"ko_KR.UTF-8", "Korean"},   {"en_US", "English"},   {"zh_TW.UTF-8", "ChineseTraditional"},
        {"zh", "ChineseSimplified"}, {"C.UTF-8", "English"}, {"xx_YY", "Unknown"},
        {"de@euro", "German"},
    };
    for (const auto& [locale, language] : cases) {
        setenv("LC_ALL", locale, 1);
        Testing::Reset();
        EXPECT_EQ(Device::Get().language, language);
    }
    setenv("LC_ALL", restored.c_str(), 1);
}

TEST_F(DeviceTest, TheBackKeyIsSeenForOneFrame) {
    Device::PressBack();
    EXPECT_FALSE(Device::IsBackPressed());
    Testing::RunFrame();
    EXPECT_TRUE(Device::IsBackPressed());
    Testing::RunFrame();
    EXPECT_FALSE(Device::IsBackPressed());
}

TEST_F(DeviceTest, OpensNothingButWebPages) {
    Log::SetOutput(false);
    for (const char* address :
         {"", "https://", "file:///etc/passwd", "javascript:alert(1)", "--help", "http://a b", "http"})
        EXPECT_FALSE(Device::OpenPage(address)) << address;
    Log::SetOutput(true);
    EXPECT_TRUE(Device::OpenPage("HTTPS://example.org/?a=$(id);b"));
    EXPECT_EQ(Device::OpenedPages(), (std::vector<std::string>{"HTTPS://example.org/?a=$(id);b"}));
}
