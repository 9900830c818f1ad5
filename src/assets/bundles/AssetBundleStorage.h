#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/bundles/LoadedAssetBundle.h"
#include "engine/world/Lasting.h"

// The open bundles. Each is opened together with the bundles that the patch list names as its dependencies,
// and closed when nobody holds it. Bundles go by their names without variant.
class AssetBundleStorage {
public:
    // One more reference for the bundle and for each dependency. Empty, with an error text, unless all are
    // open then.
    Shared<LoadedAssetBundle> LoadAssetBundle(const std::string& _bundle_name, std::string& _error,
                                              bool _no_exit_then_download);
    // The same question without any reference.
    Shared<LoadedAssetBundle> GetLoadedAssetBundle(const std::string& _bundle_name, std::string& error);
    bool TryGetLoadedBundle(const std::string& _bundle_name, Shared<LoadedAssetBundle>& _loaded_bundle);
    bool TryGetDependencyBundle(const std::string& _bundle_name, std::vector<std::string>& _dependencyList);

    void IncreaseBundleReferenceWithDependency(const Shared<LoadedAssetBundle>& _use_bundle);
    void DecreaseBundleReferenceWithDependency(const Shared<LoadedAssetBundle>& _use_bundle);
    void UnloadAssetBundle(const std::string& _bundle_name);  // unless somebody uses it

    // Of a version that the patch list no longer names, or whose file was damaged; that list must be valid.
    bool HasOutdatedBundles() const;
    void CloseAllBundles();

    void AddDontUnloadAssetBundle(const std::string& _bundle_name);
    void RemoveDontUnloadAssetBundle(const std::string& _bundle_name);

    // The variant that is to be opened for a dependency; no suffixes are preferred, so every name stays.
    std::string RemapVariantName(const std::string& _bundle_name);

private:
    void ChangeReferences(const Shared<LoadedAssetBundle>& bundle, int32_t change);
    void LoadBundle_Internal(const std::string& name, bool downloadIfMissing);
    void LoadBundle_Dependencies(const std::string& name, bool downloadIfMissing);
    Shared<LoadedAssetBundle> LoadBundleInStorage(const std::string& name, bool downloadIfMissing);
    void UnloadAssetBundle_Internal(const std::string& name);

    inline static Lasting<std::map<std::string, Shared<LoadedAssetBundle>>> _loadedAssetBundles;
    inline static Lasting<std::map<std::string, std::vector<std::string>>> _dependencies;
    inline static Lasting<std::vector<std::string>> _variants;  // suffixes, the preferred one first
    inline static Lasting<std::vector<std::string>> _dontUnloadAssets;
};
