#pragma once

#include "battle/states/ActorState.h"

// How a unit's fight ends.

// A last flinch.
class ActorFSM_WaitToDie final : public ActorState<ActorFSM_WaitToDie> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// Falls. A unit that plays no death stays in this state, and its body on the field.
class ActorFSM_Die final : public ActorState<ActorFSM_Die> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

// Burns to ash; then the stage removes it.
class ActorFSM_Dead final : public ActorState<ActorFSM_Dead> {
public:
    void Enter(Actor& owner) override;
};

// Lies down until the unit's own routine brings it back.
class ActorFSM_Revive final : public ActorState<ActorFSM_Revive> {
public:
    void Enter(Actor& owner) override;
};

// Poses for the camera, until the stage changes the state.
class ActorFSM_Victory final : public ActorState<ActorFSM_Victory> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static void RotateToCam(Actor& owner);
};

// The same pose in passing.
class ActorFSM_BoastPose final : public ActorState<ActorFSM_BoastPose> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;
};

class ActorFSM_BackOut final : public ActorState<ActorFSM_BackOut> {
public:
    void Enter(Actor& owner) override;
    void Execute(Actor& owner, float _delta_time) override;

    static bool InitMovement(Actor&) { return false; }
};
