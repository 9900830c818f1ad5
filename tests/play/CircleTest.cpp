#include "BattleRun.h"
#include "RuneTries.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/world/Transform.h"
#include "game/Holdings.h"
#include "lobby/Lobby.h"
#include "lobby/LobbyMenuObject.h"
#include "lobby/LobbyMgr.h"
#include "lobby/select/MapDataMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "ui/windows/UIMgr.h"

namespace {

// From the lobby into battle and back, with nothing but taps and the back key; every battle is really fought. With
// the variable PICTURES set to a folder, pictures of the way go there.
struct CircleTest : BattleRun {
    CircleTest() {
        showsResults = true;
        isImpatient = false;
    }

    static bool IsShown(const std::string& path) { return !ScreenReader::FindObjects(path).empty(); }
    static bool IsTelling() { return !ScreenReader::FindComponents("Story_Dialog").empty(); }

    // ---- In the lobby ----

    static Ref<SceneObject> Place(const char* name) {
        return LobbyMgr::Instance()->curLobby()->GetObject()->FindInSubtree("Places")->FindChild(name);
    }
    static bool IsLocked(const char* place) {
        return Place(place)->GetComponent<LobbyMenuObject>()->lockImageObj->IsActive();
    }
    void TapPlace(const char* name) {
        const Vector3 point = Camera::GetMain()->WorldToScreenPoint(
            Place(name)->GetTransform().GetPosition() + Vector3(0, 2, 0));
        Play(FormatText("tap {0:F0} {1:F0}", point.x, point.y));
    }
    void UntilInLobby() {
        Until([] { return !stage() && LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading; }, 30);
        Play("run 2");
    }
    void Back() { Play("tap _backBtn/Back\nrun 1"); }
    void Refused(const std::string& reason, const std::string& picture) {
        Play("wait text \"" + reason + "\" 5\nrun 0.5");
        Look("refused-" + picture);
    }

    // ---- In battle ----

    void SkipStory() { Play("run 1\ntap skipBtn\nwait no window Story_Dialog"); }
    void UntilPrepared() { Play("wait window CombatPrepareWindow\nrun 2"); }
    void SetOut() {
        Play("tap enterBattleButton");
        Until([] { return LoadTaskMgr::Instance()->IsLoading; }, 10);
        Until([] { return !LoadTaskMgr::Instance()->IsLoading && stage() && stage()->IsPlaying(); }, 30);
        Play("run 1");
    }
    void FightUntil(const std::function<bool()>& isOver) {
        for (;;) {
            Until([&] { return isOver() || IsTelling(); });
            if (!IsTelling()) return;
            SkipStory();
        }
    }
    void Win() {
        const auto isOver = [] { return IsShown("Reward") || IsShown("GiveUp"); };
        FightUntil(
            [&] { return isOver() || UIMgr::Instance()->IsActiveSubWindow(SubWindowType::gamereview); });
        if (!isOver()) Play("run 1\ntap Never");
        FightUntil(isOver);
        Play("see no object GiveUp");
        ClosePopups();
        Play("wait text Victory 10\nrun 1");
    }
    void ClosePopups() {
        Play("run 2\nwait no window SubWindow_MissionAlarm");
        for (int32_t i = 0; UIMgr::Instance()->IsActiveSubWindow() || IsTelling(); ++i) {
            if (i == 5) throw std::runtime_error("A popup does not go.");
            SpendRuneTries(pilot);
            IsTelling() ? SkipStory() : Play("run 3\nback\nrun 2");
        }
    }
    void ClaimSilverTrophy() {
        Play("tap _trophy_object\nwait text \"within 120 seconds\"\nrun 0.5");
        Look("trophy");
        Play(R"(
            tap _missionSilver/_activeObject/_btnRecvReward 5
            wait window SubWindow_Reward
            run 3
            back
            run 1
            back
            wait no object _infomationObj 2
        )");
    }

    // What the game believes is what the server has.
    void ExpectAgreement() {
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem), account().diamond);
        EXPECT_EQ(AccountMgr::Instance()->accountLevel, account().level);
        EXPECT_EQ(AccountMgr::Instance()->dailyTicket(), account().dailydungeonticket);
    }
};

TEST_F(CircleTest, ANewPlayerWinsTheFirstChapter) {
    rules.newAccounts = NewAccount::Taught;
    rules.SetSeed(1);
    Enter();
    Log::SetDebugBuild(true);
    Play("run 2");
    Look("01-lobby");
    EXPECT_EQ(account().level, 1);
    TapPlace("Cavern");
    Refused("reward of Guide 10", "locked");
    Play("run 4");

    TapPlace("Menu_adventuregate");
    Play("wait text \"Forest Edge\"\nrun 1");
    Look("02-adventure");
    Play("tap Chapter2");
    Refused("This chapter is still closed.", "chapter");
    Play("run 4\ntap \"Wolf Trail\"");
    Refused("This map is still closed.", "map");
    Play("tap OK\nrun 0.5\ntap \"Forest Edge\"");
    UntilPrepared();
    Play("tap Leader\nrun 1");
    Look("04-prepare");
    SetOut();
    Play("run 8");
    Look("05-map1");
    Win();
    Look("06-reward");
    Play("see no text +20%");  // the stars pay from the next time on
    ClaimSilverTrophy();

    Play("tap btnNext");
    UntilPrepared();
    Play("see text \"Wolf Trail\"");
    Look("07-next");
    SetOut();
    Win();
    Look("08-reward");
    Play("tap btnLobby");
    UntilInLobby();
    Look("09-lobby");
    ExpectAgreement();
    EXPECT_TRUE(IsLocked("Cavern"));  // trophies open nothing

    Play("tap _onCompleted 5\nwait window SubWindow_Reward 5");
    ClosePopups();
    Play("see text \"Guide 2\"");
    EXPECT_EQ(account().itemlist->back()->itemid, 22001);
    ExpectAgreement();

    // The trophy that he left behind waits for him, also after a new start. He is strong enough for the boss now.
    Holdings(player(), rules).GiveExp(tables.FindAccountExpScript(10)->ReqExp);
    ComeBack();
    Log::SetDebugBuild(true);
    EXPECT_EQ(account().teamlist->at(0)->leaderslot, 2);
    Play("tap Ways/Adventure\nwait text \"Wolf Trail\"\nrun 1");
    Look("10-again");
    Play("tap \"Wolf Trail\"");
    UntilPrepared();
    ClaimSilverTrophy();
    Back();
    Back();

    Play("tap Ways/Adventure\ntap \"The Hungry Hill\"");
    UntilPrepared();
    BattleDataMgr::Instance()->nextSeed = 1;
    SetOut();
    Win();
    Look("11-chapter-won");
    ClaimSilverTrophy();
    Play("tap btnMap");
    UntilInLobby();
    Play("see text \"Fallen Gate\"");
    Look("12-chapter2");
    ExpectAgreement();
}

