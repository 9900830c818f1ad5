#pragma once

#include <string>
#include <string_view>

#include "engine/assets/AssetSource.h"

namespace engine {

// The assets that are part of the program itself, by path below one root: a folder or a packed archive.
class Resources {
public:
    // Unloads what came from the old root. Two files in it may name things, one a line, in the order of their
    // indices: "scenes.txt" the built-in scenes, "layers.txt" the layers. False when there is nothing at that path.
    static bool SetRoot(const std::string& folderOrArchive);

    // The extension may be left out: "BGM/BGM_Title". Empty when there is no such asset.
    template <class T> static Ref<T> Load(std::string_view path) {
        return RefCast<T>(Load(path, T::StaticType()));
    }
    static Ref<Asset> Load(std::string_view path, const TypeInfo& type);
    template <class T> static Shared<AssetLoad> LoadInBackground(std::string_view path) {
        return LoadInBackground(path, T::StaticType());
    }
    static Shared<AssetLoad> LoadInBackground(std::string_view path, const TypeInfo& type);
    static void Unload(const Ref<Asset>& asset);

    static bool Contains(std::string_view path, const TypeInfo& type);
    static AssetSource& Source();
};

}  // namespace engine
