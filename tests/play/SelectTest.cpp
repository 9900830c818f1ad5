#include "BattleRun.h"
#include "core/managers/GameMgr.h"
#include "core/storage/Battle.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/ui/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "game/Holdings.h"
#include "lobby/select/AdventureDataMgr.h"
#include "lobby/select/AdventureRewardButton.h"
#include "lobby/select/AdventureWindow.h"
#include "lobby/select/CombatIconGroup.h"
#include "lobby/select/CombatIconUI.h"
#include "lobby/select/DailyDungeonUI.h"
#include "lobby/select/ExploreItemSlot.h"
#include "lobby/select/MapDataMgr.h"
#include "lobby/select/ScenarioMapList.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/DailyPackets.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_DifficultyType;
using Ids = std::vector<int32_t>;

// The prepared player has cleared the first chapter (maps 1 to 3) and map 4 of the second.
class Select : public BattleRun {
protected:
    Select() { secondsBeforeLook = 0.5f; }

    static Shared<MapDataMgr> maps() { return MapDataMgr::Instance(); }
    static void Win(int32_t map) {
        maps()->AddClearMap(GameDB::Instance()->FindBattleMap(map)->MapType, map, 2, 60);
    }

    void SetClocks(int32_t now) {
        rules.SetNow(now);
        ServerTime::Instance()->SetServerTime(now, 0);
        GameMgr::Instance()->SetToday(ServerTime::Instance()->Now());
    }
    void SetClocks(DayOfWeek day) {
        DateTime noon = DateTime::FromUnixSeconds(rules.Now()).GetDate().AddHours(36).AddMinutes(30);
        while (noon.GetDayOfWeek() != day) noon = noon.AddDays(1);
        SetClocks(static_cast<int32_t>(noon.ToUnixSeconds()));
    }
    void UntilOpen(WindowType type) {
        Until([=] { return UIMgr::Instance()->IsActiveWindow(type); }, 10);
        Play("run 0.5");
    }
    template <class T> static Ref<T> Part(WindowType type, std::string_view name) {
        return UIMgr::Instance()->GetWindowUI(type)->GetObject()->FindInSubtree(name)->GetComponent<T>();
    }
    static ExploreState Card(int32_t number) {
        return Part<ExploreItemSlot>(WindowType::Explore, "Card" + std::to_string(number))->state();
    }
    void SendCard(int32_t number) {
        Play("tap Card" + std::to_string(number) +
             "/buttonImg\ntap btnImg\nwait no window subWindow_ExploreStart\nrun 3");
    }
};

TEST(ChapterOrder, EachChapterGoesBehindTheOneItNeeds) {
    const std::pair<std::vector<std::pair<int32_t, int32_t>>, Ids> cases[] = {
        {{{1, 0}, {2, 1}, {3, 2}}, {1, 2, 3}},
        {{{2, 1}, {3, 2}, {1, 0}}, {1, 2, 3}},
        {{{3, 2}, {2, 1}, {1, 0}}, {1, 3, 2}},
        {{{1, 0}, {3, 1}, {2, 1}}, {1, 2, 3}}};
    for (const auto& [rows, expected] : cases) {
        DataRows<GDS_BattleChapter> table, sorted;
        for (const auto& [id, before] : rows)
            table.emplace_back(&MakePermanent<GDS_BattleChapter>(
                GDS_BattleChapter{.ID = id, .UnlockPrevChapterID = before}));
        AdventureDataMgr::SortChapterListByDependency(sorted, table);
        Ids ids;
        for (const auto& row : sorted) ids.push_back(row->ID);
        EXPECT_EQ(ids, expected);
    }
}

