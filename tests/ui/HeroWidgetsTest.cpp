#include <set>

#include "ItemWorld.h"
#include "Look.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/space/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/WidgetAnimator.h"
#include "roster/heroes/ActorDataList.h"
#include "screens/heroes/info/HeroInfoWindow_View.h"
#include "screens/heroes/info/HeroNameTypeUI.h"
#include "screens/heroes/info/LobbySkillSlot.h"
#include "screens/heroes/prepare/ActorDeploymentUI.h"
#include "screens/heroes/prepare/BattleActorSlotGroupUI.h"
#include "screens/heroes/prepare/CombatPrepareActorList.h"
#include "screens/heroes/prepare/EnemyTeamUI.h"
#include "screens/heroes/widgets/ActorCardSlotUI.h"
#include "screens/heroes/widgets/ActorClassUI.h"
#include "screens/heroes/widgets/ActorGradeUI.h"
#include "screens/heroes/widgets/ActorMarks.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "screens/heroes/widgets/HeroWidgets.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_SkillTalentType;
using Class = GDE_ActorClassType;

struct HeroWidgetsTest : ItemWorld {
    template <class T> Ref<T> Piece(const std::string& name, Vector2 place = {100, -100}) {
        return Place(name, place)->GetComponent<T>();
    }
    template <class T> static Ref<T> Make() {
        return SceneObject::CreateRectangle("Part", UIMgr::Instance()->canvasTransform())->AddComponent<T>();
    }
    static bool Shows(const Ref<Component>& part) { return part->GetObject()->IsActive(); }
};

TEST_F(HeroWidgetsTest, BadgesAndTabsFollowClassAndStyle) {
    const auto badge = Piece<ActorClassUI>("ClassBadge");
    const struct {
        Class type;
        std::vector<Ref<Sprite>> sprites;
    } classes[] = {
        {Class::Warrior,
         {badge->styleBasic, badge->styleBreaker, badge->styleAttacker, badge->styleDefender}},
        {Class::Cleric,
         {badge->styleBasic, badge->styleDefender, badge->styleController, badge->styleAttacker}},
        {Class::Ranger, {badge->styleBasic, badge->styleAttacker, badge->styleBreaker, badge->styleBuster}}};
    for (const auto& [type, sprites] : classes)
        for (const GDE_SkillTalentType style : {Basic, Spec1, Spec2, Spec3}) {
            badge->SetClassImage(type, style, true);
            EXPECT_EQ(badge->classImage->GetSprite(), sprites[static_cast<size_t>(ToInt(style) - 1)]);
        }
    badge->SetClassImage(Class::Rogue, Spec1, false);
    badge->SetClassImage(Class::Warrior, End, false);
    EXPECT_EQ(badge->classImage->GetSprite(), badge->styleBuster);
    EXPECT_EQ(badge->classImage->GetColor(), Color::white);

    badge->styleBursterOn = badge->styleBuster;
    badge->styleBreakerOff = badge->styleBreaker;
    EXPECT_EQ(badge->GetSkillTab_OnOff(Class::Ranger, Spec3),
              (std::vector<Ref<Sprite>>{nullptr, nullptr, badge->styleBreaker, badge->styleBuster}));
    EXPECT_TRUE(badge->GetSkillTab_OnOff(Class::Rogue, Basic).empty());
}

TEST_F(HeroWidgetsTest, StarsAndBarsKeepToTheirRange) {
    const auto stars = Piece<ActorGradeUI>("GradeStars");
    for (const auto& [grade, shown] : {std::pair(3, 3u), {5, 5u}, {6, 0u}, {1, 1u}, {0, 0u}, {-1, 0u}}) {
        stars->SetGrade(grade);
        EXPECT_EQ(stars->GetObject()->GetComponentsInChildren<Image>().size(), shown) << grade;
    }
    const auto bar = Make<ActorExp>();
    bar->expImage = Make<Image>();
    bar->exp1Text = Make<Text>();
    bar->expTextList = {bar->exp1Text->GetObject()};
    bar->SetCurExp(999);
    EXPECT_EQ(bar->expImage->GetFill(), 0);
    EXPECT_FALSE(bar->exp1Text->IsRich());
    bar->SetMaxExp(6'000'000);
    bar->SetCurExp(1'500'000);
    EXPECT_EQ(bar->expImage->GetFill(), 0.25f);
    EXPECT_EQ(bar->exp1Text->GetVisibleText(), "1,500K");

    const auto range = Make<GradeMinMax>();
    range->minGrade = Make<ActorGradeUI>();
    range->minGrade->GetTransform().SetLocalScale(Vector3::one * 0.5f);
    range->waveText = Make<Text>();
    range->maxGrade = Make<ActorGradeUI>();
    range->Init(3, 5);
    EXPECT_EQ(range->waveText->GetRect().GetAnchoredPosition().x, 104);
    EXPECT_EQ(range->maxGrade->GetObject()->GetRect().GetWidth(), 330);
}

