#pragma once

#include <map>

#include "battle/states/SkillTypes.h"
#include "battle/states/macros/MacroTypes.h"
#include "core/managers/SingletonData.h"

class BattleStage;

// Skill orders of the teams that defend while their player is away: the player's own, and the opponent's in
// an arena. An order lists the serials of heroes by their number, with 0 for a free place. That of the team
// arena has a block of five places for each of its three teams, the others have four places.
class MacroDefenseSkillMgr : public SingletonData<MacroDefenseSkillMgr> {
public:
    using Order = std::vector<uint64_t>;
    using Kind = ::BattleTeamType;
    static constexpr int32_t teamCount = 3, blockSize = 5, singleSize = 4;

    // ---- Stored orders and switches ----

    void InitMacroTeamSetting() {}
    void InitTeamArenaUseMacro() { IsTeamAreanUseMacro.assign(teamCount, false); }
    // `slotNumber` is the team of a team arena. What does not fit is left out.
    void LoadTeamMacroSetting(Kind battleTeamType, const Order& uheroids, bool isUseMacro,
                              int32_t slotNumber);
    bool IsUseMacro() const;  // of the team that is being edited
    void SetUseMacro(bool isMacro) { SetSwitch(BattleTeamType, TeamArenaDefenseIndex, isMacro); }

    // ---- The working order. It is the stored one itself: edits need no saving ----

    void TrySendMacroRegister(Kind battleTeamType);  // makes that kind's the working one
    Order FindTeamMacroList(Kind) const { return _tryOutTeamUlongs ? *_tryOutTeamUlongs : Order(); }
    Order LoadMacroTeamSerialList(Kind battleTeam) const;         // empty unless that kind has a stored one
    int32_t LoadMacroIndex(Kind macroTeamType, uint64_t sUlong);  // the hero's place, or -1
    bool IsVaildTeam(uint64_t sUlong) const { return PlaceOf(sUlong) >= 0; }
    // The places of the team that is being edited: from the first up to, but without, the second.
    std::pair<int32_t, int32_t> EditedBlock() const;
    void TryTeamMacroRegister(int32_t index, uint64_t sUlong);  // one that is in it goes out instead
    void TryMacroActorUnRegister(uint64_t sUlong);              // the others of its team move up
    void LoadSwapMacroDefenseTeam(Kind macroTeamType, int32_t swaptargetindex, int32_t swapnumber);
    void ProcesFullTeamMember(Kind battleTeamType, int32_t curTeamCount);
    Order FindCompareRemoveUlongs(const Order& curTeamSerialIDs);  // who has left since the last call
    // Who is in the order, but no longer in the same block of the teams.
    Order FindArenaComparerRemove(bool isTeamArena, const Order& curTeamSerialIDs) const;

    // ---- The opponent ----

    void InitTeamArenaMacroSetting() { IsEnemyAutobattleTeam.assign(teamCount, false); }
    void LoadTeamArenaMacroUse(int32_t index, bool isMacro);
    bool IsEnemyTeamOnAuto() const;  // the one of the running team battle
    void LoadEnemyTeamSetting(const Ref<BattleStage>& battleStage);
    void InitEnemyActorList(const Ref<BattleStage>& curBattleStage);  // numbers its enemies by _enemyUlongs

    Kind BattleTeamType = Kind::End;  // the team being edited
    int32_t TeamArenaDefenseIndex = 0;
    bool IsSingleTeamDefenseUseMacro = false;
    bool IsGuildTeamDefenseUseMacro = false;
    std::vector<bool> IsTeamAreanUseMacro;

    bool IsEnemyAutoBattle = false;
    bool IsGuildSiegeAutoBattle = false;
    std::vector<bool> IsEnemyAutobattleTeam;
    int32_t TeamBattleIndex = 0;
    Order _enemyUlongs;
    ActorRefs DefenseActors;

protected:
    bool InitInstance() override;
    void ReleaseInstance() override { IsSingleTeamDefenseUseMacro = false; }

private:
    void SetSwitch(Kind kind, int32_t team, bool isOn);
    int32_t PlaceOf(uint64_t serial) const;

    std::map<Kind, Shared<Order>> _dicMacroTeamMember;
    Shared<Order> _tryOutTeamUlongs;
    Order _curSavedTeamSerialIDs;
};
