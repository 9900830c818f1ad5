#include "battle/flow/AutoRepeatBattleMgr.h"

#include "data/GameConst.h"

void AutoRepeatBattleMgr::SetUseAutoRepeat(bool on) {
    _remainedCount = on ? GameConst::MAX_AUTO_REPEAT_BATTLE_COUNT : 0;
}

void AutoRepeatBattleMgr::DecreaseRepeatCount() {
    if (useAutoRepeat() && --_remainedCount == 0) SetUseAutoRepeat(false);
}
