#include "ItemWorld.h"
#include "Look.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/BattleDataMgr.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "data/tables/ActorTables.h"
#include "engine/text/Format.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/mail/NoticeWindowIcon.h"
#include "meta/missions/MissionComparers.h"
#include "meta/missions/MissionData.h"
#include "meta/missions/MissionItem.h"
#include "meta/missions/MissionMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"

namespace {

using Type = GDE_MissionType;
using Mission = Shared<MissionData>;

struct MissionTest : ItemWorld {
    // A mission that no table has, in progress.
    Mission Make(Type type, int32_t param, int32_t target, bool isTrophy = false) {
        const DataRef<GDS_Achieve> row(&MakePermanent<GDS_Achieve>(
            GDS_Achieve{.ID = nextID++, .MissionType = type, .MissionParam = param, .MissionCount = target}));
        const Mission mission = MakeShared<AchieveMissionData>(row, isTrophy);
        mission->_state = MissionState::InProgress;
        missions->_achieveMissions.push_back(mission);
        if (isTrophy) missions->AddToTrophyList(mission);
        return mission;
    }
    template <class Record = ServerDefMission> static Shared<Record> Told(Record record) {
        return MakeShared<Record>(record);
    }
    static int64_t Notices(NoticeType type) {
        return std::ranges::count(NoticeMgr::Instance()->_items, type,
                                  [](const auto& item) { return item->_type; });
    }
    static Shared<EquipItem> Item(GDE_ItemPartsType part, GDE_ItemGradeType grade) {
        for (const auto& [id, row] : GameDB::Instance()->DB_ItemEquipMgr.DataList)
            if (row->ItemPartsType == part && row->ItemGradeType == grade)
                return MakeShared<EquipItem>(GameDB::Instance()->FindItem(id), 1);
        throw std::runtime_error("no such item");
    }

