#include "battle/combat/effects/VFXElements.h"

#include "battle/combat/effects/DistortionMgr.h"
#include "engine/Time.h"
#include "engine/platform/Device.h"
#include "engine/space/Camera.h"
#include "engine/space/Material.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(VFXElementBase, Component, FIELDS(_bRunOnFirst))
DESCRIBE_COMPONENT(VFXElementShockWave, VFXElementBase,
                   FIELDS(_radiusOT, _amplitudeOT, _waveSizeOT, _speed, _shockwaveTarget))

void VFXElementShockWave::CreateVFX() {
    EndVFX();
    if (!DistortionMgr::UseShockWave(true, _mat)) return;
    t = 0;
    ApplyCurves();
    if (const Ref<Camera> camera = DistortionMgr::Instance()->_mainCam)
        SetCenter(camera->WorldToViewportPoint(GetTransform().GetPosition()));
    const auto& device = Device::Get();
    _mat->SetFloat("_ScreenRatio",
                   static_cast<float>(device.screenHeight) / static_cast<float>(device.screenWidth));
}

void VFXElementShockWave::EndVFX() {
    if (_mat) DistortionMgr::UseShockWave(false, _mat);
    _mat = nullptr;
}

void VFXElementShockWave::OnUpdate() {
    if (_bRunOnFirst && std::exchange(_bIsFirst, false)) CreateVFX();
    if (!_mat) return;
    if (t >= 1) return EndVFX();
    t += _speed * Time::DeltaTime();
    ApplyCurves();
    if (const Ref<Camera> camera = _shockwaveTarget ? Camera::GetMain() : nullptr)
        SetCenter(camera->WorldToViewportPoint(_shockwaveTarget->GetTransform().GetPosition()));
}

void VFXElementShockWave::ApplyCurves() {
    _mat->SetFloat("_Radius", _radiusOT.Evaluate(t));
    _mat->SetFloat("_Amplitude", _amplitudeOT.Evaluate(t));
    _mat->SetFloat("_WaveSize", _waveSizeOT.Evaluate(t));
}

void VFXElementShockWave::SetCenter(const Vector3& viewportPoint) {
    _mat->SetFloat("_CenterX", viewportPoint.x);
    _mat->SetFloat("_CenterY", viewportPoint.y);
}
