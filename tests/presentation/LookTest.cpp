#include <gtest/gtest.h>

#include "bench/Field.h"
#include "engine/platform/Log.h"
#include "engine/space/FlatRenderer.h"
#include "engine/space/Mesh.h"
#include "support/Asked.h"

namespace {

struct LookTest : ::testing::Test, Field {
    static size_t VerticesOf(const Ref<SceneObject>& object) {
        size_t count = 0;
        std::vector<FlatVertex> corners;
        for (const Ref<Renderer>& renderer : object->GetComponentsInChildren<Renderer>()) {
            if (renderer->mesh) count += renderer->mesh->GetVertices().size();
            if (const Ref<FlatRenderer> flat = RefCast<FlatRenderer>(renderer)) flat->AddQuads({}, corners);
        }
        return count + corners.size();
    }

    std::vector<std::string> ObjectsIn(const std::string& bundleName) const {
        std::vector<std::string> names;
        for (const Shared<Archive>& bundle : bundles)
            for (const std::string& file : bundle->GetNames())
                if (bundle->GetName() == bundleName && file.ends_with(".object"))
                    names.push_back(bundleName + ":" + file.substr(0, file.rfind('.')));
        return names;
    }
};

TEST_F(LookTest, FiguresKeepToTheirBudget) {
    const auto show = [&](const std::string& picture, const std::vector<Ref<SceneObject>>& figures,
                          float distance) {
        for (const Ref<SceneObject>& figure : figures) EXPECT_LE(VerticesOf(figure), 1500u) << figure->name;
        LookAt({0, 1, 0}, distance, {25, 0, 0});
        TakePicture(picture);
        for (const Ref<SceneObject>& figure : figures) DestroyNow(figure);
    };
    show("heroes",
         {AddFigure("mark", {-4, 0, 0}, 135, "idle", {"sword_1", "head_mark", "body_mark"}),
          AddFigure("lion", {-2.4f, 0, 0}, 150, "idle", {"staff_1", "head_lion", "body_lion"}),
          AddFigure("scarlet", {-1, 0, 0}, 135, "idle", {"bow_1", "head_scarlet", "body_scarlet"}),
          AddFigure("mark", {0.9f, 0, 0}, 210, "idle",
                    {"sword_5", "helmet_mark_5", "chest_mark_5", "back_mark_5"}),
          AddFigure("lion", {2.5f, 0, 0}, 200, "idle",
                    {"staff_3", "helmet_lion_3", "chest_lion_3", "back_lion_3"}),
          AddFigure("scarlet", {4, 0, 0}, 230, "idle",
                    {"bow_4", "helmet_scarlet_4", "chest_scarlet_4", "back_scarlet_4"}),
          AddFigure("npc_john", {-2, 0, 4}, 200), AddFigure("npc_cart", {1, 0, 4.5f}, 240)},
         8.5f);

    std::vector<Ref<SceneObject>> enemies;
    for (const char* name : monsters) {
        const auto number = static_cast<float>(enemies.size());
        enemies.push_back(
            AddFigure(name, {number * 0.85f - 6, 0, enemies.size() % 2 == 0 ? -2.2f : 0.8f}, 205));
    }
    float x = -10;
    for (const char* name : {"m_gulamir", "m_akiesmira", "m_warlord"}) {
        enemies.push_back(AddFigure(name, {x += 5, 0, 4.5f}, 200));
        enemies.back()->GetTransform().SetLocalScale(Vector3::one * 1.5f);
    }
    show("monsters", enemies, 13);
}

TEST_F(LookTest, EveryEffectShowsSomethingAndKeepsToItsBudget) {
    LookAt({0, 1, 0}, 19, {38, 0, 0});
    for (const std::string bundle : {"effects", "effect_affect", "projectiles"}) {
        const std::vector<std::string> names = ObjectsIn(bundle);
        ASSERT_GT(names.size(), 5u);
        // Twelve to a picture.
        for (size_t first = 0; first < names.size(); first += 12) {
            std::vector<Ref<SceneObject>> shown;
            for (size_t i = first; i < std::min(first + 12, names.size()); ++i) {
                const Vector3 place{static_cast<float>(i % 4) * 5 - 7.5f, bundle == "effects" ? 0.1f : 1,
                                    4 - static_cast<float>(i / 4 % 3) * 4.5f};
                shown.push_back(Place(names[i], place, 90));
            }
            std::vector<size_t> most(shown.size());
            for (int32_t frame = 0; frame < 50; ++frame) {
                for (const Ref<SceneObject>& each : shown)
                    if (bundle == "projectiles")
                        each->GetTransform().Translate({0, 0, frame == 0 ? -2 : 0.25f});
                Testing::RunFrame();
                for (size_t i = 0; i < shown.size(); ++i) most[i] = std::max(most[i], VerticesOf(shown[i]));
                if (frame == (bundle == "effect_affect" ? 45 : bundle == "effects" ? 10 : 14))
                    TakePicture(bundle + "_" + std::to_string(first / 12 + 1));
            }
            for (size_t i = 0; i < shown.size(); ++i) {
                EXPECT_TRUE(most[i] > 0 && most[i] <= 250) << shown[i]->name << " has " << most[i];
                DestroyNow(shown[i]);
            }
        }
    }
}

TEST_F(LookTest, AFullFieldIsDrawnWithoutComplaint) {
    const LogRecorder log;
    AddBattle(18);
    AddPostEffects();
    EXPECT_FALSE(TakePicture("field").IsEmpty());
    for (const LogRecorder::Line& line : log.lines) EXPECT_EQ(line.level, LogLevel::Info) << line.text;
}

}  // namespace
