/*
 * Turns objects towards a camera at every update. One component copies the camera's orientation;
 * the other either turns against the view axis by axis, or follows a bone. In bone mode, OnUpdate
 * puts the object back under its parent and OnLateUpdate takes it off again to place and turn it
 * in the world.
 */
#include "battle/combat/effects/Billboards.h"

#include "engine/platform/Log.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(billboard, VisibilityListener, FIELDS(_useLookAtStyle, targetCamera))
DESCRIBE_COMPONENT(BillboardLookAt, VisibilityListener,
                   FIELDS(fixedAxisX, fixedAxisY, fixedAxisZ, _InboneEffect, targetCamera, _reverseScaleX))

void billboard::OnUpdate() {
    const Ref<Camera> camera = targetCamera ? targetCamera : Camera::GetMain();
    if (!camera) return;
    const Transform& view = camera->GetTransform();
    Transform& own = GetTransform();
    if (_useLookAtStyle)
        own.LookAt(own.GetPosition() + view.GetForward(), view.GetUp());
    else
        own.SetRotation(view.GetRotation() * Quaternion::Euler({0, 0, own.GetAngles().z}));
}

// Chosen at each enabling, so a new main camera is noticed only when the object is next enabled.
void BillboardLookAt::OnEnable() { _cameraTransform = targetCamera ? targetCamera : Camera::GetMain(); }

void BillboardLookAt::OnStart() {
    if (!_InboneEffect) return;
    _parenttransform = GetObject()->GetParent();
    GetObject()->SetParent(nullptr);
}

void BillboardLookAt::OnUpdate() {
    if (_InboneEffect && HasBone()) GetObject()->SetParent(_parenttransform, false);
}

void BillboardLookAt::OnLateUpdate() {
    if (!_InboneEffect)
        FaceCamera();
    else if (HasBone())
        StandOnBone();
}

// The object is detached from its bone for part of each frame and may outlive it, so it must
// remove itself once the bone is gone.
bool BillboardLookAt::HasBone() {
    if (_parenttransform) return true;
    Log::Info("lookatme destroyy" + GetName());
    SetEnabled(false);
    Destroy(GetObject());
    return false;
}

// Turns fully first, then puts back the old angle of each axis that is not chosen. With fixedAxisY
// false, an angle of 40 about Y stays 40.
void BillboardLookAt::FaceCamera() {
    if (!_cameraTransform) return;
    Transform& own = GetTransform();
    const Vector3 before = own.GetLocalAngles();
    own.SetForward(-_cameraTransform->GetTransform().GetForward());
    const Vector3 facing = own.GetLocalAngles();
    own.SetLocalAngles({fixedAxisX ? facing.x : before.x,
                        fixedAxisY ? (_reverseScaleX ? -facing.y : facing.y) : before.y,
                        fixedAxisZ ? facing.z : before.z});
}

void BillboardLookAt::StandOnBone() {
    Transform& own = GetTransform();
    // Read while still under the bone and written back at the end, because detaching can change
    // the local scale.
    const Vector3 scale = own.GetLocalScale();
    GetObject()->SetParent(nullptr);
    own.SetPosition(_parenttransform->GetTransform().GetPosition());
    if (_cameraTransform) own.LookAt(_cameraTransform->GetTransform().GetPosition());
    own.SetLocalScale(scale);
}

void BillboardLookAt::TryRestoreParent() {
    // Cleared first, so that later updates leave the parent alone and only turn the object.
    _InboneEffect = false;
    if (_parenttransform) GetObject()->SetParent(_parenttransform, false);
}
