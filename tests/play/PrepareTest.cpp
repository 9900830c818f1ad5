#include "BattleRun.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/AutoRepeatBattleMgr.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/managers/GameMgr.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/space/Camera.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "lobby/heroes/LobbyActorKinds.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"
#include "meta/missions/MissionMgr.h"
#include "net/account/AccountMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "screens/heroes/prepare/BattleDifficulty.h"
#include "screens/heroes/prepare/CombatPrepareWindow.h"
#include "screens/heroes/prepare/EnterBattleUI.h"
#include "screens/heroes/widgets/ActorSlotScroll.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "ui/Helper_UI.h"
#include "ui/boxes/MessageBox_ActorSkillInfo.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/windows/UIMgr.h"

namespace {

struct PrepareTest : BattleRun {
    PrepareTest() { Enter(); }

    void Open(int32_t mapID) {
        const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(mapID);
        BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
        Play("open combatPrepare\nrun 1");
    }
    void OpenFloor(int32_t floor) {
        ASSERT_TRUE(BattleDataMgr::Instance()->SelectTower(floor));
        Play("open combatPrepare\nrun 1");
    }
    void Leave() { Play("back\nwait no window CombatPrepareWindow\nrun 0.5"); }
    void Fight() {
        Play("tap enterBattleButton");
        Arrive();
    }
    void Arrive() {
        Until([] { return !LoadTaskMgr::Instance()->IsLoading && stage() && stage()->IsPlaying(); }, 60);
        EXPECT_TRUE(TakesInput());
    }

