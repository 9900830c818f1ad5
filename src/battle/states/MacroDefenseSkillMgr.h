#pragma once

#include <vector>

#include "battle/states/MacroTypes.h"
#include "core/SingletonData.h"
#include "engine/Object.h"

class Actor;
class BattleStage;

// Skill orders of the teams that defend while their player is away.
class MacroDefenseSkillMgr : public SingletonData<MacroDefenseSkillMgr> {
public:
    ::BattleTeamType BattleTeamType = ::BattleTeamType::End;  // the team being edited
    bool IsSingleTeamDefenseUseMacro = false;
    bool IsGuildTeamDefenseUseMacro = false;
    std::vector<bool> IsTeamAreanUseMacro;
    int32_t TeamArenaDefenseIndex = 0;
    bool IsEnemyAutoBattle = false;
    bool IsGuildSiegeAutoBattle = false;
    std::vector<bool> IsEnemyAutobattleTeam;
    int32_t TeamBattleIndex = 0;
    std::vector<Ref<Actor>> DefenseActors;

    void InitTeamArenaUseMacro();
    void InitTeamArenaMacroSetting();
    void LoadTeamArenaMacroUse(int32_t index, bool isMacro);
    void LoadTeamMacroSetting(::BattleTeamType teamType, const std::vector<uint64_t>& uheroids,
                              bool isUseMacro, int32_t slotNumber);
    void TrySendMacroRegister(::BattleTeamType teamType);
    std::vector<uint64_t> FindTeamMacroList(::BattleTeamType teamType);
    std::vector<uint64_t> LoadMacroTeamSerialList(::BattleTeamType teamType);
    int32_t LoadMacroIndex(::BattleTeamType teamType, uint64_t serial);
    bool IsVaildTeam(uint64_t serial);
    bool TryTeamMacroRegister(int32_t index, uint64_t serial);
    void TryMacroActorUnRegister(uint64_t serial);
    void LoadSwapMacroDefenseTeam(::BattleTeamType teamType, int32_t swaptargetindex, int32_t swapnumber);
    std::vector<uint64_t> FindCompareRemoveUlongs(const std::vector<uint64_t>& curTeamSerialIDs);
    std::vector<uint64_t> FindArenaComparerRemove(bool isTeamArena,
                                                  const std::vector<uint64_t>& curTeamSerialIDs);
    void ProcesFullTeamMember(::BattleTeamType teamType, int32_t curTeamCount);
    void LoadEnemyTeamSetting(const Ref<BattleStage>& stage);
    void InitEnemyActorList(const Ref<BattleStage>& stage);

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;
};
