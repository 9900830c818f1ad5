/*
 * Turns a list of candidates into an ordered one. AlignPriorityActorList chooses the order and
 * passes the work to one of the Align_ methods: the random one draws from a shrinking pool,
 * distance goes through Helper_Skill, and the values of a unit go through AlignBy and its
 * comparer. The sorted orders are built ascending in a scratch list, and GetAlignResultList then
 * copies or reverses them. The scratch lists belong to the object, so one ordering must end before
 * the next begins on the same instance.
 */
#include "battle/states/targeting/AlignPriorityTargetList.h"

#include "battle/actor/Actor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/states/targeting/SkillTargetComparer.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "roster/heroes/ActorSkillData.h"

// Built at the first call and kept until the program ends; callers share it, scratch lists
// included, and must not delete the pointer.
AlignPriorityTargetList* AlignPriorityTargetList::Instance() {
    static AlignPriorityTargetList instance;
    return &instance;
}

void AlignPriorityTargetList::AlignPriorityActorList(const Unit& owner,
                                                     const Shared<ActorSkillData>& skilldata,
                                                     const ActorRefs& source, ActorRefs& result,
                                                     GDE_TargetPriorityType forceFindType) {
    // Cleared ahead of the checks, so an early return leaves no old order behind. It also means
    // that source and result must be different lists, or the candidates would be gone before they
    // are read.
    result.clear();
    if (!owner || !skilldata || source.empty()) return;
    // A skill on oneself ignores the priority, even a forced one. The owner is entered once, and
    // only if the source holds him.
    if (skilldata->GetTargetType() == GDE_TargetType::Self) {
        if (std::ranges::count(source, owner) > 0) result.push_back(owner);
        return;
    }
    using enum GDE_TargetPriorityType;
    switch (const auto kind = forceFindType != None ? forceFindType : skilldata->GetTargetPriorityType()) {
        case Random: return Align_Random(source, result);
        case RandomRepeatable:  // each of its hits draws for itself
        case Distance:
        // RandomRepeatable arrives here too; as it is not DistanceDesc, it gets the ascending
        // order.
        case DistanceDesc: return Align_Distance(owner, source, result, kind == DistanceDesc);
        case TargetDefense:
        case TargetDefenseDesc: return Align_Defense(source, result, kind == TargetDefenseDesc);
        case TargetHP:
        case TargetHPDesc: return Align_RatioHP(source, result, kind == TargetHPDesc);
        case TargetAttackPower:
        case TargetAttackPowerDesc: return Align_AttackPower(source, result, kind == TargetAttackPowerDesc);
        case TargetMagicPower:
        case TargetMagicPowerDesc: return Align_MagicPower(source, result, kind == TargetMagicPowerDesc);
        case TargetMoveSpeed:
        case TargetMoveSpeedDesc: return Align_MoveSpeed(source, result, kind == TargetMoveSpeedDesc);
        default:
            Log::DebugError(FormatText("Skill priorityType is None. skill name='{0}' id='{1}'",
                                       skilldata->GetInName(), skilldata->GetSkillID()));
    }
}

void AlignPriorityTargetList::Align_Random(const ActorRefs& source, ActorRefs& result) {
    // Works on a copy, because each drawn unit is erased and the source must stay whole.
    ActorRefs& pool = _copyed_original_list;
    CopyOriginalActorList(source, pool);
    while (!pool.empty()) {
        // The upper bound is the last valid index of what is left. Three units draw from 0 to 2,
        // then 0 to 1, then 0 to 0, so each entry lands in the result once and the last one still
        // costs a draw.
        const auto drawn = pool.begin() + RandomizerBattle::Rand(0, static_cast<int32_t>(pool.size()) - 1);
        result.push_back(*drawn);
        pool.erase(drawn);
    }
}

void AlignPriorityTargetList::Align_Distance(const Unit& owner, const ActorRefs& source, ActorRefs& result,
                                             bool isDesc) {
    CopyOriginalActorList(source, _temp_sort_list);
    // Distance does not go through AlignBy: its comparer only reads the distance stored on the
    // unit, while SortDistance measures it from this owner.
    Helper_Skill::SortDistance(owner, _temp_sort_list);
    GetAlignResultList(_temp_sort_list, result, isDesc);
}

void AlignPriorityTargetList::Align_DistanceElement(const Unit& owner, const ActorRefs& source,
                                                    ActorRefs& result) {
    Align_Distance(owner, source, result, false);
}

void AlignPriorityTargetList::Align_Defense(const ActorRefs& source, ActorRefs& result, bool isDesc) {
    AlignBy(SkillTargetAlignType::Defense, source, result, isDesc);
}

void AlignPriorityTargetList::Align_RatioHP(const ActorRefs& source, ActorRefs& result, bool isDesc) {
    AlignBy(SkillTargetAlignType::RatioHP, source, result, isDesc);
}

void AlignPriorityTargetList::Align_AttackPower(const ActorRefs& source, ActorRefs& result, bool isDesc) {
    AlignBy(SkillTargetAlignType::AttackPower, source, result, isDesc);
}

void AlignPriorityTargetList::Align_MagicPower(const ActorRefs& source, ActorRefs& result, bool isDesc) {
    AlignBy(SkillTargetAlignType::MagicPower, source, result, isDesc);
}

void AlignPriorityTargetList::Align_MoveSpeed(const ActorRefs& source, ActorRefs& result, bool isDesc) {
    AlignBy(SkillTargetAlignType::MoveSpeed, source, result, isDesc);
}

void AlignPriorityTargetList::AlignBy(SkillTargetAlignType type, const ActorRefs& source, ActorRefs& result,
                                      bool isDesc) {
    CopyOriginalActorList(source, _temp_sort_list);
    // Sorted ascending whatever isDesc says; the direction is applied once, in the next step. A
    // descending comparer here would be turned round twice.
    SkillTargetComparer::GetComparer(type).Sort(_temp_sort_list);
    GetAlignResultList(_temp_sort_list, result, isDesc);
}

void AlignPriorityTargetList::GetAlignResultList(const ActorRefs& sorted, ActorRefs& result, bool isDesc) {
    // Replaces what the result held, unlike Align_Random, which appends.
    result = sorted;
    // With A and B equal and C lower, ascending gives C, A, B and descending gives B, A, C: the
    // tied pair swaps too.
    if (isDesc) std::ranges::reverse(result);
}

Ref<Actor> AlignPriorityTargetList::GetForceTarget(const Unit& owner) {
    return owner->tauntTarget() ? owner->tauntTarget() : owner->ForceTarget() ? owner->ForceTarget() : owner;
}

// RandomRepeatable is not counted here, although AlignPriorityActorList lists its candidates by
// distance.
bool AlignPriorityTargetList::IsDistanceAlignType(GDE_TargetPriorityType type) {
    return type == GDE_TargetPriorityType::Distance || type == GDE_TargetPriorityType::DistanceDesc;
}
