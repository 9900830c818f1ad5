#include "Findings.h"
#include "WindowTour.h"
#include "ui/localize/LocalizeMgr.h"

namespace {

class EveryLanguage : public WindowTour, public ::testing::WithParamInterface<LanguageType> {
protected:
    void Choose(LanguageType language) { LocalizeMgr::Instance()->ChangeLocale(language, true, true); }
};

// The tour itself reads English.
TEST_P(EveryLanguage, HasRoomInEveryWindow) {
    Walk([&](const Stop& stop) {
        Choose(GetParam());
        Open(stop);
        Play("run 1.5");
        UntilAnswered();
        EXPECT_EQ(TextsWithoutRoom(), "");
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
