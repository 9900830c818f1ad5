#include <gmock/gmock.h>

#include "BattleRun.h"
#include "battle/Rigging.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/effects/Helper_Effect.h"
#include "battle/flow/BattleData_Control.h"
#include "battle/hud/ActorAbilityGroup.h"
#include "battle/hud/ActorAbilityIcon.h"
#include "battle/hud/ActorGameOption.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/ActorSkillSlot.h"
#include "battle/hud/ActorSkillSlotScroll.h"
#include "battle/hud/BattleButtons.h"
#include "battle/hud/BattlePauseButton.h"
#include "battle/hud/BattleStageActorSlot.h"
#include "battle/hud/BattleStageActorSlotScroll.h"
#include "battle/hud/BattleUI.h"
#include "battle/hud/BossBreakBar.h"
#include "battle/hud/BossSkillSlots.h"
#include "battle/hud/FieldPanels.h"
#include "battle/hud/PVPHPBarProcess.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "core/storage/GameOption.h"
#include "engine/Time.h"
#include "engine/platform/Input.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/world/Scene.h"
#include "roster/heroes/ActorData.h"
#include "ui/Helper_UI.h"
#include "ui/localize/LocalizeString.h"
#include "ui/windows/UIMgr.h"

namespace {

using ::testing::ElementsAre;

struct BattleInterfaceTest : BattleRun {
    void BeginByHand(int32_t mapID) {
        Enter();
        if (mapID != 1) OpenAllMaps();
        BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Normal);
        Begin(mapID);
    }
    // Nobody does anything, but the clock runs.
    void BeginStill() {
        BeginByHand(1);
        stage()->SetEnabled(false);
    }

    static BattleUI& ui() { return *Scenes::FindComponent<BattleUI>(); }
    static BattleStageActorSlot& Slot(size_t position) {
        return *ui().battleStageActorGroup->ActorSlotList[position];
    }
    static ActorSkillSlot& Ultimate(size_t position) {
        return *Slot(position).actorskillSlotGroup->cskillslot;
    }
    static bool Shows(const Ref<Component>& widget) { return widget->GetObject()->IsActive(); }
    static bool Flashes(const ActorSkillSlot& button) {
        return button.GetObject()->FindChild("Ready")->IsActive();
    }
    static std::vector<std::string> Icons(const Ref<Component>& row) {  // the numbers on them
        std::vector<std::string> numbers;
        for (const Ref<ActorAbilityIcon>& icon :
             row->GetObject()->GetComponentsInChildren<ActorAbilityIcon>())
            numbers.push_back(Shows(icon->countText) ? icon->countText->GetText() : "");
        return numbers;
    }
    static bool ArePanelsHome() { return ui().actorSlotRect->GetAnchoredPosition() == Vector2(); }
    static void SetHealth(const Ref<Actor>& unit, float part) {
        ActorStatus& status = unit->actorStatus();
        status.SetCurHP(static_cast<int32_t>(static_cast<float>(status.GetMaxHP()) * part), false, nullptr);
    }
    // One who lasts.
    static Ref<Actor> AddMonster(int32_t gauges = 0, ActorFlag flag = ActorFlag::None) {
        BattleActorData data{.actorID = 5040, .actorLevel = 60, .spawnPos = {3, 0, 1}, ._aiLevel = 0};
        const Ref<Actor> monster = BattleStage::CreateActorInField(stage(), ActorType::Enemy, data,
                                                                   stage()->startActorState(), flag);
        monster->_hpGaugeCount = gauges;
        return monster;
    }

    // On an object of its own, for what the interface of the sample world does not use.
    template <class T> static Ref<T> Add(bool isShown = true) {
        const Ref<SceneObject> object = SceneObject::Copy(ui().battleTimeTxt->GetObject(), ui().GetObject());
        DestroyNow(object->GetComponent<Text>());
        object->SetActive(isShown);
        return object->AddComponent<T>();
    }

