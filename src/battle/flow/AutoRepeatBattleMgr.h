#pragma once

#include "core/SingletonData.h"

// Fights the same battle again and again while it is on and repeats are left.
class AutoRepeatBattleMgr : public SingletonData<AutoRepeatBattleMgr> {
public:
    bool useAutoRepeat() const { return _useAutoRepeat; }
    void SetUseAutoRepeat(bool on);
    bool isAbleAutoRepeat();
    void DecreaseRepeatCount();

private:
    bool _useAutoRepeat = false;
};
