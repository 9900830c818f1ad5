#pragma once

#include "core/Game.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/space/TriggerVolume.h"

// A framing of the follow camera. It is applied when a hero walks into the box collider beside it, or by a
// trigger of the battle that names it.
class SmoothFollowEvent : public TriggerVolume {
    DESCRIBED_COMPONENT
public:
    void ApplyCameraSettings();  // nothing when it is the one applied last

    bool _alwaysWork = false;  // takes the camera back while a hero stays inside
    float Distance = 11;
    float rotationX = 33, rotationY = 0;
    float offsetFOV = 0;
    bool offsetPosDampingEnable = true;
    Vector3 offsetPosition{1, 1, 0};
    Vector3 addOffsetPositionRanger;
    bool isDistanceDamping = true, isRotationDamping = true;
    float distanceDamping = 0.8f, rotationDamping = 0.8f;
    bool bossTargetCamMode = false;
    Vector3 _dragOffsetMin{0, 25, 0}, _dragOffsetMax{0, 47, 0};

    bool _useThisVignette = false;
    float _IntensityVignette = 0, _TransitTimeVignette = 0;
    Curve _curveVignette;
    bool _useThisChromaticAberration = false;
    float _IntensityChromaticAberration = 0, _TransitTimeChromaticAberration = 0;
    Curve _curveChromaticAberration;
    bool _usePlayerMoveSpeed = false;
    float _moveSpeedFactor = 1, _TransitTimeMoveSpeed = 0;
    Curve _curveMoveSpeed;

protected:
    void OnTriggerEnter(const Ref<BoxCollider>& other) override;
    void OnTriggerStay(const Ref<BoxCollider>& other) override;
};