TEST_F(HeroWidgetsTest, CardsAndSlotsKeepNothingOfWhomTheyShowedBefore) {
    OpenScreen();
    const auto card = Piece<ActorCardSlotUI>("ActorCard");
    const auto slot = Piece<ActorSlotUI>("ActorSlot", {440, -100});
    card->Init(Hero(1), false, 0);
    slot->Init(Hero(2), Spec2);
    Piece<ActorGradeUI>("GradeStars", {580, -100})->SetGrade(4);
    Look("team-widgets");
    EXPECT_EQ(Read(card), "Mark|Blade of the Border|Lv. " + std::to_string(Hero(1)->actorLevel()));
    EXPECT_TRUE(card->enterImage->IsActive() && Shows(slot->actorClassUI));

    slot->Init(5010, 7, 0, true, 1);
    EXPECT_FALSE(Shows(slot->actorClassUI));
    EXPECT_EQ(slot->curActorData(), nullptr);
    card->Init(4711, 1, 0, false, 1);
    EXPECT_EQ(Read(card), "");
    card->Init(Hero(1), false, 0);
    EXPECT_TRUE(Shows(card->actorNameText) && Shows(card->actorClassUI));
}

TEST_F(HeroWidgetsTest, EnemiesShowOnceForEachKindWithTheBorderOfTheirGrade) {
    const auto list = Make<EnemyTeamUI>();
    list->tempActorSlot = Place("ActorSlot");
    list->parentTr = list->GetObject();
    list->Init(101, false);
    list->Init(3, false);
    const auto slots = list->GetObject()->GetComponentsInChildren<ActorSlotUI>();
    std::set<int32_t> kinds;
    for (const Ref<ActorSlotUI>& slot : slots) {
        EXPECT_TRUE(kinds.insert(slot->actorID()).second);
        EXPECT_EQ(slot->curBattleActorData.actorID, slot->actorID());
        EXPECT_EQ(Shows(slot->bossTagBg), slot->curScript()->ActorGradeType != GDE_ActorGradeType::Normal);
    }
    ASSERT_GT(kinds.size(), 1u);
    EXPECT_EQ(slots[0]->bossTagBg->GetSprite(), slots[0]->bossTagSprite);
}

TEST_F(HeroWidgetsTest, GroupsFillTheSlotsThatTheyHave) {
    const std::vector slots{Piece<ActorSlotUI>("ActorSlot"), Piece<ActorSlotUI>("ActorSlot")};
    const auto group = Make<BattleActorSlotGroupUI>();
    group->actorSlotArray = {slots[0], nullptr, slots[1]};
    BattleActorDataGroup team;
    for (const uint64_t serial : {1u, 2u, 3u, 1u})
        team.actorList.push_back(BattleActorData::OfHero(*Hero(serial), 0));
    team.actorList[0].defaultHealth = 0;
    team.actorList[2].defaultHealth = 1;
    group->Init(team, false, true);
    EXPECT_TRUE(slots[0]->IsDead() && !slots[1]->IsDead());
    group->Init(std::vector{Hero(2)});
    EXPECT_EQ(group->GetSlotIndex(1030), 2);
    team.actorList[0].actorSerial = 99;
    group->Init(team, true, false);
    EXPECT_EQ(slots[0]->actorID(), 0);
    EXPECT_EQ(group->GetSlotIndex(Hero(3)), 2);
    EXPECT_EQ(group->GetSlotIndex(0), -1);

    const auto layout = Make<ActorDeploymentUI>();
    layout->fourthList = slots;  // too short
    layout->Init(team.actorList);
    EXPECT_EQ(slots[1]->actorID(), 1020);
    team.actorList.resize(6);
    Log::SetDebugBuild(true);
    layout->Init(team.actorList);
    EXPECT_TRUE(Shows(layout) && !Shows(slots[0]) && !Shows(slots[1]));
    EXPECT_EQ(Errors(), "invalid memberCount : 6\n");
    log.lines.clear();
}

