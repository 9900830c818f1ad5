#pragma once

#include <source_location>

#include "core/Game.h"

// For operations that have no body yet: says so once for each of them, in debug builds. They answer like a
// subsystem at rest.
void NotBuilt(const std::source_location& operation = std::source_location::current());
