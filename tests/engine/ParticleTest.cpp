#include <gtest/gtest.h>

#include "engine/Random.h"
#include "engine/Testing.h"
#include "engine/space/Camera.h"
#include "engine/space/LineRenderer.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/space/ParticleSystem.h"
#include "engine/space/Visibility.h"
#include "engine/world/Transform.h"

using namespace engine;

namespace {

struct ParticleTest : ::testing::Test {
    // Inactive, as a pool holds it.
    template <class T> static Ref<T> Pooled() {
        const Ref<SceneObject> object = SceneObject::Create("effect");
        object->SetActive(false);
        return object->AddComponent<T>();
    }

    TestWorld world;
};

TEST_F(ParticleTest, AsManyAreBornAtAnyFrameRate) {
    const struct {
        const char* what;
        bool loops;
        float delay, playbackSpeed, life;
        int32_t alive;  // after 2.25 s
    } cases[] = {
        {"one round", false, 0, 1, 10, 5 + 10},
        {"two rounds and a quarter", true, 0, 1, 10, 15 + 22},
        {"the old ones are gone", true, 0, 1, 0.5f, 5 + 5},
        {"late", true, 2, 1, 10, 5 + 2},
        {"paused", true, 0, 0.001f, 10, 5},
        {"over", false, 0, 1, 1, 0},
    };
    for (const auto& [what, loops, delay, playbackSpeed, life, alive] : cases) {
        for (const int frames : {3, 135}) {
            const Ref<ParticleSystem> system = Pooled<ParticleSystem>();
            system->burst = 5;
            system->rate = 10.001f;
            system->loops = loops;
            system->delay = delay;
            system->playbackSpeed = playbackSpeed;
            system->life = life;
            system->GetObject()->SetActive(true);
            Testing::RunFrames(frames, 2.25f / static_cast<float>(frames));
            EXPECT_EQ(system->GetParticleCount(), alive) << what << " in " << frames << " frames";
            EXPECT_EQ(system->IsPlaying(), alive > 0) << what;
        }
    }
}

TEST_F(ParticleTest, EachUseBeginsAnewAndLeavesTheEnginesNumbersAlone) {
    const float first = Random::Value();
    Random::Seed(1);
    const Ref<ParticleSystem> system = Pooled<ParticleSystem>();
    system->loops = system->inWorld = true;
    system->rate = 100;
    system->source = ParticleSource::Forwards;
    system->speed = 4;
    system->startSize = 0;
    for (const float x : {0.0f, 50.0f}) {
        system->GetObject()->SetActive(true);
        system->GetTransform().SetPosition({x, 0, 0});
        Testing::RunFrames(25);
        EXPECT_LT(Vector3::Distance(system->GetWorldBounds().Min(), {x, 0, 0}), 0.01f);
        EXPECT_LT(Vector3::Distance(system->GetWorldBounds().Max(), {x, 0, 1.96f}), 0.05f);
        system->Stop();
        Testing::RunFrames(5);
        EXPECT_NEAR(system->GetParticleCount(), 50, 1) << "those alive fly on";
        system->GetObject()->SetActive(false);
        EXPECT_FALSE(system->IsPlaying());
    }
    EXPECT_EQ(Random::Value(), first);
}

TEST_F(ParticleTest, ASheetPlaysOnceInALifeFromTheUpperLeft) {
    const Ref<ParticleSystem> system = Pooled<ParticleSystem>();
    system->burst = 1;
    system->sheetColumns = system->sheetRows = 2;
    system->GetObject()->SetActive(true);
    for (const Vector2 cell : {Vector2(0, 0.5f), Vector2(0.5f, 0.5f), Vector2(0, 0), Vector2(0.5f, 0)}) {
        system->Advance(0.24f);
        std::vector<FlatVertex> corners;
        system->AddQuads({Vector3::back, Vector3::right, Vector3::up, Vector3::forward}, corners);
        EXPECT_EQ(corners.at(0).uv, cell);
        EXPECT_EQ(corners.at(3).uv, cell + Vector2(0.5f, 0.5f));
    }
}

TEST_F(ParticleTest, ATrailIsAsLongAsItsTimeAndForgetsItsLastUse) {
    const Ref<TrailRenderer> trail = Pooled<TrailRenderer>();
    trail->time = 0.25f;
    trail->startWidth = trail->endWidth = 0;
    for (const float x : {0.0f, 50.0f}) {
        trail->GetObject()->SetActive(true);
        for (int frame = 0; frame <= 25; ++frame) {  // 10 m a second
            trail->GetTransform().SetPosition({x, 0, static_cast<float>(frame) * 0.2f});
            Testing::RunFrame();
            EXPECT_EQ(trail->GetWorldBounds().Min().x, x);
        }
        EXPECT_NEAR(trail->GetWorldBounds().Size().z, 2.5f, 0.01f);
        if (x == 0) trail->GetObject()->SetActive(false);
    }
    Testing::RunSeconds(0.3f);
    EXPECT_EQ(trail->GetWorldBounds().Size().z, 0) << "it catches up with an object that stands";
}

struct Sleeper final : VisibilityListener {
    void OnBecameVisible() override { SetEnabled(true), heard += "+"; }
    void OnBecameInvisible() override { SetEnabled(false), heard += "-"; }
    std::string heard;
};

TEST_F(ParticleTest, ComponentsThatSwitchedThemselvesOffHearThatTheyAreSeenAgain) {
    const Ref<Camera> camera = SceneObject::Create("eye")->AddComponent<Camera>();
    const Ref<SceneObject> box = SceneObject::Create("box");
    box->AddComponent<MeshRenderer>()->mesh = Mesh::CreateBox();
    const Ref<Sleeper> sleeper = box->AddComponent<Sleeper>();
    const struct {
        Vector3 position;
        int32_t layerMask;
        const char* heard;
    } steps[] = {{{0, 0, -10}, -1, ""},    {{0, 0, 10}, -1, "+"}, {{0, 6.4f, 10}, -1, ""},
                 {{0, 6.7f, 10}, -1, "-"}, {{0, 0, 10}, 2, ""},   {{0, 0, 10}, 1, "+"},
                 {{0, 0, 1001}, 1, "-"}};
    for (const auto& [position, layerMask, heard] : steps) {
        box->GetTransform().SetPosition(position);
        camera->layerMask = layerMask;
        Testing::RunFrames(2);
        EXPECT_EQ(std::exchange(sleeper->heard, ""), heard) << position.y << " " << position.z;
    }
}

}  // namespace
