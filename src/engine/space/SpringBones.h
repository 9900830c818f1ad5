#pragma once

#include <vector>

#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {

// A bone that swings: its far end lags behind where it would be, and is drawn back there.
struct SpringBone {
    DESCRIBED_RECORD
    Ref<Transform> bone;
    Vector3 tip{0, -1, 0};  // its far end, in its own space
};

// Lets hair and cloth follow a body late. It turns its bones after all updates, by the time of the frames, so
// nothing but the picture may depend on them; clips must leave them alone. Switched off, they hang as they were made.
class SpringBones final : public Component {
    DESCRIBED_COMPONENT
public:
    std::vector<SpringBone> bones;  // each after the one that it hangs on
    float stiffness = 120;          // the pull back for each metre, in metres a second squared
    float damping = 9;              // of the swinging, a second
    float drag = 3;                 // of the air, a second: what is carried along trails behind
    float widestAngle = 40;         // of each bone, in degrees

    void Settle();  // at rest, wherever the body stands now

protected:
    void OnCreate() override;
    void OnLateUpdate() override;
    void OnDisable() override { Settle(); }

private:
    struct Swing {
        Quaternion rest;  // the bone's own rotation
        Vector3 goal;     // these three in the world
        Vector3 position;
        Vector3 velocity;
        bool isPlaced = false;
    };

    void Move(Swing& swing, const Vector3& goal, float seconds) const;
    void Turn(Transform& bone, Swing& swing) const;

    std::vector<Swing> swings;  // one for each bone
};

}  // namespace engine
