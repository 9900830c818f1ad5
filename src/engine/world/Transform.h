#pragma once

#include "engine/math/Matrix4.h"
#include "engine/world/Component.h"

namespace engine {

// Where an object stands: position, rotation and scale relative to its parent, and what follows from them in
// the world. Every scene object has exactly one, as its first component; the tree itself is kept by
// SceneObject. World values are computed when they are read and kept until something above changes.
class Transform : public Component {
    DESCRIBED_COMPONENT
public:
    struct Placement {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    };

    // ---- Relative to the parent ----

    Vector3 GetLocalPosition() const { return CurrentLocalPosition(); }
    void SetLocalPosition(const Vector3& position) { StoreLocalPosition(position); }
    const Quaternion& GetLocalRotation() const { return rotation; }
    void SetLocalRotation(const Quaternion& value);
    Vector3 GetLocalAngles() const { return rotation.EulerAngles(); }
    void SetLocalAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }
    const Vector3& GetLocalScale() const { return scale; }
    void SetLocalScale(const Vector3& value);
    // Values that were read from it, bit for bit: the rotation is not normalised again.
    void RestoreLocal(const Vector3& oldPosition, const Quaternion& oldRotation);

    // ---- In the world ----

    Vector3 GetPosition() const { return GetLocalToWorld().Position(); }
    void SetPosition(const Vector3& world);
    Quaternion GetRotation() const;
    void SetRotation(const Quaternion& world);
    Vector3 GetAngles() const { return GetRotation().EulerAngles(); }
    void SetAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
    // Exact unless ancestors are scaled unevenly and turned.
    Vector3 GetWorldScale() const;

    Vector3 GetForward() const { return GetRotation() * Vector3::forward; }
    Vector3 GetUp() const { return GetRotation() * Vector3::up; }
    Vector3 GetRight() const { return GetRotation() * Vector3::right; }
    void SetForward(const Vector3& direction) { SetRotation(Quaternion::LookRotation(direction)); }

    void LookAt(const Vector3& target, const Vector3& up = Vector3::up);
    void Translate(const Vector3& ownAxes);  // along its own axes
    void Rotate(const Vector3& degrees);     // about its own axes

    Vector3 TransformPoint(const Vector3& local) const { return GetLocalToWorld().MultiplyPoint(local); }
    Vector3 TransformVector(const Vector3& local) const { return GetLocalToWorld().MultiplyVector(local); }
    Vector3 TransformDirection(const Vector3& local) const { return GetRotation() * local; }  // not scaled
    Vector3 InverseTransformPoint(const Vector3& world) const;
    Vector3 InverseTransformDirection(const Vector3& world) const { return GetRotation().Inverse() * world; }

    const Matrix4& GetLocalToWorld() const;
    Matrix4 GetWorldToLocal() const { return GetLocalToWorld().Inverse(); }

    // ---- For SceneObject ----

    // A move to another parent that keeps the world placement reads it before and writes it back after.
    Placement GetWorldPlacement() const;
    void SetWorldPlacement(const Placement& placement);
    // World values must be computed anew, here and below. Whoever writes the described fields directly calls
    // it, and so do derived classes when their position changes by itself.
    void MarkMoved();

protected:
    // A layout rectangle computes its position from its parent's size.
    virtual Vector3 CurrentLocalPosition() const { return position; }
    virtual void StoreLocalPosition(const Vector3& value);
    // Its own rotation or scale was written.
    virtual void OnMoved() {}

    void OnParentChanged() override { MarkMoved(); }

    Transform* GetParentTransform() const;  // nullptr for a root

    // Described, so that scene files set them. Write them through the operations above.
    Vector3 position;
    Quaternion rotation;
    Vector3 scale = Vector3::one;

private:
    void Refresh() const;

    mutable Matrix4 localToWorld;
    mutable Quaternion worldRotation;
    mutable bool isCurrent = false;  // never while an ancestor's is false
};

}  // namespace engine
