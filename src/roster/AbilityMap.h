#pragma once

#include <array>
#include <cstddef>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"

// One value for every ability type, 0 at first. Types that begin with Add are flat amounts, those that begin
// with Ratio are percents.
class AbilityMap {
public:
    static constexpr size_t size = static_cast<size_t>(GDE_AbilityType::End) + 1;

    float operator[](GDE_AbilityType type) const { return values.at(static_cast<size_t>(type)); }
    float& operator[](GDE_AbilityType type) { return values.at(static_cast<size_t>(type)); }
    bool operator==(const AbilityMap&) const = default;

private:
    std::array<float, size> values{};
};

struct Ability {
    GDE_AbilityType eAbilType{};
    float fAbilValue = 0;
};
