#pragma once

#include "battle/states/ActorStateType.h"
#include "core/FSMState.h"
#include "data/sync/AnimationTypes.h"

class Actor;

// Base of the states of a battle unit. One object of each serves all units, so whatever a state must
// remember lives in the unit or its handles. A unit changes state only through Actor::ChangeState, which
// may be called from inside Enter: the state is then left within the same step.
class ActorStateBase : public FSMState<Actor> {
public:
    void Execute(Actor&, float) override {}
    void Exit(Actor&) override {}

protected:
    static void Begin(Actor& owner, ActorStateType published, ANIM_STATE clip);  // plain, without events
    static void ChangeAfterClip(Actor& owner, FSMState<Actor>* next);            // if that is over now
};

template <class State> class ActorState : public ActorStateBase {
public:
    static State* Instance() {
        static State instance;
        return &instance;
    }
};
