/*
 * Turns a volume on the map into a set of camera values. When a player's actor enters, the values
 * are copied into the follow camera, whose ramps then start from where the camera is now. The
 * camera remembers which event it took last, which keeps repeated triggers from restarting those
 * ramps. An event can also change the vignette, the chromatic aberration and the player's speed.
 */
#include "presentation/cameras/SmoothFollowEvent.h"

#include "battle/actor/Actor.h"
#include "core/util/UtilLayer.h"
#include "engine/space/BoxCollider.h"
#include "presentation/cameras/SmoothFollow.h"
#include "presentation/effects/ScreenEffectMgr.h"
#include "presentation/effects/ScreenEffectProcess.h"

DESCRIBE_COMPONENT(SmoothFollowEvent, TriggerVolume,
                   FIELDS(_alwaysWork, Distance, rotationX, rotationY, offsetFOV, offsetPosDampingEnable,
                          offsetPosition, addOffsetPositionRanger, isDistanceDamping, isRotationDamping,
                          distanceDamping, rotationDamping, bossTargetCamMode, _dragOffsetMin, _dragOffsetMax,
                          _useThisVignette, _IntensityVignette, _TransitTimeVignette, _curveVignette,
                          _useThisChromaticAberration, _IntensityChromaticAberration,
                          _TransitTimeChromaticAberration, _curveChromaticAberration, _usePlayerMoveSpeed,
                          _moveSpeedFactor, _TransitTimeMoveSpeed, _curveMoveSpeed))

void SmoothFollowEvent::OnTriggerEnter(const Ref<BoxCollider>& other) {
    const Ref<SceneObject> model = other->GetObject();
    // The collider sits on the model, and the actor is a component of the model's parent.
    if (model->layer != UtilLayer::GetActorLayer() || !model->GetParent()) return;
    const Ref<Actor> actor = model->GetParent()->GetComponent<Actor>();
    if (actor && actor->isPlayerType()) ApplyCameraSettings();
}

void SmoothFollowEvent::OnTriggerStay(const Ref<BoxCollider>& other) {
    // Repeated calls cost little: nothing is applied until another event has taken the camera over
    // in the meantime.
    if (_alwaysWork) OnTriggerEnter(other);
}

void SmoothFollowEvent::ApplyCameraSettings() {
    const Ref<SmoothFollow> camera = SmoothFollow::OnMainCamera();
    if (!camera || camera->_latestFollowEvent == this) return;
    camera->_latestFollowEvent = this;
    camera->offsetRotation.x = rotationX;
    camera->offsetRotation.y = rotationY;
    camera->offsetFOV = offsetFOV;
    camera->isRotationDamping = isRotationDamping;
    camera->isDistanceDamping = isDistanceDamping;
    // Stored as a difference, since the camera adds both: a Distance of 14 over a base of 11 gives
    // 3.
    camera->offsetDistance = Distance - camera->distance;
    camera->SetOffsetPos(offsetPosDampingEnable, offsetPosition, addOffsetPositionRanger);
    camera->SetDistanceDamping(distanceDamping);
    camera->SetRotationDamping(rotationDamping);
    // Also drops the present target, even in the same mode, so the camera chooses again in its
    // next update.
    camera->SetBossTargetCamMode(bossTargetCamMode);
    camera->SetDragOffset(_dragOffsetMin, _dragOffsetMax);
    // Has to come after the values above: it measures the new distance and fits the drag to the
    // new pitch and limits.
    camera->ResetFactor();
    ScreenEffectProcess::SetDefaultTrackOffset(offsetPosition);

    const Ref<ScreenEffectMgr> effects = ScreenEffectMgr::Instance();
    // An effect that is not switched on here is left as it is, not reset.
    if (_useThisVignette) effects->ChangeVignette(_IntensityVignette, _TransitTimeVignette, _curveVignette);
    if (_useThisChromaticAberration)
        effects->ChangeChromaticAberration(_IntensityChromaticAberration, _TransitTimeChromaticAberration,
                                           _curveChromaticAberration);
    if (_usePlayerMoveSpeed)
        effects->ChangePlayerMoveSpeed(_moveSpeedFactor, _TransitTimeMoveSpeed, _curveMoveSpeed);
}
