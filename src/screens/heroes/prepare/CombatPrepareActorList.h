#pragma once

#include <array>

#include "battle/states/macros/MacroTypes.h"
#include "engine/world/Component.h"
#include "engine/world/Shared.h"
#include "roster/heroes/ActorListTypes.h"

namespace engine {
class ScrollView;
}

class ActorCardSlotUI;
class ActorData;
class ActorDataList;
class ActorSlotScroll;
class DropDownMenuUI;
class ScrollContent_ActorCardSlotUI;

// What the two hero lists of the preparation share: the heroes outside the current team, in the order that a
// menu chooses. Its entries are those of CombatPrepareAlignType.
class CombatPrepareListBase : public Component {
    DESCRIBED_COMPONENT
public:
    CombatPrepareListBase();

    virtual void OnClickAlign(int32_t _index);
    virtual void OnClickAlignArrow();  // the direction is only remembered: the list does not follow it
    ActorDataAlignType GetAlignType(int32_t _win_align_type);  // and chooses it; Level for an unknown entry
    bool GetCombatPrepareAlignState(ActorDataAlignType _align_type) const;

    void OnChangedBattleTeamMember(BattleTeamType /*_team_type*/) { RefreshList(); }
    void OnChangedBattleTeamIndex(BattleTeamType /*_team_type*/, int32_t /*_index*/) { RefreshList(); }
    void RefreshList();
    const Shared<ActorDataList>& GetActorDataList() const { return _actorDataList; }
    virtual void NotifyChangedActorDataList() {}
    Shared<ActorData> GetActorData(int32_t /*_index*/) const { return nullptr; }
    void OnScrollUpdateActorListItem(int32_t /*_item_index*/, Ref<ActorCardSlotUI> /*_instance*/) {}
    void UpdateValidActorCount() {}

    Ref<DropDownMenuUI> dropdownMenu;

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    const Shared<ActorDataList> _actorDataList;

private:
    ActorDataAlignType _alignType = ActorDataAlignType::Level;
    std::array<bool, 3> _alignUp{};  // by menu entry
};

// The slots of the battle team.
class CombatPrepareActorList : public CombatPrepareListBase {
    DESCRIBED_COMPONENT
public:
    void Init();
    void OnActorRefresh();
    void OnChangedLeader(uint64_t newLeader);
    void OnReloadDeployTeam() {}

    Ref<ActorSlotScroll> actorScroll;

protected:
    void OnCreate() override;
    void OnEnable() override;
};

// A card for each of the other heroes; the cards show what their template shows.
class CombatPrepare_ActorList : public CombatPrepareListBase {
    DESCRIBED_COMPONENT
public:
    void OnClickAlign(int32_t _index) override;
    void OnClickAlignArrow() override;
    void NotifyChangedActorDataList() override { ReflashListUI(); }
    void ReflashListUI();
    void ReloadActorDataList() { RefreshList(); }

    Ref<ScrollView> actorScrollRect;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    Ref<ScrollContent_ActorCardSlotUI> _actorScrollContent;
};
