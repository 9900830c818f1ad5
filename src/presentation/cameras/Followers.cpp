/*
 * Holds two ways to make an object follow another: one chases the leading hero with a growing
 * blend, the other copies chosen axes from a target directly. Both work anew in each update and do
 * nothing without something to follow.
 */
#include "presentation/cameras/Followers.h"

#include "battle/actor/Actor.h"
#include "battle/flow/stages/BattleStage.h"
#include "engine/Time.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(FirstActorFollow, Component, FIELDS(_battleStage, _speed))
DESCRIBE_COMPONENT(KeepDistanceFromCamera, Component, FIELDS(_target, _voffset))

void FirstActorFollow::OnCreate() {
    _dest = GetTransform().GetPosition();
    // The starting height and depth become distances from the hero, as this is added to his
    // position; the 0 lines the object up with him along x.
    _offset = {0, _dest.y, _dest.z};
}

void FirstActorFollow::OnUpdate() {
    if (!_battleStage) return;
    Ref<Actor> first;
    // Empty entries are passed over, and of two heroes at the same x the earlier in the list wins.
    for (const Ref<Actor>& hero : _battleStage->GetActorList(ActorType::Player))
        if (hero && (!first || hero->position().x > first->position().x)) first = hero;
    if (!first) return;
    if (const Vector3 goal = first->position() + _offset; goal != _dest) {
        _dest = goal;
        // A moving hero restarts the blend in each frame, so the object trails him; once he
        // stands, the share grows and it closes in.
        _lerpTime = 0;
    }
    // At speed 2 and 0.02 s the share goes 0.04, 0.08, 0.12 and so on. The cap of 0.1 s keeps one
    // long frame from adding more than 0.2.
    _lerpTime += std::min(Time::DeltaTime(), 0.1f) * _speed;
    GetTransform().SetPosition(Vector3::Lerp(GetTransform().GetPosition(), _dest, _lerpTime));
}

// Not in the create hook: the camera of the same scene is not the main one before it is enabled.
void KeepDistanceFromCamera::OnStart() {
    // Taken once, so a later change of main camera is not followed.
    if (!_target && Camera::GetMain()) _target = &Camera::GetMain()->GetTransform();
}

void KeepDistanceFromCamera::OnUpdate() {
    if (!_target) return;
    Vector3 place = GetTransform().GetPosition();
    // Goes through the axes by member pointer: an offset of (0, 5, 0) sets only y, 5 above the
    // target, and leaves x and z alone.
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z})
        if (_voffset.*axis != 0) place.*axis = _target->GetPosition().*axis + _voffset.*axis;
    GetTransform().SetPosition(place);
}
