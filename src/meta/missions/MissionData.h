#pragma once

#include <string>
#include <vector>

#include "battle/flow/BattleFinishType.h"
#include "data/tables/DataRef.h"
#include "data/tables/MissionTables.h"
#include "engine/world/Object.h"
#include "meta/mail/NoticeType.h"
#include "meta/missions/MissionTypes.h"

class Actor;
class EquipItem;
class JewelItem;
class MaterialItem;
class RuneItem;
struct GDS_Actor;

// How far the player has come with one mission: a count and a state beside the row that says what is asked.
// MissionMgr makes and keeps the records, and offers them what happens in the game; screens only hold them.
class MissionData {
public:
    virtual ~MissionData() = default;

    // ---- What is asked ----

    virtual int32_t GetID() const = 0;
    virtual const std::string& GetInName() const = 0;  // text key of the title
    virtual GDE_MissionType GetMissionType() const = 0;
    virtual int32_t GetMissionParam() const = 0;
    virtual int32_t GetMissionCount() const = 0;  // the target
    virtual bool IsEventMission() const { return false; }
    virtual DataRef<GDS_Mission> GetMissionScript() const { return nullptr; }
    virtual DataRef<GDS_Achieve> GetAchieveScript() const { return nullptr; }
    virtual DataRef<GDS_GuideMission> GetGuideMissionScript() const { return nullptr; }
    virtual DataRef<GDS_WeeklyMission> GetWeeklyMissionScript() const { return nullptr; }
    virtual DataRef<GDS_PersonalMission> GetPersonalMissionScript() const { return nullptr; }
    virtual bool IsDailyMission() const { return false; }
    virtual bool IsWeeklyMission() const { return false; }
    virtual bool IsAchieveMission() const { return false; }  // trophies too
    virtual bool IsGuideMission() const { return false; }
    virtual bool IsTrophyMission() const { return false; }
    virtual bool IsPersonalMission() const { return false; }
    NoticeType GetNoticeType() const;

    // ---- State and count ----

    bool isNew() const { return _state == MissionState::New; }
    void SetIsNew(bool value);  // it can only be taken away
    bool IsInProgress() const { return isNew() || _state == MissionState::InProgress; }
    bool IsCanReqReward() const;
    bool IsCompleteEnd() const { return _state == MissionState::End; }
    int32_t GetCurCount() const { return _count; }
    void SetCurCount(int32_t count) { _count = count; }
    float GetCompleteRate() const;
    // Complete, or any state with `addNotice`, raises a notice; WaitReward and End take one away.
    void SetState(MissionState state, bool addNotice);
    void IncreaseCount(int32_t num, bool checkComplete, bool checkOver, bool checkUnder);
    bool CheckComplete(bool checkOver, bool checkUnder);

    // ---- What happened. True when it counted, which it only does for a mission in progress. ----

    bool OnTryStartBattle(GDE_MapType maptype, int32_t mapID);
    bool OnFinishBattle(BattleFinishType finishType, GDE_MapType maptype, int32_t mapID, int32_t clearLevel);
    bool OnEnchant() { return Count(GDE_MissionType::Enchant); }
    bool OnDisassemble(int32_t count) { return Count(GDE_MissionType::Disassemble, count); }
    bool OnLearnSkill() { return Count(GDE_MissionType::LearnSkill); }
    bool OnChangeTalentLevel(int32_t actorID, GDE_SkillTalentType talentType, int32_t curTalentLevel);
    bool OnChangeTotalTalentLevel(int32_t actorID, int32_t curTalentLevel);
    bool OnBeginMakingCraft() { return Count(GDE_MissionType::CraftBegin); }
    bool OnMakeCraft(const Shared<EquipItem>& item);
    bool OnCombineCraft(GDE_ItemCraftType crafttype, int32_t num);
    bool OnGainCurrency(GDE_PriceType currency, int32_t addedValue);
    bool OnGainEquipItem(const Shared<EquipItem>& item, int32_t num);
    bool OnGainJewel(const Shared<JewelItem>&, int32_t num) {
        return Count(GDE_MissionType::CollectJewel, num);
    }
    bool OnGainRune(const Shared<RuneItem>&, int32_t num) { return Count(GDE_MissionType::CollectRune, num); }
    bool OnGainMaterialItem(const Shared<MaterialItem>& item, int32_t num);
    bool OnGainItemExp(int32_t num) { return Count(GDE_MissionType::GainEquipExp, num); }
    bool OnRuneLevel(const Shared<RuneItem>& item);
    bool OnTryRuneUpgrade(const Shared<RuneItem>& item) {
        return item && Count(GDE_MissionType::RuneUpgrade);
    }
    bool OnEquipItem() { return Count(GDE_MissionType::EquipItem); }
    bool OnEquipJewel() { return Count(GDE_MissionType::EquipJewel); }
    bool OnMapPersonalStory() { return Count(GDE_MissionType::Map_PersonalStory); }
    bool OnShopGamebleBuy() { return Count(GDE_MissionType::ShopGambleBuy); }
    bool OnDailyMissionChange() { return Count(GDE_MissionType::DailyMissionChange); }
    bool OnExplorerBegin() { return Count(GDE_MissionType::ExploreBegin); }
    bool OnExplorerComplete() { return Count(GDE_MissionType::ExploreComplete); }
    // Only asks: the battle sums the kills and hands them over when it is won.
    static bool IsSuccessKillMission(const Shared<MissionData>& data, const DataRef<GDS_Actor>& actorscript,
                                     int32_t attackerActorID, int32_t attackSkillID);
    // Whether what the player owns or has done fulfils it already. A talent level counts once on the way.
    bool CheckAutoComplete();

