#pragma once

#include "battle/states/ActorState.h"

// The ways into a battle. All of them end in Idle or Move.

// A new unit stays hidden for a moment.
class ActorFSM_Spawn_Ready final : public ActorState<ActorFSM_Spawn_Ready> {
public:
    static constexpr float _fPrepareSpawnTime = 0.4f;

    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;
};

// Decides whether the unit fights at once or sleeps first.
class ActorFSM_Spawn final : public ActorState<ActorFSM_Spawn> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool IsValidSpawnAnimation(Actor& owner);
};

// Asleep until an opponent comes near; then the whole pack wakes, but for its bosses.
class ActorFSM_Battle_Idle_Ready final : public ActorState<ActorFSM_Battle_Idle_Ready> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static void EndState(Actor& owner);
    // All of waking but the next state, which may be forced on it. A boss makes his entrance when he is free.
    static void Wake(Actor& owner);
};

// A boss wakes. With a presentation it pauses the battle, and resumes it when it leaves.
class ActorFSM_Battle_Ready final : public ActorState<ActorFSM_Battle_Ready> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
    void Exit(Actor& owner) override;

    static void startAni(Actor& owner);  // does nothing while the stage is not playing
};

// A hero comes back after a continue.
class ActorFSM_SummonGen final : public ActorState<ActorFSM_SummonGen> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool InitMovement(Actor&) { return false; }
};

class ActorFSM_EventGen final : public ActorState<ActorFSM_EventGen> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool InitMovement(Actor&) { return false; }
};

class ActorFSM_Spawn_EnterBattle final : public ActorState<ActorFSM_Spawn_EnterBattle> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool InitMovement(Actor&) { return false; }
};
