#include <gtest/gtest.h>

#include <chrono>
#include <random>
#include <thread>

#include "data/GameDB.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "game/GameHost.h"
#include "game/GameRules.h"
#include "net/QWNetworkMgr.h"
#include "net/QWNetworkRequest.h"
#include "net/ServerConfig.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/packets/LoginPackets.h"
#include "support/SampleWorld.h"

namespace {

using Trouble = GameHost::Trouble;

// A player who is logged in at a game server of its own, and notes which replies arrive.
struct QueueTest : ::testing::Test {
    struct Listener : SharedSelf<Listener> {
        std::vector<std::string> handled;  // the nicknames that the server confirmed, or its reason
        std::vector<int32_t> announced;    // packet status
        void OnReply(int32_t code, std::string, std::string, std::string result) {
            EXPECT_EQ(code, 200);
            const auto reply = QWNetworkMgr::JsonToObject<SC_ChangeNickName>(result);
            handled.push_back(reply->packet_status == 0 ? reply->nickname : reply->packet_reason);
        }
        void OnEvent(int32_t status, std::string, std::string, int32_t) { announced.push_back(status); }
    };

    QueueTest() {
        const std::string config = R"({"game_server":{"Real":")" + host.Address() + R"("}})";
        ServerConfig::Init(JsonNode::Parse(config));
        ServerConfig::SetCurGameServerType(GameServerType::Real);
        network = QWNetworkMgr::Instance();
        network->_LocalMode = false;
        network->Initialize();
        network->ResetServerAddress();
        network->eventRecvPacket.Add(Bind<&Listener::OnEvent>(listener));

        const Player& player = rules.AccountOf("phone");
        AccountMgr::Instance()->AccountID = player.userid;
        AccountMgr::Instance()->userkey = player.userkey;
        network->sessionKey = rules.BeginSession(player);
    }

    void Send(const std::string& nickname) {
        const Shared<CS_ChangeNickName> request = MakeShared<CS_ChangeNickName>();
        request->nickname = nickname;
        network->SendRequest(request, Bind<&Listener::OnReply>(listener));
    }

    bool IsInFlight(const Shared<QWNetworkRequest>& request) const {
        return request && request->m_RequestStatus == QWNetworkRequest::InFlight;
    }
    bool IsInFlight() const {
        return IsInFlight(network->m_LoginRequest) ||
               std::ranges::any_of(network->m_RequestQueue, [&](const auto& request) { return IsInFlight(request); });
    }

    // One frame. The game's clocks stand still while the server is at work, so that no load on this machine can
    // make it late; while it keeps silent on purpose and during pauses they run as fast as they can.
    void RunFrame() {
        const bool isWaitingForNothing = !IsInFlight() || host.IsHolding();
        Testing::RunFrame(isWaitingForNothing ? 0.02f : 0.0f);
        if (isWaitingForNothing && !IsInFlight() && host.IsHolding()) host.LetGo();  // the game gave up
        if (!isWaitingForNothing) std::this_thread::sleep_for(std::chrono::microseconds(50));
    }
    template <class Done> void RunUntil(const Done& isDone) {
        for (int i = 0; i < 1'000'000 && !isDone(); ++i) RunFrame();
        ASSERT_TRUE(isDone());
    }
    void RunUntilHandled(size_t count) {
        RunUntil([&] { return listener->handled.size() >= count; });
    }
    void RunSeconds(float seconds) {
        for (float end = Time::RealSinceStart() + seconds; Time::RealSinceStart() < end;) RunFrame();
    }

    TestWorld world;
    SampleWorld sample;
    struct Tables : GameDB {
        Tables() { Initialize(); }
    } tables;
    GameRules rules{tables};
    GameHost host{rules};
    Ref<QWNetworkMgr> network;
    Shared<Listener> listener = MakeShared<Listener>();
};

}  // namespace

TEST_F(QueueTest, RequestsLeaveOneAtATimeAndInOrder) {
    host.Order({Trouble::IsSlow, "", 20});
    for (const char* name : {"a", "b", "c"}) Send(name);
    EXPECT_TRUE(QWNetworkMgr::IsWaitingRecv());
    RunUntil([&] { return !host.Requests().empty(); });
    for (int i = 0; i < 50; ++i) Testing::RunFrame(0);
    EXPECT_EQ(host.Requests().size(), 1u);
    RunUntilHandled(3);
    EXPECT_EQ(listener->handled, (std::vector<std::string>{"a", "b", "c"}));
    EXPECT_EQ(listener->announced, (std::vector<int32_t>{0, 0, 0}));
    EXPECT_FALSE(QWNetworkMgr::IsWaitingRecv());
}
