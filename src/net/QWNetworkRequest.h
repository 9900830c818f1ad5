#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Event.h"
#include "engine/world/Routine.h"
#include "engine/world/Shared.h"
#include "engine/world/Type.h"
#include "net/QWtpCallback.h"

namespace engine {
class HttpExchange;
}

struct CS_Base;
struct ReplyOutcome;
struct SC_Base;

// One request on its way: posted, posted again after a failure, until its reply is in the hands of whoever
// asked. Lives in the queue of QWNetworkMgr, which says when to send.
class QWNetworkRequest : public SharedSelf<QWNetworkRequest> {
public:
    enum Status : int32_t { Waiting, InFlight, Completed, Failed };

    // Carries a number that no other request has and that its repeats keep, so that a server can tell a repeat
    // whose first reply was lost from a second wish. It grows, so that a copy that was long under way is known, too.
    static constexpr const char* numberHeader = "X-Request-Number";

    QWNetworkRequest(Shared<CS_Base> param, const TypeInfo& type, QWtpCallback callback);

    void Send();
    void OnReconnect(bool IsOK);  // the player's answer after too many failures

    Event<const ReplyOutcome&> eventAnswered;  // see AwaitReply

    const std::string m_Cmd;
    const bool m_NoEncrypt = true;
    int32_t m_RequestStatus = Waiting;

private:
    using Completion = Callback<void(int32_t, Shared<HttpExchange>)>;

    // Watches the exchange and tells how it went: 200, another status of the server, or a QWNetResult.
    static Routine WaitForRequest(Shared<HttpExchange> exchange, Completion completion);
    void OnExchangeEnd(int32_t code, Shared<HttpExchange> exchange);
    void OnComplete(const HttpExchange& exchange);
    void OnSessionEnded();
    void OnFailure();
    std::string ParamsAsJson() const;
    void Deliver(SC_Base header, std::string result);
    bool CallBack(const std::string& result);  // false: the reply does not fit, or its handler threw

    Shared<CS_Base> m_Params;
    const TypeInfo& m_ParamsType;
    QWtpCallback m_Callback;
    const std::string m_Number;
    int32_t m_EndedSessions = 0;  // that it met since the player was last asked
};
