#pragma once

#include <cstdint>

#include "core/Game.h"

// FLAGS(Name) after the declaration of an enum whose members are bits lets them be combined.
#define FLAGS(Name)                                                                                          \
    constexpr Name operator|(Name a, Name b) { return Name(int32_t(a) | int32_t(b)); }                       \
    constexpr Name operator&(Name a, Name b) { return Name(int32_t(a) & int32_t(b)); }                       \
    constexpr Name operator~(Name a) { return Name(~int32_t(a)); }                                           \
    constexpr Name& operator|=(Name& a, Name b) { return a = a | b; }                                        \
    constexpr Name& operator&=(Name& a, Name b) { return a = a & b; }                                        \
    constexpr bool HasFlag(Name value, Name bits) { return (value & bits) != Name{}; } /* any of the bits */