    void Press(Key key) {
        Input::PutKey(key, true);
        Play("run 1 frames");
        Input::PutKey(key, false);
        Play("run 1 frames");
    }
    void TapBody(const Ref<Actor>& monster) {
        const Vector3 at = Camera::GetMain()->WorldToScreenPoint(monster->position() + Vector3::up);
        Play("tap " + std::to_string(static_cast<int>(at.x)) + " " + std::to_string(static_cast<int>(at.y)));
    }
};

}  // namespace

TEST_F(BattleInterfaceTest, ABattleIsPlayedByHand) {
    BeginByHand(1);
    const Ref<Actor> monster = AddMonster();
    Play(R"(
        wait text "00:03"
        see text "Forest Edge"
        see text "Area 1/2"
        see text "04:57"
    )");

    // Another hero is chosen; the next change must wait.
    const Ref<Actor> first = Slot(0).CurActor(), third = Slot(2).CurActor();
    Play(R"(
        tap Third/Card/Portrait/actorImage
        run 0.5
        tap Second/Card/Portrait/actorImage
        run 0.2
    )");
    EXPECT_EQ(stage()->GetMainActor(), third);
    EXPECT_EQ(Slot(0).CurActor(), third);
    EXPECT_EQ(Slot(2).CurActor(), first);
    EXPECT_EQ(Slot(1)._txtRemainedActorCool->GetText(), "9");

    // A monster is tapped, for the hero and then for the team.
    TapBody(monster);
    EXPECT_EQ(third->ForceTarget(), monster);
    EXPECT_EQ(first->ForceTarget(), nullptr);
    Play("tap \"Hero only\"\nsee text \"Whole team\"");
    TapBody(monster);
    EXPECT_EQ(first->ForceTarget(), monster);

    // A tapped skill is used once.
    ActorSkillSlot& button = *Slot(0).actorskillSlotGroup->ActorSkillSlotList[0];
    const Shared<SkillInfo> skill = button.GetCurSkillInfo();
    EXPECT_FALSE(skill->isCool);
    third->actorSkill().SetSkillEnergy(100);
    Play("tap Main/Card/actorskillSlotGroup/Skill1");
    Until([&] { return Shows(button.skillCoolingImage); }, 5);
    EXPECT_EQ(third->actorSkill().GetReserveSkill(), nullptr);
    Until([&] { return !skill->isCool; }, 30);
    Play("run 2");
    EXPECT_FALSE(Shows(button.skillCoolingImage));
    EXPECT_FALSE(Shows(Ultimate(0).skillGlobalCoolingImage));

    third->actorSkill().SetSkillEnergy(100);
    Play("tap \"Auto off\"\nsee text \"Auto on\"");
    Until([&] { return skill->isCool; }, 10);
    Play("tap \"Auto on\"");
    EXPECT_FALSE(third->actorSkill()._isAuto);

    // The pause holds through a look at the field, the options, and a surrender that is thought better of.
    Play("tap Pause");
    const float time = stage()->GetPlayTime();
    Play(R"(
        tap View
        wait text Normal
        see no text Paused
        tap 640 500
        wait text Paused
    )");
    Play("tap Options\nwait window SubWindow_Option\nrun 0.5");
    EXPECT_FALSE(ArePanelsHome());
    Play(R"(
        back
        run 0.5
        tap Paused/Surrender
        run 0.5
    )");
    const SelectTargetMode targets = stage()->GetSelectTargetMode();
    Press(Key::Tab);  // the fight lies behind the question
    EXPECT_EQ(stage()->GetSelectTargetMode(), targets);
    Play("tap Cancel\nrun 1");
    EXPECT_TRUE(ArePanelsHome());
    EXPECT_EQ(stage()->GetPlayTime(), time);
    Play("tap Resume\nrun 1");
    EXPECT_GT(stage()->GetPlayTime(), time);

    // The back key opens the options at once, though they were not closed through the interface.
    Play("back\nwait window SubWindow_Option 1\nrun 1");
    Press(Key::Tab);
    EXPECT_EQ(stage()->GetSelectTargetMode(), targets);
    Play("back\nrun 1");

    Play("tap Pause\ntap Paused/Surrender\ntap OK");
    EXPECT_EQ(UntilMapIsOver(), BattleFinishType::Lose);
    EXPECT_EQ(Time::GetScale(), 1);
    Play("see no text \"Auto off\"");
}

