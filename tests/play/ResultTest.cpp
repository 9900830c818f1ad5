#include "BattleRun.h"
#include "RuneTries.h"
#include "battle/actor/ActorStatus.h"
#include "battle/flow/AutoRepeatBattleMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/hud/ActorSkillSlot.h"
#include "battle/hud/ActorSkillSlotScroll.h"
#include "battle/hud/BattlePauseButton.h"
#include "battle/hud/BattleStageActorSlot.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossBreakBar.h"
#include "battle/hud/results/RewardWindow.h"
#include "battle/hud/results/subwindowStatistics.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/tables/AccountTables.h"
#include "data/tables/BattleTables.h"
#include "engine/Time.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "meta/rewards/AutoPopupMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/account/Helper_Account.h"
#include "presentation/sound/SoundMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "screens/items/smithy/SmithyWindow.h"
#include "ui/windows/UIMgr.h"

namespace {

struct ResultTest : BattleRun {
    ResultTest() { showsResults = true; }

    static Ref<SceneObject> Shown(const std::string& path) { return ScreenReader::FindObjects(path).at(0); }
    static std::string TextOf(const std::string& path) {
        return Shown(path)->GetComponent<Text>()->GetText();
    }
    static bool IsShown(const std::string& path) { return !ScreenReader::FindObjects(path).empty(); }

    void WinSectors() {
        Until([] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return IsShown("Reward");
        });
    }
    void WinQuickly() {
        WinSectors();
        ClosePopups();
    }
    void ClosePopups() {
        Play("run 2\nwait no window SubWindow_MissionAlarm");
        while (UIMgr::Instance()->IsActiveSubWindow()) {
            SpendRuneTries(pilot);
            Play("run 3\nback\nrun 0.5");
        }
    }
    void Fall() {
        Kill(ActorType::Player);
        Play("wait window CombatLoseWindow\nrun 2 frames");
    }
    void UntilInLobby() {
        Until([] { return !stage() && LobbyMgr::IsInLobby() && !LoadTaskMgr::Instance()->IsLoading; }, 30);
    }
    void UntilNextBattlePlays(size_t starts) {
        Until([&] { return Requests<CS_MapPlayStart>().size() == starts && stage() && stage()->IsPlaying(); },
              30);
        Play("see no window RewardWindow\nwait window BattleStageActorSlot");
    }

    // Half a second into a fight the interface is in view and tells the truth about it.
    void ExpectTrueInterface(size_t standing) {
        Play("run 0.5\nsee no text Paused");
        Play("see text \"" + BattleUI::GetRegionName() + "\"");
        const BattleUI& ui = *stage()->CurBattleUI;
        EXPECT_EQ(ui.actorSlotRect->GetAnchoredPosition(), Vector2());
        EXPECT_EQ(TextOf("battleFieldStepText"),
                  BattleUI::GetFieldStepText(handle().curSectorIndex, stage()->GetMaxSector()));
        const auto& slots = ui.battleStageActorGroup->ActorSlotList;
        EXPECT_EQ(slots[0]->CurActor(), stage()->GetMainActor());
        std::set<uint64_t> heroes;
        for (const Ref<BattleStageActorSlot>& slot : slots) {
            const Ref<Actor> hero = slot->CurActor();
            EXPECT_TRUE(slot->GetObject()->IsActive());
            EXPECT_EQ(slot->actorImage->GetColor(), hero ? Color::white : Color::gray);
            EXPECT_NEAR(slot->hpBarImage->GetFill(), hero ? hero->actorStatus().GetCurHPRatio() : 0, 1e-4f);
            if (!hero) continue;
            heroes.insert(hero->actorServerSerial);
            EXPECT_EQ(slot->actorskillSlotGroup->cskillslot->CurActor(), hero);
        }
        EXPECT_EQ(heroes.size(), standing);
        const Ref<Actor> boss = stage()->IsBossFighting() ? stage()->bossActor : nullptr;
        EXPECT_EQ(ui.bossBreak->CurActor(), boss);
        EXPECT_EQ(ui.bossBreak->GetObject()->IsActive(), boss != nullptr);
    }
};

}  // namespace

