/*
 * Turns a row of joints into a strip of quads that faces the eye. The base class measures and
 * draws whatever GetJoints returns: a line makes its joints from its points, a trail from the
 * marks that it drops behind its object. Joints are made anew for each request, while a trail's
 * marks age and grow in the LateUpdate phase as long as it is enabled.
 */
#include "engine/space/LineRenderer.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/Time.h"
#include "engine/math/Math.h"
#include "engine/world/ActiveList.h"
#include "engine/world/Transform.h"

namespace engine {

DESCRIBE_COMPONENT(RibbonRenderer, FlatRenderer, FIELDS(startWidth, endWidth, color, colors))
DESCRIBE_COMPONENT(LineRenderer, RibbonRenderer, FIELDS(points, inWorld))
DESCRIBE_COMPONENT(TrailRenderer, RibbonRenderer, FIELDS(time))

namespace {

constexpr float shortestPiece = 0.05f;

ActiveList<TrailRenderer> trails;

void AdvanceTrails() {
    for (const Ref<TrailRenderer>& trail : trails.All()) trail->Advance(Time::DeltaTime());
}
const bool advancesTrails = Engine::OnPhase(Phase::LateUpdate, &AdvanceTrails, 1);

}  // namespace

Bounds RibbonRenderer::GetWorldBounds() const {
    const std::vector<Joint> joints = GetJoints();
    Bounds bounds{joints.empty() ? GetTransform().GetPosition() : joints[0].position, Vector3::zero};
    for (const Joint& joint : joints) bounds.Encapsulate(joint.position);
    // Joints lie on the middle line, so half of the greater width has to be added around them.
    bounds.extents += Vector3::one * (std::max(startWidth, endWidth) / 2);
    return bounds;
}

void RibbonRenderer::AddQuads(const FlatView& view, std::vector<FlatVertex>& corners) const {
    const std::vector<Joint> joints = GetJoints();
    FlatVertex lower, upper;
    for (size_t i = 0; i < joints.size(); ++i) {
        const auto& [position, part] = joints[i];
        // Runs from the joint before to the joint after, so that both quads at a bend share one
        // edge. At the two ends the joint itself stands in for the missing neighbour.
        const Vector3 way =
            joints[std::min(i + 1, joints.size() - 1)].position - joints[i - (i > 0)].position;
        const Vector3 side = Vector3::Cross(position - view.eye, way).Normalized() *
                             (Math::Lerp(startWidth, endWidth, part) / 2);
        const Color32 shown = color * Along(colors, part);
        const FlatVertex nextLower{position - side, {part, 0}, shown},
            nextUpper{position + side, {part, 1}, shown};
        // The first joint only gives an edge to start from: n joints make n - 1 quads.
        if (i > 0) corners.insert(corners.end(), {lower, nextLower, upper, nextUpper});
        lower = nextLower;
        upper = nextUpper;
    }
}

std::vector<RibbonRenderer::Joint> LineRenderer::GetJoints() const {
    std::vector<Joint> joints;
    // Three points get the parts 0, 0.5 and 1; the lower limit of 1 keeps a single point from
    // dividing by zero.
    for (const Vector3& point : points)
        joints.push_back({inWorld ? point : GetTransform().TransformPoint(point),
                          static_cast<float>(joints.size()) / std::max<float>(points.size() - 1, 1)});
    return joints;
}

void TrailRenderer::OnEnable() {
    RibbonRenderer::OnEnable();
    trails.Add(this);
}

void TrailRenderer::OnDisable() {
    RibbonRenderer::OnDisable();
    trails.Remove(this);
    Clear();
}

void TrailRenderer::Advance(float seconds) {
    for (Mark& mark : marks) mark.age += seconds;
    // One that is too old stays as long as the ribbon's end lies between it and the next.
    while (!marks.empty() && marks[marks.size() > 1].age >= time) marks.erase(marks.begin());
    const Vector3 position = GetTransform().GetPosition();
    if (marks.empty() || Vector3::Distance(marks.back().position, position) >= shortestPiece)
        marks.push_back({position, 0});
}

std::vector<RibbonRenderer::Joint> TrailRenderer::GetJoints() const {
    std::vector<Joint> joints;
    if (marks.size() < 2 || time <= 0) return joints;
    for (auto mark = marks.rbegin(); mark != marks.rend(); ++mark) {
        Joint joint{mark->position, mark->age / time};
        // Cuts the last piece where the age reaches `time`: between parts 0.8 and 1.2 the ribbon
        // ends halfway.
        if (joint.part > 1 && !joints.empty()) {
            const Joint& before = joints.back();
            joint = {
                Vector3::Lerp(before.position, joint.position, Math::InverseLerp(before.part, joint.part, 1)),
                1};
        }
        joints.push_back(joint);
    }
    return joints;
}

}  // namespace engine
