#include <httplib.h>

#include "engine/platform/Http.h"

#include <future>
#include <memory>
#include <thread>

#include <SDL.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <openssl/evp.h>
#include <openssl/x509.h>

#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/platform/Log.h"

using namespace engine;

namespace {

// A server on this machine for the length of a test.
template <class Server> struct Running {
    template <class... Args> explicit Running(Args... args) : server(args...) {
        server.set_keep_alive_max_count(1);  // or stopping waits for idle connections
        port = server.bind_to_any_port("127.0.0.1");
    }
    ~Running() {
        server.stop();
        if (thread.joinable()) thread.join();
    }
    void Listen() {
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
    }
    std::string Address(const std::string& path, const char* scheme = "http") const {
        return std::string(scheme) + "://127.0.0.1:" + std::to_string(port) + path;
    }

    Server server;
    int port = 0;
    std::thread thread;
};

void Wait(const Shared<HttpExchange>& exchange) {
    for (int i = 0; i < 5000 && !exchange->IsDone(); ++i) {
        Testing::RunFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(exchange->IsDone());
}

struct Collector : DownloadHandler {
    explicit Collector(size_t wanted = SIZE_MAX) : DownloadHandler(1000), wanted(wanted) {}
    bool ReceiveData(std::string_view piece) override {
        longest = std::max(longest, piece.size());
        bytes += piece;
        return bytes.size() < wanted;
    }
    void CompleteContent() override { ++completed; }

    const size_t wanted;
    std::string bytes;
    size_t longest = 0;
    int completed = 0;
};

struct HttpTest : ::testing::Test {
    HttpTest() {
        server.server.Post("/api", [](const httplib::Request& request, httplib::Response& response) {
            response.set_content(request.get_param_value("param") + "|" + request.get_param_value("empty") +
                                     "|" + std::to_string(request.params.size()),
                                 "text/plain");
        });
        server.server.Get("/long", [this](const httplib::Request&, httplib::Response& response) {
            response.set_content(longText, "application/octet-stream");
        });
        server.server.Get("/moved", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("/long");
        });
        server.server.Get("/trap", [](const httplib::Request&, httplib::Response& response) {
            response.set_redirect("file:///etc/passwd");
        });
        server.server.Get("/cut", [](const httplib::Request&, httplib::Response& response) {
            response.set_content_provider(1000, "text/plain", [](size_t, size_t, httplib::DataSink& sink) {
                sink.write("abc", 3);
                return false;
            });
        });
        server.server.Get("/endless", [](const httplib::Request&, httplib::Response& response) {
            response.set_chunked_content_provider("text/plain", [](size_t, httplib::DataSink& sink) {
                std::this_thread::sleep_for(std::chrono::milliseconds(1));
                return sink.write("x", 1);
            });
        });
        server.Listen();
    }

    TestWorld world;
    const std::string longText = std::string(3'000'000, 'x') + "end";
    Running<httplib::Server> server;
};

}  // namespace

TEST_F(HttpTest, PostsAFormAndReadsTheAnswer) {
    const std::string value = "{\"a\":\"1&2=3 +%\xED\x95\x9C\"}" + std::string(5000, 'z');
    const Shared<HttpExchange> exchange =
        HttpExchange::PostForm(server.Address("/api"), {{"param", value}, {"empty", ""}});
    EXPECT_FALSE(exchange->IsDone());
    Wait(exchange);
    EXPECT_EQ(exchange->GetError(), "");
    EXPECT_EQ(exchange->GetText(), value + "||2");
    EXPECT_EQ(exchange->GetStatus(), 200);
    EXPECT_EQ(exchange->GetHeaders()[0],
              std::make_pair(std::string("STATUS"), std::string("HTTP/1.1 200 OK")));
    EXPECT_EQ(exchange->GetHeader("content-type"), "text/plain");
}

