#include <limits>

#include "WindowTour.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextFlow.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

class EveryLanguage : public WindowTour, public ::testing::WithParamInterface<LanguageType> {
protected:
    // What only scenes set.
    template <class T> static T FieldOf(const Text& text, const char* name) {
        return *static_cast<const T*>(TypeOf<Text>().FindField(name)->In(&text));
    }

    // At the smallest size that it may take.
    static bool HasRoom(const Text& text) {
        constexpr float tolerance = 4;
        const int32_t size =
            text.IsBestFit() ? FieldOf<int32_t>(text, "bestFitSmallest") : text.GetFontSize();
        const Vector2 room = text.GetRect().GetSize() + Vector2(tolerance, tolerance);

        const bool isBold = FieldOf<FontStyle>(text, "style") == FontStyle::Bold;
        TextFlow flow(text.GetText(), *text.GetFont(), {static_cast<float>(size), isBold}, text.IsRich());
        flow.BreakLines(text.Wraps() ? room.x : std::numeric_limits<float>::infinity(),
                        FieldOf<float>(text, "lineSpacing"));
        return text.Wraps() ? flow.GetHeight() <= room.y && !flow.HasCutWords() : flow.GetWidth() <= room.x;
    }

    static void ExpectRoomForAllTexts() {
        for (const Ref<SceneObject>& label : ScreenReader::FindTexts(""))
            EXPECT_TRUE(HasRoom(*label->GetComponent<Text>()))
                << label->GetParent()->name << "/" << label->name << ": "
                << label->GetComponent<Text>()->GetVisibleText();
    }

    void Choose(LanguageType language) { LocalizeMgr::Instance()->ChangeLocale(language, true, true); }
};

// The tour itself reads English.
TEST_P(EveryLanguage, HasRoomInEveryWindow) {
    Walk([&](const Stop& stop) {
        Choose(GetParam());
        Open(stop);
        Play("run 1.5");
        UntilAnswered();
        ExpectRoomForAllTexts();
        Look(EnumText(GetParam()) + "-" + stop.Name());
        Close(stop);
        Choose(LanguageType::English);
    });
}

constexpr LanguageType all[] = {LanguageType::English,
                                LanguageType::Korean,
                                LanguageType::Japanese,
                                LanguageType::ChineseSimplified,
                                LanguageType::ChineseTraditional,
                                LanguageType::French,
                                LanguageType::German,
                                LanguageType::Russian,
                                LanguageType::Thai};
INSTANTIATE_TEST_SUITE_P(All, EveryLanguage, ::testing::ValuesIn(all),
                         [](const auto& each) { return EnumText(each.param); });

}  // namespace
