#include "BattleRun.h"

#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/flow/BattleData_Reward.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/BattleMsgMgr.h"
#include "battle/states/ActorFSM_Idle.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/loading/LoadTaskMgr.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/BattleTables.h"
#include "data/tables/SkillTables.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "engine/math/Curve.h"
#include "game/Holdings.h"
#include "lobby/select/AdventureDataMgr.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/account/PlayerData.h"
#include "net/packets/ShopPackets.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/TeamMgr.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItemMgr.h"
#include "support/Asked.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum BattleFinishType;

struct BattleTest : BattleRun {
    // Of a client that has only heard replies, and of the server.
    void ExpectSameHoldings() {
        const Shared<AccountMgr> client = AccountMgr::Instance();
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), account().gold);
        EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem), account().diamond);
        EXPECT_EQ(client->accountExp(), account().exp);
        EXPECT_EQ(client->accountLevel, account().level);
        EXPECT_EQ(client->stamina(), account().fatigue);
        EXPECT_EQ(client->corruption(), account().corruption);
        EXPECT_EQ(client->dailyTicket(), account().dailydungeonticket);
        for (const Shared<ServerDefItem>& item : *account().itemlist)
            EXPECT_EQ(EquipItemMgr::Instance()->GetEquipItem(item->itemidx)->_info->exp, item->exp);
        for (const Shared<ServerDefItemMaterial>& stack : *account().materiallist)
            EXPECT_EQ(MaterialItemMgr::Instance()->GetMaterialItem(stack->itemidx)->_count, stack->count);
    }

    static void SetTimeLimit(int32_t sectorID, int32_t seconds) {
        const_cast<GDS_BattleSector&>(*GameDB::Instance()->FindBattleSector(sectorID)).TimeLimit = seconds;
    }
    static Ref<Actor> Hero(uint64_t serial) { return stage()->FindPlayerBySerialID(serial); }
    static int32_t HealthOf(const Ref<Actor>& unit) { return unit->actorStatus().GetCurHP(); }
    void UntilDefeated() {
        Until([] { return stage()->IsEndedSector(); });
        Play("run 3");
    }
    int32_t TowerTickets() { return Find(account().materiallist, &ServerDefItemMaterial::itemid, 11)->count; }

    // On both sides, so that any battle can be paid for.
    void Refill() {
        const Shared<AccountMgr> client = AccountMgr::Instance();
        client->UpdateStamina(account().fatigue = 0);
        client->SetCorruption(account().corruption = 0);
        client->SetDailyTicket(account().dailydungeonticket = 1);
        client->SetMaxInventorySlot(30000);
        Find(account().materiallist, &ServerDefItemMaterial::itemid, 11)->count = 2;
    }
    void BeginAt(int32_t place) {  // a map, or below 0 a floor
        Refill();
        place > 0 ? Begin(place) : BeginFloor(-place);
    }
    BattleFinishType UntilResultIsShown() {
        const BattleFinishType result = UntilMapIsOver();
        Until([] { return UIMgr::Instance()->IsActiveWindow(WindowType::winReward); }, 30);
        Play("run 2\nwait no window SubWindow_MissionAlarm");
        for (int32_t popups = 0; popups < 9 && UIMgr::Instance()->IsActiveSubWindow(); ++popups)
            Play("run 3\nback\nrun 0.5");
        return result;
    }

    // Step by step, as far as the score tells it.
    static std::string Outcome() {
        int32_t total = 0;
        BattleData_Score::Scores scores;
        BattleDataMgr::Instance()->score->FindPlayerTotalScore(total, scores);
        std::string outcome = std::to_string(stage()->GetPlayTime());
        for (const Shared<BattleActorScore>& score : scores)
            outcome += " " + std::to_string(score->totalAttackDamage) + "/" +
                       std::to_string(score->totalStruckDamage);
        return outcome;
    }
};

struct Lines : SharedSelf<Lines> {
    void Hear(std::string key, std::string) { heard += key + " "; }
    std::string heard;
};

}  // namespace

