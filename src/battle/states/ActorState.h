#pragma once

#include "core/FSMState.h"

class Actor;

// Base of the states of a battle unit. One object of each serves all units, so whatever a state must
// remember lives in the unit or its handles. A unit changes state only through Actor::ChangeState, which
// may be called from inside Enter: the state is then left within the same step.
template <class State> class ActorState : public FSMState<Actor> {
public:
    static State* Instance() {
        static State instance;
        return &instance;
    }

    void Execute(Actor&, float) override {}
    void Exit(Actor&) override {}
};
