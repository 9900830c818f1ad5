#pragma once

#include "core/Game.h"
#include "engine/Component.h"

class BattleStage;

DESCRIBED_ENUM(BATTLE_TRIGGER_TYPE, int32_t,
    None = 0, SpawnMonster, TimerSpawnMonster, NPC, Skill, PlayerGoalEachActor = 10)

// One thing that happens in a sector: a wave of monsters, a walk, an ally. The sector runs its triggers one
// after the other, with the battle's step, and can run them again after a restart.
class BattleTriggerBase : public Component {
    DESCRIBED_COMPONENT
public:
    virtual BATTLE_TRIGGER_TYPE GetTriggerType() const { return BATTLE_TRIGGER_TYPE::None; }

    void Run(BattleStage& stage);  // from its beginning
    // One step of a playing battle. False once it is over.
    virtual bool UpdateTrigger(float /*_delta_time*/) { return false; }
    virtual void End() {}  // after that

    Ref<BattleTriggerBase> linkedTrigger;  // runs beside this one and ends with it

protected:
    virtual void OnRun() {}
    void LogEmpty() const;

    Ref<BattleStage> _stage;
};
