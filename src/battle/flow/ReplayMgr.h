#pragma once

#include "core/managers/SingletonData.h"

// Recorded battles. Nothing asks it for anything yet; it stands in line with the others, to be initialised
// and released with them.
class ReplayMgr : public SingletonData<ReplayMgr> {};
