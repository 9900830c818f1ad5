#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// The buttons of a message box.
DESCRIBED_ENUM(MessageButtonType, int32_t, None = -1, OK, OK_CANCEL, YES_NO, ACCEPT_REFUSE, THIRD)
