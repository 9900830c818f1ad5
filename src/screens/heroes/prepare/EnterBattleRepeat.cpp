/*
 * Shows the repeat switch for the selected battle and passes its state to AutoRepeatBattleMgr,
 * where a tap reads it back. On enabling, the lock is worked out, repeating is switched off and
 * the lock mark is shown to match.
 */
#include "screens/heroes/prepare/EnterBattleRepeat.h"

#include "battle/flow/AutoRepeatBattleMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandleKinds.h"
#include "engine/ui/WidgetAnimator.h"
#include "lobby/select/MapDataMgr.h"
#include "ui/Helper_UI.h"

DESCRIBE_COMPONENT(EnterBattleRepeat, Component, FIELDS(animator, lockObject), OPERATIONS(ToggleRepeatBattle))

void EnterBattleRepeat::OnEnable() {
    CheckLock();
    SetRepeatBattle(false);
    Helper_UI::SetActive(lockObject, _is_Active);
}

void EnterBattleRepeat::CheckLock() {
    const BattleHandle& battle = SelectedBattle();
    const Shared<MapDataMgr> maps = MapDataMgr::Instance();
    switch (battle.curMapType()) {
        case GDE_MapType::Adventure: _is_Active = !maps->IsClearedCurMap(); break;
        case GDE_MapType::DailyEquipExp:
        case GDE_MapType::DailyTalentPoint:
        case GDE_MapType::DailyGold:
            // Locked while the map's difficulty is above dailyDungeonDiff: with 2 there, a map of
            // difficulty 3 is locked and one of 2 is open.
            _is_Active =
                maps->dailyDungeonDiff < BattleHandle_Daily::FindDailyDungeonDifficulty(battle.curMapID());
            break;
        // Other map types keep the lock as it was, which is open at first.
        default: break;
    }
}

void EnterBattleRepeat::SetRepeatBattle(bool _isOn) {
    if (animator) animator->SetBool("on", _isOn);
    AutoRepeatBattleMgr::Instance()->SetUseAutoRepeat(_isOn);
}

void EnterBattleRepeat::ToggleRepeatBattle() {
    if (!_is_Active && AutoRepeatBattleMgr::Instance()->useAutoRepeat()) SetRepeatBattle(false);
}
