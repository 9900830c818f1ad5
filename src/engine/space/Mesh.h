#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color32.h"

namespace engine {

struct MeshVertex {
    Vector3 position;
    Vector3 normal;
    Vector2 uv;
    Color32 color;
    uint32_t bone = 0;  // index into the mesh's bones; position and normal are in that bone's space
};

// Which simple solid a part of a mesh is. All fill a cube of size 1 around their centre; a sheet and a
// disc are flat and seen from above only.
DESCRIBED_ENUM(MeshForm, uint8_t, Box, Ball, Cylinder, Cone, Sheet, Disc)

// A solid that a mesh is put together from: how people write meshes.
struct MeshPart {
    DESCRIBED_RECORD
    MeshForm form = MeshForm::Box;
    Vector3 position;
    Vector3 angles;
    Vector3 size = Vector3::one;
    Color color = Color::white;
    int32_t material = 0;  // slot of the renderer
    std::string bone;      // moves with the bone of that name, and is placed in its space
    float taper = 1;       // of boxes and cylinders: the top is so many times as wide as the bottom
    int32_t sides = 0;     // of what is round; 0: from 6 to 32 by its size
    float hole = 0;        // of a disc: the part of its width that is open
    float sweep = 360;     // of a disc: only so many degrees of it, around its forward direction
};

// A shape of coloured triangles: parts written down, or triangles made by code, or both.
class Mesh final : public Asset {
    DESCRIBED_OBJECT
public:
    static Ref<Mesh> Create();
    static Ref<Mesh> CreateBox(const Vector3& size = Vector3::one, const Color& color = Color::white);

    std::vector<MeshPart> parts;  // whoever changes them calls MarkChanged

    // Three indices a triangle, clockwise seen from outside. `slot` chooses the renderer's material.
    void AddTriangles(const std::vector<MeshVertex>& vertices, const std::vector<uint32_t>& indices,
                      int32_t slot = 0);
    void Clear();
    void MarkChanged();

    // What is drawn: the parts' triangles, then the added ones.
    const std::vector<MeshVertex>& GetVertices() const;
    const std::vector<uint32_t>& GetIndices(int32_t slot) const;  // empty for slots without triangles
    int32_t GetSlotCount() const;
    bool IsSeeThrough(int32_t slot) const;  // one of its colours is not solid
    // Empty: all vertices are in the mesh's own space. So are those of a bone without a name.
    const std::vector<std::string>& GetBones() const;
    // One for each bone and in its space; a single one without bones.
    const std::vector<Bounds>& GetBounds() const;
    // Grows with every change, so that a copy elsewhere knows when it is out of date.
    uint32_t GetRevision() const { return revision; }

    struct Geometry {
        std::vector<MeshVertex> vertices;
        std::vector<std::vector<uint32_t>> slots;
        std::vector<std::string> bones;
    };
    // Made anew. A coarse one has fewer sides and no tiny parts, but the same bones: enough for a shadow.
    Geometry MakeGeometry(bool isCoarse) const;

private:
    const Geometry& GetGeometry() const;

    Geometry added;
    mutable Geometry whole;
    mutable std::vector<Bounds> bounds;
    mutable uint64_t seeThroughSlots = 0;  // a bit for each
    mutable bool isCurrent = false;
    uint32_t revision = 0;
};

}  // namespace engine
