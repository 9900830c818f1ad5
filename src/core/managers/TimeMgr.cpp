#include "core/managers/TimeMgr.h"

#include "engine/Time.h"

float TimeMgr::GetDeltaTime() { return Time::DeltaTime(); }
float TimeMgr::GetTime() { return Time::SinceStart(); }
