/*
 * Steers a battle camera from the ground box around the units that stand. Once the stage plays,
 * the distance from camera to ground is measured a single time; after that the box is refreshed at
 * intervals, while position and field of view are adjusted in each update from the latest box.
 * Centring and zooming are switched separately, and both rest on the same measurement and box.
 */
#include "presentation/cameras/CenterCamera.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/TaviUtil.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/math/Plane.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(CenterCamera, Component,
                   FIELDS(_bEnableCenterView, _bEnableDollyZoom, _battleStage, _updatePeriod, _targetCam,
                          _camMoveSpeed, _minFov, _maxFov, _extraAddFOV, _validHeight, _validWidth, _fovSpeed,
                          _fovFactor, _curValidField))

void CenterCamera::SetEnable(bool enableCenterview, bool enableDollyZoom) {
    _bEnableCenterView = enableCenterview;
    _bEnableDollyZoom = enableDollyZoom;
}

// Twice the opposite side of a right triangle with half the view angle: at 22 degrees and distance
// 20 this is 2 * 20 * tan(11°), about 7.78.
float CenterCamera::FrustumHeightAtDistance(float distance) const {
    return 2 * distance * std::tan(_targetCam->fieldOfView / 2 * Math::degreesToRadians);
}

// The inverse of FrustumHeightAtDistance: height 7.78 at distance 20 gives about 22 degrees again.
// The distance must be above 0.
float CenterCamera::FOVForHeightAndDistance(float height, float distance) {
    return 2 * std::atan(height / 2 / distance) * Math::radiansToDegrees;
}

void CenterCamera::updateMinMax(const std::vector<Ref<Actor>>& actors, Vector3& min, Vector3& max,
                                bool& bfirst) {
    for (const Ref<Actor>& actor : actors) {
        if (!Stands(actor)) continue;
        const Vector3 place = actor->position();
        // True only for the first standing unit, which sets both corners. The flag is the
        // caller's, so a second call with another list goes on growing the same box. If nobody
        // stands, min and max stay as they were passed in.
        if (std::exchange(bfirst, false)) min = max = place;
        min = Vector3::Min(min, {place.x, min.y, place.z});
        max = Vector3::Max(max, {place.x, max.y, place.z});
    }
}

void CenterCamera::OnUpdate() {
    if (!_battleStage || !_targetCam) return;
    // Waits for the stage to play, so that the distance is taken from the camera's pose at that
    // moment. Until then the next line keeps the camera still.
    if (_bNeedInit && _battleStage->IsPlaying()) Measure();
    if (_bNeedInit || (!_bEnableCenterView && !_bEnableDollyZoom)) return;
    if (Time::SinceStart() >= _updatedTime + _updatePeriod) UpdateArea();
    if (_bEnableCenterView) MoveToCenter();
    if (_bEnableDollyZoom) FitFieldOfView();
}

void CenterCamera::Measure() {
    _bNeedInit = false;
    _battleFieldHeight = _battleStage->GetTransform().GetPosition().y;
    const Transform& camera = _targetCam->GetTransform();
    // Measured along the view direction, not straight down, because MoveToCenter steps back along
    // that same direction. On a miss the distance keeps its starting 0.
    if (const std::optional<float> hit = Plane().Hit(Ray{camera.GetPosition(), camera.GetForward()}))
        _distanceCamAndBattleField = *hit;
    else
        Log::Error("--tavi : Failed cam forward ray to plane");
    _initHeight = FrustumHeightAtDistance(_distanceCamAndBattleField);
}

void CenterCamera::UpdateArea() {
    _updatedTime = Time::SinceStart();
    Vector3 min, max;
    bool bfirst = true;
    // Players and enemies share one bfirst, so the enemies extend the players' box instead of
    // starting a new one.
    updateMinMax(_battleStage->GetActorList(ActorType::Player), min, max, bfirst);
    updateMinMax(_battleStage->GetActorList(ActorType::Enemy), min, max, bfirst);
    if (!TaviUtil::VectorEquals(min, _minArea, 0.01f) || !TaviUtil::VectorEquals(max, _maxArea, 0.01f))
        _bChangedCenterHeightWidth = true;
    _minArea = min;
    _maxArea = max;
}

void CenterCamera::MoveToCenter() {
    Transform& camera = _targetCam->GetTransform();
    Vector3 center = (_minArea + _maxArea) / 2;
    center.y = _battleFieldHeight;
    // Stepping back from the centre along the view direction puts the centre in the middle of the
    // picture without turning the camera.
    const Vector3 goal = center - camera.GetForward() * _distanceCamAndBattleField;
    // Covers a share of the remaining way, so the camera slows as it nears: at speed 4 and a frame
    // of 0.02 s it is 8 percent.
    camera.SetPosition(Vector3::Lerp(camera.GetPosition(), goal, _camMoveSpeed * Time::DeltaTime()));
}

void CenterCamera::FitFieldOfView() {
    const Vector3 a = _targetCam->WorldToViewportPoint(_minArea),
                  b = _targetCam->WorldToViewportPoint(_maxArea);
    // Absolute values, so that a corner beyond the left or lower edge counts as well.
    const float farthest = std::max({std::fabs(a.x), std::fabs(a.y), std::fabs(b.x), std::fabs(b.y)});
    // Scales the current angle by the farthest coordinate: from 20 degrees, 0.9 gives 18, while
    // 1.2 gives 24, which is cut to the default limit of 22. With no extra angle it settles where
    // the farthest coordinate is 1.
    _targetCam->fieldOfView =
        Math::Clamp(_extraAddFOV + farthest * _targetCam->fieldOfView, _minFov, _maxFov);
}