TEST_F(BattleTest, AnAdventureIsWonSectorBySectorAndPaysAtItsEnd) {
    Enter();
    const SC_AccountLogin before = account();
    const Shared<Lines> lines = MakeShared<Lines>();
    BattleMsgMgr::eventBattleMsg.Add(Bind<&Lines::Hear>(lines.Get()));
    Begin(1);
    EXPECT_EQ(stage()->GetMainActor(), Hero(1));
    EXPECT_EQ(stage()->GetNumAllMonsters(), 13);
    Play("run 0.1");
    Kill(ActorType::Enemy);  // the line for the first hit comes though nobody is left wounded

    // Whoever is hurt rests; whoever has fallen stays so.
    Until([] { return stage()->GetWaveIndex() == 2 && stage()->GetValidActorCount(ActorType::Enemy) == 1; });
    Hero(2)->actorStatus().SetCurHP(0, true, nullptr);
    Hero(3)->actorStatus().SetCurHP(1, true, nullptr);
    const int32_t maximum = Hero(3)->actorStatus().GetMaxHP();
    Kill(ActorType::Enemy);
    Until([] { return stage()->IsEndedSector(); });
    Hero(3)->actorSkill().SetSkillEnergy(77);
    UntilSectorPlays(1);
    EXPECT_NEAR(Hero(3)->actorSkill().GetCurSkillEnergy(), 77, 3);
    EXPECT_FALSE(Hero(2));
    EXPECT_EQ(HealthOf(Hero(3)), 1 + maximum / 5);
    EXPECT_EQ(account().gold, before.gold);
    EXPECT_EQ(lines->heard, "battletalk_1 battletalk_2 ");

    Hero(3)->actorStatus().SetCurHP(maximum, true, nullptr);
    EXPECT_EQ(UntilMapIsOver(), Win);
    const std::vector<CS_MapPlayFinish> finishes = Requests<CS_MapPlayFinish>();
    ASSERT_EQ(finishes.size(), 2u);
    EXPECT_EQ(finishes[0].HP2, 0);
    EXPECT_EQ(finishes[1].clearLevel, 2);
    EXPECT_EQ(finishes[1].playTime, stage()->totalPlayTime());
    EXPECT_EQ(Hero(1)->curState, ActorStateType::Victory);
    EXPECT_TRUE(stage()->GetActorList(ActorType::Enemy).empty());         // nobody lies in the picture
    EXPECT_EQ(stage()->sectorResult.rewardGold, (80 + 160) * 120 / 100);  // it had three stars
    EXPECT_EQ(BattleDataMgr::Instance()->reward->rewardList.size(), 2u);
    EXPECT_EQ(account().fatigue, before.fatigue + 5);
    EXPECT_GT(account().exp, before.exp);
    EXPECT_FALSE(account().currentbattle);
    ExpectSameHoldings();

    Time::SetScale(0);
    handle().TryGotoLobby(WindowType::none, SubWindowType::none);
    EnterAgain();
    EXPECT_FALSE(stage());
    EXPECT_EQ(Time::GetScale(), 1);
}

TEST_F(BattleTest, EveryKindOfMapIsWonAndPaidFor) {
    Enter();
    OpenAllMaps();
    for (const int32_t map : {2, 3, 4, 5, 102, 311, 321, 331, 1501, 1502}) {
        SCOPED_TRACE(map);
        Begin(map);
        EXPECT_EQ(UntilMapIsOver(), Win);
        for (const Ref<Actor>& unit : stage()->GetStandingActors(ActorType::Player))
            EXPECT_TRUE(unit == stage()->GetMainActor() ||
                        std::abs(unit->position().x - stage()->GetMainActor()->position().x) > 1.2f)
                << unit->GetName() << " hides the victor";
        EXPECT_EQ(Errors(), "");
        ExpectSameHoldings();
        if (map == 321) {
            EXPECT_EQ(stage()->sectorResult.rewardGold, 0);
        }
        if (map == 331) {
            EXPECT_EQ(stage()->sectorResult.rewardGold, 2000);
        }
    }
    EXPECT_EQ(account().dailydungeonticket, GameDB::DailyTicketMax - 3);
    EXPECT_EQ(account().corruption, 5);
}

