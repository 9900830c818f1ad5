#include "core/storage/LeaderSkill.h"

#include "engine/platform/Preferences.h"

namespace DataStorage {
namespace {

// The keys of one kind of team; `team` is the number behind them, or nothing.
struct Keys {
    std::string front, rear;

    Keys(const char* front, const char* rear, const std::string& team = {})
        : front(front + team), rear(rear + team) {}
    void Save(int32_t frontSkill, int32_t rearSkill) const {
        Preferences::SetInt(front, frontSkill);
        Preferences::SetInt(rear, rearSkill);
    }
    void Load(int32_t& frontSkill, int32_t& rearSkill) const {
        frontSkill = Preferences::GetInt(front);
        rearSkill = Preferences::GetInt(rear);
    }
};

}  // namespace

void LeaderSkill::SavePvETeamLeaderSkill(int32_t team, int32_t front, int32_t rear) {
    Keys(KEY_PVE_FRONT_TEAM_INDEX, KEY_PVE_REAR_TEAM_INDEX, std::to_string(team)).Save(front, rear);
}

void LeaderSkill::LoadPvETeamLeaderSkill(int32_t team, int32_t& front, int32_t& rear) {
    Keys(KEY_PVE_FRONT_TEAM_INDEX, KEY_PVE_REAR_TEAM_INDEX, std::to_string(team)).Load(front, rear);
}

void LeaderSkill::SaveTeamArenaTeamLeaderSkill(int32_t team, int32_t front, int32_t rear) {
    Keys(KEY_TEAM_ARENA_FRONT_TEAM_INDEX, KEY_TEAM_ARENA_REAR_TEAM_INDEX, std::to_string(team))
        .Save(front, rear);
}

void LeaderSkill::LoadTeamAreanTeamLeaderSkill(int32_t team, int32_t& front, int32_t& rear) {
    Keys(KEY_TEAM_ARENA_FRONT_TEAM_INDEX, KEY_TEAM_ARENA_REAR_TEAM_INDEX, std::to_string(team))
        .Load(front, rear);
}

void LeaderSkill::SaveTeamArenaDefenseLeaderSkill(int32_t team, int32_t front, int32_t rear) {
    Keys(KEY_TEAM_ARENA_DEFENSE_FRONT_TEAM_INDEX, KEY_TEAM_ARENA_DEFENSE_REAR_TEAM_INDEX,
         std::to_string(team))
        .Save(front, rear);
}

void LeaderSkill::LoadTeamArenaDefenseLeaderSkill(int32_t team, int32_t& front, int32_t& rear) {
    Keys(KEY_TEAM_ARENA_DEFENSE_FRONT_TEAM_INDEX, KEY_TEAM_ARENA_DEFENSE_REAR_TEAM_INDEX,
         std::to_string(team))
        .Load(front, rear);
}

void LeaderSkill::SaveArenaTeamLeaderSkill(int32_t front, int32_t rear) {
    Keys(KEY_ARENA_FRONT, KEY_ARENA_REAR).Save(front, rear);
}

void LeaderSkill::LoadArenaTeamLeaderSkill(int32_t& front, int32_t& rear) {
    Keys(KEY_ARENA_FRONT, KEY_ARENA_REAR).Load(front, rear);
}

void LeaderSkill::SaveArenaDefenseLeaderSkill(int32_t front, int32_t rear) {
    Keys(KEY_ARENA_DEFENSE_FRONT, KEY_ARENA_DEFENSE_REAR).Save(front, rear);
}

void LeaderSkill::LoadArenaDefenseLeaderSkill(int32_t& front, int32_t& rear) {
    Keys(KEY_ARENA_DEFENSE_FRONT, KEY_ARENA_DEFENSE_REAR).Load(front, rear);
}

void LeaderSkill::SaveExpeditionLeaderSkill(int32_t front, int32_t rear) {
    Keys(KEY_EXPEDITON_FRONT, KEY_EXPEDITON_REAR).Save(front, rear);
}

void LeaderSkill::LoadExpeditionLeaderSkill(int32_t& front, int32_t& rear) {
    Keys(KEY_EXPEDITON_FRONT, KEY_EXPEDITON_REAR).Load(front, rear);
}

void LeaderSkill::SaveGuildSiegeLeaderSkill(int32_t front, int32_t rear) {
    Keys(KEY_GUILD_SIEGE_FRONT, KEY_GUILD_SIEGE_REAR).Save(front, rear);
}

void LeaderSkill::LoadGuildSiegeLeaderSkill(int32_t& front, int32_t& rear) {
    Keys(KEY_GUILD_SIEGE_FRONT, KEY_GUILD_SIEGE_REAR).Load(front, rear);
}

void LeaderSkill::SaveGuildSiegeDefenseLeaderSkill(int32_t front, int32_t rear) {
    Keys(KEY_GUILD_SIEGE_DEFENSE_FRONT, KEY_GUILD_SIEGE_DEFENSE_REAR).Save(front, rear);
}

void LeaderSkill::LoadGuildSiegeDefenseLeaderSkill(int32_t& front, int32_t& rear) {
    Keys(KEY_GUILD_SIEGE_DEFENSE_FRONT, KEY_GUILD_SIEGE_DEFENSE_REAR).Load(front, rear);
}

void LeaderSkill::Reset() {
    for (int32_t team = 0; team < 3; ++team) {
        SavePvETeamLeaderSkill(team, 0, 0);
        SaveTeamArenaTeamLeaderSkill(team, 0, 0);
        SaveTeamArenaDefenseLeaderSkill(team, 0, 0);
    }
    SaveArenaTeamLeaderSkill(0, 0);
    SaveArenaDefenseLeaderSkill(0, 0);
    SaveExpeditionLeaderSkill(0, 0);
}

}  // namespace DataStorage
