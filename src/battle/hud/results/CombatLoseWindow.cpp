/*
 * Shows what continuing costs and swaps between the button to pay and the one to the shop. The
 * gems are read once on opening, and each change of gems reported after that runs the same update,
 * so a purchase in the shop can bring the pay button back.
 */
#include "battle/hud/results/CombatLoseWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "net/account/CurrencyMgr.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(CombatLoseWindow, MainWindow, FIELDS(_desc, _txtCost, _btnOk, _btnShop),
                   OPERATIONS(OnClickLackDiamond))

Routine CombatLoseWindow::OnProcess_Open() {
    ListenWhileOpen(CurrencyMgr::eventChangedCurrency, Bind<&CombatLoseWindow::notifyChangedDiamond>(this));
    Init();
    co_await NextFrame();
}

Routine CombatLoseWindow::OnProcess_Close() { co_await NextFrame(); }

void CombatLoseWindow::Init() {
    Helper_UI::SetKey(_desc, "ui_msgbox_battlecontinue");
    UpdateDiamondCost(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem));
}

void CombatLoseWindow::UpdateDiamondCost(int32_t accountDiamond) {
    GDE_PriceType priceType{};
    int32_t cost = 0;
    SelectedBattle().GetContinuePrice(priceType, cost);
    if (!_txtCost) return;
    _txtCost->SetCustomText(Helper_UI::GetCostText(accountDiamond, cost));
    // Exactly one of the two is on: at a cost of 50, 50 gems show the first and 49 the second.
    Helper_UI::SetActive(_btnOk, accountDiamond >= cost);
    Helper_UI::SetActive(_btnShop, accountDiamond < cost);
}

void CombatLoseWindow::notifyChangedDiamond(GDE_PriceType priceType, int32_t value) {
    if (priceType == GDE_PriceType::Gem) UpdateDiamondCost(value);
}

void CombatLoseWindow::OnClickLackDiamond() { UIMgr::Instance()->OpenSubWindow(SubWindowType::inGameShop); }
