#include <gtest/gtest.h>

#include <random>

#include "engine/platform/Http.h"
#include "engine/ui/CanvasGroup.h"
#include "game/Command.h"
#include "net/AwaitReply.h"
#include "net/packets/LoginPackets.h"
#include "support/GameOnline.h"

namespace {

using Trouble = GameHost::Trouble;

// A command whose every execution counts.
struct CS_TestNote : Request<"test_note"> {
    DESCRIBED_RECORD
    std::string nickname;
};
DESCRIBE_DERIVED(CS_TestNote, CS_Base, nickname)
std::vector<std::string> notes;
void TestNote(Call&, const CS_TestNote& request, SC_ChangeNickName& reply) {
    notes.push_back(request.nickname);
    reply.nickname = request.nickname;
}
const CommandTable commands{Command::For<&TestNote>()};

struct QueueTest : ::testing::Test, GameOnline {
    // Notes which replies arrive.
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

    QueueTest() { network->eventRecvPacket.Add(Bind<&Listener::OnEvent>(listener)); }

    void Send(const std::string& nickname, const char* command = "account_nickname") {
        const Shared<CS_ChangeNickName> request = MakeShared<CS_ChangeNickName>();
        request->cmd = command;
        request->nickname = nickname;
        network->SendRequest(request, Bind<&Listener::OnReply>(listener));
    }

    void RunUntilHandled(size_t count) {
        RunUntil([&] { return listener->handled.size() >= count; });
    }

    Shared<Listener> listener = MakeShared<Listener>();
};

}  // namespace

TEST_F(QueueTest, RequestsLeaveOneAtATimeAndInOrder) {
    host.Order({Trouble::IsSlow, "", 20});
    for (const char* name : {"aa", "bb", "cc"}) Send(name);
    EXPECT_TRUE(QWNetworkMgr::IsWaitingRecv());
    RunUntil([&] { return !host.Requests().empty(); });
    for (int i = 0; i < 50; ++i) Testing::RunFrame(0);
    EXPECT_EQ(host.Requests().size(), 1u);
    RunUntilHandled(3);
    EXPECT_EQ(listener->handled, (std::vector<std::string>{"aa", "bb", "cc"}));
    EXPECT_EQ(listener->announced, (std::vector<int32_t>{0, 0, 0}));
    EXPECT_FALSE(QWNetworkMgr::IsWaitingRecv());
}

