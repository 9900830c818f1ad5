#pragma once

#include <source_location>

#include "core/Game.h"

// The whole body of an operation that somebody calls before it is written: `{ return NotBuilt(); }`, without
// `return` where nothing is answered. It says so once, in debug builds, and answers like a subsystem at rest:
// zero, false, empty. What nobody calls stays a declaration.
struct NotBuilt {
    explicit NotBuilt(const std::source_location& operation = std::source_location::current());

    template <class T> operator T() const { return T(); }
};
