/*
 * Posts one request to the game server, watches for the reply, and either hands it on or arranges
 * another try. Send starts WaitForRequest, whose code leads to OnComplete on success and to
 * OnFailure otherwise; an accepted reply reaches the asker through CallBack. No repeat is posted
 * from here: the request notes its state in m_RequestStatus and waits for another call of Send.
 * Failure counts, login status and session key live in QWNetworkMgr, so all requests share them.
 */
#include "net/QWNetworkRequest.h"

#include <random>

#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "core/util/ExtendUtility.h"
#include "core/util/Helper_Time.h"
#include "engine/platform/Http.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "net/AwaitReply.h"
#include "net/QWNetworkMgr.h"
#include "net/QWRetryTimer.h"
#include "net/account/AccountMgr.h"
#include "net/packets/LoginPackets.h"
#include "roster/heroes/ActorDataMgr.h"
#include "ui/Localized.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxMgr.h"

namespace {

constexpr int32_t success = ToInt(QWNetResult::Success);
constexpr int32_t timeout = ToInt(QWNetResult::RequestTimeout);
constexpr int32_t badRequest = ToInt(QWNetResult::BadRequest);

constexpr int32_t unknownSession = 100;
constexpr int32_t serverFailure = 500;

int32_t CodeOfError(const HttpExchange& exchange) {
    Log::Info("network error : " + exchange.GetError());
    const std::string statusLine = exchange.GetHeader("STATUS");
    if (statusLine.empty()) {
        Log::Info("not found status(timeout)");
        return timeout;
    }
    const size_t blank = statusLine.find(' ');
    if (blank == std::string::npos) {
        Log::Info("not found status(bad request)");
        return badRequest;
    }
    // In "HTTP/1.1 503 Service Unavailable" the blanks are at 8 and 12, so four less one, three
    // characters from 9 on, give 503. Without a second blank, substr runs to the end of the line.
    const size_t begin = blank + 1;
    return ExtendUtility::TryParseInt(statusLine.substr(begin, statusLine.find(' ', begin) - begin), 0);
}

int32_t CodeOf(const HttpExchange& exchange) {
    if (!exchange.GetError().empty()) return CodeOfError(exchange);
    if (!exchange.GetHeaders().empty()) return success;
    Log::Info("empty header(timeout)");
    return timeout;
}

// Empty when the text is no such reply.
template <class Reply> Shared<Reply> TryToRead(const std::string& result) {
    try {
        return QWNetworkMgr::JsonToObject<Reply>(result);
    } catch (const JsonError&) {
        return nullptr;
    }
}

bool BringsSession(const std::string& result) {
    const Shared<SC_CommonSession> reply = TryToRead<SC_CommonSession>(result);
    return reply && reply->packet_status == 0 && !reply->sessionkey.empty();
}

// The game can go on without knowing what the server made of these. The first follows every login, so a restart
// for it would shut the player out.
bool SpendsNothing(const std::string& cmd) {
    return cmd == "mission_daily_request" || cmd == "mail_list" || cmd == "tutorial_update";
}

// The first part tells this run of the program from all others, on every device.
std::string NextNumber() {
    static const std::string run = [] {
        std::random_device random;
        return std::to_string(uint64_t{random()} << 32 | random());
    }();
    static uint64_t count = 0;
    return run + "-" + std::to_string(++count);
}

// Nothing leaves until the player has answered, and a change of scene clears every box away.
Routine AskUntilAnswered(std::function<void()> ask) {
    // Asks at once, then looks again every frame. The loop ends when m_ReconnectStatus is no
    // longer 1, which OnReconnect sees to, or when loading halts.
    ask();
    const Ref<LoadTaskMgr> loads = LoadTaskMgr::Instance();
    while (QWNetworkMgr::Instance()->m_ReconnectStatus == 1 && !loads->IsHalted()) {
        if (loads->IsLoading && Scenes::FindComponents<MessageBox>().empty()) ask();
        co_await NextFrame();
    }
}

}  // namespace

