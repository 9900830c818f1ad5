#include "roster/items/RuneItem.h"

#include "data/GameDB.h"

int32_t RuneItem::GetUpgradeProbability(int32_t maplevel) const {
    if (_script && _level >= _script->MaxLevel) return 0;
    const int32_t difference = maplevel - _level;
    for (const auto& [id, row] : GameDB::Instance()->DB_ItemRuneUpgradeMgr.DataList)
        if (row->LevelDiff == difference) return row->UpgradeProb;
    return difference >= 1 ? 100 : 0;
}
