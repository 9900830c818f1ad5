#pragma once

#include "battle/states/SkillTypes.h"

// Compares two units by one of their values. Ascending, a missing unit comes last; descending, first.
struct ActorComparer {
    int32_t Compare(const Ref<Actor>& left, const Ref<Actor>& right) const;
    void Sort(ActorRefs& units) const;  // equal ones keep their order

    float (*key)(Actor& unit);
    bool isDescending = false;
};

extern const ActorComparer SkillTargetComparer_Distance;  // as Helper_Skill::SortDistance last measured it
extern const ActorComparer SkillTargetComparer_PDefense;
extern const ActorComparer SkillTargetComparer_RatioHP;
extern const ActorComparer SkillTargetComparer_RatioHaste;
extern const ActorComparer SkillTargetComparer_RatioHaste_Desc;
extern const ActorComparer SkillTargetComparer_AttackPower;
extern const ActorComparer SkillTargetComparer_MagicPower;
extern const ActorComparer SkillTargetComparer_MoveSpeed;
extern const ActorComparer SkillTargetComparer_AttackRange;

// The comparers by kind of order.
class SkillTargetComparer {
public:
    // That for distance when the type is unknown.
    static const ActorComparer& GetComparer(SkillTargetAlignType alignType);

    static const ActorComparer& GetDistance() { return SkillTargetComparer_Distance; }
    static const ActorComparer& GetDefense() { return SkillTargetComparer_PDefense; }
    static const ActorComparer& GetRatioHP() { return SkillTargetComparer_RatioHP; }
    static const ActorComparer& GetRatioHasteDesc() { return SkillTargetComparer_RatioHaste_Desc; }
    static const ActorComparer& GetAttackPower() { return SkillTargetComparer_AttackPower; }
    static const ActorComparer& GetMagicPower() { return SkillTargetComparer_MagicPower; }
    static const ActorComparer& GetRatioMoveSpeed() { return SkillTargetComparer_MoveSpeed; }
};
