#pragma once

#include <string>

#include "core/Game.h"
#include "engine/world/Type.h"
#include "store/platform/DefinePush.h"

// One local notification to register.
struct LocalPush {
    DESCRIBED_NESTED_ENUM(PushStateType, int32_t, Bar = 0, Popup, All)

    LocalPush(int64_t after, PushStateType state, ::PushType type, const std::string& explore_name,
              std::string icon, std::string sound, std::string active)
        : pushId(DefinePush::GetPushID(type)), PushType(type), Statetype(state), icon(std::move(icon)),
          sound(std::move(sound)), active(std::move(active)), after(after) {
        const std::vector<std::string> texts = DefinePush::GetPushMessage(type, explore_name);
        title = ticker = texts[0];
        message = texts[1];
    }

    int32_t pushId;
    std::string title;
    std::string message;
    std::string ticker;
    ::PushType PushType;
    PushStateType Statetype;
    std::string icon;
    std::string sound;
    std::string active;
    int64_t after;  // seconds from now
};
