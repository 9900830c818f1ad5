#include "engine/text/Json.h"

#include <array>

#include <gtest/gtest.h>

using namespace engine;

namespace {

DESCRIBED_ENUM(ItemKind, int8_t, None = -1, Sword, Bow = 7)

struct Slot {
    DESCRIBED_RECORD
    uint64_t serial = 0;
    std::string name;
};
DESCRIBE(Slot, serial, name)

struct ReplyHeader {
    DESCRIBED_RECORD
    virtual ~ReplyHeader() = default;
    uint8_t version = 1;
    int32_t status = -5;
};
DESCRIBE(ReplyHeader, version, status)

struct Reply : ReplyHeader {
    DESCRIBED_RECORD
    std::string version = "34";  // the same key as the header's
    bool isNew = false;
    ItemKind kind = ItemKind::None;
    float rate = 0.5f;
    double exact = 0;
    int64_t ticks = 0;
    Slot slot;
    std::vector<int32_t> ids{1, 2};
    std::array<int16_t, 2> pair{8, 9};
    Shared<std::vector<Shared<Slot>>> slots;
};
DESCRIBE_DERIVED(Reply, ReplyHeader, version, isNew, kind, rate, exact, ticks, slot, ids, pair, slots)

std::string ErrorOf(std::string_view text) {
    Reply reply;
    try {
        Json::Read(text, reply);
    } catch (const JsonError& error) {
        return error.what();
    }
    return "";
}

}  // namespace

TEST(Json, WritesOwnFieldsBeforeThoseOfTheBase) {
    Reply reply;
    reply.ticks = INT64_MIN;
    reply.slot = {UINT64_MAX, "a\"b\\\n\x01 \xED\x95\x9C"};
    reply.slots = MakeShared<std::vector<Shared<Slot>>>();
    reply.slots->push_back(nullptr);
    const std::string expected =
        R"({"version":"34","isNew":false,"kind":-1,"rate":0.5,"exact":0,"ticks":-9223372036854775808,)"
        R"("slot":{"serial":18446744073709551615,"name":"a\"b\\\n\u0001 )"
        "\xED\x95\x9C"
        R"("},)"
        R"("ids":[1,2],"pair":[8,9],"slots":[null],"version":1,"status":-5})";
    EXPECT_EQ(Json::Write(reply), expected);
    EXPECT_EQ(Json::Write(static_cast<const ReplyHeader&>(reply)), expected);

    Reply back;
    Json::Read(expected, back);
    EXPECT_EQ(back.slot.serial, UINT64_MAX);
    EXPECT_EQ(back.slot.name, reply.slot.name);
    EXPECT_EQ(back.ticks, INT64_MIN);
    EXPECT_EQ(back.version, "1");  // the last of a repeated key
    ASSERT_EQ(back.slots->size(), 1u);
    EXPECT_FALSE((*back.slots)[0]);
}

TEST(Json, AbsentKeysKeepTheirDefaultsAndNullDiffersFromEmpty) {
    Reply reply;
    Json::Read(
        "\xEF\xBB\xBF { \"unknown\" : { \"slots\": [ {\"a\":[1,{}]}, null, true, -1.5e3 ] } , \"kind\":7 } ",
        reply);
    EXPECT_EQ(reply.kind, ItemKind::Bow);
    EXPECT_EQ(reply.status, -5);
    EXPECT_EQ(reply.ids.size(), 2u);
    EXPECT_FALSE(reply.slots);

    Json::Read(R"({"slots":[{"serial":1}],"status":null,"version":null,"ids":null,"pair":[1,2,3]})", reply);
    EXPECT_EQ((*reply.slots)[0]->serial, 1u);
    EXPECT_EQ(reply.status, -5);
    EXPECT_EQ(reply.version, "");
    EXPECT_TRUE(reply.ids.empty());
    EXPECT_EQ(reply.pair[1], 2);

    Json::Read(R"({"slots":[]})", reply);
    EXPECT_TRUE(reply.slots && reply.slots->empty());
    Json::Read(R"({"slots":null})", reply);
    EXPECT_FALSE(reply.slots);

    Shared<Reply> whole = MakeShared<Reply>();
    Json::Read(" null ", whole);
    EXPECT_FALSE(whole);
}

TEST(Json, TakesNumbersForTextsAndTextsForNumbers) {
    Reply reply;
    Json::Read(
        R"({"ticks":"-9007199254740993","version":12.50,"rate":"0.1","exact":1e400,"isNew":1,"status":" 7 ",)"
        R"("kind":"7","slot":{"serial":"","name":true},"ids":[1.9,-1.9,2e3,true]})",
        reply);
    EXPECT_EQ(reply.ticks, -9007199254740993);
    EXPECT_EQ(reply.version, "12.50");
    EXPECT_EQ(reply.rate, 0.1f);
    EXPECT_EQ(reply.exact, std::numeric_limits<double>::infinity());
    EXPECT_TRUE(reply.isNew);
    EXPECT_EQ(reply.status, 7);
    EXPECT_EQ(reply.kind, ItemKind::Bow);
    EXPECT_EQ(reply.slot.name, "true");
    EXPECT_EQ(reply.ids, (std::vector<int32_t>{1, -1, 2000, 1}));
}

