#include <filesystem>
#include <map>

#include <gtest/gtest.h>

#include "battle/flow/stages/BattleSector.h"
#include "battle/flow/stages/BattleStage.h"
#include "data/GameDB.h"
#include "data/tables/BattleTables.h"
#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Device.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/space/Camera.h"
#include "engine/space/Mesh.h"
#include "engine/space/MeshRenderer.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkGround.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/cameras/SmoothFollowEvent.h"
#include "support/Asked.h"
#include "support/GameData.h"
#include "support/SampleWorld.h"

namespace {

// A packed map without its battle. With the variable PICTURES set, pictures of it go to that folder.
class MapTest : public ::testing::Test {
protected:
    // False when the bundle in which the game looks for it has no such scene.
    bool Load(const std::string& folder, const std::string& map) {
        if (bundles.empty()) {
            EXPECT_TRUE(Resources::SetRoot(GameDataFolder() + "/resources.pak"));
            for (const auto& file :
                 std::filesystem::recursive_directory_iterator(GameDataFolder() + "/server"))
                if (file.path().extension() == ".pak") bundles.push_back(Archive::Open(file.path()));
        }
        const std::string scene = map + ".scene";
        for (const Shared<Archive>& bundle : bundles) {
            if (bundle->GetName() != "level/" + folder + "/" + map) continue;
            const auto roots = SceneBuilder(scene, bundle.Get()).Build(bundle->Read(scene), Scenes::Shelf());
            stage = SceneObject::Create("Stage");
            stage->AddComponent<BattleStage>();
            for (const char* part : {"Sun", "Ambient", "Camera", "Zones", "Map"})
                SceneObject::Copy(roots.front()->FindChild(part), stage)->name = part;
            SceneObject::Copy(roots.back(), stage);  // the ground, which the packer added
            sectors = roots.front()->GetComponentsInChildren<BattleSector>(true);
            return true;
        }
        return false;
    }

    void Look(const std::string& name) {
        if (getenv("PICTURES") == nullptr) return;
        ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
        for (const auto& [width, height] : {std::pair(1280, 720), std::pair(2340, 1080)}) {
            Device::Get().screenWidth = width;
            Device::Get().screenHeight = height;
            Testing::RunFrame();
            TakePicture(name + "-" + std::to_string(width));
        }
    }

    TestWorld world;
    LogRecorder log;
    std::vector<Shared<Archive>> bundles;
    Ref<SceneObject> stage;
    std::vector<Ref<BattleSector>> sectors;
};

TEST_F(MapTest, EveryMapHasItsSceneAndAWayToEachPlaceInIt) {
    std::map<std::pair<std::string, std::string>, size_t> neededSectors;
    {
        const SampleWorld sample;
        GameDB tables;
        ASSERT_TRUE(tables.Initialize());
        for (const auto& [id, sector] : tables.DB_BattleSectorMgr.DataList) {
            const DataRef<GDS_BattleMap> map = tables.FindBattleMap(sector->ParentID);
            if (map->MapType == GDE_MapType::Arena) continue;  // nothing plays it
            size_t& needed = neededSectors[{map->ResPath, map->ResFile}];
            needed = std::max(needed, static_cast<size_t>(sector->ResourceID));
        }
    }
    for (const auto& [scene, needed] : neededSectors) {
        SCOPED_TRACE(scene.first + "/" + scene.second);
        ASSERT_TRUE(Load(scene.first, scene.second)) << "BattleMap names a scene that is not there";
        ASSERT_GE(sectors.size(), needed);
        size_t vertices = 0;
        for (const Ref<MeshRenderer>& piece : stage->GetComponentsInChildren<MeshRenderer>())
            vertices += piece->mesh->GetVertices().size();
        EXPECT_LE(vertices, 16000u);

        const Ref<WalkAgent> hero = SceneObject::Create("hero", stage)->AddComponent<WalkAgent>();
        hero->Warp(sectors.front()->GetPlace(0).GetPosition());
        for (const Ref<BattleSector>& sector : sectors)
            for (const Ref<Transform>& place :
                 sector->GetObject()->GetComponentsInChildren<Transform>(true)) {
                if (place->GetPosition() == Vector3::zero) continue;  // only holds others
                Vector3 found;
                EXPECT_TRUE(WalkGround::FindNearest(place->GetPosition(), 0.3f, found)) << place->GetName();
                EXPECT_EQ(hero->FindPath(place->GetPosition()).kind, PathKind::Complete) << place->GetName();
            }
        DestroyNow(stage);
    }
    for (const LogRecorder::Line& line : log.lines) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
}

TEST_F(MapTest, TheForestCanBeWalkedFromTheCampToTheStoneCircle) {
    ASSERT_TRUE(Load("forest", "forest_01"));
    Vector3 found;
    EXPECT_FALSE(WalkGround::FindNearest({14, 0, 5}, 1, found)) << "the stream";
    EXPECT_FALSE(WalkGround::FindNearest({-1.8f, 0, -7.2f}, 0.4f, found)) << "a stump";

    const Ref<WalkAgent> hero = SceneObject::Create("hero")->AddComponent<WalkAgent>();
    hero->speed = 10;
    hero->Warp({-4, 0, 5});
    const std::pair<const char*, Vector3> stops[] = {{"Camp", {-2, 0, 0}},
                                                     {"Bridge", {12, 0, 0}},
                                                     {"Pondside", {26, 0, 1}},
                                                     {"Gate", {39, 0, 0}},
                                                     {"Circle", {53, 0, 0}}};
    for (const auto& [zone, place] : stops) {
        stage->FindChild("Zones")->FindChild(zone)->GetComponent<SmoothFollowEvent>()->ApplyCameraSettings();
        SmoothFollow::OnMainCamera()->SetTarget(&hero->GetTransform());
        EXPECT_EQ(hero->FindPath(place).kind, PathKind::Complete) << zone;
        hero->SetDestination(place);
        Testing::RunFrames(8, 0.25f);
        EXPECT_LT(Vector3::Distance(hero->GetTransform().GetPosition(), place), 0.01f) << zone;
        const Vector3 seen = Camera::GetMain()->WorldToViewportPoint(place);
        EXPECT_NEAR(seen.x, 0.55f, 0.1f) << zone;
        EXPECT_NEAR(seen.y, 0.5f, 0.1f) << zone;
        Look(std::string("forest_01-") + zone);
    }
    for (const LogRecorder::Line& line : log.lines) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
    DestroyNow(stage);
}

}  // namespace