TEST_F(HeroWidgetsTest, TheListOfOtherHeroesRemembersOrderAndDirection) {
    ActorDataMgr::Instance()->AddActor(77, 1020, 0, 0);
    const auto list = Make<CombatPrepare_ActorList>();
    EXPECT_EQ(list->GetActorDataList()->actorList(), std::vector{Hero(77)});
    list->OnClickAlign(1);
    EXPECT_EQ(list->GetActorDataList()->curAlignType(), ActorDataAlignType::Combat);
    list->OnClickAlign(3);
    list->OnClickAlignArrow();
    EXPECT_EQ(list->GetActorDataList()->curAlignType(), ActorDataAlignType::Level);
    EXPECT_TRUE(list->GetCombatPrepareAlignState(ActorDataAlignType::Combat));
    EXPECT_FALSE(list->GetCombatPrepareAlignState(ActorDataAlignType::Level));
}

TEST_F(HeroWidgetsTest, TheHeroViewFollowsTheSelection) {
    const auto view = Make<HeroInfoWindow_View>();
    for (Ref<HeroNameTypeUI>* name : {&view->defaultNameType, &view->teamNameType}) {
        *name = Make<HeroNameTypeUI>();
        (*name)->GetObject()->AddComponent<Text>();
        (*name)->heroName = (*name)->GetObject()->AddComponent<LocalizeString>();
    }
    ActorDataMgr::Instance()->AddActor(77, 1020, 0, 0);
    ActorDataMgr::Instance()->SetSelectedActorData(Hero(3));
    EXPECT_EQ(Read(view->teamNameType) + "/" + Read(view->defaultNameType), "Eye of the Forest Scarlet/");
    ActorDataMgr::Instance()->SetSelectedActorData(Hero(77));
    EXPECT_EQ(Read(view->teamNameType) + "/" + Read(view->defaultNameType), "/Voice of the Abbey Lion");
}

TEST_F(HeroWidgetsTest, SkillSlotsOpenByGradeAndFillWithEnergy) {
    const auto slot = Make<LobbySkillSlot>();
    const auto closed = slot->GetObject()->AddComponent<TooltipData_SkillClose>();
    const auto open = slot->GetObject()->AddComponent<TooltipData_Skill>();
    const auto group = Make<LobbySkillSlotGroup>();
    group->skillSlotArray = {nullptr, nullptr, slot};
    const auto skill = GameDB::Instance()->FindSkill(1011);
    group->SetSkillSlot(3, skill, 2);
    group->SetSkillSlot(2, skill, 2);
    EXPECT_EQ(closed->activateParam1, "3");
    EXPECT_EQ(open->skillID, 0);

    slot->_skillCoolingImage = Make<Image>();
    slot->_activeEffect = Make<Image>()->GetObject();
    slot->_collingImage = Make<Image>()->GetObject();
    slot->_masterSkillReadyAnimator = Make<WidgetAnimator>();
    slot->SetCool(0);
    slot->SetMasterSkill(true);
    ASSERT_GT(skill->EnergyCost, 0);
    for (const float part : {0.25f, 1.0f, 2.0f, 0.5f}) {
        slot->UpdateCollValue(part * static_cast<float>(skill->EnergyCost));
        EXPECT_FLOAT_EQ(slot->_skillCoolingImage->GetFill(), std::max(1 - part, 0.0f));
        EXPECT_EQ(slot->_activeEffect->IsActive(), part >= 1);
        EXPECT_EQ(slot->_collingImage->IsActive(), part < 1);
    }
    slot->borderText = Make<Text>();
    slot->SetBorder(GameDB::Instance()->FindSkill(8001));
    EXPECT_EQ(slot->borderText->GetText(), "Passive");
}

}  // namespace
