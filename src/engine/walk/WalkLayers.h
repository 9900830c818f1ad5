#pragma once

#include <string>
#include <vector>

#include "engine/math/Vector3.h"

struct dtTileCacheCompressor;

namespace engine {

// Turns the shapes of a map into the layers that WalkGround loads. The packer does it once for each map.
class WalkLayers {
public:
    static constexpr float cellSize = 0.15f;  // larger cells miss the smallest holes
    static constexpr float cellHeight = 0.05f;
    static constexpr int32_t tileCells = 32;
    static constexpr float headroom = 1.8f;
    static constexpr float climb = 0.3f;
    static constexpr float margin = 0.3f;  // kept to rims and blockers; never to holes

    // The first bytes of the layers. Each tile follows as its size in 32 bits and its bytes.
    struct Head {
        static constexpr uint32_t rightMark = 0x314b4c57;
        uint32_t mark = rightMark;
        Vector3 origin;
        int32_t tileCount = 0;
    };

    // Clockwise seen from above; steep and overhanging ones are not walked on.
    void AddTriangle(const Vector3& a, const Vector3& b, const Vector3& c);
    // Nobody walks inside the convex outline, between these heights.
    void AddBlocker(std::vector<Vector3> outline, float bottom, float top);

    // Throws when there is nothing to walk on.
    std::string Build() const;

    // Tiles are stored as they are: they are unpacked for every hole.
    static dtTileCacheCompressor& Storage();

private:
    struct Blocker {
        std::vector<Vector3> outline;
        float bottom, top;
    };
    std::vector<std::string> BuildTile(const Vector3& low, const Vector3& high, int32_t x, int32_t z) const;

    std::vector<Vector3> corners;  // three a triangle
    std::vector<Blocker> blockers;
};

}  // namespace engine