// What goes wrong, exchange by exchange, and what the player's screens see of it.
TEST_F(QueueTest, EveryExchangeEndsWell) {
    const Trouble expires{Trouble::Expires};
    const Trouble fails{Trouble::Fails, "", 404};
    const Trouble isSilent{Trouble::IsSilent};
    const auto says = [](const char* text) { return Trouble{Trouble::Says, text}; };
    const struct {
        const char* what;
        std::vector<Trouble> troubles;
        size_t requests;  // that the server sees
        double seconds;   // of pauses and of waiting in vain
        std::string handled;
        std::vector<int32_t> announced;
    } exchanges[] = {
        {"all is well", {}, 1, 0, "aa", {0}},
        {"a reply without a status", {says("{}")}, 1, 0, "", {0}},
        {"a refusal", {GameHost::Refusal(3, "no")}, 1, 0, "no", {3}},
        {"a failure of the server is not announced", {GameHost::Refusal(500, "oh")}, 1, 0, "oh", {}},

        {"no such page", {fails}, 2, 0.5, "aa", {0}},
        {"nothing in it", {says("")}, 2, 0.5, "aa", {0}},
        {"no JSON", {says("<html></html>")}, 2, 0.5, "aa", {0}},
        {"null", {says("null")}, 2, 0.5, "aa", {0}},
        {"a list", {says("[1]")}, 2, 0.5, "aa", {0}},
        {"cut off", {{Trouble::CutsOff}}, 2, 0.5, "aa", {0}},
        {"silence", {isSilent}, 2, 20.5, "aa", {0}},
        {"pauses grow", {fails, fails, fails, fails}, 5, 0.5 + 1 + 1.5 + 2, "aa", {0}},

        {"the session is renewed unnoticed", {expires}, 3, 0, "aa", {0}},
        {"the renewal fails", {expires, fails, says("")}, 5, 0.2, "aa", {0}},
        {"the renewal cannot be read", {expires, says(R"({"sessionkey":[1]})")}, 4, 0.1, "aa", {0}},
        {"the renewal brings no session", {expires, says("{}")}, 4, 0.1, "aa", {0}},
        {"the renewal is refused", {expires, GameHost::Refusal(7, "closed")}, 4, 0.1, "aa", {0}},
        {"the renewal needs a session", {expires, GameHost::Refusal(100, "")}, 4, 0.1, "aa", {0}},
    };
    LogRecorder log;
    for (const auto& exchange : exchanges) {
        SCOPED_TRACE(exchange.what);
        for (const Trouble& trouble : exchange.troubles) host.Order(trouble);
        const std::string sessionBefore = network->sessionKey;
        const float start = Time::RealSinceStart();
        Send("aa");
        RunUntil([&] {
            Clock::SetDevice(Time::DeviceTicks() - Time::ticksPerSecond);  // whatever the player sets it to
            return !listener->handled.empty();
        });
        RunFrame();

        EXPECT_NEAR(Time::RealSinceStart() - start, exchange.seconds, 0.03 * (exchange.requests + 1));
        EXPECT_EQ(host.Requests().size(), exchange.requests);
        EXPECT_EQ(listener->handled, std::vector{exchange.handled});
        EXPECT_EQ(listener->announced, exchange.announced);
        EXPECT_FALSE(QWNetworkMgr::IsWaitingRecv());
        for (const std::string& secret :
             {sessionBefore, network->sessionKey, AccountMgr::Instance()->userkey})
            EXPECT_FALSE(log.Contains(secret));
        EXPECT_FALSE(log.Contains("{"));  // no request and no reply
        host.ForgetRequests();
        listener->handled.clear();
        listener->announced.clear();
    }
}

TEST_F(QueueTest, AfterFiveFailuresThePlayerDecides) {
    const auto askedFor = [&](const std::vector<Trouble>& troubles) {
        for (const Trouble& trouble : troubles) host.Order(trouble);
        RunUntil([&] { return network->m_ReconnectStatus == 1; });
        const size_t requests = host.Requests().size();
        RunSeconds(100);  // nothing moves until there is an answer
        EXPECT_EQ(host.Requests().size(), requests);
        host.ForgetRequests();
    };
    const Trouble fails{Trouble::Fails, "", 500};
    const std::vector<Trouble> round(5, fails);
    Send("aa");
    Send("bb");
    for (int i = 0; i < 5; ++i) {
        askedFor(round);
        network->m_RequestQueue.front()->OnReconnect(true);
    }
    askedFor(std::vector<Trouble>(9, {Trouble::Expires}));  // four new sessions, and none of them counts
    network->m_RequestQueue.front()->OnReconnect(true);
    askedFor(round);  // now it is the session that cannot be had
    const float start = Time::RealSinceStart();
    network->m_LoginRequest->OnReconnect(true);
    RunUntilHandled(2);
    EXPECT_LT(Time::RealSinceStart() - start, 0.2f);
    EXPECT_EQ(listener->handled, (std::vector<std::string>{"aa", "bb"}));
}

TEST_F(QueueTest, WithoutAnAccountThereIsNoSessionToRenew) {
    AccountMgr::Instance()->AccountID.clear();
    host.Order(GameHost::Refusal(100, ""));
    Send("aa");
    RunUntilHandled(1);
    EXPECT_EQ(listener->handled, std::vector<std::string>{"aa"});
    EXPECT_EQ(host.Requests().size(), 2u);
}

