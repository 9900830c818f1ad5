#include "GameRun.h"

#include "assets/ResourceMgr.h"
#include "battle/flow/BattleDataMgr.h"
#include "core/loading/LoadScene.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/tables/ActorTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMenuObject.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollEnv.h"
#include "lobby/bar/LobbyUI.h"
#include "lobby/bar/LobbyUI_Gauges.h"
#include "lobby/bar/TopMenuBar.h"
#include "lobby/heroes/ActorAttributeUI.h"
#include "lobby/heroes/LobbyActorKinds.h"
#include "lobby/heroes/LobbyExtendArea_CombatPrepare.h"
#include "lobby/heroes/LobbyExtendArea_Hero.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/TeamMgr.h"
#include "ui/boxes/Helper_MsgBox.h"
#include "ui/boxes/MessageBox.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/SubWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

class LobbyTest : public GameRun {
protected:
    LobbyTest() { PlayToLobby(); }

    static Ref<Lobby> TheLobby() { return LobbyMgr::Instance()->curLobby(); }
    static Ref<TopMenuBar> Bar() { return UIMgr::Instance()->topMenu; }
    static Ref<SceneObject> Find(const char* name) { return TheLobby()->GetObject()->FindInSubtree(name); }
    static float CameraX() { return TheLobby()->_lobbyCam->GetTransform().GetPosition().x; }
    static void SetView(LobbyViewType view) { LobbyMgr::Instance()->SetLobbyView(view, 0); }
    template <class Stage> static Ref<Stage> StageOf(LobbyExtendAreaType type) {
        return RefCast<Stage>(LobbyMgr::Instance()->GetExtendArea(type));
    }

    void Tap(const Ref<SceneObject>& object, float height) {
        const Vector3 point = Camera::GetMain()->WorldToScreenPoint(object->GetTransform().GetPosition() +
                                                                    Vector3(0, height, 0));
        Play(FormatText("tap {0:F0} {1:F0}", point.x, point.y));
    }

    // The parts of the bar that show, by their names.
    static std::string BarParts() {
        std::string names;
        const TopMenuBar& bar = *Bar();
        for (const Ref<SceneObject>& part :
             {bar._backBtn, bar._helpBtn, bar._playerInfo, bar._staminaArea, bar._corruptionArea,
              bar._dailyDungeonArea, bar._towerArea, bar._craft})
            if (part->IsActive()) names += part->name;
        return names;
    }
};

TEST_F(LobbyTest, TheCameraFollowsFingersAndArrowsBetweenItsEnds) {
    const float end = LobbyMgr::Instance()->lobbyMaxX;
    ASSERT_GT(end, 5);
    Play("tap lobbyViewRightButton\nrun 2\nsee no object lobbyViewRightButton");
    EXPECT_FLOAT_EQ(CameraX(), end);
    Play("tap Btn_LeftArrow\nrun 2\nsee object lobbyViewRightButton");
    EXPECT_EQ(CameraX(), 0);

    // It begins on the gate, which does not open; 200 pixels are 4 metres, and the glide adds more.
    Play("drag 640 480 440 480 0.3");
    EXPECT_NEAR(CameraX(), 4, 0.6);
    Play("run 3");
    EXPECT_GT(CameraX(), 6);
    EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList());
    Play("drag 100 300 1200 300 0.2\nrun 3\nsee no object Btn_LeftArrow");
    EXPECT_FLOAT_EQ(CameraX(), -end);

    SetView(LobbyViewType::Default_FixedCamera);
    Play("drag 1100 300 900 300 0.3");
    LobbyMgr::Instance()->MoveDefaultLobbyView(LobbyViewMoveType::Right);
    Play("run 1");
    EXPECT_EQ(CameraX(), 0);

    // Touches count again after a window.
    SetView(LobbyViewType::Default_Window);
    SetView(LobbyViewType::Default);
    Play("drag 1100 300 1000 300 0.3");
    EXPECT_GT(CameraX(), 1);

    // Also where a box has just been closed.
    Play("run 3");
    const float before = CameraX();
    Helper_MsgBox::LocalizeDefault(nullptr, "ui_common_notice", "ui_update_prepare_desc");
    Play("run 0.5\ntap OK\ndrag 640 274 840 274 0.3");
    EXPECT_LT(CameraX(), before - 1);
}

