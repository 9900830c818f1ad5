#include "lobby/LobbyScrollEnv.h"

#include "lobby/LobbyActor.h"
#include "roster/ActorData.h"
#include "roster/TeamMgr.h"

DESCRIBE_COMPONENT(LobbyScrollEnv, Component, FIELDS(actors))

void LobbyScrollEnv::Init() {
    const Shared<TeamMgr> teams = TeamMgr::Instance();
    const std::vector<Shared<ActorData>> team = teams->GetTeamActors(teams->GetCurTeamIndex());
    for (size_t i = 0; i < actors.size(); ++i)
        if (actors[i]) actors[i]->Init(i < team.size() ? team[i] : nullptr);
    *forceMemberUpdate = false;
}
