#pragma once

#include <vector>

#include "battle/flow/stages/BattleTriggerBase.h"

// A part of a map scene in which one sector is fought. The sectors are the children of the stage, and a sector
// row's ResourceID counts them from 1. Its own children are "places", with a child for each hero and a last one
// for whoever follows them, and its triggers in order.
class BattleSector : public Component {
    DESCRIBED_COMPONENT
public:
    void Enter();  // the heroes arrive: nothing runs yet, the camera takes its first setting
    void Begin(BattleStage& stage);  // with the first trigger
    bool UpdateSector();             // one step of play; false when the last trigger has ended

    Transform& GetPlace(size_t index) const;  // the last one out of range
    std::vector<Ref<BattleTriggerBase>> GetTriggers() const {
        return ComponentsOfChildren<BattleTriggerBase>(*this);
    }
    Ref<BattleTriggerBase> curTrigger() const;
    int32_t triggerIndex() const { return _index; }
    bool IsLastTrigger(const Ref<BattleTriggerBase>& trigger) const;

private:
    void RunTrigger();
    void EndTrigger();

    Ref<BattleStage> _stage;
    std::vector<Ref<BattleTriggerBase>> _triggers;  // while it runs
    int32_t _index = 0;
    int32_t _wave = 0;  // counts the triggers with monsters, from 1
};
