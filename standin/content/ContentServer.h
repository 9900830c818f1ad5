#pragma once

#include <condition_variable>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

namespace httplib {
struct Request;
struct Response;
class Server;
}  // namespace httplib

// Offers what the packer made, to this machine only. On order it misbehaves, so that tests see how the game
// takes it.
class ContentServer {
public:
    static constexpr int usualPort = 8080;
    static constexpr int usualGamePort = 8081;  // of the game server that the configuration file names

    // Serves from then on. Port 0 takes any free one. Throws when the port is taken or there is no such folder.
    explicit ContentServer(std::string folder, int port = 0);
    ~ContentServer();
    ContentServer(const ContentServer&) = delete;

    std::string Address() const;  // "http://127.0.0.1:8080/"
    void SetGameServer(std::string address);

    enum class Trouble { BreaksOff, WrongBytes, Missing, Stalls, IsEmpty };
    // For the next requests of files whose path ends like this; `times` of them.
    void Order(Trouble trouble, const std::string& path, int times = 1);
    // In place of what the folder holds. Without bytes that is offered again.
    void Replace(const std::string& path, std::string bytes);

    std::vector<std::string> Requests() const;  // their paths, in order

private:
    struct Ordered {
        Trouble trouble;
        std::string path;
        int times;
    };

    bool Answer(const httplib::Request& request, httplib::Response& response);
    void Misbehave(Trouble trouble, const std::string& bytes, httplib::Response& response);
    std::string Find(const std::string& path) const;  // empty when there is no such file

    const std::string folder;
    std::string gameServer;
    int port = 0;
    std::unique_ptr<httplib::Server> server;
    std::thread thread;

    mutable std::mutex mutex;  // for everything below
    std::condition_variable ending;
    bool isEnding = false;
    std::vector<Ordered> orders;
    std::map<std::string, std::string> replaced;
    std::vector<std::string> requests;
};
