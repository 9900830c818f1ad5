#include <gtest/gtest.h>

#include <random>

#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/Window.h"
#include "engine/space/BoxCollider.h"
#include "engine/space/StepBlend.h"
#include "engine/space/TriggerVolume.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"
#include "engine/walk/WalkLayers.h"
#include "engine/walk/WalkObstacle.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

constexpr float step = 0.04f;

template <class T> Ref<T> Put(const Vector3& at) {
    const Ref<SceneObject> object = SceneObject::Create("unit");
    object->GetTransform().SetPosition(at);
    return object->AddComponent<T>();
}

Ref<WalkAgent> Agent(const Vector3& at) {
    const Ref<WalkAgent> agent = Put<WalkAgent>(at);
    agent->radius = 0.5f;
    agent->speed = 5;
    agent->angularSpeed = 720;
    return agent;
}

Ref<WalkObstacle> Obstacle(const Vector3& at, float radius = 0.2f) {
    const Ref<WalkObstacle> obstacle = Put<WalkObstacle>(at);
    obstacle->radius = radius;
    obstacle->height = 2;
    return obstacle;
}

Vector3 PlaceOf(const Ref<Component>& unit) { return unit->GetTransform().GetPosition(); }
float Distance(const Ref<Component>& unit, const Vector3& to) { return Vector3::Distance(PlaceOf(unit), to); }

void Steps(int count) {
    for (int i = 0; i < count; ++i) WalkGround::Step(step);
}

void AddStrip(WalkLayers& layers, float fromX, float fromY, float toX, float toY) {
    layers.AddTriangle({fromX, fromY, -10}, {fromX, fromY, 10}, {toX, toY, 10});
    layers.AddTriangle({fromX, fromY, -10}, {toX, toY, 10}, {toX, toY, -10});
}

// A wall along x = 0 with a gate of 3 m in its middle.
void LoadGate() {
    WalkLayers layers;
    AddStrip(layers, -10, 0, 10, 0);
    for (const float side : {-1.0f, 1.0f})
        layers.AddBlocker(
            {{-0.3f, 0, 1.5f * side}, {-0.3f, 0, 11 * side}, {0.3f, 0, 11 * side}, {0.3f, 0, 1.5f * side}},
            -1, 2);
    WalkGround::Load(layers.Build());
}

struct WalkTest : ::testing::Test {
    WalkTest() { WalkGround::LoadFlat(); }
    TestWorld world;
};

}  // namespace

TEST_F(WalkTest, AnAgentWalksAtItsSpeedInFixedStepsAndTurnsOnTheWay) {
    const Ref<WalkAgent> hero = Agent({-8, 0, 1});
    ASSERT_TRUE(hero->SetDestination({8, 0, 1}));
    EXPECT_NEAR(hero->GetDistanceLeft(), 16, 1e-3);
    Testing::RunFrames(10, 0.1f);
    EXPECT_LT(Distance(hero, {-3, 0, 1}), 1e-3);
    EXPECT_NEAR(hero->GetTransform().GetAngles().y, 90, 0.1);

    hero->stopped = true;
    Steps(10);
    EXPECT_NEAR(hero->GetDistanceLeft(), 11, 1e-3);
    hero->stopped = false;
    hero->brakes = true;
    Steps(70);
    EXPECT_LT(Distance(hero, {8, 0, 1}), 1e-3);
    EXPECT_TRUE(hero->HasPath());
    EXPECT_TRUE(hero->Warp({0, 1, 0}));
    EXPECT_FALSE(hero->HasPath());
    EXPECT_LT(Distance(hero, Vector3::zero), 1e-3);
}

TEST_F(WalkTest, AUnitWalksAroundAStandingOne) {
    for (const bool isHole : {true, false}) {
        const Ref<WalkAgent> hero = Agent({-3, 0, 1});
        hero->avoidance = isHole ? Avoidance::None : Avoidance::Low;
        hero->SetDestination({3, 0, 1});
        const Ref<Component> standing =
            isHole ? Ref<Component>(Obstacle({0, 0, 1}, 0.8f)) : Ref<Component>(Agent({0, 0, 1}));
        for (int i = 0; i < 50; ++i) {
            Steps(1);
            ASSERT_GT(Distance(hero, PlaceOf(standing)), 0.7f) << isHole;
        }
        EXPECT_LT(Distance(hero, {3, 0, 1}), 1e-3) << isHole;
        EXPECT_LT(Distance(standing, {0, 0, 1}), 1e-3);
        DestroyNow(hero->GetObject());
        DestroyNow(standing->GetObject());
    }
}

TEST_F(WalkTest, TheHigherNumberYields) {
    const Ref<WalkAgent> firm = Agent({0, 0, 0}), soft = Agent({0.2f, 0, 0});
    firm->avoidance = soft->avoidance = Avoidance::Low;
    firm->priority = 49;
    Steps(10);
    EXPECT_LT(Distance(firm, Vector3::zero), 1e-3);
    EXPECT_LT(Distance(soft, {1, 0, 0}), 1e-3);
}

