#include "Rigging.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "battle/states/ActorFSM_End.h"
#include "battle/states/targeting/SplashTargetFinder.h"

namespace {

using Type = GDE_TargetType;
using Order = GDE_TargetPriorityType;

// Units go by letters: capitals are on the player's side.
struct TargetingTest : RiggedField {
    Ref<Actor> Place(char name, const Vector3& place, ActorFlag flag = ActorFlag::None, int32_t level = 1) {
        return units[name] =
                   AddDummy(place, std::isupper(name) ? ActorType::Player : ActorType::Enemy, flag, level);
    }
    std::string Names(const ActorRefs& list) {
        std::string names;
        for (const Ref<Actor>& unit : list)
            for (const auto& [name, known] : units)
                if (known == unit) names += name;
        return names;
    }
    static GDS_Skill Row(Type type, Order order, int32_t maximum = 9) {
        return {.TargetType = type, .TargetPriorityType = order, .SkillRange = 5, .MaxMultiTarget = maximum};
    }
    std::string Targets(const GDS_Skill& row) {
        return Names(units['A']->actorSkill().FindTargetList(NewSkill(row)));
    }

    std::map<char, Ref<Actor>> units;
};

TEST_F(TargetingTest, TheTargetTypeChoosesTheGroupAndACharmTurnsOnlyItsEnemies) {
    Place('A', {0, 0, 0});
    Place('B', {2, 0, 0});
    Place('a', {4, 0, 0});
    Place('b', {6, 0, 0}, ActorFlag::Boss);
    Place('c', {8, 0, 0}, ActorFlag::Boss | ActorFlag::EventActor);
    Place('d', {10, 0, 0})->ChangeState(ActorFSM_Die::Instance());
    const struct {
        Type type;
        const char *group, *charmed;
    } cases[] = {{Type::Self, "A", "A"},
                 {Type::Friend, "AB", "AB"},
                 {Type::OtherFriend, "B", "B"},
                 {Type::Enemy, "abc", "B"},
                 {Type::ExceptMainEnemy, "abc", "B"},
                 {Type::ExceptSplashMain, "abc", "B"},
                 {Type::All, "ABabc", "ABabc"},
                 {Type::Boss, "b", "b"},
                 {Type::None, "", ""}};
    for (const auto& c : cases) EXPECT_EQ(Targets(Row(c.type, Order::Distance)), c.group) << EnumName(c.type);
    Afflict(units['A'], GDE_ConditionType::CC_Charm, 5);
    for (const auto& c : cases)
        EXPECT_EQ(Targets(Row(c.type, Order::Distance)), c.charmed) << EnumName(c.type);
}

TEST_F(TargetingTest, ThePriorityOrdersThem) {
    Place('A', {0, 0, 0});
    const auto add = [&](char name, float x, int32_t level, float health, float defense, float slowness) {
        const Ref<Actor> unit = Place(name, {x, 0, 0}, ActorFlag::None, level);
        unit->actorAbility().IncAbility(AbilityFromType::Affect_Self, GDE_AbilityType::AddPdef, defense);
        unit->actorAbility().IncAbility(AbilityFromType::Affect_Self,
                                        GDE_AbilityType::RatioMoveSpeedReduction, slowness);
        unit->actorStatus().SetCurHP(
            static_cast<int32_t>(health * static_cast<float>(unit->actorStatus().GetMaxHP())), true, nullptr);
    };
    add('a', 6, 20, 0.9f, 1000, 30);
    add('b', 3, 30, 0.5f, 5000, 10);
    add('c', 9, 10, 0.2f, 9000, 20);
    const std::pair<Order, const char*> cases[] = {{Order::Distance, "bac"},
                                                   {Order::DistanceDesc, "cab"},
                                                   {Order::RandomRepeatable, "bac"},
                                                   {Order::TargetHP, "cba"},
                                                   {Order::TargetHPDesc, "abc"},
                                                   {Order::TargetDefense, "abc"},
                                                   {Order::TargetDefenseDesc, "cba"},
                                                   {Order::TargetAttackPower, "cab"},
                                                   {Order::TargetAttackPowerDesc, "bac"},
                                                   {Order::TargetMagicPower, "cab"},
                                                   {Order::TargetMagicPowerDesc, "bac"},
                                                   {Order::TargetMoveSpeed, "acb"},
                                                   {Order::TargetMoveSpeedDesc, "bca"}};
    for (const auto& [order, expected] : cases)
        EXPECT_EQ(Targets(Row(Type::Enemy, order)), expected) << EnumName(order);

    for (const Order none :
         {Order::None, Order::PrevTarget, Order::TargetRange, Order::Element, Order::DistanceElement})
        EXPECT_EQ(Targets(Row(Type::Enemy, none)), "") << EnumName(none);
    std::erase_if(log.lines,
                  [](const auto& line) { return line.text.starts_with("Skill priorityType is None"); });

    std::set<std::string> shuffles;
    for (int32_t i = 0; i < 100; ++i) shuffles.insert(Targets(Row(Type::Enemy, Order::Random)));
    EXPECT_THAT(shuffles, testing::ElementsAre("abc", "acb", "bac", "bca", "cab", "cba"));
}

TEST_F(TargetingTest, AForcedTargetLeadsTheCurrentOneIsKeptAndTheRootedReachOnlySoFar) {
    const Ref<Actor> owner = Place('A', {0, 0, 0});
    Place('a', {2, 0, 0});
    Place('b', {4, 0, 0});
    Place('c', {12, 0, 0});

    owner->SetActionTarget(units['b']);
    EXPECT_EQ(Targets(Row(Type::Enemy, Order::Distance, 2)), "ba");
    EXPECT_EQ(Targets(Row(Type::Enemy, Order::RandomRepeatable, 2)), "ab");
    owner->SetActionTarget(units['c']);
    EXPECT_EQ(Targets(Row(Type::Enemy, Order::Distance, 2)), "ab") << "it is out of range";

    owner->SetForceTarget(units['c']);
    EXPECT_EQ(Targets(Row(Type::Enemy, Order::Distance, 1)), "c");
    EXPECT_EQ(Targets(Row(Type::Friend, Order::Distance)), "A");
    Afflict(owner, GDE_ConditionType::CC_Root, 5);
    EXPECT_EQ(Targets(Row(Type::Enemy, Order::Distance)), "ab");
}

TEST_F(TargetingTest, APassiveSkillAnswersItsCauserOnlyIfHeFitsAndLives) {
    const Ref<Actor> owner = Place('A', {0, 0, 0});
    Place('B', {2, 0, 0});
    Place('a', {15, 0, 0});
    Place('d', {4, 0, 0})->ChangeState(ActorFSM_Die::Instance());
    ActorSkillTarget finder;
    finder.Init(owner);
    const std::pair<Type, const char*> cases[] = {{Type::Self, "A"},        {Type::Friend, "AB"},
                                                  {Type::OtherFriend, "B"}, {Type::Enemy, "a"},
                                                  {Type::All, "ABa"},       {Type::Boss, ""}};
    for (const auto& [type, expected] : cases) {
        std::string answered;
        for (const auto& [name, causer] : units) {
            finder.FindPassiveProcTargets(NewSkill(Row(type, Order::PrevTarget)), causer, false);
            answered += Names(finder.PassiveProcTargetList());
        }
        EXPECT_EQ(answered, expected) << EnumName(type);
    }
}

TEST_F(TargetingTest, TheAreaPointsAtTheMainTarget) {
    const Ref<Actor> owner = Place('A', {0, 0, 0});
    const float radius = owner->GetRadius();
    Place('m', {2, 0, 0});
    Place('b', {-2.5f, 0, 0});                  // behind
    Place('s', {0.5f, 0, 3});                   // at the side
    Place('f', {3, 0, -3 - radius});            // beyond 45°, but not its flank
    Place('l', {4.8f, 0, 1 + radius - 0.05f});  // just touches a line of width 2
    Place('o', {5, 0, -1 - radius - 0.05f});    // just does not
    Place('x', {12, 0, 0});
    const std::pair<GDE_AreaEffectType, const char*> cases[] = {{GDE_AreaEffectType::None, "mbsflox"},
                                                                {GDE_AreaEffectType::Circle, "mbsflo"},
                                                                {GDE_AreaEffectType::Front, "msflo"},
                                                                {GDE_AreaEffectType::Arc, "mflo"},
                                                                {GDE_AreaEffectType::Line, "ml"}};
    for (const auto& [area, expected] : cases) {
        GDS_Skill row = Row(Type::Enemy, Order::Distance);
        row.AreaEffectType = area;
        row.AreaEffectRange = 2;
        owner->actorSkill().UpdateNearTargets(NewSkill(row), units['m'], true);
        EXPECT_EQ(Names(owner->actorSkill().TargetList()), expected) << EnumName(area);
    }
}

TEST_F(TargetingTest, ASplashIsMeasuredFromTheRimOfItsVictim) {
    Place('A', {0, 0, 1});
    const float radius = Place('v', {0, 0, 0})->GetRadius();
    Place('a', {2 + radius - 0.05f, 0, 0});
    Place('x', {-2 - radius - 0.05f, 0, 0});
    Place('b', {0, 0, -1});
    const auto splash = [&](float range, int32_t maximum) {
        return Names(SplashTargetFinder().FindSplashTargets_WithVictim(
            units['v'], NewSkill({.SplashRange = range, .AreaEffectMaxTarget = maximum})));
    };
    EXPECT_EQ(splash(2, 9), "vab");
    EXPECT_EQ(splash(2, 2), "va");
    EXPECT_EQ(splash(2, 1), "v");
    EXPECT_EQ(splash(0, 9), "v");
    units['v']->ChangeState(ActorFSM_Revive::Instance());
    EXPECT_EQ(splash(2, 9), "ab");
}

}  // namespace