TEST_F(BattleTest, TheSameSeedGivesTheSameBattleAlsoInARestartedStage) {
    Enter();
    PlayerData::instance()->AddSeenCine(1021);  // the boss's story, told only once, shifts a battle by a step
    const auto fight = [&](std::optional<uint64_t> seed, int32_t milliseconds) {
        BattleDataMgr::Instance()->nextSeed = seed;
        Begin(3);
        host->Order(
            {.kind = GameHost::Trouble::IsSlow, .number = milliseconds});  // at the end of the first area
        UntilMapIsOver();
        return Outcome();
    };
    const std::string first = fight({}, 0);
    const Ref<BattleStage> loaded = stage();
    const uint64_t seed = loaded->GetSeed();
    ScreenEffectMgr::Instance()->ChangePlayerMoveSpeed(2, 60, {});
    EXPECT_EQ(fight(seed, 100), first);
    EXPECT_EQ(stage(), loaded);
    EXPECT_NE(fight(seed + 1, 0), first);
}

TEST_F(BattleTest, ADefeatWaitsForThePlayerWhoPaysToGoOnOrGivesUp) {
    Enter();
    Begin(1);
    Kill(ActorType::Player);
    UntilDefeated();
    EXPECT_TRUE(Requests<CS_MapPlayFinish>().empty());

    host->Order(GameHost::Refusal(1, "network_err_cost"));
    handle().TryContinueBattle();
    Play("wait text \"not have enough gems\"\ntap OK");
    EXPECT_FALSE(stage()->IsPlaying());

    handle().TryContinueBattle();
    handle().TryContinueBattle();  // a second tap
    UntilAnswered();
    Play("run 1.5");
    stage()->ResumeBattle();  // as after a pause
    EXPECT_FALSE(stage()->IsPlaying());
    Until([] { return stage()->IsPlaying(); });
    EXPECT_EQ(account().diamond, 1000 - 30);
    EXPECT_EQ(stage()->GetValidActorCount(ActorType::Player), 3);
    EXPECT_EQ(Hero(1)->actorStatus().GetCurHPRatio(), 1);
    EXPECT_EQ(stage()->GetMainActor(), Hero(1));

    // Out of time is continued too, with a new limit; giving up tells the true reason.
    SetTimeLimit(12, 2);
    UntilSectorPlays(1);
    UntilDefeated();
    handle().TryContinueBattle();
    Until([] { return stage()->IsPlaying(); });
    EXPECT_EQ(account().diamond, 1000 - 30 - 60);
    const float resumedAt = stage()->GetPlayTime();
    UntilDefeated();
    EXPECT_NEAR(stage()->GetPlayTime(), resumedAt + 2, 0.05f);
    handle().TryFinishBattle(Lose);
    handle().TryFinishBattle(Lose);
    EXPECT_EQ(UntilMapIsOver(), TimeOver);
    EXPECT_EQ(Requests<CS_MapPlayFinish>().size(), 2u);
    EXPECT_EQ(Requests<CS_MapPlayFinish>().back().playResult, QWPlayResult::Timeout);
    EXPECT_EQ(BattleDataMgr::Instance()->score->GetClearGrade(), 0);
    ExpectSameHoldings();

    SetTimeLimit(12, 300);
    BeginSelected();
    EXPECT_EQ(handle().curSectorIndex, 0);
    EXPECT_EQ(stage()->totalPlayTime(), 0);

    // Who was bought back has fallen all the same.
    Kill(ActorType::Player);
    UntilDefeated();
    handle().TryContinueBattle();
    EXPECT_EQ(UntilMapIsOver(), Win);
    EXPECT_EQ(stage()->GetValidActorCount(ActorType::Player), 3);
    EXPECT_EQ(Requests<CS_MapPlayFinish>().back().clearLevel, 2);

    // Who only lacked time has lost nobody.
    SetTimeLimit(12, 2);
    BeginSelected();
    UntilSectorPlays(1);
    UntilDefeated();
    SetTimeLimit(12, 300);
    handle().TryContinueBattle();
    EXPECT_EQ(UntilMapIsOver(), Win);
    EXPECT_EQ(Requests<CS_MapPlayFinish>().back().clearLevel, 3);
}