TEST(Json, EscapesGiveTheCharactersTheyStandFor) {
    std::string text;
    Json::Read(R"("\u0041\/\t\ud83d\ude00 \ud83d \ude00\ud83d\u0042")", text);
    EXPECT_EQ(text, "A/\t\xF0\x9F\x98\x80 \xEF\xBF\xBD \xEF\xBF\xBD\xEF\xBF\xBD"
                    "B");
}

TEST(Json, DamagedTextIsAnErrorWithItsPlace) {
    const std::pair<std::string, std::string> cases[] = {
        {"", "line 1, column 1: expected '{' but the text ends"},
        {"{\n  \"status\": 1,\n  \"kind\" 2}", "line 3, column 10: expected ':' but found '2'"},
        {"{\"status\":1", "line 1, column 12: expected ',' or '}' but the text ends"},
        {"{\"status\":1,}", "line 1, column 13: expected a key in quotes but found '}'"},
        {"{\"status\":}", "line 1, column 11: expected a value but found '}'"},
        {"{\"status\":nul}", "line 1, column 11: expected a value but found 'n'"},
        {"{\"version\":\"abc", "line 1, column 12: the text is not closed"},
        {"{\"version\":\"a\\", "line 1, column 14: the text is not closed"},
        {"{\"version\":\"\\q\"}", "line 1, column 13: unknown escape"},
        {"{\"version\":\"\\u12G4\"}", "line 1, column 13: expected four hexadecimal digits"},
        {"{\"version\":\"\\u12", "line 1, column 13: expected four hexadecimal digits"},
        {"{\"version\":[]}", "line 1, column 12: expected a text but found '['"},
        {"{\"status\":\"12a\"}", "line 1, column 11: expected a number but found \"12a\""},
        {"{\"status\":2147483648}", "line 1, column 11: the number does not fit its field"},
        {"{\"kind\":-129}", "line 1, column 9: the number does not fit its field"},
        {"{\"ticks\":1e30}", "line 1, column 10: the number is too large"},
        {"{\"slot\":{\"serial\":18446744073709551616}}", "line 1, column 19: the number is too large"},
        {"{\"slot\":{\"serial\":-1}}", "line 1, column 19: the number does not fit its field"},
        {"{\"rate\":1.}", "line 1, column 11: expected a digit but found '}'"},
        {"{\"ids\":3}", "line 1, column 8: expected '[' but found '3'"},
        {"{} {}", "line 1, column 4: something follows the end of the value"},
        {"{\"x\":" + std::string(100000, '['), "line 1, column 261: nested too deeply"},
    };
    for (const auto& [text, error] : cases) EXPECT_EQ(ErrorOf(text), error) << text.substr(0, 60);
}

// Whatever is cut off or changed, reading ends with a value or an error.
TEST(Json, NoDamageDoesMoreThanFail) {
    Reply reply;
    reply.slots = MakeShared<std::vector<Shared<Slot>>>(
        3, MakeShared<Slot>(Slot{12345678901234567890u, "\t\"\xF0\x9F\x98\x80"}));
    const std::string whole = Json::Write(reply);
    for (size_t i = 0; i < whole.size(); ++i) {
        EXPECT_NE(ErrorOf(std::string(whole.data(), i)), "");
        for (const char c : {'"', '{', ']', '\\', '9', '\0'}) {
            std::string changed = whole;
            changed[i] = c;
            ErrorOf(changed);
            try {
                JsonNode::Parse(changed);
            } catch (const JsonError&) {
            }
        }
    }
}

TEST(JsonNode, GivesEveryValueAsText) {
    const JsonNode root = JsonNode::Parse(
        R"({"issue":"None","bundle_version":"17","app":34.50,"big":3000000000,"on":"TRUE","off":false,)"
        R"("list":[{"name":"a"},null,2],"key":1,"key":2})");
    EXPECT_EQ(root["issue"].Text(), "None");
    EXPECT_EQ(root["bundle_version"].Int(), 17);
    EXPECT_EQ(root["app"].Text(), "34.50");
    EXPECT_EQ(root["app"].Int(-1), -1);
    EXPECT_EQ(root["app"].Float(), 34.5f);
    EXPECT_EQ(root["big"].Int(), 0);
    EXPECT_EQ(root["big"].Int64(), 3000000000);
    EXPECT_TRUE(root["on"].Bool());
    EXPECT_FALSE(root["off"].Bool());
    EXPECT_EQ(root["key"].Text(), "2");
    EXPECT_EQ(root["list"].Count(), 3u);
    EXPECT_EQ(root["list"][0]["name"].Text(), "a");
    EXPECT_EQ(root["list"][1].GetKind(), JsonNode::Kind::Null);
    EXPECT_FALSE(root["nothing"][4]["there"]);
    EXPECT_EQ(root["nothing"].Text(), "");
}
