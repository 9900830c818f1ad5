#include "GameHost.h"

#include <chrono>

#include "Coupons.h"
#include "GameRules.h"
#include "../Listen.h"
#include "engine/text/Json.h"
#include "net/QWNetworkRequest.h"
#include "net/packets/PacketBase.h"

namespace {

// Any web page in the player's browser can send a form here. Browsers say where it comes from; the game does not.
httplib::Server::HandlerResponse RefuseWebPages(const httplib::Request& request,
                                                httplib::Response& response) {
    if (!request.has_header("Origin")) return httplib::Server::HandlerResponse::Unhandled;
    response.status = 403;
    return httplib::Server::HandlerResponse::Handled;
}

void CutOff(httplib::Response& response, const std::string& reply) {
    response.set_content_provider(reply.size() + 100, "application/json",
                                  [reply](size_t, size_t, httplib::DataSink& sink) {
                                      sink.write(reply.data(), reply.size() / 2);
                                      return false;
                                  });
}

}  // namespace

GameHost::GameHost(GameRules& rules, int port)
    : rules(rules), port(port), server(std::make_unique<httplib::Server>()) {
    server->set_pre_routing_handler(&RefuseWebPages);
    server->Post("/api/interface.php", [this](const httplib::Request& request, httplib::Response& response) {
        Answer(request, response);
    });
    OfferServices();
    thread = Listen(*server, this->port);
}

GameHost::~GameHost() {
    LetGo();
    server->stop();
    thread.join();
}

std::string GameHost::Address() const { return "http://127.0.0.1:" + std::to_string(port); }

std::vector<std::string> GameHost::ServiceSettings() const {
    return {"--storeUrl=" + Address() + "/store", "--couponUrl=" + Address() + "/coupon"};
}

void GameHost::OfferServices() {
    const auto offer = [this](const char* path, const char* first, const char* second, auto service) {
        server->Post(path, [=, this](const httplib::Request& form, httplib::Response& response) {
            std::unique_lock lock(mutex);
            Serve(lock, serviceOrders, response,
                  [&] { return service(form.get_param_value(first), form.get_param_value(second)); });
        });
    };
    const auto store = [this](auto operation) {
        return [=, this](const std::string& device, const std::string& what) {
            return Json::Write((rules.store.*operation)(device, what));
        };
    };
    offer("/store/connect", "device", "products", store(&Store::Connect));
    offer("/store/purchase", "device", "product", store(&Store::Purchase));
    offer("/store/consume", "device", "token", store(&Store::Consume));
    offer("/coupon", "coupon", "k", std::bind_front(&RedeemCoupon, std::ref(rules)));
}

GameHost::Trouble GameHost::Refusal(int status, const std::string& reason, const std::string& subreason) {
    SC_Base reply;
    reply.packet_status = status;
    reply.packet_reason = reason;
    reply.packet_subreason = subreason;
    return {Trouble::Says, Json::Write(reply)};
}

void GameHost::Order(Trouble trouble) {
    const std::lock_guard lock(mutex);
    orders.push_back(std::move(trouble));
}

void GameHost::OrderForServices(Trouble trouble) {
    const std::lock_guard lock(mutex);
    serviceOrders.push_back(std::move(trouble));
}

bool GameHost::IsHolding() const {
    const std::lock_guard lock(mutex);
    return held > 0;
}

void GameHost::LetGo() {
    const std::lock_guard lock(mutex);
    ++releases;
    held = 0;
    released.notify_all();
}

std::vector<std::string> GameHost::Requests() const {
    const std::lock_guard lock(mutex);
    return requests;
}

void GameHost::ForgetRequests() {
    const std::lock_guard lock(mutex);
    requests.clear();
}

void GameHost::Answer(const httplib::Request& httpRequest, httplib::Response& response) {
    std::unique_lock lock(mutex);
    const std::string request = httpRequest.get_param_value("param");
    requests.push_back(request);
    Serve(lock, orders, response, [&] {
        return rules.Answer(request, httpRequest.get_header_value(QWNetworkRequest::numberHeader));
    });
}

void GameHost::Serve(std::unique_lock<std::mutex>& lock, std::deque<Trouble>& troubles,
                     httplib::Response& response, const std::function<std::string()>& carryOut) {
    Trouble trouble;
    if (!troubles.empty()) {
        trouble = std::move(troubles.front());
        troubles.pop_front();
    }
    if (trouble.kind == Trouble::Expires) rules.EndSessions();

    const bool isAnswered = trouble.kind == Trouble::Nothing || trouble.kind == Trouble::Expires ||
                            trouble.kind == Trouble::IsSlow;
    std::string reply;
    if (isAnswered || trouble.isCarriedOut) reply = carryOut();

    switch (trouble.kind) {
        case Trouble::Says: reply = trouble.text; break;
        case Trouble::Fails: response.status = trouble.number; return;
        case Trouble::CutsOff: return CutOff(response, reply);
        case Trouble::IsSilent: Hold(lock); return CutOff(response, reply);
        case Trouble::IsSlow:
            lock.unlock();
            std::this_thread::sleep_for(std::chrono::milliseconds(trouble.number));
            break;
        default: break;
    }
    response.set_content(reply, "application/json");
}

void GameHost::Hold(std::unique_lock<std::mutex>& lock) {
    ++held;
    const uint64_t before = releases;
    released.wait(lock, [&] { return releases != before; });
}
