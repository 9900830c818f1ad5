#include "data/sync/AnimSyncIntegratedDataLoader.h"

#include <string>

#include "assets/bundles/AssetBundleType.h"
#include "data/DataFiles.h"
#include "data/tables/BinaryReader.h"
#include "engine/platform/Log.h"

namespace {

// The sync that an event of the oldest files belongs to.
ActorAnimSync& SyncOfState(ANIM_STATE state, ActorAnimSyncData::Syncs& syncs) {
    const int32_t syncID = ActorAnimSync::GetAnimSyncID(state, 0);
    std::vector<ActorAnimSync>& ofState = syncs[state];
    for (ActorAnimSync& sync : ofState)
        if (sync._syncID == syncID) return sync;

    ActorAnimSync& made = ofState.emplace_back();
    made._syncID = syncID;
    made._aniFile = EnumName(state);
    made._animState = state;
    return made;
}

// Without a sync the event goes to that of the state it names.
void ReadEvent(BinaryReader& reader, int32_t version, ActorAnimSync* sync, ActorAnimSyncData::Syncs& syncs) {
    AnimEventSaveInfo info;
    ReadVersionedRecord(reader, TypeOf<AnimEventSaveInfo>(), &info, version, AnimEventSaveInfo::Additions());
    DataFiles::ClearUnlessFileName(info.sEffectName);
    DataFiles::ClearUnlessFileName(info.sProjectileName);

    if (sync == nullptr)
        sync = &SyncOfState(ActorAnimSync::GetAnimState(ActorAnimSync::HashOf(info.sAnimState)), syncs);
    AnimEvent event(sync->_animState, std::move(info));
    sync->_eventInfoDic[event.eEventType].push_back(std::move(event));
}

void ReadSync(BinaryReader& reader, int32_t version, ActorAnimSyncData::Syncs& syncs) {
    ActorAnimSync header;
    header._syncID = reader.ReadInt32();
    header._aniFile = ReadNormalizedString(reader);
    header._animState = ActorAnimSync::GetAnimState(reader.ReadInt32());

    ActorAnimSync& sync = syncs[header._animState].emplace_back(std::move(header));
    const int32_t eventCount = reader.ReadInt32();
    for (int32_t i = 0; i < eventCount; i++) ReadEvent(reader, version, &sync, syncs);
}

}  // namespace

AnimSyncLoadResult AnimSyncIntegratedDataLoader::LoadBinSyncData(std::string_view actorBundleName,
                                                                 ActorAnimSyncData::Syncs& syncs) {
    if (actorBundleName.empty()) return LoadResult::Failed_Invalid_Character_Name;

    const std::string_view name = DataFiles::IgnoreCloneString(actorBundleName);
    const std::optional<std::string> bytes = DataFiles::Read(AssetBundleType::AnimSyncData, name);
    if (!bytes) return LoadResult::NotFoundSyncFile;
    if (bytes->size() < smallestFile) return LoadResult::Failed_Small_FileSize;

    BinaryReader reader(*bytes);
    const int32_t version = reader.ReadInt32();
    if (version > currentVersion) return LoadResult::Failed_OverVersion;
    if (version < currentVersion && Log::IsDebugBuild())
        Log::Warning("AnimSyncDataLoader_new::LoadSyncData() load for before version(readVer:" +
                     std::to_string(version) + "/currVer:" + std::to_string(currentVersion) +
                     ") bundle:" + std::string(name));

    syncs.clear();
    try {
        const int32_t count = reader.ReadInt32();
        for (int32_t i = 0; i < count; i++) {
            if (version >= 1)
                ReadSync(reader, version, syncs);
            else
                ReadEvent(reader, version, nullptr, syncs);
        }
        return LoadResult::Success;
    } catch (const std::exception& error) {
        Log::Error(std::string(name) + " - " + error.what());
        return LoadResult::Failed_Read_CrashFile;
    }
}
