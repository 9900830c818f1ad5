#pragma once

#include <vector>

#include "engine/math/Bounds.h"
#include "engine/world/Component.h"

namespace engine {

class Material;
class Mesh;

// Draws a mesh where its object stands. Several renderers share a material until somebody asks for the
// renderer's own: then it gets private copies, which go with it.
class Renderer : public Component {
    DESCRIBED_COMPONENT
public:
    ~Renderer() override;

    Ref<Mesh> mesh;
    bool castsShadows = true;
    bool receivesShadows = true;

    // What is drawn now, one for each slot of the mesh; slots may be empty. Not to be changed.
    const std::vector<Ref<Material>>& GetSharedMaterials() const { return isReplaced ? current : materials; }
    // Its own, to be changed freely. A copy has the name of its source.
    const std::vector<Ref<Material>>& GetMaterials();
    Ref<Material> GetMaterial();  // the first; empty when there is none
    // Drawn as they are. Own copies that this replaces stay alive as long as the renderer, to be put back.
    void SetMaterials(const std::vector<Ref<Material>>& value);
    void SetMaterial(const Ref<Material>& value) { SetMaterials({value}); }

    virtual Bounds GetWorldBounds() const;

    // All that are active and enabled, in the order in which they became so.
    static const std::vector<Ref<Renderer>>& AllActive();

protected:
    Renderer() = default;
    void OnEnable() override;
    void OnDisable() override;

private:
    std::vector<Ref<Material>> materials;  // as the scene gives them; copies of the object begin with them
    std::vector<Ref<Material>> current;    // once they were replaced or became its own
    std::vector<Ref<Material>> ownCopies;
    bool isReplaced = false;
};

}  // namespace engine
