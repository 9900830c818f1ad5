/*
 * Builds triangles from a mesh's parts and from those that code added. MakeGeometry starts with
 * the added ones, then makes each part as a solid of size 1, places it and appends it to the index
 * list of its material slot. GetGeometry keeps the full result until MarkChanged declares it out
 * of date, and derives the bounds and the see-through slots in the same pass. Every getter
 * therefore goes through GetGeometry before it reads any of them.
 */
#include "engine/space/Mesh.h"

#include <algorithm>
#include <span>

#include "engine/math/Math.h"
#include "engine/math/Quaternion.h"

namespace engine {

DESCRIBE(MeshPart, form, position, angles, size, color, material, bone, taper, sides, hole, sweep)
DESCRIBE_OBJECT(Mesh, Asset, parts)

namespace {

struct Solid {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;

    // A triangle without area is left out; the others are turned to be clockwise seen from where `normal`
    // points.
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
        // Its length is twice the triangle's area. Triangles collapse where a ring shrinks to a
        // point, as at a ball's poles or a cone's tip.
        const Vector3 front = Vector3::Cross(vertices[b].position - vertices[a].position,
                                             vertices[c].position - vertices[a].position);
        if (front.SqrLength() < 1e-12f) return;
        // Only the sign of the product matters, so the sum needs no normalizing. Callers can thus
        // list corners in either order, as long as the normals point outwards.
        const Vector3 normal = vertices[a].normal + vertices[b].normal + vertices[c].normal;
        if (Vector3::Dot(front, normal) < 0) std::swap(b, c);
        indices.insert(indices.end(), {a, b, c});
    }
    // `side` and `up` are whole edges, not halves: the corners lie half of each away from the
    // centre.
    void AddFace(const Vector3& center, const Vector3& side, const Vector3& up, const Vector3& normal) {
        const uint32_t first = static_cast<uint32_t>(vertices.size());
        for (const Vector2 corner : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)})
            vertices.push_back(
                {center + side * (corner.x - 0.5f) + up * (corner.y - 0.5f), normal, corner, {}, 0});
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 1, first + 3, first + 2);
    }
};

// One circle of a solid that was turned on a lathe: its radius and height, and those of its normal.
struct Ring {
    float radius, height, normalRadius, normalHeight;
};

// Sweeps the rings around the vertical axis and joins each to the next. A ring has sides + 1
// vertices: on a full turn the last lies where the first does, but its u is 1 instead of 0, so
// that a texture closes without running backwards.
Solid Turn(std::span<const Ring> rings, uint32_t sides, float sweep = 360) {
    Solid solid;
    for (const Ring& ring : rings) {
        for (uint32_t i = 0; i <= sides; ++i) {
            const float part = static_cast<float>(i) / static_cast<float>(sides);
            // A full turn starts at forward, a partial one is centred on it: a sweep of 90 runs
            // from -45 to 45 degrees.
            const float angle = (sweep < 360 ? part - 0.5f : part) * sweep * Math::degreesToRadians;
            const float sine = std::sin(angle), cosine = std::cos(angle);
            solid.vertices.push_back(
                {{ring.radius * sine, ring.height, ring.radius * cosine},
                 {ring.normalRadius * sine, ring.normalHeight, ring.normalRadius * cosine},
                 {part, ring.height + 0.5f},
                 {},
                 0});
        }
    }
    for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring) {
        for (uint32_t i = 0; i < sides; ++i) {
            // With 6 sides a ring takes 7 vertices, so side 2 of ring 1 starts at vertex 9 and the
            // one above it is 16.
            const uint32_t below = ring * (sides + 1) + i;
            const uint32_t above = below + sides + 1;
            solid.AddTriangle(below, below + 1, above);
            solid.AddTriangle(below + 1, above + 1, above);
        }
    }
    return solid;
}

