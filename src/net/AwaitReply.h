#pragma once

#include <functional>
#include <string>

#include "core/Game.h"
#include "engine/text/Json.h"
#include "engine/world/Component.h"

// What became of one request. Its handler has run: the stores are up to date, or the player has read why not.
struct ReplyOutcome {
    int32_t status = 0;
    std::string reason;
    std::string text;  // the whole reply

    bool IsAccepted() const { return status == 0; }
    template <class Reply> Shared<Reply> As() const {
        Shared<Reply> reply;
        Json::Read(text, reply);
        return reply;
    }
};

// How a screen waits for the reply to a request of its own:
//
//     AwaitReply(*this, [&] { network->SendRuneUpgrade(serial); }, Bind<&RuneWindow::RecvUpgrade>(this));
//
// `answered` hears once of the last request that `send` queued, be it accepted or refused, unless `owner` is
// disabled before. False when `send` queued none.
bool AwaitReply(Component& owner, const std::function<void()>& send,
                const Callback<void(const ReplyOutcome&)>& answered);

// What a button asks before it spends or changes something: true while another request is under way, and the player
// then sees the sign of it.
bool RefuseWhileWaiting();
