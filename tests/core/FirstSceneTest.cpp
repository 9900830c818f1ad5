#include <gtest/gtest.h>

#include "core/loading/LoadTaskMgr.h"
#include "core/loading/Logo.h"
#include "core/managers/GameMgr.h"
#include "engine/Engine.h"
#include "engine/Testing.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "net/QWNetworkMgr.h"
#include "ui/TouchEvent.h"

TEST(FirstScene, HoldsTheRootAndLeadsToTheLogo) {
    const TestWorld world;
    LogRecorder log;
    ASSERT_TRUE(Resources::SetRoot("content/resources"));
    Engine::Start();
    Testing::RunFrame();
    EXPECT_TRUE(Scenes::FindComponent<TouchEvent>());
    EXPECT_FALSE(QWNetworkMgr::Instance()->_LocalMode);
    Testing::RunSeconds(1);
    EXPECT_EQ(Scenes::ActiveSceneName(), "scLogo");
    EXPECT_TRUE(Scenes::FindComponent<Logo>());
    EXPECT_TRUE(Scenes::FindComponent<GameMgr>());  // it stays
    for (const LogRecorder::Line& line : log.lines) EXPECT_NE(line.level, LogLevel::Error) << line.text;

    Log::SetOutput(true);
}

TEST(FirstScene, ALogoWithNothingToFadeStartsTheGameOnceTheQueueIsFree) {
    const TestWorld world;
    const Ref<LoadTaskMgr> queue = LoadTaskMgr::Instance();
    queue->IsLoading = true;
    SceneObject::Create("Logo")->AddComponent<Logo>();
    Testing::RunFrames(3);
    EXPECT_EQ(queue->GetTotalTaskCount(), 0);
    queue->IsLoading = false;
    Testing::RunFrame();
    EXPECT_EQ(queue->GetTotalTaskCount(), 1);
}
