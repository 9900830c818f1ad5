#include "engine/pilot/Pilot.h"

#include <sstream>

#include "engine/Interface.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/world/Scene.h"

using namespace engine;

struct PilotTest : Interface {
    Pilot pilot;
    int32_t presses = 0;

    void SetUp() override {
        const Ref<SceneObject> menu = Add("Menu", nullptr, {}, {600, 600});
        const Ref<SceneObject> start = AddImage("Start", menu, {0, 100}, {200, 60});
        const Ref<Text> label = Add("Label", start)->AddComponent<Text>();
        label->SetText("Begin <b>now</b>");
        label->SetHitTarget(false);
        start->AddComponent<Button>()->clicked.Add(Bind(start, [this] { ++presses; }));
    }

    std::string ErrorOf(std::string_view commands) {
        try {
            pilot.Run(commands);
            return "";
        } catch (const PilotError& error) {
            return error.what();
        }
    }
};

TEST_F(PilotTest, TapsWhatPlayersCanReach) {
    pilot.Run(R"(
        tap Start
        tap Menu/Start     # by the end of its path
        tap "Begin now"
        tap 640 460
        see text Begin
        see no text Welcome
    )");
    EXPECT_EQ(presses, 4);

    const Ref<SceneObject> cover = AddImage("Cover", nullptr, {}, {1280, 720});
    EXPECT_NE(ErrorOf("tap Start 1").find("\"Cover\" covers it"), std::string::npos);
    cover->SetActive(false);
    sheet->FindChild("Menu/Start")->GetComponent<Button>()->SetInteractive(false);
    EXPECT_NE(ErrorOf("tap Start 1").find("it is switched off"), std::string::npos);
    EXPECT_EQ(presses, 4);
}

TEST_F(PilotTest, WaitsAndTellsWhatIsThereInstead) {
    const Ref<SceneObject> late = Add("Late", nullptr);
    late->SetActive(false);
    sheet->GetComponent<Canvas>()->StartRoutine([](Ref<SceneObject> object) -> Routine {
        co_await WaitSeconds(3);
        object->SetActive(true);
    }(late));
    EXPECT_EQ(ErrorOf("wait object Late 5"), "");

    const std::string error = ErrorOf("see text Begin\nwait text Welcome 2");
    EXPECT_NE(error.find("There is no text \"Welcome\""), std::string::npos) << error;
    EXPECT_NE(error.find("Start (button) \"Begin now\""), std::string::npos) << error;
    EXPECT_EQ(ErrorOf("wait window Button"), "") << "by the type of a component";
    EXPECT_NE(ErrorOf("jump").find("no such command"), std::string::npos);
    EXPECT_NE(ErrorOf("wait text").find("Usage"), std::string::npos);
}

TEST(Demo, ItsTourComesToItsEnd) {
    const TestWorld world;
    const LogRecorder log;
    ASSERT_TRUE(Resources::SetRoot("tests/engine/demo"));
    ASSERT_TRUE(Scenes::Load(0));
    std::ostringstream printed;
    Pilot pilot;
    pilot.pictures = Files::DataFolder() + "/pictures";
    pilot.SetOutput(printed);
    pilot.RunFile("tests/engine/demo/tour.txt");
    EXPECT_NE(printed.str().find("Start was pressed"), std::string::npos);
    EXPECT_EQ(log.Count(LogLevel::Error), 0u);
}
