#include <gtest/gtest.h>

#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleHandle.h"
#include "core/loading/LoadScene.h"
#include "core/loading/LoadTaskMgr.h"
#include "core/loading/LoadTask_WaitForBattle.h"
#include "core/managers/GameMgr.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"

namespace {

// Its progress moves as the test says.
class SteppedTask : public LoadTask {
public:
    SteppedTask(std::string name, LoadTaskType type, std::string& log)
        : LoadTask(type), name(std::move(name)), log(log) {}
    Routine OnProcess() override {
        log += name + " ";
        while (!isOver) co_await NextFrame();
        OnTaskDone();
    }
    void Destory() override { log += "~" + name + " "; }

    bool isOver = false;
    const std::string name;
    std::string& log;
};

struct LoadTaskTest : ::testing::Test {
    Shared<SteppedTask> Make(std::string name, LoadTaskType type) {
        return MakeShared<SteppedTask>(std::move(name), type, log);
    }
    Ref<LoadTaskMgr> Queue() {
        const Ref<LoadTaskMgr> queue = LoadTaskMgr::Instance();
        queue->notifyProgress = Bind(queue, [this](float value) { shown.push_back(value); });
        return queue;
    }

    TestWorld world;
    std::string log;
    std::vector<float> shown;
};

}  // namespace

TEST_F(LoadTaskTest, TasksRunOneAtATimeInTheOrderOfTheirTypes) {
    const Ref<LoadTaskMgr> queue = Queue();
    const Shared<SteppedTask> custom = Make("custom", LoadTaskType::Custom);
    const Shared<SteppedTask> scene = Make("scene", LoadTaskType::Scene);
    Time::SetScale(0);
    ASSERT_TRUE(queue->BeginPush());
    queue->PushTask(custom);
    queue->PushTask(scene);
    queue->PushTask(Make("second scene", LoadTaskType::Scene));
    queue->PushTask(Make("no task", LoadTaskType::End));
    EXPECT_EQ(queue->GetTotalTaskCount(), 2);
    queue->EndPush(LoadPageType::None);
    EXPECT_TRUE(queue->IsLoading);
    EXPECT_EQ(Time::GetScale(), 1);
    EXPECT_FALSE(queue->BeginPush());

    Testing::RunFrames(10);
    EXPECT_EQ(log, "scene ");
    // Half of the first of two tasks is a quarter; going back is not shown.
    scene->SetProgress(0.5f);
    Testing::RunFrame();
    scene->SetProgress(0.4f);
    Testing::RunFrame();
    EXPECT_EQ(shown, (std::vector<float>{0, 0.25f}));

    scene->isOver = custom->isOver = true;
    Testing::RunFrames(12);
    EXPECT_EQ(log, "scene custom ");
    EXPECT_EQ(shown.back(), 1);
    EXPECT_TRUE(queue->IsLoading);  // for 0.2 s more
    Testing::RunSeconds(0.2f);
    EXPECT_FALSE(queue->IsLoading);
    EXPECT_EQ(log, "scene custom ~scene ~custom ");
    EXPECT_EQ(queue->GetTotalTaskCount(), 0);
}

TEST_F(LoadTaskTest, AnEmptyOrUnopenedBatchStartsNothing) {
    const Ref<LoadTaskMgr> queue = Queue();
    queue->PushTask(Make("early", LoadTaskType::Custom));
    queue->EndPush(LoadPageType::None);
    EXPECT_TRUE(queue->BeginPush());
    queue->EndPush(LoadPageType::None);
    EXPECT_FALSE(queue->IsLoading);
    EXPECT_FALSE(queue->IsPushing);
}

TEST_F(LoadTaskTest, ABattleThatGetsReadyNeverFillsTheBar) {
    const Ref<LoadTaskMgr> queue = Queue();
    const Shared<LoadTask_WaitForBattle> battle = MakeShared<LoadTask_WaitForBattle>();
    queue->SetProgressAddWhenBattleLoading(0.3f);  // nothing runs
    battle->SetProgress(0.8f);
    queue->BeginPush();
    queue->PushTask(Make("first", LoadTaskType::Initialize));
    queue->EndPush(LoadPageType::None);
    queue->SetProgressAddWhenBattleLoading(0.3f);  // something else runs
    EXPECT_EQ(battle->progress(), 0.8f);
}

// ---- Scenes ----

TEST_F(LoadTaskTest, AnUnknownNeighbourSceneIsNotLoaded) {
    LogRecorder recorder;
    Log::SetDebugBuild(true);
    LoadScene::PreviousScene(LoadPageType::None);
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
    EXPECT_TRUE(recorder.Contains("invalid sceneIndex("));
}

TEST_F(LoadTaskTest, ABattleOnAnUnknownMapIsRefused) {
    LogRecorder recorder;
    const Shared<BattleHandle> handle = BattleDataMgr::Instance()->selectedBattleHandle();
    EXPECT_FALSE(LoadScene::OnLoadBattleStage(nullptr, false));
    for (int32_t i = 0; i < 2; ++i) {  // it can be started again
        handle->DoStartBattle();
        EXPECT_TRUE(recorder.Contains("No map script : 0"));
        EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);
        recorder.lines.clear();
    }
}

TEST_F(LoadTaskTest, EveryListOfScenesAnnouncesTheChangeButAnEmptyOneDoesNot) {
    struct Listener : SharedSelf<Listener> {
        std::string heard;
        void Begin() { heard += "begin "; }
        void End() { heard += "end "; }
    };
    const Shared<Listener> listener = MakeShared<Listener>();
    GameMgr::eventChangeSceneBegin.Add(Bind<&Listener::Begin>(listener));
    GameMgr::eventChangeSceneEnd.Add(Bind<&Listener::End>(listener));

    const Ref<LoadScene> loader = SceneObject::Create("Loader")->AddComponent<LoadScene>();
    loader->GetObject()->SurviveSceneLoads();
    loader->loadPageType = LoadPageType::None;
    loader->loadSceneList = {SLoadSceneData()};  // an entry that names no scene
    loader->OnLoadSceneList();
    Testing::RunSeconds(1);
    EXPECT_EQ(listener->heard, "begin end ");
    EXPECT_FALSE(LoadTaskMgr::Instance()->IsLoading);

    loader->OnLoadSceneList();  // its list is used up
    EXPECT_TRUE(LoadTaskMgr::Instance()->IsLoading);
    Testing::RunSeconds(1);
    EXPECT_EQ(listener->heard, "begin end ");
}
