#include "engine/walk/Walker.h"

namespace engine {

bool Walker::Follow(const Vector3& object) {
    const WalkMesh* const mesh = WalkMesh::Current();
    if (mesh == nullptr) return false;
    if (meshVersion != mesh->GetVersion() || object != seenObject) {
        const Vector3 point = place && object == seenObject ? place->point : object;
        MoveTo(mesh->FindNearest(point, WalkMesh::searchReach));
        seenObject = object;
    }
    return place.has_value();
}

bool Walker::Jump(const Vector3& point) {
    const WalkMesh* const mesh = WalkMesh::Current();
    const std::optional<WalkPlace> found =
        mesh ? mesh->FindNearest(point, WalkMesh::searchReach) : std::nullopt;
    if (found) MoveTo(found);
    return found.has_value();
}

void Walker::Slide(const Vector3& offset) { MoveTo(WalkMesh::Current()->Slide(*place, offset)); }

void Walker::MoveTo(const std::optional<WalkPlace>& to) {
    place = to;
    meshVersion = WalkMesh::Current()->GetVersion();
    isPlanned = false;
    asked.reset();
}

const WalkPath& Walker::FindPath(const Vector3& to) {
    if (asked != to) answer = WalkMesh::Current()->FindPath(*place, to);
    asked = to;
    return answer;
}

bool Walker::SetGoal(const Vector3& to) {
    if (goal == to && isPlanned) return true;
    goal = to;
    isPlanned = false;
    Plan();
    if (answer.kind == PathKind::None) goal.reset();
    return HasGoal();
}

void Walker::Plan() {
    if (isPlanned) return;
    isPlanned = true;
    const std::vector<Vector3>& corners = FindPath(*goal).corners;
    ahead.assign(corners.rbegin(), corners.rend());
}

Vector3 Walker::Advance(float length) {
    Plan();
    heading = Vector3::zero;
    Vector3 point = place->point;
    while (!ahead.empty() && length > 0) {
        const Vector3 leg = ahead.back() - point;
        if (const Vector3 level = Vector3(leg.x, 0, leg.z).Normalized(); level != Vector3::zero)
            heading = level;
        point = Vector3::MoveTowards(point, ahead.back(), length);
        if (leg.Length() <= length) ahead.pop_back();
        length -= leg.Length();
    }
    if (point == place->point) return heading;
    // Between two corners the ground may rise and fall.
    if (const auto ground = WalkMesh::Current()->FindNearest(point, WalkMesh::searchReach)) place = ground;
    asked.reset();
    return heading;
}

float Walker::GetDistanceLeft() {
    if (!goal) return 0;
    Plan();
    float sum = 0;
    Vector3 from = place->point;
    for (auto corner = ahead.rbegin(); corner != ahead.rend(); from = *corner++)
        sum += Vector3::Distance(from, *corner);
    return sum;
}

}  // namespace engine
