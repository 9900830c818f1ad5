/*
 * Keeps a blot under a unit and fades it through its material. OnCreate fetches the material and
 * its colour, Init binds parent and bone, and from then on each update places the blot anew.
 */
#include "battle/actor/ActorShadow.h"

#include "engine/space/Material.h"
#include "engine/space/Renderer.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(ActorShadow, Component, FIELDS(shadowTransform))

void ActorShadow::OnCreate() {
    const Ref<Renderer> renderer = shadowTransform ? shadowTransform->GetComponent<Renderer>() : nullptr;
    _shadowMaterial = renderer ? renderer->GetMaterial() : nullptr;
    // Without a material SetShadowAlpha does nothing, but the blot still follows.
    if (!_shadowMaterial) return;
    _shadowColor = _shadowMaterial->GetColor(PROPERTY_COLOR);
    _maxShadowAlpha = _shadowColor.a;
}

void ActorShadow::Init(const Ref<SceneObject>& parent, const Ref<SceneObject>& boneTarget, float size,
                       float) {
    _ownerTransform = parent;
    GetObject()->SetParent(parent);
    _boneTarget = boneTarget;
    if (shadowTransform) shadowTransform->GetTransform().SetLocalScale({size + 1.5f, size + 1.5f, 1});
    UpdatePosition();
}

void ActorShadow::UpdatePosition() {
    const Ref<SceneObject>& source = _boneTarget ? _boneTarget : _ownerTransform;
    if (!source) return;
    Vector3 position = source->GetTransform().GetPosition();
    // The height comes from the parent, so a bone that rises does not lift the blot.
    if (_ownerTransform) position.y = _ownerTransform->GetTransform().GetPosition().y;
    GetTransform().SetPosition(position);
}

void ActorShadow::SetShadowAlpha(float alpha) {
    if (!_shadowMaterial) return;
    // If the material was made with 0.6, asking for 1 gives 0.6.
    _shadowColor.a = std::clamp(alpha, 0.f, _maxShadowAlpha);
    _shadowMaterial->SetColor(PROPERTY_COLOR, _shadowColor);
}
