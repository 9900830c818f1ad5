#pragma once

#include "core/storage/IDataStorage.h"
#include "engine/world/Lasting.h"

namespace DataStorage {

// The order in which heroes fire their skills by themselves.
class SkillMacro : public IDataStorage {
public:
    static constexpr const char* KEY_USE_MACRO = "IsMacro";
    static constexpr const char* KEY_MACRO_SLOT_INDEX = "MacroSlotIndex_";

    inline static Lasting<bool> useMacro;

    static bool LoadMacro() { return *useMacro = LoadSwitch(KEY_USE_MACRO, false); }
    static void SaveMacroActive(bool isOn) {
        *useMacro = isOn;
        SaveSwitch(KEY_USE_MACRO, isOn);
    }

    static void SaveMacroIndex(int32_t slotIndex, int32_t macroSkillIndex);
    static int32_t LoadMacroIndex(int32_t slotIndex);  // whoever uses it bounds it

    void Load() override;
    void Reset() override { SaveMacroActive(false); }
};

}  // namespace DataStorage
