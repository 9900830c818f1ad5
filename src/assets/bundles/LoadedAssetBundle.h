#pragma once

#include <cstdint>
#include <string>

#include "core/Game.h"
#include "engine/world/Shared.h"

namespace engine {
class Archive;
struct SceneLoad;
}  // namespace engine

class LoadedAssetBundle;

// One asset in use.
struct UsingAssetData {
    UsingAssetData(std::string bundleName, std::string assetName,
                   const Shared<LoadedAssetBundle>& loadedAssetBundle)
        : bundleName(std::move(bundleName)), assetName(std::move(assetName)),
          loadedAssetBundle(loadedAssetBundle) {}
    virtual ~UsingAssetData() = default;

    void IncreaseRef() { ++refCount; }
    void DecreaseRef() { --refCount; }

    int32_t refCount = 1;
    const std::string bundleName;
    const std::string assetName;
    const Shared<LoadedAssetBundle> loadedAssetBundle;
};

// One scene in use, by its name.
struct UsingAssetScene final : UsingAssetData {
    using UsingAssetData::UsingAssetData;
    const std::string& sceneName() const { return assetName; }

    int64_t askedAtFrame = 0;  // of the last load; it takes effect at the end of that frame
    Shared<SceneLoad> load;    // or when this one is done
};

// One open bundle, and how many uses keep it open.
class LoadedAssetBundle {
public:
    LoadedAssetBundle(std::string name, const Shared<Archive>& assetBundle)
        : Name(std::move(name)), assetBundle(assetBundle) {}
    ~LoadedAssetBundle() { Unload(); }
    LoadedAssetBundle(const LoadedAssetBundle&) = delete;

    // Destroys everything that was loaded from it, also what is shown or playing.
    void Unload();

    const std::string Name;
    Shared<Archive> assetBundle;
    int32_t referencedCount = 1;
    // The record that was made last for an asset or scene of this bundle. Weak: the record holds the bundle.
    std::weak_ptr<UsingAssetData> usingData;
};
