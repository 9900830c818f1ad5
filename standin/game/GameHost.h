#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

#include "core/Game.h"

namespace httplib {
struct Request;
struct Response;
class Server;
}  // namespace httplib

class GameRules;

// Offers the game's rules over HTTP, to this machine only: requests come as the form field "param" and are answered
// one at a time. The stand-in store and the coupon service are at the same port. On order it misbehaves, so that
// tests see how the game takes it.
class GameHost {
public:
    static constexpr int usualPort = 8081;

    // Serves from then on. Port 0 takes any free one. Throws when the port is taken.
    explicit GameHost(GameRules& rules, int port = 0);
    ~GameHost();
    GameHost(const GameHost&) = delete;

    std::string Address() const;  // "http://127.0.0.1:8081", as the configuration file names it
    // For the game's command line: where the store and the coupon service are.
    std::vector<std::string> ServiceSettings() const;

    struct Trouble {
        enum Kind {
            Nothing,
            Expires,   // all sessions end just before
            Says,      // `text` in place of a reply
            Fails,     // with HTTP status `number`
            CutsOff,   // the connection, in the middle of the reply
            IsSilent,  // holds the request until LetGo
            IsSlow,    // by `number` milliseconds
        };
        Kind kind = Nothing;
        std::string text = {};
        int number = 0;
        // The request is carried out all the same, and only its reply is lost.
        bool isCarriedOut = false;
    };
    static Trouble Refusal(int status, const std::string& reason, const std::string& subreason = {});
    // For the requests to come, one each, in the order of the calls.
    void Order(Trouble trouble);
    void OrderForServices(Trouble trouble);  // the same for the store and the coupon service

    bool IsHolding() const;
    void LetGo();  // breaks off what is held

    std::vector<std::string> Requests() const;  // the text of all that came, in order
    void ForgetRequests();

private:
    void Answer(const httplib::Request& request, httplib::Response& response);
    void OfferServices();
    void Serve(std::unique_lock<std::mutex>& lock, std::deque<Trouble>& troubles, httplib::Response& response,
               const std::function<std::string()>& carryOut);
    void Hold(std::unique_lock<std::mutex>& lock);

    GameRules& rules;
    int port = 0;
    std::unique_ptr<httplib::Server> server;
    std::thread thread;

    mutable std::mutex mutex;  // for everything below, and for the rules
    std::condition_variable released;
    uint64_t releases = 0;
    int held = 0;
    std::deque<Trouble> orders;
    std::deque<Trouble> serviceOrders;
    std::vector<std::string> requests;
};