TEST_F(BattleInterfaceTest, ABodyIsTappedWithoutABarAndInALessonsPauseButNotThroughTheInterface) {
    BeginByHand(1);
    DataStorage::GameOption::SaveHPBarTimer(false);
    const Ref<Actor> boss = AddMonster(1, ActorFlag::Boss), hero = stage()->GetMainActor();
    for (const Ref<Actor>& other : BattleStage::Actors(stage()->GetActorList(ActorType::Enemy)))
        if (other != boss) other->actorMove().SetActorWorldPos({9, 0, 0}, true);
    stage()->TutorialPause();
    Play("run 1");
    TapBody(hero);
    EXPECT_EQ(hero->ForceTarget(), nullptr);

    Play("open stat");
    TapBody(boss);
    EXPECT_EQ(hero->ForceTarget(), nullptr);
    Play("back\nrun 0.5");
    stage()->TutorialPause();
    TapBody(boss);
    EXPECT_EQ(hero->ForceTarget(), boss);
}

TEST_F(BattleInterfaceTest, KeysChooseHeroesAndWhatIsReservedGoesWithThem) {
    BeginStill();
    const Ref<Actor> first = Slot(0).CurActor(), second = Slot(1).CurActor();
    first->actorSkill().SetSkillEnergy(100);
    Press(Key::W);
    EXPECT_EQ(first->actorSkill().GetReserveSkill(), first->actorSkill().ActiveSkillList()[1]);
    Press(Key::E);
    EXPECT_FALSE(Slot(0).actorskillSlotGroup->ActorSkillSlotList[1]->skillReserveObject->IsActive());
    Press(Key::Tab);
    EXPECT_EQ(stage()->GetSelectTargetMode(), SelectTargetMode::TargetOfAll);

    first->actorSkill().ActiveSkillList()[0]->SetCool(9);
    Press(Key::Digit2);
    Play("run 0.3");
    for (const size_t position : {0, 1})
        for (const Ref<ActorSkillSlot>& button : Slot(position).actorskillSlotGroup->ActorSkillSlotList)
            EXPECT_FALSE(Flashes(*button));
    EXPECT_EQ(Ultimate(0).CurActor(), second);
    EXPECT_EQ(Ultimate(0).skillImage->GetColor(), Ultimate(0).disableSkillColor);
    EXPECT_EQ(Ultimate(1).CurActor(), first);
    EXPECT_EQ(Ultimate(1).skillImage->GetColor(), Color::white);
    EXPECT_TRUE(Ultimate(1).skillReserveObject->IsActive());
    stage()->eventOnChangeSector.Raise();
    EXPECT_EQ(first->actorSkill().GetReserveSkill(), nullptr);

    // He has used it by himself.
    Play("run 1");
    EXPECT_FALSE(Flashes(Ultimate(1)));
    first->actorSkill().SetSkillEnergy(0);
    Ultimate(1).GetCurSkillInfo()->SetCool(2);
    first->actorSkill().SetSkillEnergy(100);
    EXPECT_FALSE(Flashes(Ultimate(1)));
    EXPECT_EQ(Ultimate(1).skillImage->GetColor(), Ultimate(1).disableSkillColor);
    first->actorSkill().UpdateCoolTime_SkillCost(2);
    EXPECT_TRUE(Flashes(Ultimate(1)));
    EXPECT_EQ(Ultimate(1).skillImage->GetColor(), Color::white);
}

