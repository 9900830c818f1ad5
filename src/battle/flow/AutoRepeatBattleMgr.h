#pragma once

#include "core/managers/SingletonData.h"

// Fights the same battle again and again while it is on and repeats are left.
class AutoRepeatBattleMgr : public SingletonData<AutoRepeatBattleMgr> {
public:
    bool useAutoRepeat() const { return _remainedCount > 0; }
    void SetUseAutoRepeat(bool on);  // on: with all repeats
    bool isAbleAutoRepeat() const { return useAutoRepeat(); }
    void DecreaseRepeatCount();  // the last one switches it off

private:
    int32_t _remainedCount = 0;
};
