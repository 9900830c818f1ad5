#pragma once

#include <string>

#include "core/Game.h"

// Marks around slow work. They are switched off; InnerTimeDiff measures a single piece of work by hand.
struct Profile_TimeDiff {
    static void Start(const std::string& /*arg*/) {}
    static void End() {}
};

class InnerTimeDiff {
public:
    void Start(const std::string& arg);
    void End();  // debug builds log what took longer than a millisecond

private:
    std::string Arg;
    float StartTime = 0;
};
