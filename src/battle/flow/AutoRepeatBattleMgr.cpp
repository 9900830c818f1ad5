#include "battle/flow/AutoRepeatBattleMgr.h"

#include "core/NotBuilt.h"

void AutoRepeatBattleMgr::SetUseAutoRepeat(bool) { NotBuilt(); }

bool AutoRepeatBattleMgr::isAbleAutoRepeat() {
    NotBuilt();
    return false;
}

void AutoRepeatBattleMgr::DecreaseRepeatCount() { NotBuilt(); }