TEST_F(BattleTest, TheLastBlowMayFallInTheLastMoment) {
    Enter();
    SetTimeLimit(3111, 40);
    Begin(311);
    Until([] {
        const bool isLastWave = stage()->IsLastTrigger(stage()->GetCurBattleTrigger());
        if (!isLastWave) Kill(ActorType::Enemy);
        for (const ActorType side : {ActorType::Player, ActorType::Enemy})
            for (const Ref<Actor>& unit : stage()->GetStandingActors(side))
                unit->actorStatus().SetCurHP(unit->actorStatus().GetMaxHP(), true, nullptr);
        return stage()->GetPlayTime() > 39.94f;
    });
    Kill(ActorType::Enemy);
    EXPECT_EQ(UntilMapIsOver(), Win);
}

TEST_F(BattleTest, ASectorThatBeginsWithoutHeroesIsLost) {
    Enter();
    Begin(1);
    constexpr int32_t undying = 315;
    const_cast<GDS_SkillAffect&>(*GameDB::Instance()->FindSkillAffect(undying)).Duration = 600;
    GDS_Skill blessing = *GameDB::Instance()->FindSkill(GameDB::BreakStunSkillID);
    blessing.AffectSkillID1 = undying;
    const DataRef<ProgramSkillScript> row(&MakePermanent<ProgramSkillScript>(blessing));
    for (const uint64_t serial : {1, 2, 3}) {
        AttackProcessor::FireSkill_PassiveProc(Hero(serial), {Hero(serial)},
                                               MakeShared<ActorSkillData>(row, 1), 0);
        Hero(serial)->actorStatus().SetCurHP(0, true, nullptr);
    }
    Until([] {
        Kill(ActorType::Enemy);
        return stage()->IsEndedSector();
    });
    EXPECT_EQ(stage()->sectorFinishType(), Win);
    UntilSectorPlays(1);
    UntilDefeated();
    EXPECT_EQ(stage()->sectorFinishType(), Lose);
}

TEST_F(BattleTest, EveryModeIsLostOutlastedGivenUpAndLeftBeforeItIsWon) {
    showsResults = true;
    Enter();
    OpenAllMaps();
    for (const int32_t place : {1, 102, 1501, 311, 321, 331, -4}) {
        SCOPED_TRACE(place);
        const bool canContinue = place == 1 || place == 102;
        const size_t continues = Requests<CS_MapPlayContinue>().size();
        BeginAt(place);
        const Ref<BattleStage> loaded = stage();
        Kill(ActorType::Player);
        if (canContinue) {
            Play("wait window CombatLoseWindow\ntap _btnOk");
            Until([] { return stage()->IsPlaying(); }, 10);
            Kill(ActorType::Player);
            Play("wait window CombatLoseWindow\ntap GiveUp");
        }
        EXPECT_EQ(UntilResultIsShown(), Lose);
        handle().TryContinueBattle();  // too late
        UntilAnswered();
        EXPECT_EQ(Requests<CS_MapPlayContinue>().size(), continues + canContinue);

        const DataRef<GDS_BattleSector> first = handle().FindSector(0);
        const int32_t limit = first->TimeLimit;
        SetTimeLimit(first->ID, 2);
        BeginAt(place);
        EXPECT_EQ(stage(), loaded);
        if (canContinue) Play("wait window CombatLoseWindow\ntap GiveUp");
        EXPECT_EQ(UntilResultIsShown(), TimeOver);
        SetTimeLimit(first->ID, limit);

        BeginAt(place);
        Play("tap Pause\ntap Surrender\ntap OK");
        EXPECT_EQ(UntilResultIsShown(), Lose);
        EXPECT_EQ(Time::GetScale(), 1);

        BeginAt(place);
        ComeBack();
        Play("tap GoOn");
        Until([] { return stage() && stage()->IsPlaying(); }, 30);
        Play("see no object GoOn");
        EXPECT_EQ(UntilResultIsShown(), Win);
        Play("see no text \"Level 0\"");
        ExpectSameHoldings();
        EXPECT_EQ(Errors(), "");
    }
}