// Closes the end of a turned solid.
void AddCap(Solid& solid, float radius, float height, uint32_t sides) {
    // The cap needs vertices of its own, because its normal points straight up or down and not
    // outwards like the side's. `height` has to be -0.5 or 0.5, as doubling it gives that normal.
    const auto first = static_cast<uint32_t>(solid.vertices.size());
    for (uint32_t i = 0; i < sides; ++i) {
        const float angle = static_cast<float>(i) / static_cast<float>(sides) * 2 * Math::pi;
        const Vector2 at = Vector2(std::sin(angle), std::cos(angle)) * radius;
        solid.vertices.push_back(
            {{at.x, height, at.y}, Vector3::up * (height * 2), at + Vector2(0.5f, 0.5f)});
        // A fan around the first vertex: 6 sides give 4 triangles.
        if (i >= 2) solid.AddTriangle(first, first + i - 1, first + i);
    }
}

Solid MakeBox(float taper) {
    Solid solid;
    for (const float sign : {-0.5f, 0.5f}) {
        solid.AddFace(Vector3::right * sign, Vector3::forward, Vector3::up, Vector3::right * (sign * 2));
        solid.AddFace(Vector3::up * sign, Vector3::right, Vector3::forward, Vector3::up * (sign * 2));
        solid.AddFace(Vector3::forward * sign, Vector3::right, Vector3::up, Vector3::forward * (sign * 2));
    }
    // Narrows the top and tilts the normals of the four side faces to match. With a taper of 0.5
    // each side moves in by 0.25 over a height of 1, so its normal gets a y of 0.25. The normals
    // are no longer of length 1 then; Place normalizes them.
    for (MeshVertex& vertex : solid.vertices) {
        if (vertex.position.y > 0) vertex.position = Vector3::Scale(vertex.position, {taper, 1, taper});
        if (vertex.normal.y == 0) vertex.normal.y = (1 - taper) / 2;
    }
    return solid;
}

Solid MakeBall(uint32_t sides) {
    // Half as many steps from pole to pole as there are sides around, but at least two: 12 sides
    // give 7 rings, 30 degrees apart, from the bottom up.
    std::vector<Ring> rings(std::max(sides / 2, 2u) + 1);
    for (size_t i = 0; i < rings.size(); ++i) {
        const float angle = Math::pi * static_cast<float>(i) / static_cast<float>(rings.size() - 1);
        rings[i] = {std::sin(angle) / 2, -std::cos(angle) / 2, std::sin(angle), -std::cos(angle)};
    }
    return Turn(rings, sides);
}

Solid MakeCylinder(float taper, uint32_t sides) {
    // The same tilt as for a tapered box. At a taper of 0 the upper ring is a point, which makes a
    // cone and needs no cap.
    const float slope = (1 - taper) / 2;
    const Ring rings[] = {{0.5f, -0.5f, 1, slope}, {taper / 2, 0.5f, 1, slope}};
    Solid solid = Turn(rings, sides);
    AddCap(solid, 0.5f, -0.5f, sides);
    if (taper > 0) AddCap(solid, taper / 2, 0.5f, sides);
    return solid;
}

Solid MakeDisc(float hole, float sweep, uint32_t sides) {
    // Two rings at the same height, the inner one as wide as the hole. Without a hole the inner
    // ring is a point, and AddTriangle drops the triangles that collapse there.
    const Ring rings[] = {{hole / 2, 0, 0, 1}, {0.5f, 0, 0, 1}};
    Solid solid = Turn(rings, sides, std::min(sweep, 360.0f));
    // Replaces the uv that Turn wound around the axis by a flat view from above, so that a picture
    // lies undistorted on the disc.
    for (MeshVertex& vertex : solid.vertices)
        vertex.uv = {vertex.position.x + 0.5f, vertex.position.z + 0.5f};
    return solid;
}

Solid MakeSheet() {
    Solid solid;
    solid.AddFace(Vector3::zero, Vector3::right, Vector3::forward, Vector3::up);
    return solid;
}

