#pragma once

#include "core/Game.h"
#include "engine/world/Type.h"

// Whom the shop serves.
DESCRIBED_ENUM(AccountRoleType, int32_t, Role_Normal = 0, Role_IOSReview)
