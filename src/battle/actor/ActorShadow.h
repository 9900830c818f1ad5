#pragma once

#include "core/Game.h"
#include "engine/math/Color.h"
#include "engine/world/Component.h"

namespace engine {
class Material;
}

// A pooled blot under the feet of a unit that casts no shadow of its own. The unit's model borrows it.
class ActorShadow : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr const char* PROPERTY_COLOR = "_ShadowColor";

    // Follows the bone, or else the parent, at the height of the parent.
    void Init(const Ref<SceneObject>& parent, const Ref<SceneObject>& boneTarget, float size,
              float terrainHeight);
    void UpdatePosition();
    void SetShadowAlpha(float alpha);  // never darker than its material was made
    float GetCurShadowAlpha() const { return _shadowColor.a; }

    Ref<SceneObject> shadowTransform;  // carries the mesh, which lies in its x and y

protected:
    void OnCreate() override;
    void OnUpdate() override { UpdatePosition(); }

private:
    Ref<SceneObject> _ownerTransform;
    Ref<SceneObject> _boneTarget;
    Ref<Material> _shadowMaterial;
    Color _shadowColor;
    float _maxShadowAlpha = 1;
};
