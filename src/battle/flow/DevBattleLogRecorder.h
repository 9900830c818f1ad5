#pragma once

#include "core/managers/SingletonData.h"

// A developer's log of a battle. Nothing asks it for anything yet; it stands in line with the others, to be
// initialised and released with them.
class DevBattleLogRecorder : public SingletonData<DevBattleLogRecorder> {};
