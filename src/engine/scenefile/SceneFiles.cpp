#include <stdexcept>

#include "engine/assets/Archive.h"
#include "engine/assets/Resources.h"
#include "engine/scenefile/SceneBuilder.h"

namespace engine {

namespace {

// The scenes of all open archives and of the built-in resources: "Demo" is the file "Demo.scene", in whatever
// folder it lies.
class SceneFiles final : public SceneSource {
public:
    SceneFiles() { Scenes::AddSource(*this); }

    bool HasScene(std::string_view name) const override { return Find(name).source != nullptr; }

    void BuildScene(std::string_view name, Scene& scene) override {
        const Place place = Find(name);
        if (place.source == nullptr) throw std::runtime_error("it is in no open archive");
        SceneBuilder(place.fileName, place.source).Build(place.source->Read(place.fileName), scene);
    }

private:
    struct Place {
        AssetSource* source = nullptr;
        std::string fileName;
    };

    static Place Find(std::string_view sceneName) {
        for (Archive* archive : Archive::AllOpen())
            if (Place place = FindIn(*archive, sceneName); place.source != nullptr) return place;
        return FindIn(Resources::Source(), sceneName);
    }

    static Place FindIn(AssetSource& source, std::string_view sceneName) {
        const std::string leaf = std::string(sceneName) + ".scene";
        for (const std::string& fileName : source.GetNames())
            if (fileName == leaf || fileName.ends_with("/" + leaf)) return {&source, fileName};
        return {};
    }
} sceneFiles;

}  // namespace

}  // namespace engine
