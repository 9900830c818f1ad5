#include "battle/states/MacroMgr.h"

#include "core/NotBuilt.h"

bool MacroMgr::TryMacroActorRegister(int32_t) {
    NotBuilt();
    return false;
}

void MacroMgr::TryMacroActorUnRegister(int32_t) { NotBuilt(); }

bool MacroMgr::IsVaildTeam(int32_t) {
    NotBuilt();
    return false;
}

void MacroMgr::ClearMacroSlotList() { NotBuilt(); }

int32_t MacroMgr::LoadMacroIndex(int32_t) {
    NotBuilt();
    return {};
}

void MacroMgr::SaveMacroIndex(int32_t, int32_t, uint64_t) { NotBuilt(); }

bool MacroMgr::CheckMacroSetting() {
    NotBuilt();
    return false;
}

void MacroMgr::InitPlayerListRegister(const Ref<BattleStage>&) { NotBuilt(); }

void MacroMgr::RegisteDefenseEvent(const Ref<Actor>&) { NotBuilt(); }

void MacroMgr::UnregisteEvent(const std::vector<Ref<Actor>>&) { NotBuilt(); }

void MacroMgr::UnregisteEvent(const Ref<Actor>&) { NotBuilt(); }

void MacroMgr::OnDieActor(Ref<Actor>) { NotBuilt(); }

void MacroMgr::OnChangeUserActiveSkillState(bool) { NotBuilt(); }

void MacroMgr::OnChangeDefenseActiveSkillState(bool) { NotBuilt(); }

void MacroMgr::FinishBattle() { NotBuilt(); }
