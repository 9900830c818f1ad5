#pragma once

#include <string>
#include <tuple>

#include "net/NetTypes.h"
#include "net/QWNetworkMgr.h"
#include "ui/boxes/Helper_MsgBox.h"

// Whatever the server said; empty when it said nothing.
template <class Reply> Shared<Reply> Answered(int32_t errorCode, const std::string& result) {
    return errorCode == ToInt(QWNetResult::Success) ? QWNetworkMgr::JsonToObject<Reply>(result) : nullptr;
}

// The reply when the server accepted the request. Otherwise empty, and the player has read why.
template <class Reply> Shared<Reply> AcceptedReply(int32_t errorCode, const std::string& result) {
    const Shared<Reply> reply = Answered<Reply>(errorCode, result);
    if (!reply || reply->packet_status == 0) return reply;
    reply->ErrorMsg();
    return nullptr;
}

// The same for what has a price: a player who cannot pay reads these texts.
template <class Reply>
Shared<Reply> PaidReply(int32_t errorCode, const std::string& result, const char* titleKey,
                        const char* lackKey) {
    const Shared<Reply> reply = Answered<Reply>(errorCode, result);
    if (!reply || reply->packet_status == 0) return reply;
    if (reply->packet_reason == "network_err_cost")
        Helper_MsgBox::LocalizeDefault({}, titleKey, lackKey);
    else
        reply->ErrorMsg();
    return nullptr;
}

// Only for their types: what a handler takes after the reply is the request that it answers.
template <class Reply, class... Asked>
std::tuple<Reply, Asked...> TakenBy(void (QWNetworkMgr::*handler)(const Reply&, const Asked&...));

template <auto Handler>
void QWNetworkMgr::Receive(int32_t errorCode, std::string, std::string param, std::string result) {
    using Taken = decltype(TakenBy(Handler));
    const auto reply = AcceptedReply<std::tuple_element_t<0, Taken>>(errorCode, result);
    if (!reply) return;
    if constexpr (std::tuple_size_v<Taken> == 1)
        (this->*Handler)(*reply);
    else
        (this->*Handler)(*reply, *JsonToObject<std::tuple_element_t<1, Taken>>(param));
}

//     void QWNetworkMgr::SendRuneUpgrade(uint64_t runeidx) {
//         Send<&QWNetworkMgr::OnRecvRuneUpgrade>(CS_RuneUpgrade{.idx = runeidx});
//     }
//     void QWNetworkMgr::OnRecvRuneUpgrade(const SC_RuneUpgrade& reply) { ... }
template <auto Handler, class Packet> void QWNetworkMgr::Send(Packet request) {
    if (IsClientMode()) return;
    const Shared<Packet> packet = MakeShared<Packet>(std::move(request));
    if constexpr (requires { TakenBy(Handler); })
        SendRequest(packet, Bind<&QWNetworkMgr::Receive<Handler>>(this));
    else
        SendRequest(packet, Bind<Handler>(this));
}