TEST_F(Select, VictoriesOpenMapsAndChaptersWithoutAnyWindow) {
    Enter();
    EXPECT_EQ(MapDataMgr::LoadLastPosition(GDE_MapType::Adventure).map, 4);
    EXPECT_EQ(maps()->GetLastClearedChapterID(Normal), 1);
    EXPECT_EQ(maps()->GetLastPlayableChapterID(Normal), 2);
    EXPECT_TRUE(maps()->IsUnlockedMap(2, 5, GDE_MapType::None));
    EXPECT_FALSE(maps()->IsUnlockedMap(1, 4, GDE_MapType::None));
    EXPECT_FALSE(maps()->IsUnlockedChapter(3));
    EXPECT_FALSE(maps()->IsUnlockedChapter(101));  // the other difficulty's
    EXPECT_TRUE(maps()->IsUnlockedMap(201, 1501, GDE_MapType::KingsTreasure));
    EXPECT_FALSE(maps()->IsUnlockedMap(201, 1502, GDE_MapType::KingsTreasure));
    EXPECT_EQ((Ids{maps()->GetNextChapterID(Normal, 1), maps()->GetNextChapterID(Normal, 2),
                   maps()->GetNextChapterID(Normal, 3), maps()->GetNextChapterID(Normal, 101)}),
              (Ids{2, 2, 3, 0}));

    maps()->AddClearMap(GDE_MapType::Adventure, 5, 3, 80);
    maps()->AddClearMap(GDE_MapType::Adventure, 5, 1, 70);
    maps()->AddClearMap(GDE_MapType::Adventure, 5, 2, 0);
    const auto record = maps()->FindClearedMapInfo(5);
    EXPECT_EQ((Ids{record->clear_count, record->clear_level, record->clear_time}), (Ids{3, 3, 70}));
    EXPECT_EQ(maps()->GetLastUnlockedChapterID(Normal), 3);
    EXPECT_EQ(maps()->GetLastPlayableChapterID(Normal), 2);

    // Floors and maps share their numbers.
    maps()->AddClearMap(GDE_MapType::Tower, 2, 1, 10);
    maps()->AddClearMap(GDE_MapType::Tower, 999, 1, 10);
    EXPECT_EQ(maps()->GetMaxClearedTower(), 2);
    EXPECT_EQ(maps()->FindClearedMapInfo(2)->clear_count, 1);
}

TEST_F(Select, AMapOfTheAdventureIsChosenAndPrepared) {
    Enter();
    account().unlockcontentlist->clear();
    account().guidemissionlist = nullptr;  // or what its steps open would be open again
    ComeBack();
    Play("tap Battles\nwait text \"Floor after floor\"");
    Look("battles");
    Play(R"(
        tap ToTreasure/Closed
        wait text "Treasure opens"
        run 4
        tap ToAdventure
        wait text "Hall of Embers"
    )");
    Look("adventure");
    MissionMgr::eventReceiveReward.Raise(nullptr);  // of a claim above the list
    EXPECT_EQ(ScreenReader::FindObjects("_bronzeTrophy").size(), 1u);
    Play(R"(
        tap Chapter3
        wait text "Coming soon"
        tap HardLock
        wait text "hard adventure opens"
        run 4
    )");
    EXPECT_EQ(handle().curChapterID(), 2);

    // A tap on the difficulty that is shown loses nothing.
    Play(R"(
        tap Chapter1
        see text "The Old Forest"
        see no text "Hall of Embers"
        tap Normal
    )");
    EXPECT_EQ(handle().curChapterID(), 1);
    Look("adventure-cleared");
    Play("tap \"Wolf Trail\"");
    UntilOpen(WindowType::combatPrepare);
    EXPECT_EQ((Ids{handle().curChapterID(), handle().curMapID()}), (Ids{1, 2}));
    Play("back\nwait text \"The Hungry Hill\"");
}

TEST_F(Select, ClosedChaptersAndMapsSayWhyAndAFinishedChapterLeadsOn) {
    Enter();
    std::erase_if(*account().maplist, [](const auto& map) { return map->mapID > 1 && map->mapID < 5; });
    ComeBack();  // the device still says map 4
    Play("open adventure\nsee text \"Forest Edge\"");
    EXPECT_EQ(MapDataMgr::LoadLastPosition(GDE_MapType::Adventure).map, 2);
    Look("adventure-beginner");
    Play(R"(
        tap Chapter2
        wait text "This chapter is still closed."
        run 4
        tap "The Hungry Hill"
        wait text "This map is still closed."
        back
        run 0.5
    )");
    EXPECT_EQ((Ids{handle().curChapterID(), handle().curMapID()}), (Ids{1, 2}));
    Play("tap _helpBtn\nwait text \"Choose a chapter\"");
    Look("adventure-help");
    Play(R"(
        back
        run 0.5
        back
        run 0.5
    )");

    Win(2);
    Win(3);
    MapDataMgr::SaveLastPosition(Normal, {1, 3});
    BattleDataMgr::Instance()->ResetChapterMapID();  // as on the way out of a battle
    Play("open adventure\nsee text \"Fallen Gate\"");
    EXPECT_EQ((Ids{handle().curChapterID(), handle().curMapID()}), (Ids{2, 4}));
    Play("tap Chapter1\ntap \"Wolf Trail\"");
    UntilOpen(WindowType::combatPrepare);
    Play("back\nwait text \"The Hungry Hill\"");
}

