#pragma once

#include <filesystem>

#include "battle/actor/ActorModelController.h"
#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/assets/Archive.h"
#include "engine/assets/AssetLoaders.h"
#include "engine/assets/Resources.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/scenefile/Template.h"
#include "engine/space/AnimationClip.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/Camera.h"
#include "engine/space/Lighting.h"
#include "engine/space/Material.h"
#include "engine/space/PostProcessing.h"
#include "engine/space/SkinnedMeshRenderer.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "engine/world/World.h"

// The forest, figures and effects of the packed sample world, set up by hand and without a battle behind them:
// what the drawing is measured by and looked at with.
struct Field {
    static constexpr const char* monsters[] = {"m_raider", "m_hunter", "m_shaman", "m_guard",  "m_brute",
                                               "m_wisp",   "m_hexer",  "m_gorgon", "m_knight", "m_reaver",
                                               "m_keeper", "m_imp",    "m_frost",  "m_totem",  "m_toad"};

    explicit Field(bool hasScenery = true) {
        const std::filesystem::path data =
            std::filesystem::canonical("/proc/self/exe").parent_path() / "game-data";
        Resources::SetRoot(data / "resources.pak");
        for (const auto& file : std::filesystem::recursive_directory_iterator(data / "server"))
            if (file.path().extension() == ".pak") bundles.push_back(Archive::Open(file.path()));
        if (!Window::IsOpen()) Window::Open("Field", false);
        BuildForest(hasScenery);
        Lighting::SetAmbientColor({0.44f, 0.49f, 0.53f});

        camera = SceneObject::Create("Camera")->AddComponent<Camera>();
        camera->fieldOfView = 38;
        camera->farClip = 90;
        camera->background = {0.53f, 0.72f, 0.7f};
        camera->fogStart = 20;
        camera->fogEnd = 70;
        LookAt({0, 1, 0}, 17);
    }

    // Only its sun and its map.
    void BuildForest(bool hasScenery) {
        for (const Shared<Archive>& bundle : bundles) {
            if (!bundle->Contains("forest_01.scene")) continue;
            std::vector<SceneProblem> problems;
            std::vector<SceneNode> nodes =
                ParseSceneText(bundle->Read("forest_01.scene"), problems).at(0).children;
            std::erase_if(nodes, [&](const SceneNode& node) {
                return node.name != "Sun" && !(hasScenery && node.name == "Map");
            });
            if (hasScenery) nodes.back().items.clear();
            Scene& scene = *World::AddScene("forest", true);
            SceneBuilder("forest", bundle.Get()).Build(nodes, scene);
            World::BringToLife(scene);
        }
    }

    void LookAt(const Vector3& point, float distance, const Vector3& angles = {33, 25, 0}) const {
        camera->GetTransform().SetAngles(angles);
        camera->GetTransform().SetPosition(point - camera->GetTransform().GetForward() * distance);
    }

    static Ref<SceneObject> Place(const std::string& name, const Vector3& position, float turn = 0) {
        const Ref<Template> source = FindAsset<Template>(name + ".object");
        DestroyNow(
            source->GetRoot()->GetComponent<ActorModelController>());  // it would ask the game for clips
        const Ref<SceneObject> copy = source->MakeCopy();
        copy->GetTransform().SetPosition(position);
        copy->GetTransform().SetAngles({0, turn, 0});
        return copy;
    }

    // It stands still in the middle of the clip.
    static Ref<SceneObject> AddFigure(const std::string& name, const Vector3& position, float turn,
                                      const std::string& clip = "idle",
                                      const std::vector<std::string>& items = {}) {
        const Ref<SceneObject> figure = Place(name, position, turn);
        for (const std::string& item : items) FindAsset<Template>(item + ".object")->MakeCopy(figure);
        const Ref<AnimationPlayer> player = figure->GetComponent<AnimationPlayer>();
        const Ref<AnimationClip> pose = FindAsset<AnimationClip>("actormodel/" + name + ":" + clip + ".anim");
        player->AddClip(pose, "pose");
        player->Play("pose");
        player->Advance(pose->length * 0.35f);
        player->SetSteppedByOwner(true);
        return figure;
    }

