#pragma once

#include "core/FSMState.h"

class LobbyActor;

// The states of a hero outside battle. Only one with a model executes them; the shopkeeper enters and leaves.
template <class Self> class LobbyActorState : public FSMState<LobbyActor> {
public:
    static Self* Instance() {
        static Self instance;
        return &instance;
    }
    void Execute(LobbyActor&, float) override {}
    void Exit(LobbyActor&) override {}
};

class LobbyActorFSM_Idle final : public LobbyActorState<LobbyActorFSM_Idle> {
public:
    void Enter(LobbyActor& owner) override;
    void Execute(LobbyActor& owner, float deltaTime) override;
};

// In focus: the player may turn it.
class LobbyActorFSM_Idle2 final : public LobbyActorState<LobbyActorFSM_Idle2> {
public:
    void Enter(LobbyActor& owner) override;
    void Execute(LobbyActor& owner, float deltaTime) override;
    void Exit(LobbyActor& owner) override;
};

// Selects the hero and opens its window. It goes on to the focused idle at once, while curState says Click.
class LobbyActorFSM_Click final : public LobbyActorState<LobbyActorFSM_Click> {
public:
    void Enter(LobbyActor& owner) override;
    void Execute(LobbyActor& owner, float deltaTime) override;
};

class LobbyActorFSM_PrepareBattle final : public LobbyActorState<LobbyActorFSM_PrepareBattle> {
public:
    void Enter(LobbyActor& owner) override;
};

// Runs off the stage, straight ahead.
class LobbyActorFSM_EnterBattle final : public LobbyActorState<LobbyActorFSM_EnterBattle> {
public:
    void Enter(LobbyActor& owner) override;
    void Execute(LobbyActor& owner, float deltaTime) override;
};
