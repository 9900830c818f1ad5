#include "battle/flow/BattleActorData.h"

#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/LobbyActor_Status.h"

BattleActorData BattleActorData::OfHero(const ActorData& hero, int32_t slot) {
    BattleActorData data;
    data.actorSerial = hero.actorSerialID();
    data.actorID = hero.actorID();
    data.actorLevel = hero.actorLevel();
    data.leaderSkill = hero.leaderSkill();
    data.startSlotIndex = data.slotIndex = data.fixedFieldPosIndex = slot;
    data.presetIndex = hero.presetSlot;
    return data;
}

void BattleActorData::InitData(int32_t actor_id, int32_t level, bool boss, bool mapBoss, int32_t aiLevel,
                               int32_t hpGaugeCount) {
    actorID = actor_id;
    actorLevel = level;
    isBoss = boss;
    isMapBoss = mapBoss;
    _aiLevel = aiLevel;
    _hpGaugeCount = std::max(hpGaugeCount, 1);
    _status = MakeShared<LobbyActor_Status>();
    if (GameDB::Instance()->FindActor(actorID)) _status->Init(*this);
}

int32_t BattleActorData::GetAIGroupID() const {
    const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(actorID);
    return row ? row->AIGroupID : 0;
}

GDE_ActorGradeType BattleActorData::GetActorGrade() const {
    const DataRef<GDS_Actor> row = GameDB::Instance()->FindActor(actorID);
    return row ? row->ActorGradeType : GDE_ActorGradeType::None;
}

BattleActorData BattleActorData::OfSpawner(const GDS_Spawner& row) {
    BattleActorData data;
    data.actorID = row.ActorID;
    data.actorLevel = row.ActorLevel;
    data.isBoss = row.IsBoss;
    data.isMapBoss = row.IsMapBoss;
    data._playWakeupCine = row.PlayReadyCine;
    data._aiLevel = row.AILevel;
    data._hpGaugeCount = std::max(row.BossHPG, 1);
    data._dieAniType = row.DieAniType;
    data._bPlayDeathAni = row.DieAniType == GDE_DieAniType::None;
    return data;
}

BattleActorData BattleActorDataGroup::GetActor(int32_t index) const {
    return index >= 0 && index < slotCount() ? actorList[static_cast<size_t>(index)] : BattleActorData();
}
