#include "rules/RuneChance.h"

#include "data/GameDB.h"
#include "data/tables/ItemTables.h"

int32_t RuneChance::Get(const GameDB& tables, const DataRef<GDS_ItemRune>& row, int32_t level,
                        int32_t mapLevel) {
    if (row && level >= row->MaxLevel) return 0;
    const int32_t difference = mapLevel - level;
    for (const auto& [id, step] : tables.DB_ItemRuneUpgradeMgr.DataList)
        if (step->LevelDiff == difference) return step->UpgradeProb;
    return difference >= 1 ? 100 : 0;
}
