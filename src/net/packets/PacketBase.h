#pragma once

#include <string>

#include "core/Game.h"
#include "engine/Callback.h"
#include "engine/Type.h"

// The header of every request; its fields travel in the same JSON object as the request's own.
struct CS_Base {
    DESCRIBED_RECORD
    virtual ~CS_Base() = default;

    std::string cmd;
    std::string noencrypt = "1";
    std::string sessionkey;  // filled in by the network manager
    std::string devicetype = "3";
    int32_t isguest = 0;
    std::string packetcode;
    uint8_t version = 1;
};

// The header of every reply.
struct SC_Base {
    DESCRIBED_RECORD

    int32_t packet_status = 0;  // 0: success, 100: unknown session, 500: failure of the server, others: see the reason
    std::string packet_reason;  // a text key
    std::string packet_subreason;

    // Shows the box that tells the player what the server refused.
    void ErrorMsg(const Callback<void(bool)>& resultFunc = nullptr) const;
};
