#include "ui/windows/UIControl_BattleResultWindow.h"

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "net/AwaitReply.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(UIControl_BattleResultWindow, Component, FIELDS(),
                   OPERATIONS(OpenResultWindow, TryFinishBattleAsLose))

void UIControl_BattleResultWindow::OpenResultWindow() {
    UIMgr::Instance()->OpenWindow(WindowType::winReward);
}

void UIControl_BattleResultWindow::TryFinishBattleAsLose() {
    // A fight that was paid for a moment ago goes on.
    if (!RefuseWhileWaiting()) SelectedBattle().TryFinishBattle(BattleFinishType::Lose);
}
