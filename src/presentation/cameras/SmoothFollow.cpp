/*
 * Drives the battle camera once a frame, in the late update. It either copies the pose of the
 * topmost active bone camera or frames a target from angles, distance and a sideways offset, with
 * the player's drag added to the angles. When the last bone camera leaves, the pose it left is
 * blended into the normal framing, which is still computed afresh each frame. Rotation, distance
 * and offset each have a ramp whose factor runs from 0 to 1, and setting a factor to 0 starts that
 * ramp again.
 */
#include "presentation/cameras/SmoothFollow.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "core/util/ExtendMath.h"
#include "data/tables/ActorTables.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/space/Light.h"
#include "engine/world/Transform.h"
#include "presentation/cameras/BoneCam.h"
#include "presentation/effects/ScreenEffectProcess.h"
#include "ui/TouchEvent.h"
#include "ui/windows/UIMgr.h"

DESCRIBE_COMPONENT(SmoothFollow, Component,
                   FIELDS(offsetDistance, distance, offsetRotation, offsetFOV, _addOffsetPosRanger,
                          isRotationDamping, isDistanceDamping, _bossTargetCam, target, rotationDamping,
                          distanceDamping, offsetPosition, _offsetPosDamping, _useCamDrag, _dragSensitivity,
                          _dragOffsetMin, _dragOffsetMax, _addRangerHeightThreshold, _dragBeingThreshold,
                          _distRateBySinAngle, _minDistRate, _useAdjustOffsetDist, _posDampTimeOnEndCamBone,
                          _rotDampTimeOnEndCamBone, _fovDampTimeOnEndCamBone, _mainLightIntensityOnDarken,
                          isNormalShake))

static float Eased(float factor) { return ExtendMath::EaseInOutCubic(0, 1, factor); }

// Looks the component up at each call, so the result follows a change of main camera, while
// _instance keeps pointing at the one created last.
Ref<SmoothFollow> SmoothFollow::OnMainCamera() {
    const Ref<Camera> camera = Camera::GetMain();
    return camera ? camera->GetComponent<SmoothFollow>() : nullptr;
}

// ---- Life ----

void SmoothFollow::OnCreate() {
    *_instance = this;
    // The stage is looked up just once, here. Without one the late update returns at once and the
    // camera is never moved.
    _battleStage = GetObject()->GetComponentInParents<BattleStage>();
    // Its own first: while the scene is created, that is not yet the main one.
    const Ref<Camera> camera = GetComponent<Camera>() ? GetComponent<Camera>() : Camera::GetMain();
    // Read once as the base lens. Later updates write defaultFOV plus offsetFOV, so a change made
    // directly on the camera does not last.
    if (camera) defaultFOV = camera->fieldOfView;
}

void SmoothFollow::OnEnable() {
    for (auto* events : {&TouchEvent::eventBegin, &TouchEvent::eventMove, &TouchEvent::eventEnd})
        Listen((*events)[0], Bind<&SmoothFollow::OnTouchEvent>(this));
    distanceFactor = rotationFactor = 0;
}

void SmoothFollow::OnStart() {
    ScreenEffectProcess::SetDefaultTrackOffset(offsetPosition);
    resetDistanceDamping(false);
    // Start and goal are the same offset here, so only the ranger's extra is eased in.
    SetOffsetPos(true, offsetPosition, _addOffsetPosRanger);
}

void SmoothFollow::OnLateUpdate() {
    if (!_battleStage) return;
    UnRegistDisabledBoneCams();
    if (const Ref<BoneCam> cam = GetTopBoneCam()) return RideOn(*cam);
    // Has to come before Place(): the transform still holds the bone camera's last pose, which is
    // stored as the start of the blend.
    if (_playingBoneCam) BeginBlendBack();
    if (!ChooseTarget()) return;
    Place();

    Transform& camera = GetTransform();
    bool bProcessedFOV = false;
    // Place() has just written the final pose, so it serves as the goal, and the blend ends on the
    // target even when that keeps moving.
    ProcessDamp(_smoothDampStartPos, camera.GetPosition(), _smoothDampStartRot, camera.GetRotation(),
                _smoothDampStartFOV, bProcessedFOV);
    // Added after the blend, and to a position that Place() sets anew each frame, so shakes do not
    // pile up. Along the camera's axes the z of the offset is not used.
    const Vector3 shake =
        isNormalShake ? camera.GetRight() * _shakeOffset.x + camera.GetUp() * _shakeOffset.y : _shakeOffset;
    camera.SetLocalPosition(camera.GetLocalPosition() + shake);
    if (!bProcessedFOV) SetFieldOfView(defaultFOV + offsetFOV);
    // The jump asked for by RemoveBoneCam() is spent once a frame has been placed.
    _Interpolation = true;
}

