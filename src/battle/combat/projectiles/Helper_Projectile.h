#pragma once

#include <string>

#include "core/Game.h"
#include "data/tables/DataRef.h"
#include "engine/math/Vector3.h"
#include "engine/world/Object.h"

class Actor;
class ProjectileObject;
struct ProjectileData;

struct Helper_Projectile {
    // Empty when its file is missing or damaged.
    static DataRef<ProjectileData> FindDesign(const std::string& projectileName);
    // One such projectile serves all victims of a hit.
    static bool IsSteppingFlyType(const std::string& projectileName);
    // Somewhere around its aim point. Only seen, so it is not the battle's generator that decides.
    static Vector3 GetDuplicateProjectileRandomPosition(const ProjectileObject& owner);
    static void LogFailedFire(const Ref<Actor>& attacker, const std::string& projectileName);
};
