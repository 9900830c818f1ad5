#pragma once

#include <string>
#include <vector>

#include "engine/assets/AssetSource.h"
#include "engine/scenefile/SceneText.h"
#include "engine/world/Scene.h"

namespace engine {

class RectTransform;

// Makes objects from the text form: first all objects and components, then their fields, so that references reach
// everything in the file. What is unknown or does not fit is logged with file and line, and the rest is built.
class SceneBuilder {
public:
    // `fileName` is what messages name; assets are looked up from `source`.
    SceneBuilder(std::string fileName, AssetSource* source) : fileName(std::move(fileName)), source(source) {}

    // The new roots, in a scene that is not live yet.
    std::vector<Ref<SceneObject>> Build(std::string_view text, Scene& scene);
    std::vector<Ref<SceneObject>> Build(const std::vector<SceneNode>& nodes, Scene& scene);

    // The fields of an asset, each on a line of its own: `length = 1.5`.
    void ReadAsset(std::string_view text, Asset& asset);

private:
    struct Work {  // a line whose fields are still to be set
        const SceneNode* node;
        Ref<SceneObject> object;
    };

    void Report(int32_t line, const std::string& problem) const;

    // ---- Objects ----
    Ref<SceneObject> MakeObject(const SceneNode& node, const Ref<SceneObject>& parent, Scene& scene);
    Ref<SceneObject> PlaceTemplate(const SceneNode& node, const Ref<SceneObject>& parent, Scene& scene);
    void MakeNodes(const std::vector<SceneNode>& nodes, const Ref<SceneObject>& parent, Scene& scene);
    void AddComponents(const SceneNode& node, SceneObject& object);

    // ---- Fields ----
    void ApplyComponents(const SceneNode& node, SceneObject& object);
    // For references that are left out.
    void TakeParts(const SceneValue& value, Component& component, SceneObject& object);
    bool IsAddedBelow(const SceneObject& part, const SceneObject& object) const;  // by this file
    void ApplyNode(const SceneNode& node, SceneObject& object);                   // all but the components
    void ApplyPlacement(const SceneValue& value, SceneObject& object);
    void ApplyRectangle(const SceneValue& value, RectTransform& rect);
    void ApplyFields(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);
    void Assign(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);
    void AssignNumber(const SceneValue& value, const TypeInfo& type, void* at);
    void AssignRecord(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);
    void AssignList(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);
    void AssignReference(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);
    void AssignEvent(const SceneValue& value, const TypeInfo& type, void* at, SceneObject& object);

    // ---- Names ----
    std::vector<SceneItem> Expanded(const std::vector<SceneItem>& items);  // with styles put in
    const SceneValue* FindStyle(const SceneValue& name) const;
    // What a reference or binding means: the nearest fitting object, going outwards from `from`.
    Object* FindTarget(std::string_view path, const TypeInfo& type, SceneObject& from) const;
    Object* FindTargetBelow(SceneObject& scope, std::string_view path, const TypeInfo& type) const;

    std::string fileName;
    AssetSource* source;
    std::vector<Ref<SceneObject>> roots;
    std::vector<Work> work;
    std::vector<Ref<Component>> restated;  // they came with a template
};

}  // namespace engine
