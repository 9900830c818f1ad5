#pragma once

#include <string>

namespace engine {

// How a number with a format is written from now on: German has "," before decimals and "." between thousands, French a
// narrow space there. A number without a format stays as it is: programs read that, too.
void SetNumberSigns(char decimals, std::string thousands);
bool UsesDecimalComma();

}  // namespace engine
