#pragma once

#include "battle/combat/effects/FXElement.h"
#include "engine/space/Visibility.h"

// Keeps its object parallel to the picture of a camera, while any camera sees it.
class billboard final : public VisibilityListener {
    DESCRIBED_COMPONENT
public:
    bool _useLookAtStyle = true;  // false: it keeps its own roll
    Ref<Camera> targetCamera;     // empty: the main one

protected:
    void OnUpdate() override;
    void OnBecameVisible() override { SetEnabled(true); }
    void OnBecameInvisible() override { SetEnabled(false); }
};

// Turns its object against the view of a camera, about the axes that are chosen, while any camera sees it.
class BillboardLookAt final : public VisibilityListener {
    DESCRIBED_COMPONENT
public:
    void TryRestoreParent();  // back onto its bone, for good

    bool fixedAxisX = true;  // false: the object keeps its own angle about that axis
    bool fixedAxisY = true;
    bool fixedAxisZ = true;
    // It stands on its parent, a bone, without that bone's turn and size, and looks at the camera itself.
    bool _InboneEffect = false;
    Ref<Camera> targetCamera;  // empty: the main one
    bool _reverseScaleX = FXElement::DEFAULT_EFFECT_MIRROR;

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnBecameVisible() override { SetEnabled(true); }
    void OnBecameInvisible() override { SetEnabled(false); }

private:
    bool HasBone();  // without one it destroys itself
    void FaceCamera();
    void StandOnBone();

    Ref<SceneObject> _parenttransform;
    Ref<Camera> _cameraTransform;
};