    // ---- Trophies count what happens in a battle, often what must not, and are judged at its end ----

    bool OnTrophyUseSkill(int32_t actorID, int32_t skillID);
    bool OnTrophyBossUseSkill(int32_t actorID, int32_t skillID);
    bool OnTrophyTargetEnterMes(GDE_ConditionType cctype, const DataRef<GDS_Actor>& target);
    bool OnTrophyKill(int32_t actorID, GDE_ActorClassType classtype);
    bool OnTrophyClearBattle(int32_t playtime, int32_t clearLevel, const std::vector<Ref<Actor>>& players);
    bool CheckTrophyComplete();  // leaves the count that the server is told: the parameter, or 0

    int32_t _count = 0;
    MissionState _state = MissionState::None;  // writing it leaves the notices alone

private:
    bool Count(GDE_MissionType type, int32_t num = 1) { return CountIf(GetMissionType() == type, num); }
    bool CountIf(bool matches, int32_t num = 1);
    bool CountForTrophy(bool matches);
    bool IsTrophyWon() const;
};

// The five tables share these columns.
template <class Row> class MissionDataOf : public MissionData {
public:
    explicit MissionDataOf(const DataRef<Row>& script) : _script(script) {}

    int32_t GetID() const override { return _script->ID; }
    const std::string& GetInName() const override { return _script->InName; }
    GDE_MissionType GetMissionType() const override { return _script->MissionType; }
    int32_t GetMissionParam() const override { return _script->MissionParam; }
    int32_t GetMissionCount() const override { return _script->MissionCount; }

protected:
    const DataRef<Row> _script;
};

class DailyMissionData : public MissionDataOf<GDS_Mission> {
public:
    using MissionDataOf::MissionDataOf;
    DataRef<GDS_Mission> GetMissionScript() const override { return _script; }
    bool IsDailyMission() const override { return true; }
    bool IsEventMission() const override { return _script->MissionEventType != GDE_MissionEventType::None; }
};

class WeeklyMissionData : public MissionDataOf<GDS_WeeklyMission> {
public:
    using MissionDataOf::MissionDataOf;
    DataRef<GDS_WeeklyMission> GetWeeklyMissionScript() const override { return _script; }
    bool IsWeeklyMission() const override { return true; }
};

class AchieveMissionData : public MissionDataOf<GDS_Achieve> {
public:
    AchieveMissionData(const DataRef<GDS_Achieve>& script, bool istrophy)
        : MissionDataOf(script), _isTrophyMission(istrophy) {}
    DataRef<GDS_Achieve> GetAchieveScript() const override { return _script; }
    bool IsAchieveMission() const override { return true; }
    bool IsTrophyMission() const override { return _isTrophyMission; }

private:
    const bool _isTrophyMission;
};

class GuideMissionData : public MissionDataOf<GDS_GuideMission> {
public:
    using MissionDataOf::MissionDataOf;
    DataRef<GDS_GuideMission> GetGuideMissionScript() const override { return _script; }
    bool IsGuideMission() const override { return true; }
};

class PersonalMissionData : public MissionDataOf<GDS_PersonalMission> {
public:
    using MissionDataOf::MissionDataOf;
    DataRef<GDS_PersonalMission> GetPersonalMissionScript() const override { return _script; }
    bool IsPersonalMission() const override { return true; }
};
