/*
 * Blends a camera's field of view and path offset to the values stored in a volume. Entering the
 * volume starts the blend as a routine and at once makes the offset the default that screen
 * effects use. Camera and dolly must be set before anything enters.
 */
#include "presentation/cameras/EventPath.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "presentation/cameras/VirtualCamera.h"
#include "presentation/effects/ScreenEffectProcess.h"

DESCRIBE_COMPONENT(EventPath, TriggerVolume, FIELDS(_offset, _fov, _trackDolly, _cam))
DESCRIBE_COMPONENT(EventPathCreator, Component, FIELDS(_cvCamera, _trackDolly))

void EventPath::SetEventValue(const Vector3& offset, float fov, const Ref<TrackedDolly>& trackDolly,
                              const Ref<VirtualCamera>& cam) {
    _offset = offset;
    _fov = fov;
    _trackDolly = trackDolly;
    _cam = cam;
}

void EventPath::OnTriggerEnter(const Ref<BoxCollider>&) {
    StartRoutine(Retune());
    ScreenEffectProcess::SetDefaultTrackOffset(_offset);
}

Routine EventPath::Retune() {
    co_await NextFrame();
    // Leaves the camera untouched if the game is paused on the frame after entry.
    if (Time::GetScale() <= 0) co_return;
    for (float f = 0; f < 1;) {
        co_await EndOfFrame();
        // Half of the unscaled seconds, so the loop takes 2 seconds even in slow motion; at 60
        // frames a second that is about 120 passes.
        f += Time::UnscaledDeltaTime() * 0.5f;
        // Blends from the current value, not the first one, so most of the change comes early and
        // the last pass, with f at 1 or more, arrives.
        _cam->fieldOfView = Math::Lerp(_cam->fieldOfView, _fov, f);
        _trackDolly->pathOffset = Vector3::Lerp(_trackDolly->pathOffset, _offset, f);
    }
}

void EventPathCreator::OnEnable() {
    if (!_cvCamera) _cvCamera = GetComponent<VirtualCamera>();
    // Looked for on the camera's object, so the camera has to be found first.
    if (!_trackDolly && _cvCamera) _trackDolly = _cvCamera->GetComponent<TrackedDolly>();
}
