/*
 * Keeps the player's team records in one list and edits them in place. A small table of member
 * pointers lets the record's numbered fields be reached by position instead of by name. Lookups go
 * through GetTeamInfo, which answers empty for an index out of range, and the other queries build
 * on that answer. The current team is stored only as an index and is not checked when set, so the
 * questions about its leader and its living heroes look it up afresh at each call.
 */
#include "roster/heroes/TeamMgr.h"

#include <algorithm>

#include "battle/actor/Actor.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/HeroIndex.h"

namespace {

struct Position {
    int32_t ServerDefTeam::*heroidx;
    int32_t ServerDefTeam::*heroslot;
};
// The index in this table is the position, so the order of the rows matters: position 0 is
// heroidx1 with heroslot1. It is also the order in which GetTeamActors lists the heroes.
constexpr Position positions[] = {{&ServerDefTeam::heroidx1, &ServerDefTeam::heroslot1},
                                  {&ServerDefTeam::heroidx2, &ServerDefTeam::heroslot2},
                                  {&ServerDefTeam::heroidx3, &ServerDefTeam::heroslot3}};

void Put(ServerDefTeam& team, int32_t position, uint64_t serial, int32_t presetIndex) {
    // A position outside 0 to 2 changes nothing. Otherwise hero and preset are written together,
    // so a position never pairs a new hero with the preset of the one before.
    if (position < 0 || position >= std::ssize(positions)) return;
    team.*positions[position].heroidx = IndexOf(serial);
    team.*positions[position].heroslot = presetIndex;
}

// Leader positions count from 1.
uint64_t LeaderOf(const ServerDefTeam& team, int32_t leaderPosition) {
    // Leader position 1 reads row 0 and 3 reads row 2; 0 or 4 gives serial 0, which stands for no
    // leader.
    if (leaderPosition < 1 || leaderPosition > std::ssize(positions)) return 0;
    return SerialOf(team.*positions[leaderPosition - 1].heroidx);
}

}  // namespace

void TeamMgr::ClearTeam() { _server_team_list.clear(); }

void TeamMgr::InitTeamSet(const ServerList<ServerDefTeam>& teams) {
    ClearTeam();
    // Copies the list but shares the records in it, so later edits to a team also show in the
    // reply's own objects. Without a list the player has no teams.
    if (teams) _server_team_list = *teams;
}

void TeamMgr::AddLocalTeamMember(int32_t order, uint64_t serial, int32_t presetIndex) {
    // The first member creates team 0 with its first position as leader. Later calls find that
    // team and only fill in positions.
    if (_server_team_list.empty()) {
        _server_team_list.push_back(MakeShared<ServerDefTeam>());
        _server_team_list.front()->leaderslot = 1;
    }
    Put(*_server_team_list.front(), order, serial, presetIndex);
}

void TeamMgr::SetCurTeamIndex(int32_t index) {
    // Stored before the event, so a handler that asks for the current team gets the new one.
    _curTeamIndex = index;
    eventChangedBattleTeamIndex.Raise(index);
}

Shared<ServerDefTeam> TeamMgr::GetTeamInfo(int32_t teamIndex) const {
    if (teamIndex < 0 || teamIndex >= std::ssize(_server_team_list)) return {};
    return _server_team_list[static_cast<size_t>(teamIndex)];
}

std::vector<Shared<ActorData>> TeamMgr::GetTeamActors(int32_t teamIndex) const {
    std::vector<Shared<ActorData>> heroes;
    const Shared<ServerDefTeam> team = GetTeamInfo(teamIndex);
    if (!team) return heroes;
    for (const Position& position : positions) {
        const int32_t heroidx = team.Get()->*position.heroidx;
        // Unfilled positions and heroes that cannot be found are left out, so an index in the
        // result is not a position: heroes in positions 0 and 2 come back at 0 and 1.
        if (heroidx <= 0) continue;
        if (const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(SerialOf(heroidx)))
            heroes.push_back(hero);
    }
    return heroes;
}

int32_t TeamMgr::GetSlotIndex(int32_t teamIndex, uint64_t serial) const {
    const Shared<ServerDefTeam> team = GetTeamInfo(teamIndex);
    for (int32_t i = 0; team && i < std::ssize(positions); ++i)
        if (SerialOf(team.Get()->*positions[i].heroidx) == serial) return i;
    return -1;
}

void TeamMgr::SetSlotIndex(int32_t teamIndex, int32_t position, uint64_t serial, int32_t presetIndex) {
    if (const Shared<ServerDefTeam> team = GetTeamInfo(teamIndex)) Put(*team, position, serial, presetIndex);
}

void TeamMgr::SetNewLeader(int32_t leaderPosition, int32_t teamIndex) {
    const Shared<ServerDefTeam> team = GetTeamInfo(teamIndex);
    if (!team) return;
    // Stored as given and before the event. LeaderOf turns a position outside 1 to 3 into 0, and
    // that is then what the handlers receive.
    team->leaderslot = leaderPosition;
    eventChangedLeader.Raise(LeaderOf(*team, leaderPosition));
}

int32_t TeamMgr::GetLeaderSlot() const {
    const Shared<ServerDefTeam> team = GetTeamInfo(_curTeamIndex);
    return team ? team->leaderslot : 0;
}

void TeamMgr::SetNewLeader(uint64_t serial, int32_t) { eventChangedLeader.Raise(serial); }

uint64_t TeamMgr::GetLeader() const {
    const Shared<ServerDefTeam> team = GetTeamInfo(_curTeamIndex);
    return team ? LeaderOf(*team, team->leaderslot) : 0;
}

bool TeamMgr::IsAllAlive(const std::vector<Ref<Actor>>& units) const {
    const std::vector<Shared<ActorData>> heroes = GetTeamActors(_curTeamIndex);
    // Without the first test an empty team would count as alive, since all_of is true for an empty
    // list. Fewer units than heroes means that some hero has no unit.
    if (heroes.empty() || units.size() < heroes.size()) return false;
    return std::ranges::all_of(heroes, [&](const Shared<ActorData>& hero) {
        return std::ranges::any_of(units, [&](const Ref<Actor>& unit) {
            return unit && unit->actorServerSerial == hero->actorSerialID() && unit->IsValidActor(true, true);
        });
    });
}
