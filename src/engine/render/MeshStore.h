#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/render/Gl.h"
#include "engine/world/Object.h"

namespace engine {

class Mesh;
struct MeshVertex;

// The graphics memory's copies of meshes, each with a coarse one for shadows. They are made at first use,
// follow every change, and go when their mesh is destroyed.
class MeshStore {
public:
    void Prepare(const Ref<Mesh>& mesh, bool isCoarse) { Get(mesh, isCoarse); }  // to be drawn later
    void Draw(const Ref<Mesh>& mesh, int32_t slot, bool isCoarse = false);
    // A triangle without size, laid out like every mesh.
    void DrawNothing();
    // Once a frame.
    void DropUnused();

private:
    struct Copy {
        gl::VertexArray layout;
        gl::Buffer vertices;
        gl::Buffer indices;
        std::vector<GLsizei> slotStarts;  // in indices, and the end of the last
        uint32_t revision = 0;
    };
    struct Copies {
        Ref<Mesh> source;
        Copy fine, coarse;
    };

    const Copy& Get(const Ref<Mesh>& mesh, bool isCoarse);
    static void Send(const Mesh& mesh, bool isCoarse, Copy& copy);
    static void Fill(Copy& copy, const std::vector<MeshVertex>& vertices,
                     const std::vector<uint32_t>& indices);

    std::unordered_map<uint64_t, Copies> meshes;  // by the mesh's identity
    Copy nothing;
};

}  // namespace engine
