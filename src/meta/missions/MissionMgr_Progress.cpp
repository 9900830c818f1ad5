#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleHandle.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionMgr.h"

// What the game reports is offered to every mission; each decides by itself whether it counts.

template <auto Operation, class... Args>
void MissionMgr::Offer(bool openPopup, Alarm alarm, const Args&... args) {
    Missions missions = GetCommonMissions();
    if (_curGuideMission) missions.push_back(_curGuideMission);
    bool hasCounted = false;
    for (const Mission& mission : missions) {
        if (!((*mission).*Operation)(args...)) continue;
        SetMissionAlarm(mission);
        hasCounted = true;
    }
    if (!hasCounted) return;
    OnCounted(openPopup);
    if (alarm == Alarm::Now) CheckMissionAlarm();
}

// The yard shows how far the guide's step has come.
void MissionMgr::OnCounted(bool openPopup) {
    AddCompletedMissionsToAutoPopup(openPopup);
    onChangeCurGuideMission.Raise(_curGuideMission);
}

// ---- Battles ----

void MissionMgr::AddMissionCount(GDE_MissionType mtype, int32_t param, int32_t count) {
    if (count <= 0) return;
    // Elsewhere a parameter of 0 takes every kill of the type; for these it is the basic style.
    const bool isStyle =
        mtype >= GDE_MissionType::MarkStyleKill && mtype <= GDE_MissionType::ScarletStyleKill;
    Missions missions = GetCommonMissions();
    if (_curGuideMission) missions.push_back(_curGuideMission);
    bool hasCounted = false;
    for (const Mission& mission : missions) {
        if (!mission->IsInProgress() || mission->GetMissionType() != mtype) continue;
        if (mission->GetMissionParam() != param && (mission->GetMissionParam() != 0 || isStyle)) continue;
        mission->IncreaseCount(count, !mission->IsTrophyMission(), true, false);
        hasCounted = true;
    }
    if (hasCounted) OnCounted(true);
}

void MissionMgr::OnTryStartBattle(GDE_MapType maptype, int32_t mapID) {
    _missionAlarmDatas.clear();
    Offer<&MissionData::OnTryStartBattle>(true, Alarm::Later, maptype, mapID);
}

// By then the loot of a victory has come, and the list names what it has advanced.
void MissionMgr::OnFinishMap(BattleFinishType finishType) {
    const Shared<BattleDataMgr> battles = BattleDataMgr::Instance();
    const Shared<BattleHandle> battle = battles->selectedBattleHandle();
    if (finishType != BattleFinishType::Win || !battle) return _missionAlarmDatas.clear();
    Offer<&MissionData::OnFinishBattle>(true, Alarm::Later, finishType, battle->fixedMapType(),
                                        battle->curMapID(), battles->score->GetClearGrade());
}

// ---- Everything else ----

void MissionMgr::OnEquipItem() {
    if (_curGuideMission && _curGuideMission->OnEquipItem()) OnCounted(true);
}

void MissionMgr::OnEnchant() { Offer<&MissionData::OnEnchant>(true, Alarm::Now); }

void MissionMgr::OnBeginMakingCraft() { Offer<&MissionData::OnBeginMakingCraft>(true, Alarm::Now); }

void MissionMgr::OnMakeCraft(const Shared<EquipItem>& item, bool bOpenPopup) {
    Offer<&MissionData::OnMakeCraft>(bOpenPopup, Alarm::Now, item);
}

void MissionMgr::OnCombineCraft(GDE_ItemCraftType crafttype, int32_t num) {
    Offer<&MissionData::OnCombineCraft>(true, Alarm::Now, crafttype, num);
}

void MissionMgr::OnGainCurrency(GDE_PriceType currency, int32_t addedValue) {
    Offer<&MissionData::OnGainCurrency>(true, Alarm::Now, currency, addedValue);
}

void MissionMgr::OnGainJewel(const Shared<JewelItem>& item, int32_t addedCount) {
    Offer<&MissionData::OnGainJewel>(true, Alarm::Now, item, addedCount);
}

void MissionMgr::OnGainRune(const Shared<RuneItem>& item, int32_t addedCount) {
    Offer<&MissionData::OnGainRune>(true, Alarm::Now, item, addedCount);
}

