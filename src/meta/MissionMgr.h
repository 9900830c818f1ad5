#pragma once

#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "core/DateTime.h"
#include "core/SingletonComponent.h"
#include "data/DataRef.h"
#include "data/DesignEnums.h"
#include "engine/StaticEvent.h"
#include "meta/MissionTypes.h"
#include "net/ServerList.h"

class Actor;
class EquipItem;
class JewelItem;
class MaterialItem;
class MissionData;
class RuneItem;
struct GDS_Actor;
struct Rewards;
struct ServerDefAchieve;
struct ServerDefGuideMission;
struct ServerDefMission;

// Daily, weekly, personal and guide missions and achievements. The whole game reports to it what happened; it
// counts, and raises popups and badges for what is done.
class MissionMgr : public SingletonComponent<MissionMgr> {
    DESCRIBED_COMPONENT
public:
    using Mission = Shared<MissionData>;

    inline static StaticEvent<int32_t> eventOnRecvDailyMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvAchieveMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvWeeklyMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvGuideMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvPersonalMissionReward;
    inline static StaticEvent<Mission> eventReceiveReward;
    inline static StaticEvent<Mission> onDeleteDailyMission;
    inline static StaticEvent<Mission> onAddDailyMission;
    inline static StaticEvent<Mission> onDeleteAchieveMission;
    inline static StaticEvent<Mission> onAddAchieveMission;
    inline static StaticEvent<Mission> onAddWeeklyMission;
    inline static StaticEvent<Mission> onAddPersonalMission;
    inline static StaticEvent<Mission> onChangeCurGuideMission;

    // ---- Filled from replies ----

    Mission AddDailyMission(const Shared<ServerDefMission>& mission);
    void ResetDailyMission(int32_t numUsedReset);
    void UpdateDay();
    Mission AddAchieve(const Shared<ServerDefAchieve>& achieve, bool isTrophy);
    Mission AddPreviousAchieveRecursively(int32_t curID, bool isTrophy);
    void InitWeeklyMissions(const ServerList<ServerDefMission>& missions);
    Mission AddWeeklyMission(const Shared<ServerDefMission>& mission);
    void AddNewWeeklyMissionsByUnlock();
    void InitPersonalMissions(const ServerList<ServerDefMission>& missions);
    Mission AddPersonalMission(const Shared<ServerDefMission>& mission);
    void InitGuideMissions();
    Mission AddGuideMission(int32_t id);
    Mission UpdateGuideMission(const Shared<ServerDefGuideMission>& mission);
    void SetCurGuideMission(const Mission& mission);
    void LastGuideMissionComplete(const Mission& mission);
    bool CheckAutoComplete(const Mission& mission);

    // ---- Rewards and change ----

    void OnRecvDailyMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvAchieveReward(int32_t achieveid, const Shared<Rewards>& rewards);
    void OnRecvWeeklyMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvPersonalMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvGuideMissionReward(int32_t guideid, const Shared<Rewards>& rewards);
    Mission DeleteDailyMission(int32_t id);
    Mission DeleteAchieveMission(int32_t id);
    void RequestChangeMission();
    void OnRecvChangeMission(int32_t oldMission, const Shared<ServerDefMission>& serverMission,
                             int32_t usedChangeTicket);
    void CheckUpdateDay();
    bool IsChangedDayOfWeek();

    // ---- Popups and alarms ----

    bool AddCompletedMissionsToAutoPopup(bool openPopup);
    bool OpenTutorialMission();
    void SetMissionAlarm(const Mission& mission);
    void CheckMissionAlarm();

    // ---- What happened in the game ----

    void AddMissionCount(GDE_MissionType mtype, int32_t param, int32_t count);
    void OnTryStartBattle(GDE_MapType maptype, int32_t mapID);
    void OnFinishMap(BattleFinishType finishType);
    void OnEnchant();
    void OnBeginMakingCraft();
    void OnMakeCraft(const Shared<EquipItem>& item, bool bOpenPopup);
    void OnCombineCraft(GDE_ItemCraftType crafttype, int32_t num);
    void OnGainCurrency(GDE_PriceType currency, int32_t addedValue);
    void OnGainJewel(const Shared<JewelItem>& item, int32_t addedCount);
    void OnGainRune(const Shared<RuneItem>& item, int32_t addedCount);
    void OnRuneLevel(const Shared<RuneItem>& item);
    void OnTryRuneUpgrade(const Shared<RuneItem>& item);
    void OnGainEquipItem(const Shared<EquipItem>& item, int32_t addedCount, bool bOpenPopup);
    void OnGainMaterialItem(const Shared<MaterialItem>& item, int32_t addedCount);
    void OnGainItemExp(int32_t addedCount);
    void OnDisassemble(int32_t count, bool bOpenPopup);
    void OnLearnSkill(int32_t ActorID);
    void OnChangeTalentLevel(int32_t actorID, GDE_SkillTalentType talentType, int32_t curTalentLevel);
    void OnChangeTotalTalentLevel(int32_t actorID, int32_t curTalentLevel);
    void OnEquipItem();
    void OnEquipJewel();
    void OnShopGamebleBuy(bool bOpenPopup);
    void OnMapPersonalStory();
    void OnDailyMissionChange();
    void OnExplorerBegin();
    void OnExplorerComplete();

    // ---- Trophies of a running battle; true when one changed ----

    Mission AddTrophyAchieveMission(int32_t achieveID);
    bool AddToTrophyList(const Mission& mission);
    bool DeleteTrophyMission(int32_t id);
    void ClearProgressingTrophyMissions();
    bool OnTrophyUseSkill(int32_t actorID, int32_t skillID);
    bool OnTrophyBossUseSkill(int32_t actorID, int32_t skillID);
    bool OnTrophyTargetEnterMes(GDE_ConditionType cctype, const DataRef<GDS_Actor>& target);
    bool OnTrophyKill(int32_t victimActorID, GDE_ActorClassType classtype);
    bool OnTrophyClearBattle(int32_t playtime, int32_t clearLevel, const std::vector<Ref<Actor>>& players);

    // ---- Questions ----

    std::vector<Mission> GetCommonMissions();
    Mission GetDailyMissionData(int32_t id);
    Mission GetWeeklyMissionData(int32_t id);
    Mission GetAchieveMissionData(int32_t id);
    Mission GetPersonalMissionData(int32_t id);
    Mission GetGuideMissionData(int32_t id);
    int32_t GetCurGuideMissionIndex();
    int32_t GetNumDailyMissionComplete();
    int32_t GetNumWeeklyMissionComplete();
    int32_t GetNumAchieveMissionComplete();
    Mission GetFirstCompletedPopupData();
    bool IsActorCompletePersnalMission(int32_t actorId);
    void AddClearNewMarkTab(MissionCategoryType tab);
    void ClearNewTabMarks(bool bRunClearNewMarks);
    void RemoveNewMarks(MissionCategoryType tab);

    // Opens the screen on which missions of that type make progress.
    void GoToRunMission(GDE_MissionType mtype, int32_t param);

    MissionCategoryType selectMissionCategoryType = MissionCategoryType::None;
    DayOfWeek curDayOfWeek = DayOfWeek::Sunday;
    Mission _curGuideMission;
    Mission _curChangeMission;
    Shared<Rewards> _latestRewards;
    std::vector<Mission> _missionAlarmDatas;

protected:
    void AwakeInstance() override;
    bool InitInstance() override;
    void ReleaseInstance() override;
};
