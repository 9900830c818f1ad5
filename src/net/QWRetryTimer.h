#pragma once

#include <cstdint>

#include "core/Game.h"
#include "engine/Time.h"

// Tells when the wait for a reply is over. Runs from the moment it is made, by real time.
class QWRetryTimer {
public:
    explicit QWRetryTimer(int32_t timeoutMS)
        : _start(Time::RealSinceStart()), _timeoutMS(static_cast<float>(timeoutMS)) {}

    // True once the time is up; a timer of no length never is.
    bool Update() {
        _elapsed = Time::RealSinceStart() - _start;
        return _timeoutMS > 0 && _elapsed >= _timeoutMS / 1000;
    }
    float Elapsed() const { return _elapsed; }
    void Finish() {}

private:
    float _start;  // seconds
    float _elapsed = 0;
    float _timeoutMS;
};
