#pragma once

#include <string>
#include <vector>

#include "data/tables/DataRef.h"
#include "engine/world/Component.h"

namespace engine {
class Material;
class Renderer;
class Shader;
class SkinnedMeshRenderer;
}  // namespace engine

class ActorModelController;
class FXEffect;
struct GDS_Actor;

// On the pooled model of a piece of equipment, which moves with the bones of whoever wears it.
class ActorItemModel : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* KEYWARD_VARIATION_COLOR_SWITCH = "_COLOR_VARIATION";
    static constexpr const char* PROPERTY_VARIATION_COLOR = "_VarColor";

    void AttachBonesToBase(const Ref<SceneObject>& parent);  // missing bones are logged
    void SetVariationColor(bool on, int32_t r, int32_t g, int32_t b);
    void CreateAttachedEffect(const Ref<SceneObject>& parent, const Ref<ActorModelController>& controller,
                              const DataRef<GDS_Actor>& row);
    void UnloadAttachedEffect();
    const std::vector<Ref<Material>>& materialList() const { return _materialList; }
    void RestoreMaterials();  // as they were before any wearer was struck, burnt or outlined

    // For those who make models: fills the lists below from what the object has.
    void InitRendererListEditor();
    void ApplyDefaultRenderOptionEditor();
    void ReMappingBonesEditor();

    std::vector<Ref<Renderer>> _Renders;
    std::vector<Ref<SkinnedMeshRenderer>> _skinRenders;
    std::vector<std::string> _bones;  // in the order of the mesh's bones; none: as the mesh names them
    std::string _rootBone;
    std::string _attachedEffectName;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void ReadBonesOfMesh();

    Ref<FXEffect> _attachedEffect;
    std::vector<Ref<Material>> _materialList;
    std::vector<Ref<Shader>> _initShaderList;  // one for each of them
};
