/*
 * Opening ends the battle as a defeat, leaves the window standing for a second and then shows the
 * login.
 */
#include "battle/hud/results/CombatIntroResultWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "screens/login/LoginObserver.h"

DESCRIBE_COMPONENT(CombatIntroResultWindow, MainWindow, FIELDS())

Routine CombatIntroResultWindow::OnProcess_Open() {
    SelectedBattle().TryFinishBattle(BattleFinishType::Lose);
    co_await WaitSeconds(1);
    LoginObserver::ShowLoginUI();
    co_await NextFrame();
}

Routine CombatIntroResultWindow::OnProcess_Close() { co_await NextFrame(); }