TEST_F(BattleInterfaceTest, ASlotFollowsItsHeroUntilHeFalls) {
    BeginStill();
    const Ref<Actor> hero = Slot(0).CurActor();
    const auto expectBars = [](float health, float trail, bool flashes) {
        EXPECT_NEAR(Slot(0).hpBarImage->GetFill(), health, 0.01f);
        EXPECT_NEAR(Slot(0).HpBarDecImage->GetFill(), trail, 0.01f);
        EXPECT_EQ(Slot(0).hitImage->IsEnabled(), flashes);
    };
    SetHealth(hero, 0.6f);
    Play("run 0.2");
    expectBars(0.6f, 1, true);
    Play("run 0.9");
    expectBars(0.6f, 0.6f, false);
    SetHealth(hero, 0.9f);
    expectBars(0.9f, 0.9f, false);
    SetHealth(hero, 0.8f);
    expectBars(0.8f, 0.9f, true);

    // One who is woken stays rooted, and can use his skills.
    constexpr int32_t root = 203, sleep = 208, stun = 201, shield = 301;
    RiggedField::Afflict(hero, root);
    RiggedField::Afflict(hero, sleep);
    Play("run 0.5");
    EXPECT_TRUE(Ultimate(0).skillImage->GetMaterial());
    hero->actorAffect().EraseSleep();
    Play("run 0.1");
    EXPECT_EQ(Slot(0).cc_text->localizeTarget->GetText(), "Rooted");
    EXPECT_FALSE(Ultimate(0).skillImage->GetMaterial());
    hero->actorAffect().EraseDebuff(0);
    EXPECT_FALSE(Slot(0).GaugeObject->IsActive());

    RiggedField::Afflict(hero, stun);
    RiggedField::Afflict(hero, shield);
    ui().GetObject()->SetActive(false);  // a window covers it for a moment
    hero->actorAffect().Update(1);
    UIMgr::Instance()->SetActiveDefaultUI(true);
    Play("run 1");
    EXPECT_EQ(Slot(0).cc_text->localizeTarget->GetText(), "Stunned");
    EXPECT_NEAR(Slot(0).CC_Gauge->GetFill(), 0.5f, 0.01f);
    EXPECT_TRUE(Ultimate(0).skillImage->GetMaterial());
    EXPECT_TRUE(Slot(0).shieldObj->IsActive());
    const float energy = hero->actorSkill().GetCurSkillEnergy();
    hero->actorStatus().Update(1);
    EXPECT_EQ(hero->actorSkill().GetCurSkillEnergy(), energy);  // until he is awake

    // He gives up the first slot, and stays grey beyond the end of his stun.
    hero->actorStatus().SetCurHP(0, true, nullptr);
    Play("run 1.5");
    EXPECT_EQ(Slot(0).CurActor(), stage()->GetMainActor());
    EXPECT_FALSE(Ultimate(0).skillImage->GetMaterial());
    EXPECT_EQ(Slot(1).CurActor(), nullptr);
    EXPECT_EQ(Slot(1).actorImage->GetColor(), Color::gray);
    EXPECT_TRUE(Slot(1).hpText->GetText().starts_with("0 / "));
    EXPECT_TRUE(Ultimate(1).skillImage->GetMaterial());
    EXPECT_FALSE(Slot(1).shieldObj->IsActive());
    Play(R"(
        run 5
        tap Second/Card/actorskillSlotGroup/Skill1
        tap Second/Card/Portrait/actorImage
    )");
}

TEST_F(BattleInterfaceTest, TheSlotOfAHeroWhoBeginsDeadLetsGoOfTheOneWhoHadIt) {
    BeginStill();
    const Ref<Actor> first = Slot(0).CurActor(), second = Slot(1).CurActor();
    handle().heroStatus[0].hp = 0;
    ui().battleStageActorGroup->Init({second, Slot(2).CurActor()}, false);
    ui().battleStageActorGroup->mainActorLine(second, false);
    EXPECT_EQ(Slot(1).GetOwnerData()->actorScript(), first->actorScript());
    EXPECT_EQ(Slot(1).hpBarImage->GetFill(), 0);
    Play("tap Second/Card/actorskillSlotGroup/Skill1\ntap Second/Card/actorskillSlotGroup/Ultimate");
    EXPECT_EQ(second->actorSkill().GetReserveSkill(), nullptr);
}

