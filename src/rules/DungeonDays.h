#pragma once

#include "core/util/DateTime.h"
#include "data/tables/DesignEnums.h"

class GameDB;

// Which daily dungeon is open on which day of the week.
struct DungeonDays {
    static bool IsOpen(const GameDB& tables, GDE_MapType type, DayOfWeek day);
};
