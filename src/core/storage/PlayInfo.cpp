#include "core/storage/PlayInfo.h"

#include "engine/platform/Preferences.h"

namespace DataStorage {

void PlayInfo::SaveNewRune(int32_t setId, uint64_t serial, bool isNew) {
    SaveSwitch(KEY_NEW_RUNE_SET_ID + std::to_string(setId), isNew);
    SaveSwitch(KEY_NEW_RUNE_SERIAL_ID + std::to_string(serial), isNew);
}

int32_t PlayInfo::LoadNewRune(uint64_t serial) {
    return Preferences::GetInt(KEY_NEW_RUNE_SERIAL_ID + std::to_string(serial));
}

}  // namespace DataStorage