TEST_F(ResultTest, AVictoryLeadsFromSectorToSectorAndToItsRewards) {
    Enter();
    const SC_AccountLogin before = account();
    Begin(1);
    // Of a fifth of their health, the heroes regain what they lack.
    const BattleStage::Actors heroes = stage()->GetActorList(ActorType::Player);
    Until([&] {
        for (const Ref<Actor>& hero : heroes)
            hero->actorStatus().SetCurHP(hero->actorStatus().GetMaxHP() - 95 * hero->slotIndex, false,
                                         nullptr);
        return stage()->IsEndedSector();
    });
    Play(R"(
        wait text "move on in 3 seconds"
        tap Skip
        run 0.3  # too early
        see text 95
        see text 190
        see no text 444
    )");
    EXPECT_EQ(TextOf("clearObj/Sums/Gold/Amount"), std::to_string(stage()->sectorResult.rewardGold));
    Look("sector");
    Play(R"(
        wait text "move on in 2 seconds"
        tap Skip
        run 2 frames
        see no window subWindowSectorResult
    )");
    UntilSectorPlays(1);
    EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList());

    Until([] { return IsShown("clearObj"); });
    Play("see no object clearNextSectorObj\nwait window RewardWindow\nrun 0.2");
    EXPECT_FALSE(Shown("btnNext")->GetComponent<Button>()->IsInteractive());
    ClosePopups();
    Play("see text Victory\nsee no object grownUpSkillNotice");
    EXPECT_EQ(TextOf("Sums/Gold/Amount"), Helper_Account::ConvertGoodsNumber(account().gold - before.gold));
    EXPECT_EQ(TextOf("GetExpText"), FormatText("+ {0} ", account().exp - before.exp));
    EXPECT_EQ(TextOf("bonusText"), "+20%");
    EXPECT_EQ(ScreenReader::FindObjects("animObj").size(), 2u);
    Look("victory");

    // What covers the window takes the back key first.
    Play(R"(
        tap Stars
        wait text "for losing no hero"
        run 0.5
        back
        wait no text "for losing no hero"
        tap _trophy_object
        wait object _infomationObj
        back
        wait no object _infomationObj
    )");

    int32_t dealt = 0;
    BattleData_Score::Scores scores;
    BattleDataMgr::Instance()->score->FindPlayerTotalScore(dealt, scores);
    Play("tap ScoresTab\nrun 1\nsee no object Sums");
    EXPECT_EQ(TextOf("Hero2/Dealt/Share"),
              FormatText("{0:N0} %", 100.0 * scores[1]->totalAttackDamage / dealt));
    Look("scores");
    Play("tap Hero2\nwait window subwindowStatistics");
    EXPECT_EQ(TextOf("TotalText"), FormatNumber(scores[1]->totalContribution(), "#,##0"));
    Look("statistics");
    Play(R"(
        back
        tap BothSides
        wait window SubWindow_CombatResult
        run 1
        see object Foe13
        see no object Foe14
    )");
    EXPECT_EQ(TextOf("enemySlotGroup/battleResultUI/resultText"), "Defeat");
    Look("sides");
    Play(R"(
        tap CombatResult/Panel/Close
        tap RewardsTab
        wait object Sums
        back
    )");
    UntilInLobby();
    EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList(WindowType::winReward));
}

TEST_F(ResultTest, TheBonusForStarsIsPaidAsShownWhereGoldIsWon) {
    Enter();
    OpenAllMaps();
    for (const Shared<ServerDefMap>& map : *account().maplist) map->clearLevel = 3;
    ComeBack();
    const std::pair<int32_t, int32_t> cases[] = {{1, 80 + 160}, {1501, 260 + 520}, {311, 320}, {321, 0},
                                                 {331, 2000},   {-3, 380}};  // the last is a floor
    for (const auto& [place, gold] : cases) {
        SCOPED_TRACE(place);
        const int32_t before = account().gold;
        place > 0 ? Begin(place) : BeginFloor(-place);
        WinQuickly();
        EXPECT_EQ(account().gold - before, gold * 120 / 100);
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
        EXPECT_EQ(TextOf("Sums/Gold/Amount"), Helper_Account::ConvertGoodsNumber(account().gold - before));
        EXPECT_EQ(IsShown("Bonus"), gold > 0);
        Look("bonus-" + std::to_string(place));
    }
}

