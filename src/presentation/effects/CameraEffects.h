#pragma once

#include "presentation/effects/ScreenEffectProcess.h"

namespace engine {
class RectTransform;
}
class TrackedDolly;
class VirtualCamera;

// The screen effects that move the view. Those that place the camera do it after the drawing, so a follow camera,
// which writes in the late update, has the last word.

// Takes the main camera to a point and back, in real time.
class ScreenEffect_Move final : public ScreenEffectProcess {
public:
    ScreenEffect_Move() : ScreenEffectProcess(ScreenEffectType::Move) {}

    Vector3 goalPos;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine MoveTo(Vector3 goal, float speed);
};

// Narrows the field of view, in real time, and lets it swing back.
class ScreenEffect_Zoom final : public ScreenEffectProcess {
public:
    ScreenEffect_Zoom() : ScreenEffectProcess(ScreenEffectType::Zoom) {}

    float zoomSize = 0;  // degrees taken off
    Ref<VirtualCamera> vcam;
    bool _allowBeOverride = false;
    bool _overridenEffect = false;  // it took the place of a zoom that still ran

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    struct Lens {
        float* value = nullptr;  // nullptr: there is nothing to zoom
        float rest = 0;          // what the undo returns to
    };
    Lens FindLens() const;

    float defaultFOV = 46;  // from before the zoom
};

// Jolts the follow camera from corner to corner; the undo is the same, dying away.
class ScreenEffect_Shake final : public ScreenEffectProcess {
public:
    ScreenEffect_Shake() : ScreenEffectProcess(ScreenEffectType::Shake) {}

    float shakePower = 0;
    float Roughness = 0;  // corners a second

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine Jolt(float duration, bool diesAway);

    Vector3 _shake_pos;
    Vector3 defaultPos;
    int32_t step = 0;  // the next corner
};

// Shakes a rectangle of the interface around its anchored position (0, 0), in real time.
class ScreenEffect_ObjectShake final : public ScreenEffectProcess {
public:
    ScreenEffect_ObjectShake() : ScreenEffectProcess(ScreenEffectType::ObjectShake) {}

    Ref<RectTransform> ShakeTransform;
    float shakePower = 0;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine Jolt(float speed, bool diesAway);
};

// Takes the main camera to a point while it turns to a target; the scenery stands still meanwhile.
class ScreenEffect_LookAtTarget final : public ScreenEffectProcess {
public:
    ScreenEffect_LookAtTarget() : ScreenEffectProcess(ScreenEffectType::LookAtTarget) {}
    ScreenEffectFlag GetCurIgnoreFlag() const override { return ScreenEffectFlag::IgnoreCameraMove; }

    Vector3 cameraPos;
    Ref<Transform> trTarget;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    void Place(const Vector3& position, const Vector3& lookAt);
    Vector3 GetTargetPos() const;

    Vector3 _defaultCameraLookAtPos;
};

// Pushes the main camera along its view, in real time that no pause stops.
class ScreenEffect_ZoomForward final : public ScreenEffectProcess {
public:
    ScreenEffect_ZoomForward() : ScreenEffectProcess(ScreenEffectType::ZoomForward) {}

    float shakePower = 0;  // the distance

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;

    Vector3 defaultPos;
    Ref<TrackedDolly> _track;
};

// Lets the main camera tremble. The manager keeps none of this kind.
class ScreenEffect_BossAttack final : public ScreenEffectProcess {
public:
    ScreenEffect_BossAttack() : ScreenEffectProcess(ScreenEffectType::BossAttack) {}

    float shakePower = 0;

private:
    void ApplyDefault() override;
    Routine OnProcess_Execute(float _trans_speed) override;
    Routine OnProcess_Undo(float _trans_speed) override;
    Routine Tremble(float speed, bool diesAway);
};
