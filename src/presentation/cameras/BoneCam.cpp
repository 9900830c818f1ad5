/*
 * Hands the follow camera over to this bone and back again. Registering saves the camera's pose
 * and unregistering can restore it, so the two calls belong in pairs.
 */
#include "presentation/cameras/BoneCam.h"

#include "engine/world/Transform.h"
#include "presentation/cameras/SmoothFollow.h"

DESCRIBE_COMPONENT(BoneCam, Component, FIELDS(_bControlFOV, _fov, _RollbackPosDuraton, _RollbackRotDuraton))

void BoneCam::RegistBoneCam(ANIM_STATE animstate) {
    _AnimState = animstate;
    // Looked up once and kept; if there is no follow camera yet, the next registration tries
    // again.
    if (!_mainCamController) _mainCamController = SmoothFollow::OnMainCamera();
    if (!_mainCamController) return;
    // Saved before registering, because afterwards the follow camera takes the bone's pose. A
    // second registration overwrites the saved pose.
    _vOriginCamPos = _mainCamController->GetTransform().GetPosition();
    _qOriginCamRot = _mainCamController->GetTransform().GetRotation();
    _mainCamController->RegistBoneCam(this);
}

void BoneCam::UnRegistBoneCam(bool resetToSavedOrigin) {
    if (!_mainCamController) return;
    // Unregisters before the pose is written back, so that the bone no longer drives the camera
    // when it jumps.
    _mainCamController->UnRegistBoneCam(this);
    if (!resetToSavedOrigin) return;
    _mainCamController->GetTransform().SetPosition(_vOriginCamPos);
    _mainCamController->GetTransform().SetRotation(_qOriginCamRot);
}
