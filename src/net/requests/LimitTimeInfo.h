#pragma once

#include "net/packets/ServerRecords.h"

// How often the player has bought what may only be bought so often. Without a list nothing changes.
void LoadLimitTimeInfo(const Shared<std::vector<Shared<LimitItemInfo>>>& products);
