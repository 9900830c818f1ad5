#include "engine/Scene.h"

#include <gtest/gtest.h>

#include "engine/Log.h"
#include "engine/Testing.h"

using namespace engine;

namespace {

struct WorldTest : ::testing::Test {
    TestWorld world;
};

std::string calls;

class Recorder : public Component {
    DESCRIBED_COMPONENT
public:
    void OnCreate() override { calls += "C" + GetName() + " "; }
    void OnEnable() override { calls += "E" + GetName() + " "; }
    void OnStart() override { calls += "S" + GetName() + " "; }
    void OnUpdate() override { calls += "U" + GetName() + " "; }
    void OnDisable() override { calls += "D" + GetName() + " "; }
    void OnDestroy() override { calls += "X" + GetName() + " "; }
};
DESCRIBE_COMPONENT(Recorder, Component, FIELDS())

std::string Calls() { return std::exchange(calls, ""); }

TEST_F(WorldTest, HooksOfASubtreeRunInOrder) {
    const Ref<SceneObject> parent = SceneObject::Create("a");
    parent->SetActive(false);
    for (const char* name : {"b", "c"}) SceneObject::Create(name, parent)->AddComponent<Recorder>();
    parent->AddComponent<Recorder>();
    EXPECT_EQ(Calls(), "");

    parent->SetActive(true);
    EXPECT_EQ(Calls(), "Ca Cb Cc Ea Eb Ec ");
    Testing::RunFrame();
    EXPECT_EQ(Calls(), "Sa Sb Sc Ua Ub Uc ");
    parent->SetActive(false);
    EXPECT_EQ(Calls(), "Da Db Dc ");
    DestroyNow(parent);
    EXPECT_EQ(Calls(), "Xa Xb Xc ");
    EXPECT_FALSE(parent);
}

}  // namespace