TEST_F(QueueTest, AScreenHearsOfItsOwnRequestOnly) {
    const Ref<SceneObject> object = SceneObject::Create("screen");
    const Ref<Component> screen = object->AddComponent<CanvasGroup>();
    std::vector<std::string> heard;
    const auto await = [&](const std::function<void()>& send) {
        return AwaitReply(*screen, send, Bind(screen, [&](const ReplyOutcome& reply) {
            EXPECT_EQ(QWNetworkMgr::IsWaitingRecv(), heard.empty());  // while "after" is still due
            heard.push_back(reply.IsAccepted() ? reply.As<SC_ChangeNickName>()->nickname : reply.reason);
        }));
    };
    Send("before");
    EXPECT_TRUE(await([&] { Send("own"); }));
    Send("after");
    RunUntilAnswered();

    host.Order(GameHost::Refusal(500, "oh"));
    await([&] { Send("fails"); });
    RunUntilAnswered();

    host.Order({Trouble::Says, R"({"dailymissionlist":7})"});  // spends nothing, so the game goes on
    await([&] { network->SendMissionDailyRequest(); });
    RunUntilAnswered();

    EXPECT_FALSE(await([] {}));
    await([&] { Send("closed"); });
    object->SetActive(false);
    object->SetActive(true);
    RunUntilAnswered();
    EXPECT_EQ(heard, (std::vector<std::string>{"own", "oh", "network_err_reply"}));
}

TEST_F(QueueTest, FiveHundredRequestsArriveOnceEachAndInOrder) {
    std::mt19937 random(7);
    const auto pick = [&](int below) { return static_cast<int>(random() % static_cast<unsigned>(below)); };
    const Trouble::Kind kinds[] = {Trouble::Expires, Trouble::Says,     Trouble::Fails,
                                   Trouble::CutsOff, Trouble::IsSilent, Trouble::IsSlow};
    const char* const nonsense[] = {"", "null", "{\"packet_status\":", "<html></html>"};
    for (int i = 0; i < 1000; ++i) {
        Trouble trouble;
        if (pick(5) == 0) {
            trouble.kind = kinds[pick(6)];
            trouble.text = nonsense[pick(4)];
            trouble.number = trouble.kind == Trouble::Fails ? 500 + pick(5) : pick(3);
            trouble.isCarriedOut = pick(2) == 0;  // the reply may get lost when all is done
        }
        host.Order(trouble);
    }

    // Neighbours are alike, so that only their numbers tell a repeat from the next one.
    std::vector<std::string> sent;
    while (sent.size() < 500 || listener->handled.size() < sent.size()) {
        for (int count = pick(4); count > 0 && sent.size() < 500; --count) {
            sent.push_back(std::to_string(sent.size() / 2));
            Send(sent.back(), "test_note");
        }
        RunFrame();
        if (network->m_ReconnectStatus == 1) network->m_RequestQueue.front()->OnReconnect(true);
    }
    EXPECT_EQ(listener->handled, sent);
    EXPECT_EQ(notes, sent);  // and nothing was done twice
}

TEST_F(QueueTest, AWebPageGetsNoAnswer) {
    for (const char* path : {"/api/interface.php", "/store/purchase", "/coupon"}) {
        const auto page = HttpExchange::PostForm(host.Address() + path, {{"param", R"({"cmd":"connect"})"}},
                                                 {{"Origin", "https://example.org"}});
        RunUntil([&] { return page->IsDone(); });
        EXPECT_EQ(page->GetStatus(), 403) << path;
    }
    EXPECT_TRUE(host.Requests().empty());
}

TEST_F(QueueTest, InClientModeNothingLeaves) {
    network->SendVersionCheck("34");
    RunUntil([] { return *ServerConfig::_hasMinClientVersion; });
    EXPECT_EQ(*ServerConfig::_minClientVersion, 34);
    // Both values of the key that the header has as well.
    EXPECT_NE(host.Requests().at(0).find(R"("version":"34")"), std::string::npos);
    EXPECT_NE(host.Requests().at(0).find(R"("version":1)"), std::string::npos);
    host.ForgetRequests();

    Testing::Reset();
    network = QWNetworkMgr::Instance();
    EXPECT_TRUE(QWNetworkMgr::IsClientMode());
    network->SendVersionCheck("34");
    EXPECT_FALSE(QWNetworkMgr::IsWaitingRecv());
    Testing::RunFrames(10);
    EXPECT_TRUE(host.Requests().empty());
}