TEST_F(Select, HardIsTurnedBackUntilItIsOpen) {
    Enter();
    ContentsUnlockChecker::Instance()->Initialize();
    AdventureDataMgr::Instance()->SetCurDifficultyType(Hard);
    Play("open adventure\nsee text \"Fallen Gate\"");
    EXPECT_EQ(handle().fixedMapType(), GDE_MapType::Adventure);
    EXPECT_EQ(MapDataMgr::LoadLastPosition(GDE_MapType::AdventureHard).map, 0);

    ContentsUnlockChecker::Instance()->AddContentUnlock(GDE_ContentsType::AdventureHard, 0);
    Play(R"(
        back
        run 0.5
        open adventure
        tap Hard
        see text "less friendly"
        see no object Chapter3
    )");
    EXPECT_EQ(handle().curMapID(), 101);
    EXPECT_EQ(DataStorage::Battle::LoadLastPlayChapterDifficultyType(), Hard);
    Look("adventure-hard");
    Play("tap Normal\nsee text \"Fallen Gate\"\nsee object Chapter3");
    EXPECT_EQ(handle().curMapID(), 4);
}

TEST_F(Select, ALongChapterScrollsToItsNextMapAndAShortListEndsTheStrip) {
    Enter();
    auto& list = const_cast<DataRows<GDS_BattleMap>&>(*GameDB::Instance()->FindMapList(2));
    list.insert(list.begin(), 7, list.front());  // eight cleared ones, then map 5
    list.insert(list.end(), 4, list.back());
    GameDB::MaxChapterID = 10;
    Play("open adventure\nrun 0.5");
    const auto rows = Part<ScrollContent_ScenarioMapListItem>(WindowType::adventure, "Maps");
    EXPECT_NEAR(rows->contentTransform()->GetAnchoredPosition().y, 6 * 126, 1);
    EXPECT_FALSE(rows->GetInstance(8)->blindImage->IsActiveSelf());
    EXPECT_TRUE(rows->GetInstance(9)->blindImage->IsActiveSelf());
    EXPECT_EQ(Part<CombatIconUI>(WindowType::adventure, "Chapter3")->chapterID, 3);
    EXPECT_EQ(Part<CombatIconUI>(WindowType::adventure, "Chapter4")->chapterID, 0);

    // All four fit, and stay where they are.
    const auto place = [] {
        return Part<RectTransform>(WindowType::adventure, "Chapter1")->GetWorldCorners()[0].x;
    };
    const float before = place();
    for (const char* const chapter : {"Chapter2", "Chapter1"}) {
        Play(std::string("tap ") + chapter + "\nrun 1");
        EXPECT_EQ(place(), before);
    }
}

TEST_F(Select, TheTreasureAndTheTowerAreEnteredFromTheMenu) {
    Enter();
    Play("open selectBattle\nsee no object runeDescObj");
    Look("battles-open");
    AccountMgr::Instance()->SetRuneUpgradeCount(2);
    Play("see object runeDescObj");
    AccountMgr::Instance()->SetRuneUpgradeCount(0);

    Play("tap ToTreasure\nwait text \"Vault 2\"");
    Look("treasure");
    Play("tap \"Vault 1\"");
    UntilOpen(WindowType::combatPrepare);
    EXPECT_EQ((Ids{handle().curChapterID(), handle().curMapID()}), (Ids{201, 1501}));
    Play(R"(
        back
        wait text "Vault 2"
        run 0.5
        back
    )");

    const int32_t level = std::exchange(AccountMgr::Instance()->accountLevel, 1);
    Play("tap Btn_mode_tower\nwait text \"too low for the tower\"");
    AccountMgr::Instance()->accountLevel = level;
    Play("tap Btn_mode_tower");
    UntilOpen(WindowType::combatPrepare);
    BeginSelected();
    EXPECT_EQ(handle().curTowerScript->MapLevel, 1);
}

