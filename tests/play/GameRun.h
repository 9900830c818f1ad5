#pragma once

#include <memory>
#include <sstream>
#include <string>

#include <gtest/gtest.h>

#include "content/ContentServer.h"
#include "data/GameDB.h"
#include "engine/Testing.h"
#include "engine/pilot/Pilot.h"
#include "game/GameHost.h"
#include "game/GameRules.h"

// The whole game with servers of its own, played through its screen. Every test begins as a new installation.
class GameRun : public ::testing::Test {
protected:
    GameRun();
    ~GameRun() override;

    // A new process on the same device.
    void Start();
    void StartGameServer();
    void StopGameServer() { host = nullptr; }

    void Play(std::string_view commands);
    void PlayToLobby();  // as a new player
    // How many bundles were downloaded since the last call.
    int CountDownloads();

    engine::TestWorld world;
    std::string data;  // the folder that stays
    struct Tables : GameDB {
        Tables();
    } tables;  // the server's own
    GameRules rules{tables};
    std::unique_ptr<GameHost> host;
    ContentServer content;
    engine::Pilot pilot;

private:
    int gamePort = 0;
    size_t seenRequests = 0;
};