TEST_F(BattleInterfaceTest, ABossBarStacksItsGauges) {
    BeginStill();
    const Ref<Actor> boss = AddMonster(3, ActorFlag::Boss);
    BossBreakBar& bar = *ui().bossBreak;
    SetHealth(boss, 0.5f);
    bar.InitSlot(boss, false, true);
    EXPECT_EQ(bar.bossHpMultipleText->GetText(), "x2");

    const struct {
        int32_t health, max;
        const char* count;
        std::array<float, 3> fills;
    } cases[] = {{2000, 3000, "x3", {1, 1, 0}},     {1900, 3000, "x2", {1, 0.9f, 0}},
                 {999, 3000, "x1", {0.999f, 0, 0}}, {3000, 3000, "x3", {1, 1, 1}},
                 {3002, 3002, "x3", {1, 1, 1}},     {2, 2, "x3", {1, 1, 1}}};
    for (const auto& [health, max, count, fills] : cases) {
        bar.SetHpBar(boss, health, max, false);
        EXPECT_EQ(bar.bossHpMultipleText->GetText(), count) << health;
        for (size_t i = 0; i < fills.size(); ++i)
            EXPECT_NEAR(bar.hpImageList[i]->GetFill(), fills[i], 1e-4f) << health;
        EXPECT_EQ(bar.bossHpDecImage->GetObject()->GetSiblingIndex() + 1,
                  bar.hpImageList[count[1] - '1']->GetObject()->GetSiblingIndex());
    }

    // The trailing gauge never runs backwards.
    bar.SetHpBar(boss, 2100, 3000, false);
    Play("run 1.2");
    bar.SetHpBar(boss, 1500, 3000, false);
    Play("run 0.1");
    EXPECT_GT(bar.bossHpDecImage->GetFill(), 0.9f);

    for (const auto& [rage, effects] : {std::pair(50.0f, 1), {80.0f, 2}, {50.0f, 2}, {30.0f, 0}}) {
        bar.SetSkillEnergyBar(boss, rage, 100);
        EXPECT_EQ(bar.rageEffect_1->IsActive() + bar.rageEffect_2->IsActive(), effects) << rage;
    }
    bar.SetBreakBar(boss, 0, 100, 100);
    bar.SetBreakBar(boss, 0, 50, 100);
    Play("run 0.7\ntap bossBreak");
    EXPECT_EQ(bar.bossActorBreakImage->GetFill(), 1);
    EXPECT_TRUE(bar.targetFrame_one->IsActive());

    BossBreakBar& treasureBar = *ui().kingTreasureBoss[0];
    boss->_hpGaugeCount = 6;
    treasureBar.InitSlot(boss, true, true);
    EXPECT_EQ(treasureBar.hpImageList[4]->GetSprite(), treasureBar.bossHpBarList.back());
    boss->actorStatus().SetCurHP(0, true, nullptr);
    EXPECT_FALSE(Shows(&bar));
    EXPECT_TRUE(Shows(&treasureBar));
    EXPECT_TRUE(treasureBar.hpImageList.empty());
}

TEST_F(BattleInterfaceTest, AnIconStaysAsLongAsItsAffect) {
    constexpr int32_t courage = 302, swiftness = 303, scales = 325, bulwark = 311;
    BeginStill();
    const Ref<Actor> hero = stage()->GetMainActor();
    const Ref<ActorAbilityGroup> row = Slot(0)._abilityGroup;
    RiggedField::Afflict(hero, courage);
    RiggedField::Afflict(hero, scales);
    RiggedField::Afflict(hero, bulwark);
    const Ref<ActorAbilityIcon> icon = row->GetObject()->GetComponentInChildren<ActorAbilityIcon>();
    hero->actorAffect().Update(4.6f);
    Play("run 5");  // his clock stands, as while a boss enters
    EXPECT_THAT(Icons(row), ElementsAre("5", "", "3"));
    RiggedField::Afflict(hero, swiftness);
    EXPECT_EQ(Icons(row).size(), 4u);
    EXPECT_EQ(row->GetObject()->GetComponentInChildren<ActorAbilityIcon>(), icon);  // under a finger, maybe
}