TEST_F(BattleTest, AnUnfinishedBattleGoesOnAfterTheNextLoginOrIsGivenUp) {
    Enter();
    BattleDataMgr::Instance()->nextSeed = 1;
    Begin(2);
    Until([] { return stage()->GetWaveIndex() == 3 && stage()->GetValidActorCount(ActorType::Enemy) == 1; });
    Hero(1)->actorStatus().SetCurHP(0, true, nullptr);
    Hero(3)->actorStatus().SetCurHP(10, true, nullptr);
    stage()->GetAlly()->actorStatus().SetCurHP(10, true, nullptr);
    Kill(ActorType::Enemy);
    UntilSectorPlays(1);
    const int32_t health = HealthOf(Hero(3)), allyHealth = HealthOf(stage()->GetAlly());
    const int32_t played = stage()->totalPlayTime(), fatigue = account().fatigue;

    ComeBack();
    EXPECT_TRUE(BattleDataMgr::Instance()->_hasCurServerBattleInfo);
    Play("wait text \"Wolf Trail (2/2)\"\nback\ntap GoOn");
    Until([] { return stage() && stage()->IsPlaying(); });
    EXPECT_FALSE(BattleDataMgr::Instance()->_hasCurServerBattleInfo);
    EXPECT_EQ(handle().curSectorIndex, 1);
    EXPECT_FALSE(Hero(1));
    EXPECT_EQ(stage()->GetMainActor(), Hero(2));
    EXPECT_EQ(HealthOf(Hero(3)), health);
    EXPECT_EQ(HealthOf(stage()->GetAlly()), allyHealth);
    EXPECT_EQ(stage()->totalPlayTime(), played);
    EXPECT_EQ(account().fatigue, fatigue);

    // The ally alone does not hold the field.
    for (const uint64_t serial : {2, 3}) Hero(serial)->actorStatus().SetCurHP(0, true, nullptr);
    UntilDefeated();
    EXPECT_EQ(stage()->sectorFinishType(), Lose);

    ComeBack();
    Play("tap GiveUp\nwait no object GiveUp");
    EXPECT_EQ(UntilMapIsOver(), Cancel);
    EXPECT_FALSE(BattleDataMgr::Instance()->_hasCurServerBattleInfo);
    EXPECT_FALSE(account().currentbattle);
    ExpectSameHoldings();

    // The adventure opens where he is fighting, whatever he finished last.
    OpenAllMaps();
    Begin(102);
    ComeBack();
    EXPECT_EQ(AdventureDataMgr::Instance()->curDifficultyType(), GDE_DifficultyType::Hard);
}

TEST_F(BattleTest, TheTowerAsksForEachSectorUntilItGetsItAndTakesOneTicket) {
    Enter();
    OpenAllMaps();
    const int32_t tickets = TowerTickets();
    BeginFloor(4);
    const Ref<BattleStage> loaded = stage();
    EXPECT_EQ(loaded->map()->ID, 601);
    EXPECT_EQ(loaded->GetActorList(ActorType::Enemy).front()->actorLevel(),
              handle().curTowerScript->MobLevel);
    host->Order({});
    host->Order(GameHost::Refusal(1, "network_err_server"));
    Play("wait text ERRCODE 300\nrun 5");
    EXPECT_EQ(Requests<CS_MapPlayStart>().size(), 2u);
    Play("tap OK");
    UntilSectorPlays(1);
    EXPECT_EQ(stage(), loaded);

    ComeBack();
    BeginSelected(true);
    EXPECT_EQ(handle().curSectorIndex, 1);
    EXPECT_EQ(UntilMapIsOver(), Win);
    EXPECT_EQ(TowerTickets(), tickets - 1);
    ExpectSameHoldings();

    BeginFloor(5);
    Until([] { return static_cast<bool>(stage()->bossActor); });
    EXPECT_EQ(stage()->bossActor->_hpGaugeCount, 3);
}

