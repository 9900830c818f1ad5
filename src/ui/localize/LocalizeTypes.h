#pragma once

#include "core/Game.h"
#include "engine/Type.h"

// The languages of the game, and the commands that may stand inside a text.
DESCRIBED_ENUM(LanguageType, int32_t,
    Unknown = -1, English, Korean, Japanese, ChineseSimplified, ChineseTraditional, French, German, Russian,
    Thai, End)

DESCRIBED_ENUM(LocalizeCmdType, int32_t,
    text = 0, param, key, kr, enter, outline, skill, skillaffect, pl, End)
