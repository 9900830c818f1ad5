#include <gtest/gtest.h>

#include "core/managers/GameMgr.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/platform/Log.h"

namespace {

struct GameMgrTest : ::testing::Test {
    // A window that answers the back key.
    struct Page : SharedSelf<Page> {
        int32_t pressed = 0;
        void OnBack() { ++pressed; }
        GameMgr::Action Back() { return Bind<&Page::OnBack>(this); }
    };
    ~GameMgrTest() override { Log::SetOutput(true); }

    void PressBack() {
        Device::PressBack();
        Testing::RunFrames(2);
    }

    TestWorld world;
};

TEST_F(GameMgrTest, TakesLargeScreensDownAndLeavesOthersAlone) {
    const struct {
        int32_t width, height, newWidth, newHeight;
    } screens[] = {
        {1920, 1080, 1280, 720}, {2560, 1440, 1280, 720}, {2560, 1600, 1280, 800}, {2400, 1080, 2400, 1080}};
    for (const auto& screen : screens) {
        Testing::Reset();
        Device::Get().screenWidth = screen.width;
        Device::Get().screenHeight = screen.height;
        GameMgr::Instance();
        EXPECT_EQ(Device::Get().screenWidth, screen.newWidth);
        EXPECT_EQ(Device::Get().screenHeight, screen.newHeight);
    }
    EXPECT_EQ(Time::FixedStep(), 0.04f);
    EXPECT_FALSE(Log::HasOutput());
}

TEST_F(GameMgrTest, TheBackKeyBelongsToWhoOpenedLast) {
    GameMgr::Instance();
    Testing::RunFrame();
    const Shared<Page> below = MakeShared<Page>();
    const Shared<Page> top = MakeShared<Page>();
    GameMgr::PushEscapeFunc(below->Back());
    GameMgr::PushEscapeFunc(top->Back());
    GameMgr::PushEscapeFunc(below->Back());  // has its place already
    GameMgr::PushEscapeFunc({});
    PressBack();
    EXPECT_EQ(top->pressed, 1);
    GameMgr::PopEscapeFunc(top->Back());
    GameMgr::PopEscapeFunc(top->Back());
    PressBack();
    EXPECT_EQ(below->pressed, 1);
    const Hold lesson = GameMgr::HoldEscapeKey();
    PressBack();
    EXPECT_EQ(below->pressed, 1);
    GameMgr::OnEscapeFunc(below->Back());
    EXPECT_EQ(below->pressed, 2);
}

TEST_F(GameMgrTest, ADestroyedWindowDoesNotKeepTheBackKey) {
    GameMgr::Instance();
    const Shared<Page> below = MakeShared<Page>();
    const Ref<SceneObject> window = SceneObject::Create("Window");
    GameMgr::PushEscapeFunc(below->Back());
    GameMgr::PushEscapeFunc(Bind(window, [] {}));
    DestroyNow(window);
    GameMgr::OnEscapeFunc();
    EXPECT_EQ(below->pressed, 1);
}

TEST_F(GameMgrTest, AsksForTheNewDayOnceInThreeSeconds) {
    const Ref<GameMgr> game = GameMgr::Instance();
    EXPECT_TRUE(game->ReqUpdateDay());
    EXPECT_FALSE(game->ReqUpdateDay());
    Testing::RunSeconds(3.1f);
    EXPECT_TRUE(game->ReqUpdateDay());
}

}  // namespace
