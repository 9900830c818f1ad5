#include <filesystem>

#include <gtest/gtest.h>

#include "battle/flow/BattleStage.h"
#include "engine/Archive.h"
#include "engine/Device.h"
#include "engine/Resources.h"
#include "engine/Testing.h"
#include "engine/Transform.h"
#include "engine/Window.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/Camera.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/SmoothFollowEvent.h"
#include "support/GameData.h"

namespace {

// A packed map without its battle. With the variable PICTURES set, pictures of it go to that folder.
class MapTest : public ::testing::Test {
protected:
    void Load(const std::string& map) {
        ASSERT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
        for (const auto& file : std::filesystem::recursive_directory_iterator(GameDataFolder() + "/server"))
            if (file.path().extension() == ".pak") bundles.push_back(Archive::Open(file.path()));
        const std::string scene = map + ".scene";
        stage = SceneObject::Create("Stage");
        stage->AddComponent<BattleStage>();
        for (const Shared<Archive>& bundle : bundles) {
            if (!bundle->Contains(scene)) continue;
            const auto roots = SceneBuilder(scene, bundle.Get()).Build(bundle->Read(scene), Scenes::Shelf());
            for (const char* part : {"Sun", "Ambient", "Camera", "Zones", "Map"})
                SceneObject::Copy(roots.front()->FindChild(part), stage)->name = part;
            SceneObject::Copy(roots.back());  // the ground, which the packer added
        }
    }

    void Look(const std::string& name) {
        const char* const folder = getenv("PICTURES");
        if (folder == nullptr) return;
        ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
        for (const auto& [width, height] : {std::pair(1280, 720), std::pair(2340, 1080)}) {
            Device::Get().screenWidth = width;
            Device::Get().screenHeight = height;
            Testing::RunFrame();
            Window::TakePicture().WritePng(folder + ("/" + name + "-" + std::to_string(width) + ".png"));
        }
    }

    TestWorld world;
    LogRecorder log;
    std::vector<Shared<Archive>> bundles;
    Ref<SceneObject> stage;
};

TEST_F(MapTest, TheForestCanBeWalkedFromTheCampToTheStoneCircle) {
    Load("forest_01");
    size_t vertices = 0;
    for (const Ref<MeshRenderer>& piece : stage->GetComponentsInChildren<MeshRenderer>())
        vertices += piece->mesh->GetVertices().size();
    EXPECT_LE(vertices, 16000u);
    Vector3 found;
    EXPECT_FALSE(WalkGround::FindNearest({14, 0, 5}, 1, found)) << "the stream";
    EXPECT_FALSE(WalkGround::FindNearest({-1.8f, 0, -7.2f}, 0.4f, found)) << "a stump";

    const Ref<WalkAgent> hero = SceneObject::Create("hero")->AddComponent<WalkAgent>();
    hero->speed = 10;
    hero->Warp({-4, 0, 5});
    const std::pair<const char*, Vector3> stops[] = {
        {"Camp", {-2, 0, 0}}, {"Bridge", {12, 0, 0}}, {"Pondside", {26, 0, 1}}, {"Gate", {39, 0, 0}},
        {"Circle", {53, 0, 0}}};
    for (const auto& [zone, place] : stops) {
        stage->FindChild("Zones")->FindChild(zone)->GetComponent<SmoothFollowEvent>()->ApplyCameraSettings();
        SmoothFollow::OnMainCamera()->SetTarget(&hero->GetTransform());
        EXPECT_EQ(hero->FindPath(place).kind, PathKind::Complete) << zone;
        hero->SetDestination(place);
        Testing::RunFrames(8, 0.25f);
        EXPECT_LT(Vector3::Distance(hero->GetTransform().GetPosition(), place), 0.01f) << zone;
        const Vector3 seen = Camera::GetMain()->WorldToViewportPoint(place);
        EXPECT_NEAR(seen.x, 0.4f, 0.1f) << zone;
        EXPECT_NEAR(seen.y, 0.4f, 0.1f) << zone;
        Look(std::string("forest_01-") + zone);
    }
    for (const LogRecorder::Line& line : log.lines) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
    DestroyNow(stage);
}

}  // namespace