    template <class T> static Ref<T> The() { return Scenes::FindComponents<T>().at(0); }
    static bool TakesInput() {
        return GameMgr::checkEscapeKey() && UIMgr::Instance()->uiCanvasGroup()->TakesHits();
    }
    static ServerDefTeam& team() {
        return *TeamMgr::Instance()->GetTeamInfo(TeamMgr::Instance()->GetCurTeamIndex());
    }
    static float Marker() {
        const Ref<CombatPrepareWindow> window = The<CombatPrepareWindow>();
        return window->checkRect->GetAnchoredPosition().x / window->difficultRect->GetWidth();
    }
    static std::string Crowns() {
        std::string crowns;
        for (const Ref<ActorSlotUI>& slot : The<ActorSlotScroll>()->actorSlotList)
            crowns += slot->selectLeaderSkill->IsActive() ? "*" : "-";
        return crowns;
    }
    size_t Starts() const { return Requests<CS_MapPlayStart>().size(); }
};

TEST_F(PrepareTest, ATeamIsPreparedAndArrivesInTheBattle) {
    Open(1);
    Look("map1");
    Play(R"(
        see text "Leader Buff - "
        see text "Team 1"
        see object normalTypeObj
        see no object ticketTypeObj
    )");
    Play(R"(
        tap Enemies/ActorSlot_Touch
        wait window MessageBox_ActorSkillInfo
        run 0.5
        see no text .9
    )");
    Look("enemy");
    Play(R"(
        back
        run 0.5
        tap _trophy_object
        wait object _infomationObj
    )");
    Look("trophies");
    Play(R"(
        back
        run 0.5
        see no object _infomationObj
        see window CombatPrepareWindow
    )");

    Play("tap _helpBtn\nsee text \"The leader's buff\"\nrun 0.3");
    Look("help1");
    Play("tap 640 360\nsee text \"Tap an enemy\"");
    Look("help2");
    Play("tap 640 360\nsee text \"with the bosses\"");
    Look("help3");
    Play("tap 640 360\nsee no text \"with the bosses\"");

    EXPECT_EQ(Crowns(), "*--");
    for (const char* expected : {"-*-", "--*", "*--", "-*-"}) {
        Play("tap Leader");
        UntilAnswered();
        EXPECT_EQ(Crowns(), expected);
    }
    EXPECT_EQ(account().teamlist->at(0)->leaderslot, 2);

    // From the answer on nothing disturbs: the heroes set off after 1.3 s, and the map is loaded after 2.
    Play("tap enterBattleButton");
    Until([] { return !TakesInput(); }, 5);
    const Ref<LobbyActor> hero = The<LobbyExtendArea_CombatPrepare>()->GetLobbyActor(0);
    Play("back\nrun 1\nsee window CombatPrepareWindow");
    EXPECT_NE(hero->curState, LobbyActorStateType::EnterBattle);
    Play("run 0.6");
    EXPECT_EQ(hero->curState, LobbyActorStateType::EnterBattle);
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
    Play("run 0.5");
    EXPECT_TRUE(LoadTaskMgr::Instance()->IsLoading);
    Arrive();
    EXPECT_EQ(stage()->map()->ID, 1);
    EXPECT_EQ(stage()->GetActorList(ActorType::Player).size(), 3u);
    EXPECT_EQ(Starts(), 1u);
}

TEST_F(PrepareTest, TheTeamStaysInViewWhateverTheWindowsShape) {
    Open(1);
    for (const char* shape : {"1024 768", "2400 1000", "3840 1080", "2000 400"}) {
        SCOPED_TRACE(shape);
        Play(std::string("screen ") + shape + "\nrun 2 frames");
        Look(shape);
        for (const Ref<LobbyActor_PrepareBattle>& hero :
             The<LobbyExtendArea_CombatPrepare>()->lobbyActorList) {
            const Vector3& feet = hero->GetTransform().GetPosition();
            const Vector3 below = Camera::GetMain()->WorldToViewportPoint(feet);
            const Vector3 above = Camera::GetMain()->WorldToViewportPoint(feet + Vector3::up);
            EXPECT_GT(below.x, 0.1f);
            EXPECT_GT(below.y, 0);
            EXPECT_GT(above.y, below.y);
            EXPECT_LT(above.y, 1);
        }
    }
}

TEST_F(PrepareTest, HeroesAndEnemiesFightWithTheHealthThatTheLobbyKnows) {
    Open(1);
    Play("tap Enemies/ActorSlot_Touch\nwait window MessageBox_ActorSkillInfo\nrun 0.5");
    const Ref<MessageBox_ActorSkillInfo> box = The<MessageBox_ActorSkillInfo>();
    const std::string shown = LocalizeString::TextOf(box->hpText)->GetText();
    const auto isThatEnemy = [id = box->actorslot->actorID(),
                              level = box->actorslot->curLevel()](const Ref<Actor>& unit) {
        return unit->actorScript()->ID == id && unit->actorStatus().basicStat._level == level;
    };
    std::map<int32_t, int32_t> health;
    for (const uint64_t serial : {1, 2, 3}) {
        const Shared<ActorData> hero = ActorDataMgr::Instance()->FindActor(serial);
        health[hero->actorID()] = hero->GetMaxHP(true);
        EXPECT_GT(hero->GetMaxHP(true), hero->GetMaxHP(false));  // Mark leads
    }
    Play("back\nrun 0.5");
    Fight();
    for (const Ref<Actor>& hero : stage()->GetActorList(ActorType::Player))
        EXPECT_EQ(hero->actorStatus().GetMaxHP(), health.at(hero->actorScript()->ID));
    Until([&] {
        for (const Ref<Actor>& unit : stage()->GetActorList(ActorType::Enemy)) {
            if (!isThatEnemy(unit)) continue;
            EXPECT_EQ(shown, "HP : " + FormatNumber(unit->actorStatus().GetMaxHP(), "N0"));
            return true;
        }
        return false;
    });
}

TEST_F(PrepareTest, ARewardExplainsItselfUntilTheNextTouchOrTheBackKey) {
    Open(1);
    for (const char* end : {"tap 300 300", "back"}) {
        Play("tap firstitem/_standardItemSlot\nrun 0.5");
        ASSERT_TRUE(TooltipTargetUI::curTooltipUI());
        Look("tooltip");
        Play(std::string(end) + "\nrun 0.5\nsee window CombatPrepareWindow");
        EXPECT_FALSE(TooltipTargetUI::curTooltipUI());
    }
}

TEST_F(PrepareTest, EveryRefusalSaysWhy) {
    const Shared<AccountMgr> own = AccountMgr::Instance();
    const auto refused = [&](const std::string& reason, const std::string& picture) {
        Play("tap enterBattleButton\nwait text \"" + reason + "\"\nrun 0.5");
        Look("refused-" + picture);
        Play("back\nwait no text \"" + reason + "\"");
        EXPECT_EQ(Starts(), 0u) << reason;
        Leave();
    };
    own->UpdateStamina(own->MaxStamina());
    Open(1);
    refused("fatigue is at 100%", "tired");
    own->UpdateStamina(0);

    own->SetDailyTicket(0);
    Open(331);
    refused("not have enough dungeon tickets", "ticket");

    const int32_t room = own->maxInventorySlot();
    own->SetMaxInventorySlot(EquipItemMgr::Instance()->GetItemCount());
    Open(1);
    Play(R"(
        tap enterBattleButton
        tap Three/Yes
        wait window SubWindow_IncreaseInven
        run 0.5
        back
        run 0.5
    )");
    Play(R"(
        tap enterBattleButton
        tap Three/Other
        wait window InventoryWindow
        run 0.5
        back
        run 1
    )");
    refused(std::to_string(own->maxInventorySlot()) + "/", "inventory");
    own->SetMaxInventorySlot(room);

    const ServerDefTeam whole = team();
    team().heroidx1 = team().heroidx2 = team().heroidx3 = 0;
    Open(1);
    Play("see text Dangerous");
    EXPECT_FLOAT_EQ(Marker(), 0.48f);
    refused("no hero in your team", "nobody");

    team() = whole;
    team().heroidx2 = 0;
    Open(1);
    EXPECT_EQ(Crowns(), "*-");
    refused("room for another hero", "slot");
    Open(1);
    Play("tap enterBattleButton\ntap OK");
    Arrive();
    EXPECT_EQ(stage()->GetActorList(ActorType::Player).size(), 2u);
}

TEST_F(PrepareTest, AStartThatTheServerRefusesLeavesAWindowThatWorks) {
    Open(1);
    for (const char* next : {"tap Leader\nrun 0.5", "back\nwait no window CombatPrepareWindow"}) {
        host->Order(GameHost::Refusal(1, "network_err_cost"));
        Play(R"(
            tap enterBattleButton
            wait window MessageBox
            tap OK
            run 3
        )");
        Play(next);
    }
    Open(1);
    EXPECT_EQ(Crowns(), "-*-");
    Errors();
    Fight();
}

TEST_F(PrepareTest, AStartThatIsLostIsSentAgainAndTheWindowWaitsForIt) {
    Open(1);
    host->Order({.kind = GameHost::Trouble::CutsOff, .isCarriedOut = true});
    for (int32_t i = 0; i < 4; ++i) host->Order({.kind = GameHost::Trouble::Fails, .number = 503});
    Play(R"(
        tap enterBattleButton
        run 1
        back
        run 0.5
        see window CombatPrepareWindow
    )");
    Play("wait window MessageBox 200\nrun 0.5");
    Look("lost");
    Play("tap Yes");
    Arrive();
    EXPECT_EQ(Starts(), 6u);
    Errors();
}

TEST_F(PrepareTest, AStartThatComesToNothingGivesTheWindowBack) {
    Open(1);
    const auto begin = [&] {
        Play("tap enterBattleButton");
        Until([] { return !TakesInput(); }, 5);
    };
    begin();
    handle().SetMap(0);  // there is nothing to load
    Play(R"(
        wait window MessageBox
        tap OK
        run 1
        see window TopMenuBar
    )");
    EXPECT_EQ(Errors(), "No map script : 0\n");
    const Ref<LobbyActor> hero = The<LobbyExtendArea_CombatPrepare>()->GetLobbyActor(0);
    EXPECT_TRUE(hero->IsLoaded() && hero->curState != LobbyActorStateType::EnterBattle);
    Leave();

    Open(1);
    begin();
    Play("run 1.5");
    UIMgr::Instance()->CloseWindow(WindowType::combatPrepare);
    Play("run 3\nsee window TopMenuBar");
    EXPECT_TRUE(TakesInput());
    Open(1);
    Fight();
}

// A control that the window has and no player sees.
void SwitchOn(const std::string& name) {
    const Ref<SceneObject> window = ScreenReader::FindComponents("CombatPrepareWindow").at(0);
    for (const Ref<RectTransform>& part : window->GetComponentsInChildren<RectTransform>(true)) {
        if (part->GetObject()->name != name) continue;
        EXPECT_FALSE(part->GetObject()->IsActive()) << name;
        part->GetObject()->SetActive(true);
    }
}

TEST_F(PrepareTest, TheFormationModeGivesTheBackKeyUpWithItsWindow) {
    Open(1);
    SwitchOn("Formation");
    Play("tap Formation\nsee text Done\nrun 0.5");
    EXPECT_TRUE(The<LobbyExtendArea_CombatPrepare>()->isTouch);
    Look("formation");
    Play(R"(
        tap Home
        wait no window CombatPrepareWindow
        see text Brynhild
        see object Adventure
    )");
    Play("run 0.5\nback\nwait window SubWindow_GameQuit");
}

TEST_F(PrepareTest, AMapThatCannotBeLoadedLeavesALobbyThatWorks) {
    Open(1);
    const_cast<GDS_BattleMap&>(*handle().curMapScript).ResFile = "nowhere";
    Play(R"(
        tap enterBattleButton
        wait window MessageBox
        tap OK
        run 1
        see window TopMenuBar
    )");
    EXPECT_EQ(Errors(), "No map scene : 1\n");
    Leave();
    Open(2);
    Fight();
}

TEST_F(PrepareTest, RepeatingIsLockedOnAMapThatWasNeverWon) {
    Open(5);
    SwitchOn("Repeat");
    Play("see object Repeat/lockObject");
    Leave();
    Open(1);
    SwitchOn("Repeat");
    Play("see no object Repeat/lockObject\ntap Repeat");
    EXPECT_FALSE(AutoRepeatBattleMgr::Instance()->useAutoRepeat());
}

TEST_F(PrepareTest, TheGaugeWarnsOfTheMapsThatThePreparedTeamBarelySurvives) {
    for (const auto& [map, text] : {std::pair{1, "Easy"},
                                    {2, "Easy"},
                                    {331, "Easy"},
                                    {3, "Moderate"},
                                    {5, "Moderate"},
                                    {101, "Dangerous"}}) {
        Open(map);
        Play(std::string("see text ") + text);
        Leave();
    }
    OpenAllMaps();
    for (const auto& [floor, text] : {std::pair{5, "Easy"}, {10, "Dangerous"}}) {
        AccountMgr::Instance()->SetRuneUpgradeCount(0);
        OpenFloor(floor);
        Play(std::string("see text ") + text);
        Leave();
    }
}

TEST_F(PrepareTest, TheGaugeComparesTheTeamWithTheBosses) {
    Open(3);
    const Ref<CombatPrepareWindow> window = The<CombatPrepareWindow>();
    const float difficulty = GetBattleDifficulty(handle());
    ASSERT_GT(difficulty, 0);
    const struct {
        float most, danger, moderate;  // in parts of the difficulty
        const char* text;
        float marker;
    } cases[] = {{4, 3, 2, "Easy", -0.25f},           {2, 1.5f, 1, "Moderate", 0},
                 {2, 1, 0.5f, "Moderate", 0},         {2, 0.9f, 0.5f, "Dangerous", 0},
                 {100, 70, 1.9f, "Moderate", -0.48f}, {0.5f, 0.6f, 0.1f, "Moderate", 0.48f}};
    for (const auto& each : cases) {
        GameDB::CombatConst::DifficultyMax = each.most * difficulty;
        GameDB::CombatConst::DifficultyDanger = each.danger * difficulty;
        GameDB::CombatConst::DifficultyModerate = each.moderate * difficulty;
        window->LevelOfDifficlut();
        EXPECT_EQ(LocalizeString::TextOf(window->difficultyText)->GetText(), each.text) << each.most;
        EXPECT_NEAR(Marker(), each.marker, 0.001f) << each.most;
    }
    team().heroidx3 = 0;
    EXPECT_GT(GetBattleDifficulty(handle()), difficulty * 1.2f);
}

TEST_F(PrepareTest, TicketsShowTheirCostAndWhetherItCanBePaid) {
    OpenAllMaps();
    AutoRepeatBattleMgr::Instance()->SetUseAutoRepeat(true);
    AccountMgr::Instance()->SetDailyTicket(0);
    AccountMgr::Instance()->dailyDungeonLevel = 1;
    Open(331);
    EXPECT_FALSE(AutoRepeatBattleMgr::Instance()->useAutoRepeat());
    Play("see text \"Only your own heroes\"");
    const Ref<EnterBattleUI_Ticket> face = The<EnterBattleUI_Ticket>();
    EXPECT_EQ(face->costValueText->GetText(), "-1");
    EXPECT_EQ(face->costValueText->GetColor(), Color(Helper_UI::GetEnableColor(false)));
    AccountMgr::Instance()->SetDailyTicket(1);
    EXPECT_EQ(face->costValueText->GetColor(), Color::white);
    Look("daily");
    Leave();

    Open(101);
    Look("hard");
    Play("see no text \"Only your own heroes\"\nsee no text -1");
    EXPECT_EQ(The<EnterBattleUI_Ticket>()->costImage->GetSprite(),
              The<EnterBattleUI_Ticket>()->sprAdvHardBattle);
    Leave();

    // The ticket's animation comes before the two seconds.
    Open(331);
    Play("tap enterBattleButton");
    Until([] { return !TakesInput(); }, 5);
    Play("run 2.3");
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
    Arrive();
}

TEST_F(PrepareTest, FloorsOfTheTowerAreChosenWithinTheirLimits) {
    OpenAllMaps();
    std::erase_if(*account().maplist, [](const auto& map) {
        return map->mapType == ToInt(GDE_MapType::Tower) && map->mapID > 2;
    });
    ComeBack();
    AccountMgr::Instance()->SetRuneUpgradeCount(0);
    OpenFloor(1);
    const float first = GetBattleDifficulty(handle());
    Play(R"(
        tap minusBg
        see text "Floor 1"
        tap plusBg
        see text "Floor 2"
        see text "Level 11"
    )");
    EXPECT_GT(GetBattleDifficulty(handle()), first);
    Play("tap maxBg\nsee text \"Floor 3\"");
    Look("tower");
    Play("tap plusBg\nwait text \"floors below first\"");
    const int32_t level = std::exchange(AccountMgr::Instance()->accountLevel, 7);
    Play("tap plusBg\nwait text \"needs a higher level\"\nsee text \"Floor 3\"");
    AccountMgr::Instance()->accountLevel = level;

    const auto tickets =
        MaterialItemMgr::Instance()->GetMaterialItemByType(GDE_ItemMaterialType::TicketTower);
    const int32_t count = std::exchange(tickets->_count, 0);
    Play("tap enterBattleButton\nwait text \"need a tower ticket\"\ntap OK");
    tickets->_count = count;
    Play("tap minusBg");
    Fight();
    EXPECT_EQ(handle().curTowerScript->MapLevel, 2);
}

TEST_F(PrepareTest, ItEndsWhenAnotherBattleIsChosenAboveIt) {
    Play("open adventure\nrun 0.5");
    Open(1);
    MissionMgr::Instance()->GoToRunMission(GDE_MissionType::Map_Treasure, 0);
    Play(R"(
        wait window KingsTreasureWindow
        run 1
        back
        run 1
        see no window CombatPrepareWindow
        see window AdventureWindow
    )");
    Open(1);
    MissionMgr::Instance()->GoToRunMission(GDE_MissionType::Map_Tower, 0);
    Play("run 1\nsee object noxTowerType");
    EXPECT_EQ(handle().fixedMapType(), GDE_MapType::Tower);
    EXPECT_EQ(Errors(), "");
}

TEST_F(PrepareTest, OverABattleThatHasEndedItStartsTheNextOrLeadsToTheLobby) {
    const auto prepareAfter = [&](int32_t mapID) {
        handle().TrySurrenderBattle();
        UntilMapIsOver();
        UIMgr::Instance()->ClearMainWindow();
        stage()->SetVisible_CombatPrepareArea(true);
        Open(mapID);
    };
    OpenAllMaps();
    Begin(1);
    prepareAfter(2);
    Look("after-battle");
    Play("tap enterBattleButton");
    const Ref<ActorSlotScroll> heroes = The<ActorSlotScroll>();
    heroes->OnSlotClick(heroes->actorSlotList.at(0));  // with another thumb
    Until([] { return LoadTaskMgr::Instance()->IsLoading; }, 10);
    Arrive();
    EXPECT_EQ(stage()->map()->ID, 2);
    prepareAfter(3);
    EXPECT_EQ(Errors(), "");
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 100});
    Play("tap Leader\nback");
    UntilAnswered();
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
    Play("back");
    EXPECT_EQ(UIMgr::Instance()->lobbyOpenWindowType, WindowType::adventure);
    Play("wait scene scLobby");
    Errors();
}

}  // namespace
