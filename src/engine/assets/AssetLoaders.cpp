#include "engine/assets/AssetLoaders.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"

namespace engine {
namespace {

struct Kind {
    std::string extension;
    const TypeInfo* type;
    AssetLoaders::Loader load;
};

// Filled by static constructors, hence built on first use.
std::vector<Kind>& Kinds() {
    static std::vector<Kind> kinds;
    return kinds;
}

}  // namespace

void AssetLoaders::Register(std::string_view extension, const TypeInfo& type, Loader loader) {
    Kinds().push_back({std::string(extension), &type, std::move(loader)});
}

const AssetLoaders::Loader* AssetLoaders::Find(std::string_view fileName, const TypeInfo& type) {
    for (const Kind& kind : Kinds())
        if (fileName.ends_with(kind.extension) && kind.type->IsA(type)) return &kind.load;
    return nullptr;
}

std::vector<std::string> AssetLoaders::ExtensionsOf(const TypeInfo& type) {
    std::vector<std::string> result;
    for (const Kind& kind : Kinds())
        if (kind.type->IsA(type)) result.push_back(kind.extension);
    return result;
}

Ref<Asset> FindAsset(std::string_view reference, const TypeInfo& type, AssetSource* from) {
    const size_t colon = reference.find(':');
    if (colon != std::string_view::npos) {
        const std::string_view archiveName = reference.substr(0, colon);
        const std::string_view fileName = reference.substr(colon + 1);
        for (Archive* archive : Archive::AllOpen())
            if (archive->GetName() == archiveName && archive->Contains(fileName))
                return archive->Load(fileName, type);
        return nullptr;
    }
    if (from != nullptr && from->Contains(reference)) return from->Load(reference, type);
    for (Archive* archive : Archive::AllOpen())
        if (archive->Contains(reference)) return archive->Load(reference, type);
    return Resources::Load(reference, type);
}

}  // namespace engine
