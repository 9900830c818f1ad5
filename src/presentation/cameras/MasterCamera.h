#pragma once

#include "core/Game.h"
#include "engine/math/Quaternion.h"
#include "engine/world/Component.h"

namespace engine {
class Camera;
}

// Blends the main camera to the pose of another camera, or back to a stored one, and then disables itself.
class MasterCamera : public Component {
    DESCRIBED_COMPONENT
public:
    void StartMasterCam(bool binverse);  // the way there ends all screen effects
    void SetUndoMasterCamValue(const Vector3& pos, const Quaternion& rot, float fov);
    void OnMoveDone() { SetEnabled(false); }

    Ref<Camera> _mainCam;
    Ref<Camera> _MasterCam;
    float _moveSpeed = 3, _reverseMoveSpeed = 3;  // blends a second

protected:
    void OnUpdate() override;

private:
    bool _isMoving = false;  // a scene may leave it enabled
    bool _bMoveToInverse = false;
    float _curCamMoveSpeed = 3;
    float _curMoveValue = 0;
    Vector3 _startCamPos, _goalCamPos, _inverseCamPos;
    Quaternion _startCamRot, _goalCamRot, _inverseCamRot;
    float _startCamFOV = 0, _goalCamFOV = 0, _inverseFOV = 0;
};