TEST_F(LobbyTest, APlaceOpensOnlyWhenItsConditionsAllowIt) {
    const Ref<LobbyMenuObject> tower = Find("Tower")->GetComponent<LobbyMenuObject>();
    tower->openWindowType = WindowType::none;
    tower->openSubWindowType = SubWindowType::globalMenu;
    ContentsUnlockChecker::Instance()->Initialize();
    tower->UpdateMenuState();
    EXPECT_TRUE(tower->lockImageObj->IsActive());
    Tap(Find("Tower"), 2);
    Play("wait text \"tower opens\"\nrun 5\nsee no object GlobalMenuWindow");

    ContentsUnlockChecker::Instance()->AddContentUnlock(GDE_ContentsType::Tower, 0);
    ContentsUnlockChecker::eventChangedUnlockContent.Raise(false);
    EXPECT_FALSE(tower->lockImageObj->IsActive());
    Tap(Find("Tower"), 2);
    Play("wait object GlobalMenuWindow\ntap Entries/Shop\nwait window ShopWindow");
}

TEST_F(LobbyTest, EveryPlaceOpensItsWindowAndTheBackKeyLeadsHome) {
    using enum GDE_ContentsType;
    for (const GDE_ContentsType contents : {DailyDungeon, Tower, KingsTreasure, Explore, Craft})
        ContentsUnlockChecker::Instance()->AddContentUnlock(contents, 0);
    for (const char* name :
         {"Menu_adventuregate", "Cavern", "Tower", "Treasury", "Caravan", "Smithy", "Shop"}) {
        SCOPED_TRACE(name);
        const Ref<SceneObject> place = Find(name);
        Transform& camera = TheLobby()->_lobbyCam->GetTransform();
        camera.SetPosition(camera.GetPosition() +
                           Vector3(place->GetTransform().GetPosition().x - CameraX(), 0, 0));
        Play("run 0.1");
        Tap(place, 2.5f);
        Play("run 1\nsee object _backBtn");
        EXPECT_TRUE(
            UIMgr::Instance()->IsActiveWindow(place->GetComponent<LobbyMenuObject>()->openWindowType));
        Play(R"(
            back
            run 1
            see no object _backBtn
            see object Ways
        )");
    }
}

// Or whoever leaves the game alone would find a box for each second.
TEST_F(LobbyTest, ARefusedRefreshIsAskedForAgainWhenTheBoxIsRead) {
    AccountMgr::Instance()->SetStamina(0, 20);
    for (int32_t i = 0; i < 2; ++i) host->Order(GameHost::Refusal(3, "network_err_server"));
    Play("wait text \"went wrong\"\nrun 5");
    EXPECT_EQ(Scenes::FindComponents<MessageBox>().size(), 1u);
    Play("tap OK\nwait text \"went wrong\"\ntap OK\nrun 3\nsee no window MessageBox");
}

TEST_F(LobbyTest, ShortcutsLeadToTheirWindowOrSayWhyNot) {
    // The game refreshes the stamina just when he taps.
    const Vector2 go =
        *ScreenReader::FindTouchPoint(ScreenReader::FindObjects("_onProgressing").at(0)).position;
    Input::PutDown(0, go);
    Play("run 1 frames");
    QWNetworkMgr::Instance()->SendFatigueRefresh();
    Play("run 1 frames");
    Input::PutUp(0, go);
    Play("run 1");
    EXPECT_TRUE(UIMgr::Instance()->IsActiveWindow(WindowType::adventure));
    Play("back\nrun 1");

    const auto told = [&](const std::string& text) {
        Play("wait text \"" + text + "\"\nwait no text \"" + text + "\"");
        EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList() || TheLobby()->curSelectActor);
    };
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    ContentsUnlockChecker::Instance()->Initialize();
    missions->GoToRunMission(GDE_MissionType::Map_Tower, 0);
    told("tower opens");
    missions->GoToRunMission(GDE_MissionType::LearnSkill, 0);
    Play("wait window HeroInfoWindow\nrun 1");
    UIMgr::Instance()->CloseAllLobbyWindow();
    Bar()->OnClickNotice(NoticeMgr::Instance()->AddNotice(NoticeType::HaveMail, 1, 0));
    Play("wait window MailBoxWindow\nrun 1");
    UIMgr::Instance()->CloseAllLobbyWindow();

    ContentsUnlockChecker::Instance()->AddContentUnlock(GDE_ContentsType::Tower, 0);
    missions->GoToRunMission(GDE_MissionType::Map_Tower, 0);
    Play("wait object noxTowerType");
}

