#include "Interface.h"

#include "engine/text/NumberSigns.h"
#include "engine/ui/ColorText.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Font.h"
#include "engine/ui/Text.h"

using namespace engine;

namespace {

struct TextTest : Interface {
    Ref<Text> text = Add("Text", nullptr, {}, {200, 100})->AddComponent<Text>();
};

}  // namespace

// Golden numbers: they come from the outlines of the fonts and depend on neither machine nor screen.
TEST_F(TextTest, SizesAreTheSameEverywhere) {
    struct {
        const char* text;
        int32_t size;
        float width;
    } const cases[] = {{"", 20, 0},           {"Hello", 20, 48.52f},  {"Hello", 40, 97.04f},
                       {"Привет", 20, 72.1f}, {"안녕하세요", 20, 94}, {"こんにちは", 20, 100},
                       {"你好", 20, 40},      {"สวัสดี", 20, 45.04f}};
    for (const auto& each : cases) {
        SetScreen(each.size * 100, 720);
        text->SetText(each.text);
        text->SetFontSize(each.size);
        EXPECT_NEAR(text->GetPreferredWidth(), each.width, 0.01f) << each.text;
        EXPECT_NEAR(text->GetPreferredHeight(), static_cast<float>(each.size) * 1.362f, 0.01f);
    }
}

TEST_F(TextTest, APercentSignStandsApartWithADecimalComma) {
    const auto widthOf = [&](const char* words) {
        text->SetText(words);
        return text->GetPreferredWidth();
    };
    const float close = widthOf("<color=red>5</color>%");
    const float alone = widthOf("%");
    SetNumberSigns(',', ".");
    EXPECT_GT(widthOf("<color=red>5</color>% "), close + 1);
    EXPECT_FLOAT_EQ(widthOf("% "), alone);
    SetNumberSigns('.', ",");
}

TEST_F(TextTest, LinesBreakWhereReadersExpectIt) {
    struct {
        const char* text;
        const char* room;  // as wide as this text
        size_t lines;
    } const cases[] = {
        {"", "x", 1},
        {"one two three", "one two three", 1},
        {"one two three", "one two ", 2},
        {"one two    ", "one two", 1},  // blanks at the end need no room
        {"one\ntwo\n", "one", 3},
        {"unbreakable", "unbr", 3},  // a word that is too long is cut
        {"你好世界", "你好", 2},
        {"你好世。", "你好世", 2},  // a full stop begins no line
        {"안녕 하세요", "하세요", 2},
        {"เข้าสู่ระบบระบบ", "ระบบระ", 3},  // Thai words stay whole
        {"ระบบรูน", "ระบบรู", 2},
        {"長いグラミル", "長いグラミ", 2},        // and so do names in Japanese
        {"英雄は武器を鍛える", "英雄は武器", 3},  // and words with their endings
        {"王の戦い方を知る", "王の戦い", 3},
        {"你好\u2060世界", "你好", 3},  // a joined pair goes to the next line together
    };
    for (const auto& each : cases) {
        text->SetText(each.room);
        const float width = text->GetPreferredWidth();
        const float line = text->GetPreferredHeight(width);
        text->SetText(each.text);
        text->GetRect().SetSizeDelta({width, 100});
        EXPECT_EQ(text->GetLineCount(), each.lines) << each.text;
        EXPECT_FLOAT_EQ(text->GetPreferredHeight(), line * static_cast<float>(each.lines)) << each.text;
        text->SetWraps(false);
        EXPECT_EQ(text->GetLineCount(),
                  std::string_view(each.text).find('\n') == std::string_view::npos ? 1u : 3u);
        text->SetWraps(true);
    }
}

TEST_F(TextTest, AThaiToneMarkStandsAboveTheVowel) {
    text->SetFontSize(40);
    text->SetText("ที่");
    const DrawList& list = sheet->GetComponent<Canvas>()->GetDrawList();
    ASSERT_EQ(list.vertices.size(), 12u);
    EXPECT_GT(list.vertices[8].position.y, list.vertices[4].position.y + 5);
    text->SetText("น้ำ");  // four glyphs
    EXPECT_EQ(text->GetVisibleText(), "น้ำ");
}

