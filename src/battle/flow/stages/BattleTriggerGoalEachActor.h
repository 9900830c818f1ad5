#pragma once

#include "battle/flow/stages/BattleTriggerBase.h"

// A walk: each hero has a goal of his own, the children of this object in order. Over when every living hero
// is near his.
class BattleTriggerGoalEachActor : public BattleTriggerBase {
    DESCRIBED_COMPONENT
public:
    BATTLE_TRIGGER_TYPE GetTriggerType() const override { return BATTLE_TRIGGER_TYPE::PlayerGoalEachActor; }
    bool UpdateTrigger() override;
    // By the place in the stage's list of players; the last one out of range, empty when there is none.
    Ref<engine::Transform> GetPlayerGoal(int32_t index) const;

    float validRange = 1.5f;

protected:
    void OnRun() override;
};
