#pragma once

#include "core/storage/IDataStorage.h"
#include "engine/platform/Preferences.h"

namespace DataStorage {

// How long a player may not chat. Nothing chats yet.
class Chat : public IDataStorage {
public:
    static constexpr const char* KEY_CHAT_BLOCK_TIME = "ChatBlockTime";
    static constexpr const char* KEY_CHAT_BLOCK_COUNT = "ChatBlockCount";
    static constexpr const char* KEY_CHAT_BLOCK_TEMP_MSG = "BlockTempMsg";
    static constexpr const char* KEY_CHAT_BLOCK_DURATION = "BlockDuration";

    static void SaveBlockTempTime(const std::string& time) {
        Preferences::SetText(KEY_CHAT_BLOCK_TIME, time);
    }
    static std::string LoadBlockTempTime() { return Preferences::GetText(KEY_CHAT_BLOCK_TIME); }
    static void InitCheckBlockMsgCount() { Preferences::SetInt(KEY_CHAT_BLOCK_COUNT, 1); }
    static void SaveCheckBlockMsgCount() {
        Preferences::SetInt(KEY_CHAT_BLOCK_COUNT, LoadCheckBlockMsgCount() + 1);
    }
    static int32_t LoadCheckBlockMsgCount() { return Preferences::GetInt(KEY_CHAT_BLOCK_COUNT); }
    static void SaveBlockTempMsg(const std::string& text) {
        Preferences::SetText(KEY_CHAT_BLOCK_TEMP_MSG, text);
    }
    static std::string LoadBlockTempMsg() { return Preferences::GetText(KEY_CHAT_BLOCK_TEMP_MSG); }
    static void SaveBlockDurationTIme(const std::string& time) {
        Preferences::SetText(KEY_CHAT_BLOCK_DURATION, time);
    }
    static std::string LoadBlockDurationTime() { return Preferences::GetText(KEY_CHAT_BLOCK_DURATION); }

    void Load() override {
        SaveBlockTempTime("");
        InitCheckBlockMsgCount();
    }
};

}  // namespace DataStorage
