/*
 * Small static helpers for the projectile code: looking up a design by name, scattering the aim of
 * volley copies and reporting a shot that could not be fired.
 */
#include "battle/combat/projectiles/Helper_Projectile.h"

#include "battle/actor/Actor.h"
#include "battle/combat/projectiles/ProjectileObject.h"
#include "engine/Random.h"
#include "engine/platform/Log.h"

DataRef<ProjectileData> Helper_Projectile::FindDesign(const std::string& projectileName) {
    DataRef<ProjectileData> design;
    const PROJECTILE_LOAD_RESULT result = ProjectileIntegratedDataLoader::Load(projectileName, design);
    // Any result but Success gives an empty design, so callers need only test the reference.
    return result == PROJECTILE_LOAD_RESULT::Success ? design : nullptr;
}

bool Helper_Projectile::IsSteppingFlyType(const std::string& projectileName) {
    const DataRef<ProjectileData> design = FindDesign(projectileName);
    // A name without a design counts as not stepping.
    return design && design->eFlyType == PROJECTILE_FLY_TYPE::STEPPING_TARGET;
}

Vector3 Helper_Projectile::GetDuplicateProjectileRandomPosition(const ProjectileObject& owner) {
    // owner._data must be set. A range x of 2 moves the point by -2 to 2 along x.
    const Vector3& range = owner._data->info.copy_place_range;
    return owner._TargetPos + Vector3{Random::Range(-range.x, range.x), Random::Range(-range.y, range.y),
                                      Random::Range(-range.z, range.z)};
}

void Helper_Projectile::LogFailedFire(const Ref<Actor>& attacker, const std::string& projectileName) {
    if (!attacker) return;
    Log::DebugError("[fail fire projectile]. so call FireSkill_Instant()!! --- actor:" +
                    attacker->GetObject()->name + " projectile_name:" + projectileName);
}
