#pragma once

#include <string>

#include "core/Game.h"
#include "engine/platform/Http.h"
#include "engine/world/Component.h"
#include "engine/world/Lasting.h"

DESCRIBED_ENUM(SendType, int32_t, Get = 0, Post)

// Collects what went wrong for the developers. In this build the reports go nowhere.
class ExceptionHandler : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr bool USE_EXCEPTION_LOG = false;
    SendType _sendType = SendType::Post;

    static Ref<ExceptionHandler> Instance();  // made at the first report, and kept

    void SendLog(const std::string& _msg);
    void SendPost(const std::string& _msg);
    void SendGet(const std::string& _msg);

    static std::string EncodedString(const std::string& msg);  // Base64
    static std::string DecodedString(const std::string& encodedString);
    std::string UserNickName() { return {}; }
    std::string uniqueID();

private:
    HttpExchange::Fields MakeReport(const std::string& message);
    Routine IEnumPost(Shared<HttpExchange> exchange);

    inline static Lasting<Ref<ExceptionHandler>> _instance;
};
