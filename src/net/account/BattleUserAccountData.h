#pragma once

#include <string>
#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"

struct BattleActorData;

// What is known of the account behind a player in a battle.
struct BattleUserAccountData {
    uint64_t accountID = 0;
    int32_t accountLevel = 0;
    std::string nickName;
    int32_t profileActorID = 0;
    int32_t pvpGrade = 0;
    int32_t pvpScore = 0;
};

// Another player's lobby.
struct OtherPlayerLobbyData {
    bool isOn = false;
    BattleUserAccountData userData;
    std::vector<Shared<BattleActorData>> actorTeamList;

    void Clear() { actorTeamList.clear(); }
};
