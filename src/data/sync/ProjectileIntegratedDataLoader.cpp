#include "data/sync/ProjectileIntegratedDataLoader.h"

#include <unordered_map>

#include "data/DataFiles.h"
#include "data/tables/BinaryReader.h"
#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

namespace {

Lasting<std::unordered_map<std::string, DataRef<ProjectileData>>> projectileCache;

PROJECTILE_LOAD_RESULT LoadBinary(std::string_view name, ProjectileData& data) {
    const std::optional<std::string> bytes = DataFiles::Read(AssetBundleType::ProjectileInfoData, name);
    if (!bytes) return PROJECTILE_LOAD_RESULT::NotFoundProjectileFile;
    if (bytes->size() < ProjectileIntegratedDataLoader::smallestFile)
        return PROJECTILE_LOAD_RESULT::Failed_Small_FileSize;

    constexpr int32_t currentVersion = ProjectileIntegratedDataLoader::currentVersion;
    BinaryReader reader(*bytes);
    const int32_t version = reader.ReadInt32();
    if (version > currentVersion) return PROJECTILE_LOAD_RESULT::Failed_OverVersion;
    if (version < currentVersion && Log::IsDebugBuild())
        Log::Warning("old projectile data read. (readVer:" + std::to_string(version) +
                     "/currVer:" + std::to_string(currentVersion) + ") projectile:" + std::string(name));

    try {
        ReadVersionedRecord(reader, TypeOf<ProjectileSaveInfo>(), &data.info, version,
                            ProjectileSaveInfo::Additions());
    } catch (const std::exception& error) {
        if (Log::IsDebugBuild()) Log::Error(std::string(name) + " - " + error.what());
        return PROJECTILE_LOAD_RESULT::Failed_CrashBinary;
    }
    DataFiles::ClearUnlessFileName(data.info.sHitEffectName);
    DataFiles::ClearUnlessFileName(data.info.sHitEffectName_second);
    data = ProjectileData(std::move(data.info));
    return PROJECTILE_LOAD_RESULT::Success;
}

}  // namespace

PROJECTILE_LOAD_RESULT ProjectileIntegratedDataLoader::Load(const std::string& projectileName,
                                                            DataRef<ProjectileData>& data) {
    data = GetProjData(projectileName);
    if (data) return PROJECTILE_LOAD_RESULT::Success;
    ProjectileData read;
    const PROJECTILE_LOAD_RESULT result = LoadBinary(DataFiles::IgnoreCloneString(projectileName), read);
    const bool isSuccess = result == PROJECTILE_LOAD_RESULT::Success;
    // Records stay for ever, so the failures that have read nothing share one.
    static const ProjectileData defaults{};
    const bool hasRead = isSuccess || result == PROJECTILE_LOAD_RESULT::Failed_CrashBinary;
    data = DataRef<ProjectileData>(hasRead ? &MakePermanent<ProjectileData>(std::move(read)) : &defaults);
    if (isSuccess)
        projectileCache->emplace(projectileName, data);
    else if (Log::IsDebugBuild())
        Log::Warning("not found projectile save data! name: " + projectileName);
    return result;
}

DataRef<ProjectileData> ProjectileIntegratedDataLoader::Load(const std::string& projectileName) {
    DataRef<ProjectileData> data;
    Load(projectileName, data);
    return data;
}

DataRef<ProjectileData> ProjectileIntegratedDataLoader::GetProjData(const std::string& projectileName) {
    const auto found = projectileCache->find(projectileName);
    return found != projectileCache->end() ? found->second : nullptr;
}

void ProjectileIntegratedDataLoader::Clear() { projectileCache->clear(); }

void ProjectileIntegratedDataLoader::AddProjData(const std::string& projectileName,
                                                 const ProjectileData& data) {
    if (!GetProjData(projectileName))
        projectileCache->emplace(projectileName,
                                 DataRef<ProjectileData>(&MakePermanent<ProjectileData>(data)));
}