TEST_F(BattleTest, TheHardForestIsPlayedThroughAndItsWarlordIsAnswered) {
    Enter();
    OpenAllMaps();
    ComeBack();
    Begin(101);
    const auto keepStanding = [] {
        for (const Ref<Actor>& hero : stage()->GetActorList(ActorType::Player))
            hero->actorStatus().SetCurHP(hero->actorStatus().GetMaxHP(), true, nullptr);
    };
    float lowest = 1;  // he may be healed until his helpers are there
    Until([&] {
        keepStanding();
        if (stage()->bossActor) lowest = std::min(lowest, stage()->bossActor->actorStatus().GetCurHPRatio());
        return stage()->bossActor && stage()->GetActorFromActorID(ActorType::Enemy, 5160);
    });
    EXPECT_LE(lowest, 0.7f);
    Until([&] {
        keepStanding();
        return stage()->IsEndedSector();
    });
    EXPECT_EQ(UntilMapIsOver(), Win);
}

TEST_F(BattleTest, ABossWakesCallsForHelpAndTakesItWithHim) {
    Enter();
    Begin(3);
    Until([] { return stage()->bossActor && stage()->bossActor->curState == ActorStateType::IdleReady; });
    const Ref<Actor> boss = stage()->bossActor;
    BattleActorData data = BattleActorData::OfSpawner({.ActorID = 5010, .ActorLevel = 1});
    data.spawnPos = boss->position() + Vector3{0, 0, 3};
    const Ref<Actor> follower = BattleStage::CreateActorInField(stage(), ActorType::Enemy, data,
                                                                ActorFSM_Idle::Instance(), ActorFlag::None);
    boss->_wakeReadyRadius = 1;  // he wakes all the same when he is hit from afar
    boss->actorStatus().SetCurHP(HealthOf(boss) - 1, true, nullptr);
    Until([&] { return boss->curState == ActorStateType::Wakeup; }, 0.1f);
    EXPECT_EQ(follower->curState, ActorStateType::Event);  // he cheers
    const float pausedAt = stage()->GetPlayTime();
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Normal);
    Play("run 0.5");
    EXPECT_FALSE(Hero(1)->actorSkill()._isAuto);
    EXPECT_EQ(stage()->GetPlayTime(), pausedAt);
    Until([] { return stage()->IsPlaying(); }, 30);

    EXPECT_NE(follower->curState, ActorStateType::Event);
    stage()->RemoveActor(follower);
    boss->actorStatus().SetCurHP(boss->actorStatus().GetMaxHP() * 2 / 5, true, nullptr);
    Until([] { return stage()->GetValidActorCount(ActorType::Enemy) == 3; }, 10);
    boss->actorStatus().SetCurHP(0, true, nullptr);
    Play("run 1");
    EXPECT_FALSE(stage()->IsEndedSector());
    Until([] { return stage()->IsEndedSector(); }, 6);
    EXPECT_EQ(stage()->GetValidActorCount(ActorType::Enemy), 0);
    EXPECT_EQ(UntilMapIsOver(), Win);
}

TEST_F(BattleTest, ABosssStoryIsNotToldAgainWhereTheMapIsCleared) {
    Enter();
    for (const bool isCleared : {false, true}) {
        if (isCleared) OpenAllMaps();  // as from another device
        Begin(5);
        Until([] {
            Kill(ActorType::Enemy);
            return handle().curMapSector->AfterBossSpawn != 0;
        });
        EXPECT_EQ(stage()->IsPlayCineAfterBossSpawn(), !isCleared);
        handle().TryFinishBattle(Lose);
        UntilMapIsOver();
    }
}