// The class declares m_Cmd before m_Params, so cmd is copied before param is moved away; keep that
// order. The type is held by reference and must outlive the request.
QWNetworkRequest::QWNetworkRequest(Shared<CS_Base> param, const TypeInfo& type, QWtpCallback callback)
    : m_Cmd(param->cmd), m_Params(std::move(param)), m_ParamsType(type), m_Callback(std::move(callback)),
      m_Number(NextNumber()) {
    m_Params->noencrypt = "1";
    m_Params->sessionkey = QWNetworkMgr::Instance()->sessionKey;
}

void QWNetworkRequest::Send() {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    m_RequestStatus = InFlight;
    // The key may have changed since the request was made or last sent, so it is set again before
    // ParamsAsJson writes the form.
    if (m_Cmd != "login" && m_Cmd != "common_session") m_Params->sessionkey = network->sessionKey;
    const Shared<HttpExchange> exchange = HttpExchange::PostForm(
        network->GetRequestUrl(), {{"param", ParamsAsJson()}}, {{numberHeader, m_Number}});
    network->StartRoutine(WaitForRequest(exchange, Bind<&QWNetworkRequest::OnExchangeEnd>(this)));
}

// One that takes too long is not broken off; whatever it still brings is ignored.
Routine QWNetworkRequest::WaitForRequest(Shared<HttpExchange> exchange, Completion completion) {
    QWRetryTimer timer(QWNetworkMgr::requestTimeout());
    // IsDone is asked before the timer, so a reply that arrives in the same frame as the timeout
    // still counts. Either way out calls completion once.
    while (!exchange->IsDone()) {
        if (timer.Update()) {
            completion(timeout, exchange);
            co_return;
        }
        co_await NextFrame();
    }
    completion(CodeOf(*exchange), exchange);
}

void QWNetworkRequest::OnExchangeEnd(int32_t code, Shared<HttpExchange> exchange) {
    if (code == success)
        OnComplete(*exchange);
    else
        OnFailure();
}

void QWNetworkRequest::OnComplete(const HttpExchange& exchange) {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    const std::string& result = exchange.GetText();
    const Shared<SC_Base> reply = TryToRead<SC_Base>(result);
    if (!reply) return OnFailure();

    const bool isRenewal = network->m_LoginRequest.Get() == this;
    // Renewing needs a finished login and a known account. Otherwise, as when the login itself
    // meets an unknown session, the reply counts as a failure below.
    const bool canRenew =
        network->m_LoginStatus == QWNetworkMgr::loginReady && !AccountMgr::Instance()->AccountID.empty();
    if (reply->packet_status == unknownSession && canRenew) return OnSessionEnded();
    if (reply->packet_status == unknownSession || (isRenewal && !BringsSession(result))) {
        // Without a session nothing else can leave, so this counts like a reply that never came. The player
        // reads the reason once and not at every try.
        const bool isRefusal = reply->packet_status != 0 && reply->packet_status != unknownSession;
        // Must come before OnFailure, which raises m_FailCount and would hide the message even at
        // the first try.
        if (isRefusal && network->m_FailCount == 0) reply->ErrorMsg();
        return OnFailure();
    }

    network->m_FailCount = 0;
    network->m_ReconnectCount = 0;
    m_RequestStatus = Completed;
    if (isRenewal) {
        CallBack(result);  // nobody notices: the request that needs it is still awaited
        return;
    }
    network->OnRequestAnswered();
    Deliver(*reply, result);
}

void QWNetworkRequest::Deliver(SC_Base header, std::string result) {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    // A handler that fails gets a second call with a bare header it can read. If "mail_list"
    // succeeded with status 0 but does not fit, the header becomes status 1, CheckHeroNotice is
    // skipped, and both events report 1. A status other than 0 is kept. For commands that may have
    // spent something, the player is asked instead and no event is raised.
    if (!CallBack(result)) {
        if (header.packet_status == 0) {
            if (!SpendsNothing(m_Cmd)) {
                network->StartRoutine(AskUntilAnswered([network] { network->OnUnusableReply(); }));
                return;
            }
            header = {.packet_status = 1, .packet_reason = "network_err_reply"};
        }
        result = Json::Write(header);
        CallBack(result);
    }
    if (header.packet_status == 0) ActorDataMgr::Instance()->CheckHeroNotice();
    if (header.packet_status != serverFailure) network->OnEventRecvPacket(success, result);
    eventAnswered.Raise({header.packet_status, header.packet_reason, result});
}

