#pragma once

#include <string>

#include "net/NetTypes.h"
#include "net/QWNetworkMgr.h"

// How every reply handler begins: the reply when the server accepted the request. Otherwise empty, and the
// player has read why.
template <class Reply> Shared<Reply> AcceptedReply(int32_t errorCode, const std::string& result) {
    if (errorCode != ToInt(QWNetResult::Success)) return nullptr;
    const Shared<Reply> reply = QWNetworkMgr::JsonToObject<Reply>(result);
    if (!reply || reply->packet_status == 0) return reply;
    reply->ErrorMsg();
    return nullptr;
}
