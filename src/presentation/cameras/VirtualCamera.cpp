/*
 * Moves an object along a path and hands its pose and lens to the main camera. The dolly has no
 * update of its own here and is driven by the virtual camera beside it.
 */
#include "presentation/cameras/VirtualCamera.h"

#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/space/Camera.h"
#include "engine/world/Transform.h"

DESCRIBE_COMPONENT(TrackedDolly, Component, FIELDS(path, follow, autoDolly, pathOffset, damping))
DESCRIBE_COMPONENT(VirtualCamera, Component, FIELDS(fieldOfView))

void TrackedDolly::Ride(float seconds) {
    if (path.empty()) return;
    Vector3 place = GetTransform().GetPosition();
    if (autoDolly && follow)
        onPath = GetNearest(follow->GetPosition());
    else if (!std::exchange(isOnPath, true))
        onPath = GetNearest(place);
    // A dolly that stays looks for its point only on the first ride and then keeps it.
    isOnPath = true;
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        // The share of the way still left. With a damping of 1, a tenth is left after 0.5 seconds
        // and a hundredth after 1, whatever the frame rate. Zero damping jumps.
        const float left = damping.*axis > 0 ? std::pow(0.01f, seconds / damping.*axis) : 0;
        place.*axis = Math::Lerp(onPath.*axis + pathOffset.*axis, place.*axis, left);
    }
    GetTransform().SetPosition(place);
}

Vector3 TrackedDolly::GetNearest(const Vector3& point) const {
    // Needs at least one point, which Ride() checks. With a single point that one is the answer.
    Vector3 best = path[0];
    for (size_t i = 1; i < path.size(); ++i) {
        const Vector3 leg = path[i] - path[i - 1];
        const Vector3 near =
            Vector3::Lerp(path[i - 1], path[i], Vector3::Dot(point - path[i - 1], leg) / leg.SqrLength());
        if (Vector3::Distance(near, point) < Vector3::Distance(best, point)) best = near;
    }
    return best;
}

void VirtualCamera::OnLateUpdate() {
    // Rides first, so that the main camera gets this frame's place.
    if (const Ref<TrackedDolly> dolly = GetComponent<TrackedDolly>()) dolly->Ride(Time::DeltaTime());
    const Ref<Camera> camera = Camera::GetMain();
    if (!camera) return;
    camera->GetTransform().SetPosition(GetTransform().GetPosition());
    camera->GetTransform().SetRotation(GetTransform().GetRotation());
    camera->fieldOfView = fieldOfView;
}