TEST_F(BattleTest, ThePlayerChangesHeroAndTarget) {
    Enter();
    Begin(1);
    Play("run 0.5");
    const BattleStage::Actors monsters = stage()->GetActorList(ActorType::Enemy);
    stage()->SetSelectTargetMode(SelectTargetMode::TargetOfMainActor, false);
    stage()->setSelectedTarget(monsters[1], true, false);
    EXPECT_EQ(Hero(1)->ForceTarget(), monsters[1]);
    EXPECT_FALSE(Hero(2)->ForceTarget());
    stage()->SetSelectTargetMode(SelectTargetMode::TargetOfAll, false);
    stage()->setSelectedTarget(monsters[2], true, false);
    EXPECT_EQ(Hero(2)->ForceTarget(), monsters[2]);

    EXPECT_TRUE(stage()->SetMainPlayer(Hero(3), true, true, true));
    EXPECT_FALSE(stage()->SetMainPlayer(Hero(2), true, true, true));
    Hero(3)->actorStatus().SetCurHP(0, true, nullptr);
    EXPECT_EQ(stage()->GetMainActor(), Hero(1));
}

TEST_F(BattleTest, AStartThatIsRefusedSaysWhyAndCanBeTriedAgain) {
    Enter();
    const Shared<AccountMgr> client = AccountMgr::Instance();
    const auto expectRefusal = [&](int32_t map, const std::string& text, const std::string& button = "OK") {
        BattleDataMgr::Instance()->SetBattleHandle(GameDB::Instance()->FindBattleMap(map), 0);
        handle().TryStartBattle(false, true);
        Play("wait text \"" + text + "\"\ntap " + button + "\nwait no text \"" + text + "\"");
        EXPECT_FALSE(handle().isSendStartBattle());
    };
    client->UpdateStamina(100);
    expectRefusal(1, "fatigue is at 100%");
    client->UpdateStamina(0);
    client->SetCorruption(100);
    expectRefusal(101, "corruption");
    expectRefusal(401, "cannot be found");
    const int32_t room = client->maxInventorySlot();
    client->SetMaxInventorySlot(EquipItemMgr::Instance()->GetItemCount());
    BattleDataMgr::Instance()->SetBattleHandle(GDE_MapType::Adventure, 1, 1);
    handle().TryStartBattle(false, true);
    Play("wait text \"inventory is full\"\nback\nwait no text \"inventory is full\"");
    client->SetMaxInventorySlot(room);
    EXPECT_TRUE(Requests<CS_MapPlayStart>().empty());

    expectRefusal(1502, "not open");  // by the server

    client->SetDailyTicket(account().dailydungeonticket = 0);
    expectRefusal(311, "dungeon tickets");
    UntilAnswered();
    EXPECT_EQ(client->dailyTicket(), 1);
    EXPECT_EQ(account().diamond, 1000 - 30);

    TeamMgr::Instance()->SetSlotIndex(0, 1, 0, 0);
    handle().TryStartBattle(false, true);
    Play("wait text \"room for another\"\ntap OK");
    Until([] { return stage() && stage()->IsPlaying(); });
    handle().DoStartBattle();  // a second time
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
    EXPECT_EQ(stage()->GetValidActorCount(ActorType::Player), 2);

    // The server has lost the battle: only a new start of the game helps.
    account().currentbattle = nullptr;
    handle().TrySurrenderBattle();
    Play("wait text \"no such battle\"\ntap OK\nwait scene scLogo");
}