void MissionMgr::OnRuneLevel(const Shared<RuneItem>& item) {
    Offer<&MissionData::OnRuneLevel>(true, Alarm::Now, item);
}

void MissionMgr::OnTryRuneUpgrade(const Shared<RuneItem>& item) {
    Offer<&MissionData::OnTryRuneUpgrade>(true, Alarm::Now, item);
}

void MissionMgr::OnGainEquipItem(const Shared<EquipItem>& item, int32_t addedCount, bool bOpenPopup) {
    Offer<&MissionData::OnGainEquipItem>(bOpenPopup, Alarm::Now, item, addedCount);
}

void MissionMgr::OnGainMaterialItem(const Shared<MaterialItem>& item, int32_t addedCount) {
    Offer<&MissionData::OnGainMaterialItem>(true, Alarm::Now, item, addedCount);
}

void MissionMgr::OnGainItemExp(int32_t addedCount) {
    Offer<&MissionData::OnGainItemExp>(true, Alarm::Now, addedCount);
}

void MissionMgr::OnDisassemble(int32_t count, bool bOpenPopup) {
    Offer<&MissionData::OnDisassemble>(bOpenPopup, Alarm::Now, count);
}

void MissionMgr::OnLearnSkill(int32_t) { Offer<&MissionData::OnLearnSkill>(true, Alarm::Now); }

void MissionMgr::OnChangeTalentLevel(int32_t actorID, GDE_SkillTalentType talentType,
                                     int32_t curTalentLevel) {
    Offer<&MissionData::OnChangeTalentLevel>(true, Alarm::Now, actorID, talentType, curTalentLevel);
}

void MissionMgr::OnChangeTotalTalentLevel(int32_t actorID, int32_t curTalentLevel) {
    Offer<&MissionData::OnChangeTotalTalentLevel>(true, Alarm::Now, actorID, curTalentLevel);
}

void MissionMgr::OnEquipJewel() { Offer<&MissionData::OnEquipJewel>(true, Alarm::Now); }

void MissionMgr::OnShopGamebleBuy(bool bOpenPopup) {
    Offer<&MissionData::OnShopGamebleBuy>(bOpenPopup, Alarm::Now);
}

void MissionMgr::OnMapPersonalStory() { Offer<&MissionData::OnMapPersonalStory>(true, Alarm::Now); }

void MissionMgr::OnDailyMissionChange() { Offer<&MissionData::OnDailyMissionChange>(true, Alarm::Now); }

void MissionMgr::OnExplorerBegin() { Offer<&MissionData::OnExplorerBegin>(true, Alarm::Now); }

void MissionMgr::OnExplorerComplete() { Offer<&MissionData::OnExplorerComplete>(true, Alarm::Now); }

// ---- Trophies ----

template <auto Operation, class... Args> bool MissionMgr::OfferToTrophies(const Args&... args) {
    bool hasCounted = false;
    for (const Mission& trophy : _trophyMissions) hasCounted |= ((*trophy).*Operation)(args...);
    return hasCounted;
}

bool MissionMgr::OnTrophyUseSkill(int32_t actorID, int32_t skillID) {
    return OfferToTrophies<&MissionData::OnTrophyUseSkill>(actorID, skillID);
}

bool MissionMgr::OnTrophyBossUseSkill(int32_t actorID, int32_t skillID) {
    return OfferToTrophies<&MissionData::OnTrophyBossUseSkill>(actorID, skillID);
}

bool MissionMgr::OnTrophyTargetEnterMes(GDE_ConditionType cctype, const DataRef<GDS_Actor>& target) {
    return OfferToTrophies<&MissionData::OnTrophyTargetEnterMes>(cctype, target);
}

bool MissionMgr::OnTrophyKill(int32_t victimActorID, GDE_ActorClassType classtype) {
    return OfferToTrophies<&MissionData::OnTrophyKill>(victimActorID, classtype);
}

bool MissionMgr::OnTrophyClearBattle(int32_t playtime, int32_t clearLevel,
                                     const std::vector<Ref<Actor>>& players) {
    return OfferToTrophies<&MissionData::OnTrophyClearBattle>(playtime, clearLevel, players);
}
