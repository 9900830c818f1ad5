#include "engine/world/World.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "engine/platform/Log.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/ObjectCopier.h"
#include "engine/world/ObjectMemory.h"
#include "engine/world/RoutineScheduler.h"
#include "engine/world/Transform.h"

namespace engine {

using detail::UpdateHook;

// The create phase of a hierarchy that is being switched on. What is activated inside that hierarchy
// meanwhile joins its list, so that it is enabled when all create hooks have run.
struct World::Activation {
    std::vector<Component*>& components;
    const std::vector<SceneObject*>& roots;
    Activation* outer;
};

struct World::State {
    Scene survivors;
    Scene shelf;
    Scene* mainScene = nullptr;
    std::vector<Scene*> loaded{&survivors};
    std::vector<Scene*> ended;  // until the next Purge

    std::vector<Component*> awaitingStart;
    std::vector<Component*> fixedUpdates;
    std::vector<Component*> updates;
    std::vector<Component*> lateUpdates;
    bool hasIdleUpdates = false;  // a listed component stopped updating

    std::vector<Ref<Object>> toDestroy;

    Activation* activation = nullptr;
    int hookDepth = 0;
    std::vector<std::vector<Component*>> spareLists;

    State() { survivors.live = true; }
};

World::State& World::Get() {
    static State* const state = new State;  // outlives all static objects that hold references
    return *state;
}

// A list of components to walk while their hooks change the tree.
class World::Walk {
public:
    Walk() {
        std::vector<std::vector<Component*>>& spare = Get().spareLists;
        if (spare.empty()) return;
        components = std::move(spare.back());
        spare.pop_back();
    }
    ~Walk() {
        components.clear();
        Get().spareLists.push_back(std::move(components));
    }
    Walk(const Walk&) = delete;