TEST_F(BattleTest, ANewPlayerLosesThePrologueWinsItAndGivesHisName) {
    rules.newAccounts = NewAccount::Fresh;
    const auto untilItPlays = [&] {
        Play("wait text Skip");
        LeaveOutLessons();
        Play("tap Skip\ntap Yes");
        Until([] { return stage() && stage()->IsPlaying(); });
        EXPECT_TRUE(stage()->IsIntroBattle());
        EXPECT_EQ(stage()->GetValidActorCount(ActorType::Player), 3);
    };
    SignInAsGuest();
    Errors();  // of the start-up
    untilItPlays();
    Until([] { return stage()->IsBossFighting() && stage()->IsPlaying(); });  // so near to the end
    Kill(ActorType::Player);
    account().tutoriallist = nullptr;
    Play("wait text \"village has fallen\"\ntap \"Enter the hold\"");
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
    BattleDataMgr::Instance()->nextSeed = 1;
    untilItPlays();

    bool hasUltimateFired = false;
    Until([&] {
        const Ref<Actor> main = stage() ? stage()->GetMainActor() : nullptr;
        const Shared<SkillInfo> skill = main ? main->actorSkill().CurUsingSkill() : nullptr;
        hasUltimateFired |= skill && skill == main->actorSkill().GetCurUltimateSkill();
        return !Requests<CS_TutorialUpdate>().empty();
    });
    EXPECT_TRUE(hasUltimateFired);
    Play(R"(
        wait window CreateNickNameWindow
        tap Name
        type Brynhild
        tap Create
    )");
    EnterAgain();
    EXPECT_TRUE(Requests<CS_MapPlayStart>().empty());
    EXPECT_TRUE(Requests<CS_MapPlayFinish>().empty());
    EXPECT_EQ(ActorDataMgr::Instance()->actorListCount(), 3);
    EXPECT_EQ(RuneItemMgr::Instance()->GetHighestLevel(), 0);  // what was lent is gone

    // It does not come again, and what he owns is enough for the first map.
    ComeBack();
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Auto);
    Begin(1);
    EXPECT_EQ(UntilMapIsOver(), Win);
    EXPECT_EQ(BattleDataMgr::Instance()->reward->rewardList.front().createType,
              RewardCreateType::MapFirstClear);
}

// BATTLES=200 in the environment for a long run.
TEST_F(BattleTest, RandomTeamsOnRandomMapsNeverStandIdle) {
    showsResults = true;
    Enter();
    OpenAllMaps();
    std::vector<int32_t> places;  // floors below 0
    for (const auto& [id, map] : tables.DB_BattleMapMgr.DataList)
        if (map->MapType == GDE_MapType::Adventure || map->MapType == GDE_MapType::AdventureHard ||
            map->MapType == GDE_MapType::KingsTreasure ||
            (map->ReqTicket > 0 && map->MapType != GDE_MapType::Daily))
            places.push_back(id);
    for (const auto& [id, floor] : tables.DB_BattleTowerMgr.DataList) places.push_back(-id);

    ASSERT_NE(places.size() % 7, 0u);  // or steps of 7 would not come to all of them

    RandomGenerator dice(7);
    const int32_t asked = Setting("BATTLES", 0);  // which also tells how they went
    for (int32_t battle = 0; battle < (asked > 0 ? asked : 6); ++battle) {
        const int32_t place = places[static_cast<size_t>(battle * 7) % places.size()];
        SCOPED_TRACE("battle " + std::to_string(battle) + " at " + std::to_string(place));
        const int32_t first = dice.Range(0, 3), size = dice.Range(1, 4);
        for (int32_t slot = 0; slot < 3; ++slot)
            TeamMgr::Instance()->SetSlotIndex(
                0, slot, slot < size ? static_cast<uint64_t>((first + slot) % 3 + 1) : 0, 0);
        BattleDataMgr::Instance()->nextSeed = dice.Next();
        BeginAt(place);

        std::map<uint64_t, float> busyAt;
        Until(
            [&] {
                const float now = stage()->GetPlayTime();
                for (const ActorType side : {ActorType::Player, ActorType::Enemy})
                    for (const Ref<Actor>& unit : stage()->GetActorList(side)) {
                        const bool waits = (unit->curState == ActorStateType::Idle ||
                                            unit->curState == ActorStateType::IdleReady) &&
                                           unit->GetEnemyCount() > 0;
                        float& since = busyAt.try_emplace(unit.GetId(), now).first->second;
                        if (!waits) since = now;
                        if (now - since > 20) throw std::runtime_error(unit->GetName() + " stands idle");
                    }
                return stage()->IsEndedSector() &&
                       (stage()->sectorFinishType() != Win || stage()->IsLastSector()) &&
                       stage()->sectorFinishType() != None;
            },
            1000);
        if (stage()->sectorFinishType() != Win) handle().TryFinishBattle(Lose);
        const BattleFinishType result = UntilResultIsShown();
        if (asked > 0)
            std::printf("%5d: %d heroes, %s after %d s\n", place, size, EnumText(result).c_str(),
                        stage()->totalPlayTime());
        ASSERT_EQ(Errors(), "");
    }
}
