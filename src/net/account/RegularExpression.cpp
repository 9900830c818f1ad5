/*
 * Checks names against ranges of forbidden characters; whatever lies in no range is allowed. Where
 * spaces stand is looked at by CheckNickNameSpace alone, so a name that may have spaces needs both
 * kinds of check.
 */
#include "net/account/RegularExpression.h"

#include "engine/text/Utf.h"

// No name may have these.
static bool HasSpecialCharacters(const std::string& input) {
    // The gap between 0xABFF and 0xD7B0 lets the complete syllables through, the one from 0xFF10
    // to 0xFF19 the full-width digits.
    return ContainsUnitOf(input, {{0x1100, 0x11F9}, {0x3131, 0x318E}}) ||  // parts of Korean syllables
           ContainsUnitOf(input, {{0x200C, 0x303F},
                                  {0x3200, 0x33FF},
                                  {0xA4F8, 0xABFF},
                                  {0xD7B0, 0xF8FF},
                                  {0xFB00, 0xFB06},
                                  {0xFEFF, 0xFF0F},
                                  {0xFF1A, 0xFF20},
                                  {0xFF3B, 0xFF40},
                                  {0xFF5B, 0xFF65},
                                  {0xFFE2, 0xFFFF}});
}

bool RegularExpression::CheckNickNAme(const std::string& input) {
    // Of ASCII, only 0-9, A-Z and a-z fall between these ranges.
    return !ContainsUnitOf(input, {{0x00, 0x2F}, {0x3A, 0x40}, {0x5B, 0x60}, {0x7B, 0xBF}}) &&
           !HasSpecialCharacters(input);
}

bool RegularExpression::CheckNickNameSpace(const std::string& input) {
    // The test for empty comes first, since front() and back() need a character.
    return !input.empty() && input.front() != ' ' && input.back() != ' ' &&
           input.find("  ") == std::string::npos;
}

bool RegularExpression::CheckGuildName(const std::string& input) {
    return !ContainsUnitOf(input, {{0x00, 0x19}, {0x21, 0x2F}, {0x3A, 0x40}, {0x5B, 0x60}, {0x7B, 0xBF}}) &&
           !HasSpecialCharacters(input);
}
