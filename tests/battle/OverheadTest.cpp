/*
 * Checks what is drawn above a unit: the texts of hits, the health bar and the speech bubble. Each
 * test acts through the unit or its status, lets the battle run for some steps and then reads the
 * UI objects that hang on the unit. Timing is counted in steps of a twenty-fifth of a second, so
 * the number of steps decides whether a text is still expected.
 */
#include <gmock/gmock.h>

#include "battle/actor/ActorStatus.h"
#include "battle/hud/ActorDialog.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/hud/ActorInfluence.h"
#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "support/BattleField.h"

namespace {

using ::testing::ElementsAre;

struct OverheadTest : ::testing::Test, BattleField {
    void TearDown() override { EXPECT_EQ(Errors(), ""); }

    static std::vector<std::string> TextsOver(const Ref<Actor>& unit) {
        std::vector<std::string> texts;
        // Only texts that still hang under the unit's influence object are found, so an empty
        // result means that all of them have gone.
        for (const Ref<Text>& text : unit->influnceObject->GetObject()->GetComponentsInChildren<Text>())
            texts.push_back(text->GetVisibleText());
        return texts;
    }
    static bool HasBar(const Ref<Actor>& unit) { return unit->hpBarUI->GetObject()->IsActive(); }

    const Ref<Actor> monster = AddMonster(5010, {});
};

TEST_F(OverheadTest, EachKindOfHitHasItsTextWhichGoesByItself) {
    const std::pair<HitType, const char*> cases[] = {
        {HitType::Miss, "Miss"},     {HitType::Dodge, "12"},        {HitType::Critical, "12!"},
        {HitType::Normal, "12"},     {HitType::Block, "Blocked"},   {HitType::Absorb, "Absorbed"},
        {HitType::Immune, "Immune"}, {HitType::ImmuneCC, "Immune"}, {HitType::ImmuneForceMove, "Unmoved"},
        {HitType::Heal, "+12"},      {HitType::Reflection, "12"},   {HitType::Immortal_struck, "Immortal"}};
    // Every type gets the same value 12, which shows the types that print it and those that print
    // a word instead. The 40 steps at the end clear the text away; otherwise the next round would
    // find two.
    for (const auto& [type, text] : cases) {
        monster->actorStatus().PrintInfluence(type, 12, InfluenceType::None);
        RunSteps(5);
        EXPECT_THAT(TextsOver(monster), ElementsAre(text));
        RunSteps(40);
        EXPECT_THAT(TextsOver(monster), ElementsAre());
    }
}

TEST_F(OverheadTest, ABurstOfTextsComesOneByOneAndStandsStillInAPause) {
    for (const int32_t value : {1, 2, 3})
        monster->actorStatus().PrintInfluence(HitType::Normal, value, InfluenceType::None);
    // The first text is there at once and the second within six steps, while the third still
    // waits. With the time scale at 0, a hundred steps neither bring the third nor take the first
    // away.
    EXPECT_THAT(TextsOver(monster), ElementsAre("1"));
    RunSteps(6);
    EXPECT_THAT(TextsOver(monster), ElementsAre("1", "2"));
    Time::SetScale(0);
    RunSteps(100);
    EXPECT_THAT(TextsOver(monster), ElementsAre("1", "2"));
}

TEST_F(OverheadTest, TextsOfUnitsThatStandTogetherKeepClearOfEachOther) {
    const std::vector<Ref<Actor>> crowd = {monster, AddMonster(5010, {}), AddMonster(5010, {})};
    for (const HitType type : {HitType::Absorb, HitType::Normal}) {
        for (const Ref<Actor>& unit : crowd)
            unit->actorStatus().PrintInfluence(type, 12, InfluenceType::None);
        RunSteps(5);
        std::vector<Vector3> places;
        // A text's place is its offset on the canvas added to that of its unit's influence object,
        // which makes texts of different units comparable. All three monsters stand on one spot,
        // so without spreading the sums would coincide.
        for (const Ref<Actor>& unit : crowd)
            for (const Ref<ActorInfluence>& text :
                 unit->influnceObject->GetObject()->GetComponentsInChildren<ActorInfluence>())
                places.push_back(unit->influnceObject->GetLocalPosition() +
                                 text->canvasTransform->GetLocalPosition());
        // With exactly one text for each unit, the loops below compare all three pairs.
        ASSERT_EQ(places.size(), crowd.size());
        for (size_t i = 1; i < places.size(); ++i)
            for (size_t j = 0; j < i; ++j)
                EXPECT_GT(Vector3::Distance(places[i], places[j]), 20) << i << " " << j;
        RunSteps(40);
    }
}

TEST_F(OverheadTest, OnlyMonstersShowABarAndAReusedOneIsNotHidden) {
    EXPECT_FALSE(HasBar(AddHero(1, {-19, 0, 0})));
    const Ref<Actor> boss = AddMonster(6010, {19, 0, 0}, 1, ActorFlag::Boss);
    boss->ShowHUD(true);
    EXPECT_FALSE(HasBar(boss));

    ActorStatus& status = monster->actorStatus();
    status.SetCurHP(status.GetMaxHP() / 2, false, nullptr);
    // The front bar drops to half at once, while the second bar starts from full and has followed
    // within 14 steps, a little over half a second.
    EXPECT_NEAR(monster->hpBarUI->hpBarImage->GetFill(), 0.5, 0.01);
    EXPECT_EQ(monster->hpBarUI->HpBarDecImage->GetFill(), 1);
    RunSteps(14);
    EXPECT_NEAR(monster->hpBarUI->HpBarDecImage->GetFill(), 0.5, 0.01);

    // A hide with true is not undone by a show with false. The monsters of the next fight must
    // have their bars even though this one was left hidden.
    monster->HideHUD(true);
    monster->ShowHUD(false);
    EXPECT_FALSE(HasBar(monster));
    NewFight(1);
    for (const float z : {0.0f, 2.0f, 4.0f}) EXPECT_TRUE(HasBar(AddMonster(5010, {0, 0, z})));
}

TEST_F(OverheadTest, ABubbleStaysForItsTimeFromTheLastLine) {
    monster->ShowDialog("hit_miss", 1);
    RunSteps(20);
    // The second line comes after 0.8 seconds and starts the one second anew. At 1.6 seconds the
    // bubble is still there, 0.8 seconds after that line; eight more steps make it 1.12, and it is
    // gone.
    monster->ShowDialog("hit_block", 1);
    RunSteps(20);
    ASSERT_TRUE(monster->dialogUI);
    EXPECT_EQ(monster->dialogUI->dialogText->GetText(), "Blocked");
    RunSteps(8);
    EXPECT_FALSE(monster->dialogUI);
}

}  // namespace