    Ref<MissionMgr> missions = MissionMgr::Instance();
    int32_t nextID = 70000;
};

// Each report is offered to a mission of every type, all with the parameter 3: only those named may count.
TEST_F(MissionTest, WhatCountsTowardsWhichMission) {
    using Map = GDE_MapType;
    using Part = GDE_ItemPartsType;
    using Grade = GDE_ItemGradeType;
    using Talent = GDE_SkillTalentType;
    MissionMgr& m = *missions;
    const auto win = [&](Map type, int32_t id, int32_t grade) {
        for (const Mission& mission : m._achieveMissions)
            mission->OnFinishBattle(BattleFinishType::Win, type, id, grade);
    };
    const auto rune = [](int32_t level) { return MakeShared<RuneItem>(RuneItem{._level = level}); };
    const auto material = [](int32_t id) { return MaterialItemMgr::Instance()->GetMaterialItemByItemID(id); };
    const std::pair<std::function<void()>, const char*> cases[] = {
        {[&] { win(Map::Adventure, 3, 3); }, "Map_Aventure CompleteMap ClearTimeBelow GetRankS"},
        {[&] { win(Map::AdventureHard, 101, 2); }, "Map_AventureHard ClearTimeBelow"},
        {[&] { RunSteps(101), win(Map::DailyGold, 301, 1); }, "Map_Daily"},
        {[&] { win(Map::Tower, 602, 1); }, "Map_Tower"},
        {[&] { win(Map::KingsTreasure, 1501, 1); }, "Map_Treasure"},
        {[&] { m.OnFinishMap(BattleFinishType::Lose); }, ""},
        {[&] { m.OnTryStartBattle(Map::Adventure, 3); }, ""},
        {[&] { m.OnTryStartBattle(Map::DailyEquipExp, 3); }, "Map_Daily_Try"},
        {[&] { m.OnTryStartBattle(Map::Tower, 3); }, "Map_Tower_Try"},
        {[&] { m.OnTryStartBattle(Map::KingsTreasure, 3); }, "Map_Treasure_Try"},
        {[&] { m.AddMissionCount(Type::KillwithActor, 3, 5); }, "KillwithActor:5"},
        {[&] { m.AddMissionCount(Type::KillwithActor, 4, 5); }, ""},
        {[&] { m.OnGainCurrency(GDE_PriceType::Gold, 250); }, "CollectGold:100"},
        {[&] { m.OnGainCurrency(GDE_PriceType::Gem, 7); }, "CollectGem:7"},
        {[&] { m.OnGainCurrency(GDE_PriceType::PaidGem, 7); }, ""},
        {[&] { m.OnMakeCraft(Item(Part::Weapon, Grade::Rare), true); },
         "CraftRare CraftWeapon CraftComplete"},
        {[&] { m.OnMakeCraft(Item(Part::Back, Grade::Epic), true); }, "CraftEpic CraftArmor CraftComplete"},
        {[&] { m.OnMakeCraft(Item(Part::Ring, Grade::Common), true); }, "CraftAccessory CraftComplete"},
        {[&] { m.OnGainEquipItem(Item(Part::Weapon, Grade::Rare), 2, true); }, "CollectWeapon:2"},
        {[&] { m.OnGainEquipItem(Item(Part::Helmet, Grade::Rare), 1, true); }, "CollectArmor"},
        {[&] { m.OnGainEquipItem(Item(Part::Neck, Grade::Rare), 1, true); }, "CollectAccessory"},
        {[&] { m.OnGainMaterialItem(material(101), 4); }, "CollectCraftMaterial:4"},
        {[&] { m.OnGainMaterialItem(material(11), 4); }, ""},
        {[&] { m.OnGainJewel(nullptr, 2), m.OnGainRune(rune(1), 1); }, "CollectJewel:2 CollectRune"},
        {[&] { m.OnGainJewel(nullptr, -2), m.OnDisassemble(0, true); }, ""},
        {[&] { m.OnRuneLevel(rune(2)), m.OnTryRuneUpgrade(nullptr); }, ""},
        {[&] { m.OnRuneLevel(rune(3)), m.OnTryRuneUpgrade(rune(1)); }, "RuneLevelOver RuneUpgrade"},
        {[&] { m.OnCombineCraft(GDE_ItemCraftType::Jewel, 2); }, "CombineJewel:2"},
        {[&] { m.OnCombineCraft(GDE_ItemCraftType::Material, 3); }, "CombineMaterial:3"},
        {[&] { m.OnGainItemExp(30), m.OnEnchant(), m.OnBeginMakingCraft(), m.OnDisassemble(4, true); },
         "GainEquipExp:30 Enchant CraftBegin Disassemble:4"},
        {[&] { m.OnChangeTalentLevel(1010, Talent::Spec1, 3), m.OnLearnSkill(1010); },
         "MarkSpec1TalentLevel LearnSkill"},
        {[&] { m.OnChangeTalentLevel(1010, Talent::Spec1, 2), m.OnChangeTotalTalentLevel(1010, 2); }, ""},
        {[&] { m.OnChangeTalentLevel(1020, Talent::Spec3, 9); }, "LionSpec3TalentLevel"},
        {[&] { m.OnChangeTotalTalentLevel(1030, 3); }, "ScarletTotalTalentLevel"},
        {[&] { m.OnEquipItem(); }, ""},  // only for the guide
        {[&] {
             m.OnMapPersonalStory(), m.OnEquipJewel(), m.OnDailyMissionChange(), m.OnShopGamebleBuy(true);
         },
         "Map_PersonalStory EquipJewel DailyMissionChange ShopGambleBuy"},
        {[&] { m.OnExplorerBegin(), m.OnExplorerComplete(); }, "ExploreBegin ExploreComplete"},
    };
    for (const auto& [report, expected] : cases) {
        m._achieveMissions.clear();
        for (int32_t type = 1; type <= ToInt(Type::ExploreComplete); ++type) Make(Type(type), 3, 100);
        report();
        std::string counted;
        for (const Mission& mission : m._achieveMissions) {
            EXPECT_EQ(mission->IsCanReqReward(), mission->_count == 100);
            if (mission->_count == 0) continue;
            counted += (counted.empty() ? "" : " ") + EnumText(mission->GetMissionType());
            if (mission->_count != 1) counted += ":" + std::to_string(mission->_count);
        }
        EXPECT_EQ(counted, expected);
    }
}

TEST_F(MissionTest, WhichKillsCount) {
    const GDS_Actor victim{.ActorClassType = GDE_ActorClassType::Archer};
    GDS_Actor boss = victim;
    boss.ActorGradeType = GDE_ActorGradeType::Boss;
    boss.ActorSizeType = GDE_ActorSizeType::Heavy;
    Hero(1)->talent_type = GDE_SkillTalentType::Spec1;
    const std::tuple<Type, int32_t, bool> cases[] = {{Type::Kill, 0, true},
                                                     {Type::KillGrade_Boss, 0, true},
                                                     {Type::KillGrade_Elite, 0, false},
                                                     {Type::KillClass_Archer, 0, true},
                                                     {Type::KillClass_Mage, 0, false},
                                                     {Type::KillSize_Heavy, 0, true},
                                                     {Type::KillSize_Light, 0, false},
                                                     {Type::KillwithActor, 1010, true},
                                                     {Type::KillwithActor, 1020, false},
                                                     {Type::KillwithSkill, 1011, true},
                                                     {Type::KillwithSkill, 1012, false},
                                                     {Type::MarkStyleKill, 1, true},
                                                     {Type::MarkStyleKill, 0, false},
                                                     {Type::LionStyleKill, 0, false},
                                                     {Type::CollectGold, 0, false}};
    for (const auto& [type, param, counts] : cases)
        EXPECT_EQ(
            MissionData::IsSuccessKillMission(Make(type, param, 5), DataRef<GDS_Actor>(&boss), 1010, 1011),
            counts)
            << EnumText(type) << " " << param;

    const Mission any = Make(Type::Kill, 0, 50), basicStyle = Make(Type::MarkStyleKill, 0, 50);
    missions->AddMissionCount(Type::Kill, 7, 5);
    missions->AddMissionCount(Type::MarkStyleKill, 1, 5);
    EXPECT_EQ(any->_count, 5);
    EXPECT_EQ(basicStyle->_count, 0);
}

TEST_F(MissionTest, TrophiesAreJudgedAtTheEnd) {
    const std::vector heroes{AddHero(1, {0, 0, 0}), AddHero(2, {2, 0, 0}), AddHero(3, {4, 0, 0})};
    ActorStatus& hurt = heroes[1]->actorStatus();
    hurt.SetCurHP(static_cast<int32_t>(static_cast<float>(hurt.GetCurHP()) * 0.304f), false, nullptr);
    const std::tuple<Type, int32_t, bool> cases[] = {{Type::ClearTimeBelow, 90, true},
                                                     {Type::ClearTimeBelow, 89, false},
                                                     {Type::GetRankS, 2, true},
                                                     {Type::GetRankS, 3, false},
                                                     {Type::UseSkillBelow, 2, true},
                                                     {Type::UseSkillBelow, 1, false},
                                                     {Type::DontUseUltimate, 0, true},
                                                     {Type::BossUseUltimateUnder, 0, false},
                                                     {Type::BossUseUltimateOver, 1, true},
                                                     {Type::BossUseUltimateOver, 2, false},
                                                     {Type::AllHeroHPOver, 30, true},
                                                     {Type::AllHeroHPOver, 31, false},
                                                     {Type::AllHeroHPUnder, 99, false},
                                                     {Type::AllHeroHPUnder, 100, true},
                                                     {Type::AnyHeroHPUnder, 30, true},
                                                     {Type::AnyHeroHPUnder, 29, false},
                                                     {Type::DontBreakElemental, 1, true},
                                                     {Type::DontKillTotem, 1, false},
                                                     {Type::CollectGold, 1, false}};
    std::vector<Mission> trophies;
    for (const auto& [type, param, isWon] : cases) trophies.push_back(Make(type, param, 1, true));
    for (int32_t use = 0; use < 2; ++use) missions->OnTrophyUseSkill(1010, 1011);
    missions->OnTrophyBossUseSkill(6010, 1);
    missions->OnTrophyTargetEnterMes(GDE_ConditionType::CC_Break, GameDB::Instance()->FindActor(5010));
    missions->OnTrophyKill(1, GDE_ActorClassType::Totem);
    missions->OnTrophyClearBattle(90, 2, heroes);
    for (size_t i = 0; i < trophies.size(); ++i) {
        const auto [type, param, isWon] = cases[i];
        EXPECT_TRUE(trophies[i]->IsInProgress());
        EXPECT_EQ(trophies[i]->CheckTrophyComplete(), isWon) << EnumText(type) << " " << param;
        EXPECT_EQ(trophies[i]->_count, isWon ? param : 0);
    }
}

TEST_F(MissionTest, ChainsShowTheirEarlierStepsAsEnded) {
    missions->_achieveMissions.clear();
    missions->AddAchieve(Told(ServerDefAchieve{.id = 3, .count = 10000}), false);
    std::string list;
    for (const Mission& step : missions->_achieveMissions)
        list += FormatText("{0} {1} {2}, ", step->GetID(), step->_state, step->_count);
    EXPECT_EQ(list, "3 CompleteBadge 10000, 2 End 1000, 1 End 100, ");
    EXPECT_EQ(Notices(NoticeType::AchieveClear), 1);
    EXPECT_FALSE(missions->AddAchieve(Told(ServerDefAchieve{.id = 999}), false));

    // The chain of 2 has begun; that of 11 begins by itself; that of 21 is still locked.
    ContentsUnlockChecker::Instance()->Initialize();
    ContentsUnlockChecker::Instance()->AddContentUnlock(GDE_ContentsType::WeeklyMission, 0);
    missions->InitWeeklyMissions(
        MakeShared<std::vector<Shared<ServerDefMission>>>(1, Told({.id = 2, .isnew = 1})));
    list.clear();
    for (const Mission& step : missions->_weeklyMissions)
        list += FormatText("{0} {1}, ", step->GetID(), step->_state);
    EXPECT_EQ(list, "2 New, 1 End, 11 InProgress, ");
}

TEST_F(MissionTest, AVictoryNamesAlsoWhatItsLootHasAdvanced) {
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::Adventure);
    const Mission collector = Make(Type::CollectWeapon, 0, 10);
    for (const auto& [result, named] : {std::pair(BattleFinishType::Win, 1), {BattleFinishType::Lose, 0}}) {
        missions->OnTryStartBattle(GDE_MapType::Adventure, 1);
        missions->OnGainEquipItem(Item(GDE_ItemPartsType::Weapon, GDE_ItemGradeType::Common), 1, false);
        missions->OnFinishMap(result);
        EXPECT_EQ(std::ranges::count(missions->_missionAlarmDatas, collector), named);
    }
}

