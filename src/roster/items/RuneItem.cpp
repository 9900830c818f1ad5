#include "roster/items/RuneItem.h"

#include "data/GameDB.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"

uint64_t RuneItem::GetOwner() const {
    const Shared<ActorData> wearer = ActorDataMgr::Instance()->GetActorHasItem(_serialID);
    return wearer ? wearer->actorSerialID() : 0;
}

int32_t RuneItem::GetUpgradeProbability(int32_t maplevel) const {
    if (_script && _level >= _script->MaxLevel) return 0;
    const int32_t difference = maplevel - _level;
    for (const auto& [id, row] : GameDB::Instance()->DB_ItemRuneUpgradeMgr.DataList)
        if (row->LevelDiff == difference) return row->UpgradeProb;
    return difference >= 1 ? 100 : 0;
}
