#pragma once

#include <optional>

#include "battle/states/SkillTypes.h"

// What the skill state and the rush states share.
class Helper_FSMSkill {
public:
    // Hands at most one due hit or shot of the playing clip to the attack pipeline; true when it did.
    static bool Execute_SkillAttack(Actor& owner, const Shared<SkillInfo>& usingSkill,
                                    bool isFromSpecialSkill, float specialSkillPower, float _delta_time);
    // One of the targets that are still in reach, at random.
    static std::optional<ActorRefs> GetNewOneRepeatableTarget(Actor& owner, const ActorRefs& targets,
                                                              const Shared<ActorSkillData>& skilldata);
    // Of its first target, with the bonus for staying with the same one.
    static bool IsChosenSkillInRange(Actor& owner);
    static void UpdateMainActorTarget(Actor& owner);  // if it is the hero that the player steers

    static void StopDarkEffect(Actor& owner);
    // Counts the use of the current skill in stacks and in affects that last for a number of attacks.
    static void CountSkillUse(Actor& owner);
    static void Common_Exit(Actor& owner);
};
