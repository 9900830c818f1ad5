#pragma once

#include <memory>
#include <vector>

#include "engine/math/Vector3.h"
#include "engine/world/Component.h"

namespace engine {

DESCRIBED_ENUM(PathKind, uint8_t, None, Partial, Complete)
DESCRIBED_ENUM(Avoidance, uint8_t, None, Low)  // None: walks through agents, never through holes

struct WalkPath {
    PathKind kind = PathKind::None;
    std::vector<Vector3> corners;  // from the agent's place to the end, both included
};

// Walks its object over the ground. Disabled or off the ground, every operation is harmless and answers false.
// It begins on the ground nearest to its object, and goes along when somebody else moves that.
class WalkAgent final : public Component {
    DESCRIBED_COMPONENT
public:
    WalkAgent();
    ~WalkAgent() override;

    float radius = 0, height = 0;
    float speed = 0;         // holds from the next step on, without a ramp
    float acceleration = 0;  // kept, without effect
    float angularSpeed = 0;  // degrees a second
    bool brakes = false;
    Avoidance avoidance = Avoidance::None;
    int32_t priority = 50;  // the higher number yields
    bool drivesPosition = true, drivesRotation = true, stopped = false;

    bool SetDestination(const Vector3& goal);      // plans at once; true for a partial path too
    WalkPath FindPath(const Vector3& goal) const;  // asked again within a step it costs nothing
    bool Warp(const Vector3& position);            // to the nearest ground; forgets the destination
    bool MoveBy(const Vector3& offset);            // slides along edges; the transform has moved on return
    bool IsOnGround() const;
    bool HasPath() const;           // until Warp, disabling or a failed SetDestination
    float GetDistanceLeft() const;  // along the corners

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    friend class WalkGround;
    static void StepAll(float seconds);
    void Walk(float seconds);
    void Yield(const std::vector<WalkAgent*>& agents, float seconds);
    Vector3 GetPushFrom(const WalkAgent& other) const;
    void PlaceObject();

    std::unique_ptr<class Walker> walker;
};

}  // namespace engine