TEST_F(MissionTest, TheGuideGoesOnAndSkipsWhatIsDone) {
    missions->InitGuideMissions();
    missions->UpdateGuideMission(Told(ServerDefGuideMission{.id = 2, .count = 1, .isreward = 1}));
    EXPECT_EQ(missions->GetGuideMissionData(1)->_state, MissionState::End);
    EXPECT_EQ(missions->GetGuideMissionData(4)->_state, MissionState::None);
    EXPECT_EQ(missions->GetCurGuideMissionIndex(), 2);
    missions->OnLearnSkill(1010);
    EXPECT_EQ(missions->_curGuideMission->_state, MissionState::CompletePopup);
    EXPECT_TRUE(AutoPopupMgr::Instance()->ExistAutoPopupData(SubWindowType::guideMissionClear));

    // Its map was won earlier.
    EXPECT_EQ(missions->UpdateGuideMission(Told(ServerDefGuideMission{.id = 4}))->_state,
              MissionState::Complete);
    EXPECT_EQ(NoticeMgr::Instance()->GetNoticeData(NoticeType::GuideClear)->_param1, 4);
    EXPECT_EQ(Notices(NoticeType::GuideClear), 1);
}

TEST_F(MissionTest, ANewDayTakesTheBadgesOfTheOldOneAlong) {
    missions->AddDailyMission(Told({.id = 2, .count = 30}));
    EXPECT_EQ(Notices(NoticeType::MissionClear), 1);
    missions->ResetDailyMission(0);
    EXPECT_EQ(Notices(NoticeType::MissionClear), 0);
}