std::string QWNetworkRequest::ParamsAsJson() const { return Json::Write(m_ParamsType, m_Params.Get()); }

// Lets no exception of the handler out. The handler may have done part of its work before it
// threw, and Deliver may then call it again.
bool QWNetworkRequest::CallBack(const std::string& result) {
    try {
        m_Callback(success, "", ParamsAsJson(), result);
        return true;
    } catch (const JsonError&) {
        // Its own text may quote what nobody should read.
        Log::Error("the reply to " + m_Cmd + " does not fit");
    } catch (...) {
        Log::CurrentException("the reply to " + m_Cmd);
    }
    return false;
}

// Goes again from the same place once there is a new session, unless new sessions never help.
void QWNetworkRequest::OnSessionEnded() {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    network->sessionKey.clear();
    network->m_LoginStatus = QWNetworkMgr::loginNone;
    m_RequestStatus = Waiting;
    // With a maximum of 3, the first two ended sessions return here and the third goes on. Setting
    // m_FailCount to the maximum makes OnFailure skip its quiet tries and turn to the player.
    if (++m_EndedSessions < QWNetworkMgr::m_FailMaxCount) return;
    m_EndedSessions = 0;
    network->m_FailCount = QWNetworkMgr::m_FailMaxCount;
    OnFailure();
}

void QWNetworkRequest::OnFailure() {
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    // With a maximum of 3, the first failure passes unseen, the second shows the progress display,
    // and the third hides it and opens the box.
    ++network->m_FailCount;
    if (network->m_FailCount < QWNetworkMgr::m_FailMaxCount) {
        if (network->m_FailCount > 1) network->ShowProgress();
        network->m_FailTime = Helper_Time::GetCurTick();
        m_RequestStatus = Failed;
        return;
    }

    network->HideProgress();
    if (network->m_ReconnectCount < QWNetworkMgr::m_ReconnectMaxCount) {
        // A login left at renewing would look as if it were still under way, although its tries
        // have just been used up.
        if (network->m_LoginStatus == QWNetworkMgr::loginRenewing)
            network->m_LoginStatus = QWNetworkMgr::loginNone;
        ++network->m_ReconnectCount;
        network->m_ReconnectStatus = 1;
        network->m_FailCount = 0;
        network->m_FailTime = Helper_Time::GetCurTick();
        m_RequestStatus = Waiting;
    }
    network->StartRoutine(AskUntilAnswered([answer = Bind<&QWNetworkRequest::OnReconnect>(this)] {
        MessageBoxMgr::Instance()->ShowMessage_Default(
            answer, Localized("ui_common_notice"), Localized("msgbox_connection_error"),
            MessageButtonType::OK_CANCEL, true, {}, {.ok = "ui_btn_confirm", .cancel = {}, .third = {}});
    }));
}

void QWNetworkRequest::OnReconnect(bool IsOK) {
    // A refusal resets nothing here. Consent clears the counts, so the request gets a full set of
    // tries again, and clearing m_ReconnectStatus ends the loop in AskUntilAnswered.
    if (!IsOK) return GameMgr::TryRestart();
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    if (network->m_LoginStatus == QWNetworkMgr::loginRenewing)
        network->m_LoginStatus = QWNetworkMgr::loginNone;
    network->m_ReconnectCount = 0;
    network->m_ReconnectStatus = 0;
    network->m_FailCount = 0;
    network->m_FailTime = Helper_Time::GetCurTick();
    m_RequestStatus = Waiting;
    network->ShowProgress();
}
