#pragma once

#include "core/Game.h"

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/Type.h"

// A fault in a text that people write; `what()` names the line.
struct TableTextError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Design tables as people write them: cells between "|", the columns named like the record's fields.
//
//     # Comments and empty lines are skipped.
//     ID   | InName     | SkillType | SkillPower
//     1001 | skill_1001 | Active    | 1.5        | SplashRange = 2 | AreaEffectMaxTarget = 3
//
// Cells behind the last column set further fields of that one row. What a row leaves out is 0, false, empty, or
// None for an enum that has it. A new line of column names holds for the rows below it.
class TableText {
public:
    // The binary file that GDS_ManagerReader reads.
    static std::string ToBinary(const TypeInfo& record, std::string_view text);
};
