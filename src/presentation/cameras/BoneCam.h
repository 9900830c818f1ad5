#pragma once

#include "core/Game.h"
#include "data/sync/AnimationTypes.h"
#include "engine/math/Quaternion.h"
#include "engine/world/Component.h"

class SmoothFollow;

// A place for the battle camera on the camera bone of a model. While it is registered and active, the follow
// camera takes its pose. Without a follow camera it does nothing.
class BoneCam : public Component {
    DESCRIBED_COMPONENT
public:
    void RegistBoneCam(ANIM_STATE animstate);
    void UnRegistBoneCam(bool resetToSavedOrigin);  // true: the camera jumps to where it was before

    void SetEnableFOV(bool enable) { _bControlFOV = enable; }
    bool IsEnableFOV() const { return _bControlFOV; }
    void SetFOV(float degrees) { _fov = degrees; }
    float GetFOV() const { return _fov; }

    ANIM_STATE _AnimState = ANIM_STATE::END;  // that registered it
    float _RollbackPosDuraton = 0;            // seconds in which the camera blends back
    float _RollbackRotDuraton = 0;

private:
    bool _bControlFOV = false;
    float _fov = 46;
    Ref<SmoothFollow> _mainCamController;
    Vector3 _vOriginCamPos;
    Quaternion _qOriginCamRot;
};
