#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The page that covers the screen while something loads.
DESCRIBED_ENUM(LoadPageType, int32_t, None = 0, LoadPage_Intro, LoadPage_Normal, LoadPage_Lobby,
               LoadPage_Prologue)

DESCRIBED_ENUM(LoadIntroType, int32_t, None = 0, Login, Intro)
