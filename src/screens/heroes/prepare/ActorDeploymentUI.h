#pragma once

#include <vector>

#include "battle/flow/BattleActorData.h"
#include "engine/world/Component.h"

class ActorSlotUI;
class LocalizeString;

// One to five units, in a layout of their own for each number.
class ActorDeploymentUI : public Component {
    DESCRIBED_COMPONENT
public:
    using Layout = std::vector<Ref<ActorSlotUI>>;

    void Init(const std::vector<BattleActorData>& _battle_actor_list);
    void Clear();                                 // and hides it
    Layout GetList(int32_t _member_count) const;  // empty when there is none

    Layout firstList, secondList, thirdList, fourthList, fifthList;

private:
    Layout _usingList;
};

// A team, parted into those who fight near and far. Nothing sorts a team into its two lists.
class ActorDeploymentGroupUI : public Component {
    DESCRIBED_COMPONENT
public:
    void Init(const BattleActorDataGroup& _actor_group);
    void Clear();
    void UpdateMemberDeployment();
    int32_t meleeCount() const { return static_cast<int32_t>(_meleeList.size()); }
    int32_t rangeCount() const { return static_cast<int32_t>(_rangeList.size()); }

    Ref<ActorDeploymentUI> meleeActorGroup;
    Ref<ActorDeploymentUI> rangeActorGroup;
    Ref<ActorDeploymentUI> sameClassGroup;  // when all are of one kind
    Ref<LocalizeString> memberDeploymentText;
    std::vector<BattleActorData> _meleeList;
    std::vector<BattleActorData> _rangeList;
};
