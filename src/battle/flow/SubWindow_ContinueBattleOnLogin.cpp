#include "battle/flow/SubWindow_ContinueBattleOnLogin.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "data/tables/BattleTables.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "ui/Localized.h"
#include "ui/localize/LocalizeString.h"

DESCRIBE_COMPONENT(SubWindow_ContinueBattleOnLogin, SubWindow, FIELDS(place),
                   OPERATIONS(OnClickConfirm, OnClickCancel))

Routine SubWindow_ContinueBattleOnLogin::OnProcess_Open() {
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    const std::string name =
        handle->curTowerScript
            ? Localized("ui_tower_floor", {std::to_string(handle->curTowerScript->MapLevel)})
            : handle->curMapName();
    place->SetLocaleKey("ui_continuebattle_place", {name, std::to_string(handle->curSectorIndex + 1),
                                                    std::to_string(handle->GetMaxSector())});
    co_await NextFrame();
}

Routine SubWindow_ContinueBattleOnLogin::OnProcess_Close() { co_await NextFrame(); }

// It stays until the map comes: after a refusal the player can still give the battle up.
void SubWindow_ContinueBattleOnLogin::OnClickConfirm() {
    SelectedBattle().TryStartBattle(true, true);
    AutoPopupMgr::Instance()->RemoveAutoPopup(SubWindowType::continueBattleOnLogin, true);
}

void SubWindow_ContinueBattleOnLogin::OnClickCancel() {
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    if (handle->isSendStartBattle()) return;
    handle->TryCancelBattle();
    CloseWindow();
    AutoPopupMgr::Instance()->RemoveAutoPopup(SubWindowType::continueBattleOnLogin, true);
}
