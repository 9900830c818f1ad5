#pragma once

#include "core/Game.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {
class Material;
}

// The part of an effect that works on the whole picture. Its effect ends it.
class VFXElementBase : public Component {
    DESCRIBED_COMPONENT
public:
    virtual void CreateVFX() {}
    virtual void EndVFX() {}  // harmless when it does not run
    bool IsFirstRun() const { return _bIsFirst; }
    void InitFirstValue(bool isFirst) { _bIsFirst = isFirst; }

    bool _bRunOnFirst = true;  // starts by itself, in the first frame of each use

protected:
    void OnEnable() override { _bIsFirst = true; }
    void OnDisable() override { EndVFX(); }

    bool _bIsFirst = true;
};

// A ring that runs outwards over the picture. It does not start without a DistortionMgr, or while ten others run.
class VFXElementShockWave final : public VFXElementBase {
    DESCRIBED_COMPONENT
public:
    void CreateVFX() override;
    void EndVFX() override;

    Curve _radiusOT;  // these three over its time from 0 to 1
    Curve _amplitudeOT;
    Curve _waveSizeOT;
    float _speed = 1;                   // of that time, a second
    Ref<SceneObject> _shockwaveTarget;  // its middle follows this, if there is one

protected:
    void OnUpdate() override;

private:
    void ApplyCurves();
    void SetCenter(const Vector3& viewportPoint);

    Ref<Material> _mat;  // while it runs
    float t = 0;
};
