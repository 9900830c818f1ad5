#include "WalkMaker.h"

#include <stdexcept>

#include "Content.h"
#include "engine/assets/AssetSource.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/walk/WalkLayers.h"
#include "engine/walk/WalkMarks.h"

using namespace engine;

namespace {

// Leaves what tells the shape of the ground, so that nothing else has to be loaded.
void KeepShapes(std::vector<SceneNode>& nodes) {
    for (SceneNode& node : nodes) {
        std::erase_if(node.items, [](const SceneItem& item) {
            const std::string& word = item.value.text;
            const bool isShape = word == "MeshRenderer" || word == "WalkSurface" || word == "WalkBlocker";
            return !item.name.empty() || !(isShape || word == "off" || item.value.bracket == '[');
        });
        for (SceneItem& item : node.items)
            if (item.value.text == "MeshRenderer")
                std::erase_if(item.value.items, [](const SceneItem& field) { return field.name != "mesh"; });
        KeepShapes(node.children);
    }
}

// All files that a map can name, scenes and templates cut down to their shapes.
class Shapes final : public AssetSource {
public:
    Shapes(const Content& content, const std::string& bundle) : content(content), bundle(bundle) {}

    std::vector<std::string> GetNames() const override { return {}; }
    bool Contains(std::string_view name) const override { return Find(std::string(name)) != nullptr; }
    std::string Read(std::string_view name) const override {
        const std::string& text = *Find(std::string(name));
        if (!name.ends_with(".object") && !name.ends_with(".scene")) return text;
        std::vector<SceneProblem> problems;  // named when the references are gathered
        std::vector<SceneNode> nodes = ParseSceneText(text, problems);
        KeepShapes(nodes);
        return WriteSceneText(nodes);
    }

private:
    const std::string* Find(const std::string& name) const {
        std::vector<const Content::Files*> places{&content.bundles.at(bundle), &content.resources};
        for (const auto& other : content.bundles) places.push_back(&other.second);
        for (const Content::Files* files : places)
            if (const auto found = files->find(name); found != files->end()) return &found->second;
        return nullptr;
    }

    const Content& content;
    std::string bundle;
};

// Answers whether there was ground.
bool AddMarks(const Ref<SceneObject>& object, WalkLayers& layers) {
    if (!object->IsActiveSelf()) return false;
    for (const Ref<WalkMark>& mark : object->GetComponents<WalkMark>()) mark->AddTo(layers);
    bool hasGround = static_cast<bool>(object->GetComponent<WalkSurface>());
    for (const Ref<SceneObject>& child : object->GetChildren()) hasGround |= AddMarks(child, layers);
    return hasGround;
}

// Empty for a scene without ground.
std::string BuildLayers(const Content& content, const std::string& bundle, const std::string& scene) {
    Shapes shapes(content, bundle);
    WalkLayers layers;
    bool hasGround = false;
    for (const Ref<SceneObject>& root :
         SceneBuilder(scene, &shapes).Build(shapes.Read(scene), Scenes::Shelf())) {
        hasGround |= AddMarks(root, layers);
        DestroyNow(root);
    }
    return hasGround ? layers.Build() : std::string();
}

}  // namespace

void AddWalkableGround(Content& content) {
    for (auto& [bundle, files] : content.bundles) {
        const std::string name = bundle.substr(bundle.rfind('/') + 1);
        const auto scene = files.find(name + ".scene");
        if (!bundle.starts_with("level/") || scene == files.end()) continue;
        try {
            std::string layers = BuildLayers(content, bundle, scene->first);
            if (layers.empty()) continue;
            files[name + "_ground.bytes"] = std::move(layers);
            scene->second += "\nWalkArea WalkArea(layers=" + name + "_ground.bytes)\n";
        } catch (const std::exception& error) {
            throw std::runtime_error(scene->first + ": " + error.what());
        }
    }
}
