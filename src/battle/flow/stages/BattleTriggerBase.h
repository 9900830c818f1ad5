#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Component.h"

class BattleStage;
class SmoothFollowEvent;

DESCRIBED_ENUM(BATTLE_TRIGGER_TYPE, int32_t, None = 0, SpawnMonster, TimerSpawnMonster, NPC, Skill,
               PlayerGoalEachActor = 10)

// One thing that happens in a sector: a wave of monsters, a walk, an ally. The sector runs its triggers one
// after the other, with the battle's step, and can run them again after a restart.
class BattleTriggerBase : public Component {
    DESCRIBED_COMPONENT
public:
    virtual BATTLE_TRIGGER_TYPE GetTriggerType() const { return BATTLE_TRIGGER_TYPE::None; }

    void Run(BattleStage& stage);  // from its beginning
    // One step of a playing battle. False once it is over.
    virtual bool UpdateTrigger() { return false; }

    Ref<BattleTriggerBase> linkedTrigger;  // runs beside this one and ends with it
    Ref<SmoothFollowEvent> cameraSetting;  // applied when it begins

protected:
    virtual void OnRun() {}
    void LogEmpty() const;

    Ref<BattleStage> _stage;
};

// Those on the children of that object, in their order.
template <class T> std::vector<Ref<T>> ComponentsOfChildren(const Component& parent) {
    std::vector<Ref<T>> found;
    for (const Ref<SceneObject>& child : parent.GetObject()->GetChildren())
        if (const Ref<T> component = child->GetComponent<T>()) found.push_back(component);
    return found;
}
