
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "PackedContent.h"
#include "data/DataCheck.h"
#include "data/GameDB.h"
#include "engine/Testing.h"
#include "engine/platform/Log.h"
#include "engine/ui/Font.h"
#include "engine/ui/Text.h"
#include "net/ActionCode.h"
#include "net/ErrorCode.h"
#include "pack/TextConverter.h"
#include "support/SampleWorld.h"
#include "ui/localize/LocalizeCmd.h"
#include "ui/localize/LocalizeDataLoader.h"
#include "ui/localize/LocalizeKeyMgr.h"
#include "ui/localize/LocalizeMgr.h"

using Args = LocalizeMgr::Args;

namespace {

const std::map<std::string, std::string> someTexts = {
    {"texts/Start.txt", "hello | Hello\nonly_start | Start\n"},
    {"texts/KR/Start.txt", "hello | 안녕\n"},
    {"texts/UI.txt", R"(
args       | <%1%> and <%2%>
zero       | <%0%>
line       | a<%ENTER%>b
unknown    | <%What:x%>
kr_bad     | <%kr:x%>
pl_bad     | x<%pl:a%>
open       | 50 <% off
open_later | <%1%> for <%2
close      | 100 %> sure
nested     | <%k<%ey:hello%>!
josa       | <%1%><%kr:로/으로%> 간다
josa_start | <%kr:로/으로%>
josa_what  | <%1%><%kr:를/을%> 본다
gems       | <%1%> <%pl:gem/gems%>
digits     | 3 x <%1%> <%pl:a/b%>
depth1     | 1<%key:depth2%>
depth2     | 2<%key:depth3%>
depth3     | 3<%key:depth4%>
depth4     | 4<%key:depth5%>
depth5     | 5<%key:depth6%>
depth6     | 6<%key:depth1%>
no_args    | <%key:args%>
missing    | <%key:Nowhere%>
framed     | <%outline:#00000080%>text
skill      | <%skill:7:skillpower%> s, <%skillaffect:8:Duration%>, <%skill:x%>
Capital    | one
capital    | two
color_Rare | <color=#007dff>
)"},
    {"texts/Item.txt", "hello | another hello\n"},
    {"texts/Story.txt",
     [] {
         std::string echo = "echo | ";
         for (int i = 0; i < 30; ++i) echo += "<%key:echo%>";
         return echo;
     }()},
    {"texts/Except_NickName.txt", "ab\nabc\n바보\n"},
};

struct TextTest : ::testing::Test {
    TextTest() {
        static const PackedContent packed(someTexts, {"resources/Localize"});
        packed.Use();
        texts = LocalizeMgr::Instance();
    }
    void BeginGame() {
        texts->Initialize();
        texts->ChangeLocale(LanguageType::English, false, true);
    }