TEST_F(LobbyTest, TheBackKeyClosesATooltipAndThenOffersToQuit) {
    Play(R"(
        tap _goldArea
        see text "It pays for"
        tap _gemArea
        see no text "It pays for"
    )");
    Play(R"(
        back
        run 0.5
        see no text "Rare and precious"
        see no object _closeToolip
    )");
    EXPECT_FALSE(UIMgr::Instance()->IsOpenSubWindowList());
    Play("back\nrun 0.5");
    EXPECT_TRUE(UIMgr::Instance()->IsActiveSubWindow(SubWindowType::gamequit));
}

TEST_F(LobbyTest, TheBarStaysBeneathTheOptionsAndItsTooltipGoesWithTheScreen) {
    Play(R"(
        open inventory
        run 0.5
        tap _goldArea
        see text "It pays for"
        open option
        wait window SubWindow_Option
        see no text "It pays for"
        see no object _closeToolip
        run 0.5
        tap Notifications
        wait window subwindowPushOption
        back
        run 0.5
    )");
    EXPECT_LT(Bar()->GetObject()->GetSiblingIndex(),
              UIMgr::Instance()->GetSubWindowUI(SubWindowType::option)->GetObject()->GetSiblingIndex());
}

TEST_F(LobbyTest, OneTapTooManyOpensNothing) {
    const auto placeOf = [](const Ref<SceneObject>& button) {
        const Vector2 point = *ScreenReader::FindTouchPoint(button).position;
        return FormatText("{0:F0} {1:F0}", point.x, point.y);
    };
    Play("open mailbox\nrun 0.5");
    const std::string back = "tap " + placeOf(ScreenReader::FindObjects("Back").at(0)) + "\n";
    Play(back + back + "run 0.3\nsee no window SubWindow_Option\nrun 0.5\n" + back +
         "wait window SubWindow_Option\nback\nrun 0.5");

    Helper_MsgBox::LocalizeDefault(nullptr, "ui_common_notice", "ui_update_prepare_desc");
    Play("run 0.5");
    const std::string ok = placeOf(ScreenReader::FindTexts("OK").at(0));  // a hero stands behind it
    Play("tap " + ok + "\ndrag " + ok + " " + ok + " 0.5");  // a slow tap counts from its beginning
    EXPECT_FALSE(TheLobby()->curSelectActor);
    Play("tap " + ok + "\nrun 0.5");
    EXPECT_TRUE(TheLobby()->curSelectActor);
}

TEST_F(LobbyTest, ATappedHeroIsSelectedUntilAnotherIs) {
    const std::vector<Ref<LobbyActor>> heroes = TheLobby()->GetLobbyActorList();
    heroes[1]->zoomAction = true;
    heroes[1]->cameraObjZoom = nullptr;
    Tap(heroes[1]->GetObject(), 1);
    EXPECT_EQ(TheLobby()->curSelectActor, heroes[1]);
    EXPECT_EQ(heroes[1]->curState, LobbyActorStateType::Click);
    EXPECT_TRUE(heroes[1]->cameraObj->IsActive());  // in place of the missing zoom
    EXPECT_FALSE(heroes[0]->GetObject()->IsActive());

    heroes[1]->BeginInteractive();
    heroes[1]->MoveInteractive(-30, 200);
    EXPECT_NEAR(heroes[1]->modelTransform()->GetTransform().GetLocalAngles().y, 30, 0.01);
    EXPECT_EQ(heroes[1]->GetTransform().GetLocalScale().x, 2.5f);

    EXPECT_FALSE(TheLobby()->FocusToActor(987654));
    EXPECT_EQ(TheLobby()->FocusToActor(heroes[0]->loadedActorID()), heroes[0]);
    EXPECT_EQ(heroes[1]->curState, LobbyActorStateType::Idle);
    EXPECT_FALSE(heroes[1]->rotationAction);
    EXPECT_FALSE(heroes[1]->cameraObj->IsActive());
}

