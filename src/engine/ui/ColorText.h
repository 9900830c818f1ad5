#pragma once

#include <optional>
#include <string_view>

#include "engine/math/Color.h"

namespace engine {

// A colour as people write it in texts: a number sign with 3, 4, 6 or 8 hexadecimal digits for red, green,
// blue and perhaps alpha, or one of the usual names in any spelling of case.
std::optional<Color> ParseColor(std::string_view text);

}  // namespace engine
