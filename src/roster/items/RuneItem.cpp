#include "roster/items/RuneItem.h"

#include "data/GameDB.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "rules/RuneChance.h"

uint64_t RuneItem::GetOwner() const {
    const Shared<ActorData> wearer = ActorDataMgr::Instance()->GetActorHasItem(_serialID);
    return wearer ? wearer->actorSerialID() : 0;
}

int32_t RuneItem::GetUpgradeProbability(int32_t maplevel) const {
    return RuneChance::Get(*GameDB::Instance(), _script, _level, maplevel);
}