void SmoothFollow::SetFieldOfView(float degrees) {
    if (const Ref<Camera> camera = Camera::GetMain()) camera->fieldOfView = degrees;
}

// ---- Whom it follows ----

void SmoothFollow::SetTarget(const Ref<Transform>& tr) {
    target = tr;
    // Forgetting the actor marks the target as given from outside, so ChooseTarget() will not drop
    // it along with an actor chosen earlier.
    _targetActor = nullptr;
}

void SmoothFollow::SetBossTargetCamMode(bool on) {
    _bossTargetCam = on;
    SetBossActor();
    SetTarget(nullptr);
}

bool SmoothFollow::SetBossActor() {
    if (!_battleStage) {
        Log::Error("No battleStage.");
        return false;
    }
    _bossActor = nullptr;
    // The first boss in the list wins. The field was emptied before, so it stays empty when there
    // is none.
    for (const Ref<Actor>& enemy : _battleStage->GetActorList(ActorType::Enemy))
        if (!_bossActor && enemy && enemy->isBossActor()) _bossActor = enemy;
    return static_cast<bool>(_bossActor);
}

bool SmoothFollow::ChooseTarget() {
    // An id without an object means that an actor was chosen and has since gone. An id of 0 means
    // that none was chosen, and then the target is left alone.
    if (_targetActor.GetId() != 0 && !_targetActor) SetTarget(nullptr);
    if (target) return true;
    // A boss that no longer stands is searched for again. If that fails the update stops here and
    // the camera keeps its pose.
    if (_bossTargetCam && !Stands(_bossActor) && !SetBossActor()) return false;
    const Ref<Actor> chosen = _bossTargetCam ? _bossActor : _battleStage->GetMainActor();
    if (!chosen) return true;
    SetTarget(&chosen->actorTransform());
    // Must follow SetTarget(), which clears this field.
    _targetActor = chosen;
    _useRangerOffset = !_bossTargetCam && chosen->actorScript()->ActorClassType == GDE_ActorClassType::Ranger;
    return true;
}

// ---- Framing ----

void SmoothFollow::Place() {
    Transform& camera = GetTransform();
    if (target) {
        _latestTargetPos = target->GetPosition();
        _hasFollowed = true;
    }
    // When the last hero is gone it goes on looking at where he fell.
    float rate = 1;
    if (_hasFollowed) {
        // The angles come first, because a ramp that begins reads the present rotation, which
        // LookAt() below overwrites.
        const Vector3 forward = Quaternion::Euler(UpdateAngles()) * Vector3::forward;
        UpdateDistance();
        // Dragging also changes the distance. A drag of 0 gives 1, a pitch drag of -8 degrees
        // gives about 0.86, so 11 becomes about 9.5, and +14 gives about 1.24. _minDistRate keeps
        // it from coming too near.
        rate = std::max(_minDistRate, std::fabs(std::sin(_dragOffset.y * Math::degreesToRadians) + 1));
        camera.SetPosition(_latestTargetPos - forward * (_curDistance * rate * _distRateBySinAngle));
        camera.LookAt(_latestTargetPos);
    }

    // Applied after LookAt(), so the camera slides sideways without turning and the target moves
    // off the middle of the picture.
    UpdateOffset();
    Vector3 offset = camera.GetRight() * offsetPosition.x + camera.GetUp() * offsetPosition.y;
    if (_useAdjustOffsetDist && offsetPosition.x > 0 && offsetPosition.y < 0) offset *= rate;
    // Before anybody was followed the offset is the whole local position. Adding it to the old one
    // would move the camera a bit further each frame.
    camera.SetLocalPosition(_hasFollowed ? camera.GetLocalPosition() + offset : offset);

    // For a ranger the camera is kept at least this far above the target: with the target at
    // height 1 and a threshold of 2 it never goes below 3. Only the height changes, not the
    // rotation.
    const float lowest = _latestTargetPos.y + _addRangerHeightThreshold;
    if (const Vector3 at = camera.GetPosition(); _useRangerOffset && at.y < lowest)
        camera.SetPosition({at.x, lowest, at.z});
}