TEST_F(WalkTest, AGateFullOfMonstersGivesAPartialPathUntilAHoleCloses) {
    LoadGate();
    const Ref<WalkAgent> hero = Agent({-5, 0, 4});
    const Vector3 goal(5, 0, 4);
    std::vector<Ref<WalkObstacle>> monsters;
    for (int i = 0; i < 6; ++i) monsters.push_back(Obstacle({0, 0, -1.05f + 0.42f * i}));
    EXPECT_EQ(hero->FindPath(goal).kind, PathKind::Complete);
    Steps(1);
    EXPECT_EQ(hero->FindPath(goal).kind, PathKind::Partial);
    EXPECT_TRUE(hero->SetDestination(goal));
    Steps(100);
    EXPECT_LT(PlaceOf(hero).x, 0);
    EXPECT_EQ(hero->GetDistanceLeft(), 0);

    monsters[2]->SetEnabled(false);
    monsters[3]->GetTransform().SetPosition({5, 0, -5});
    Steps(100);
    EXPECT_LT(Distance(hero, goal), 1e-3);
    Vector3 found;
    EXPECT_FALSE(WalkGround::FindNearest({5, 0, -5}, 0.1f, found));
    EXPECT_TRUE(WalkGround::FindNearest({5, 0, -5}, 1e30f, found));
}

TEST_F(WalkTest, APushSlidesAlongAWallAndBeginsInTheMiddleOfTheOwnHole) {
    LoadGate();
    const Ref<WalkObstacle> standing = Obstacle({-3, 0, 4}, 0.5f);
    Steps(1);
    standing->SetEnabled(false);
    const Ref<WalkAgent> monster = standing->GetObject()->AddComponent<WalkAgent>();
    ASSERT_TRUE(monster->MoveBy({0.1f, 0, 0}));
    EXPECT_LT(Distance(monster, {-2.9f, 0, 4}), 1e-3);
    monster->MoveBy({4, 0, 2});
    EXPECT_NEAR(PlaceOf(monster).x, -0.6f, 0.16f);
    EXPECT_NEAR(PlaceOf(monster).z, 6, 0.3f);
}

TEST_F(WalkTest, AnAgentKeepsToTheHeightOfTheGround) {
    WalkLayers layers;
    AddStrip(layers, -9.6f, 0, 0, 0);
    AddStrip(layers, 0, 0, 4.8f, 2);
    AddStrip(layers, 4.8f, 2, 14, 2);
    WalkGround::Load(layers.Build());
    const Ref<WalkAgent> hero = Agent({-8, 0, 0});
    hero->SetDestination({12, 2, 0});
    for (int i = 0; i < 120; ++i) {
        Steps(1);
        ASSERT_NEAR(PlaceOf(hero).y, std::clamp(PlaceOf(hero).x / 2.4f, 0.0f, 2.0f), 0.11f);
    }
    EXPECT_LT(Distance(hero, {12, 2, 0}), 0.06f);
}

TEST_F(WalkTest, DisabledOrOffTheGroundEverythingIsRefused) {
    const Ref<WalkAgent> disabled = Agent({1, 0, 1}), lost = Agent({90, 0, 0}), hero = Agent({});
    disabled->SetDestination({5, 0, 5});
    disabled->SetEnabled(false);
    for (const Ref<WalkAgent>& agent : {disabled, lost}) {
        const Vector3 before = PlaceOf(agent);
        EXPECT_FALSE(agent->IsOnGround() || agent->HasPath() || agent->SetDestination({}) ||
                     agent->MoveBy(Vector3::right) || agent->Warp({80, 0, 0}));
        EXPECT_EQ(agent->FindPath({}).kind, PathKind::None);
        Steps(1);
        EXPECT_EQ(PlaceOf(agent), before);
    }
    EXPECT_TRUE(lost->Warp({2, 0, 2}));
    for (const float x : {90.0f, NAN}) {
        hero->SetDestination({5, 0, 5});
        EXPECT_FALSE(hero->SetDestination({x, 0, 0}) || hero->HasPath());
    }
    EXPECT_THROW(WalkGround::Load("no layers, only some words"), std::runtime_error);
    EXPECT_FALSE(hero->IsOnGround());
}