TEST_F(Select, DailyDungeonsFollowTheDayAndTheClearedLevels) {
    Enter();
    SetClocks(DayOfWeek::Tuesday);
    Win(321);
    Win(323);
    Play("open dailyDungeon\nrun 2 frames");
    EXPECT_EQ(AccountMgr::Instance()->dailyDungeonType(), GDE_MapType::DailyTalentPoint);
    Look("daily");
    const auto waitFor = [](const char* name) {
        return Part<DailyDungeonUI>(WindowType::dailyDungeon, name)->_txtRemainedTime->GetText();
    };
    EXPECT_EQ(waitFor("Mint"), "11 h");
    EXPECT_EQ(waitFor("Forge"), "1 d");
    Play(R"(
        tap Level3
        wait text "This map is still closed."
        run 4
        tap Mint
        see no object Level1/_objActive
        tap Level1
        run 1
    )");
    Look("daily-closed");
    EXPECT_TRUE(UIMgr::Instance()->IsActiveWindow(WindowType::dailyDungeon));

    SetClocks(DayOfWeek::Thursday);
    AccountMgr::Instance()->SetCurSelectDayOfWeek(DayOfWeek::Thursday);
    Play("tap Level1");
    UntilOpen(WindowType::combatPrepare);
    EXPECT_EQ(handle().curMapID(), 311);

    const int32_t tickets = AccountMgr::Instance()->dailyTicket();
    AccountMgr::Instance()->SetDailyTicket(0);
    handle().TryStartBattle(false, false);
    Play("wait text \"not have enough dungeon tickets\"\nback\nrun 0.5");
    AccountMgr::Instance()->SetDailyTicket(tickets);
    BeginSelected();
    EXPECT_EQ(AccountMgr::Instance()->dailyDungeonLevel, 1);
}

TEST_F(Select, AnExpeditionIsSentComesBackAndIsCollected) {
    Enter();
    const int32_t gold = CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold);
    Play(R"(
        open Explore
        see text 00:30:00
        tap allrecvImg
        wait text "is back yet"
        tap Card3/buttonImg
        wait text "needs a higher level"
        tap Area2
        run 0.5
    )");
    EXPECT_EQ(ScreenReader::FindTexts("Clear a whole chapter").size(), 2u);  // the cards cover the other
    Play("run 4\ntap Card1/buttonImg\nwait text \"30% chance\"");
    Look("explore-start");
    Play(R"_(
        tap btnImg
        wait text "sets out"
        run 3
        see text "1/1 under way"
        see text "The Old Forest (1)"
    )_");
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), gold - 100);
    Look("explore");
    Play("tap Card2/buttonImg\nwait text \"expeditions are under way\"\nrun 4");

    ComeBack();
    Play("open Explore");
    EXPECT_EQ(Card(1), ExploreState::Surrender);
    SetClocks(rules.Now() + 1801);
    Play("run 2");
    EXPECT_EQ(Card(1), ExploreState::Complete);
    Look("explore-back");
    Play(R"(
        tap Card1/buttonImg
        wait window SubWindow_Reward
        run 3
        back
        run 1
        see text "0/1 under way"
    )");
    EXPECT_EQ(Card(1), ExploreState::Ready);
    EXPECT_TRUE(account().explorelist->empty());
}

