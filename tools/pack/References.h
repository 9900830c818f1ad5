#pragma once

#include <map>
#include <set>
#include <string>

#include "Content.h"

// Which bundles must be open for all references in the files of a bundle to lead somewhere: its own
// dependencies and theirs, because the game opens only those that the patch list names. Names that nobody
// has, or several bundles have, are told on the error output.
std::map<std::string, std::set<std::string>> FindDependencies(const Content& content);