TEST_F(ResultTest, ExperienceAmongTheRewardsIsPartOfTheGainAlsoAfterAnotherWindow) {
    Enter();
    std::erase_if(*account().maplist, [](const auto& map) { return map->mapID == 1; });
    auto& map = const_cast<GDS_BattleMap&>(*tables.FindBattleMap(1));
    map.FirstRewardType = GDE_RewardType::TeamExp;
    map.FirstRewardCount = 1;
    const int32_t exp = account().exp = AccountMgr::Instance()->accountMaxExp;
    ComeBack();
    Begin(1);
    WinSectors();
    Play("wait window SubWindow_TeamLevelUP");
    ClosePopups();
    const std::string gain = FormatText("+ {0} ", account().exp - exp);
    EXPECT_EQ(TextOf("GetExpText"), gain);
    Play("tap ScoresTab");
    EXPECT_EQ(TextOf("cleartimeText"), FormatText("0:{0:00}", stage()->totalPlayTime()));

    Play("open Explore");
    AccountMgr::Instance()->SetAccountExp(account().exp);
    Play("back\nwait window RewardWindow\nrun 0.2");
    EXPECT_EQ(TextOf("GetExpText"), gain);
    EXPECT_TRUE(Shown("RewardsTab")->GetComponent<Toggle>()->IsOn());
}

TEST_F(ResultTest, ADefeatIsContinuedForGemsAndThenGivenUp) {
    Enter();
    const int32_t gems = account().diamond;
    Begin(1);
    Fall();
    Play("see no object _btnOk\nback\nrun 0.6\nsee window CombatLoseWindow");  // he reads before he pays
    Look("continue");

    const auto currencies = CurrencyMgr::Instance();
    currencies->Increase(GDE_PriceType::Gem, 29 - gems);
    currencies->Increase(GDE_PriceType::Gold, 1000);
    Play("see object _btnShop\nsee no object _btnOk");
    currencies->Increase(GDE_PriceType::Gem, 1);
    Play(R"(
        see no object _btnShop
        tap _btnOk
        wait no window CombatLoseWindow
        wait window BattleStageActorSlot
        run 3
    )");
    EXPECT_TRUE(stage()->IsPlaying());
    EXPECT_EQ(account().diamond, gems - 30);

    Fall();
    Play("see text 60");
    EXPECT_TRUE(Requests<CS_MapPlayFinish>().empty());
    Play(R"(
        tap GiveUp
        wait text "hold the field"
        see no window CombatLoseWindow
        run 0.5
    )");
    EXPECT_EQ(Requests<CS_MapPlayFinish>().at(0).playResult, QWPlayResult::Lose);
    Look("failed");
    Play("wait window RewardWindow");
    ClosePopups();
    Play("see text Defeat\nsee no object btnNext\nsee no object Bonus");
    Look("defeat");

    Play(R"(
        tap grownUpSkillNotice
        wait object grownUpSkillTooltip
        back
        wait no object tooltipParent
        tap craftNotice
        see no object grownUpSkillTooltip
    )");
    Look("suggestion");
    Play("tap craftTooltip/Go\nsee no object tooltipParent");
    EXPECT_EQ(*SmithyWindow::_reservedTab, GDE_Smithy_Menu::EquipCraft);
    Play("wait window SmithyWindow 60\nwait object SmithyCraftStatusSlot_1");
}

