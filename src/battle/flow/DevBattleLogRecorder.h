#pragma once

#include "core/managers/SingletonData.h"

// A developer's log of a battle. Nothing asks for it yet, so it is never made.
class DevBattleLogRecorder : public SingletonData<DevBattleLogRecorder> {};
