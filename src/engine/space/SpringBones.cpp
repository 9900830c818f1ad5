#include "engine/space/SpringBones.h"

#include <cmath>

#include "engine/Time.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE(SpringBone, bone, tip)
DESCRIBE_COMPONENT(SpringBones, Component, FIELDS(bones, stiffness, damping, drag, widestAngle))

namespace {

constexpr float longestStep = 1.0f / 120;  // a stiff spring would blow up in longer ones
constexpr float longestFrame = 0.25f;
constexpr float longestSwing = 2;  // what is farther was a jump

}  // namespace

void SpringBones::OnCreate() {
    std::erase_if(bones, [](const SpringBone& link) { return !link.bone; });
    for (const SpringBone& link : bones) swings.push_back({.rest = link.bone->GetLocalRotation()});
}

void SpringBones::Settle() {
    for (size_t i = 0; i < swings.size(); ++i) {
        if (bones[i].bone) bones[i].bone->SetLocalRotation(swings[i].rest);
        swings[i].isPlaced = false;
    }
}

void SpringBones::OnLateUpdate() {
    const float seconds = Time::DeltaTime();
    if (seconds <= 0) return;
    if (seconds > longestFrame) return Settle();
    for (size_t i = 0; i < swings.size() && bones[i].bone; ++i) {
        Transform& bone = *bones[i].bone;
        Swing& swing = swings[i];
        bone.SetLocalRotation(swing.rest);
        const Vector3 goal = bone.TransformPoint(bones[i].tip);
        if (!swing.isPlaced || Vector3::Distance(goal, swing.goal) > longestSwing) {
            swing = {.rest = swing.rest, .goal = goal, .position = goal, .isPlaced = true};
            continue;
        }
        Move(swing, goal, seconds);
        Turn(bone, swing);
    }
}

// The goal is taken to have moved evenly since the last frame.
void SpringBones::Move(Swing& swing, const Vector3& goal, float seconds) const {
    const auto steps = static_cast<int32_t>(std::ceil(seconds / longestStep));
    const float step = seconds / static_cast<float>(steps);
    const Vector3 carried = (goal - swing.goal) / seconds;
    for (int32_t i = 0; i < steps; ++i) {
        const Vector3 pull = (swing.goal - swing.position) * stiffness;
        swing.velocity += (pull + (carried - swing.velocity) * damping - swing.velocity * drag) * step;
        swing.position += swing.velocity * step;
        swing.goal += carried * step;
    }
    swing.goal = goal;
}

void SpringBones::Turn(Transform& bone, Swing& swing) const {
    const Vector3 root = bone.GetPosition(), resting = swing.goal - root;
    const Quaternion turn = Quaternion::RotateTowards(
        Quaternion::identity, Quaternion::FromToRotation(resting, swing.position - root), widestAngle);
    bone.SetRotation(turn * bone.GetRotation());
    swing.position = root + turn * resting;
}

}  // namespace engine
