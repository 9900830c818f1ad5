#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/world/SceneObject.h"

namespace engine {

// A name and root objects. Loaded scenes are live; one that is still being built is not, and nothing in it is
// active.
class Scene {
public:
    const std::string& GetName() const { return name; }
    std::vector<Ref<SceneObject>> GetRoots() const;

private:
    friend class SceneObject;
    friend class World;

    std::string name;
    std::vector<SceneObject*> roots;  // owned
    bool live = false;
};

// Where scenes come from: the resources, or an open archive. Register it with Scenes::AddSource.
class SceneSource {
public:
    virtual ~SceneSource() = default;

    virtual bool HasScene(std::string_view name) const = 0;
    // Makes the scene's objects with SceneObject::CreateIn and CopyInto. Their hooks run afterwards, when all
    // of them stand. What it throws is logged, and the scene then holds what was made so far.
    virtual void BuildScene(std::string_view name, Scene& scene) = 0;
};

enum class SceneLoadMode : uint8_t { Single, Additive };

// A load that goes on in the background. Shared by whoever asks for its progress.
struct SceneLoad {
    std::string sceneName;
    float progress = 0;
    bool isDone = false;
};

// Loading, unloading and searching. Scenes are known by index and name (the built-in list, which the
// resources declare) or by a name inside an open archive. A load "at once" takes effect at the end of the
// frame, and the start hooks of its objects run in the next one. A single load ends the old scenes first.
class Scenes {
public:
    // false: there is no such scene.
    static bool Load(std::string_view name, SceneLoadMode mode = SceneLoadMode::Single);
    static bool Load(int32_t index, SceneLoadMode mode = SceneLoadMode::Single);
    // Empty when there is no such scene.
    static Shared<SceneLoad> LoadInBackground(std::string_view name,
                                              SceneLoadMode mode = SceneLoadMode::Single);
    static Shared<SceneLoad> LoadInBackground(int32_t index, SceneLoadMode mode = SceneLoadMode::Single);
    static bool Unload(std::string_view name);  // inside the call

    static std::string ActiveSceneName();
    static int32_t ActiveSceneIndex();    // -1 for a scene from an archive
    static int32_t Count();               // of the built-in list
    static std::vector<Scene*> Loaded();  // the survivors' own scene comes last

    // The built-in list, in the order of its indices. Its scenes are built by the sources like all others.
    static void SetBuiltIn(std::vector<std::string> names);
    // The source added last is asked first. Remove one before it ends; removing an unknown one does nothing.
    static void AddSource(SceneSource& source);
    static void RemoveSource(SceneSource& source);

    // Keeps templates: never live, and never searched.
    static Scene& Shelf();

    // Active objects only, over all loaded scenes.
    static Ref<SceneObject> FindObject(std::string_view exactName);
    template <class T> static Ref<T> FindComponent();
    template <class T> static std::vector<Ref<T>> FindComponents();
};

template <class T> std::vector<Ref<T>> Scenes::FindComponents() {
    std::vector<Ref<T>> result;
    for (const Scene* scene : Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots())
            for (const Ref<T>& found : root->GetComponentsInChildren<T>()) result.push_back(found);
    return result;
}

template <class T> Ref<T> Scenes::FindComponent() {
    for (const Scene* scene : Loaded())
        for (const Ref<SceneObject>& root : scene->GetRoots())
            if (Ref<T> found = root->GetComponentInChildren<T>()) return found;
    return nullptr;
}

// Names of layers, and masks of them.
class Layers {
public:
    static int32_t Find(std::string_view name);  // -1 if unknown
    static std::string NameOf(int32_t layer);
    static void Set(int32_t layer, std::string name);
};

}  // namespace engine
