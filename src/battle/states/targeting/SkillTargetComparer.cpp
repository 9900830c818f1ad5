/*
 * Orders units by a single number read from each. An ActorComparer joins a key function with a
 * direction, the constants below supply one for each value, and GetComparer finds the right one by
 * the kind of order asked for.
 */
#include "battle/states/targeting/SkillTargetComparer.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"

int32_t ActorComparer::Compare(const Ref<Actor>& left, const Ref<Actor>& right) const {
    // Settles missing units: only the left one missing gives 1 - 0 = 1, so it goes last; both
    // missing gives 0. A descending comparer flips this sign as well.
    int32_t order = static_cast<int32_t>(!left) - static_cast<int32_t>(!right);
    if (left && right) {
        const float leftKey = key(*left), rightKey = key(*right);
        order = leftKey < rightKey ? -1 : rightKey < leftKey ? 1 : 0;
    }
    return isDescending ? -order : order;
}

void ActorComparer::Sort(ActorRefs& units) const {
    // Only a result below 0 counts as before. Accepting 0 would break the strict ordering that
    // stable_sort requires.
    std::ranges::stable_sort(units,
                             [&](const Ref<Actor>& a, const Ref<Actor>& b) { return Compare(a, b) < 0; });
}

// The getter is a template argument, so each instance is a plain function that fits the key
// pointer.
template <float (ActorStatus::*Get)() const> static float StatusOf(Actor& unit) {
    return (unit.actorStatus().*Get)();
}
static float DistanceOf(Actor& unit) { return unit.distanceOfSkillTarget; }
static float HasteOf(Actor& unit) { return unit.actorStatus().GetAbil(GDE_AbilityType::RatioHaste); }

const ActorComparer SkillTargetComparer_Distance{DistanceOf};
const ActorComparer SkillTargetComparer_PDefense{StatusOf<&ActorStatus::GetPDefense>};
const ActorComparer SkillTargetComparer_RatioHP{StatusOf<&ActorStatus::GetCurHPRatio>};
const ActorComparer SkillTargetComparer_RatioHaste{HasteOf};
const ActorComparer SkillTargetComparer_RatioHaste_Desc{HasteOf, true};
const ActorComparer SkillTargetComparer_AttackPower{StatusOf<&ActorStatus::GetAttackPower>};
const ActorComparer SkillTargetComparer_MagicPower{StatusOf<&ActorStatus::GetMagicPower>};
const ActorComparer SkillTargetComparer_MoveSpeed{StatusOf<&ActorStatus::GetMoveSpeed>};
const ActorComparer SkillTargetComparer_AttackRange{StatusOf<&ActorStatus::GetAttackRange>};

const ActorComparer& SkillTargetComparer::GetComparer(SkillTargetAlignType alignType) {
    // The position is the value of SkillTargetAlignType, so both must change together. The haste
    // entry is the one that sorts descending.
    static const ActorComparer* const _comparerArray[] = {
        &GetDistance(),    &GetDefense(),    &GetRatioHP(),       &GetRatioHasteDesc(),
        &GetAttackPower(), &GetMagicPower(), &GetRatioMoveSpeed()};
    // A negative value becomes a huge index here and so falls back to distance as well.
    const auto index = static_cast<size_t>(alignType);
    return index < std::size(_comparerArray) ? *_comparerArray[index] : GetDistance();
}
