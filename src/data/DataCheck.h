#pragma once

#include "core/Game.h"

#include <set>
#include <string>
#include <vector>

class GameDB;

// Looks for ids in the design data that lead nowhere, for constants that are missing, for trophies that cannot be
// won, and for actors, skills and projectiles without the files or animations that they need.
class DataCheck {
public:
    // One line for each: "Skill 1011: AffectSkillID1 = 999 is not in SkillAffect". Empty when all hangs
    // together.
    static std::vector<std::string> Run(GameDB& game);

    // The rules of battle that no hero and no monster of any map ever sets off, so that nobody would see them
    // fail: "GDE_SkillResultType Pull", "boss with an ultimate".
    static std::vector<std::string> UnusedRules(const GameDB& game);

    // The keys of all texts that the design data needs, names and descriptions alike.
    static std::set<std::string> TextKeys(GameDB& game);
};
