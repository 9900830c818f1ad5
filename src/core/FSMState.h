#pragma once

#include "core/Game.h"

// One state of a FiniteStateMachine. All owners of a kind share the one object of each state, so it keeps
// nothing about any of them:
//
//     class ActorFSM_Idle final : public FSMState<Actor> {
//     public:
//         static ActorFSM_Idle* Instance() { static ActorFSM_Idle instance; return &instance; }
//         ...
//     };
template <class T> class FSMState {
public:
    virtual ~FSMState() = default;
    virtual void Enter(T& owner) = 0;
    virtual void Execute(T& owner, float _delta_time) = 0;
    virtual void Exit(T& owner) = 0;
};
