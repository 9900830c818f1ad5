#pragma once

#include "engine/assets/Asset.h"

namespace engine {

// An object tree to be copied: an item slot, a message box, a model. It is never active itself; the copies are,
// unless its file says `off`. Files end in ".object".
class Template final : public Asset {
    DESCRIBED_OBJECT
public:
    // Takes over a root that stands on the shelf, see Scenes::Shelf.
    static Ref<Template> Create(const Ref<SceneObject>& root);
    ~Template() override;

    Ref<SceneObject> GetRoot() const { return root; }
    // Called like the template + "(Clone)"; empty when the template has no objects.
    Ref<SceneObject> MakeCopy(const Ref<SceneObject>& parent = nullptr) const;

private:
    Ref<SceneObject> root;
};

}  // namespace engine