TEST_F(MissionTest, ListsShowNewThenClaimableThenTheFurthest) {
    std::vector<Mission> list;
    for (const auto& [state, count] : {std::pair(MissionState::End, 4),
                                       {MissionState::InProgress, 1},
                                       {MissionState::InProgress, 2},
                                       {MissionState::CompleteBadge, 4},
                                       {MissionState::New, 0}}) {
        list.insert(list.begin(), Make(Type::Kill, 0, 4));
        list.front()->_state = state;
        list.front()->_count = count;
    }
    std::vector<Mission> sorted(list.rbegin(), list.rend());
    std::ranges::stable_sort(sorted,
                             [](auto& a, auto& b) { return MissionDataComparer::Compare(*a, *b) < 0; });
    EXPECT_EQ(sorted, list);
}

TEST_F(MissionTest, RowsShowWhatFitsTheState) {
    missions->ResetDailyMission(0);
    missions->InitGuideMissions();
    const std::pair<Mission, const char*> cases[] = {
        {missions->AddDailyMission(Told({.id = 2, .count = 12, .isnew = 1})),
         "Defeat monsters|Defeat 30 monsters.|12 / 30|50|5|10|500|Go|Change"},
        {missions->AddDailyMission(Told({.id = 1, .count = 9})),
         "Clear maps|Win 3 adventure battles on normal.|3 / 3|50|5|10|500|Claim"},
        {missions->AddPersonalMission(Told({.id = 201, .count = 20})),
         "20 monsters with Lion|Defeat 20 monsters with this hero.|20 / 20|1|Story"},
        {missions->AddAchieve(Told(ServerDefAchieve{.id = 2, .count = 1000, .isreward = 1}), false),
         "Monster Hunter|Defeat 1,000 monsters.|1,000 / 1,000|30"},
        {missions->GetGuideMissionData(4), "Guide 5|Defeat Gulamir on the Hungry Hill.|0 / 1|50|20"}};
    float y = -30;
    for (const auto& [mission, expected] : cases) {
        const Ref<MissionItem> row =
            Place("MissionItem", {100, std::exchange(y, y - 130)})->GetComponent<MissionItem>();
        row->Init(cases[1].first);
        row->Init(mission);
        pilot.Run("run 2 frames");
        EXPECT_EQ(Read(row), expected);
    }
    Look("mission-rows");
}

