#include <gtest/gtest.h>

#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/Camera.h"
#include "engine/space/Lighting.h"
#include "engine/space/Material.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "presentation/cameras/VirtualCamera.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/effects/ScreenEffectProcess.h"
#include "presentation/scenery/EnvScrollCamera.h"
#include "presentation/scenery/EnvScroll_Elevator.h"

namespace {

struct SceneryTest : ::testing::Test {
    void Build(const std::string& text) {
        root = SceneObject::Copy(SceneBuilder("test", nullptr).Build(text, Scenes::Shelf()).at(0));
        Testing::RunFrame();
    }
    Transform& At(const char* path) const { return root->FindChild(path)->GetTransform(); }
    void TearDown() override { EXPECT_EQ(log.Count(LogLevel::Error), 0u); }

    TestWorld world;
    LogRecorder log;
    Ref<SceneObject> root;
};

TEST_F(SceneryTest, LayersGoAlongWithTheCameraWhichStaysBetweenItsHeights) {
    Build(R"(Map EnvScroll(scrollLayerList=[(Bottom 1) () (Far 0.5) (Sky 0.25) (Still 0) (Top 1)])
  Bottom
  Far [0 0 20]
  Sky
  Still
  Top
  Eye [0 8 0] EnvScrollCamera)");
    const Ref<EnvScrollCamera> camera = At("Eye").GetComponent<EnvScrollCamera>();
    EXPECT_EQ(At("Eye").GetPosition().y, 8);  // nobody has set its limits yet
    camera->set_envScrollTarget(root->GetComponent<EnvScroll>());
    camera->InitDefaultCameraPos({0, 8, 0});
    const auto moveTo = [&](const Vector3& place) {
        At("Eye").SetPosition(place);
        Testing::RunFrames(2);
    };
    moveTo({4, 20, 2});
    EXPECT_EQ(At("Eye").GetPosition(), Vector3(4, 11, 2));
    EXPECT_EQ(At("Far").GetPosition(), Vector3(2, 0, 21));
    EXPECT_EQ(At("Sky").GetPosition(), Vector3(1, 3, 0.5f));
    EXPECT_EQ(At("Top").GetPosition(), Vector3(4, 3, 2));
    EXPECT_EQ(At("Bottom").GetPosition(), Vector3(4, 0, 2));
    moveTo({0, 0, 0});
    EXPECT_EQ(At("Bottom").GetPosition(), Vector3(0, -1, 0));
    EXPECT_EQ(At("Top").GetPosition(), Vector3::zero);
    EXPECT_EQ(At("Still").GetPosition(), Vector3::zero);
    *EnvScrollCamera::isPause = true;
    moveTo({9, 0, 0});
    EXPECT_EQ(At("Far").GetPosition(), Vector3(0, 0, 20));

    ScrollLayerData layer;
    for (const EnvScrollLayer missing : {EnvScrollLayer::None, EnvScrollLayer::Front1, EnvScrollLayer::End})
        EXPECT_FALSE(root->GetComponent<EnvScroll>()->GetLayerData(missing, layer));
}

TEST_F(SceneryTest, TheHideGroupFadesAlsoInAPauseAndTheLastWishAloneCounts) {
    Build("Map EnvScroll");
    const Ref<EnvScroll> scenery = root->GetComponent<EnvScroll>();
    const Ref<Material> leaves = Material::Create(nullptr);
    scenery->hideMaterials = {nullptr, leaves};
    Time::SetScale(0);
    scenery->SetVisibleHideGroup(false);
    Testing::RunSeconds(0.2f);
    scenery->SetVisibleHideGroup(true);
    for (int i = 0; i < 30; ++i, Testing::RunFrame()) EXPECT_GT(leaves->GetFloat("_AlphaValue"), 0.75f);
    EXPECT_EQ(leaves->GetFloat("_AlphaValue"), 1);
    scenery->SetVisibleHideGroup(false);
    Testing::RunSeconds(0.52f);
    EXPECT_EQ(leaves->GetFloat("_AlphaValue"), 0.5f);
}

TEST_F(SceneryTest, AnElevatorSinksFromItsStartToItsEnd) {
    for (const int end : {4, -2}) {
        Build("Lift [1 0 2] EnvScroll_ElevatorObject(startPosY=10 endPosY=" + std::to_string(end) + ")");
        const Ref<EnvScroll_ElevatorObject> lift = root->GetComponent<EnvScroll_ElevatorObject>();
        EXPECT_FALSE(lift->IsSameEndPosY());
        lift->SetRatio(1);
        EXPECT_EQ(root->GetTransform().GetPosition(), Vector3(1, static_cast<float>(end), 2));
        EXPECT_TRUE(lift->IsSameEndPosY());
    }
}

TEST_F(SceneryTest, TheAmbientFadesInAndBecomesWhatEffectsReturnTo) {
    Build("Light SetDefaultAmbient(_Delay=0.5 _StartColor=#000000 _EndColor=#ff0000)");
    Testing::RunSeconds(0.96f);
    EXPECT_NEAR(Lighting::GetAmbientColor().r, 0.5f, 0.03f);
    Testing::RunSeconds(0.6f);
    ScreenEffectMgr::Instance()->ApplyEffect_ColorChange(Color::blue, 0, 0, -1);
    ScreenEffectMgr::Instance()->ForceStopEffect();
    EXPECT_EQ(Lighting::GetAmbientColor(), Color::red);
}

TEST_F(SceneryTest, AVolumeRetunesTheCameraOnItsPathUnlessTheGameIsPaused) {
    Build(R"(Map
  Eye tag=MainCamera Camera
  Hero [4 0 0] BoxCollider
  Rig VirtualCamera TrackedDolly(path=[(0 5 -9) (20 5 -9)] follow=Hero)
  Zone [10 0 0] BoxCollider EventPath(_offset=(0 2 0) _fov=30 _trackDolly=Rig _cam=Rig)
  Sky [1 1 1] KeepDistanceFromCamera(_voffset=(3 0 0)))");
    EXPECT_EQ(At("Eye").GetPosition(), Vector3(4, 5, -9));
    for (const bool pauses : {true, false}) {
        At("Hero").SetPosition({4, 0, 0});
        Testing::RunFrame(0.04f);
        At("Hero").SetPosition({10, 0, 0});
        Testing::RunFrame(0.04f);
        Time::SetScale(pauses ? 0 : 1);
        Testing::RunSeconds(2.2f);
        Time::SetScale(1);
        EXPECT_EQ(ScreenEffectProcess::GetDefaultTrackValue().offset, Vector3(0, 2, 0));
        EXPECT_FLOAT_EQ(Camera::GetMain()->fieldOfView, pauses ? 46 : 30);
        EXPECT_EQ(At("Eye").GetPosition(), Vector3(10, pauses ? 5 : 7, -9));
    }
    EXPECT_EQ(At("Sky").GetPosition(), Vector3(13, 1, 1));
}

TEST_F(SceneryTest, CropPanelsKeepToThePictureOfTheirRatio) {
    Build(R"(Frame [center 0 0 10 10]
  Middle [center 0 0 10 10] CameraCropDeco
  Left [center 0 0 10 10] CameraCropDeco(_decoalign=LEFT _offsetX=5))");
    EXPECT_EQ(At("Middle").GetRect().GetSize(), Vector2(1280, 720));
    EXPECT_EQ(At("Left").GetLocalPosition().x, 0);
    Device::Get().screenWidth = 2340;
    Device::Get().screenHeight = 1080;
    Testing::RunFrame();
    EXPECT_EQ(At("Middle").GetRect().GetSize(), Vector2(1960, 1080));
    EXPECT_FLOAT_EQ(At("Left").GetLocalPosition().x, -965);
}

TEST_F(SceneryTest, TheProbeDrawsForOneFrameAtThePressOfItsButton) {
    Build("Probe Camera(enabled=false) RefleshProbe(probeComponent=Probe)");
    const Ref<Button> button = root->GetComponentInChildren<Button>();
    button->clicked.Raise();
    for (const bool draws : {true, false}) {
        Testing::RunFrame();
        EXPECT_EQ(root->GetComponent<Camera>()->IsEnabled(), draws);
        EXPECT_EQ(button->GetObject()->IsActive(), !draws);
    }
}

}  // namespace
