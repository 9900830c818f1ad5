#pragma once

#include <vector>

#include "core/SingletonData.h"
#include "engine/Object.h"

class Actor;
class BattleStage;

// The order in which the player's heroes fire their active skills by themselves.
class MacroMgr : public SingletonData<MacroMgr> {
public:
    bool IsMacro = false;

    bool TryMacroActorRegister(int32_t position);  // appends it, or takes it out and answers false
    void TryMacroActorUnRegister(int32_t position);
    bool IsVaildTeam(int32_t position);
    const std::vector<int32_t>& GetMacroActorList() const { return _macroSlotList; }
    void ClearMacroSlotList();
    int32_t LoadMacroIndex(int32_t position);
    void SaveMacroIndex(int32_t position, int32_t number, uint64_t serial);
    bool CheckMacroSetting();

    void InitPlayerListRegister(const Ref<BattleStage>& stage);
    void RegisteDefenseEvent(const Ref<Actor>& unit);
    void UnregisteEvent(const std::vector<Ref<Actor>>& units);
    void UnregisteEvent(const Ref<Actor>& unit);
    void OnDieActor(Ref<Actor> unit);
    void OnChangeUserActiveSkillState(bool isActive);
    void OnChangeDefenseActiveSkillState(bool isActive);
    void FinishBattle();

private:
    std::vector<int32_t> _macroSlotList;
};
