#pragma once

#include "core/FSMState.h"
#include "core/Game.h"
#include "engine/world/Object.h"

// Runs the states of a battle unit, a lobby hero or a projectile. It does not own them.
template <class T> class FiniteStateMachine {
public:
    using State = FSMState<T>;

    Ref<T> Owner;
    State* CurrentState = nullptr;   // nullptr: none
    State* PreviousState = nullptr;  // the one that the last change left

    // Without an owner nothing but the owner changes.
    void Configure(const Ref<T>& owner, State* InitialState) {
        Owner = owner;
        ChangeState(InitialState);
    }

    void Update(float _delta_time) {
        if (Owner && CurrentState != nullptr) CurrentState->Execute(*Owner, _delta_time);
    }

    // Leaves the current state and enters the new one, also when they are the same; nullptr only leaves.
    // Either may change the state again. False without an owner: nothing happened.
    bool ChangeState(State* NewState) {
        if (!Owner) return false;
        PreviousState = CurrentState;
        if (PreviousState != nullptr) PreviousState->Exit(*Owner);
        CurrentState = NewState;
        if (NewState != nullptr) NewState->Enter(*Owner);
        return true;
    }

    void RevertToPreviousState() {
        if (PreviousState != nullptr) ChangeState(PreviousState);
    }

    // Forgets both states without leaving them.
    void Reset() { CurrentState = PreviousState = nullptr; }
};