TEST_F(HttpTest, AHandlerTakesTheBodyInSmallPieces) {
    const Shared<Collector> collector = MakeShared<Collector>();
    const Shared<HttpExchange> exchange = HttpExchange::Get(server.Address("/moved"), collector);
    float progress = 0;
    while (!exchange->IsDone()) {
        Testing::RunFrame();
        EXPECT_GE(exchange->GetProgress(), progress);
        progress = exchange->GetProgress();
    }
    EXPECT_EQ(exchange->GetError(), "");
    EXPECT_EQ(progress, 1);
    EXPECT_EQ(collector->bytes, longText);
    EXPECT_EQ(collector->longest, 1000u);
    EXPECT_EQ(collector->completed, 1);
    EXPECT_EQ(exchange->GetReceivedBytes(), static_cast<int64_t>(longText.size()));
    EXPECT_EQ(exchange->GetText(), "");
}

TEST_F(HttpTest, FailuresHaveAnErrorText) {
    // The last part is what the versions of libcurl have in common.
    const std::tuple<std::string, int, std::string> cases[] = {
        {server.Address("/nothing"), 404, "404 Not Found"},
        {server.Address("/cut"), 200, "997 bytes"},
        {server.Address("/trap"), 302, "Protocol \"file\""},
        {"file:///etc/passwd", 0, "Protocol \"file\""},
        {"http://example.org/", 0, "Protocol \"http\""},  // everybody on the way could read and change it
        {"", 0, "URL"},
    };
    for (const auto& [address, status, error] : cases) {
        const Shared<Collector> collector = MakeShared<Collector>();
        const Shared<HttpExchange> exchange = HttpExchange::Get(address, collector);
        Wait(exchange);
        EXPECT_NE(exchange->GetError().find(error), std::string::npos) << exchange->GetError();
        EXPECT_EQ(exchange->GetStatus(), status);
        EXPECT_EQ(collector->completed, 0);
        EXPECT_EQ(collector->bytes, status == 200 ? "abc" : "");
    }
    const Shared<HttpExchange> nobody = HttpExchange::Get("http://127.0.0.1:1/");
    Wait(nobody);
    EXPECT_NE(nobody->GetError(), "");
    EXPECT_TRUE(nobody->GetHeaders().empty());
}

TEST_F(HttpTest, ARequestLeavesWithTheFrameThatConnects) {
    std::promise<void> arrival;
    Running<httplib::Server> listener;
    listener.server.Get("/", [&](const httplib::Request&, httplib::Response&) { arrival.set_value(); });
    listener.Listen();
    HttpExchange::Get(listener.Address("/"));
    Testing::RunFrame();
    EXPECT_EQ(arrival.get_future().wait_for(std::chrono::seconds(3)), std::future_status::ready);
}

// A phone that changes its network loses all connections at once, the idle ones as well.
TEST_F(HttpTest, WhatIsSentWhileAnExchangeHangsGetsAConnectionOfItsOwn) {
    std::promise<void> end;  // outlives the server, whose threads still ask for it
    Running<httplib::Server> keeper;
    keeper.server.set_keep_alive_max_count(10);
    keeper.server.set_keep_alive_timeout(1);
    keeper.server.Get("/port", [](const httplib::Request& request, httplib::Response& response) {
        response.set_content(std::to_string(request.remote_port), "text/plain");
    });
    keeper.server.Get("/hangs",
                      [&](const httplib::Request&, httplib::Response&) { end.get_future().wait(); });
    keeper.Listen();
    const auto ask = [&] { return HttpExchange::Get(keeper.Address("/port")); };

    const Shared<HttpExchange> first = ask(), second = ask();
    Wait(first);
    Wait(second);
    const Shared<HttpExchange> later = ask();
    Wait(later);
    EXPECT_THAT(later->GetText(), testing::AnyOf(first->GetText(), second->GetText()));

    const Shared<HttpExchange> hanging = HttpExchange::Get(keeper.Address("/hangs"));
    Testing::RunFrames(5);
    const Shared<HttpExchange> repeat = ask();
    Wait(repeat);
    end.set_value();
    EXPECT_FALSE(hanging->IsDone());
    EXPECT_THAT(repeat->GetText(), testing::Not(testing::AnyOf(first->GetText(), second->GetText())));
}

