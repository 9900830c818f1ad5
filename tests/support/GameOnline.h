#pragma once

#include <algorithm>
#include <chrono>
#include <thread>

#include <gtest/gtest.h>

#include "data/GameDB.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Clock.h"
#include "engine/platform/Log.h"
#include "engine/text/Json.h"
#include "game/GameHost.h"
#include "game/GameRules.h"
#include "net/QWNetworkMgr.h"
#include "net/QWNetworkRequest.h"
#include "net/ServerConfig.h"
#include "net/account/AccountMgr.h"
#include "support/SampleWorld.h"

// A game of the sample world with a player who has a session at a game server of his own.
//
//     struct MailTest : ::testing::Test, GameOnline {};
//     TEST_F(MailTest, ...) {
//         network->SendMailList(0);
//         RunUntilAnswered();                                  every reply has been handled
//         host.Order(GameHost::Refusal(3, "network_err_cost"));
//     }
struct GameOnline {
    GameOnline() {
        Log::SetOutput(false);
        ServerConfig::Init(JsonNode::Parse(R"({"game_server":{"Real":")" + host.Address() + R"("}})"));
        ServerConfig::SetCurGameServerType(GameServerType::Real);
        network = QWNetworkMgr::Instance();
        network->_LocalMode = false;
        network->Initialize();
        network->ResetServerAddress();

        AccountMgr::Instance()->AccountID = player.userid;
        AccountMgr::Instance()->userkey = player.userkey;
        network->sessionKey = rules.BeginSession(player);
    }
    ~GameOnline() { Log::SetOutput(true); }

    // One frame. The game's clocks stand still while the server is at work, so that no load on this machine
    // can make it late; while it keeps silent on purpose and during pauses they run as fast as they can.
    void RunFrame() {
        const bool isIdle = !IsInFlight() || host.IsHolding();
        Testing::RunFrame(isIdle ? Testing::frameSeconds : 0.0f);
        if (isIdle && !IsInFlight() && host.IsHolding()) host.LetGo();  // the game gave up
        if (!isIdle) std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    template <class Done> void RunUntil(const Done& isDone) {
        for (int i = 0; i < 1'000'000 && !isDone(); ++i) RunFrame();
        ASSERT_TRUE(isDone());
    }
    void RunUntilAnswered() {
        RunFrame();
        RunUntil([&] { return network->m_RequestQueue.empty(); });
    }
    void RunSeconds(float seconds) {
        for (const float end = Time::RealSinceStart() + seconds; Time::RealSinceStart() < end;) RunFrame();
    }

    TestWorld world;
    SampleWorld sample;
    struct Tables : GameDB {
        Tables() { Initialize(); }
    } tables;  // the server's own: it answers in a thread of its own
    GameRules rules{tables};
    GameHost host{rules};
    Player& player = rules.AccountOf("phone");
    Ref<QWNetworkMgr> network;

private:
    static bool IsInFlight(const Shared<QWNetworkRequest>& request) {
        return request && request->m_RequestStatus == QWNetworkRequest::InFlight;
    }
    bool IsInFlight() const {
        return IsInFlight(network->m_LoginRequest) ||
               std::ranges::any_of(network->m_RequestQueue,
                                   [](const auto& request) { return IsInFlight(request); });
    }
};
