#pragma once

#include <functional>
#include <map>
#include <memory>
#include <random>
#include <string>

#include "core/Game.h"
#include "NewAccount.h"
#include "Player.h"
#include "Store.h"

class GameDB;

// The game server's side of the game: takes requests and answers them, knows the design tables, and keeps
// every account in a file of its own. What a command does stands with the others of its kind, see Command.h.
class GameRules {
public:
    // Accounts lie in `folder`; without one they end with this object.
    explicit GameRules(const GameDB& tables, std::string folder = {});

    // Request and reply are JSON. Never throws: a request that is none is refused.
    // A player's request that comes again under its number gets the reply of the first time and does nothing, also
    // when this server has started in between. One that arrives after a later one of the same run of the game is
    // refused. Without a number every request is a new one.
    std::string Answer(const std::string& request, const std::string& number = {});

    // Every player has to ask for a new session.
    void EndSessions() { sessions.clear(); }

    NewAccount::Kind newAccounts = NewAccount::Prepared;

    // ---- For the commands ----

    const GameDB& tables;
    Store store;  // its file lies beside the accounts

    static constexpr int32_t secondsPerDay = 86400;
    int32_t Now() const;               // Unix seconds
    int32_t Today() const;             // days since 1970, in UTC
    void SetNow(int32_t unixSeconds);  // goes on from there
    int32_t Roll(int32_t end);         // from 0 up to it; for what is found, not for secrets
    std::string RandomKey();           // for secrets
    void SetSeed(uint32_t seed) { dice.seed(seed); }

    // The account behind a login of the platform; made when there is none yet.
    Player& AccountOf(const std::string& platformId);
    Player* FindAccount(const std::string& userid, const std::string& userkey) const;  // null: no such pair
    Player* FindAccount(const std::function<bool(const Player&)>& fits) const;
    std::string BeginSession(const Player& player);  // its key
    void Keep(const Player& player);                 // throws when its file cannot be written

private:
    Player* PlayerOf(const std::string& sessionkey);

    const std::string folder;
    std::map<std::string, std::unique_ptr<Player>> players;  // by userid
    std::map<std::string, Player*> sessions;                 // by key
    std::random_device random;
    std::mt19937 dice{random()};
    int64_t clockShift = 0;
};
