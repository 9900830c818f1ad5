#include "battle/states/MacroDefenseSkillMgr.h"

#include "core/NotBuilt.h"

void MacroDefenseSkillMgr::InitTeamArenaUseMacro() { NotBuilt(); }

void MacroDefenseSkillMgr::InitTeamArenaMacroSetting() { NotBuilt(); }

void MacroDefenseSkillMgr::LoadTeamArenaMacroUse(int32_t, bool) { NotBuilt(); }

void MacroDefenseSkillMgr::LoadTeamMacroSetting(::BattleTeamType, const std::vector<uint64_t>&, bool,
                                                int32_t) {
    NotBuilt();
}

void MacroDefenseSkillMgr::TrySendMacroRegister(::BattleTeamType) { NotBuilt(); }

std::vector<uint64_t> MacroDefenseSkillMgr::FindTeamMacroList(::BattleTeamType) {
    NotBuilt();
    return {};
}

std::vector<uint64_t> MacroDefenseSkillMgr::LoadMacroTeamSerialList(::BattleTeamType) {
    NotBuilt();
    return {};
}

int32_t MacroDefenseSkillMgr::LoadMacroIndex(::BattleTeamType, uint64_t) {
    NotBuilt();
    return {};
}

bool MacroDefenseSkillMgr::IsVaildTeam(uint64_t) {
    NotBuilt();
    return false;
}

bool MacroDefenseSkillMgr::TryTeamMacroRegister(int32_t, uint64_t) {
    NotBuilt();
    return false;
}

void MacroDefenseSkillMgr::TryMacroActorUnRegister(uint64_t) { NotBuilt(); }

void MacroDefenseSkillMgr::LoadSwapMacroDefenseTeam(::BattleTeamType, int32_t, int32_t) { NotBuilt(); }

std::vector<uint64_t> MacroDefenseSkillMgr::FindCompareRemoveUlongs(const std::vector<uint64_t>&) {
    NotBuilt();
    return {};
}

std::vector<uint64_t> MacroDefenseSkillMgr::FindArenaComparerRemove(bool, const std::vector<uint64_t>&) {
    NotBuilt();
    return {};
}

void MacroDefenseSkillMgr::ProcesFullTeamMember(::BattleTeamType, int32_t) { NotBuilt(); }

void MacroDefenseSkillMgr::LoadEnemyTeamSetting(const Ref<BattleStage>&) { NotBuilt(); }

void MacroDefenseSkillMgr::InitEnemyActorList(const Ref<BattleStage>&) { NotBuilt(); }

bool MacroDefenseSkillMgr::InitInstance() { return true; }

void MacroDefenseSkillMgr::ReleaseInstance() {}
