#pragma once

#include "battle/states/SkillTypes.h"
#include "core/managers/SingletonData.h"
#include "data/tables/DesignEnums.h"

class BattleStage;

// Lower macro numbers first; a unit without one has 0.
struct Macro_CompareIndex {
    static int32_t Compare(const Ref<Actor>& left, const Ref<Actor>& right);
    static void Sort(ActorRefs& units);
};

// The order in which heroes use their active skills in an automatic battle. It keeps the order of the macro
// panel's slots, and listens during a battle for the units of both sides whose active skill becomes usable.
class MacroMgr : public SingletonData<MacroMgr> {
public:
    // ---- The panel's order: positions of its slots, as they were tapped ----

    bool TryMacroActorRegister(int32_t position);  // appends it, or takes it out and answers false
    void TryMacroActorUnRegister(int32_t position) { std::erase(_macroSlotList, position); }
    bool IsVaildTeam(int32_t position) const;
    const std::vector<int32_t>& GetMacroActorList() const { return _macroSlotList; }
    void ClearMacroSlotList() { _macroSlotList.clear(); }
    int32_t LoadMacroIndex(int32_t position) const;
    void SaveMacroIndex(int32_t position, int32_t number, uint64_t serial);  // and tells that hero's unit
    bool CheckMacroSetting();  // in a battle without a numbered hero: false, and the macro goes off

    // ---- In a battle ----

    void InitPlayerListRegister(const Ref<BattleStage>& stage);
    void RegisteUserEvent(const Ref<Actor>& unit);
    void RegisteDefenseEvent(const Ref<Actor>& unit);  // only against a team that fights by itself
    void UnregisteEvent(const ActorRefs& units);
    void UnregisteEvent(const Ref<Actor>& unit);
    void OnDieActor(const Ref<Actor>& unit) { UnregisteEvent(unit); }
    void FinishBattle();

    void OnChangeUserActiveSkillState(bool isActive);
    void OnChangeDefenseActiveSkillState(bool isActive);
    bool IsUserMacroCheck(bool isActive);
    bool IsDefenseMacroCheck(bool isActive) const;
    bool GetCompareList();
    // The first unit of the order reserves its next active skill, if it is free to.
    static void AutoSkill_Process(ActorRefs units);
    static bool WaitForMe(Actor& unit);

    bool IsMacro = false;

private:
    std::vector<int32_t> _macroSlotList;
    Ref<BattleStage> _curBattleStage;
    ActorRefs _compareActorList;
    bool _checking = false;
    bool _defenseCheck = false;
};

// For a unit that takes the place of a fallen one.
class Helper_Macro {
public:
    static void UserActorChangeMacroSetting(const Ref<Actor>& _actor, const Ref<Actor>& _dieActor);
    static void DefenseTeamChangeMacroSetting(const Ref<Actor>& _actor, const Ref<Actor>& _dieActor);
    static bool IsAbleSingleArenaDefenseMacro(GDE_MapType _map_type);
};
