#pragma once

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Shared.h"
#include "net/TimerType.h"

// Waits on the server clock for the end of a craft or an expedition. Known by its type and id.
class TimerItem : public SharedSelf<TimerItem> {
public:
    using EndCallback = Callback<void(Shared<TimerItem>)>;

    TimerItem(TimerType type, int32_t id, int32_t endTimeAsSec, EndCallback endCallback)
        : _type(type), _id(id), _endTimeAsSec(endTimeAsSec), _endCallback(std::move(endCallback)) {}

    // False once it is over: at that moment it calls back.
    bool Update(int32_t curAsSec);

    bool _valid = true;
    TimerType _type;
    int32_t _id;
    int32_t _endTimeAsSec;  // Unix seconds of the server
    EndCallback _endCallback;
};
