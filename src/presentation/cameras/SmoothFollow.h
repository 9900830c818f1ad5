#pragma once

#include <vector>

#include "core/Game.h"
#include "data/sync/AnimationTypes.h"
#include "engine/math/Quaternion.h"
#include "engine/platform/Input.h"
#include "engine/world/Component.h"
#include "engine/world/StaticEvent.h"

namespace engine {
class Light;
}
class Actor;
class BattleStage;
class BoneCam;
class SmoothFollowEvent;

// The camera of a battle, on the main camera below the stage. In the late update it stands behind the main hero
// or the boss, or rides on the bone camera of a skill and blends back from it. Volumes on the map retune it, and
// the player tilts it with a finger. Its ramps run in real time, so slow motion does not slow it.
class SmoothFollow : public Component {
    DESCRIBED_COMPONENT
public:
    static constexpr float DefaultRangerHeightThreshold = 2.0f;

    inline static Lasting<Ref<SmoothFollow>> _instance;         // the one created last
    inline static StaticEvent<ANIM_STATE> eventOnAfterBoneCam;  // for each bone camera that leaves
    static Ref<SmoothFollow> OnMainCamera();                    // empty when there is none

    // ---- Whom it follows. Without a target it chooses one in the next update. ----

    void SetTarget(const Ref<Transform>& tr);
    void RefreshLookTarget() { SetTarget(nullptr); }
    void SetBossTargetCamMode(bool on);
    bool SetBossActor();  // false when there is none

    // ---- Framing ----

    void SetOffsetPos(bool offsetPosDampingEnable, const Vector3& offsetGoal,
                      const Vector3& addOffsetGoalRanger);
    void SetOffsetPosDamping(bool enable) { _offsetPosDampingEnable = enable; }
    void SetRotationDamping(float perSecond) { rotationDamping = perSecond; }
    void SetDistanceDamping(float perSecond) { distanceDamping = perSecond; }
    void resetDistanceDamping(bool enable);
    void ResetFactor();  // begins the way to what was set, and forgets the drag
    float CalculateCurDistToGoal() const;
    void SetWarp(bool warp) { _warp = warp; }  // the offset jumps to its goal
    void SetShakeOffset(const Vector3& offset) { _shakeOffset = offset; }
    const Vector3& GetShakeOffset() const { return _shakeOffset; }

    // ---- The finger. x of the limits bounds the yaw of the drag, y the whole pitch. ----

    void SetDragOffset(const Vector3& min, const Vector3& max);
    void UpdateDragOffset();
    void OnTouchEvent(TouchPhase type, int32_t id, float curX, float curY, float distX, float distY);

    // ---- Bone cameras: the one registered last drives ----

    bool IsPlayingBoneCam() { return static_cast<bool>(GetTopBoneCam()); }
    Ref<BoneCam> GetTopBoneCam();
    void RegistBoneCam(const Ref<BoneCam>& cam);
    void UnRegistBoneCam(const Ref<BoneCam>& cam);
    void UnRegistDisabledBoneCams();

    float distance = 11;
    float offsetDistance = 0;
    Vector3 offsetRotation{33, 0, 0};  // pitch, yaw, roll
    float offsetFOV = 0;
    Vector3 offsetPosition{1, 1, 0};  // along the camera's right and up, as it is now
    bool isRotationDamping = true;
    bool isDistanceDamping = true;
    bool isNormalShake = true;  // along the camera's axes
    float _addRangerHeightThreshold = DefaultRangerHeightThreshold;
    Ref<SmoothFollowEvent> _latestFollowEvent;  // is not applied again

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnStart() override;
    void OnLateUpdate() override;

private:
    // What is needed when the bone camera leaves is kept here too: it may be destroyed by then.
    struct BoneCamEntry {
        Ref<BoneCam> cam;
        ANIM_STATE state;
        float posDuration, rotDuration;

        bool IsActive() const;
    };

    bool ChooseTarget();  // false: the boss is wanted, and there is none
    Vector3 UpdateAngles();
    void UpdateDistance();
    void UpdateOffset();
    void Place();
    void SetFieldOfView(float degrees);

    void RideOn(const BoneCam& cam);
    void BeginBlendBack();
    void OnFirstAfterBoneCam();
    void RemoveBoneCam(size_t index);
    bool ProcessDamp(const Vector3& startPos, const Vector3& goalPos, const Quaternion& startRot,
                     const Quaternion& goalRot, float startFOV, bool& bProcessedFOV);
    void InitMainDirLight();
    void UpdateMainDirRot(const Quaternion& rotation);
    void RollbackMainDirLightRot();

    void OnProcessTouch_Began();
    void OnProcessTouch_Moved(float distX, float distY);
    void OnProcessTouch_Ended() { _btouched = _bIsCamDragging = false; }

    Ref<BattleStage> _battleStage;
    Ref<Transform> target;
    Ref<Actor> _targetActor;  // whose transform it chose; that outlives the unit in its pool
    Ref<Actor> _bossActor;
    bool _bossTargetCam = false;
    bool _useRangerOffset = false;
    bool _hasFollowed = false;
    Vector3 _latestTargetPos;
    float defaultFOV = 0;
    Vector3 _shakeOffset;

    bool _Interpolation = true;  // false: the next step of the rotation jumps to its end
    float rotationDamping = 1.2f;
    float rotationFactor = 0;
    Vector3 startRotation;

    float distanceDamping = 1.2f;
    float distanceFactor = 0;
    float _distanceStart = 0, _distanceGoal = 0, _curDistance = 0;

    Vector3 _offsetPosDampingStart, _offsetPosDampingGoal, _addOffsetPosRanger;
    bool _offsetPosDampingEnable = false;
    float _offsetPosDamping = 1;
    float _offsetPosDampingFactor = 1;
    bool _warp = false;

    bool _useCamDrag = true;
    float _dragSensitivity = 0.2f;  // degrees a pixel
    float _dragBeingThreshold = 5;  // pixels
    Vector3 _dragOffsetMin{0, 25, 0}, _dragOffsetMax{0, 47, 0};
    Vector3 _dragOffset, _startDragOffset, _dragWay;  // x yaw, y pitch
    bool _btouched = false, _bIsCamDragging = false;
    float _distRateBySinAngle = 1;
    float _minDistRate = 0.6f;
    bool _useAdjustOffsetDist = true;

    std::vector<BoneCamEntry> _boneCams;
    bool _playingBoneCam = false;
    float _posDampTimeOnEndCamBone = 0.4f, _rotDampTimeOnEndCamBone = 0.3f, _fovDampTimeOnEndCamBone = 0.4f;
    bool _blendsBack = false;  // not before the first bone camera has ended
    float _playedSmoothDampTime = 0;
    Vector3 _smoothDampStartPos;
    Quaternion _smoothDampStartRot;
    float _smoothDampStartFOV = 45;

    bool _bAbleDirLightRot = false;
    Ref<Light> _mainDirLight;
    Quaternion _mainDirLightRotBak;
    float _mainDirLightIntensityBak = 1;
    float _mainLightIntensityOnDarken = 1.2f;
};