    static void SetLook(const Ref<SceneObject>& figure, const char* keyword, const char* property,
                        float value) {
        for (const Ref<Renderer>& renderer : figure->GetComponentsInChildren<Renderer>()) {
            renderer->GetMaterial()->EnableKeyword(keyword);
            renderer->GetMaterial()->SetFloat(property, value);
        }
    }

    // Thirty figures, some of them struck, burning or dissolving, and so many effects a fifth of a second old.
    void AddBattle(size_t effectCount) {
        const Ref<SceneObject> mark =
            AddFigure("mark", {-2.2f, 0, -0.6f}, 90, "attack_1", {"sword_3", "chest_mark_2"});
        AddFigure("lion", {-5.2f, 0, 1.6f}, 100, "skill_1", {"staff_2"});
        AddFigure("scarlet", {-4.6f, 0, -2.6f}, 85, "attack_1", {"bow_4"});
        AddFigure("m_gulamir", {5.5f, 0, 4}, 240, "attack_1")->GetTransform().SetLocalScale(Vector3::one * 2);
        std::vector<Vector3> places;
        for (int32_t i = 0; i < 26; ++i) {
            const float row = static_cast<float>(i % 5), column = static_cast<float>(i / 5);
            places.push_back({column * 1.6f + row * 0.3f - 0.9f, 0, row * 1.7f - 4.2f - column * 0.5f});
            const Ref<SceneObject> figure = AddFigure(monsters[i * 7 % 13], places.back(), 250 + row * 5,
                                                      i % 3 == 0 ? "attack_1" : "run");
            if (i % 12 == 2) SetLook(figure, "_IS_ACTOR_STRUCK", "_StruckAmount", 1);
            if (i % 10 == 0) SetLook(figure, "_IS_ACTOR_ASH", "_AshVal", 0.55f);
            if (i % 12 == 4) SetLook(figure, "_DISSOLVE_ON", "_Dissolve", 0.65f);
        }

        const std::pair<const char*, float> effects[] = {
            {"effect_affect:burn_01", 0.9f},      {"hit_slash_01", 1},
            {"effect_affect:stun_loop_01", 1.7f}, {"run_01", 0},
            {"effect_affect:debuff_01", 0},       {"hit_magic_01", 1},
            {"effect_affect:poison_01", 1},       {"hit_arrow_01", 1},
            {"effect_affect:bleed_01", 1}};
        const auto addEffects = [&](bool lasting) {
            for (size_t i = 0; i + 5 < effectCount; ++i) {
                const auto [name, height] = effects[i % std::size(effects)];
                if (std::string_view(name).starts_with("effect_affect") == lasting)
                    Place(name, places[(i * 7 + 1) % places.size()] + Vector3::up * height);
            }
        };
        addEffects(true);
        Place("effect_affect:shield_01", {-5.2f, 1, 1.6f});
        Place("effects:heal_01", {-4.6f, 0, -2.6f});
        const Ref<SceneObject> ball = Place("fire_ball", {0, 0, 0});
        for (int32_t frame = 0; frame < 30; ++frame) {
            const float part = static_cast<float>(frame) / 30;
            ball->GetTransform().SetPosition({4 - 7 * part, 2.5f + 4 * part * (1 - part), 3.5f - part});
            if (frame == 22) Place("explosion_hit_01_red", {4.6f, 1, -1.6f});
            if (frame == 24) addEffects(false);
            if (frame == 24) Place("slash_01", mark->GetTransform().GetPosition(), 90);
            Testing::RunFrame();
        }
    }

    static void AddNumbers(int32_t count) {
        const Ref<SceneObject> sheet = SceneObject::CreateRectangle("Numbers");
        sheet->AddComponent<Canvas>();
        for (int32_t i = 0; i < count; ++i) {
            const Ref<Text> text = SceneObject::CreateRectangle("Number", sheet)->AddComponent<Text>();
            text->SetText(std::to_string(1000 + i * 37));
            text->GetRect().SetAnchoredPosition(
                {static_cast<float>(i * 97 % 800 - 400), static_cast<float>(i * 53 % 400 - 200)});
        }
    }

    void AddPostEffects() const {
        camera->GetObject()->AddComponent<PostProcessing>()->profile =
            Resources::Load<PostProcessingProfile>("Shader/Battle");
    }

    TestWorld world;
    std::vector<Shared<Archive>> bundles;
    Ref<Camera> camera;
};
