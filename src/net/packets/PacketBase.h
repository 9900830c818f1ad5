#pragma once

#include <algorithm>
#include <string>
#include <string_view>

#include "core/Game.h"
#include "engine/world/Callback.h"
#include "engine/world/Type.h"

// The header of every request; its fields travel in the same JSON object as the request's own.
struct CS_Base {
    DESCRIBED_RECORD

    std::string cmd;
    std::string noencrypt = "1";
    std::string sessionkey;  // filled in by the network manager
    std::string devicetype = "3";
    int32_t isguest = 0;
    std::string packetcode;
    uint8_t version = 1;
};

// A text as the argument of a template.
template <size_t Size> struct CommandWord {
    constexpr CommandWord(const char (&word)[Size]) { std::copy_n(word, Size, text); }
    char text[Size];
};

// Base of the requests, which have no constructor of their own and so can be filled in one expression:
//
//     struct CS_RuneUpgrade : Request<"rune_upgrade"> { DESCRIBED_RECORD  uint64_t idx = 0; };
//     CS_RuneUpgrade{.idx = runeidx}
template <CommandWord Word> struct Request : CS_Base {
    static constexpr std::string_view word = Word.text;
    Request() { cmd = word; }
};

// The header of every reply.
struct SC_Base {
    DESCRIBED_RECORD

    // 0: success, 100: unknown session, 500: failure of the server, others: see the reason.
    int32_t packet_status = 0;
    std::string packet_reason;  // a text key
    std::string packet_subreason;

    // Shows the box that tells the player what the server refused.
    void ErrorMsg(const Callback<void(bool)>& resultFunc = nullptr) const;
};
