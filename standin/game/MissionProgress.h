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
    // Unless this one has begun: the weekly chains go back to their first steps.
    void BeginWeek(int32_t today);

private:
    void GrantTrophies(const GDS_BattleMap& map, const CS_MapPlayFinish& finish);

    Player& player;
    const GameDB& tables;
};

// At a login: an account may be older than the guide, and has open whatever the steps before its own open.
void OpenWhatWasPassed(Call& call);
