#include "ContentServer.h"

#include <filesystem>
#include <stdexcept>

#include "../Listen.h"
#include "engine/platform/Files.h"
#include "engine/text/Utf.h"

ContentServer::ContentServer(std::string folder, int port)
    : folder(std::move(folder)), gameServer("http://127.0.0.1:" + std::to_string(usualGamePort)), port(port),
      server(std::make_unique<httplib::Server>()) {
    if (!std::filesystem::is_directory(this->folder))
        throw std::runtime_error("there is no folder " + this->folder);
    server->Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
        if (!Answer(request, response)) response.status = 404;
    });
    thread = Listen(*server, this->port);
}

ContentServer::~ContentServer() {
    {
        const std::lock_guard lock(mutex);
        isEnding = true;
    }
    ending.notify_all();
    server->stop();
    thread.join();
}

std::string ContentServer::Address() const { return "http://127.0.0.1:" + std::to_string(port) + "/"; }

void ContentServer::SetGameServer(std::string address) {
    const std::lock_guard lock(mutex);
    gameServer = std::move(address);
}

void ContentServer::Order(Trouble trouble, const std::string& path, int times) {
    const std::lock_guard lock(mutex);
    orders.push_back({trouble, path, times});
}

void ContentServer::Replace(const std::string& path, std::string bytes) {
    const std::lock_guard lock(mutex);
    replaced[path] = std::move(bytes);
}

std::vector<std::string> ContentServer::Requests() const {
    const std::lock_guard lock(mutex);
    return requests;
}

bool ContentServer::Answer(const httplib::Request& request, httplib::Response& response) {
    const std::lock_guard lock(mutex);
    requests.push_back(request.path);
    std::string bytes = Find(request.path);
    if (bytes.empty()) return false;
    for (Ordered& order : orders) {
        if (order.times == 0 || !request.path.ends_with(order.path)) continue;
        --order.times;
        if (order.trouble == Trouble::Missing) return false;
        Misbehave(order.trouble, bytes, response);
        return true;
    }
    response.set_content(std::move(bytes), "application/octet-stream");
    return true;
}

void ContentServer::Misbehave(Trouble trouble, const std::string& bytes, httplib::Response& response) {
    if (trouble == Trouble::IsEmpty) return;
    if (trouble == Trouble::WrongBytes) {
        std::string wrong = bytes;
        wrong[wrong.size() / 2] = static_cast<char>(~wrong[wrong.size() / 2]);
        response.set_content(std::move(wrong), "application/octet-stream");
        return;
    }
    const auto sendHalf = [this, bytes, trouble](size_t offset, size_t, httplib::DataSink& sink) {
        const size_t half = bytes.size() / 2;
        if (offset == 0) return sink.write(bytes.data(), half);
        std::unique_lock lock(mutex);
        if (trouble == Trouble::Stalls) ending.wait(lock, [this] { return isEnding; });
        return false;
    };
    response.set_content_provider(bytes.size(), "application/octet-stream", sendHalf);
}

std::string ContentServer::Find(const std::string& path) const {
    for (const auto& [replacedPath, bytes] : replaced)
        if (!bytes.empty() && path.ends_with(replacedPath)) return bytes;
    const std::filesystem::path plain = std::filesystem::path(path.substr(1)).lexically_normal();
    if (plain.empty() || plain.native().starts_with("..") || plain.is_absolute()) return "";
    std::string bytes = engine::Files::ReadAnywhere(folder + "/" + plain.native()).value_or("");
    if (!path.ends_with("/config.json")) return bytes;
    // It names the addresses under which the servers run just now.
    return engine::Replaced(engine::Replaced(std::move(bytes), "{content}", Address()), "{game}", gameServer);
}
