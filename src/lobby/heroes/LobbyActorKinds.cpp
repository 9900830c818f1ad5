/*
 * Gives each kind of actor its first state, and runs the timer of the kind that is left idling.
 * The idle states feed that timer through OnProcessing_Idle, and a tap sets it back to zero before
 * the hero is selected.
 */
#include "lobby/heroes/LobbyActorKinds.h"

#include "engine/Random.h"
#include "engine/space/Camera.h"
#include "lobby/heroes/LobbyActorFSM.h"

DESCRIBE_COMPONENT(LobbyActor_Normal, LobbyActor, FIELDS())
DESCRIBE_COMPONENT(LobbyActor_Auto_Idle, LobbyActor, FIELDS())
DESCRIBE_COMPONENT(LobbyActor_PrepareBattle, LobbyActor, FIELDS())

LobbyActor::State* LobbyActor_Normal::GetDefaultState() const { return LobbyActorFSM_Idle::Instance(); }
LobbyActor::State* LobbyActor_Auto_Idle::GetDefaultState() const { return LobbyActorFSM_Idle::Instance(); }
LobbyActor::State* LobbyActor_PrepareBattle::GetDefaultState() const {
    return LobbyActorFSM_PrepareBattle::Instance();
}

void LobbyActor_Auto_Idle::InitLobbyActor() {
    ReflashActionDelayTime();
    pickTargetCamera = Camera::GetMain();
}

void LobbyActor_Auto_Idle::OnClickAction() {
    _elapsedTime = 0;
    Select();
}

void LobbyActor_Auto_Idle::OnProcessing_Idle(float deltaTime) {
    _elapsedTime += deltaTime;
    // With a delay of 12 s, the frame that brings the sum to 12 or more restarts the count and
    // draws another delay between 10 and 30 s.
    if (_elapsedTime < _autoActionDelayTime) return;
    _elapsedTime = 0;
    ReflashActionDelayTime();
}

void LobbyActor_Auto_Idle::ReflashActionDelayTime() {
    _autoActionDelayTime = Random::Range(MIN_ACTION_TIME, MAX_ACTION_TIME);
}