Vector3 SmoothFollow::UpdateAngles() {
    const Vector3 drag(_dragOffset.y, _dragOffset.x);
    if (!isRotationDamping || rotationFactor >= 1) return offsetRotation + drag;
    // The drag is taken out of the start because it is added again to every result. The finger
    // therefore acts at once, and only the way to offsetRotation is eased.
    if (rotationFactor == 0) startRotation = GetTransform().GetAngles() - drag;
    // At 1.2 a second the way takes about 0.83 seconds. Without interpolation it is finished in
    // this step.
    rotationFactor =
        _Interpolation ? Math::Clamp01(rotationFactor + rotationDamping * Time::UnscaledDeltaTime()) : 1;
    const float t = Eased(rotationFactor);
    return drag + Vector3(Math::LerpAngle(startRotation.x, offsetRotation.x, t),
                          Math::LerpAngle(startRotation.y, offsetRotation.y, t),
                          Math::LerpAngle(startRotation.z, offsetRotation.z, t));
}

void SmoothFollow::UpdateDistance() {
    _curDistance = distance + offsetDistance;
    if (!isDistanceDamping || distanceFactor >= 1) return;
    distanceFactor = Math::Clamp01(distanceFactor + distanceDamping * Time::UnscaledDeltaTime());
    _curDistance = ExtendMath::Lerp(_distanceStart, _distanceGoal, Eased(distanceFactor));
}

void SmoothFollow::UpdateOffset() {
    const Vector3 goal = _offsetPosDampingGoal + (_useRangerOffset ? _addOffsetPosRanger : Vector3::zero);
    // Both branches write offsetPosition, so a value set there directly lasts only until the next
    // update. A warp is used up by one update.
    if (!_offsetPosDampingEnable || _warp) {
        offsetPosition = goal;
        _warp = false;
        _offsetPosDampingFactor = 1;
        return;
    }
    _offsetPosDampingFactor =
        Math::Clamp01(_offsetPosDampingFactor + _offsetPosDamping * Time::UnscaledDeltaTime());
    // Switches itself off at the end. From then on the branch above holds the offset at its goal.
    _offsetPosDampingEnable = _offsetPosDampingFactor < 1;
    offsetPosition = Vector3::Lerp(_offsetPosDampingStart, goal, Eased(_offsetPosDampingFactor));
}

void SmoothFollow::SetOffsetPos(bool offsetPosDampingEnable, const Vector3& offsetGoal,
                                const Vector3& addOffsetGoalRanger) {
    _offsetPosDampingEnable = offsetPosDampingEnable;
    if (!offsetPosDampingEnable) offsetPosition = offsetGoal;
    // Starts from the offset in use now, so a call in the middle of a ramp does not make the
    // picture jump.
    _offsetPosDampingStart = offsetPosition;
    _offsetPosDampingFactor = 0;
    _offsetPosDampingGoal = offsetGoal;
    _addOffsetPosRanger = addOffsetGoalRanger;
}

void SmoothFollow::resetDistanceDamping(bool enable) {
    isDistanceDamping = enable;
    // Reads the two distance fields now, so set them before calling this.
    _distanceGoal = distance + offsetDistance;
    // Before it has stood behind anybody, there is no distance to begin with.
    _curDistance = _distanceStart = _hasFollowed ? CalculateCurDistToGoal() : _distanceGoal;
    distanceFactor = 0;
}

void SmoothFollow::ResetFactor() {
    _addRangerHeightThreshold = DefaultRangerHeightThreshold;
    rotationFactor = 0;
    resetDistanceDamping(isDistanceDamping);
    _dragOffset = Vector3::zero;
    // Call ResetFactor() after the new angles and limits are set, since even a drag of zero is
    // fitted to them: a pitch of 20 with a lower limit of 25 leaves a drag of 5.
    UpdateDragOffset();
    _startDragOffset = _dragOffset - _dragWay;  // a finger that is down drags on from here
}

float SmoothFollow::CalculateCurDistToGoal() const {
    return Vector3::Distance(_latestTargetPos, GetTransform().GetPosition());
}

// ---- The finger ----

void SmoothFollow::SetDragOffset(const Vector3& min, const Vector3& max) {
    _dragOffsetMin = min;
    _dragOffsetMax = max;
}

