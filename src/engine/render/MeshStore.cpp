#include "engine/render/MeshStore.h"

#include "engine/space/Mesh.h"

namespace engine {

const MeshStore::Copy& MeshStore::Get(const Ref<Mesh>& mesh, bool isCoarse) {
    Copies& copies = meshes[mesh.GetId()];
    copies.source = mesh;
    Copy& copy = isCoarse ? copies.coarse : copies.fine;
    if (copy.layout == 0 || copy.revision != mesh->GetRevision()) Send(*mesh, isCoarse, copy);
    return copy;
}

void MeshStore::Draw(const Ref<Mesh>& mesh, int32_t slot, bool isCoarse) {
    const Copy& copy = Get(mesh, isCoarse);
    if (static_cast<size_t>(slot) + 1 >= copy.slotStarts.size()) return;
    const GLsizei start = copy.slotStarts[slot];
    glBindVertexArray(copy.layout);
    glDrawElements(GL_TRIANGLES, copy.slotStarts[slot + 1] - start, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(start * sizeof(uint32_t)));
}

void MeshStore::Send(const Mesh& mesh, bool isCoarse, Copy& copy) {
    const Mesh::Geometry geometry = mesh.MakeGeometry(isCoarse);
    copy = {gl::VertexArray::Make(), gl::Buffer::Make(), gl::Buffer::Make(), {0}, mesh.GetRevision()};
    std::vector<uint32_t> indices;
    for (const std::vector<uint32_t>& slot : geometry.slots) {
        indices.insert(indices.end(), slot.begin(), slot.end());
        copy.slotStarts.push_back(static_cast<GLsizei>(indices.size()));
    }
    Fill(copy, geometry.vertices, indices);
}

void MeshStore::Fill(Copy& copy, const std::vector<MeshVertex>& vertices,
                     const std::vector<uint32_t>& indices) {
    glBindVertexArray(copy.layout);
    gl::Fill(GL_ARRAY_BUFFER, copy.vertices, vertices, GL_STATIC_DRAW);
    gl::Fill(GL_ELEMENT_ARRAY_BUFFER, copy.indices, indices, GL_STATIC_DRAW);
    gl::SetVertexField(0, 3, GL_FLOAT, sizeof(MeshVertex), offsetof(MeshVertex, position));
    gl::SetVertexField(1, 3, GL_FLOAT, sizeof(MeshVertex), offsetof(MeshVertex, normal));
    gl::SetVertexField(2, 2, GL_FLOAT, sizeof(MeshVertex), offsetof(MeshVertex, uv));
    gl::SetVertexField(3, 4, GL_UNSIGNED_BYTE, sizeof(MeshVertex), offsetof(MeshVertex, color));
    gl::SetVertexField(4, 1, GL_UNSIGNED_INT, sizeof(MeshVertex), offsetof(MeshVertex, bone));
}

void MeshStore::DrawNothing() {
    if (nothing.layout == 0) {
        nothing = {gl::VertexArray::Make(), gl::Buffer::Make(), gl::Buffer::Make(), {}};
        Fill(nothing, std::vector<MeshVertex>(1), {0, 0, 0});
    }
    glBindVertexArray(nothing.layout);
    glDrawElements(GL_TRIANGLES, 3, GL_UNSIGNED_INT, nullptr);
}

void MeshStore::DropUnused() {
    std::erase_if(meshes, [](const auto& entry) { return !entry.second.source; });
}

}  // namespace engine
