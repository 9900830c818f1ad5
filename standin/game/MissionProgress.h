#pragma once

#include <functional>

#include "Player.h"
#include "data/tables/DesignEnums.h"

class GameDB;
struct Call;
struct CS_MapPlayFinish;
struct GDS_BattleMap;

// Counts what a player does towards all his missions that are not claimed yet, by the rules that the game
// follows between two logins.
class MissionProgress {
public:
    MissionProgress(Player& player, const GameDB& tables) : player(player), tables(tables) {}

    void Count(GDE_MissionType type, int32_t amount = 1);
    void Count(GDE_MissionType type, int32_t amount, const std::function<bool(int32_t param)>& takes);
    void CountTry(GDE_MapType type);  // a map is over, however it went
    void CountWin(const CS_MapPlayFinish& finish);
    // Some missions ask for what may be there before they begin: a map that was won, the level of a rune or of
    // talents. So this is due when a mission begins, and when such a level rises.
    void CountWhatIsDone();
    // All chains of missions that are open to the player. The game begins the weekly ones by itself.
    void BeginChains();
    // The same; in a new week the weekly ones begin anew.
    void BeginWeek(int32_t today);

private:
    void GrantTrophies(const GDS_BattleMap& map, const CS_MapPlayFinish& finish);

    Player& player;
    const GameDB& tables;
};

// The step behind a claimed one takes its place, and counts on if it asks for the same. False when there is none.
template <class Record, class Table> bool TakeNextStep(Record& mission, const Table& table) {
    const auto done = table.Find(mission.id);
    const auto next = table.Find(done->NextAchieveID);
    if (!next) return false;
    const bool isSame = next->MissionType == done->MissionType && next->MissionParam == done->MissionParam;
    mission = {.id = next->ID, .count = isSame ? mission.count : 0};
    return true;
}

// At a login: an account may be older than the guide. It gets a step that there is, and has open whatever the steps before
// that open.
void ResumeGuide(Call& call);