void SmoothFollow::UpdateDragOffset() {
    // With a pitch of 33, a drag of 20 would give 53. The limit of 47 cuts the drag back to 14.
    const float pitch = offsetRotation.x + _dragOffset.y;
    if (pitch > _dragOffsetMax.y)
        _dragOffset.y -= pitch - _dragOffsetMax.y;
    else if (pitch < _dragOffsetMin.y)
        _dragOffset.y += _dragOffsetMin.y - pitch;
    _dragOffset.x = std::max(std::min(_dragOffset.x, _dragOffsetMax.x), _dragOffsetMin.x);
}

void SmoothFollow::OnTouchEvent(TouchPhase type, int32_t id, float, float, float distX, float distY) {
    if (id != 0 || !_useCamDrag) return;
    if (type == TouchPhase::Began) OnProcessTouch_Began();
    if (type == TouchPhase::Moved) OnProcessTouch_Moved(distX, distY);
    if (type == TouchPhase::Ended) OnProcessTouch_Ended();
}

void SmoothFollow::OnProcessTouch_Began() {
    // A press on visible UI leaves _btouched false, so the moves that follow it do not drag the
    // camera.
    if (TouchEvent::IsPointerOverUI() && !UIMgr::Instance()->isHide()) return;
    _btouched = true;
    _bIsCamDragging = false;
}

void SmoothFollow::OnProcessTouch_Moved(float distX, float distY) {
    if (!_btouched) return;
    if (!_bIsCamDragging) {
        if (std::fabs(distX) <= _dragBeingThreshold && std::fabs(distY) <= _dragBeingThreshold) return;
        _bIsCamDragging = true;
        _startDragOffset = _dragOffset;
    }
    // The distances count from where the finger went down, because they are added to a fixed
    // start. At 0.2 degrees a pixel, 40 pixels in y lower the pitch by 8, from 33 to 25. The
    // threshold is tested only until the drag begins.
    _dragWay = Vector3(distX, -distY) * _dragSensitivity;
    _dragOffset = _startDragOffset + _dragWay;
    if (std::fabs(_dragOffset.x) > 360) _dragOffset.x = 0;
    UpdateDragOffset();
}

// ---- Bone cameras ----

bool SmoothFollow::BoneCamEntry::IsActive() const { return cam && cam->IsActiveAndEnabled(); }

// Asking is not free of effects: inactive cameras at the end are removed, which raises
// eventOnAfterBoneCam for each of them.
Ref<BoneCam> SmoothFollow::GetTopBoneCam() {
    while (!_boneCams.empty() && !_boneCams.back().IsActive()) RemoveBoneCam(_boneCams.size() - 1);
    return _boneCams.empty() ? nullptr : _boneCams.back().cam;
}

void SmoothFollow::RegistBoneCam(const Ref<BoneCam>& cam) {
    // Registering a camera again moves it to the top and keeps it in the list once. The removal
    // raises the event for it.
    UnRegistBoneCam(cam);
    _boneCams.push_back({cam, cam->_AnimState, cam->_RollbackPosDuraton, cam->_RollbackRotDuraton});
}

void SmoothFollow::UnRegistBoneCam(const Ref<BoneCam>& cam) {
    for (size_t i = 0; i < _boneCams.size(); ++i)
        if (_boneCams[i].cam == cam) return RemoveBoneCam(i);
}

void SmoothFollow::UnRegistDisabledBoneCams() {
    // Going backwards, a removal does not shift the entries still to be visited.
    for (size_t i = _boneCams.size(); i-- > 0;)
        if (i < _boneCams.size() && !_boneCams[i].IsActive())
            RemoveBoneCam(i);  // listeners may remove others
}

void SmoothFollow::RemoveBoneCam(size_t index) {
    // A copy, because the entry is erased before its values are used.
    const BoneCamEntry left = _boneCams[index];
    _boneCams.erase(_boneCams.begin() + static_cast<ptrdiff_t>(index));
    _Interpolation = false;
    _posDampTimeOnEndCamBone = left.cam ? left.cam->_RollbackPosDuraton : left.posDuration;
    _rotDampTimeOnEndCamBone = left.cam ? left.cam->_RollbackRotDuraton : left.rotDuration;
    // Raised last, when the list and the blend times are already up to date for listeners that
    // change them.
    eventOnAfterBoneCam.Raise(left.cam ? left.cam->_AnimState : left.state);
}

