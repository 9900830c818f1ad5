#include "engine/assets/AssetLoaders.h"

#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/world/Scene.h"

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

// ---- Scenes that lie in archives and resources ----

class SceneFiles final : public SceneSource {
public:
    SceneFiles(std::string_view extension, AssetLoaders::SceneBuilder builder)
        : extension(extension), builder(std::move(builder)) {}

    bool HasScene(std::string_view name) const override { return Find(name).source != nullptr; }

    void BuildScene(std::string_view name, Scene& scene) override {
        const Place place = Find(name);
        if (place.source == nullptr) throw std::runtime_error("it is in no open archive");
        const std::string bytes = place.source->Read(place.fileName);
        builder({place.fileName, bytes, *place.source}, scene);
    }

private:
    struct Place {
        AssetSource* source = nullptr;
        std::string fileName;
    };

    Place Find(std::string_view sceneName) const {
        for (Archive* archive : Archive::AllOpen())
            if (Place place = FindIn(*archive, sceneName); place.source != nullptr) return place;
        return FindIn(Resources::Source(), sceneName);
    }

    Place FindIn(AssetSource& source, std::string_view sceneName) const {
        const std::string leaf = std::string(sceneName) + extension;
        for (const std::string& fileName : source.GetNames())
            if (fileName == leaf || fileName.ends_with("/" + leaf)) return {&source, fileName};
        return {};
    }

    const std::string extension;
    const AssetLoaders::SceneBuilder builder;
};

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

void AssetLoaders::RegisterScenes(std::string_view extension, SceneBuilder builder) {
    static std::vector<std::unique_ptr<SceneFiles>> all;
    all.push_back(std::make_unique<SceneFiles>(extension, std::move(builder)));
    Scenes::AddSource(*all.back());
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
