/*
 * Loads baked layers into a Detour tile cache and navigation mesh, answers questions about them
 * and cuts holes. A WalkPlace, a point with its polygon, is what searches start from, and Slide
 * leads from one place to the next. Cut and Close only file requests with the cache; the mesh
 * shows them after Rebuild, which takes a new version each time it has work. Polygon references
 * from before may then be stale, as rebuilt tiles get new ones.
 */
#include "engine/walk/WalkMesh.h"

#include <DetourNavMeshBuilder.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/math/Math.h"
#include "engine/walk/WalkLayers.h"

namespace engine {

namespace {

constexpr int maxPathPolygons = 512;
constexpr int maxCorners = 64;
constexpr int maxHoles = 256;
constexpr int maxSearchNodes = 4096;
constexpr int maxTiles = 1 << 12, polygonsPerTile = 1 << 10;  // together 22 bits of a polygon's reference
constexpr float nearReach = 0.3f;
constexpr float largestReach = 50;

// Shared by identities and versions of all meshes, so that a new map's version also differs from
// each one the old map had.
uint64_t lastVersion = 0;

// Detour's filter passes a polygon only if one of its flags matches, and the tile cache leaves
// them at zero; without this, nothing could be walked on.
struct AllWalkable final : dtTileCacheMeshProcess {
    void process(dtNavMeshCreateParams* tile, unsigned char*, unsigned short* flags) override {
        std::fill_n(flags, tile->polyCount, 1);
    }
} allWalkable;

void CheckIntact(bool isRight) {
    if (!isRight) throw std::runtime_error("the layers of the walkable ground are damaged");
}

// Copies from the front of the bytes and cuts that part off. It checks the size first, so that
// shortened layers throw instead of being read past their end.
void Take(std::string_view& bytes, void* to, size_t size) {
    CheckIntact(bytes.size() >= size);
    std::memcpy(to, bytes.data(), size);
    bytes.remove_prefix(size);
}

// Also false for huge numbers, whose squares overflow: 1e20 in one component is enough.
bool IsFinite(const Vector3& vector) { return std::isfinite(vector.SqrLength()); }

}  // namespace

WalkMesh::WalkMesh(const std::string& layers) : identity(++lastVersion), version(identity) {
    std::string_view rest = layers;
    WalkLayers::Head head;
    Take(rest, &head, sizeof head);
    CheckIntact(head.mark == head.rightMark && head.tileCount > 0 && head.tileCount <= maxTiles);

    const Vector3& origin = head.origin;
    const float tileSize = WalkLayers::cellSize * WalkLayers::tileCells;
    const dtTileCacheParams cacheSettings{.orig = {origin.x, origin.y, origin.z},
                                          .cs = WalkLayers::cellSize,
                                          .ch = WalkLayers::cellHeight,
                                          .width = WalkLayers::tileCells,
                                          .height = WalkLayers::tileCells,
                                          .walkableHeight = WalkLayers::headroom,
                                          .walkableRadius = WalkLayers::margin,
                                          .walkableClimb = WalkLayers::climb,
                                          .maxSimplificationError = 1,
                                          .maxTiles = head.tileCount,
                                          .maxObstacles = maxHoles};
    const dtNavMeshParams meshSettings{
        {origin.x, origin.y, origin.z}, tileSize, tileSize, head.tileCount, polygonsPerTile};
    // The cache keeps pointers to the allocator, the storage and the flag setter, so all three
    // must outlive it.
    CheckIntact(dtStatusSucceed(cache.init(&cacheSettings, &memory, &WalkLayers::Storage(), &allWalkable)) &&
                dtStatusSucceed(mesh.init(&meshSettings)) &&
                dtStatusSucceed(query.init(&mesh, maxSearchNodes)));

    for (int32_t i = 0; i < head.tileCount; ++i) {
        uint32_t size = 0;
        Take(rest, &size, sizeof size);
        // Checked before the allocation, so that a damaged size neither asks for gigabytes nor
        // lets the next Take throw while the buffer has no owner.
        CheckIntact(size > sizeof(dtTileCacheLayerHeader) && size <= rest.size());
        auto* const data = static_cast<unsigned char*>(dtAlloc(size, DT_ALLOC_PERM));
        Take(rest, data, size);
        dtCompressedTileRef tile = 0;
        // The cache owns the buffer only if it accepts it. Otherwise it is freed here, `tile`
        // stays 0, and the check below throws.
        if (dtStatusFailed(cache.addTile(data, static_cast<int>(size), DT_COMPRESSEDTILE_FREE_DATA, &tile)))
            dtFree(data);
        CheckIntact(tile != 0 && dtStatusSucceed(cache.buildNavMeshTile(tile, &mesh)));
    }
}

// ---- Questions ----

std::optional<WalkPlace> WalkMesh::FindNearest(const Vector3& point, float reach) const {
    // Written this way round, the comparison refuses a reach that is not a number too.
    if (!IsFinite(point) || !(reach >= 0)) return std::nullopt;
    // Most points lie on the ground already, and a small box holds few polygons.
    if (const std::optional<WalkPlace> near = FindInBox(point, std::min(reach, nearReach))) return near;
    // After a miss nearby, the whole reach is searched, up to 50. A reach of 0.3 or less has had
    // its full search already.
    return reach > nearReach ? FindInBox(point, std::min(reach, largestReach)) : std::nullopt;
}

std::optional<WalkPlace> WalkMesh::FindInBox(const Vector3& point, float reach) const {
    const Vector3 extents = Vector3::one * reach;
    WalkPlace found;
    query.findNearestPoly(&point.x, &extents.x, &filter, &found.polygon, &found.point.x);
    // A polygon that touches the box can still be farther away than the reach.
    if (found.polygon == 0 || Vector3::Distance(found.point, point) > reach) return std::nullopt;
    return found;
}

bool WalkMesh::Sees(const WalkPlace& from, const Vector3& to) const {
    dtPolyRef crossed[maxPathPolygons];
    dtRaycastHit hit{.path = crossed, .maxPath = maxPathPolygons};
    // The ray stops at the first edge of the ground with a share below 1 of the way; when it gets
    // through, Detour sets a huge number.
    if (dtStatusFailed(query.raycast(from.polygon, &from.point.x, &to.x, &filter, 0, &hit)) || hit.t < 1 ||
        hit.pathCount == 0)
        return false;
    // The ray knows no heights: it may have ended on another storey.
    Vector3 end;
    query.closestPointOnPoly(crossed[hit.pathCount - 1], &to.x, &end.x, nullptr);
    return Vector3::Distance(end, to) <= WalkLayers::climb;
}

WalkPath WalkMesh::FindPath(const WalkPlace& from, const Vector3& goal) const {
    // A goal within 0.15 of the ground counts as on it. Otherwise the search starts 0.15 nearer to
    // the walker, which makes his side of a hole the nearest one.
    std::optional<WalkPlace> to = FindNearest(goal, nearReach / 2);
    // Of a hole around the goal, the side that faces the walker.
    if (!to) to = FindNearest(Vector3::MoveTowards(goal, from.point, nearReach / 2), searchReach);
    if (!to) return {};
    // In open ground one ray replaces the search.
    if (Sees(from, to->point)) return {PathKind::Complete, {from.point, to->point}};

    dtPolyRef polygons[maxPathPolygons];
    int polygonCount = 0;
    query.findPath(from.polygon, to->polygon, &from.point.x, &to->point.x, &filter, polygons, &polygonCount,
                   maxPathPolygons);
    if (polygonCount == 0) return {};
    // When the goal cannot be reached, or the chain is longer than the buffer, Detour ends at
    // another polygon than the goal's. The path then leads to the point of that polygon closest to
    // the goal, and counts as partial.
    const dtPolyRef last = polygons[polygonCount - 1];
    Vector3 end = to->point;
    if (last != to->polygon) query.closestPointOnPoly(last, &to->point.x, &end.x, nullptr);

    Vector3 corners[maxCorners];
    dtPolyRef cornerPolygons[maxCorners];
    int count = 0;
    const dtStatus status =
        query.findStraightPath(&from.point.x, &end.x, polygons, polygonCount, &corners[0].x, nullptr,
                               cornerPolygons, &count, maxCorners);
    if (count == 0) return {};
    const bool isWhole = last == to->polygon && !dtStatusDetail(status, DT_BUFFER_TOO_SMALL);

    // The chain of polygons also bends at corners of tiles in the open; those are left out.
    WalkPath path{isWhole ? PathKind::Complete : PathKind::Partial, {from.point}};
    WalkPlace at = from;
    for (int i = 1; i < count; ++i) {
        // Drops a corner if the one after it is visible from the last corner kept. With A, B, C,
        // D: if A sees C, B goes; if A does not see D, C stays, and sight is then tested from C.
        // The end has no successor and is always kept.
        if (i + 1 < count && Sees(at, corners[i + 1])) continue;
        path.corners.push_back(corners[i]);
        at = {corners[i], cornerPolygons[i]};
    }
    return path;
}

WalkPlace WalkMesh::Slide(const WalkPlace& from, const Vector3& offset) const {
    constexpr int maxVisited = 64;
    if (!IsFinite(offset)) return from;
    const Vector3 wanted = from.point + offset;
    dtPolyRef visited[maxVisited];
    int count = 0;
    Vector3 reached;
    query.moveAlongSurface(from.polygon, &from.point.x, &wanted.x, &filter, &reached.x, visited, &count,
                           maxVisited);
    if (count == 0) return from;
    WalkPlace to{.polygon = visited[count - 1]};
    // Moving along the surface stops at edges but does not follow the height of the ground, so the
    // point is put onto the polygon where the move ended.
    query.closestPointOnPoly(to.polygon, &reached.x, &to.point.x, nullptr);
    return to;
}

// ---- Holes ----

WalkMesh::Hole WalkMesh::Cut(const Vector3& foot, float radius, float height) {
    constexpr float largestRadius = 2.3f;  // wider ones could touch more tiles than the cache remembers
    constexpr float depth = 0.5f;          // also what hovers a little cuts the ground
    if (!IsFinite(foot) || !(radius > 0)) return 0;
    const Vector3 bottom = foot + Vector3::down * depth;
    Hole hole = 0;
    // The cylinder starts 0.5 below the foot and is that much taller: a height of 1 still ends 1
    // above the foot. Lower ones count as 0.5. If the cache has no room for another hole, `hole`
    // stays 0, which Close ignores.
    cache.addObstacle(&bottom.x, std::min(radius, largestRadius), std::max(height, depth) + depth, &hole);
    CountRequest();
    return hole;
}

void WalkMesh::Close(Hole hole) {
    if (hole == 0) return;
    cache.removeObstacle(hole);
    CountRequest();
}

// Eight requests of 8 tiles just fill those 64, so the eighth rebuilds at once. A single Cut or
// Close can therefore change the mesh and its version.
void WalkMesh::CountRequest() {
    // The cache silently forgets all but 64 waiting tiles, and a hole touches up to 8.
    if (++requests == 8) Rebuild();
}

void WalkMesh::Rebuild() {
    // Without requests the version stays, and what was worked out on this mesh remains valid.
    if (requests == 0) return;
    requests = 0;
    version = ++lastVersion;
    // One update rebuilds at most one tile, so it is repeated until the cache reports that nothing
    // waits.
    for (bool isDone = false; !isDone;) cache.update(0, &mesh, &isDone);
}

}  // namespace engine
