#pragma once

#include "core/Game.h"

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/world/Type.h"

// A fault in a text that people write; `what()` names the line.
struct TableTextError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Design tables as people write them: cells between "|", the columns named like the record's fields.
//
//     # Comments and empty lines are skipped.
//     *    | InName = skill_{ID} | AniSpeed = 1
//     ID   | SkillType | SkillPower
//     1001 | Active    | 1.5        | SplashRange = 2 | AreaEffectMaxTarget = 3
//
// A line with "*" says what the rows below have in common; "{ID}" stands for the id of each. Cells behind the
// last column set further fields of that one row. What is left out everywhere is 0, false, empty, or None for
// an enum that has it. New column names, or a new "*", begin anew for the rows below.
class TableText {
public:
    // The binary file that GDS_ManagerReader reads.
    static std::string ToBinary(const TypeInfo& record, std::string_view text);
};
