#pragma once

#include "core/Game.h"

#include <string>

#include "data/sync/ProjectileData.h"
#include "data/tables/DataRef.h"

DESCRIBED_ENUM(PROJECTILE_LOAD_RESULT, int32_t, Success = 0, NotFoundProjectileFile, Failed_Small_FileSize,
               Failed_OverVersion, Failed_Nothing_OldVersion_Load_Function, Failed_CrashBinary,
               Failed_CrashJsonFile, Failed_JsonParseError)

// The kinds of projectiles by name. Each lies in a file of its own, which is read when the kind is first
// asked for and then kept until a patch brings others.
class ProjectileIntegratedDataLoader {
public:
    static constexpr int32_t currentVersion = 11;
    static constexpr size_t smallestFile = 32;

    // `data` is never empty afterwards: after a failure it holds the defaults and what was read until then,
    // and the next call tries again.
    static PROJECTILE_LOAD_RESULT Load(const std::string& projectileName, DataRef<ProjectileData>& data);
    static DataRef<ProjectileData> Load(const std::string& projectileName);

    static void Clear();  // what has been handed out stays valid

    // Only what is loaded already; empty otherwise.
    static DataRef<ProjectileData> GetProjData(const std::string& projectileName);
    // A kind made by the game itself. One that is there already stays.
    static void AddProjData(const std::string& projectileName, const ProjectileData& data);
};