TEST_F(LobbyTest, TheShopkeeperComesIntoFocusLateAndTheRestIsBlurred) {
    const Ref<Lobby> lobby = TheLobby();
    const Ref<LobbyActor> keeper = lobby->lobbyShopActor();
    const Ref<SceneObject> hero = lobby->GetLobbyActorList()[0]->GetObject();
    lobby->_useBlurOnUnfocused = true;
    lobby->_useHideOnUnfocused = false;

    lobby->SetCurActor(keeper);
    lobby->SetLobbyCamera(keeper, Lobby::LobbyCameraType::Zoom);
    EXPECT_NEAR(keeper->_fixedModel->GetTransform().GetLocalAngles().y, keeper->_npcAngleOnFocus, 0.01);
    Play("run 0.3");
    EXPECT_FALSE(lobby->_blurCam->GetObject()->IsActive());
    Play("run 0.4");
    EXPECT_TRUE(lobby->_blurCam->GetObject()->IsActive());
    EXPECT_EQ(lobby->_lobbyCam->layerMask, 1 << keeper->GetObject()->layer);
    EXPECT_NE(hero->layer, keeper->GetObject()->layer);

    // A focus that is taken back before its time does not come.
    lobby->SetCurActor(keeper);
    lobby->SetCurActor(keeper);  // by the shop, as it opens
    lobby->SetCurActor(nullptr);
    Play("run 1");
    EXPECT_FALSE(lobby->_blurCam->GetObject()->IsActive());
    EXPECT_EQ(hero->layer, keeper->GetObject()->layer);
}

TEST_F(LobbyTest, TheTeamStandsOnItsStageAndRunsOffFromThere) {
    Play("screen 960 720");
    const auto stage = StageOf<LobbyExtendArea_CombatPrepare>(LobbyExtendAreaType::CombatPrepare);
    const float size = stage->cameraTarget->orthographicSize;
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    std::vector<Vector3> places;
    for (int round = 0; round < 2; ++round) {
        SetView(LobbyViewType::CombatPrepare);
        EXPECT_FALSE(TheLobby()->GetObject()->IsActive());
        EXPECT_EQ(Camera::GetMain(), stage->cameraTarget);
        EXPECT_NEAR(stage->cameraTarget->orthographicSize, 1.25f * size, 0.001);
        stage->LoadBattltTeamActor();
        ASSERT_TRUE(pilot.RunUntil([&] { return !stage->IsAsyncLoading(); }, 2));
        for (int32_t slot = 0; slot < 3; ++slot)
            EXPECT_EQ(
                stage->FindLobbyActor(BattleActorData::OfHero(*team.at(static_cast<size_t>(slot)), slot)),
                slot);

        const Transform& first = stage->GetLobbyActor(0)->GetTransform();
        places.push_back(first.GetPosition());
        stage->OnEnterBattle();
        Testing::RunFrame(2);  // counts as half a second
        EXPECT_NEAR(Vector3::Distance(first.GetPosition(), places.back()), 1, 0.01);

        SetView(LobbyViewType::Default);
        stage->LoadBattltTeamActor();
        EXPECT_FALSE(stage->GetLobbyActor(0)->IsLoaded());
        EXPECT_EQ(stage->cameraTarget->orthographicSize, size);
    }
    EXPECT_EQ(places[0], places[1]);
}

TEST_F(LobbyTest, EveryHerosCloakSwingsButNotWhileHeRests) {
    const auto heroes = Scenes::FindComponents<LobbyActor>();
    int32_t seen = 0;
    for (const Ref<LobbyActor>& hero : heroes) {
        const Ref<SceneObject> hem = hero->GetObject()->FindInSubtree("Hem");
        if (!hem) continue;
        ++seen;
        for (const ANIM_STATE state : {ANIM_STATE::IDLE_LOBBY_2, ANIM_STATE::IDLE_LOBBY_1}) {
            hero->PlayAnimation(state, 1, 0);
            for (int32_t frame = 0; frame < 5; ++frame) {
                hero->GetTransform().SetPosition(hero->GetTransform().GetPosition() + Vector3::right * 0.1f);
                Play("run 1 frames");
            }
            EXPECT_EQ(hem->GetTransform().GetLocalRotation() == Quaternion::identity,
                      state == ANIM_STATE::IDLE_LOBBY_1);
        }
    }
    EXPECT_GE(seen, 3);
}