TEST_F(TextTest, AChangeInAnInnerCanvasLeavesTheOthersAsTheyAre) {
    const Ref<Canvas> outer = sheet->GetComponent<Canvas>();
    const Ref<SceneObject> holder = Add("Holder", nullptr);
    const Ref<Canvas> inner = Add("Inner", holder)->AddComponent<Canvas>();
    inner->SetOrder(1);
    const Ref<SceneObject> mover = AddImage("Mover", inner->GetObject());
    const auto version = outer->GetDrawList().version;
    const float x = inner->GetDrawList().vertices.at(0).position.x;

    mover->GetRect().SetAnchoredPosition({10, 0});
    inner->GetRect().SetAnchoredPosition({20, 0});
    EXPECT_EQ(inner->GetDrawList().vertices.at(0).position.x, x + 30);
    EXPECT_EQ(outer->GetDrawList().version, version);
    holder->GetRect().SetAnchoredPosition({40, 0});
    EXPECT_EQ(inner->GetDrawList().vertices.at(0).position.x, x + 70);
}

TEST_F(TextTest, TagsNestAndOthersShowAsTheyStand) {
    struct {
        const char* text;
        const char* visible;
    } const cases[] = {
        {"3<color=#B0997DFF>/5</color>", "3/5"},
        {"<b>a<i>b</i></b><size=30>c</size>", "abc"},
        {"<color=\"red\">a</color>", "a"},
        {"<color=#ff0000>left open", "<color=#ff0000>left open"},
        {"closed only</b>", "closed only</b>"},
        {"<b>a<i>b</b>c</i>", "a<i>bc</i>"},
        {"1 < 2 > 0 <unknown>x</unknown>", "1 < 2 > 0 <unknown>x</unknown>"},
        {"<color=nocolour>a</color>", "<color=nocolour>a</color>"},
        {"<", "<"},
    };
    for (const auto& each : cases) {
        text->SetRich(true);
        text->SetText(each.text);
        EXPECT_EQ(text->GetVisibleText(), each.visible);
        text->SetRich(false);
        EXPECT_EQ(text->GetVisibleText(), each.text);
    }
}

TEST_F(TextTest, TagsColourAndSizeTheLetters) {
    text->SetColor({0, 0, 1, 0.5f});
    text->SetText("a<color=#ff0000>b<color=lime>c</color>d</color>e");
    std::vector<Color32> colors;
    const DrawList& list = sheet->GetComponent<Canvas>()->GetDrawList();
    for (size_t i = 0; i < list.vertices.size(); i += 4) colors.push_back(list.vertices[i].color);
    const Color32 blue(0, 0, 255, 128), red(255, 0, 0, 128), lime(0, 255, 0, 128);
    EXPECT_EQ(colors, (std::vector<Color32>{blue, red, lime, red, blue}));

    text->SetText("wide");
    const float plain = text->GetPreferredWidth();
    const float line = text->GetPreferredHeight();
    text->SetText("<size=48>wide</size>");
    EXPECT_FLOAT_EQ(text->GetPreferredWidth(), plain * 2);
    EXPECT_FLOAT_EQ(text->GetPreferredHeight(), line * 2);
    text->SetText("<b>wide</b>");
    EXPECT_GT(text->GetPreferredWidth(), plain);
}

TEST_F(TextTest, BestFitTakesTheLargestSizeThatFits) {
    const auto heightOfFirstLetter = [&] {
        const DrawList& list = sheet->GetComponent<Canvas>()->GetDrawList();
        return list.vertices.at(1).position.y - list.vertices.at(0).position.y;
    };
    text->SetText("H");
    text->SetFontSize(40);
    const float at40 = heightOfFirstLetter();
    text->SetFontSize(10);
    text->SetBestFit(true);  // 10 to 40
    EXPECT_EQ(heightOfFirstLetter(), at40);
    text->GetRect().SetSizeDelta({200, 20 * 1.363f});
    EXPECT_NEAR(heightOfFirstLetter(), at40 / 2, 1);
    text->SetText("Hardly any room for such a long sentence, whatever its size");
    text->GetRect().SetSizeDelta({100, 20});
    EXPECT_NEAR(heightOfFirstLetter(), at40 / 4, 1);
}

TEST(ColorText, ReadsWhatPeopleWrite) {
    struct {
        const char* text;
        std::optional<Color> color;
    } const cases[] = {
        {"#ff0000", Color::red},
        {"#f00", Color::red},
        {"#00FF0000", Color{0, 1, 0, 0}},
        {"#0f00", Color{0, 1, 0, 0}},
        {"Yellow", Color{1, 1, 0, 1}},
        {"", {}},
        {"#", {}},
        {"#ff00", Color{1, 1, 0, 0}},
        {"#gg0000", {}},
        {"#ff000", {}},
        {"ff0000", {}},
    };
    for (const auto& each : cases) EXPECT_EQ(ParseColor(each.text), each.color) << each.text;
}