TEST_F(ResultTest, ABattleThatRanOutOfTimeIsGivenUpAsSuchAndLeadsBackToTheMap) {
    Enter();
    const_cast<GDS_BattleSector&>(*GameDB::Instance()->FindBattleSector(11)).TimeLimit = 4;
    Begin(1);
    Play(R"(
        wait window CombatLoseWindow
        tap GiveUp
        wait text "Time is up"
        wait window RewardWindow
    )");
    EXPECT_EQ(Requests<CS_MapPlayFinish>().at(0).playResult, QWPlayResult::Timeout);
    ClosePopups();
    EXPECT_EQ(TextOf("limitHourText"), "00:04");
    Play("see text Defeat\nsee no object grownUpSkillNotice\ntap btnMap");
    EXPECT_EQ(UIMgr::Instance()->lobbyOpenWindowType, WindowType::adventure);
    EXPECT_TRUE(LoadTaskMgr::Instance()->IsLoading);
    Play("wait window AdventureWindow\nrun 2");
    EXPECT_EQ(SoundMgr::Instance()->CurBGMPath(), "BGM_Lobby");
}

TEST_F(ResultTest, TheSameMapAndTheNextOneAreEnteredFromTheResult) {
    Enter();
    account().exp = AccountMgr::Instance()->accountMaxExp;
    ComeBack();
    const int32_t level = account().level;
    Begin(1);
    WinSectors();
    Play("wait window SubWindow_TeamLevelUP\nrun 1");
    EXPECT_FALSE(Shown("btnReplay")->GetComponent<Button>()->IsInteractive());
    ClosePopups();
    EXPECT_EQ(TextOf("teamLevelText"), FormatText("Level {0}", level + 1));
    Play("tap btnReplay\nwait window CombatPrepareWindow\nrun 2");
    Look("again");
    Play("tap enterBattleButton");
    UntilNextBattlePlays(2);
    EXPECT_EQ(handle().curMapID(), 1);

    WinQuickly();
    Play(R"(
        tap btnNext
        wait window CombatPrepareWindow
        run 2
        tap enterBattleButton
    )");
    UntilNextBattlePlays(3);
    EXPECT_EQ(stage()->map()->ID, 2);
    Look("next");

    // The chapter's last map ends with its story, and no button leads beyond it.
    WinQuickly();
    Play(R"(
        tap btnNext
        wait window CombatPrepareWindow
        run 2
        tap enterBattleButton
    )");
    UntilNextBattlePlays(4);
    WinQuickly();
    Look("chapter");
    EXPECT_FALSE(Shown("btnNext")->GetComponent<Button>()->IsActiveAndEnabled());
}

TEST_F(ResultTest, ThePreparationAfterAVictoryIsLeftByItsButtons) {
    Enter();
    for (const auto& [button, arrival] : {std::pair{"Home", "Ways"}, {"_backBtn/Back", "_backBtn"}}) {
        Begin(1);
        WinQuickly();
        Play(FormatText(R"(
            tap btnNext
            wait window CombatPrepareWindow
            run 2
            tap {0}
        )",
                        button));
        UntilInLobby();
        Play(FormatText("wait object {0}\nsee no window CombatPrepareWindow", arrival));
    }
    EXPECT_TRUE(UIMgr::Instance()->IsActiveWindow(WindowType::adventure));
}

TEST_F(ResultTest, TheHeroesOfThePreparationAfterAVictoryLeadBackToIt) {
    Enter();
    Begin(1);
    WinQuickly();
    Play(R"(
        tap btnNext
        wait window CombatPrepareWindow
        run 2
        tap actorListUI/Heroes
        wait window HeroInfoWindow
        run 1
        back
        wait window CombatPrepareWindow
        see text "Wolf Trail"
    )");
}

