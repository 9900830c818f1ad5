#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"

using namespace engine;

namespace {

std::string calls;
bool isNoting = false;  // functions stay in the frame for all other tests, too

template <Phase phase> void Note() {
    constexpr const char* names[] = {"input",    "start",       "fixed", "update", "pointer",
                                     "routines", "animation",   "late",  "layout", "draw",
                                     "end",      "destruction", "loads"};
    if (isNoting) calls += std::string("[") + names[static_cast<size_t>(phase)] + "] ";
}

// Each before what the phase itself does.
[[maybe_unused]] const bool isInFrame =
    Engine::OnPhase(Phase::SceneLoads, &Note<Phase::SceneLoads>, -1) &&
    Engine::OnPhase(Phase::Input, &Note<Phase::Input>, -1) &&
    Engine::OnPhase(Phase::Start, &Note<Phase::Start>, -1) &&
    Engine::OnPhase(Phase::FixedStep, &Note<Phase::FixedStep>, -1) &&
    Engine::OnPhase(Phase::Update, &Note<Phase::Update>, -1) &&
    Engine::OnPhase(Phase::PointerEvents, &Note<Phase::PointerEvents>, -1) &&
    Engine::OnPhase(Phase::Routines, &Note<Phase::Routines>, -1) &&
    Engine::OnPhase(Phase::Animation, &Note<Phase::Animation>, -1) &&
    Engine::OnPhase(Phase::LateUpdate, &Note<Phase::LateUpdate>, -1) &&
    Engine::OnPhase(Phase::Layout, &Note<Phase::Layout>, -1) &&
    Engine::OnPhase(Phase::Draw, &Note<Phase::Draw>, -1) &&
    Engine::OnPhase(Phase::EndOfFrame, &Note<Phase::EndOfFrame>, -1) &&
    Engine::OnPhase(Phase::Destruction, &Note<Phase::Destruction>, -1);

class Worker : public Component {
protected:
    void OnStart() override {
        calls += "OnStart ";
        StartRoutine(Work());
        StartRoutine(WorkInSteps());
    }
    void OnFixedUpdate() override {
        calls += "OnFixedUpdate(" + std::to_string(Time::SinceStart()).substr(0, 4) + ") ";
    }
    void OnUpdate() override { calls += "OnUpdate "; }
    void OnLateUpdate() override { calls += "OnLateUpdate "; }
    void OnDestroy() override { calls += "OnDestroy "; }
    void OnApplicationPause(bool paused) override { calls += paused ? "paused " : "resumed "; }

private:
    Routine Work() {
        co_await NextFrame();
        calls += "routine ";
        Destroy(GetObject());
        co_await EndOfFrame();
        calls += "after drawing ";
    }
    Routine WorkInSteps() {
        co_await NextFixedStep();
        calls += "step ";
    }
};

struct FrameTest : ::testing::Test {
    TestWorld world;
    FrameTest() { calls.clear(); }
    ~FrameTest() override { isNoting = false; }
};

TEST_F(FrameTest, PhasesComeInTheirOrder) {
    SceneObject::Create("worker")->AddComponent<Worker>();
    Testing::RunFrame();
    EXPECT_EQ(calls, "OnStart OnUpdate OnLateUpdate ");
    calls.clear();
    isNoting = true;
    Testing::RunFrame(0.06f);
    EXPECT_EQ(calls,
              "[input] [start] "
              "[fixed] OnFixedUpdate(0.04) step [fixed] OnFixedUpdate(0.08) "
              "[update] OnUpdate [pointer] [routines] routine [animation] "
              "[late] OnLateUpdate [layout] [draw] [end] after drawing [destruction] OnDestroy [loads] ");
}

TEST_F(FrameTest, AFrameNeverRunsInsideAnother) {
    struct Greedy : Component {
        void OnUpdate() override { Testing::RunFrame(); }
    };
    LogRecorder log;
    SceneObject::Create("greedy")->AddComponent<Greedy>();
    Testing::RunFrame();
    EXPECT_EQ(Time::FrameCount(), 1);
    EXPECT_TRUE(log.Contains("inside another"));
}

TEST_F(FrameTest, ActiveComponentsHearOfPauses) {
    SceneObject::Create("worker")->AddComponent<Worker>();
    SceneObject::Create("hidden")->AddComponent<Worker>()->GetObject()->SetActive(false);
    Engine::SetPaused(true);
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    EXPECT_EQ(calls, "paused resumed ");
}

}  // namespace
