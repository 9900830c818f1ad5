/*
 * Setup, leader skill and resource all go to NotBuilt; _maxHP is not touched here.
 */
#include "roster/LobbyActor_Status.h"

#include "core/NotBuilt.h"

void LobbyActor_Status::Init(const DataRef<GDS_Actor>&, uint64_t) { NotBuilt(); }

void LobbyActor_Status::ApplyLeaderSkill(const Shared<ActorSkillData>&) { NotBuilt(); }

float LobbyActor_Status::GetMaxResource() {
    NotBuilt();
    return {};
}