TEST_F(BattleInterfaceTest, ABossWhoIsSetOnFireAgainHasOneFlame) {
    constexpr int32_t burn = 102, stun = 201;
    BeginStill();
    const Ref<Actor> boss = AddMonster(3, ActorFlag::Boss), hero = stage()->GetMainActor();
    ui().bossBreak->InitSlot(boss, false, true);
    const auto skill = hero->actorSkill().GetAttackSkill(0)->_equipSkillData;
    const auto attack = MakeShared<AttackInfoSkill>();
    ASSERT_TRUE(attack->Init(AttackSource::Once(hero), {boss}, skill, false));
    for (const int32_t affect : {burn, burn, stun, burn, stun, burn})
        boss->actorAffect().AddAffect(attack, false, skill, affect, std::vector<int32_t>(), 1);
    EXPECT_EQ(Icons(ui().bossBreak).size(), 2u);
    ui().bossBreak->InitSlot(boss, false, true);  // as when a lost battle goes on
    EXPECT_EQ(Icons(ui().bossBreak).size(), 2u);
    boss->actorAffect().EraseDebuff(0);
    EXPECT_EQ(Icons(ui().bossBreak).size(), 0u);
}

TEST_F(BattleInterfaceTest, EachBossOfATreasureKeepsHisBar) {
    showsResults = true;
    BeginByHand(1502);
    Until([] {
        if (stage()->IsPlaying() && !stage()->bossActor) Kill(ActorType::Enemy);
        return stage()->IsBossFighting() && stage()->IsPlaying();
    });
    const BattleStage::Actors bosses = stage()->GetBossActors(ActorType::Enemy);
    ASSERT_EQ(bosses.size(), 2u);
    SetHealth(bosses[0], 0);
    stage()->UpdateBossUI();
    EXPECT_EQ(ui().kingTreasureBoss[0]->CurActor(), nullptr);
    EXPECT_EQ(ui().kingTreasureBoss[1]->CurActor(), bosses[1]);
}

TEST_F(BattleInterfaceTest, ThePauseSwitchesTheHealthBars) {
    BeginByHand(1);
    const Ref<Actor> monster = AddMonster();
    Play("run 1");
    for (const bool isOn : {false, true}) {
        Play(R"(
            open option
            run 1
            tap HealthBars
            tap SkillDirection
            tap Resume
            run 0.2
        )");
        EXPECT_EQ(Shows(monster->hpBarUI), isOn);
        EXPECT_EQ(DataStorage::GameOption::LoadSkillDirection(), isOn);
        SetHealth(monster, isOn ? 0.4f : 0.5f);
        EXPECT_EQ(Shows(monster->hpBarUI), isOn);
    }
}

TEST_F(BattleInterfaceTest, ABossIsNamedAndHisEntranceCanBeSkipped) {
    BeginByHand(3);
    Until([&] {
        if (stage()->bossActor) return true;
        if (stage()->IsPlaying()) Kill(ActorType::Enemy);
        return false;
    });
    stage()->CurBattleUI = &ui();
    Play("wait object bossNameBoard 30\nrun 0.5");
    EXPECT_EQ(ui().BossName->localizeTarget->GetText(), "Gulamir");
    EXPECT_EQ(ui().BossTitleName->localizeTarget->GetText(), "The Hungry Hill");
    EXPECT_FALSE(ArePanelsHome());
    Play("tap SkipEntrance\nrun 0.5\nsee no object bossNameBoard");
    Until([] { return stage()->IsPlaying(); }, 3);
    Play("run 0.5");
    EXPECT_TRUE(ArePanelsHome());
    EXPECT_EQ(ui().bossBreak->CurActor(), stage()->bossActor);

    // A text that no table has stands for itself.
    for (const auto& [text, name, title] :
         {std::tuple("\"old\" one", " one", "old"), {"one \"old", "", ""}, {"불・\"재\"", "불", "재"}}) {
        ui().ActiveBossNameBorad(nullptr, text, false);
        EXPECT_EQ(ui().BossName->localizeTarget->GetText(), name);
        EXPECT_EQ(ui().BossTitleName->localizeTarget->GetText(), title);
    }
}

