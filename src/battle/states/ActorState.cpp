#include "battle/states/ActorState.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAnimation.h"

void ActorStateBase::Begin(Actor& owner, ActorStateType published, ANIM_STATE clip) {
    owner.curState = published;
    owner.actorAnimation().PlayAnimation(clip);
}

void ActorStateBase::ChangeAfterClip(Actor& owner, FSMState<Actor>* next) {
    if (owner.actorAnimation().IsAlmostEnd()) owner.ChangeState(next);
}
