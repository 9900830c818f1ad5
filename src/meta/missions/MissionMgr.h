#pragma once

#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "core/managers/SingletonComponent.h"
#include "core/util/DateTime.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/StaticEvent.h"
#include "meta/missions/MissionTypes.h"
#include "net/ServerList.h"

class Actor;
class EquipItem;
class JewelItem;
class MaterialItem;
class MissionData;
class RuneItem;
struct GDS_Actor;
struct GDS_Story;
struct Rewards;
struct ServerDefAchieve;
struct ServerDefGuideMission;
struct ServerDefMission;

// Daily, weekly, personal and guide missions and achievements. The whole game reports to it what happened; it
// counts, and raises popups and badges for what is done. The server decides: counting here only keeps the
// screens right between its replies.
class MissionMgr : public SingletonComponent<MissionMgr> {
    DESCRIBED_COMPONENT
public:
    using Mission = Shared<MissionData>;
    using Missions = std::vector<Mission>;

    inline static StaticEvent<int32_t> eventOnRecvDailyMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvAchieveMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvWeeklyMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvGuideMissionReward;
    inline static StaticEvent<int32_t> eventOnRecvPersonalMissionReward;
    inline static StaticEvent<Mission> eventReceiveReward;  // also when its claim was refused
    inline static StaticEvent<Mission> onDeleteDailyMission;
    inline static StaticEvent<Mission> onAddDailyMission;
    inline static StaticEvent<Mission> onDeleteAchieveMission;
    inline static StaticEvent<Mission> onAddAchieveMission;
    inline static StaticEvent<Mission> onAddWeeklyMission;
    inline static StaticEvent<Mission> onAddPersonalMission;
    inline static StaticEvent<Mission> onChangeCurGuideMission;

    // ---- Filled from replies. Empty for an id without a row. A chain's earlier steps are added as ended. ----

    Mission AddDailyMission(const Shared<ServerDefMission>& mission);
    void ResetDailyMission(int32_t numUsedReset);
    Mission AddAchieve(const Shared<ServerDefAchieve>& achieve, bool isTrophy);
    Mission AddPreviousAchieveRecursively(int32_t curID, bool isTrophy);
    void InitWeeklyMissions(const ServerList<ServerDefMission>& missions);
    Mission AddWeeklyMission(const Shared<ServerDefMission>& mission);
    Mission AddPreviousWeeklyMissionRecursively(int32_t curID);
    void AddNewWeeklyMissionsByUnlock();  // begins the chains that have opened
    bool IsUnlockedWeeklyMisson(int32_t id) const;
    bool HasWeeklyMissionGroup(int32_t rootMissionID) const;
    int32_t GetRootWeeklyMissionRecursively(int32_t id) const;
    void InitPersonalMissions(const ServerList<ServerDefMission>& missions);
    Mission AddPersonalMission(const Shared<ServerDefMission>& mission);
    Mission AddPreviousPersonalMissionRecursively(int32_t curID);
    void InitGuideMissions();
    Mission AddGuideMission(int32_t id);
    Mission UpdateGuideMission(const Shared<ServerDefGuideMission>& mission);
    void SetCurGuideMission(const Mission& mission);
    void LastGuideMissionComplete(const Mission& mission);
    bool CheckAutoComplete(const Mission& mission);

    // ---- Rewards and change ----

    void Claim(const Mission& mission);  // after a refusal it can be claimed again, and the popups go on
    bool IsClaiming() const { return _claimsUnderWay > 0; }
    void OnRecvDailyMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvAchieveReward(int32_t achieveid, const Shared<Rewards>& rewards);
    void OnRecvWeeklyMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvPersonalMissionReward(int32_t missionid, const Shared<Rewards>& rewards);
    void OnRecvGuideMissionReward(int32_t guideid, const Shared<Rewards>& rewards);
    Mission DeleteDailyMission(int32_t id);
    Mission DeleteAchieveMission(int32_t id);
    void SetChangeMissionData(const Mission& mission);
    void RequestChangeMission();
    void OnRecvChangeMission(int32_t oldMission, const Shared<ServerDefMission>& serverMission,
                             int32_t usedChangeTicket);
    // The day is GameMgr's.
    void CheckUpdateDay();
    bool IsChangedDayOfWeek() const;
    bool IsChangeWeek() const;
    DayOfWeek curDayOfWeek();
    void SetDailyMissionClear(GDE_MissionType) {}
    void SetWeeklyMissionClear(GDE_MissionType, int32_t) {}
    void OnOkNotiRecvReward(bool) {}
    void TestForceAllComplete() {}