// Or he would be shot in his sleep, without his entrance and his bars.
TEST_F(BattleInterfaceTest, EveryBossWakesForHeroesWhoFightFromAfar) {
    Enter();
    OpenAllMaps();
    for (const int32_t place : {3, 5, 101, 1502, -5}) {  // floors below 0
        SCOPED_TRACE(place);
        place > 0 ? Begin(place) : BeginFloor(-place);
        stage()->FindPlayerBySerialID(1)->actorStatus().SetCurHP(0, true, nullptr);
        Until(
            [] {
                if (stage()->IsPlaying() && !stage()->bossActor) Kill(ActorType::Enemy);
                return stage()->bossActor != nullptr;
            },
            120);
        Play("run 1");
        EXPECT_NE(stage()->GetBossActor(ActorType::Enemy)->curState, ActorStateType::IdleReady);
        handle().TrySurrenderBattle();
        UntilMapIsOver();
    }
}

TEST_F(BattleInterfaceTest, LinesAndAlarmsTakeTurnsAndNoneOutlivesARestart) {
    BeginStill();
    ui().OnBattleMsg("one", "Portrait_Mark_Normal");
    ui().OnBattleMsg("two", "Portrait_Lion_Normal");
    for (const char* key : {"first", "b", "c", "d", "e", "sixth"}) ui().SetAlarmMsg(key);
    Play(R"(
        run 0.9
        see text Mark
        see text sixth
        see no text first
        run 0.3
        see text two
    )");
    ui().SetAlarmMsg("later");
    Play(R"(
        run 2
        see no text sixth
        see text later
        run 1.1
        see no text later
        see text two
        run 0.3
        see no object battleMsgObj
    )");

    ui().OnBattleMsg("three", "Portrait_Mark_Normal");
    ui().SetAlarmMsg("seventh");
    ui().SetHideObject(true);
    Play("run 2 frames");
    EXPECT_TRUE(ArePanelsHome());  // they were
    ui().SetHideObject(false);
    Play("run 0.2");
    ui().ReStart();
    Play("see no object battleMsgObj\nsee no text seventh");
    EXPECT_TRUE(ArePanelsHome());
    ui().OnBattleMsg("four", "Portrait_Mark_Normal");
    Play("wait text four 0.2");

    ui().BattleTime(6000);
    Play("see text 100:00");
    EXPECT_EQ(BattleUI::GetFieldStepText(5, 3), "Area 3/3");
}

// The picture is dark for a moment, and the dark takes all taps.
TEST_F(BattleInterfaceTest, APauseAsTheAreaChangesShowsItsPage) {
    showsResults = true;
    Enter();
    for (const int32_t frames : {1, 4, 8, 12}) {
        SCOPED_TRACE(frames);
        Begin(1);
        Until([] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return static_cast<bool>(Scenes::FindObject("fadeinout(Clone)"));
        });
        Play(FormatText("run {0} frames", frames));
        Scenes::FindComponent<BattlePauseButton>()->TogglePause();
        Play("run 1\nsee text Paused\ntap Resume");
        UntilSectorPlays(1);
        handle().TrySurrenderBattle();
        Play("wait text Defeat\nrun 3");
    }
}

TEST_F(BattleInterfaceTest, TheBarAndBannerOfWholeTeams) {
    BeginStill();
    const Ref<Actor> first = Slot(0).CurActor(), second = Slot(1).CurActor();
    PVPHPBarProcess team;
    for (const Ref<Actor>& hero : {first, second, first}) team.AddActor(hero);
    SetHealth(second, 0.3337f);
    team.UpdateHP(second);
    EXPECT_EQ(team.GetCurHP(), 1333);
    team.RemoveActor(first);
    EXPECT_EQ(team.GetCurHP(), 333);

    Helper_Effect::LoadExpeditionActorChange(first, second);
    Play(R"(
        see window ExpeditionActorChange
        run 2.1
        see no window ExpeditionActorChange
    )");
}

