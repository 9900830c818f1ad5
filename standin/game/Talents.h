#pragma once

#include <set>

#include "Command.h"
#include "data/tables/DesignEnums.h"

class GameDB;

// What other commands need of the rules in HeroCommands.cpp.

// The levels that the hero has learned in that style; always 0 for the basic one.
int32_t StyleLevel(const GameDB& tables, const ServerDefHero& hero, GDE_SkillTalentType style);
// At a login: heroes get back the points for what an update has removed or made cheaper, and an ultimate that there is.
void UpdateTalents(Call& call);
// Opens the styles that wait for those steps of the guide, and answers them as a claim tells them.
ServerList<ServerDefTalentUnlock> OpenStyles(Call& call, const std::set<int32_t>& guideSteps);
