#pragma once

#include <string>

#include "Content.h"

// Makes up what the design tables, the animations and the code mention but nobody has made: icons, sounds,
// music, effects, models. `content` must hold everything else already. What takes time to make is kept in
// `cacheFolder`.
void AddStandIns(const std::string& contentFolder, const std::string& cacheFolder, Content& content);
