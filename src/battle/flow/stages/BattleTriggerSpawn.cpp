#include "battle/flow/stages/BattleTriggerSpawn.h"

#include "battle/actor/Actor.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/hud/BattleUI.h"
#include "data/GameConst.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(BattleSpawnPoint, Component, FIELDS(number, wakeRadius, delay))
DESCRIBE_COMPONENT(BattleTriggerSpawnMonster, BattleTriggerBase, FIELDS(alarmMsg))
DESCRIBE_COMPONENT(BattleTriggerTimerSpawnMonster, BattleTriggerSpawnMonster, FIELDS())
DESCRIBE_COMPONENT(BattleTriggerNPC, BattleTriggerBase, FIELDS())

namespace {

void LogNoSpawner(const BattleStage& stage, int32_t spawnID) {
    Log::Error("-No Spawner : map : " + std::to_string(stage.map()->ID) +
               " , spawnID : " + std::to_string(spawnID));
}

bool AnyStands(const std::vector<Ref<Actor>>& units) { return std::ranges::any_of(units, Stands); }

}  // namespace

void BattleSpawnPoint::Place(BattleActorData& data) const {
    data.spawnPos = GetTransform().GetPosition();
    data.spawnRot = GetTransform().GetRotation();
    data._useIdleReady = wakeRadius > 0 || data._playWakeupCine;
    data._WakeReadyRadius = wakeRadius;
}

void BattleTriggerSpawnMonster::OnRun() {
    _waiting = ComponentsOfChildren<BattleSpawnPoint>(*this);
    _monsters.clear();
    _bosses.clear();
    _steps = 0;
    if (_waiting.empty()) LogEmpty();
    if (_stage->CurBattleUI && !alarmMsg.empty()) _stage->CurBattleUI->SetAlarmMsg(alarmMsg);
    SpawnWhatIsDue();
}

bool BattleTriggerSpawnMonster::UpdateTrigger() {
    ++_steps;
    SpawnWhatIsDue();
    return !_waiting.empty() || _stage->IsWaitBossDie() || AnyStands(_bosses.empty() ? _monsters : _bosses);
}

void BattleTriggerSpawnMonster::SpawnWhatIsDue() {
    const float elapsed = (static_cast<float>(_steps) + 0.5f) * GameConst::FIXED_UPDATE_DELTA_TIME;
    std::vector<Ref<Actor>> wave;
    std::erase_if(_waiting, [&](const Ref<BattleSpawnPoint>& point) {
        if (DelayOf(*point) > elapsed) return false;
        if (const Ref<Actor> monster = Spawn(*point)) wave.push_back(monster);
        return true;
    });
    if (!wave.empty()) BattleStage::SetFirstAttackCoolTimes(wave);
}

Ref<Actor> BattleTriggerSpawnMonster::Spawn(const BattleSpawnPoint& point) {
    const int32_t sectorIndex = SelectedBattle().curSectorIndex;
    std::optional<BattleActorData> data = _stage->FindSpawner(sectorIndex, point.number);
    if (!data) {
        LogNoSpawner(*_stage, BattleStage::SpawnerID(sectorIndex, point.number));
        return nullptr;
    }
    point.Place(*data);
    const Ref<Actor> monster = BattleStage::CreateActorInField(_stage, ActorType::Enemy, *data,
                                                               _stage->startActorState(), ActorFlag::None);
    if (!monster) return nullptr;
    _monsters.push_back(monster);
    if (!monster->isBossActor()) return monster;
    _bosses.push_back(monster);
    if (!data->_useIdleReady) _stage->UpdateBossUI();
    return monster;
}

void BattleTriggerNPC::OnRun() {
    if (!_stage->GetAlly()) Spawn(*_stage, BattleActorData::fullHealth);
}

Ref<Actor> BattleTriggerNPC::Spawn(BattleStage& stage, int32_t health) const {
    const std::vector<Ref<BattleSpawnPoint>> points = ComponentsOfChildren<BattleSpawnPoint>(*this);
    if (points.empty()) {
        LogEmpty();
        return nullptr;
    }
    const BattleSpawnPoint& point = *points.front();
    const DataRef<GDS_Spawner> row = GameDB::Instance()->FindSpawnerActorInfo(stage.map()->ID, point.number);
    if (!row) {
        LogNoSpawner(stage, point.number);
        return nullptr;
    }
    BattleActorData data = BattleActorData::OfSpawner(*row);
    point.Place(data);
    data.defaultHealth = health;
    return BattleStage::CreateActorInField(&stage, ActorType::Player, data, stage.startActorState(),
                                           ActorFlag::EventActor);
}
