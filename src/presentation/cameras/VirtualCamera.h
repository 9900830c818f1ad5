#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

// Lets its object ride along a path, beside what it follows.
class TrackedDolly : public Component {
    DESCRIBED_COMPONENT
public:
    void Ride(float seconds);

    std::vector<Vector3> path;  // points of the world, joined by straight lines
    Ref<Transform> follow;
    bool autoDolly = true;  // goes to the point of the path nearest to `follow`; otherwise stays
    Vector3 pathOffset;
    Vector3 damping;  // seconds in which it catches up, for each axis

private:
    Vector3 GetNearest(const Vector3& point) const;

    Vector3 onPath;
    bool isOnPath = false;
};

// A pose and a lens that the main camera takes in the late update, for scenes that use no follow camera.
class VirtualCamera : public Component {
    DESCRIBED_COMPONENT
public:
    float fieldOfView = 46;

protected:
    void OnLateUpdate() override;
};
