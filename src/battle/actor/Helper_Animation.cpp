/*
 * Translates both ways through one table, searched from the top, with a flag that marks the rows
 * valid for the way back.
 */
#include "battle/actor/Helper_Animation.h"

namespace {

struct Action {
    std::string_view name;
    ANIM_STATE state;
    // Picks the row that names a state: "Attack" and "Attack_1" both give ATTACK_1, but ATTACK_1
    // gives back "Attack".
    bool namesState;
};
constexpr Action actions[] = {
    {"Attack", ANIM_STATE::ATTACK_1, true},    {"Attack_1", ANIM_STATE::ATTACK_1, false},
    {"Attack_2", ANIM_STATE::ATTACK_2, false}, {"Attack_3", ANIM_STATE::ATTACK_3, false},
    {"Skill1", ANIM_STATE::SKILL_1, true},     {"Skill2", ANIM_STATE::SKILL_2, true},
    {"Skill3", ANIM_STATE::SKILL_3, true},
};

}  // namespace

ANIM_STATE Helper_Animation::ConvertAnimState(std::string_view action_type) {
    for (const Action& action : actions)
        if (action.name == action_type) return action.state;
    return ANIM_STATE::END;
}

std::string_view Helper_Animation::ConvertAnimState(ANIM_STATE anim_state) {
    // ATTACK_2 and ATTACK_3 have no marked row and so end in the empty name.
    for (const Action& action : actions)
        if (action.namesState && action.state == anim_state) return action.name;
    return {};
}
