#pragma once

#include <vector>

#include "battle/flow/stages/BattleTriggerBase.h"

// Triggers that a monster's skill sets off, such as a boss's call for help: those on the children of this
// object. It is the linked trigger of the wave in which that monster fights.
class BattleTriggerSkill : public BattleTriggerBase {
    DESCRIBED_COMPONENT
public:
    BATTLE_TRIGGER_TYPE GetTriggerType() const override { return BATTLE_TRIGGER_TYPE::Skill; }
    // From 1; 0 picks one at random. Any other id does nothing.
    void RunSkillTrigger(int32_t id);

    bool UpdateTrigger() override;  // false while none runs

protected:
    void OnRun() override { _running.clear(); }

private:
    std::vector<Ref<BattleTriggerBase>> _running;
};