TEST_F(ResultTest, TheInterfaceFollowsThroughLaterSectorsAContinueAndANewTry) {
    Enter();
    Begin(3);
    stage()->GetMainActor()->actorStatus().SetCurHP(0, true, nullptr);
    Until([] {
        if (stage()->IsPlaying() && handle().curSectorIndex == 0) Kill(ActorType::Enemy);
        return stage()->IsPlaying() && handle().curSectorIndex == 1;
    });
    ExpectTrueInterface(2);
    Play("tap Third/Card/Portrait/actorImage\ntap Second/Card/Portrait/actorImage");
    ExpectTrueInterface(2);

    Until([] {
        if (stage()->IsPlaying() && !stage()->bossActor) Kill(ActorType::Enemy);
        return stage()->IsPlaying() && stage()->CurBattleUI->bossBreak->CurActor();
    });
    ExpectTrueInterface(2);
    ActorStatus& boss = stage()->bossActor->actorStatus();
    boss.SetCurHP(boss.GetMaxHP() * 3 / 5, true, nullptr);
    const std::string gauges = TextOf("bossHpMultipleText");
    Fall();
    Play("see no object Auto\ntap _btnOk\nwait no window CombatLoseWindow");
    ExpectTrueInterface(3);
    EXPECT_EQ(TextOf("bossHpMultipleText"), gauges);
    Look("continued");

    const Ref<BattleStage> loaded = stage();
    Play(R"(
        tap Pause
        tap Paused/Surrender
        tap OK
        wait window RewardWindow
    )");
    ClosePopups();
    Play(R"(
        see no object Auto
        tap btnReplay
        wait window CombatPrepareWindow
        run 2
        tap enterBattleButton
    )");
    UntilNextBattlePlays(2);
    EXPECT_EQ(stage(), loaded);
    ExpectTrueInterface(3);
    Play(R"(
        see text 00:00
        tap Pause
        see text Paused
        tap Resume
    )");
    Look("restarted");
}

TEST_F(ResultTest, TheNextFloorIsPlayedWithItsOwnName) {
    Enter();
    OpenAllMaps();
    BeginFloor(3);
    WinQuickly();
    Play(R"(
        tap btnNext
        wait window CombatPrepareWindow
        run 2
        tap enterBattleButton
    )");
    Until([] { return stage() && stage()->IsPlaying(); }, 30);
    ExpectTrueInterface(3);
    Play("see text \"Floor 4\"");
    Until([] {
        if (stage()->IsPlaying() && handle().curSectorIndex == 0) Kill(ActorType::Enemy);
        return stage()->IsPlaying() && handle().curSectorIndex == 1;
    });
    ExpectTrueInterface(3);
}

// The result counts down in the game's time, and covers whatever would start the clock again.
TEST_F(ResultTest, APauseInTheMomentOfVictoryDoesNotHoldTheResult) {
    Enter();
    for (const bool byOptions : {false, true}) {
        Begin(1);
        for (const int32_t sector : {0, 1}) {
            SCOPED_TRACE(FormatText("sector {0}, {1}", sector, byOptions ? "options" : "button"));
            Until([] {
                if (stage()->IsPlaying()) Kill(ActorType::Enemy);
                return stage()->IsEndedSector();
            });
            if (byOptions)
                UIMgr::Instance()->OpenSubWindow(SubWindowType::option);
            else
                stage()->CurBattleUI->GetObject()->GetComponentInChildren<BattlePauseButton>(true)->SetPause(
                    true);
            Until([] { return stage()->IsPlaying() || IsShown("Reward"); }, 10);
            Play("see no window SubWindow_Option");
            EXPECT_EQ(Time::GetScale(), 1);
            if (sector == 0) ExpectTrueInterface(3);
        }
    }
}

TEST_F(ResultTest, ARepeatStartsByItselfAndKeepsTheBackKeyFromLeaving) {
    Enter();
    Begin(1);
    AutoRepeatBattleMgr::Instance()->SetUseAutoRepeat(true);
    handle().TrySurrenderBattle();
    Play(R"(
        wait window RewardWindow
        run 1.5
        back
        run 1
        see window RewardWindow
    )");
    EXPECT_EQ(Requests<CS_MapPlayStart>().size(), 1u);
    UntilNextBattlePlays(2);
    Play("see no window TopMenuBar");
}