// So many that no side stands more than about 6 mm inside of the circle; half as many for a coarse mesh.
uint32_t SidesOf(const MeshPart& part, bool isCoarse) {
    const float radius = std::max(std::abs(part.size.x), std::abs(part.size.z)) / 2;
    // Halving before the rounding and doubling after it keeps the number even. A size of 1 has a
    // radius of 0.5: the formula gives 19.5, which becomes 20.
    const int32_t bySize = std::clamp(Math::RoundToInt(Math::pi * std::sqrt(radius / 0.013f) / 2) * 2, 6, 32);
    const int32_t sides = part.sides > 0 ? std::clamp(part.sides, 3, 64) : bySize;
    // A coarse mesh turns 20 sides into 10, but never goes below 6; counts of 6 or less stay as
    // they are.
    return static_cast<uint32_t>(isCoarse && sides > 6 ? std::max(sides / 4 * 2, 6) : sides);
}

Solid SolidOf(const MeshPart& part, bool isCoarse) {
    switch (part.form) {
        case MeshForm::Box: return MakeBox(part.taper);
        case MeshForm::Ball: return MakeBall(SidesOf(part, isCoarse));
        case MeshForm::Cylinder: return MakeCylinder(part.taper, SidesOf(part, isCoarse));
        case MeshForm::Cone: return MakeCylinder(0, SidesOf(part, isCoarse));
        case MeshForm::Disc: return MakeDisc(part.hole, part.sweep, SidesOf(part, isCoarse));
        default: return MakeSheet();
    }
}

bool IsTiny(const MeshPart& part) { return part.size.Length() < 0.15f; }

}  // namespace

Ref<Mesh> Mesh::Create() { return new Mesh(); }

Ref<Mesh> Mesh::CreateBox(const Vector3& size, const Color& color) {
    Ref<Mesh> mesh = Create();
    mesh->parts.push_back({.size = size, .color = color});
    return mesh;
}

namespace {

// The position in the list is the bone's index, so bones are numbered in the order of their first
// use.
template <class List> uint32_t IndexOf(List& names, const std::string& name) {
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end()) return static_cast<uint32_t>(found - names.begin());
    names.push_back(name);
    return static_cast<uint32_t>(names.size() - 1);
}

// Indices count from the first of `vertices`, which are appended to `all`.
void Append(std::vector<MeshVertex>& all, std::vector<std::vector<uint32_t>>& slots,
            const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& indices, int32_t slot) {
    // Taken before the vertices are added, because it shifts the indices to where these will
    // stand.
    const uint32_t first = static_cast<uint32_t>(all.size());
    all.insert(all.end(), vertices.begin(), vertices.end());
    // At most 64 slots, since seeThroughSlots has one bit for each.
    const size_t at = static_cast<size_t>(std::clamp(slot, 0, 63));
    if (slots.size() <= at) slots.resize(at + 1);
    for (const uint32_t index : indices)
        if (index < vertices.size()) slots[at].push_back(first + index);
}

// Scales, then turns, then moves. Normals are divided by the size where positions are multiplied,
// or they would lean on stretched solids: for a size of (2, 1, 1) the normal (1, 1, 0) becomes
// (0.5, 1, 0) before it is normalized.
std::vector<MeshVertex> Place(const std::vector<MeshVertex>& vertices, const MeshPart& part, uint32_t bone) {
    const Quaternion rotation = Quaternion::Euler(part.angles);
    // On an axis of size 0 a huge factor replaces the division, so the normal turns towards the
    // flattened axis instead of becoming infinite.
    const auto flatten = [](float normal, float size) { return size == 0 ? normal * 1e6f : normal / size; };
    std::vector<MeshVertex> placed = vertices;
    for (MeshVertex& vertex : placed) {
        const Vector3& n = vertex.normal;
        vertex.position = part.position + rotation * Vector3::Scale(vertex.position, part.size);
        vertex.normal = rotation * Vector3(flatten(n.x, part.size.x), flatten(n.y, part.size.y),
                                           flatten(n.z, part.size.z))
                                       .Normalized();
        vertex.color = part.color;
        vertex.bone = bone;
    }
    return placed;
}

}  // namespace