TEST_F(BattleInterfaceTest, OneButtonCanShowTheFiredSkillAndThenTheNext) {
    BeginByHand(1);
    AddMonster();
    ActorSkillSlotScroll& group = *Slot(0).actorskillSlotGroup;
    group._showNextActiveSkillMode = true;
    const Ref<Actor> hero = Slot(0).CurActor();
    const SkillList& skills = hero->actorSkill().ActiveSkillList();
    ActorSkillSlot& button = *group.ActorSkillSlotList[0];
    hero->actorSkill().SetSkillEnergy(100);
    button.OnActiveSkill();
    Until([&] { return skills[0]->isCool; }, 10);
    Play("run 0.2");
    EXPECT_EQ(button.GetCurSkillInfo(), skills[0]);
    EXPECT_FALSE(Shows(button.skillCoolingImage));
    Until([&] { return button.GetCurSkillInfo() == skills[1]; }, GameDB::SkillGlobalCooltime + 0.5f);

    // A hero's own switch is remembered under his name.
    const auto toggle = Add<ActorSkillAutoButton>();
    toggle->Init(hero);
    toggle->ToggleAutoButton();
    hero->actorSkill()._isAuto = false;
    Add<ActorSkillAutoButton>()->Init(hero);
    EXPECT_TRUE(hero->actorSkill()._isAuto);
}

TEST_F(BattleInterfaceTest, SwitchesHideBarsAndPanels) {
    BeginStill();
    const Ref<Actor> monster = AddMonster();
    monster->ShowHUD(true);
    const auto tone = Add<BattleThridThon>();
    tone->_objThridThon = ui().rightTopRect->GetObject();
    const auto options = Add<ActorGameOption>(false);
    CombatOptionToggle& toggles = options->_combatOptionToggle;
    toggles = {.ToggleHpBar = Add<Toggle>(), .ToggleThirdTone = Add<Toggle>()};
    for (const bool isOn : {false, true}) {
        options->GetObject()->SetActive(true);
        for (const Ref<Toggle>& toggle : {toggles.ToggleHpBar, toggles.ToggleThirdTone}) {
            EXPECT_NE(toggle->IsOn(), isOn);
            Helper_UI::SetToggleOn(toggle, isOn);
        }
        options->GetObject()->SetActive(false);
        EXPECT_EQ(Shows(monster->hpBarUI), isOn);
        EXPECT_EQ(Shows(ui().rightTopRect), isOn);
    }

    const auto follower = Add<HidePveUI>(), starter = Add<HidePveUI>();
    follower->_DoHideToggleOnStart = false;
    follower->_targetObjs = {ui().leftTopRect->GetObject()};
    Play("run 2 frames\nsee no object leftTopRect");
    starter->onToggleHideBtn();
    Play("run 1 frames\nsee object leftTopRect");
}

TEST_F(BattleInterfaceTest, ARaidPanelWaitsForItsBossAndABannerGoesEvenInAPause) {
    BeginStill();
    const auto panel = Add<BattleRaidFieldGroupUI>();
    panel->bossHPBar = Add<BossHPBarUI>();
    const Ref<Slider> health = panel->bossHPBar->_HpSlider = Add<Slider>();
    panel->Init(stage());
    const Ref<Actor> boss = AddMonster(1, ActorFlag::Boss);
    SetHealth(boss, 0.5f);
    SetHealth(AddMonster(), 0.2f);
    EXPECT_NEAR(health->GetValue(), 0.5f, 0.01f);
    panel->Init(nullptr);
    SetHealth(boss, 0.1f);
    EXPECT_NEAR(health->GetValue(), 0.5f, 0.01f);
    EXPECT_FALSE(Shows(panel));

    const auto slot = Add<BattleBossSkillSlot>();
    slot->skillCoolingImage = Add<Image>();
    slot->skillCoolingText = Add<Text>();
    slot->ChangedSkillStack(nullptr, 3, 5);
    Errors();  // it tells the developer of every change
    Play("run 0.3");
    EXPECT_FLOAT_EQ(slot->skillCoolingImage->GetFill(), 0.4f);
    EXPECT_EQ(slot->skillCoolingText->GetText(), "2");

    const auto banners = Add<BattleConditionGroup>();
    banners->ConditionGroup = {Add<BattleCondition>(false)};
    banners->StartBattleCondition(ConditionType::fail, "it has none");
    EXPECT_FALSE(Shows(banners->ConditionGroup[0]));
    banners->StartBattleCondition(ConditionType::Start, "hold out");
    Time::SetScale(0);
    Play("run 4.5");
    EXPECT_TRUE(Shows(banners->ConditionGroup[0]));
    Play("run 0.6");
    EXPECT_FALSE(Shows(banners->ConditionGroup[0]));
}
