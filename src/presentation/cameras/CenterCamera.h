#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {
class Camera;
}
class Actor;
class BattleStage;

// Keeps a battle camera on the middle of all living units, and its field of view so that they fit.
class CenterCamera : public Component {
    DESCRIBED_COMPONENT
public:
    void SetEnable(bool enableCenterview, bool enableDollyZoom);
    float FrustumHeightAtDistance(float distance) const;
    static float FOVForHeightAndDistance(float height, float distance);
    // Grows the box on the ground; the first unit also gives it its height.
    static void updateMinMax(const std::vector<Ref<Actor>>& actors, Vector3& min, Vector3& max, bool& bfirst);

    Ref<BattleStage> _battleStage;
    Ref<Camera> _targetCam;
    float _updatePeriod = 0.001f;
    float _camMoveSpeed = 4;  // part of the way left, each second
    float _minFov = 4, _maxFov = 22;
    float _extraAddFOV = 0;
    // These have no effect.
    float _validHeight = 0, _validWidth = 0, _fovSpeed = 1, _fovFactor = 2, _curValidField = 7;

protected:
    void OnUpdate() override;

private:
    void Measure();
    void UpdateArea();
    void MoveToCenter();
    void FitFieldOfView();

    bool _bNeedInit = true;
    bool _bEnableCenterView = false;
    bool _bEnableDollyZoom = false;
    float _battleFieldHeight = 0;
    float _distanceCamAndBattleField = 0;
    float _initHeight = 7;
    bool _bChangedCenterHeightWidth = false;
    Vector3 _minArea, _maxArea;
    float _updatedTime = 0;
};
