/*
 * Team setup, membership and leader changes all go to NotBuilt. If it returns, queries answer with
 * an empty reference or list, 0 or false, and only InitInstance does without it.
 */
#include "roster/TeamMgr.h"

#include "core/NotBuilt.h"

void TeamMgr::ClearTeam() { NotBuilt(); }

void TeamMgr::InitTeamSet(const ServerList<ServerDefTeam>&) { NotBuilt(); }

void TeamMgr::AddLocalTeamMember(int32_t, uint64_t, int32_t) { NotBuilt(); }

void TeamMgr::SetCurTeamIndex(int32_t) { NotBuilt(); }

Shared<ServerDefTeam> TeamMgr::GetTeamInfo(int32_t) {
    NotBuilt();
    return {};
}

std::vector<Shared<ActorData>> TeamMgr::GetTeamActors(int32_t) {
    NotBuilt();
    return {};
}

int32_t TeamMgr::GetSlotIndex(int32_t, uint64_t) {
    NotBuilt();
    return {};
}

void TeamMgr::SetSlotIndex(int32_t, int32_t, uint64_t, int32_t) { NotBuilt(); }

void TeamMgr::SetNewLeader(int32_t, int32_t) { NotBuilt(); }

// The two overloads differ only in the type of the first argument: an int32_t picks the one above,
// a uint64_t picks this one.
void TeamMgr::SetNewLeader(uint64_t, int32_t) { NotBuilt(); }

int32_t TeamMgr::GetLeaderSlot() {
    NotBuilt();
    return {};
}

uint64_t TeamMgr::GetLeader() {
    NotBuilt();
    return {};
}

bool TeamMgr::IsAllAlive(const std::vector<Ref<Actor>>&) {
    NotBuilt();
    return false;
}

bool TeamMgr::InitInstance() { return true; }
