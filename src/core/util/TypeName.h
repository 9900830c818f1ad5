#pragma once

#include <string>
#include <typeinfo>

#include "core/Game.h"

// The name of a class as it stands in the source.
std::string TypeName(const std::type_info& type);
