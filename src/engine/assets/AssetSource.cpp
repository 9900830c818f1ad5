#include "engine/assets/AssetSource.h"

#include <algorithm>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/assets/AssetLoaders.h"
#include "engine/platform/Log.h"

namespace engine {
namespace {

struct WaitingLoad {
    AssetSource* source;
    std::string name;
    const TypeInfo* type;
    int64_t askedAtFrame;
    Shared<AssetLoad> load;
};

std::vector<WaitingLoad>& Waiting() {
    static auto* const waiting = new std::vector<WaitingLoad>;  // never ends: archives may end last of all
    return *waiting;
}

void ReportDueLoads() {
    std::vector<WaitingLoad>& waiting = Waiting();
    // One by one: a load may ask for others, or close archives.
    while (!waiting.empty() && waiting.front().askedAtFrame < Time::FrameCount()) {
        const WaitingLoad due = std::move(waiting.front());
        waiting.erase(waiting.begin());
        due.load->asset = due.source->Load(due.name, *due.type);
        due.load->isDone = true;
    }
}
const bool isInFrame = Engine::OnPhase(Phase::Input, &ReportDueLoads);

// Keeps assets that refer to each other in a circle from loading for ever.
class LoadGuard {
public:
    LoadGuard(const AssetSource& source, std::string_view name, const TypeInfo& type)
        : own{&source, name, &type} {
        if (std::find(Running().begin(), Running().end(), own) != Running().end())
            throw std::runtime_error("it refers to itself, perhaps by way of others");
        Running().push_back(own);
    }
    ~LoadGuard() { Running().pop_back(); }
    LoadGuard(const LoadGuard&) = delete;

private:
    using Key = std::tuple<const AssetSource*, std::string_view, const TypeInfo*>;
    static std::vector<Key>& Running() {
        static std::vector<Key> running;
        return running;
    }

    const Key own;
};

std::string Stem(std::string_view fileName) {
    const std::string_view leaf = fileName.substr(fileName.rfind('/') + 1);  // npos + 1 is 0
    return std::string(leaf.substr(0, leaf.rfind('.')));
}

}  // namespace

AssetSource::~AssetSource() { UnloadAll(); }

Ref<Asset> AssetSource::Load(std::string_view name, const TypeInfo& type) {
    // The game may have destroyed assets itself.
    std::erase_if(loaded, [](const auto& entry) { return !entry.second; });
    for (auto [entry, end] = loaded.equal_range(name); entry != end; ++entry)
        if (entry->second->GetType().IsA(type)) return entry->second;
    try {
        const AssetLoaders::Loader* const loader = AssetLoaders::Find(name, type);
        if (loader == nullptr) throw std::runtime_error("no such file can be a " + std::string(type.name));
        const LoadGuard guard(*this, name, type);
        const std::string bytes = Read(name);
        const Ref<Asset> asset((*loader)({name, bytes, *this}));
        if (asset->name.empty()) asset->name = Stem(name);
        loaded.emplace(name, asset);
        return asset;
    } catch (const std::exception& error) {
        Log::Error("cannot load \"" + std::string(name) + "\": " + error.what());
        return nullptr;
    }
}

Shared<AssetLoad> AssetSource::LoadInBackground(std::string_view name, const TypeInfo& type) {
    Shared<AssetLoad> load = MakeShared<AssetLoad>();
    Waiting().push_back({this, std::string(name), &type, Time::FrameCount(), load});
    return load;
}

void AssetSource::Unload(const Ref<Asset>& asset) {
    const auto found = std::find_if(loaded.begin(), loaded.end(),
                                    [&](const auto& entry) { return entry.second.GetId() == asset.GetId(); });
    if (found == loaded.end()) return;
    loaded.erase(found);
    DestroyNow(asset);
}

void AssetSource::UnloadAll() {
    std::erase_if(Waiting(), [this](const WaitingLoad& waiting) {
        if (waiting.source != this) return false;
        waiting.load->isDone = true;
        return true;
    });
    const auto gone = std::exchange(loaded, {});
    for (const auto& [name, asset] : gone) DestroyNow(asset);
}

}  // namespace engine
