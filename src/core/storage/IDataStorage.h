#pragma once

#include <cstdint>
#include <string>

#include "core/Game.h"
#include "engine/world/Type.h"

// What the game remembers on this device, by area: each section owns its keys and mirrors their values in
// memory. Settings belong to the installation, not to the account.
//
//     DataStorage::GameOption::SaveCombatText(false);
//     if (*DataStorage::GameOption::useCombatText) ...
namespace DataStorage {

// The sections, in the order in which they load.
DESCRIBED_ENUM(DataStorageType, int32_t, Account = 0, GameOption, Sound, PlayInfo, SkillMacro, PopupPackage,
               Chat, Push, Battle, LeaderSkill, End)

class IDataStorage {
public:
    virtual ~IDataStorage() = default;

    virtual void Load() {}   // at every start
    virtual void Reset() {}  // to the values of a new installation
    virtual void Logout() {}

protected:
    // On and off are 1 and 0; anything above 0 reads as on.
    static bool LoadSwitch(const std::string& key, bool otherwise);
    static void SaveSwitch(const std::string& key, bool isOn);
};

}  // namespace DataStorage