TEST_F(LobbyTest, TheStageGoesOnWithoutAHeroWhoseModelNeverComes) {
    const_cast<GDS_Actor&>(*TeamMgr::Instance()->GetCurTeamActors()[1]->actorScript()).Model = "lost";
    const auto stage = StageOf<LobbyExtendArea_CombatPrepare>(LobbyExtendAreaType::CombatPrepare);
    SetView(LobbyViewType::CombatPrepare);
    stage->LoadBattltTeamActor();
    stage->OnEnterBattle();
    EXPECT_EQ(stage->GetLobbyActor(0)->curState, LobbyActorStateType::PrepareBattle);
    ASSERT_TRUE(pilot.RunUntil([&] { return !stage->IsAsyncLoading(); }, 2));
    EXPECT_TRUE(stage->GetLobbyActor(1)->TryReLoad);
    EXPECT_TRUE(stage->GetLobbyActor(2)->IsLoaded());
}

// As after a battle, when the view is still on from the map before.
TEST_F(LobbyTest, AStageFromThePoolStaysWhenItsViewIsOn) {
    SetView(LobbyViewType::CombatPrepare);
    DestroyNow(LobbyMgr::Instance()->GetExtendArea(LobbyExtendAreaType::CombatPrepare)->GetObject());
    for (int round = 0; round < 2; ++round) {
        const auto stage = ResourceMgr::Instance()->LoadCombatPrepareArea(SceneObject::Create("Battle"));
        stage->GetObject()->SetActive(true);
        Play("run 3 frames");
        EXPECT_EQ(LobbyMgr::Instance()->GetExtendArea(LobbyExtendAreaType::CombatPrepare), stage);
        EXPECT_EQ(Camera::GetMain(), stage->cameraTarget);
        stage->LoadBattltTeamActor();
        EXPECT_TRUE(pilot.RunUntil([&] { return stage->GetLobbyActor(2)->IsLoaded(); }, 2));
        ResourceMgr::Instance()->UnloadCombatPrepareArea(stage);
    }
}

TEST_F(LobbyTest, OfTwoHeroesAskedForTheLaterOneStays) {
    const auto stage = StageOf<LobbyExtendArea_ActorInfo>(LobbyExtendAreaType::ActorInfo);
    SetView(LobbyViewType::ActorInfo);
    TheLobby()->ClearActorSlot();
    ObjectPoolMgr::Instance()->ClearUnusedInstance();
    const std::vector<Shared<ActorData>> team = TeamMgr::Instance()->GetCurTeamActors();
    stage->LoadActor(team[0]->actorScript(), 1);
    stage->LoadActor(team[1]->actorScript(), 1);
    EXPECT_EQ(stage->ASyncCounter, 2);
    Play("run 1");
    EXPECT_FALSE(stage->IsASyncLoading());
    EXPECT_TRUE(stage->lobbyActor->IsLoaded());
    EXPECT_EQ(stage->lobbyActor->modelTarget->name, team[1]->actorScript()->Model + "(Clone)");

    for (const auto& [view, type] : {std::pair{LobbyViewType::BuyActor, LobbyExtendAreaType::BuyActor},
                                     {LobbyViewType::Dictionary, LobbyExtendAreaType::Dictionary}}) {
        SetView(view);
        EXPECT_TRUE(LobbyMgr::Instance()->GetExtendArea(type)->envInstance());
    }
    EXPECT_FALSE(stage->lobbyActor->IsLoaded());
}

TEST_F(LobbyTest, TheLobbyShowsATeamThatChangedBehindAWindow) {
    const Shared<TeamMgr> teams = TeamMgr::Instance();
    const std::vector<Shared<ActorData>> team = teams->GetCurTeamActors();
    SetView(LobbyViewType::Default_Window);
    teams->SetSlotIndex(teams->GetCurTeamIndex(), 0, team[1]->actorSerialID(), 0);
    teams->SetSlotIndex(teams->GetCurTeamIndex(), 1, team[0]->actorSerialID(), 0);
    UIMgr::Instance()->CloseAllLobbyWindow();
    EXPECT_EQ(TheLobby()->GetLobbyActorList()[0]->actorSerial, team[1]->actorSerialID());
}

