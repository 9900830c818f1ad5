#pragma once

#include <string>
#include <vector>

#include "battle/flow/stages/BattleTriggerBase.h"

class Actor;
struct BattleActorData;

// Where a unit appears, and which way it looks. Who it is stands in the tables, under this number.
class BattleSpawnPoint : public Component {
    DESCRIBED_COMPONENT
public:
    void Place(BattleActorData& data) const;

    int32_t number = 0;
    // Above 0: it sleeps until a hero comes so near. One with an entrance always sleeps.
    float wakeRadius = 0;
    float delay = 0;  // seconds from the start of a timed trigger
};

// A wave: a monster for each spawn point among the children. Over when they are all dead, or when its bosses
// are and the stage has waited for their fall.
class BattleTriggerSpawnMonster : public BattleTriggerBase {
    DESCRIBED_COMPONENT
public:
    BATTLE_TRIGGER_TYPE GetTriggerType() const override { return BATTLE_TRIGGER_TYPE::SpawnMonster; }
    bool UpdateTrigger() override;

    std::string alarmMsg;  // a text key, shown when it begins

protected:
    void OnRun() override;
    virtual float DelayOf(const BattleSpawnPoint&) const { return 0; }

private:
    void SpawnWhatIsDue();
    Ref<Actor> Spawn(const BattleSpawnPoint& point);

    std::vector<Ref<BattleSpawnPoint>> _waiting;
    std::vector<Ref<Actor>> _monsters;
    std::vector<Ref<Actor>> _bosses;
    int32_t _steps = 0;
};

// Several waves by the clock: each point has its delay. It cannot end before the last one has come.
class BattleTriggerTimerSpawnMonster : public BattleTriggerSpawnMonster {
    DESCRIBED_COMPONENT
public:
    BATTLE_TRIGGER_TYPE GetTriggerType() const override { return BATTLE_TRIGGER_TYPE::TimerSpawnMonster; }

protected:
    float DelayOf(const BattleSpawnPoint& point) const override { return point.delay; }
};

// An ally joins the heroes for the rest of the map, at the spawn point among the children. Its number is that
// of his row as it stands, whatever the sector; a negative one keeps him off the list of enemies.
class BattleTriggerNPC : public BattleTriggerBase {
    DESCRIBED_COMPONENT
public:
    BATTLE_TRIGGER_TYPE GetTriggerType() const override { return BATTLE_TRIGGER_TYPE::NPC; }
    Ref<Actor> Spawn(BattleStage& stage, int32_t health) const;

protected:
    void OnRun() override;
};
