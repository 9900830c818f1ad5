#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/render/DrawCollector.h"
#include "engine/render/Gl.h"

namespace engine {

class Light;

// The sun's shadows as the shaders need them.
struct ShadowMap {
    const Light* sun = nullptr;  // nullptr: there is no map
    Matrix4 fromWorld;
    float offset = 0;  // how far apart its pixels let surfaces and their own shadow look
};

// All numbers that the shaders read for one camera, sent in one buffer: the view and its lights, then the
// colours and bones of each part. WorldShaders declares the same rows in the same order.
class FrameRecords {
public:
    static constexpr size_t mostLights = 8;
    static constexpr size_t mostBones = 256;
    static constexpr GLuint viewBlock = 0, partBlock = 1;

    FrameRecords();

    // Notes in each part where its record lies.
    void Send(const Camera& camera, const ShadowMap& shadows, std::span<DrawPart> parts);
    // Zeros for all that shaders read.
    void SendNothing();
    // For the next drawing, which also learns which way round its triangles run.
    void Select(const DrawPart& part) const;

private:
    using Row = std::array<float, 4>;

    void AddView(const Camera& camera, const ShadowMap& shadows);
    void AddPart(DrawPart& part, float mark);
    void Add(const Color& color) { rows.push_back({color.r, color.g, color.b, color.a}); }
    void Add(const Vector3& vector, float last) { rows.push_back({vector.x, vector.y, vector.z, last}); }
    void Add(const Matrix4& matrix, size_t rowCount);

    gl::Buffer buffer;
    std::vector<Row> rows;
    size_t alignment;  // of records, in rows
};

}  // namespace engine
