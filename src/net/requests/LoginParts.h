#pragma once

#include "net/packets/ServerRecords.h"

// Parts of the login's reply that others bring too. Without a record nothing changes.

// How often the player has bought what may only be bought so often.
void LoadLimitTimeInfo(const Shared<std::vector<Shared<LimitItemInfo>>>& products);
void LoadAttendance(const Shared<ServerDefAttendance>& attendance);
