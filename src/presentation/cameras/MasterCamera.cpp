/*
 * Moves the main camera to the pose and field of view of a second camera, or back to a stored set.
 * Starting a move fixes both ends and the speed, and the updates then blend between them until the
 * end is reached. The way back needs SetUndoMasterCamValue to have been called first.
 */
#include "presentation/cameras/MasterCamera.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"
#include "presentation/effects/ScreenEffectMgr.h"

DESCRIBE_COMPONENT(MasterCamera, Component, FIELDS(_mainCam, _MasterCam, _moveSpeed, _reverseMoveSpeed),
                   OPERATIONS(StartMasterCam))

void MasterCamera::StartMasterCam(bool binverse) {
    // Comes before the pose is read, so that a running zoom or shake is not taken for the starting
    // point.
    if (!binverse) ScreenEffectMgr::Instance()->ForceStopEffect();
    _bMoveToInverse = binverse;
    _curMoveValue = 0;
    // Read from the camera as it is now, so a move begun in the middle of another goes on from
    // there without a jump.
    _startCamPos = _mainCam->GetTransform().GetPosition();
    _startCamRot = _mainCam->GetTransform().GetRotation();
    _startCamFOV = _mainCam->fieldOfView;
    // Read once, so the goal stays put even if the second camera moves during the blend.
    _goalCamPos = binverse ? _inverseCamPos : _MasterCam->GetTransform().GetPosition();
    _goalCamRot = binverse ? _inverseCamRot : _MasterCam->GetTransform().GetRotation();
    _goalCamFOV = binverse ? _inverseFOV : _MasterCam->fieldOfView;
    _curCamMoveSpeed = binverse ? _reverseMoveSpeed : _moveSpeed;
    _isMoving = true;
    SetEnabled(true);
}

void MasterCamera::SetUndoMasterCamValue(const Vector3& pos, const Quaternion& rot, float fov) {
    _inverseCamPos = pos;
    _inverseCamRot = rot;
    _inverseFOV = fov;
}

void MasterCamera::OnUpdate() {
    if (!_isMoving || !_mainCam || !_MasterCam) return;
    // The speed is a share of the way per second: 2 takes half a second. The clamp makes the last
    // step land on the goal and lets the test for 1 below succeed.
    _curMoveValue = Math::Clamp01(_curMoveValue + Time::DeltaTime() * _curCamMoveSpeed);
    _mainCam->GetTransform().SetPosition(Vector3::Lerp(_startCamPos, _goalCamPos, _curMoveValue));
    _mainCam->GetTransform().SetRotation(Quaternion::Lerp(_startCamRot, _goalCamRot, _curMoveValue));
    _mainCam->fieldOfView = Math::Lerp(_startCamFOV, _goalCamFOV, _curMoveValue);
    if (_curMoveValue >= 1) OnMoveDone();
}