TEST_F(LobbyTest, TheHeroesModelsOutliveOneSceneChange) {
    const Ref<SceneObject> model = TheLobby()->GetLobbyActorList()[0]->modelTarget;
    const std::string file = TheLobby()->GetLobbyActorList()[0]->actorScript->Model;
    LoadScene::GotoLobby();
    Play("wait object LoadPage_Lobby(Clone)");
    EnterAgain();
    EXPECT_TRUE(model);
    EXPECT_TRUE(TheLobby()->GetLobbyActorList()[0]->IsLoaded());
    EXPECT_FALSE(ObjectPoolMgr::Instance()
                     ->GetLoadedPoolObjectData(PoolObjType::ActorModel, file)
                     ->isDontDestroyPool());
    EXPECT_EQ(BarParts(), "_playerInfo_staminaArea");
}

TEST_F(LobbyTest, TheBarShowsWhatMattersOnEachScreen) {
    const struct {
        WindowType window;
        GDE_MapType battle;
        const char* title;
        const char* parts;
    } cases[] = {
        {WindowType::adventure, GDE_MapType::AdventureHard, "ui_bartitle_chapter",
         "_backBtn_helpBtn_staminaArea_corruptionArea"},
        {WindowType::combatPrepare, GDE_MapType::DailyGold, "ui_battleready",
         "_backBtn_helpBtn_dailyDungeonArea"},
        {WindowType::combatPrepare, GDE_MapType::Tower, "ui_content_tower", "_backBtn_helpBtn_towerArea"},
        {WindowType::winReward, GDE_MapType::Adventure, "ui_content_tower", "_staminaArea"},
        {WindowType::smithyWindow, GDE_MapType::Adventure, "ui_smithy", "_backBtn_helpBtn_craft"},
        {WindowType::guild, GDE_MapType::Adventure, "ui_smithy", "_playerInfo_staminaArea"},
        {WindowType::inventory, GDE_MapType::Tower, "ui_inventory", "_backBtn_staminaArea_corruptionArea"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(EnumText(each.window));
        BattleDataMgr::Instance()->SetBattleHandle(each.battle);
        UIMgr::eventOpenWindow.Raise(each.window);
        EXPECT_EQ(Bar()->_title->key, each.title);
        EXPECT_EQ(BarParts(), each.parts);
    }
    UIMgr::eventCloseWindow.Raise(WindowType::combatPrepare);
    EXPECT_EQ(BarParts(), "_backBtn_staminaArea_corruptionArea");
    UIMgr::eventClosedLastWindow.Raise();
    EXPECT_EQ(BarParts(), "_playerInfo_staminaArea");

    Bar()->SetMenuTitle("ui_bar_fatigue_desc");
    EXPECT_EQ(Bar()->_helpBtn->GetRect().GetAnchoredPosition().x, TopMenuBar::MaxOffset);

    ResourceMgr::Instance()->UnloadMunuUI(Bar());
    UIMgr::Instance()->LoadTopMenu();
    Play("see text Brynhild");
}

TEST_F(LobbyTest, TheNoticeLineTellsEachKindOnce) {
    const Shared<NoticeMgr> notices = NoticeMgr::Instance();
    notices->_items.clear();
    notices->AddNotice(NoticeType::CompleteCraft, 1, 0);
    notices->AddNotice(NoticeType::CompleteCraft, 2, 0);
    notices->AddNotice(NoticeType::ExploreComplete, 1, 0);
    for (const NoticeType type : {NoticeType::CompleteCraft, NoticeType::ExploreComplete}) {
        Play("run 4");
        EXPECT_EQ(Bar()->_mainLineNotice->key, notices->getNoticeLocalizeKey(type) + "_desc");
        Play("run 4\nsee object _mainLineObj");
    }
    Play("run 1.5\nsee no object _mainLineObj");
}

TEST_F(LobbyTest, CountersFollowTheAccountAndAskForWhatIsDue) {
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 1234567);
    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gem, 4321);
    Play("see text 1,234,567\nsee text 4,321");

    const Shared<AccountMgr> account = AccountMgr::Instance();
    const auto widget = Bar()->_staminaArea->GetComponent<LobbyUI_Stamina>();
    const int32_t now = ServerTime::Instance()->GetCurrTime();
    account->SetMaxStamina(100);
    for (const auto& [value, text, face] : {std::tuple{100, "100%", widget->badSprite},
                                            {99, "99.00%", widget->normalSprite},
                                            {0, "0.00%", widget->goodSprite}}) {
        account->SetStamina(now, value);
        EXPECT_EQ(widget->valueText->GetText(), text);
        EXPECT_EQ(widget->staminaImage->GetSprite(), face);
        EXPECT_EQ(widget->timerText->GetObject()->IsActive(), value > 0);
    }
    account->SetStamina(now - 100000, 50);  // the server knows better
    EXPECT_TRUE(pilot.RunUntil([&] { return account->stamina() != 50; }, 5));

    const Ref<SceneObject> experience = Bar()->GetObject()->FindChild("_playerInfo/teamExpBar/curBarImage");
    account->SetAccountExp((account->accountMinExp + account->accountMaxExp) / 2);
    EXPECT_NEAR(experience->GetComponent<Image>()->GetFill(), 0.5f, 0.01f);

    account->SetCorruption(account->MaxCorruiption);
    Bar()->MaptypeUI(GDE_MapType::AdventureHard);
    Play("see object _corruptionArea/Timer/timerText");
    account->SetCorruption(0);
    Play("see no object _corruptionArea/Timer/timerText");

    account->SetDailyTicket(GameDB::DailyTicketMax);
    Bar()->MaptypeUI(GDE_MapType::Daily);
    Play("see no object _dailyDungeonArea/Timer");
    account->SetDailyTicket(1);
    Play("see object _dailyDungeonArea/Timer");
}

