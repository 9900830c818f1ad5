#include "lobby/select/SelectBattleWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/Helper_Account.h"
#include "ui/Helper_UI.h"
#include "ui/Localized.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SelectBattleWindow, MainWindow, FIELDS(runeDescObj, _helpList),
                   OPERATIONS(OnClickAdventure, OnClickTower, OnClickKingsTreasure))

Routine SelectBattleWindow::OnProcess_Open() {
    Init();
    co_await NextFrame();
}

Routine SelectBattleWindow::OnProcess_Close() { co_await NextFrame(); }

void SelectBattleWindow::Init() {
    ListenWhileOpen(AccountMgr::eventChangeRuneEnchantCount,
                    Bind<&SelectBattleWindow::notifyChangedRuneEnchantCount>(this));
    notifyChangedRuneEnchantCount(AccountMgr::Instance()->runeUpgradeCount());
    HelpTooltipMgr::Instance()->PrepareHelpList(_helpList);
}

void SelectBattleWindow::notifyChangedRuneEnchantCount(int32_t value) {
    Helper_UI::SetActive(runeDescObj, value >= 1);
}

void SelectBattleWindow::OnClickAdventure() { UIMgr::Instance()->OpenHere(WindowType::adventure); }

void SelectBattleWindow::OnClickTower() {
    if (AccountMgr::Instance()->runeUpgradeCount() > 0)
        return UIMgr::Instance()->OpenHere(SubWindowType::runeEnhance);
    OpenTower();
}

void SelectBattleWindow::OpenTower() {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    battle->InitTowerLevel();
    // Without a floor the preparation would be that of whichever battle was selected before.
    if (!battle->canPlayNoxTower) return Tell("ui_tower_closed");
    UIMgr::Instance()->OpenHere(WindowType::combatPrepare);
}

void SelectBattleWindow::OnClickKingsTreasure() {
    if (ContentsUnlockChecker::Instance()->IsContentUnlock(GDE_ContentsType::KingsTreasure))
        UIMgr::Instance()->OpenHere(WindowType::kingsTreasure);
    else
        Helper_Account::ShowContentsLockMsg(GDE_ContentsType::KingsTreasure);
}
