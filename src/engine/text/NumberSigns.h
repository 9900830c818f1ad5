#pragma once

namespace engine {

// From now on numbers with a format have "," before decimals and "." between thousands, for people who write so. A
// number without one stays as it is: programs read that, too.
void SetDecimalComma(bool on);
bool UsesDecimalComma();

}  // namespace engine