    std::vector<Component*> components;
};

namespace {

std::string NameOfHook(const Component& component, const char* hook) {
    std::string name(component.GetType().name);
    name += ".";
    name += hook;
    if (const Ref<SceneObject> object = component.GetObject()) name += " of \"" + object->name + "\"";
    return name;
}

template <class Call> void CallHook(int& depth, Component& component, const char* name, const Call& call) {
    ++depth;
    try {
        call();
    } catch (...) {
        Log::CurrentException(NameOfHook(component, name));
    }
    --depth;
}

}  // namespace

bool World::IsAwake(const Component& component) {
    return component.object != nullptr && component.object->activeInHierarchy && !component.ending;
}

bool World::CanBeEnabled(const Component& component) {
    return component.enabled && component.created && !component.enableHookRan && IsAwake(component);
}

// ---- Life of a component ----

void World::CreateHook(Component& component) {
    component.created = true;
    CallHook(Get().hookDepth, component, "OnCreate", [&] { component.OnCreate(); });
}

void World::Enable(Component& component) {
    component.enableHookRan = true;
    if (component.started) {
        ListForUpdates(component);
    } else if (!component.awaitsStart) {
        component.awaitsStart = true;
        Get().awaitingStart.push_back(&component);
    }
    CallHook(Get().hookDepth, component, "OnEnable", [&] { component.OnEnable(); });
}

void World::Start(Component& component) {
    component.started = true;
    ListForUpdates(component);
    CallHook(Get().hookDepth, component, "OnStart", [&] { component.OnStart(); });
}

void World::Disable(Component& component) {
    component.enableHookRan = false;
    component.updating = false;
    if (component.updateLists != 0) Get().hasIdleUpdates = true;
    component.listening.End();
    CallHook(Get().hookDepth, component, "OnDisable", [&] { component.OnDisable(); });
}

void World::ListForUpdates(Component& component) {
    component.updating = true;
    const uint8_t missing = component.updateHooks & ~component.updateLists;
    if (missing == 0) return;
    component.updateLists |= missing;
    State& state = Get();
    if (missing & UpdateHook::Fixed) state.fixedUpdates.push_back(&component);
    if (missing & UpdateHook::EachFrame) state.updates.push_back(&component);
    if (missing & UpdateHook::Late) state.lateUpdates.push_back(&component);
}

// ---- Activity ----

void World::CollectActivated(SceneObject& object, std::vector<Component*>& components) {
    object.activeInHierarchy = true;
    components.insert(components.end(), object.components.begin(), object.components.end());
    for (SceneObject* child : object.children)
        if (child->activeSelf && !child->ending) CollectActivated(*child, components);
}

void World::CollectDeactivated(SceneObject& object, std::vector<Component*>& components) {
    object.activeInHierarchy = false;
    components.insert(components.end(), object.components.begin(), object.components.end());
    for (SceneObject* child : object.children)
        if (child->activeInHierarchy) CollectDeactivated(*child, components);
}

void World::UpdateActivity(SceneObject& object) {
    const bool above = object.parent != nullptr ? object.parent->activeInHierarchy : object.scene->live;
    const bool active = above && object.activeSelf && !object.ending;
    if (active == object.activeInHierarchy) return;

    Walk walk;
    if (active) {
        CollectActivated(object, walk.components);
        BringToLife(walk.components, {&object});
    } else {
        CollectDeactivated(object, walk.components);
        DisableAll(walk.components);
    }
}

void World::BringToLife(std::vector<Component*>& components, const std::vector<SceneObject*>& roots) {
    State& state = Get();
    Activation* const around = FindActivationAround(*roots.front());
    Activation own{components, roots, state.activation};
    if (around == nullptr) state.activation = &own;

    // By index: the list grows when something is activated inside this hierarchy.
    for (size_t i = 0; i < components.size(); ++i) {
        Component& component = *components[i];
        if (!component.created && IsAwake(component)) CreateHook(component);
    }

    if (around != nullptr) {
        around->components.insert(around->components.end(), components.begin(), components.end());
        return;
    }
    state.activation = own.outer;
    for (Component* component : components)
        if (CanBeEnabled(*component)) Enable(*component);
}

void World::BringToLife(Component& component) {
    CreateHook(component);
    if (!CanBeEnabled(component)) return;
    if (Activation* around = FindActivationAround(*component.object))
        around->components.push_back(&component);
    else
        Enable(component);
}

World::Activation* World::FindActivationAround(const SceneObject& object) {
    for (Activation* activation = Get().activation; activation != nullptr; activation = activation->outer)
        for (const SceneObject* at = &object; at != nullptr; at = at->parent)
            if (std::find(activation->roots.begin(), activation->roots.end(), at) != activation->roots.end())
                return activation;
    return nullptr;
}

void World::DisableAll(const std::vector<Component*>& components) {
    for (Component* component : components) {
        if (component->object == nullptr || component->object->activeInHierarchy) continue;
        if (component->routines != nullptr) RoutineScheduler::EndRoutinesOf(*component);
        if (component->enableHookRan) Disable(*component);
    }
}

void World::SetEnabled(Component& component, bool enabled) {
    if (component.enabled == enabled) return;
    if (component.object == nullptr) {
        Log::Error("a destroyed component can be neither enabled nor disabled");
        return;
    }
    if (!enabled) component.OnSwitchingOff();
    component.enabled = enabled;
    TellChildrenChanged(*component.object);
    if (!enabled) {
        if (component.enableHookRan) Disable(component);
        return;
    }
    if (!CanBeEnabled(component)) return;  // also where the create hook is still to come: enabling follows it
    if (Activation* activation = FindActivationAround(*component.object))
        activation->components.push_back(&component);
    else
        Enable(component);
}

// ---- Places ----

void World::Place(SceneObject& object, SceneObject* parent, Scene* scene) {
    object.parent = parent;
    object.scene = parent != nullptr ? nullptr : scene;
    (parent != nullptr ? parent->children : scene->roots).push_back(&object);
}

void World::TakeOut(SceneObject& object) {
    std::vector<SceneObject*>& siblings = object.Siblings();
    const auto found = std::find(siblings.rbegin(), siblings.rend(), &object);
    if (found != siblings.rend()) siblings.erase(std::next(found).base());
}

Ref<SceneObject> World::Create(std::string name, SceneObject* parent, Scene& scene, bool rectangle) {
    if (parent != nullptr && parent->closed) {
        Log::Error("\"" + name + "\" cannot be made under \"" + parent->name +
                   "\", which is being destroyed");
        return nullptr;
    }
    SceneObject* const object = MakeObject(std::move(name), parent, &scene, rectangle);
    if (parent != nullptr) TellChildrenChanged(*parent);
    UpdateActivity(*object);
    return Ref<SceneObject>(object);
}

Ref<SceneObject> World::Copy(const SceneObject& source, SceneObject* parent, Scene& scene) {
    if (source.closed || (parent != nullptr && parent->closed)) {
        Log::Error("\"" + source.name + "\" cannot be copied: it or the new parent is being destroyed");
        return nullptr;
    }
    SceneObject* const copy = ObjectCopier().Copy(source, parent, &scene);
    copy->name += "(Clone)";
    if (parent != nullptr) TellChildrenChanged(*parent);
    UpdateActivity(*copy);
    return Ref<SceneObject>(copy);
}

SceneObject* World::MakeObject(std::string name, SceneObject* parent, Scene* scene, bool rectangle) {
    SceneObject* const object = new SceneObject;
    object->name = std::move(name);
    Place(*object, parent, scene);
    object->hasRect = rectangle;
    object->transform = rectangle ? new RectTransform : new Transform;
    Attach(*object, object->transform);
    return object;
}

void World::Attach(SceneObject& object, Component* component) {
    // A class without a description answers that of its base, which cannot tell what it overrides.
    const TypeInfo& type = component->GetType();
    component->updateHooks = UpdateHook::All;
    if (*type.cppType == typeid(*component)) component->updateHooks = type.updateHooks;

    component->object = &object;
    object.components.push_back(component);
    component->OnAttached();
}

void World::SetParent(SceneObject& object, SceneObject* parent, bool keepWorldPlacement) {
    Scene* const scene = object.GetScene();
    SceneObject* const oldParent = object.parent;
    Transform::Placement placement;
    if (keepWorldPlacement) placement = object.transform->GetWorldPlacement();
    TakeOut(object);
    Place(object, parent, scene);
    static_cast<Component&>(*object.transform).OnParentChanged();
    if (keepWorldPlacement) object.transform->SetWorldPlacement(placement);
    if (oldParent != nullptr) TellChildrenChanged(*oldParent);
    if (parent != nullptr) TellChildrenChanged(*parent);
    UpdateActivity(object);
}

void World::TellChildrenChanged(SceneObject& object) {
    if (!object.closed) static_cast<Component&>(*object.transform).OnChildrenChanged();
}

void World::TellRectChanged(Component& component) {
    if (!component.IsActiveAndEnabled() || !component.created) return;
    CallHook(Get().hookDepth, component, "OnRectChanged", [&] { component.OnRectChanged(); });
}

// ---- Ends ----

void World::CollectAll(SceneObject& object, std::vector<SceneObject*>& objects,
                       std::vector<Component*>& components) {
    objects.push_back(&object);
    components.insert(components.end(), object.components.begin(), object.components.end());
    for (SceneObject* child : object.children) CollectAll(*child, objects, components);
}

void World::EndObjects(const std::vector<SceneObject*>& all) {
    std::vector<SceneObject*> roots;
    for (SceneObject* object : all) {
        if (object->ending || Object::IdOf(object) == 0) continue;
        object->ending = true;
        roots.push_back(object);
    }

    std::vector<SceneObject*> objects;
    Walk walk;
    std::vector<Component*>& components = walk.components;
    const auto collect = [&] {
        objects.clear();
        components.clear();
        for (SceneObject* root : roots)
            if (Object::IdOf(root) != 0) CollectAll(*root, objects, components);
    };
    // Disable hooks may move objects out, which then survive, and others in. Among these are some whose own
    // disable hook is still to be called by an outer walk.
    const auto isSwitchedOn = [](const Component* component) {
        return component->enableHookRan || component->routines != nullptr;
    };
    for (collect(); std::any_of(components.begin(), components.end(), isSwitchedOn); collect()) {
        for (SceneObject* object : objects) object->activeInHierarchy = false;
        DisableAll(components);
    }

    // From here on nothing comes or goes.
    for (SceneObject* object : objects) {
        object->activeInHierarchy = false;
        object->closed = true;
    }
    for (Component* component : components) component->ending = true;
    for (Component* component : components) {
        if (!component->created) continue;
        component->created = false;
        CallHook(Get().hookDepth, *component, "OnDestroy", [&] { component->OnDestroy(); });
    }

    // From the last on: each is then found at the end of its siblings.
    for (auto at = roots.rbegin(); at != roots.rend(); ++at) {
        SceneObject& root = **at;
        if (Object::IdOf(&root) == 0) continue;  // one of the hooks destroyed it together with an ancestor
        TakeOut(root);
        if (root.parent != nullptr) TellChildrenChanged(*root.parent);
    }
    for (Component* component : components)
        if (component->object != nullptr) Bury(*component);
    for (SceneObject* object : objects)
        if (Object::IdOf(object) != 0) Bury(*object);
}

void World::Bury(Component& component) {
    component.object = nullptr;
    ObjectMemory::Bury(&component);
}

void World::Bury(SceneObject& object) {
    object.parent = nullptr;
    object.scene = nullptr;
    object.children.clear();
    object.components.clear();
    ObjectMemory::Bury(&object);
}

void World::EndComponent(Component& component) {
    if (component.ending || component.object == nullptr) return;
    if (&component == component.object->transform) {
        Log::Error("the transform of \"" + component.object->name +
                   "\" cannot be destroyed without its object");
        return;
    }
    component.ending = true;
    if (component.routines != nullptr) RoutineScheduler::EndRoutinesOf(component);
    if (component.enableHookRan) Disable(component);
    if (component.object != nullptr && component.created) {
        component.created = false;
        CallHook(Get().hookDepth, component, "OnDestroy", [&] { component.OnDestroy(); });
    }
    if (component.object == nullptr) return;  // its hooks destroyed the whole object
    if (component.routines != nullptr) RoutineScheduler::EndRoutinesOf(component);
    std::erase(component.object->components, &component);
    Bury(component);
}

void World::Destroy(Object& object) {
    if (SceneObject* sceneObject = dynamic_cast<SceneObject*>(&object))
        EndObjects({sceneObject});
    else if (Component* component = dynamic_cast<Component*>(&object))
        EndComponent(*component);
    else
        ObjectMemory::Bury(&object);
}

void World::DestroyLater(const Ref<Object>& object) {
    if (object) Get().toDestroy.push_back(object);
}

// ---- Scenes ----

Scene& World::MainScene() {
    State& state = Get();
    if (state.mainScene == nullptr) AddScene("", true)->live = true;
    return *state.mainScene;
}

Scene& World::Survivors() { return Get().survivors; }
Scene& World::Shelf() { return Get().shelf; }
const std::vector<Scene*>& World::Loaded() { return Get().loaded; }

Ref<SceneObject> World::FindObject(std::string_view name) {
    Ref<SceneObject> result;
    for (const Scene* scene : Get().loaded)
        for (SceneObject* root : scene->roots)
            if (root->VisitSubtree(false, [&](const SceneObject& at) {
                    if (at.name != name) return false;
                    result = Ref<SceneObject>(const_cast<SceneObject*>(&at));
                    return true;
                }))
                return result;
    return nullptr;
}

void World::MoveToScene(SceneObject& root, Scene& scene) {
    if (root.scene == &scene) return;
    TakeOut(root);
    Place(root, nullptr, &scene);
    UpdateActivity(root);
}

Scene* World::AddScene(std::string name, bool asMain) {
    State& state = Get();
    Scene* const scene = new Scene;
    scene->name = std::move(name);
    state.loaded.insert(state.loaded.end() - 1, scene);
    if (asMain) state.mainScene = scene;
    return scene;
}

void World::BringToLife(Scene& scene) {
    scene.live = true;
    if (scene.roots.empty()) return;
    Walk walk;
    const std::vector<SceneObject*> roots = scene.roots;
    for (SceneObject* root : roots)
        if (root->activeSelf && !root->ending) CollectActivated(*root, walk.components);
    BringToLife(walk.components, roots);
}

void World::EndScenes(const std::vector<Scene*>& scenes) {
    // What the hooks leave behind as new roots never wakes up and goes in a further round. Roots that are
    // ending already belong to a call further up.
    std::vector<SceneObject*> roots;
    do {
        roots.clear();
        for (Scene* scene : scenes) {
            scene->live = false;
            std::copy_if(scene->roots.begin(), scene->roots.end(), std::back_inserter(roots),
                         [](const SceneObject* root) { return !root->ending; });
        }
        EndObjects(roots);
    } while (!roots.empty());
    State& state = Get();
    for (Scene* scene : scenes) {
        if (scene == &state.survivors || scene == &state.shelf) continue;
        if (std::erase(state.loaded, scene) != 0) state.ended.push_back(scene);
        if (scene == state.mainScene) state.mainScene = nullptr;
    }
    if (state.mainScene == nullptr && state.loaded.size() > 1) state.mainScene = state.loaded.front();
}

void World::EndAll() {
    State& state = Get();
    state.toDestroy.clear();
    std::vector<Scene*> scenes = state.loaded;
    scenes.pop_back();
    EndScenes(scenes);
    EndScenes({&state.survivors});
    EndScenes({&state.shelf});
    // Objects that the survivors' hooks left in a new main scene.
    if (state.loaded.size() > 1) EndScenes({state.loaded.begin(), state.loaded.end() - 1});
    state.survivors.live = true;
    state.toDestroy.clear();
}

// ---- Phases ----

void World::RunStartHooks() {
    // What comes to life meanwhile waits for the next frame.
    std::vector<Component*> components;
    components.swap(Get().awaitingStart);
    for (Component* component : components) {
        component->awaitsStart = false;
        if (component->enableHookRan && !component->started && component->object != nullptr)
            Start(*component);
    }
}

template <auto Hook> void World::RunUpdateHooks(std::vector<Component*>& components, const char* hookName) {
    size_t i = 0;
    while (i < components.size()) {
        try {
            for (; i < components.size(); ++i)
                if (components[i]->updating) (components[i]->*Hook)();
        } catch (...) {
            Log::CurrentException(NameOfHook(*components[i], hookName));
            ++i;
        }
    }
}

void World::RunFixedUpdates() {
    RunUpdateHooks<&Component::OnFixedUpdate>(Get().fixedUpdates, "OnFixedUpdate");
}
void World::RunUpdates() { RunUpdateHooks<&Component::OnUpdate>(Get().updates, "OnUpdate"); }
void World::RunLateUpdates() { RunUpdateHooks<&Component::OnLateUpdate>(Get().lateUpdates, "OnLateUpdate"); }

void World::RunDestruction() {
    std::vector<Ref<Object>>& toDestroy = Get().toDestroy;
    for (size_t i = 0; i < toDestroy.size(); ++i)  // hooks may add to it
        if (Object* object = toDestroy[i].Get()) Destroy(*object);
    toDestroy.clear();
}

void World::Purge() {
    State& state = Get();
    if (state.hookDepth != 0) return;
    std::erase_if(state.awaitingStart, [](Component* component) { return component->object == nullptr; });
    if (state.hasIdleUpdates) {
        const auto drop = [](std::vector<Component*>& components, UpdateHook hook) {
            std::erase_if(components, [hook](Component* component) {
                if (component->updating) return false;
                component->updateLists &= ~hook;
                return true;
            });
        };
        drop(state.fixedUpdates, UpdateHook::Fixed);
        drop(state.updates, UpdateHook::EachFrame);
        drop(state.lateUpdates, UpdateHook::Late);
        state.hasIdleUpdates = false;
    }
    ObjectMemory::Purge();
    for (Scene* scene : state.ended) delete scene;
    state.ended.clear();
}

template <class Call> void World::TellAll(const char* hookName, const Call& call) {
    Walk walk;
    std::vector<SceneObject*> objects;
    for (Scene* scene : Get().loaded)
        for (SceneObject* root : scene->roots) CollectAll(*root, objects, walk.components);
    for (Component* component : walk.components)
        if (component->created && component->object != nullptr && component->object->activeInHierarchy)
            CallHook(Get().hookDepth, *component, hookName, [&] { call(*component); });
}

void World::TellPaused(bool paused) {
    TellAll("OnApplicationPause", [paused](Component& component) { component.OnApplicationPause(paused); });
}
void World::TellQuit() {
    TellAll("OnApplicationQuit", [](Component& component) { component.OnApplicationQuit(); });
}

}  // namespace engine
