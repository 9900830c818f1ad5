/*
 * Moves agents over the walkable ground in two passes a step: each first walks along its path,
 * then yields to its neighbours and, if it drives the position, writes its place to the transform.
 * The walker holds the place on the ground and the goal. IsOnGround hands it the transform's
 * position, so that moves by others are taken in before a question or an order; PlaceObject is the
 * way back. An agent is in the list that is stepped only while it is enabled.
 */
#include "engine/walk/WalkAgent.h"

#include <algorithm>

#include "engine/space/StepBlend.h"
#include "engine/walk/Walker.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(WalkAgent, Component,
                   FIELDS(radius, height, speed, acceleration, angularSpeed, brakes, avoidance, priority,
                          drivesPosition, drivesRotation, stopped))

static ActiveList<WalkAgent> activeAgents;

WalkAgent::WalkAgent() : walker(std::make_unique<Walker>()) {}
WalkAgent::~WalkAgent() = default;

void WalkAgent::OnCreate() { StepBlend::Track(GetTransform()); }

void WalkAgent::OnEnable() {
    activeAgents.Add(this);
    // A unit that has just stopped being an obstacle must not begin at the rim of its own hole.
    if (WalkMesh* const mesh = WalkMesh::Current()) mesh->Rebuild();
}

void WalkAgent::OnDisable() {
    activeAgents.Remove(this);
    *walker = Walker();
}

bool WalkAgent::IsOnGround() const {
    return IsActiveAndEnabled() && walker->Follow(GetTransform().GetPosition());
}

bool WalkAgent::SetDestination(const Vector3& goal) {
    if (IsOnGround()) return walker->SetGoal(goal);
    // Without this, an older goal would be taken up again once the agent is back on the ground.
    walker->ForgetGoal();
    return false;
}

WalkPath WalkAgent::FindPath(const Vector3& goal) const {
    return IsOnGround() ? walker->FindPath(goal) : WalkPath();
}

bool WalkAgent::Warp(const Vector3& position) {
    walker->ForgetGoal();
    if (!IsActiveAndEnabled() || !walker->Jump(position)) return false;
    PlaceObject();
    return true;
}

bool WalkAgent::MoveBy(const Vector3& offset) {
    if (!IsOnGround()) return false;
    walker->Slide(offset);
    PlaceObject();
    return true;
}

bool WalkAgent::HasPath() const { return walker->HasGoal() && IsOnGround(); }

float WalkAgent::GetDistanceLeft() const { return HasPath() ? walker->GetDistanceLeft() : 0; }

void WalkAgent::PlaceObject() {
    Transform& transform = GetTransform();
    if (transform.GetPosition() != walker->GetPoint()) transform.SetPosition(walker->GetPoint());
    // The position is read back from the transform, so that what is noted is what IsOnGround
    // passes on next time, unless somebody moves the object in between.
    walker->NoteObject(transform.GetPosition());
}

// ---- The step ----

void WalkAgent::StepAll(float seconds) {
    std::vector<WalkAgent*> agents;
    for (const Ref<WalkAgent>& agent : activeAgents.All())
        if (agent->IsOnGround()) agents.push_back(agent.Get());
    // All walk before the first one yields, so that pushes are measured between places of the same
    // step.
    for (WalkAgent* agent : agents) agent->Walk(seconds);
    for (WalkAgent* agent : agents) {
        agent->Yield(agents, seconds);
        if (agent->drivesPosition) agent->PlaceObject();
    }
}

void WalkAgent::Walk(float seconds) {
    constexpr float brakingWay = 0.5f, slowestShare = 0.25f;
    if (stopped || !walker->HasGoal() || !(speed > 0)) return;
    float length = speed * seconds;
    // The last half unit is walked ever slower: with 0.2 left, at 0.4 of the speed. Below 0.125 it
    // stays at a quarter, or the agent would creep and hardly arrive.
    if (brakes) length *= std::clamp(walker->GetDistanceLeft() / brakingWay, slowestShare, 1.0f);
    const Vector3 heading = walker->Advance(length);
    if (!drivesRotation || heading == Vector3::zero) return;
    Transform& transform = GetTransform();
    transform.SetRotation(Quaternion::RotateTowards(
        transform.GetRotation(), Quaternion::LookRotation(heading), angularSpeed * seconds));
}

void WalkAgent::Yield(const std::vector<WalkAgent*>& agents, float seconds) {
    if (avoidance == Avoidance::None || stopped || !(speed > 0)) return;
    Vector3 push;
    // An agent of priority 50 yields to those of 50 and 30, not to one of 60. Stopped agents push
    // others too, though they do not yield.
    for (const WalkAgent* other : agents)
        if (other != this && other->priority <= priority) push += GetPushFrom(*other);
    if (push != Vector3::zero)
        walker->Slide(Vector3::MoveTowards(Vector3::zero, push, 1.5f * speed * seconds));
}

Vector3 WalkAgent::GetPushFrom(const WalkAgent& other) const {
    Vector3 away = walker->GetPoint() - other.walker->GetPoint();
    const float room = radius + other.radius;
    if (std::fabs(away.y) > std::max({height, other.height, room})) return {};
    away.y = 0;
    if (away.SqrLength() >= room * room) return {};

    // Equals share the way: with radii of 0.5 and a distance of 0.8 the overlap is 0.2, and each
    // takes 0.1.
    const bool bothYield = other.priority == priority && other.avoidance != Avoidance::None;
    const float overlap = (room - away.Length()) * (bothYield ? 0.5f : 1);
    away = away.Normalized();
    if (away == Vector3::zero) away = Vector3::right;
    // Pushed straight back, a walker would never get past: he also steps aside, unless his goal is here.
    const Vector3 heading = walker->GetHeading();
    if (Vector3::Dot(heading, away) >= 0 || walker->GetDistanceLeft() < room) return away * overlap;
    // Level and at right angles to the push; of the two sides, the one that lies more along the
    // heading is taken.
    const Vector3 aside = Vector3::Cross(away, Vector3::up);
    return (away + (Vector3::Dot(aside, heading) >= 0 ? aside : -aside)) * overlap;
}

}  // namespace engine
