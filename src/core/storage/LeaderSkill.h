#pragma once

#include "core/storage/IDataStorage.h"

namespace DataStorage {

// The leader skills of the front and the rear row, for each kind of team; 0 for none.
class LeaderSkill : public IDataStorage {
public:
    static constexpr const char* KEY_PVE_FRONT_TEAM_INDEX = "leader_skill_pve_front_team_index_";
    static constexpr const char* KEY_PVE_REAR_TEAM_INDEX = "leader_skill_pve_rear_team_index_";
    static constexpr const char* KEY_TEAM_ARENA_FRONT_TEAM_INDEX = "leader_skill_id_team_arena_front_";
    static constexpr const char* KEY_TEAM_ARENA_REAR_TEAM_INDEX = "leader_skill_id_team_arena_rear_";
    static constexpr const char* KEY_TEAM_ARENA_DEFENSE_FRONT_TEAM_INDEX =
        "leader_skill_id_team_arena_defense_front_";
    static constexpr const char* KEY_TEAM_ARENA_DEFENSE_REAR_TEAM_INDEX =
        "leader_skill_id_team_arena_defense_rear_";
    static constexpr const char* KEY_ARENA_FRONT = "leader_skill_id_arena_front";
    static constexpr const char* KEY_ARENA_REAR = "leader_skill_id_arena_rear";
    static constexpr const char* KEY_ARENA_DEFENSE_FRONT = "leader_skill_id_arena_defense_front";
    static constexpr const char* KEY_ARENA_DEFENSE_REAR = "leader_skill_id_arena_defense_rear";
    static constexpr const char* KEY_EXPEDITON_FRONT = "leader_skill_id_expedition_front";
    static constexpr const char* KEY_EXPEDITON_REAR = "leader_skill_id_expedition_rear";
    static constexpr const char* KEY_GUILD_SIEGE_FRONT = "leader_skill_id_guild_siege_front";
    static constexpr const char* KEY_GUILD_SIEGE_REAR = "leader_skill_id_guild_siege_rear";
    static constexpr const char* KEY_GUILD_SIEGE_DEFENSE_FRONT = "leader_skill_id_guild_siege_defense_front";
    static constexpr const char* KEY_GUILD_SIEGE_DEFENSE_REAR = "leader_skill_id_guild_siege_defense_rear";

    static void SavePvETeamLeaderSkill(int32_t team, int32_t front, int32_t rear);
    static void LoadPvETeamLeaderSkill(int32_t team, int32_t& front, int32_t& rear);
    static void SaveTeamArenaTeamLeaderSkill(int32_t team, int32_t front, int32_t rear);
    static void LoadTeamAreanTeamLeaderSkill(int32_t team, int32_t& front, int32_t& rear);
    static void SaveTeamArenaDefenseLeaderSkill(int32_t team, int32_t front, int32_t rear);
    static void LoadTeamArenaDefenseLeaderSkill(int32_t team, int32_t& front, int32_t& rear);
    static void SaveArenaTeamLeaderSkill(int32_t front, int32_t rear);
    static void LoadArenaTeamLeaderSkill(int32_t& front, int32_t& rear);
    static void SaveArenaDefenseLeaderSkill(int32_t front, int32_t rear);
    static void LoadArenaDefenseLeaderSkill(int32_t& front, int32_t& rear);
    static void SaveExpeditionLeaderSkill(int32_t front, int32_t rear);
    static void LoadExpeditionLeaderSkill(int32_t& front, int32_t& rear);
    static void SaveGuildSiegeLeaderSkill(int32_t front, int32_t rear);
    static void LoadGuildSiegeLeaderSkill(int32_t& front, int32_t& rear);
    static void SaveGuildSiegeDefenseLeaderSkill(int32_t front, int32_t rear);
    static void LoadGuildSiegeDefenseLeaderSkill(int32_t& front, int32_t& rear);

    void Reset() override;  // all but those of the guild siege
    void Logout() override { Reset(); }
};

}  // namespace DataStorage
