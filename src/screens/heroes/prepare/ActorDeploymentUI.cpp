/*
 * Shows a team as one or two groups of unit slots. The group object picks by its melee and ranged
 * lists which ActorDeploymentUI to fill, and that one picks the layout made for its number of
 * units. The layout in use is remembered, so that Clear empties the slots of that layout alone.
 */
#include "screens/heroes/prepare/ActorDeploymentUI.h"

#include "engine/platform/Log.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(ActorDeploymentUI, Component,
                   FIELDS(firstList, secondList, thirdList, fourthList, fifthList))
DESCRIBE_COMPONENT(ActorDeploymentGroupUI, Component,
                   FIELDS(meleeActorGroup, rangeActorGroup, sameClassGroup, memberDeploymentText))

void ActorDeploymentUI::Init(const std::vector<BattleActorData>& _battle_actor_list) {
    Clear();
    GetObject()->SetActive(true);
    const size_t count = _battle_actor_list.size();
    _usingList = GetList(static_cast<int32_t>(count));
    if (_usingList.empty()) return Log::DebugError("invalid memberCount : " + std::to_string(count));
    // Entry i belongs to slot i, so an invalid entry leaves a gap instead of moving the others up.
    // The smaller size bounds the loop if a layout has fewer slots than units.
    for (size_t i = 0; i < std::min(count, _usingList.size()); ++i) {
        if (!_usingList[i] || !_battle_actor_list[i].IsValidActor()) continue;
        _usingList[i]->SetTeam(true);
        _usingList[i]->Init(_battle_actor_list[i]);
    }
}

void ActorDeploymentUI::Clear() {
    // The list is taken out before the loop, so a second Clear finds no slots and just hides the
    // object.
    for (const Ref<ActorSlotUI>& slot : std::exchange(_usingList, {})) {
        if (!slot) continue;
        slot->Clear();
        slot->SetTeam(false);
    }
    GetObject()->SetActive(false);
}

ActorDeploymentUI::Layout ActorDeploymentUI::GetList(int32_t _member_count) const {
    const Layout* const layouts[] = {&firstList, &secondList, &thirdList, &fourthList, &fifthList};
    // 3 gives layouts[2], the third list; 0 or 6 gives an empty layout, which Init reports.
    return _member_count >= 1 && _member_count <= 5 ? *layouts[_member_count - 1] : Layout();
}

void ActorDeploymentGroupUI::Init(const BattleActorDataGroup&) {
    Clear();
    UpdateMemberDeployment();
}

void ActorDeploymentGroupUI::Clear() {
    for (const Ref<ActorDeploymentUI>& group : {meleeActorGroup, rangeActorGroup, sameClassGroup})
        if (group) group->Clear();
    _meleeList.clear();
    _rangeList.clear();
}

// Reads the lists as they stand and hides no group, so the order is Clear, fill the lists, then
// this. With 3 and 0 units sameClassGroup shows the 3; with 2 and 3 each kind gets its own group.
void ActorDeploymentGroupUI::UpdateMemberDeployment() {
    Helper_UI::SetKey(memberDeploymentText, "ui_arena_match_enemyteam",
                      {std::to_string(meleeCount()), std::to_string(rangeCount())});
    if (_meleeList.empty() && _rangeList.empty()) {
        Log::DebugError("invalid member");
    } else if (_meleeList.empty() || _rangeList.empty()) {
        if (sameClassGroup) sameClassGroup->Init(_meleeList.empty() ? _rangeList : _meleeList);
    } else {
        if (meleeActorGroup) meleeActorGroup->Init(_meleeList);
        if (rangeActorGroup) rangeActorGroup->Init(_rangeList);
    }
}