TEST_F(HttpTest, AnAbortedExchangeReceivesNothingMore) {
    const Shared<Collector> collector = MakeShared<Collector>(5000);  // refuses the fifth piece
    const Shared<HttpExchange> refused = HttpExchange::Get(server.Address("/long"), collector);
    Wait(refused);
    EXPECT_EQ(refused->GetError(), "aborted");
    EXPECT_EQ(collector->bytes.size(), 5000u);

    const Shared<HttpExchange> aborted = HttpExchange::Get(server.Address("/endless"));
    while (aborted->GetReceivedBytes() == 0) Testing::RunFrame();
    aborted->Abort();
    EXPECT_TRUE(aborted->IsDone());
    const std::string received = aborted->GetText();
    Testing::RunFrames(20);
    EXPECT_EQ(aborted->GetText(), received);
    EXPECT_EQ(aborted->GetError(), "aborted");
}

// A server gives up on whoever takes nothing for a while.
TEST_F(HttpTest, EverythingArrivesWhileTheWindowIsMinimised) {
    struct Receiver final : Collector {
        void CompleteContent() override { hasAll.set_value(); }
        std::promise<void> hasAll;
    };
    ASSERT_TRUE(Window::Open("Tests", false));
    const auto tell = [window = SDL_GetWindowID(SDL_GL_GetCurrentWindow())](SDL_WindowEventID what) {
        SDL_Event event{.type = SDL_WINDOWEVENT};
        event.window.windowID = window;
        event.window.event = static_cast<uint8_t>(what);
        SDL_PushEvent(&event);
    };
    const Shared<Receiver> receiver = MakeShared<Receiver>();
    const Shared<HttpExchange> exchange = HttpExchange::Get(server.Address("/long"), receiver);
    tell(SDL_WINDOWEVENT_MINIMIZED);
    const std::future<void> returns = std::async(std::launch::async, [&] {
        receiver->hasAll.get_future().wait_for(std::chrono::seconds(5));
        tell(SDL_WINDOWEVENT_RESTORED);
    });
    Testing::RunFrame();
    EXPECT_TRUE(exchange->IsDone());
    Window::Close();
}

TEST(HttpsTest, AServerThatCannotProveWhoItIsIsRefused) {
    const TestWorld world;
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key(EVP_RSA_gen(2048), &EVP_PKEY_free);
    const std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), &X509_free);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -1000);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 1000);
    X509_NAME* const name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"),
                               -1, -1, 0);
    X509_set_issuer_name(certificate.get(), name);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    Running<httplib::SSLServer> server(certificate.get(), key.get());
    bool wasAsked = false;
    server.server.Post("/", [&](const httplib::Request&, httplib::Response&) { wasAsked = true; });
    std::string offered;
    const auto note = [](SSL*, const uint8_t**, uint8_t*, const uint8_t* names, uint32_t size, void* to) {
        static_cast<std::string*>(to)->assign(reinterpret_cast<const char*>(names), size);
        return SSL_TLSEXT_ERR_NOACK;
    };
    SSL_CTX_set_alpn_select_cb(server.server.ssl_context(), note, &offered);
    server.Listen();
    const Shared<HttpExchange> exchange =
        HttpExchange::PostForm(server.Address("/", "https"), {{"secret", "1"}});
    Wait(exchange);
    EXPECT_NE(exchange->GetError().find("certificate"), std::string::npos) << exchange->GetError();
    EXPECT_FALSE(wasAsked);
    EXPECT_EQ(offered, "\x08http/1.1");  // repeats must not share a dead connection
}
