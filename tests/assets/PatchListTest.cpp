#include "assets/bundles/BundleMgr.h"
#include "assets/bundles/BundlePath.h"
#include "assets/patch/AssetBundlePatch.h"
#include "assets/patch/GameConfigFile.h"
#include "core/util/Crypt.h"
#include "engine/Testing.h"
#include "engine/text/Json.h"
#include "net/ServerConfig.h"
#include "pack/PatchListWriter.h"

namespace {

class PatchListTest : public ::testing::Test {
protected:
    // Whether a list with that tree is valid. The tree is written as JSON.
    static bool Load(const std::string& json) {
        AssetBundlePatch::LoadPatchData(Crypt::EncodeBase64(WriteBinaryNodes(JsonNode::Parse(json))));
        return AssetBundlePatch::IsValid();
    }

    TestWorld world;
};

TEST_F(PatchListTest, TellsWhereEachBundleLies) {
    const PackedBundle first{
        "ui/icons/skill", "0123456789abcdef0123456789ABCDEF", 70'000, 4'294'967'295u, {"font"}};
    const PackedBundle second{"font", "ff", 5, 7, {}};
    AssetBundlePatch::LoadPatchData(WritePatchList({first, second}));
    ASSERT_TRUE(AssetBundlePatch::IsValid());
    EXPECT_EQ(AssetBundlePatch::allBundleList(), (std::vector<std::string>{"ui/icons/skill", "font"}));
    EXPECT_EQ(AssetBundlePatch::GetBundleCRC("ui/icons/skill"), 4'294'967'295u);
    EXPECT_EQ(AssetBundlePatch::GetBundleSize("ui/icons/skill"), 70'000);
    EXPECT_EQ(AssetBundlePatch::GetAllDependency("ui/icons/skill"), std::vector<std::string>{"font"});
    EXPECT_EQ(AssetBundlePatch::MakeHashBundlePath("base/", "font"), "base/ff-7/font.pak");
    EXPECT_EQ(AssetBundlePatch::MakeHashBundleURL("base/", "ui/icons/skill"),
              "base/0123456789abcdef0123456789ABCDEF-4294967295/skill");
    EXPECT_EQ(AssetBundlePatch::MakeHashBundlePath("base/", "unlisted"), "base//unlisted.pak");
    EXPECT_EQ(Bundle::Path::MakePackFileName("a/b.pak1/c"), "b.pak1.pak");
}

TEST_F(PatchListTest, TakesAllOrNothing) {
    const struct {
        const char* json;
        bool isValid;
    } cases[] = {
        {R"({"total": [{"bundleName": "a", "hash": "ab12", "size": 1, "crc": 1}]})", true},
        {R"({"total": []})", false},
        {R"({"header": []})", false},
        {R"({"total": [{"bundleName": "a", "hash": "ab", "size": 1, "crc": 1}, {"hash": "ab", "size": 1, "crc": 1}]})",
         false},
        {R"({"total": [{"bundleName": "a", "hash": "", "size": 1, "crc": 1}]})", false},
        {R"({"total": [{"bundleName": "a", "hash": "ab", "size": 1, "crc": 1}, {"bundleName": "a", "hash": "cd", "size": 1, "crc": 1}]})",
         false},
        {R"({"total": [{"bundleName": "a", "hash": "ab", "size": "big", "crc": 1}]})", true},
        {R"({"total": [{"bundleName": "a", "hash": "ab", "size": 1, "crc": -5}]})", true},
        {R"({"total": [{"bundleName": "a", "hash": "ab", "size": 1}]})", true},
        // The hash names a folder.
        {R"({"total": [{"bundleName": "a", "hash": "../../ab", "size": 1, "crc": 1}]})", false},
        {R"({"total": [{"bundleName": "a", "hash": "ab/cd", "size": 1, "crc": 1}]})", false},
        {R"({"total": [{"bundleName": "a", "hash": "0xab", "size": 1, "crc": 1}]})", false},
    };
    for (const auto& [json, isValid] : cases) EXPECT_EQ(Load(json), isValid) << json;
    AssetBundlePatch::LoadPatchData("no Base64!");
    EXPECT_FALSE(AssetBundlePatch::IsValid());
    AssetBundlePatch::LoadPatchData("");
    EXPECT_FALSE(AssetBundlePatch::IsValid());
}

TEST_F(PatchListTest, DamagedTreesAreRefusedWithoutHarm) {
    const std::string tree = WriteBinaryNodes(
        JsonNode::Parse(R"({"total": [{"bundleName": "a", "hash": "ab", "size": 1, "crc": 1}]})"));
    for (size_t length = 0; length < tree.size(); ++length)
        EXPECT_THROW(PatchList::ReadBinaryNodes(tree.substr(0, length)), std::runtime_error) << length;

    using namespace std::string_literals;
    const std::string damaged[] = {
        "\1\xff\xff\xff\x7f"s,  // two thousand million elements
        "\3\xff\xff\xff\xff\x0f"
        "abc"s,                                       // a text of four gigabytes
        "\3\xff\xff\xff\xff\xff\xff\xff\xff\xff\1"s,  // a length without end
        "\x08"s,
    };
    for (const std::string& bytes : damaged)
        EXPECT_THROW(PatchList::ReadBinaryNodes(bytes), std::runtime_error);
    std::string deep;
    for (int i = 0; i < 1'000'000; ++i) deep += "\1\1\0\0\0"s;
    EXPECT_THROW(PatchList::ReadBinaryNodes(deep), std::runtime_error);
}

TEST_F(PatchListTest, TheActiveVariantIsChosen) {
    ASSERT_TRUE(Load(
        R"({"total": [{"bundleName": "icons", "hash": "a", "size": 1, "crc": 1}, {"bundleName": "icons.hd", "hash": "b", "size": 1, "crc": 1}],
                         "variant": [{"value": "icons.hd"}]})"));
    EXPECT_EQ(AssetBundlePatch::GetBundleName_ExceptVariant("icons.hd"), "icons");
    EXPECT_EQ(AssetBundlePatch::GetBundleName_InclusionVariant("icons"), "icons");
    BundleMgr::SetVariant("hd");
    EXPECT_EQ(AssetBundlePatch::GetBundleName_InclusionVariant("icons"), "icons.hd");
}

TEST_F(PatchListTest, TheConfigurationSaysWhetherTheGameMayStart) {
    const struct {
        const char* text;
        bool mayStart;
        const char* error;
    } cases[] = {
        {R"({"issue": "None", "bundle_version": "12"})", true, ""},
        {R"({"issue": "Maintenace"})", false, "Maintenace"},
        {R"({"issue": "InvaidData"})", false, "InvaidData"},
        {R"({"issue": "none"})", false, "invalid issueType = none"},
        {R"({})", false, "invalid issueType = "},
        {"", false, ""},
    };
    PatchIssue issue;
    ServiceType service;
    bool again;
    std::string error;
    for (const auto& [text, mayStart, expected] : cases) {
        EXPECT_EQ(GameConfigFile::Parse(text, issue, service, again, error), mayStart) << text;
        EXPECT_EQ(error, expected);
        EXPECT_EQ(again, std::string(text).empty());
    }
    EXPECT_EQ(*ServerConfig::_bundleVersion, 12);
    EXPECT_FALSE(GameConfigFile::Parse("{", issue, service, again, error));
    EXPECT_TRUE(again);
    EXPECT_NE(error, "");
}

TEST_F(PatchListTest, AddressesAreSecureOrOnThisMachine) {
    const std::pair<const char*, bool> cases[] = {
        {"https://example.com/", true},
        {"http://127.0.0.1:8080/Bundle/", true},
        {"http://localhost", true},
        {"http://example.com/", false},
        {"http://127.0.0.1.example.com/", false},
        {"http://127.0.0.1:80@example.com/", false},
        {"http://localhost@example.com/", false},
        {"ftp://127.0.0.1/", false},
        {"", false},
    };
    for (const auto& [address, isSafe] : cases)
        EXPECT_EQ(ServerConfig::IsSafeAddress(address), isSafe) << address;
    ServerConfig::SetCurGameServerType(GameServerType::Real);
    ServerConfig::Init(JsonNode::Parse(R"({"cdn_server": {"Real": "http://example.com/"},
                                           "game_server": {"Real": "https://example.com/"}})"));
    EXPECT_EQ(ServerConfig::CurCDNServerIP(), "");
    EXPECT_EQ(ServerConfig::CurGameServerIP(), "https://example.com/");
}

}  // namespace
