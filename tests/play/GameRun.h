#pragma once

#include <memory>
#include <sstream>
#include <string>

#include <gtest/gtest.h>

#include "content/ContentServer.h"
#include "core/util/DateTime.h"
#include "engine/Testing.h"
#include "engine/pilot/Pilot.h"
#include "game/GameHost.h"
#include "game/GameRules.h"
#include "game/Tables.h"

// The whole game with servers of its own, played through its screen. Every test begins as a new installation.
class GameRun : public ::testing::Test {
protected:
    GameRun();
    ~GameRun() override;

    // A new process on the same device.
    void Start();
    void StartGameServer();
    void StopGameServer() { host = nullptr; }
    void RestartGameServer();  // nothing is left of it but the time and its files, which begin with this
    std::string AccountFolder() const { return data + "/accounts"; }
    void SkipTo(DayOfWeek day);  // the server's clock to the next noon of such a day

    // Offers another folder of the packer from the next start on.
    void Serve(const std::string& packed);

    // Whatever the pilot cannot do ends the test.
    void Play(std::string_view commands) { pilot.Run(commands); }
    void SignInAsGuest();  // at the first start
    void PlayToLobby();    // as a new player
    void EnterAgain();     // as one that the device knows
    // With the variable LANGUAGE set, to FR for example, the game speaks that one from its next start on.
    static void KeepLanguage();
    // How many bundles were downloaded since the last call.
    int CountDownloads();
    // With the variable PICTURES set to a folder, pictures of the screen as it is and of a long one go there,
    // named after the suite. Otherwise nothing happens, and no time passes.
    void Look(const std::string& name);

    engine::TestWorld world;
    std::string data;                 // the folder that stays
    Tables tables{"content/tables"};  // the server's own
    GameRules rules{tables};
    std::unique_ptr<GameHost> host;
    std::unique_ptr<ContentServer> content;
    engine::Pilot pilot;
    std::vector<std::string> arguments{"game"};  // of the next start, besides the addresses
    float secondsBeforeLook = 0;                 // for what is still moving

private:
    int gamePort = 0;
    std::vector<std::string> services;
    size_t seenRequests = 0;
};
