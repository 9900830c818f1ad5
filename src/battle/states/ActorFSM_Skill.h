#pragma once

#include "battle/states/ActorState.h"

// A unit plays the skill or normal attack that its skill handle chose, and fires its hits as they come due.
class ActorFSM_AutoSkill final : public ActorState<ActorFSM_AutoSkill> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static void EndState(Actor& owner);
};

// After a hero's normal attack: on to the next one of the combo, or to Idle.
class ActorFSM_OnEndAttack final : public ActorState<ActorFSM_OnEndAttack> {
public:
    void Enter(Actor& owner) override;
};

// After a monster's skill whose rule chains to another.
class ActorFSM_ReadyChain final : public ActorState<ActorFSM_ReadyChain> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// The short way out of a normal attack, when the skill that the player reserved has become usable.
class ActorFSM_CutAttack final : public ActorState<ActorFSM_CutAttack> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};