void Mesh::AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& indices,
                        int32_t slot) {
    Append(added.vertices, added.slots, vertices, indices, slot);
    MarkChanged();
}

void Mesh::Clear() {
    parts.clear();
    added = {};
    MarkChanged();
}

// Two separate signals: the revision is for copies elsewhere, the flag makes the next GetGeometry
// build anew.
void Mesh::MarkChanged() {
    ++revision;
    isCurrent = false;
}

Mesh::Geometry Mesh::MakeGeometry(bool isCoarse) const {
    Geometry made = added;
    // As soon as one part names a bone, the parts without one share an entry with an empty name.
    // If none does, the list stays empty and every part uses index 0.
    const bool hasBones =
        std::any_of(parts.begin(), parts.end(), [](const MeshPart& part) { return !part.bone.empty(); });
    for (const MeshPart& part : parts) {
        // Comes before the tiny parts are skipped, so that a coarse mesh lists the same bones in
        // the same order as the full one.
        const uint32_t bone = hasBones ? IndexOf(made.bones, part.bone) : 0;
        if (isCoarse && IsTiny(part)) continue;
        const Solid solid = SolidOf(part, isCoarse);
        Append(made.vertices, made.slots, Place(solid.vertices, part, bone), solid.indices, part.material);
    }
    // Added triangles bring bone indices of their own. Those beyond the list fall back to 0,
    // because GetGeometry uses them as indices into the bounds.
    for (MeshVertex& vertex : made.vertices)
        if (vertex.bone >= made.bones.size()) vertex.bone = 0;
    return made;
}

const Mesh::Geometry& Mesh::GetGeometry() const {
    if (isCurrent) return whole;
    isCurrent = true;
    whole = MakeGeometry(false);

    seeThroughSlots = 0;
    // One vertex with an alpha below 255 is enough to mark the whole slot.
    for (size_t slot = 0; slot < whole.slots.size(); ++slot)
        for (const uint32_t index : whole.slots[slot])
            if (whole.vertices[index].color.a < 255) seeThroughSlots |= uint64_t{1} << slot;

    bounds.assign(std::max<size_t>(whole.bones.size(), 1), Bounds());
    // The first vertex of a bone replaces the default bounds; merely growing them would draw in a
    // place where the bone may have no vertex.
    std::vector<bool> isMeasured(bounds.size(), false);
    for (const MeshVertex& vertex : whole.vertices) {
        if (isMeasured[vertex.bone])
            bounds[vertex.bone].Encapsulate(vertex.position);
        else
            bounds[vertex.bone] = {vertex.position, Vector3::zero};
        isMeasured[vertex.bone] = true;
    }
    return whole;
}

const std::vector<MeshVertex>& Mesh::GetVertices() const { return GetGeometry().vertices; }

const std::vector<uint32_t>& Mesh::GetIndices(int32_t slot) const {
    // Lets the method return a reference even for a slot that does not exist.
    static const std::vector<uint32_t> none;
    const auto& slots = GetGeometry().slots;
    return slot < 0 || static_cast<size_t>(slot) >= slots.size() ? none : slots[static_cast<size_t>(slot)];
}

bool Mesh::IsSeeThrough(int32_t slot) const {
    // The order matters: GetIndices brings the bits up to date, and a result that is not empty
    // proves that the slot is from 0 to 63, which the shift needs.
    return !GetIndices(slot).empty() && (seeThroughSlots >> slot & 1) != 0;
}

int32_t Mesh::GetSlotCount() const { return static_cast<int32_t>(GetGeometry().slots.size()); }

const std::vector<std::string>& Mesh::GetBones() const { return GetGeometry().bones; }

const std::vector<Bounds>& Mesh::GetBounds() const {
    // Called for its effect: it refreshes `bounds` if the mesh has changed.
    GetGeometry();
    return bounds;
}

}  // namespace engine
