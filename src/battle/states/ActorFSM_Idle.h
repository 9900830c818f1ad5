#pragma once

#include "battle/states/ActorState.h"
#include "engine/world/Shared.h"

class SkillInfo;

// A unit that is not busy decides here, every step, whether to use a skill, walk or wait.
class ActorFSM_Idle final : public ActorState<ActorFSM_Idle> {
public:
    static constexpr float _delayToMove = 0.5f;  // between two looks at a hero's place in the party

    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static void ChangeToSkillState(Actor& owner, const Shared<SkillInfo>& skill);
    // A wave was just cleared and a team mate is still finishing a skill.
    static bool waitPartyToNextWave(Actor& owner);
};
