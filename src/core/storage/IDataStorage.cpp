#include "core/storage/IDataStorage.h"

#include "engine/platform/Preferences.h"

namespace DataStorage {

bool IDataStorage::LoadSwitch(const std::string& key, bool otherwise) {
    return Preferences::GetInt(key, otherwise ? 1 : 0) > 0;
}

void IDataStorage::SaveSwitch(const std::string& key, bool isOn) { Preferences::SetInt(key, isOn ? 1 : 0); }

}  // namespace DataStorage
