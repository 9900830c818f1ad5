#include "engine/scenefile/Template.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/AssetLoaders.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/world/Scene.h"

namespace engine {

DESCRIBE_OBJECT(Template, Asset)

Ref<Template> Template::Create(const Ref<SceneObject>& root) {
    Template* result = new Template();
    result->root = root;
    return result;
}

Template::~Template() { Destroy(root); }

Ref<SceneObject> Template::MakeCopy(const Ref<SceneObject>& parent) const {
    return root ? SceneObject::Copy(root, parent) : nullptr;
}

namespace {

Asset* LoadTemplate(const AssetFile& file) {
    // Templates place others, and a circle of them would never end.
    static std::vector<std::string_view> loading;
    if (std::find(loading.begin(), loading.end(), file.name) != loading.end())
        throw std::runtime_error("this template contains itself");
    struct Mark {
        explicit Mark(std::string_view name) { loading.push_back(name); }
        ~Mark() { loading.pop_back(); }
    } const mark(file.name);

    SceneBuilder builder(std::string(file.name), &file.source);
    const std::vector<Ref<SceneObject>> roots = builder.Build(file.bytes, Scenes::Shelf());
    if (roots.size() != 1) {
        for (const Ref<SceneObject>& root : roots) Destroy(root);
        throw std::runtime_error("a template is one object with its children");
    }
    return Template::Create(roots[0]).Get();
}

void BuildScene(const AssetFile& file, Scene& scene) {
    SceneBuilder(std::string(file.name), &file.source).Build(file.bytes, scene);
}

const AssetLoaders::Registration<Template> templates{".object", &LoadTemplate};
const struct SceneFiles {
    SceneFiles() { AssetLoaders::RegisterScenes(".scene", &BuildScene); }
} sceneFiles;

}  // namespace

}  // namespace engine
