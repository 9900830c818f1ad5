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
    // At the smallest size that it may take.
    static bool HasRoom(const Text& text) {
        constexpr float tolerance = 4;
        const TypeInfo& type = TypeOf<Text>();
        const int32_t smallest = *static_cast<const int32_t*>(type.FindField("bestFitSmallest")->In(&text));
        const int32_t size = text.IsBestFit() ? smallest : text.GetFontSize();
        const Vector2 room = text.GetRect().GetSize() + Vector2(tolerance, tolerance);

        const bool isBold = text.GetStyle() == FontStyle::Bold;
        TextFlow flow(text.GetText(), *text.GetFont(), {static_cast<float>(size), isBold}, text.IsRich());
        flow.BreakLines(text.Wraps() ? room.x : std::numeric_limits<float>::infinity(),
                        text.GetLineSpacing());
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
