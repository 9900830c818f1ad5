#pragma once

#include "core/managers/SingletonData.h"

// Recorded battles. Nothing asks for them yet, so it is never made.
class ReplayMgr : public SingletonData<ReplayMgr> {};
