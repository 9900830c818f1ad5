/*
 * Keeps position, rotation and scale relative to the parent and derives the world matrix and world
 * rotation from them on demand. Setters store local values and mark this transform and those below
 * as out of date; the next read recomputes, going up through the parents as far as needed. World
 * setters first convert their value into the parent's space and then use the local setters.
 */
#include "engine/world/Transform.h"

#include "engine/world/SceneObject.h"

namespace engine {

DESCRIBE_COMPONENT(Transform, Component, FIELDS(position, rotation, scale))

Transform* Transform::GetParentTransform() const {
    const SceneObject* object = GetObject().Get();
    const SceneObject* parent = object == nullptr ? nullptr : object->GetParent().Get();
    return parent == nullptr ? nullptr : &parent->GetTransform();
}

void Transform::MarkMoved() {
    // Stopping here is sound because Refresh brings the parent up to date before a child counts as
    // current. Repeated writes without a read in between therefore walk the subtree once.
    if (!isCurrent) return;  // then nothing below is current either
    isCurrent = false;
    const SceneObject* object = GetObject().Get();
    if (object == nullptr) return;
    for (size_t i = 0; i < object->GetChildCount(); ++i)
        if (const Ref<SceneObject> child = object->GetChild(i)) child->GetTransform().MarkMoved();
}

void Transform::Refresh() const {
    // Asks CurrentLocalPosition and not `position`, so a derived class can compute its place.
    localToWorld = Matrix4::Placement(CurrentLocalPosition(), rotation, scale);
    worldRotation = rotation;
    if (const Transform* parent = GetParentTransform()) {
        // Must come before the next line: GetLocalToWorld refreshes the parent, whose
        // `worldRotation` is then read directly.
        localToWorld = parent->GetLocalToWorld() * localToWorld;
        worldRotation = parent->worldRotation * rotation;
    }
    isCurrent = true;
}

const Matrix4& Transform::GetLocalToWorld() const {
    if (!isCurrent) Refresh();
    return localToWorld;
}

Quaternion Transform::GetRotation() const {
    if (!isCurrent) Refresh();
    return worldRotation;
}

void Transform::StoreLocalPosition(const Vector3& value) {
    position = value;
    MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& value) {
    rotation = value.Normalized();
    MarkMoved();
    OnMoved();
}

void Transform::RestoreLocal(const Vector3& oldPosition, const Quaternion& oldRotation) {
    StoreLocalPosition(oldPosition);
    // Written directly, because SetLocalRotation would normalise it and call OnMoved.
    rotation = oldRotation;
    MarkMoved();
}

void Transform::SetLocalScale(const Vector3& value) {
    if (scale == value) return;
    scale = value;
    MarkMoved();
    OnMoved();
}

void Transform::SetPosition(const Vector3& world) {
    const Transform* parent = GetParentTransform();
    SetLocalPosition(parent == nullptr ? world : parent->InverseTransformPoint(world));
}

void Transform::SetRotation(const Quaternion& world) {
    const Transform* parent = GetParentTransform();
    // World rotation is parent times local, so the parent's part is taken off from the left. Under
    // a parent turned 90 degrees about y, a world turn of 120 about y is stored as 30.
    SetLocalRotation(parent == nullptr ? world : parent->GetRotation().Inverse() * world);
}

Vector3 Transform::GetWorldScale() const {
    const Matrix4& matrix = GetLocalToWorld();
    // `worldRotation` is current only because GetLocalToWorld ran first. Turning the matrix
    // columns back puts each scale on its own axis with its sign, which a column's length would
    // lose.
    const Quaternion back = worldRotation.Inverse();
    return {(back * matrix.Column(0)).x, (back * matrix.Column(1)).y, (back * matrix.Column(2)).z};
}

void Transform::LookAt(const Vector3& target, const Vector3& up) {
    const Vector3 way = target - GetPosition();
    // With the target at its own position there is no direction to look in, and the rotation
    // stays.
    if (way.Normalized() != Vector3::zero) SetRotation(Quaternion::LookRotation(way, up));
}

void Transform::Translate(const Vector3& ownAxes) { SetPosition(GetPosition() + GetRotation() * ownAxes); }

// Multiplying on the right turns about its own axes; on the left it would be the parent's.
void Transform::Rotate(const Vector3& degrees) { SetLocalRotation(rotation * Quaternion::Euler(degrees)); }

Vector3 Transform::InverseTransformPoint(const Vector3& world) const {
    return GetWorldToLocal().MultiplyPoint(world);
}

Transform::Placement Transform::GetWorldPlacement() const {
    return {GetPosition(), GetRotation(), GetWorldScale()};
}

void Transform::SetWorldPlacement(const Placement& placement) {
    SetRotation(placement.rotation);
    // With the local scale at one, GetWorldScale yields what the ancestors contribute along the
    // axes just set, so the rotation has to be written first. If 6 is wanted and 2 is inherited,
    // the local scale becomes 3.
    SetLocalScale(Vector3::one);
    const Vector3 inherited = GetWorldScale();
    // An ancestor scaled to zero cannot be compensated; 0 avoids an infinite or undefined scale.
    const auto divide = [](float whole, float part) { return part == 0 ? 0 : whole / part; };
    SetLocalScale({divide(placement.scale.x, inherited.x), divide(placement.scale.y, inherited.y),
                   divide(placement.scale.z, inherited.z)});
    SetPosition(placement.position);
}

}  // namespace engine
