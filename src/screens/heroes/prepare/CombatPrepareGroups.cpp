#include "screens/heroes/prepare/CombatPrepareGroups.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "engine/ui/Text.h"
#include "screens/heroes/info/LobbySkillSlot.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"
#include "ui/widgets/SpriteLists.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/widgets/ToggleUI.h"

DESCRIBE_COMPONENT(TeamSelectToggle, Component, FIELDS(toggleGroup), OPERATIONS(OnClickNonToggle))
DESCRIBE_COMPONENT(CombatStartGroup, Component,
                   FIELDS(blindImage, blindText, normalBattleGroup, repeatBattleGroup))
DESCRIBE_COMPONENT(CombatPositionBonus, Component, FIELDS(attackText, defenceText))
DESCRIBE_COMPONENT(CombatLeaderSkillBonus, Component,
                   FIELDS(melleLeaderSkillSlot, rangeLeaderSkillSlot, LeaderSkillAreaSpriteList))
DESCRIBE_COMPONENT(CombatPrepareSubGroup, Component, FIELDS())

// ---- TeamSelectToggle ----

void TeamSelectToggle::OnEnable() {
    if (!toggleGroup) return;
    int32_t open = SelectedBattle().maxTeamIndex();
    for (const Ref<ToggleUI>& toggle : toggleGroup->toggleList) {
        if (toggle) toggle->SetLockImage(open <= 0);
        --open;
    }
}

void TeamSelectToggle::OnClickToggle(int32_t, int32_t _cur_index, Ref<ToggleGroupUI> _groupUI) {
    if (_groupUI == toggleGroup) _toggleIndex = _tempIndex = _cur_index;
}

void TeamSelectToggle::SetToggleList(int32_t _cur_index) {
    if (toggleGroup) toggleGroup->SetToggleOnIndex(_cur_index);
}

// ---- CombatStartGroup ----

void CombatStartGroup::Init() {
    const GDE_MapType mapType = BattleDataMgr::Instance()->selectedMapType();
    SetBlindText(mapType);
    SetRepeatBattle(mapType);
}

void CombatStartGroup::SetBlindText(GDE_MapType mapType) {
    using enum GDE_MapType;
    const bool isDaily = mapType == DailyEquipExp || mapType == DailyTalentPoint || mapType == DailyGold;
    Helper_UI::Write(blindText, isDaily ? Localized("ui_dailydungeon_friend") : "");
    Helper_UI::SetActive(blindImage, isDaily);
}

void CombatStartGroup::SetRepeatBattle(GDE_MapType mapType) {
    using enum GDE_MapType;
    constexpr GDE_MapType repeatable[] = {Adventure, AdventureHard,    DailyEquipExp,
                                          Tower,     DailyTalentPoint, DailyGold};
    const bool repeats = std::ranges::count(repeatable, mapType) > 0;
    Helper_UI::SetActive(repeatBattleGroup, repeats);
    Helper_UI::SetActive(normalBattleGroup, !repeats);
}

// ---- CombatPositionBonus ----

void CombatPositionBonus::OnCreate() {
    Helper_UI::SetKey(attackText, "ui_positionbonus_attack", {"0"});
    Helper_UI::SetKey(defenceText, "ui_positionbonus_defence", {"0"});
    if (attackText) _parentObj = attackText->GetObject()->GetParent();
}

void CombatPositionBonus::SetActive(bool _active) { Helper_UI::SetActive(_parentObj, _active); }