    // ---- Popups and alarms ----

    bool AddCompletedMissionsToAutoPopup(bool openPopup);  // true when one was queued
    bool OpenPopupMissionComplte() { return AddCompletedMissionsToAutoPopup(true); }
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

    Missions GetCommonMissions() const;  // all but those of the guide
    Mission GetDailyMissionData(int32_t id);
    Mission GetWeeklyMissionData(int32_t id);
    Mission GetAchieveMissionData(int32_t id);
    Mission GetPersonalMissionData(int32_t id);
    Mission GetGuideMissionData(int32_t id);
    Mission GetAchieveMission(int32_t id) { return GetAchieveMissionData(id); }
    bool IsRegisteredAchieve(int32_t id) { return static_cast<bool>(GetAchieveMissionData(id)); }
    Mission GetDailyMissionDataWithIndex(int32_t i) const { return At(_dailyMissions, i); }
    Mission GetWeeklyMissionDataWithIndex(int32_t i) const { return At(_weeklyMissions, i); }
    Mission GetAchieveMissionDataWithIndex(int32_t i) const { return At(_achieveMissions, i); }
    Mission GetGuideMissionDataWithIndex(int32_t i) const { return At(_guideMissions, i); }
    Mission GetPersonalMissionDataWithIndex(int32_t i) const { return At(_personalMissions, i); }
    int32_t GetCurGuideMissionIndex();
    int32_t GetNumDailyMissionComplete() const;
    int32_t GetNumWeeklyMissionComplete() const;
    int32_t GetNumAchieveMissionComplete() const;
    Mission GetFirstCompletedPopupData() const;
    bool IsCompletePersonalMission() const;
    bool IsActorCompletePersnalMission(int32_t actorId) const;
    void AddClearNewMarkTab(MissionCategoryType tab);
    void ClearNewTabMarks(bool bRunClearNewMarks);
    void RemoveNewMarks(MissionCategoryType tab);

    // Opens the screen on which missions of that type make progress.
    void GoToRunMission(GDE_MissionType mtype, int32_t param);
    void ShortCut_TryOpenTower();
    bool RunPersonalStoryDialog(const Mission& data);  // true when it has begun; its end claims the mission

    MissionCategoryType selectMissionCategoryType = MissionCategoryType::None;
    Missions _dailyMissions;
    Missions _weeklyMissions;
    Missions _achieveMissions;  // with the trophies
    Missions _personalMissions;
    Missions _guideMissions;  // the whole chain
    Mission _curGuideMission;
    Mission _curChangeMission;
    int32_t _availableNumReset = 0;  // daily missions that can still be changed today
    Shared<Rewards> _latestRewards;  // what the reward window shows unless it is handed something else
    Mission _latestRewardMission;
    Missions _missionAlarmDatas;  // that made progress lately

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    enum class Alarm : uint8_t { Later, Now };

    static Mission At(const Missions& list, int32_t i);
    void CompleteIfFulfilled(const Mission& mission);
    Routine OpenPopupsSoon();
    void OnClaimAnswered(const Mission& mission, bool isAccepted);
    Routine LoadPersonalStory(DataRef<GDS_Story> story, int32_t personalMissionID, bool enableSkip);
    void OnEndPersonalDialog(int32_t personalMissionID);
    void ShowReward(const Mission& mission, int32_t id, const Shared<Rewards>& rewards,
                    StaticEvent<int32_t>& event);
    template <auto Operation, class... Args> void Offer(bool openPopup, Alarm alarm, const Args&... args);
    void OnCounted(bool openPopup);  // some mission has come further
    template <auto Operation, class... Args> bool OfferToTrophies(const Args&... args);

    Missions _trophyMissions;
    std::vector<MissionCategoryType> _clearNewTab;
    int32_t _claimsUnderWay = 0;
    RoutineHandle _personalStory;
};
