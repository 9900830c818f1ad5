#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The languages of the game, and the commands that may stand inside a text.
DESCRIBED_ENUM(LanguageType, int32_t, Unknown = -1, English, Korean, Japanese, ChineseSimplified,
               ChineseTraditional, French, German, Russian, Thai, End)

DESCRIBED_ENUM(LocalizeCmdType, int32_t, text = 0, param, key, kr, enter, outline, skill, skillaffect, pl,
               End)

struct CLanguageType {
    // Under which the text tables and their list know the language. English for whatever is none.
    static const char* LanguageTypeToCountryCode(LanguageType type) {
        switch (type) {
            case LanguageType::Korean: return "KR";
            case LanguageType::Japanese: return "JP";
            case LanguageType::ChineseSimplified: return "CNS";
            case LanguageType::ChineseTraditional: return "CNT";
            case LanguageType::French: return "FR";
            case LanguageType::German: return "DE";
            case LanguageType::Russian: return "RU";
            case LanguageType::Thai: return "TH";
            default: return "EN";
        }
    }
};