TEST_F(Select, MoreExpeditionsAreBoughtGivenUpAndCollectedTogether) {
    Enter();
    Add(account().maplist) = {
        .mapType = ToInt(GDE_MapType::Adventure), .mapID = 5, .clearCount = 1, .clearLevel = 1};
    Win(5);
    Play("open Explore\ntap _exploreExtendBtn");
    Look("explore-extend");
    Play("back\nsee no object _exploreExtend");
    for (const std::string slots : {"0/2", "0/3"})
        Play("tap _exploreExtendBtn\ntap extendsBtnImg\nwait text " + slots);
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gem, 149);
    Play(R"(
        tap _exploreExtendBtn
        tap Shop
        wait text "500 Gems"
        run 0.1
        back
        run 1
    )");
    SendCard(1);
    SendCard(2);
    Play("tap Area2");
    SendCard(1);
    EXPECT_TRUE(Part<CombatIconUI>(WindowType::Explore, "Area2")->isOn());

    // While another answer is awaited nothing is sent, and that answer closes nothing.
    Play("tap Card1/buttonImg\nwait text \"It will bring nothing\"");
    Look("explore-giveup");
    QWNetworkMgr::Instance()->SendFatigueRefresh();
    Part<Button>(WindowType::Explore, "CallBack")->clicked.Raise();
    UntilAnswered();
    Play(R"(
        see object _exploreSurrender
        tap CallBack
        wait text "2/3 under way"
        see no object _exploreSurrender
    )");
    EXPECT_EQ(Card(1), ExploreState::Ready);

    SetClocks(rules.Now() + 3601);
    Play("run 2\ntap allrecvImg");
    for (const size_t requests : {2u, 3u}) {
        Play("wait window SubWindow_Reward\nrun 3");
        // A new start that is thought better of collects nothing beneath the reward.
        Play(R"(
            tap _confirmButton
            wait window subWindow_ExploreStart
            back
            run 1
        )");
        EXPECT_EQ(Requests<CS_ExploreFinish>().size(), requests);
        Play("back\nrun 1");
    }
    Play("see text \"0/3 under way\"");
    EXPECT_FALSE(AccountMgr::Instance()->allRevExplore);
}

TEST_F(Select, AnExpeditionNeedsItsGoldAndIsNotThrownAwayOnceItIsBack) {
    Enter();
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 99);
    Play(R"(
        open Explore
        tap Card1/buttonImg
        tap Shop
        wait text "Purse of Gold"
        run 0.1
        back
        run 1
    )");
    EXPECT_TRUE(Requests<CS_ExploreStart>().empty());

    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 100);
    SendCard(1);
    Play("tap Card1/buttonImg\nwait text \"It will bring nothing\"");
    SetClocks(rules.Now() + 1801);
    Play(R"(
        run 2
        see no object _exploreSurrender
        tap Card1/buttonImg
        wait window SubWindow_Reward
    )");
    EXPECT_EQ(Requests<CS_ExploreFinish>().at(0).cancel, 0);
}

TEST_F(Select, TheButtonsAfterABattleStepThroughMapsAndFloors) {
    Enter();
    const Ref<SceneObject> object = SceneObject::Create("Buttons");
    const Ref<AdventureRewardButton> buttons = object->AddComponent<AdventureRewardButton>();
    buttons->_nextButton = object->AddComponent<Button>();
    const struct {
        int32_t map, nextChapter, nextMap;
        bool hasNext;
    } cases[] = {{1, 1, 2, true}, {3, 2, 4, false}, {1501, 201, 1502, true}, {1502, 201, 1502, false}};
    for (const auto& step : cases) {
        const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(step.map);
        BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
        buttons->Init();
        EXPECT_EQ(buttons->_nextButton->IsEnabled(), step.hasNext) << step.map;
        buttons->OnClickNextMap();
        EXPECT_EQ((Ids{handle().curChapterID(), handle().curMapID()}), (Ids{step.nextChapter, step.nextMap}));
    }
    for (const auto& [floor, hasNext] :
         {std::pair(4, true), std::pair(5, false)}) {  // the sixth asks for level 12
        maps()->AddClearMap(GDE_MapType::Tower, floor, 1, 1);
        BattleDataMgr::Instance()->SelectTower(floor);
        buttons->InitNox();
        EXPECT_EQ(buttons->_nextButton->IsEnabled(), hasNext) << floor;
    }
}

TEST_F(Select, AfterTimeOverTheMapButtonLeadsBackToTheAdventure) {
    Enter();
    Begin(2);
    handle().TrySurrenderBattle();
    UntilMapIsOver();
    handle().lastBattleFinishType = BattleFinishType::TimeOver;
    SceneObject::Create("Buttons")->AddComponent<AdventureRewardLoseButton>()->OnClickLoseMapBtn();
    Play("wait window AdventureWindow 60");
}

}  // namespace
