#pragma once

#include "battle/states/ActorState.h"

// Crowd control. Each of these states lasts as long as its condition and then goes back to ActorFSM_Mes, so a
// condition that comes meanwhile waits for its turn.

// Passes on to the state of the strongest condition, or to Idle when none is left.
class ActorFSM_Mes final : public ActorState<ActorFSM_Mes> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool ApplyMesState(Actor& owner);  // false without a condition
};

// A break runs through start, loop and end. The model wears the break materials in all three.
class ActorFSM_Mes_BreakStart final : public ActorState<ActorFSM_Mes_BreakStart> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

class ActorFSM_Mes_BreakLoop final : public ActorState<ActorFSM_Mes_BreakLoop> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

class ActorFSM_Mes_BreakEnd final : public ActorState<ActorFSM_Mes_BreakEnd> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

// Holds whatever pose it had.
class ActorFSM_Mes_Stone final : public ActorState<ActorFSM_Mes_Stone> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

// Holds whatever pose it had.
class ActorFSM_Freezing final : public ActorState<ActorFSM_Freezing> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

class ActorFSM_Mes_Airborn final : public ActorState<ActorFSM_Mes_Airborn> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// Stays down while it is stunned, too.
class ActorFSM_Mes_KnockDown final : public ActorState<ActorFSM_Mes_KnockDown> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_Mes_KnockDownUp final : public ActorState<ActorFSM_Mes_KnockDownUp> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_Mes_Stun final : public ActorState<ActorFSM_Mes_Stun> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_Mes_Sleep final : public ActorState<ActorFSM_Mes_Sleep> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_Mes_Polymorph final : public ActorState<ActorFSM_Mes_Polymorph> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};
