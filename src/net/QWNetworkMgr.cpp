#include "net/QWNetworkMgr.h"

#include <algorithm>

#include "core/managers/GameMgr.h"
#include "core/util/Helper_Time.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/GameServer.h"
#include "net/QWNetworkRequest.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/packets/LoginPackets.h"
#include "ui/Localized.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(QWNetworkMgr, SingletonComponent<QWNetworkMgr>, FIELDS(_LocalMode))

bool QWNetworkMgr::InitInstance() {
    if (!IsClientMode()) ResetServerAddress();
    *_isClientMode = _LocalMode;
    return true;
}

void QWNetworkMgr::ResetServerAddress() {
    sessionKey.clear();
    std::string address = GameServer::curAuthServerAddress();
    if (_curServerAddress == address) return;
    _curServerAddress = std::move(address);
    Log::Info(FormatText("update game server url ='{0}'", _curServerAddress));
}

void QWNetworkMgr::ShowProgress() {
    UIMgr::Instance()->OpenLoadingUI(true, 0);
    *_waitingRecv = 1;
}

void QWNetworkMgr::HideProgress() {
    UIMgr::Instance()->OpenLoadingUI(false, 2);
    *_waitingRecv = HasUnanswered();
}

bool QWNetworkMgr::HasUnanswered() const {
    return std::ranges::any_of(m_RequestQueue, [](const Shared<QWNetworkRequest>& request) {
        return request->m_RequestStatus != QWNetworkRequest::Completed;
    });
}

// ---- The queue ----

void QWNetworkMgr::Queue(const Shared<CS_Base>& param, const TypeInfo& type, const QWtpCallback& callback) {
    ShowProgress();
    m_RequestQueue.push_back(MakeShared<QWNetworkRequest>(param, type, callback));
}

void QWNetworkMgr::OnCheckQueue() {
    // Whoever has asked for the veil meanwhile: the player must reach the box.
    if (m_ReconnectStatus == 1) return UIMgr::Instance()->OpenLoadingUI(false, 0);
    if (m_LoginStatus == loginNone) return RenewSession();
    if (m_LoginStatus == loginReady) return SendNext();
    if (m_LoginRequest && m_LoginRequest->m_RequestStatus == QWNetworkRequest::Failed && IsPauseOver(1000)) {
        m_FailTime = 0;
        m_LoginRequest->Send();
    }
}

void QWNetworkMgr::RenewSession() {
    m_LoginStatus = loginRenewing;
    const Shared<CS_CommonSession> request = MakeShared<CS_CommonSession>();
    request->userid = AccountMgr::Instance()->AccountID;
    request->userkey = AccountMgr::Instance()->userkey;
    m_LoginRequest = MakeShared<QWNetworkRequest>(request, request->StaticType(),
                                                  Bind<&QWNetworkMgr::OnLoginCompleted>(this));
    m_LoginRequest->Send();
}

void QWNetworkMgr::SendNext() {
    std::erase_if(m_RequestQueue, [](const Shared<QWNetworkRequest>& request) {
        return request->m_RequestStatus == QWNetworkRequest::Completed;
    });
    if (m_FailCount > 0 && !IsPauseOver(m_FailCount * 5000)) return;
    m_FailTime = 0;

    auto inFlight =
        std::ranges::count(m_RequestQueue, +QWNetworkRequest::InFlight,
                           [](const Shared<QWNetworkRequest>& request) { return request->m_RequestStatus; });
    for (size_t i = 0; i < m_RequestQueue.size() && inFlight < m_ProcessingMaxCount; ++i) {
        if (m_RequestQueue[i]->m_RequestStatus == QWNetworkRequest::InFlight) continue;
        m_RequestQueue[i]->Send();
        ++inFlight;
    }
}

bool QWNetworkMgr::IsPauseOver(int64_t units) const {
    return m_FailTime == 0 || Helper_Time::GetTimerDiffMillseconds(m_FailTime) > units;
}

// ---- Replies ----

void QWNetworkMgr::OnRequestAnswered() {
    if (!HasUnanswered()) HideProgress();
}

// The server has acted, and only a new login tells how. Until then nothing leaves.
void QWNetworkMgr::OnUnusableReply() {
    m_ReconnectStatus = 1;
    *_waitingRecv = 1;
    GameMgr::RestartGameForce(Localized("network_err_reply"));
}

void QWNetworkMgr::OnEventRecvPacket(int32_t errorCode, const std::string& resultValue) {
    if (!eventRecvPacket.HasListeners() || resultValue.empty()) return;
    const Shared<SC_Base> reply = JsonToObject<SC_Base>(resultValue);
    eventRecvPacket.Raise(reply->packet_status, reply->packet_reason, resultValue, errorCode);
}

void QWNetworkMgr::OnLoginCompleted(int32_t, std::string, std::string, std::string result) {
    const Shared<SC_CommonSession> reply = JsonToObject<SC_CommonSession>(result);
    if (reply->packet_status != 0) return reply->ErrorMsg();
    m_LoginStatus = loginReady;
    sessionKey = reply->sessionkey;
    ServerTime::Instance()->SetServerTime(reply->servertime, 1);
}
