#include "core/storage/SkillMacro.h"

#include "battle/states/macros/MacroMgr.h"
#include "engine/platform/Preferences.h"

namespace DataStorage {

void SkillMacro::SaveMacroIndex(int32_t slotIndex, int32_t macroSkillIndex) {
    Preferences::SetInt(KEY_MACRO_SLOT_INDEX + std::to_string(slotIndex), macroSkillIndex);
}

int32_t SkillMacro::LoadMacroIndex(int32_t slotIndex) {
    return Preferences::GetInt(KEY_MACRO_SLOT_INDEX + std::to_string(slotIndex));
}

void SkillMacro::Load() { MacroMgr::Instance()->IsMacro = LoadMacro(); }

}  // namespace DataStorage
