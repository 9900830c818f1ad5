#include "net/TimerItem.h"

#include "engine/platform/Log.h"

bool TimerItem::Update(int32_t curAsSec) {
    if (!_valid) return false;
    if (int64_t{_endTimeAsSec} - curAsSec > 0) return true;
    _valid = false;  // first: whatever happens in the call, it happens once
    Log::Guarded("the end of a timer", [&] { _endCallback(Self()); });
    return false;
}