TEST_F(MissionTest, NoticesGoOneAtATime) {
    const Shared<NoticeMgr> notices = NoticeMgr::Instance();
    notices->_items.clear();
    const Ref<SceneObject> button = Place("Row");
    const Ref<NoticeWindowIcon> icon = button->AddComponent<NoticeWindowIcon>();
    icon->_onHasNoti = Place("Badge");
    icon->updateHasNotiMark();
    EXPECT_FALSE(icon->_onHasNoti->IsActiveSelf());
    notices->AddNotice(NoticeType::CanLearnSkill, 0, 1);
    EXPECT_TRUE(icon->_onHasNoti->IsActiveSelf());
    const int32_t mail = notices->AddNotice(NoticeType::HaveMail, 0, 0)->_serialID;
    EXPECT_FALSE(notices->AddNotice(NoticeType::HaveMail, 0, 0));
    EXPECT_FALSE(notices->RemoveNotice(NoticeType::CompleteCraft, 0));
    EXPECT_TRUE(notices->RemoveNotice(NoticeType::HaveMail, 0));
    for (int32_t twice = 0; twice < 2; ++twice) notices->AddNotice(NoticeType::MissionClear, 7, 0);
    EXPECT_FALSE(notices->GetNoticeData(mail));
    EXPECT_TRUE(notices->RemoveNotice(NoticeType::MissionClear, 7));
    EXPECT_EQ(Notices(NoticeType::MissionClear), 1);
    EXPECT_EQ(Notices(NoticeType::CanLearnSkill), 1);
}

}  // namespace