TEST_F(LobbyTest, TheGuidePanelComesBackWithTheNextMission) {
    const Ref<MissionMgr> missions = MissionMgr::Instance();
    MissionMgr::onChangeCurGuideMission.Raise(nullptr);
    Play("see no object Guide/_body");
    MissionMgr::onChangeCurGuideMission.Raise(missions->GetGuideMissionData(2));
    Play("see text \"Guide 2\"");
}

// A window that is reserved for the start hides the interface before that has told the lobby of the arrival.
TEST_F(LobbyTest, TheArrivalIsToldEvenAfterAWindowCameFirst) {
    const Ref<LobbyUI> old = LobbyMgr::Instance()->curLobbyUI;
    LoadScene::GotoLobby();
    ASSERT_TRUE(pilot.RunUntil([&] { return !old && LobbyMgr::Instance()->curLobbyUI; }, 10));
    LobbyMgr::Instance()->_needInappRestore = true;
    SetView(LobbyViewType::Default_Window);
    EnterAgain();
    EXPECT_TRUE(LobbyMgr::Instance()->_needInappRestore);
    UIMgr::Instance()->CloseAllLobbyWindow();
    Play("run 1\nsee no object goBlindImage\nsee text Brynhild");
    EXPECT_FALSE(LobbyMgr::Instance()->_needInappRestore);
}

TEST(HeroWidgets, EachHeroTicksOneMarkOfItsClass) {
    const TestWorld world;
    const auto group = SceneObject::Create("group")->AddComponent<ActorAttributeGroup>();
    for (const GDE_ActorClass wanted :
         {GDE_ActorClass::Melee, GDE_ActorClass::Magic, GDE_ActorClass::Melee}) {
        const auto mark = SceneObject::Create("mark")->AddComponent<ActorAttributeUI>();
        mark->ImageCheck = SceneObject::CreateRectangle("check")->AddComponent<Image>();
        mark->SetAttribute(wanted);
        group->ActorAttributeClass.push_back(mark);
    }
    for (const char* expected : {"x--", "x-x", "x-x"}) {
        group->SetCheckAttribute(GDE_ActorClass::Melee);
        std::string ticks;
        for (const auto& mark : group->ActorAttributeClass) ticks += mark->GetCheckStage() ? 'x' : '-';
        EXPECT_EQ(ticks, expected);
    }
}

}  // namespace
