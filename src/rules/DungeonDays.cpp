#include "rules/DungeonDays.h"

#include "data/GameDB.h"
#include "data/tables/BattleTables.h"

bool DungeonDays::IsOpen(const GameDB& tables, GDE_MapType type, DayOfWeek day) {
    const DataRef<GDS_BattleDailyDungeon> row = tables.FindBattleDailyDungeon(ToInt(day) + 1);
    return row && ((type == GDE_MapType::DailyGold && row->DailyGold) ||
                   (type == GDE_MapType::DailyEquipExp && row->DailyEquipExp) ||
                   (type == GDE_MapType::DailyTalentPoint && row->DailyTalentPoint));
}
