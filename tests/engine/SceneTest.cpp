/*
 * Checks when scenes come and go, and in which order the hooks of their objects run. The fixture's
 * Source builds two Residents for a scene, and these write a letter and their name into `calls`:
 * C, E, S, X and Q for create, enable, start, destroy and quit. Load requests are carried out by a
 * later RunFrame, while Unload acts during the call. Calls() returns the record and empties it, so
 * each expectation covers what happened since the one before.
 */
#include "engine/world/Scene.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Testing.h"
#include "engine/platform/Log.h"

using namespace engine;

namespace {

std::string calls;
std::string Calls() { return std::exchange(calls, ""); }

class Resident : public Component {
    DESCRIBED_COMPONENT
protected:
    void OnCreate() override { calls += "C" + GetName() + " "; }
    void OnEnable() override { calls += "E" + GetName() + " "; }
    void OnStart() override { calls += "S" + GetName() + " "; }
    void OnDestroy() override {
        calls += "X" + GetName() + " ";
        // Creates an object while its scene is being ended. It must go with that scene, and the
        // expected records contain no hook of it.
        if (GetName() == "one1") SceneObject::Create("leftover")->AddComponent<Resident>();
    }
    void OnApplicationQuit() override { calls += "Q" + GetName() + " "; }
};
DESCRIBE_COMPONENT(Resident, Component, FIELDS())

// Scenes with two residents each, named after the scene.
struct Source : SceneSource {
    std::vector<std::string> names{"one", "two", "extra"};

    // Registers a reference to itself, so it has to be taken back before the object's memory goes.
    Source() { Scenes::AddSource(*this); }
    ~Source() override { Scenes::RemoveSource(*this); }

    bool HasScene(std::string_view name) const override {
        return std::find(names.begin(), names.end(), name) != names.end();
    }
    void BuildScene(std::string_view name, Scene& scene) override {
        for (const char* number : {"1", "2"})
            SceneObject::CreateIn(scene, std::string(name) + number)->AddComponent<Resident>();
    }
};

struct SceneTest : ::testing::Test {
    TestWorld world;
    // Declared after `world`, so it is removed from the sources before the world is taken down.
    Source source;

