#pragma once

#include "battle/states/ActorState.h"

// How a unit takes a hit. The attack pipeline chooses among them.

class ActorFSM_Struck final : public ActorState<ActorFSM_Struck> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// Struck while another unit's skill holds it paused.
class ActorFSM_PauseStruck final : public ActorState<ActorFSM_PauseStruck> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// Waits for the end of that pause.
class ActorFSM_PauseIdle final : public ActorState<ActorFSM_PauseIdle> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_DownStruck final : public ActorState<ActorFSM_DownStruck> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_DownStruckUp final : public ActorState<ActorFSM_DownStruckUp> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};
