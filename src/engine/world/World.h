#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/world/Scene.h"

namespace engine {

// What happens to objects: how they come to life, get their hooks called and end. SceneObject, Component and
// Scenes hand their work on to it, and the frame runs its phases.
//
// Game code may do anything inside a hook: activate, move, copy and destroy whatever it likes, the object whose
// hook it is and its ancestors included. Therefore a change of activity first sets the flags of a whole subtree
// and then walks a list of the components that stood in it, asking each again just before its hook. Destroyed
// objects stay in memory until the frame is over, so such a list can be read to its end.
class World {
public:
    // ---- Objects and components ----

    // As a root of `scene` unless there is a parent. Empty, with a log line, under one that is being destroyed.
    static Ref<SceneObject> Create(std::string name, SceneObject* parent, Scene& scene, bool rectangle);
    static Ref<SceneObject> Copy(const SceneObject& source, SceneObject* parent, Scene& scene);
    // With a transform and in its place, but still asleep until UpdateActivity.
    static SceneObject* MakeObject(std::string name, SceneObject* parent, Scene* scene, bool rectangle);
    // Owns the component from here on; it sleeps until it is brought to life with its object, or by itself.
    static void Attach(SceneObject& object, Component* component);
    static void BringToLife(Component& component);

    // Switches the object on or off as its parent, its own flag and its scene want it, and runs all the hooks.
    static void UpdateActivity(SceneObject& object);
    static void SetEnabled(Component& component, bool enabled);
    static void SetParent(SceneObject& object, SceneObject* parent, bool keepWorldPlacement);
    static void Place(SceneObject& object, SceneObject* parent, Scene* scene);
    static void TellChildrenChanged(SceneObject& object);
    static void TellRectChanged(Component& component);

    static void Destroy(Object& object);
    static void DestroyLater(const Ref<Object>& object);

    // ---- Scenes ----

    static Scene& MainScene();  // where objects without a parent are made
    static Scene& Survivors();
    static Scene& Shelf();
    static const std::vector<Scene*>& Loaded();  // the survivors' own scene comes last
    static Ref<SceneObject> FindObject(std::string_view name);
    static void MoveToScene(SceneObject& root, Scene& scene);

    static Scene* AddScene(std::string name, bool asMain);
    // All hooks of the new objects run inside the call.
    static void BringToLife(Scene& scene);
    static void EndScenes(const std::vector<Scene*>& scenes);

    // ---- Phases of the frame ----

    static void RunStartHooks();
    static void RunFixedUpdates();
    static void RunUpdates();
    static void RunLateUpdates();
    static void RunDestruction();
    // Forgets and frees what was destroyed. Does nothing inside a hook.
    static void Purge();

    static void TellPaused(bool paused);
    static void TellQuit();

    // Every scene, survivors and shelf included.
    static void EndAll();

private:
    struct State;
    struct Activation;
    class Walk;

    static State& Get();
    static void TakeOut(SceneObject& object);

    static void CollectActivated(SceneObject& object, std::vector<Component*>& components);
    static void CollectDeactivated(SceneObject& object, std::vector<Component*>& components);
    static void CollectAll(SceneObject& object, std::vector<SceneObject*>& objects,
                           std::vector<Component*>& components);
    static void BringToLife(std::vector<Component*>& components, const std::vector<SceneObject*>& roots);
    static Activation* FindActivationAround(const SceneObject& object);

    static bool IsAwake(const Component& component);
    static bool CanBeEnabled(const Component& component);
    static void CreateHook(Component& component);
    static void Enable(Component& component);
    static void Disable(Component& component);
    static void DisableAll(const std::vector<Component*>& components);
    static void Start(Component& component);
    static void ListForUpdates(Component& component);
    template <auto Hook>
    static void RunUpdateHooks(std::vector<Component*>& components, const char* hookName);

    static void EndObjects(const std::vector<SceneObject*>& roots);
    static void Bury(SceneObject& object);
    static void Bury(Component& component);
    static void EndComponent(Component& component);
    template <class Call> static void TellAll(const char* hookName, const Call& call);
};

}  // namespace engine
