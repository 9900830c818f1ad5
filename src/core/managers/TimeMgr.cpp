#include "core/managers/TimeMgr.h"

#include "engine/Time.h"

float TimeMgr::GetDeltaTime() const { return Time::DeltaTime(); }
float TimeMgr::GetTime() const { return Time::SinceStart(); }
