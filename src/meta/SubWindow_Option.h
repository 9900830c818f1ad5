#pragma once

#include "core/Game.h"
#include "engine/Lasting.h"
#include "engine/Type.h"

// The options.
class SubWindow_Option {
public:
    DESCRIBED_NESTED_ENUM(OptionTapType, int32_t, Account = 0, Game, Language)

    inline static Lasting<OptionTapType> selectedOptionTapType{OptionTapType::Game};  // where they open next
};
