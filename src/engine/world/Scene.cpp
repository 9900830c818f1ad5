/*
 * Keeps the queue of scene loads and answers questions about scenes and layers. A request goes
 * through Ask, which checks that a source knows the name and queues it; RunDueLoads later takes
 * the queue and lets Perform build the scene and bring it to life. Whoever asked for a background
 * load shares its SceneLoad and follows it there. Queue, sources, built-in names and layer names
 * are shared by the whole file, and the sources are not owned.
 */
#include "engine/world/Scene.h"

#include <algorithm>
#include <array>
#include <utility>

#include "engine/Time.h"
#include "engine/platform/Log.h"
#include "engine/world/SceneLoader.h"
#include "engine/world/World.h"

namespace engine {

// A copy, so a caller can go on looping over it while the scene's own list changes.
std::vector<Ref<SceneObject>> Scene::GetRoots() const { return {roots.begin(), roots.end()}; }

// ---- Loading ----

namespace {

// `earliestFrame` is the current frame for a load at once and the next one for a background load.
struct PendingLoad {
    Shared<SceneLoad> load;
    SceneLoadMode mode;
    int64_t earliestFrame;
    bool isInBackground;
};

std::vector<std::string> builtIn;
std::vector<SceneSource*> sources;
std::vector<PendingLoad> pending;
std::array<std::string, 32> layerNames;

SceneSource* FindSource(std::string_view name) {
    for (auto source = sources.rbegin(); source != sources.rend(); ++source)
        if ((*source)->HasScene(name)) return *source;
    return nullptr;
}

// The view points into `builtIn` and holds only until that list is replaced or cleared; Ask copies
// the name.
std::string_view NameAt(int32_t index) {
    return index >= 0 && static_cast<size_t>(index) < builtIn.size() ? std::string_view(builtIn[index]) : "";
}

// The scene that was asked for last is the one that stays, also when an earlier one would come later.
void DropOvertaken(int64_t frame) {
    // In frame 10, a single load at once drops a single background load meant for frame 11. One
    // for the same frame stays, as it runs first and is then replaced. Dropped loads count as
    // done, so nobody waits for them forever.
    std::erase_if(pending, [frame](const PendingLoad& earlier) {
        earlier.load->isDone = earlier.mode == SceneLoadMode::Single && earlier.earliestFrame > frame;
        return earlier.load->isDone;
    });
}

Shared<SceneLoad> Ask(std::string_view name, SceneLoadMode mode, int64_t earliestFrame) {
    if (name.empty() || FindSource(name) == nullptr) {
        Log::Error("there is no scene \"" + std::string(name) + "\"");
        return nullptr;
    }
    if (mode == SceneLoadMode::Single) DropOvertaken(earliestFrame);
    Shared<SceneLoad> load = MakeShared<SceneLoad>();
    load->sceneName = name;
    pending.push_back({load, mode, earliestFrame, earliestFrame > Time::FrameCount()});
    return load;
}

void Perform(const std::string& name, SceneLoadMode mode) {
    // Looked up again, since the source may have been removed after Ask found it. If so, the old
    // scenes stay.
    SceneSource* const source = FindSource(name);
    if (source == nullptr) {
        Log::Error("the scene \"" + name + "\" is no longer there to be loaded");
        return;
    }
    const bool single = mode == SceneLoadMode::Single;
    // Leaves out the last scene, which is the survivors' own.
    if (single) World::EndScenes({World::Loaded().begin(), World::Loaded().end() - 1});
    Scene& scene = *World::AddScene(name, single);
    try {
        source->BuildScene(name, scene);
    } catch (...) {
        // The scene is still brought to life with the objects made before the exception.
        Log::CurrentException("loading the scene \"" + name + "\"");
    }
    World::BringToLife(scene);
}

}  // namespace

void SceneLoader::RunDueLoads() {
    std::vector<PendingLoad> now;
    // Loads that are asked for while scenes are being built land in the emptied `pending` and wait
    // for the next run.
    now.swap(pending);
    bool hasLoadedInBackground = false;
    for (PendingLoad& entry : now) {
        // Several in one frame would hold the game up.
        const bool canWait = entry.isInBackground && entry.mode == SceneLoadMode::Additive;
        // The flag is raised only by a background additive load that is due, so the first of them
        // passes and later ones wait. Loads at once and single loads are not held back by it.
        if (entry.earliestFrame > Time::FrameCount() ||
            (canWait && std::exchange(hasLoadedInBackground, true))) {
            entry.load->progress = 0.9f;
            pending.push_back(std::move(entry));
            continue;
        }
        // What still waits from before it belongs to the scenes that end now.
        if (entry.mode == SceneLoadMode::Single)
            std::erase_if(pending, [](const PendingLoad& earlier) {
                // With additive loads A and B and then a single load C all due, A is built, B is
                // put off, and C drops B before it ends A's scene. Requests for a later frame
                // stay.
                earlier.load->isDone = earlier.isInBackground && earlier.earliestFrame <= Time::FrameCount();
                return earlier.load->isDone;
            });
        Perform(entry.load->sceneName, entry.mode);
        entry.load->progress = 1;
        // Also set when Perform could only log a failure, so it means finished, not successful.
        entry.load->isDone = true;
    }
}

// `sources` is left alone: its entries stay registered until RemoveSource.
void SceneLoader::Reset() {
    pending.clear();
    builtIn.clear();
    layerNames = {};
}

// True means that the load was queued, not that building it will succeed.
bool Scenes::Load(std::string_view name, SceneLoadMode mode) {
    return static_cast<bool>(Ask(name, mode, Time::FrameCount()));
}
bool Scenes::Load(int32_t index, SceneLoadMode mode) { return Load(NameAt(index), mode); }

Shared<SceneLoad> Scenes::LoadInBackground(std::string_view name, SceneLoadMode mode) {
    return Ask(name, mode, Time::FrameCount() + 1);
}
Shared<SceneLoad> Scenes::LoadInBackground(int32_t index, SceneLoadMode mode) {
    return LoadInBackground(NameAt(index), mode);
}

bool Scenes::Unload(std::string_view name) {
    const std::vector<Scene*>& loaded = World::Loaded();
    for (Scene* scene : loaded) {
        if (scene == &World::Survivors() || scene->GetName() != name) continue;
        // Returns right after this, so the list is not walked any further once a scene has ended.
        // Of several scenes with the same name only the first goes.
        World::EndScenes({scene});
        return true;
    }
    return false;
}

void Scenes::SetBuiltIn(std::vector<std::string> names) { builtIn = std::move(names); }
void Scenes::AddSource(SceneSource& source) { sources.push_back(&source); }
void Scenes::RemoveSource(SceneSource& source) { std::erase(sources, &source); }

// ---- Questions ----

std::string Scenes::ActiveSceneName() { return World::MainScene().GetName(); }
int32_t Scenes::ActiveSceneIndex() {
    const auto found = std::find(builtIn.begin(), builtIn.end(), World::MainScene().GetName());
    return found == builtIn.end() ? -1 : static_cast<int32_t>(found - builtIn.begin());
}
int32_t Scenes::Count() { return static_cast<int32_t>(builtIn.size()); }
std::vector<Scene*> Scenes::Loaded() { return World::Loaded(); }
Scene& Scenes::Shelf() { return World::Shelf(); }

Ref<SceneObject> Scenes::FindObject(std::string_view exactName) { return World::FindObject(exactName); }

// ---- Layers ----

int32_t Layers::Find(std::string_view name) {
    // Unnamed layers hold empty strings, so an empty name would otherwise find the first of them.
    if (name.empty()) return -1;
    const auto found = std::find(layerNames.begin(), layerNames.end(), name);
    return found == layerNames.end() ? -1 : static_cast<int32_t>(found - layerNames.begin());
}

std::string Layers::NameOf(int32_t layer) {
    return layer >= 0 && static_cast<size_t>(layer) < layerNames.size() ? layerNames[layer] : "";
}

void Layers::Set(int32_t layer, std::string name) {
    // `at` throws std::out_of_range for 32 and above, and for negative numbers too, which the cast
    // makes huge.
    layerNames.at(static_cast<size_t>(layer)) = std::move(name);
}

}  // namespace engine