    SceneTest() {
        // The order gives the numbers: 0 is "one" and 1 is "two". "extra" can be loaded by name
        // alone, and 2 is out of range.
        Scenes::SetBuiltIn({"one", "two"});
        calls.clear();
    }
};

TEST_F(SceneTest, ASingleLoadEndsTheOldScenesBeforeTheNewOneComesToLife) {
    ASSERT_TRUE(Scenes::Load(0));
    EXPECT_EQ(Calls(), "");
    Testing::RunFrame();
    // Both objects are created before either is enabled, and their start waits for the next frame.
    EXPECT_EQ(Calls(), "Cone1 Cone2 Eone1 Eone2 ");
    ASSERT_TRUE(Scenes::Load("extra", SceneLoadMode::Additive));
    Testing::RunFrame();
    // The starts still due from "one" run before the additive load of the same frame.
    EXPECT_EQ(Calls(), "Sone1 Sone2 Cextra1 Cextra2 Eextra1 Eextra2 ");
    EXPECT_EQ(Scenes::ActiveSceneName(), "one");
    EXPECT_EQ(Scenes::ActiveSceneIndex(), 0);
    // New objects go to the active scene, which an additive load does not change; "by code"
    // therefore ends with "one" below.
    EXPECT_EQ(SceneObject::Create("by code")->GetScene()->GetName(), "one");

    ASSERT_TRUE(Scenes::Load("two"));
    Testing::RunFrame();
    // The old scenes are destroyed completely before the first object of "two" is created.
    EXPECT_EQ(Calls(), "Sextra1 Sextra2 Xone1 Xone2 Xextra1 Xextra2 Ctwo1 Ctwo2 Etwo1 Etwo2 ");
    EXPECT_EQ(Scenes::Loaded().size(), 2u);
    EXPECT_FALSE(Scenes::FindObject("leftover"));
    EXPECT_FALSE(Scenes::FindObject("by code"));
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Stwo1 Stwo2 ");
}

TEST_F(SceneTest, AnUnknownSceneChangesNothing) {
    LogRecorder log;
    EXPECT_FALSE(Scenes::Load("none"));
    EXPECT_FALSE(Scenes::Load(2));
    EXPECT_FALSE(Scenes::LoadInBackground("none"));
    EXPECT_FALSE(Scenes::Unload("none"));
    const Ref<SceneObject> object = SceneObject::Create("a");
    Testing::RunFrame();
    EXPECT_TRUE(object);
    // Four requests return false, yet just three errors are expected.
    EXPECT_EQ(log.Count(LogLevel::Error), 3u);
}

TEST_F(SceneTest, ABackgroundLoadReportsOnALaterFrame) {
    struct Loader : Component {
        Shared<SceneLoad> load;
        // Asked for in the middle of a frame, so the load must not be done before that frame is
        // over.
        void OnStart() override { load = Scenes::LoadInBackground("extra", SceneLoadMode::Additive); }
    };
    const Ref<Loader> loader = SceneObject::Create("loader")->AddComponent<Loader>();
    Testing::RunFrame();
    // Shares the load object, so its state can be read independently of the loader.
    const Shared<SceneLoad> load = loader->load;
    EXPECT_FALSE(load->isDone);
    Testing::RunFrame();
    EXPECT_TRUE(load->isDone);
    EXPECT_EQ(load->progress, 1);
    ASSERT_TRUE(Scenes::FindComponent<Resident>());
    Calls();
    EXPECT_TRUE(Scenes::Unload("extra"));
    // Unload destroys at once; no frame is run in between.
    EXPECT_EQ(Calls(), "Xextra1 Xextra2 ");
    EXPECT_FALSE(Scenes::FindComponent<Resident>());
}

TEST_F(SceneTest, WhatWasAskedForBeforeAnotherSceneDoesNotComeAfterIt) {
    const Shared<SceneLoad> first = Scenes::LoadInBackground("extra", SceneLoadMode::Additive);
    const Shared<SceneLoad> late = Scenes::LoadInBackground("one", SceneLoadMode::Additive);
    // A single load overrides the additive ones asked for before it. Their scenes do not appear.
    Scenes::LoadInBackground("two");
    Testing::RunFrames(3);
    // The loads that were passed over still count as done, so code that waits for `isDone` is not
    // left waiting.
    EXPECT_TRUE(first->isDone && late->isDone);
    EXPECT_TRUE(Scenes::FindObject("two1"));
    EXPECT_FALSE(Scenes::FindObject("extra1") || Scenes::FindObject("one1"));
}

TEST_F(SceneTest, ASceneMayBeUnloadedByItsOwnHooks) {
    struct Last : Component {
        // Calls Unload for the scene whose object is being destroyed at this moment. Each resident
        // must still be destroyed exactly once.
        void OnDestroy() override { EXPECT_TRUE(Scenes::Unload("extra")); }
    };
    Scenes::Load("extra", SceneLoadMode::Additive);
    Testing::RunFrame();
    const Ref<SceneObject> root = Scenes::FindObject("extra1");
    root->AddComponent<Last>();
    Calls();
    DestroyNow(root);
    EXPECT_EQ(Calls(), "Xextra1 Xextra2 ");
    EXPECT_FALSE(root);
    Testing::RunFrame();
}

TEST_F(SceneTest, ObjectsLiveAndDieWithTheirRoot) {
    const auto create = [](const char* name) { return SceneObject::Create(name); };
    const Ref<SceneObject> survivor = create("survivor");
    // Called on a child, it keeps the whole tree from the root down.
    SceneObject::Create("child", survivor)->SurviveSceneLoads();
    const Ref<SceneObject> adopted = create("adopted");
    adopted->SetParent(survivor);
    const Ref<SceneObject> mortal = create("mortal");
    const Ref<SceneObject> former = create("former");
    former->SurviveSceneLoads();
    // Under a root that does not survive, the mark set one line above no longer counts.
    former->SetParent(mortal);
    EXPECT_EQ(Scenes::FindObject("adopted"), adopted);

    Scenes::Load(0);
    Testing::RunFrame();
    EXPECT_TRUE(survivor);
    EXPECT_TRUE(adopted);
    EXPECT_FALSE(mortal);
    EXPECT_FALSE(former);
    // Leaving the surviving parent does not put the object back into a scene that a load would
    // end.
    adopted->SetParent(nullptr);
    Scenes::Load(0);
    Testing::RunFrame();
    EXPECT_TRUE(adopted);
}

TEST_F(SceneTest, StartLoadsTheFirstSceneAndStopEndsSurvivorsLast) {
    SceneObject::Create("s")->AddComponent<Resident>()->GetObject()->SurviveSceneLoads();
    Engine::Start();
    Testing::RunFrame();
    Engine::Quit();
    // Drops the records of loading, so that those of Stop stand alone.
    Calls();
    Engine::Stop();
    EXPECT_TRUE(Engine::IsQuitting());
    // Quit hooks run for all residents before the first is destroyed, and the survivor comes after
    // the objects of the scene.
    EXPECT_EQ(Calls(), "Qone1 Qone2 Qs Xone1 Xone2 Xs ");
}

}  // namespace
