#pragma once

#include <optional>
#include <string>

#include "data/tables/DesignEnums.h"

// What goes into a synthesis or comes out of it: a jewel or a material, by the kind of the recipe.
struct SynthesisGoods {
    static std::optional<SynthesisGoods> Find(GDE_ItemCraftType kind, int32_t id);

    GDE_RewardType type{};
    std::string InName;
    std::string IconPath;
    int32_t held = 0;
};