    TestWorld world;
    Ref<LocalizeMgr> texts;
};

TEST_F(TextTest, TheStartHasItsTextsAndTheLanguageTheRest) {
    int32_t changes = 0;
    EXPECT_EQ(texts->GetLocalizeStr("hello"), "");  // no language yet
    LocalizeMgr::OnChangeEvent.Add(Bind(texts, [&] { ++changes; }));
    texts->Initialize();
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(texts->GetLocalizeStr("HELLO"), "Hello");
    EXPECT_EQ(texts->GetLocalizeStr("Args"), "Args");  // as it was asked for
    ASSERT_TRUE(texts->GetFont(LocalizeMgr::FontSymbol::Font_Number));

    texts->ChangeLocale(LanguageType::English, true, true);
    EXPECT_EQ(texts->GetLocalizeStr("args", {"a", "b"}), "a and b");
    EXPECT_EQ(texts->GetLocalizeStr("hello"), "Hello");  // the first table counts
    texts->ChangeLocale(LanguageType::English, true, false);
    EXPECT_EQ(changes, 2);

    texts->SetCurrentLocaleType(LanguageType::Korean);
    EXPECT_EQ(changes, 3);
    EXPECT_EQ(texts->GetLocalizeStr("hello"), "안녕");
    EXPECT_EQ(texts->GetLocalizeStr("only_start"), "Start");
    EXPECT_EQ(texts->GetFont(LocalizeMgr::FontSymbol::Font_Number)->name, "asul_regular");  // the one before

    texts->InitLanguage(LanguageType::English);
    EXPECT_TRUE(texts->GetFont(LocalizeMgr::FontSymbol::Font_Number));
}

TEST_F(TextTest, ATextThatNamesItselfStaysSmall) {
    BeginGame();
    EXPECT_LT(texts->GetLocalizeStr("echo").size(), 200'000u);
}

TEST_F(TextTest, CommandsSayWhatTheyShould) {
    BeginGame();
    const struct {
        std::string key;
        Args args;
        std::string text;
    } cases[] = {
        {"args", {"x"}, "x and paramError=2"},
        {"args", {}, "paramError=1 and paramError=2"},
        {"zero", {}, "errorCmd(0)"},
        {"line", {}, "a\nb"},
        {"unknown", {}, "errorCmd(what)"},
        {"kr_bad", {}, "error(x)"},
        {"pl_bad", {}, "xerror(a)"},
        {"open", {}, "50 <% off"},
        {"open_later", {"5"}, "5 for <%2"},
        {"close", {}, "100 %> sure"},
        {"nested", {}, "Hello!"},
        {"josa", {"학교"}, "학교로 간다"},  // ends in a vowel
        {"josa", {"집"}, "집으로 간다"},    // in a consonant
        {"josa", {"서울"}, "서울로 간다"},  // in rieul
        {"josa", {"Mark"}, "Mark로 간다"},
        {"josa", {"검 😀"}, "검 😀로 간다"},
        {"josa_start", {}, ""},
        {"josa_what", {"서울"}, "서울을 본다"},
        {"josa_what", {"<color=#fff>검</color>"}, "<color=#fff>검</color>을 본다"},
        {"gems", {"0"}, "0 gem"},
        {"gems", {"1"}, "1 gem"},
        {"gems", {"21"}, "21 gems"},
        {"gems", {"01"}, "01 gems"},
        {"gems", {"1,000"}, "1,000 gems"},
        {"gems", {"many"}, "many "},
        {"digits", {"1"}, "3 x 1 b"},  // reads as 31
        {"depth1", {}, "12345overflow(text)overflow(key)"},
        {"depth2", {}, "23456overflow(text)overflow(key)"},
        {"no_args", {"a", "b"}, "paramError=1 and paramError=2"},
        {"missing", {}, "Nowhere"},
        {"framed", {}, "text"},
        {"skill", {"5", "2"}, "5 s, 2, errorCmd(skill)"},
        {"skill", {}, "skillparamError=1 s, skillparamError=2, errorCmd(skill)"},
        {"capital", {}, "one"},
    };
    for (const auto& [key, args, text] : cases) EXPECT_EQ(texts->GetLocalizeStr(key, args), text) << key;
    EXPECT_EQ(texts->GetColorLocalizeStr("1,200", "Rare"), "<color=#007dff>1,200</color>");
    EXPECT_EQ(texts->GetItemPartsLocalizeStr(GDE_ItemPartsType::Legs), "Legs");
    EXPECT_EQ(SharedCast<LocalizeCmd_SkillAffect>(texts->GetCmdList("skill")->at(2))->_targetSkillAffect, 8);
}

TEST_F(TextTest, OnlyTheTextItselfFramesItsComponent) {
    BeginGame();
    const Ref<Text> label = SceneObject::CreateRectangle("Label")->AddComponent<Text>();
    texts->ApplyLocalizeToTarget(label, "framed");
    EXPECT_EQ(label->GetText(), "text");
    EXPECT_GT(label->GetOutlineWidth(), 0);
    EXPECT_FLOAT_EQ(label->GetOutlineColor().a, 128 / 255.0f);
    texts->ApplyLocalizeToTarget(label, "NoSuchKey");
    EXPECT_EQ(label->GetText(), "NoSuchKey");
}

TEST_F(TextTest, NamesAreChecked) {
    BeginGame();
    for (const char* const bad : {"xabx", "abc", "two words", "under_score", "ㄱ", "smile😀"})
        EXPECT_TRUE(texts->IsLocalizeExceptStr(bad)) << bad;
    for (const char* const good : {"Mark7", "aBc", "마크", "Zoë"})
        EXPECT_FALSE(texts->IsLocalizeExceptStr(good)) << good;
    EXPECT_EQ(texts->GetLocalizeExceptStr("abc xabab"),
              "**c x****");  // the first word that fits, not the longest
    texts->ChangeLocale(LanguageType::French, false, true);
    EXPECT_TRUE(texts->IsLocalizeExceptStr("abc"));
}

// ---- Files ----

TEST(TextFileTest, DamagedFilesGiveWhatCameBefore) {
    const LogRecorder log;
    LocalizeDataLoader::Row row;
    row.Add("key", "a");
    row.Add("EN", std::string(200, 'x'));
    const std::string whole = LocalizeDataLoader::Write({row, row, row});
    EXPECT_EQ(LocalizeDataLoader::Read("t", whole).size(), 3u);
    EXPECT_EQ(log.lines.size(), 0u);

    const std::vector<LocalizeDataLoader::Row> cut =
        LocalizeDataLoader::Read("t", whole.substr(0, whole.size() - 9));
    ASSERT_EQ(cut.size(), 3u);
    EXPECT_EQ(*cut[2].Find("key"), "a");
    EXPECT_EQ(cut[2].Find("EN"), nullptr);
    EXPECT_TRUE(log.Contains("LocalizeDataLoader load_file='t', error="));
    EXPECT_TRUE(
        LocalizeDataLoader::Read("t", "\xff\xff\xff\x7f\xff\xff\xff\x7f\xff\xff\xff\xff\xff\xff").size() < 2);
}

TEST(TextFileTest, CodesHaveKeys) {
    const TestWorld world;
    const Ref<LocalizeKeyMgr> keys = LocalizeKeyMgr::Instance();
    keys->Initialize();
    EXPECT_EQ(keys->FindActionKey(ActionCode::Account::Expand_actor_inven), "Account_Expand_actor_inven");
    EXPECT_EQ(keys->FindErrorKey(ErrorCode::Account::not_enough_gold), "Account_err__not_enough_gold");
    EXPECT_EQ(keys->FindErrorKey(1), "Common_err__invalid_network_state");
    EXPECT_EQ(keys->FindActionKey(900), "");
}

// ---- The sample world ----

TEST(SampleTexts, TranslationsAreWholeAndKeepTheirCommands) {
    for (const std::string& line : CheckTranslations("content/texts").faults) ADD_FAILURE() << line;
}

TEST(SampleTexts, NothingThatThePlayerReadsIsMissing) {
    const TestWorld world;
    const SampleWorld sample;
    const PackedContent packed({}, {"resources/Localize", "texts"});
    packed.Use();
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    const LogRecorder log;
    texts->Initialize();
    ASSERT_TRUE(texts->IsExistKey("msgbox_patch_desc"));

    const Shared<GameDB> game = GameDB::Instance();
    std::set<std::string> keys = DataCheck::TextKeys(*game);
    for (const EnumMember& type : TypeOf<GDE_AbilityType>().members)
        if (type.name != "None" && type.name != "End") keys.emplace(type.name);
    for (LanguageType type = LanguageType::English; type < LanguageType::End;
         type = LanguageType(ToInt(type) + 1)) {
        texts->ChangeLocale(type, false, true);
        std::vector<std::string> missing;
        for (const std::string& key : keys)
            if (!texts->IsExistKey(key)) missing.push_back(key);
        EXPECT_THAT(missing, ::testing::IsEmpty()) << EnumText(type);
        EXPECT_EQ(texts->GetLocalizeStr("msgbox_patch_desc", {"12"}).find("Error"), std::string::npos);
        EXPECT_TRUE(type == LanguageType::English || texts->GetLocalizeStr("ui_btn_cancel") != "Cancel");
    }
    EXPECT_EQ(log.Count(LogLevel::Error) + log.Count(LogLevel::Warning), 0u)
        << (log.lines.empty() ? "" : log.lines.front().text);
}

}  // namespace
