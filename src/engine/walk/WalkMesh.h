#pragma once

#include <DetourNavMeshQuery.h>
#include <DetourTileCache.h>
#include <DetourTileCacheBuilder.h>

#include <optional>
#include <string>

#include "engine/walk/WalkAgent.h"

namespace engine {

// A point on the ground. Its polygon is known only as long as the mesh keeps its version.
struct WalkPlace {
    Vector3 point;
    dtPolyRef polygon = 0;
};

// The polygons of the loaded ground with the holes cut out, and all questions to them. Only the classes of
// this folder see it.
class WalkMesh {
public:
    using Hole = dtObstacleRef;              // 0: none
    static constexpr float searchReach = 4;  // how far agents and goals may be from the ground

    static WalkMesh* Current();  // nullptr without a ground
    explicit WalkMesh(const std::string& layers);

    // No two meshes have the same identity, and no two of their states the same version.
    uint64_t GetIdentity() const { return identity; }
    uint64_t GetVersion() const { return version; }

    std::optional<WalkPlace> FindNearest(const Vector3& point, float reach) const;
    WalkPath FindPath(const WalkPlace& from, const Vector3& goal) const;
    WalkPlace Slide(const WalkPlace& from, const Vector3& offset) const;

    // Both take effect at the next Rebuild at the latest.
    Hole Cut(const Vector3& foot, float radius, float height);
    void Close(Hole hole);
    void Rebuild();

private:
    std::optional<WalkPlace> FindInBox(const Vector3& point, float reach) const;
    bool Sees(const WalkPlace& from, const Vector3& to) const;
    void CountRequest();

    dtTileCacheAlloc memory;
    dtTileCache cache;
    dtNavMesh mesh;
    dtNavMeshQuery query;
    dtQueryFilter filter;
    uint64_t identity, version;
    int32_t requests = 0;
};

}  // namespace engine