TEST_F(ResultTest, EachKindOfMapHasItsOwnWaysOn) {
    Enter();
    OpenAllMaps();

    const int32_t gold = account().gold;
    Begin(331);
    WinQuickly();
    EXPECT_EQ(TextOf("Sums/Gold/Amount"), Helper_Account::ConvertGoodsNumber(account().gold - gold));
    Play("see no object btnNext\nsee text \"Daily dungeons\"\ntap btnLobby");
    UntilInLobby();

    Begin(1501);
    WinQuickly();
    EXPECT_TRUE(Shown("btnNext")->GetComponent<Button>()->IsInteractive());
    Look("treasure");
    Play("tap btnLobby");
    UntilInLobby();

    BeginFloor(1);
    WinQuickly();
    Play("see text \"Floor 1\"\nsee text \"Next floor\"\nsee no object timerType1");
    Look("tower");
    Play("tap btnLobby");
    UntilInLobby();

    BeginFloor(1);
    handle().TrySurrenderBattle();
    Play(R"(
        wait window RewardWindow
        run 1
        see object loseBtnGroup
        see no object btnMap
    )");
}

TEST_F(ResultTest, ANewLevelIsAnnouncedAlsoToWhoLeavesAtOnce) {
    Enter();
    for (const WindowType way : {WindowType::none, WindowType::adventure}) {
        account().exp = tables.FindAccountExpScript(account().level + 1)->ReqExp - 1;
        ComeBack();
        Begin(1);
        WinSectors();
        handle().TryGotoLobby(way, SubWindowType::none);
        UntilInLobby();
        Play("wait window SubWindow_TeamLevelUP");
    }
}

TEST_F(ResultTest, WhatIsClaimedInAWindowAboveItIsAnnouncedThereAndOnce) {
    Enter();
    Begin(1);
    WinQuickly();
    Play("open mailbox\nrun 0.5");
    ClaimLevelAnd({GDE_RewardType::Gold, 0, 1});
    EXPECT_FALSE(AutoPopupMgr::Instance()->HasAutoPopupList(false));
}

TEST_F(ResultTest, OnlyAPieceThatGainedALevelIsMentioned) {
    Enter();
    Begin(1);
    const Shared<EquipItem> weapon = EquipItemMgr::Instance()->GetEquipItem(
        ActorDataMgr::Instance()->FindActor(1), GDE_ItemSlotType::Weapon);
    const int32_t most = weapon->ItemMaxExp(), step = most * GameDB::ItemExpertisePercent1 / 100 + 1;
    const struct {
        int32_t exp, gain;
        bool isMentioned;
    } cases[] = {{step, 2, true}, {step, step, true}, {step + 1, 1, false}, {most, most - 1, false}};
    for (const auto& [exp, gain, isMentioned] : cases) {
        weapon->_info->exp = exp;
        stage()->sectorResult = {};
        Add(stage()->sectorResult.resultItemList) = {
            .itemidx = weapon->_serialID, .exp = exp, .addexp = gain};
        EXPECT_EQ(RewardWindow::IsLevelUp(), isMentioned) << exp << " after a gain of " << gain;
    }
}

TEST_F(ResultTest, AContributionIsStackedFromItsParts) {
    Enter();
    const std::pair<BattleStatistics, std::array<float, 3>> cases[] = {{{50, 30, 20}, {0.5f, 0.8f, 1}},
                                                                       {{}, {}}};
    for (const auto& [statistics, fills] : cases) {
        *subwindowStatistics::BattleStatisticsInfo = statistics;
        Play("open stat");
        for (size_t i = 0; const char* part : {"Stack/Damage", "Stack/Stuck", "Stack/Heal"})
            EXPECT_FLOAT_EQ(Shown(part)->GetComponent<Image>()->GetFill(), fills[i++]) << part;
        Play("back\nwait no window subwindowStatistics");
    }
}

// The hero's window stands on the lobby's figures, so it cannot open over the battle.
TEST_F(ResultTest, TheMenusHeroesLeadFromAResultToTheLobby) {
    Enter();
    Begin(1);
    Fall();
    Play("tap GiveUp\nwait window RewardWindow");
    ClosePopups();
    Play("tap GlobalMenu\ntap Entries/Heroes");
    UntilInLobby();
    Play("tap Btn_Tab_Equip\nwait object UIInvenEquipItem_0");
}