TEST_F(CircleTest, APreparedPlayerSendsAnExpeditionAndFightsInADungeonAndTheTower) {
    SkipTo(DayOfWeek::Tuesday);  // when the library is open
    Enter();
    Log::SetDebugBuild(true);
    Play("tap lobbyViewRightButton\nrun 2");
    TapPlace("Caravan");
    Play(R"(
        tap Card1/buttonImg
        tap btnImg
        wait text "1/1 under way"
        run 4
    )");
    Look("21-expedition");
    Back();

    Play("tap Btn_LeftArrow\nrun 2");
    TapPlace("Cavern");
    Play("wait object Level1\nrun 1");
    Look("22-dungeons");
    Play("tap Level1");
    UntilPrepared();
    Look("23-dungeon-prepare");
    SetOut();
    Play("run 5");
    Look("24-dungeon");
    Win();
    Look("25-dungeon-reward");
    EXPECT_EQ(account().dailydungeonticket, GameDB::DailyTicketMax - 1);
    Play("tap btnMap");
    UntilInLobby();
    Play("see object Level2/_objActive");
    Look("26-dungeons-after");
    Back();

    TapPlace("Tower");
    Play("tap Btn_mode_tower");
    UntilPrepared();
    Play("see text \"Floor 1\"\nsee text 51");  // the dungeon has paid a ticket
    Look("27-tower-prepare");
    SetOut();
    Play("run 5");
    Look("28-floor1");
    Win();
    Look("29-floor1-reward");
    Play("tap btnNext");
    UntilPrepared();
    Play("see text \"Floor 2\"");
    Look("30-floor2-prepare");
    SetOut();
    Win();
    Play("see text \"Floor 2\"\ntap btnLobby");
    UntilInLobby();
    ExpectAgreement();

    ComeBack();
    Log::SetDebugBuild(true);
    EXPECT_TRUE(MapDataMgr::Instance()->IsClearedMap(321));
    Play(R"(
        tap GlobalMenu
        tap Expeditions
        wait text "1/1 under way"
        see text "Recall"
    )");
    Back();
    Play("tap Battles\ntap Btn_mode_tower");
    UntilPrepared();
    Play("see text \"Floor 2\"\ntap maxBg\nsee text \"Floor 3\"");
    Look("31-tower-again");
    Back();
    Play("tap ToTreasure\ntap \"Vault 1\"");
    UntilPrepared();
    SetOut();
    Win();
    Look("32-treasure-reward");
    Play("tap btnMap");
    UntilInLobby();
    Play("see text \"Vault 2\"");
    Look("33-treasure");
    Back();
    Play("tap ToAdventure\ntap Hard\ntap \"Forest Edge\"");
    UntilPrepared();
    Look("34-hard-prepare");
    SetOut();
    EXPECT_EQ(stage()->map()->ID, 101);
}

// The server's account is what stands in the way here, as it would be for a real player.
TEST_F(CircleTest, WhoCannotSetOutIsToldWhy) {
    Enter();
    const auto refused = [&](const char* way, const char* reason, const char* picture,
                             const char* place = nullptr) {
        ComeBack();
        if (place != nullptr) TapPlace(place);
        Play(way);
        UntilPrepared();
        Play("tap enterBattleButton");
        Refused(reason, picture);
    };
    const char* const adventure = "tap Ways/Adventure\ntap \"Hall of Embers\"";

    account().fatigue = static_cast<int32_t>(GameDB::FatigueBattleLimit);
    refused(adventure, "fatigue is at 100%", "tired");
    account().fatigue = 0;

    const int16_t room =
        std::exchange(account().invenequipcount, static_cast<int16_t>(account().itemlist->size()));
    refused(adventure, "inventory is full", "inventory");
    account().invenequipcount = room;

    account().dailydungeonticket = 0;
    refused("tap Level1", "not have enough dungeon tickets", "ticket", "Cavern");
    Play("tap OK\nrun 2");
    EXPECT_EQ(account().dailydungeonticket, 1);  // he has bought one
    ExpectAgreement();

    Holdings(player(), rules).FindMaterial(GDE_ItemMaterialType::TicketTower)->count = 0;
    refused("tap Battles\ntap Btn_mode_tower", "need a tower ticket", "tower-ticket");

    account().teamlist->at(0)->heroidx3 = 0;
    refused(adventure, "room for another hero", "slot");
    EXPECT_TRUE(Requests<CS_MapPlayStart>().empty());
}

}  // namespace