TEST_F(WalkTest, WhoPlansAnewInEveryStepGetsThroughAnyCrowd) {
    std::mt19937 dice(1);
    const auto within = [&](float range) { return (static_cast<float>(dice() % 2001) / 1000 - 1) * range; };
    std::vector<Ref<WalkObstacle>> crowd;
    for (int i = 0; i < 80; ++i) crowd.push_back(Obstacle({}, i % 8 == 0 ? 0.7f : 0.2f));
    const Ref<WalkAgent> hero = Agent({});
    for (int round = 0; round < 25; ++round) {
        for (const Ref<WalkObstacle>& monster : crowd)
            monster->GetTransform().SetPosition({within(6), 0, within(6)});
        const Vector3 start(-8, 0, within(6)), goal(8, 0, within(6));
        hero->Warp(start);
        Steps(1);
        for (int i = 0; i < 170; ++i) {
            hero->SetDestination(goal + Vector3::forward * (i % 2 * 0.01f));
            Steps(1);
        }
        EXPECT_LT(Distance(hero, goal), 0.02f) << round;
    }
}

TEST_F(WalkTest, TheSameRunGivesTheSamePositionsBitForBit) {
    const auto run = [] {
        std::vector<Ref<WalkAgent>> units;
        for (int i = 0; i < 20; ++i) {
            units.push_back(Agent({i % 5 * 2.0f - 4, 0, i / 5 * 2.0f - 3}));
            units.back()->avoidance = Avoidance::Low;
            units.back()->GetObject()->AddComponent<WalkObstacle>()->radius = 0.2f;
        }
        std::vector<Vector3> places;
        for (size_t tick = 0; tick < 200; ++tick) {
            for (size_t i = 0; i < units.size(); ++i) {
                const bool stands = (tick / 15 + i) % 3 == 0;
                units[i]->GetComponent<WalkObstacle>()->SetEnabled(stands);
                units[i]->SetEnabled(!stands);
                units[i]->SetDestination(PlaceOf(units[(i * 7 + tick / 40 + 1) % units.size()]));
                places.push_back(PlaceOf(units[i]));
            }
            Steps(1);
        }
        for (const Ref<WalkAgent>& unit : units) DestroyNow(unit->GetObject());
        Steps(1);
        return places;
    };
    const std::vector<Vector3> first = run();
    EXPECT_NE(first[19], first.back());
    EXPECT_TRUE(first == run());
}

TEST_F(WalkTest, AfterAHundredHoursTheScreenShowsAnEvenWalkAndTheGameSeesOnlyWholeSteps) {
    struct Watcher final : Component {
        void OnUpdate() override { Note(known); }
        void OnLateUpdate() override { Note(shown); }
        void Note(std::vector<float>& along) {
            along.push_back(GetTransform().GetPosition().x);
            aside = GetTransform().GetPosition().z;
        }
        std::vector<float> known, shown;
        float aside = 0;
    };
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    constexpr float hour = 3600;
    Time::SetFixedStep(hour);
    Time::SetMaximumStep(hour);
    Testing::RunFrames(100, hour);
    Time::SetFixedStep(step);
    const Ref<WalkAgent> hero = Agent({0, 0, 1});
    const Ref<Watcher> watcher = hero->GetObject()->AddComponent<Watcher>();
    hero->SetDestination({10, 0, 1});
    Testing::RunFrames(20, 1.0f / 60);
    for (size_t i = 4; i < 20; ++i) {
        EXPECT_NEAR(watcher->shown[i] - watcher->shown[i - 1], 5.0f / 60, 1e-3) << i;
        EXPECT_NEAR(std::remainder(watcher->known[i], 5 * step), 0, 1e-4) << i;
    }
    StepBlend::Shift(hero->GetTransform(), {0, 0, 0.5f});
    Testing::RunFrames(3, 1.0f / 60);
    EXPECT_NEAR(watcher->aside, 1.5f, 1e-4);
    EXPECT_NEAR(PlaceOf(hero).z, 1, 1e-4);
}

TEST_F(WalkTest, AVolumeCallsEnterOnceAndStayAfterIt) {
    struct Door final : TriggerVolume {
        void OnTriggerEnter(const Ref<BoxCollider>& other) override { heard += "enter " + other->GetName(); }
        void OnTriggerStay(const Ref<BoxCollider>&) override { heard += " stay"; }
        std::string heard;
    };
    const Ref<Door> door = Put<Door>({});
    door->GetObject()->AddComponent<BoxCollider>()->size = {1, 4, 10};
    door->GetTransform().SetAngles({0, 45, 0});
    Put<Door>({})->GetObject()->AddComponent<BoxCollider>();
    const Ref<BoxCollider> hero = Put<BoxCollider>({});
    const auto stepAt = [&](const Vector3& place) {
        hero->GetTransform().SetPosition(place);
        Testing::RunFrame(step);
        return std::exchange(door->heard, "");
    };
    EXPECT_EQ(stepAt({-3, 0, 3}), "");
    EXPECT_EQ(stepAt({3, 0, 3}), "enter unit");
    EXPECT_EQ(stepAt({2, 0, 2}), " stay");
    EXPECT_EQ(stepAt({9, 0, 0}), "");
    EXPECT_EQ(stepAt({2, 0, 2}), "enter unit");
}
