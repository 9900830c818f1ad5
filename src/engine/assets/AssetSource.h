#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace engine {

// A load whose result is reported on a later frame.
struct AssetLoad {
    Ref<Asset> asset;  // still empty at the end when there is no such asset, or a damaged one
    bool isDone = false;

    template <class T> Ref<T> Get() const { return RefCast<T>(asset); }
};

// A place that assets are loaded from: an open archive or the built-in resources. It hands out the same
// object for the same name as long as that object lives, and destroys what it loaded when it ends.
class AssetSource {
public:
    virtual ~AssetSource();
    AssetSource(const AssetSource&) = delete;
    AssetSource& operator=(const AssetSource&) = delete;

    // Of the files in it, sorted: "icons/rune.png". Upper and lower case differ.
    virtual std::vector<std::string> GetNames() const = 0;
    virtual bool Contains(std::string_view name) const = 0;
    // Throws a std::exception that says why the file cannot be read.
    virtual std::string Read(std::string_view name) const = 0;

    // An asset by name and type: one picture can be had as a texture and as a sprite. Empty when the file is
    // missing, damaged or of another kind; the reason is logged.
    template <class T> Ref<T> Load(std::string_view name) { return RefCast<T>(Load(name, T::StaticType())); }
    Ref<Asset> Load(std::string_view name, const TypeInfo& type);
    // The same, reported on a later frame.
    template <class T> Shared<AssetLoad> LoadInBackground(std::string_view name) {
        return LoadInBackground(name, T::StaticType());
    }
    Shared<AssetLoad> LoadInBackground(std::string_view name, const TypeInfo& type);

    // Destroys an asset that came from here; loading it again reads it anew.
    void Unload(const Ref<Asset>& asset);
    // Destroys all that came from here. Background loads under way end empty.
    void UnloadAll();

protected:
    AssetSource() = default;

private:
    std::multimap<std::string, Ref<Asset>, std::less<>> loaded;  // by name; one for each type
};

}  // namespace engine
