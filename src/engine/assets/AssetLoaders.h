#pragma once

#include <functional>
#include <string_view>

#include "engine/assets/AssetSource.h"

namespace engine {

// What an asset is made of.
struct AssetFile {
    std::string_view name;   // with folders and extension
    std::string_view bytes;  // gone after the call
    AssetSource& source;     // where it lies; references to other assets are looked up from there
};

// The kinds of assets, each known by the extension of its files. The module that owns a kind registers it:
//
//     const AssetLoaders::Registration<Texture> png{".png", &LoadPng};
//
// A loader answers a new asset, or throws a std::exception that says what is wrong with the file. Several
// types may share an extension.
class AssetLoaders {
public:
    using Loader = std::function<Asset*(const AssetFile& file)>;

    static void Register(std::string_view extension, const TypeInfo& type, Loader loader);
    template <class T> struct Registration {
        Registration(std::string_view extension, Loader loader) {
            Register(extension, T::StaticType(), std::move(loader));
        }
    };

    // The first one registered that makes assets of that type; nullptr when there is none.
    static const Loader* Find(std::string_view fileName, const TypeInfo& type);
    // All extensions whose files give that type, in the order in which they were registered.
    static std::vector<std::string> ExtensionsOf(const TypeInfo& type);
};

// References from one asset to another, as they stand in files: "panel.png" is looked for next to the file
// that names it, then in every open archive, the one opened last first, then among the built-in resources;
// "ui/common:panel.png" only in the open archive of that name. Empty when it is found nowhere yet.
Ref<Asset> FindAsset(std::string_view reference, const TypeInfo& type, AssetSource* from = nullptr);
template <class T> Ref<T> FindAsset(std::string_view reference, AssetSource* from = nullptr) {
    return RefCast<T>(FindAsset(reference, T::StaticType(), from));
}

}  // namespace engine
