#include "engine/scenefile/Template.h"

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
    SceneBuilder builder(std::string(file.name), &file.source);
    const std::vector<Ref<SceneObject>> roots = builder.Build(file.bytes, Scenes::Shelf());
    if (roots.size() != 1) {
        for (const Ref<SceneObject>& root : roots) Destroy(root);
        throw std::runtime_error("a template is one object with its children");
    }
    return Template::Create(roots[0]).Get();
}

const AssetLoaders::Registration<Template> templates{".object", &LoadTemplate};

}  // namespace

}  // namespace engine
