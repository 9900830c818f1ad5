/*
 * Bakes triangles and blockers into one string of tile layers, which WalkMesh reads back. Build
 * takes the bounds of all corners and goes over the tiles in x and z; for each, BuildTile runs the
 * steps of Recast, and Store packs every resulting layer behind a Detour header. Shapes have to be
 * added before Build, which leaves them unchanged. A step that reports failure ends the whole
 * build with an exception.
 */
#include "engine/walk/WalkLayers.h"

#include <DetourTileCacheBuilder.h>
#include <Recast.h>

#include <cstring>
#include <memory>
#include <numeric>
#include <stdexcept>

#include "engine/math/Math.h"

namespace engine {

namespace {

constexpr float steepestSlope = 45;
constexpr float tileSize = WalkLayers::cellSize * WalkLayers::tileCells;

// Packing and unpacking are the same copy. Too small a target is refused before a byte is written.
struct PlainStorage final : dtTileCacheCompressor {
    int maxCompressedSize(const int size) override { return size; }
    dtStatus compress(const unsigned char* from, const int size, unsigned char* to, const int room,
                      int* written) override {
        if (size > room) return DT_FAILURE;
        std::memcpy(to, from, static_cast<size_t>(size));
        *written = size;
        return DT_SUCCESS;
    }
    dtStatus decompress(const unsigned char* from, const int size, unsigned char* to, const int room,
                        int* written) override {
        return compress(from, size, to, room, written);
    }
};

void CheckBuilt(bool isDone) {
    if (!isDone) throw std::runtime_error("the walkable ground cannot be built");
}

template <class T> void Append(std::string& bytes, const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

std::string Store(const rcHeightfieldLayer& layer, int32_t x, int32_t z, int32_t level) {
    dtTileCacheLayerHeader header;
    std::memset(&header, 0, sizeof header);  // the gaps too: the same map gives the same bytes
    header.magic = DT_TILECACHE_MAGIC;
    header.version = DT_TILECACHE_VERSION;
    header.tx = x;
    // Detour's second tile axis is z here, since y points up.
    header.ty = z;
    header.tlayer = level;
    rcVcopy(header.bmin, layer.bmin);
    rcVcopy(header.bmax, layer.bmax);
    // Recast gives the layer without its border, so both sides are the 32 cells of a tile and fit
    // in a byte.
    header.width = static_cast<uint8_t>(layer.width);
    header.height = static_cast<uint8_t>(layer.height);
    header.minx = static_cast<uint8_t>(layer.minx);
    header.maxx = static_cast<uint8_t>(layer.maxx);
    header.miny = static_cast<uint8_t>(layer.miny);
    header.maxy = static_cast<uint8_t>(layer.maxy);
    header.hmin = static_cast<uint16_t>(layer.hmin);
    header.hmax = static_cast<uint16_t>(layer.hmax);

    unsigned char* data = nullptr;
    int size = 0;
    CheckBuilt(dtStatusSucceed(dtBuildTileCacheLayer(&WalkLayers::Storage(), &header, layer.heights,
                                                     layer.areas, layer.cons, &data, &size)));
    std::string bytes(reinterpret_cast<const char*>(data), static_cast<size_t>(size));
    dtFree(data);
    return bytes;
}

}  // namespace

dtTileCacheCompressor& WalkLayers::Storage() {
    // Never deleted, so that it outlives static objects such as the current walk mesh, whose cache
    // keeps a pointer to it.
    static PlainStorage* const storage = new PlainStorage;
    return *storage;
}

void WalkLayers::AddTriangle(const Vector3& a, const Vector3& b, const Vector3& c) {
    // Heights are rounded up to whole cells; half a cell lower, that is the nearest one.
    for (const Vector3& corner : {a, b, c}) corners.push_back(corner + Vector3::down * (cellHeight / 2));
}

void WalkLayers::AddBlocker(std::vector<Vector3> outline, float bottom, float top) {
    blockers.push_back({std::move(outline), bottom, top});
}

std::string WalkLayers::Build() const {
    CheckBuilt(!corners.empty());
    Vector3 low = corners[0], high = corners[0];
    for (const Vector3& corner : corners) {
        low = Vector3::Min(low, corner);
        high = Vector3::Max(high, corner);
    }
    // Gives even flat ground a box with some height: at height 0 the lowered corners lie at
    // -0.025, and the box goes from -2 to 0.975. Starting at a whole number, the height cells lie
    // alike for every map, 20 to a unit.
    low.y = std::floor(low.y) - 1;
    high.y += 1;

    Head head{.origin = low};
    std::string tiles;
    // A tile is 4.8 wide, so ground 40 wide takes 8.33, rounded up to 9 tiles; the last one
    // reaches beyond the ground.
    for (int32_t z = 0; z < Math::CeilToInt((high.z - low.z) / tileSize); ++z) {
        for (int32_t x = 0; x < Math::CeilToInt((high.x - low.x) / tileSize); ++x) {
            for (const std::string& tile : BuildTile(low, high, x, z)) {
                Append(tiles, static_cast<uint32_t>(tile.size()));
                tiles += tile;
                ++head.tileCount;
            }
        }
    }
    CheckBuilt(head.tileCount > 0);
    std::string bytes;
    // The head comes first in the bytes but is written last, as the number of tiles is known only
    // now: empty tiles give no layer and are not counted.
    Append(bytes, head);
    return bytes + tiles;
}

std::vector<std::string> WalkLayers::BuildTile(const Vector3& low, const Vector3& high, int32_t x,
                                               int32_t z) const {
    // Rounded, because a quotient of floats may lie just below the whole number: here 2, 36 and 6
    // cells.
    const int32_t marginCells = Math::RoundToInt(margin / cellSize);
    const int32_t headroomCells = Math::RoundToInt(headroom / cellHeight);
    const int32_t climbCells = Math::RoundToInt(climb / cellHeight);
    // The tile is built with 5 cells of its surroundings on each side, 42 in all. Without them its
    // edge would count as a rim, and the margin would part it from its neighbours.
    const int32_t border = marginCells + 3;
    const int32_t side = tileCells + 2 * border;
    const Vector3 from = low + Vector3(x * tileSize - border * cellSize, 0, z * tileSize - border * cellSize);
    const Vector3 to(from.x + side * cellSize, high.y, from.z + side * cellSize);

    rcContext context(false);
    rcHeightfield solid;
    CheckBuilt(rcCreateHeightfield(&context, solid, side, side, &from.x, &to.x, cellSize, cellHeight));
    const int cornerCount = static_cast<int>(corners.size());
    std::vector<int> indices(corners.size());
    std::iota(indices.begin(), indices.end(), 0);
    std::vector<unsigned char> areas(corners.size() / 3, RC_NULL_AREA);
    // Passes the corners as a plain array of floats, three a corner. Build has made sure that
    // there is at least one.
    rcMarkWalkableTriangles(&context, steepestSlope, &corners[0].x, cornerCount, indices.data(),
                            cornerCount / 3, areas.data());
    CheckBuilt(rcRasterizeTriangles(&context, &corners[0].x, areas.data(), cornerCount / 3, solid, 1));
    rcFilterWalkableLowHeightSpans(&context, headroomCells, solid);

    rcCompactHeightfield open;
    CheckBuilt(rcBuildCompactHeightfield(&context, headroomCells, climbCells, solid, open));
    // Has to come before the margin is taken off, so that it is kept to blockers too.
    for (const Blocker& blocker : blockers)
        rcMarkConvexPolyArea(&context, &blocker.outline[0].x, static_cast<int>(blocker.outline.size()),
                             blocker.bottom, blocker.top, RC_NULL_AREA, open);
    CheckBuilt(rcErodeWalkableArea(&context, marginCells, open));

    rcHeightfieldLayerSet layers;
    // Cuts the border off again, and splits storeys above each other into layers, since one layer
    // holds a single height for each cell.
    CheckBuilt(rcBuildHeightfieldLayers(&context, open, border, headroomCells, layers));
    std::vector<std::string> tiles;
    for (int32_t level = 0; level < layers.nlayers; ++level)
        tiles.push_back(Store(layers.layers[level], x, z, level));
    return tiles;
}

}  // namespace engine