void SmoothFollow::RideOn(const BoneCam& cam) {
    // Tested only as a ride begins. A skill's camera that takes over from another one in mid-ride
    // does not darken the light.
    if (!_playingBoneCam && AnimState::IsSkillState(cam._AnimState)) {
        _bAbleDirLightRot = true;
        InitMainDirLight();
    }
    _playingBoneCam = true;
    SetFieldOfView(cam.IsEnableFOV() ? cam.GetFOV() : defaultFOV);
    GetTransform().SetPosition(cam.GetTransform().GetPosition());
    GetTransform().SetRotation(cam.GetTransform().GetRotation());
    if (_bAbleDirLightRot) UpdateMainDirRot(GetTransform().GetRotation());
}

void SmoothFollow::BeginBlendBack() {
    _blendsBack = true;
    _playedSmoothDampTime = 0;
    _smoothDampStartPos = GetTransform().GetPosition();
    _smoothDampStartRot = GetTransform().GetRotation();
    if (const Ref<Camera> camera = Camera::GetMain()) _smoothDampStartFOV = camera->fieldOfView;
    _playingBoneCam = false;
    RollbackMainDirLightRot();
    OnFirstAfterBoneCam();
}

void SmoothFollow::OnFirstAfterBoneCam() {
    // Makes a distance ramp that was still running flat, and the offset goes straight to its goal,
    // so that only the blend from the bone camera is seen.
    _distanceStart = _distanceGoal;
    _offsetPosDampingEnable = false;
}

bool SmoothFollow::ProcessDamp(const Vector3& startPos, const Vector3& goalPos, const Quaternion& startRot,
                               const Quaternion& goalRot, float startFOV, bool& bProcessedFOV) {
    bProcessedFOV = false;
    if (!_blendsBack) return false;
    // Position, rotation and lens share this clock. With 0.4 and 0.3 seconds, at 0.2 the position
    // is halfway and the rotation two thirds there. It adds the scaled frame time, so slow motion
    // stretches this blend, unlike the ramps above.
    float& clock = _playedSmoothDampTime;
    const bool moves = _posDampTimeOnEndCamBone > 0.001f && clock < _posDampTimeOnEndCamBone;
    if (moves) {
        clock += Time::DeltaTime();
        GetTransform().SetPosition(Vector3::Slerp(startPos, goalPos, clock / _posDampTimeOnEndCamBone));
        // The lens blends only while the position does. Otherwise the caller sets it straight to
        // its final value.
        bProcessedFOV = _fovDampTimeOnEndCamBone > 0;
        if (bProcessedFOV)
            SetFieldOfView(Math::Lerp(startFOV, defaultFOV + offsetFOV, clock / _fovDampTimeOnEndCamBone));
    }
    const bool turns = _rotDampTimeOnEndCamBone > 0 && clock < _rotDampTimeOnEndCamBone;
    if (turns) {
        // Only one of the two parts may advance the clock in a frame, or the rotation would run at
        // double speed.
        if (!moves) clock += Time::DeltaTime();
        GetTransform().SetRotation(Quaternion::Slerp(startRot, goalRot, clock / _rotDampTimeOnEndCamBone));
    }
    return _blendsBack = moves || turns;
}

void SmoothFollow::InitMainDirLight() {
    if (_battleStage && !_mainDirLight) {
        _mainDirLight = _battleStage->GetObject()->GetComponentInChildren<Light>();
        if (!_mainDirLight) return;
        // Saved only when the light is first found. A later skill would otherwise risk saving the
        // darkened light as the one to return to.
        _mainDirLightRotBak = _mainDirLight->GetTransform().GetRotation();
        _mainDirLightIntensityBak = _mainDirLight->intensity;
    }
    if (_mainDirLight) _mainDirLight->intensity = _mainLightIntensityOnDarken;
}

void SmoothFollow::UpdateMainDirRot(const Quaternion& rotation) {
    if (_mainDirLight) _mainDirLight->GetTransform().SetRotation(rotation);
}

void SmoothFollow::RollbackMainDirLightRot() {
    _bAbleDirLightRot = false;
    if (!_mainDirLight) return;
    UpdateMainDirRot(_mainDirLightRotBak);
    _mainDirLight->intensity = _mainDirLightIntensityBak;
}
