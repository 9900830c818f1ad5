#pragma once

#include "battle/states/SkillTypes.h"
#include "data/tables/DesignEnums.h"

// Puts the candidates of a skill in the order that its priority asks for. A descending order is the exact
// reverse of the ascending one, ties included.
class AlignPriorityTargetList {
public:
    using Unit = Ref<Actor>;

    static AlignPriorityTargetList* Instance();

    // Empty for a priority that is no order. `forceFindType` None: the skill's own.
    void AlignPriorityActorList(const Unit& owner, const Shared<ActorSkillData>& skilldata,
                                const ActorRefs& source, ActorRefs& result,
                                GDE_TargetPriorityType forceFindType);

    // Appends to the result; draws from the battle's numbers.
    void Align_Random(const ActorRefs& source, ActorRefs& result);
    void Align_Distance(const Unit& owner, const ActorRefs& source, ActorRefs& result, bool isDesc);
    void Align_DistanceElement(const Unit& owner, const ActorRefs& source, ActorRefs& result);
    void Align_Defense(const ActorRefs& source, ActorRefs& result, bool isDesc);
    void Align_RatioHP(const ActorRefs& source, ActorRefs& result, bool isDesc);
    void Align_AttackPower(const ActorRefs& source, ActorRefs& result, bool isDesc);
    void Align_MagicPower(const ActorRefs& source, ActorRefs& result, bool isDesc);
    void Align_MoveSpeed(const ActorRefs& source, ActorRefs& result, bool isDesc);

    static void CopyOriginalActorList(const ActorRefs& source, ActorRefs& destination) {
        destination = source;
    }
    static void GetAlignResultList(const ActorRefs& sorted, ActorRefs& result, bool isDesc);
    static Unit GetForceAffectTarget(const ActorRefs&) { return nullptr; }
    static Unit GetForceTarget(const Unit& owner);  // who taunts it, else whom it was sent at, else itself
    static bool IsDistanceAlignType(GDE_TargetPriorityType type);

private:
    void AlignBy(SkillTargetAlignType type, const ActorRefs& source, ActorRefs& result, bool isDesc);

    ActorRefs _temp_sort_list;
    ActorRefs _copyed_original_list;
};
