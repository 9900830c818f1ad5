#pragma once

#include <vector>

#include "core/managers/SingletonData.h"
#include "engine/world/Object.h"
#include "engine/world/StaticEvent.h"
#include "net/ServerList.h"

class Actor;
class ActorData;
struct ServerDefTeam;

// The player's teams: the records of the login reply, edited in place. Positions count from 0, leader
// positions from 1; team records hold the low 32 bits of a hero's serial.
class TeamMgr : public SingletonData<TeamMgr> {
public:
    inline static StaticEvent<int32_t, uint64_t, int32_t> eventChangedBattleTeamMember;
    inline static StaticEvent<int32_t> eventChangedBattleTeamIndex;  // at every set, changed or not
    inline static StaticEvent<uint64_t> eventChangedLeader;          // 0 for none

    void ClearTeam();
    void InitTeamSet(const ServerList<ServerDefTeam>& teams);
    void AddLocalTeamMember(int32_t order, uint64_t serial, int32_t presetIndex);

    void SetCurTeamIndex(int32_t index);
    int32_t GetCurTeamIndex() const { return _curTeamIndex; }
    Shared<ServerDefTeam> GetTeamInfo(int32_t teamIndex) const;  // empty when there is none
    std::vector<Shared<ActorData>> GetTeamActors(int32_t teamIndex) const;
    std::vector<Shared<ActorData>> GetCurTeamActors() const { return GetTeamActors(_curTeamIndex); }
    int32_t GetSlotIndex(int32_t teamIndex, uint64_t serial) const;  // -1: not in that team
    void SetSlotIndex(int32_t teamIndex, int32_t position, uint64_t serial, int32_t presetIndex);

    void SetNewLeader(int32_t leaderPosition, int32_t teamIndex);
    void SetNewLeader(uint64_t serial, int32_t presetIndex);  // only announces it
    int32_t GetLeaderSlot() const;
    uint64_t GetLeader() const;  // 0 for none
    bool IsAllAlive(const std::vector<Ref<Actor>>& units) const;

private:
    std::vector<Shared<ServerDefTeam>> _server_team_list;
    int32_t _curTeamIndex = 0;
};
