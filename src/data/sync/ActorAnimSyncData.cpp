#include "data/sync/ActorAnimSyncData.h"

#include <algorithm>
#include <string>
#include <unordered_map>

#include "data/GameDB.h"
#include "data/sync/AnimSyncIntegratedDataLoader.h"
#include "data/sync/ProjectileIntegratedDataLoader.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/world/Lasting.h"

namespace {

Lasting<std::unordered_map<std::string, DataRef<ActorAnimSyncData>>> syncCache;  // by the model's bundle

void LoadProjectiles(const ActorAnimSyncData& data) {
    for (const auto& [state, syncs] : data._syncs)
        for (const ActorAnimSync& sync : syncs) {
            const auto projectiles = sync._eventInfoDic.find(ANIMEVENT_TYPE::PROJECTILE);
            if (projectiles == sync._eventInfoDic.end()) continue;
            for (const AnimEvent& event : projectiles->second)
                ProjectileIntegratedDataLoader::Load(event.info.sProjectileName);
        }
}

}  // namespace

void ActorAnimSyncData::Init() {
    // Those that could not be read may have come with this start.
    std::erase_if(*syncCache, [](const auto& entry) { return entry.second->_syncs.empty(); });
    for (const auto& [id, actor] : GameDB::Instance()->DB_Actor.DataList) LoadSyncData(actor);
}

void ActorAnimSyncData::Clear() { syncCache->clear(); }

DataRef<ActorAnimSyncData> ActorAnimSyncData::LoadSyncData(const DataRef<GDS_Actor>& actor) {
    if (!actor) {
        if (Log::IsDebugBuild()) Log::Error("AnimSyncLoader::LoadSyncData() GDS_Actor is null!! ");
        return nullptr;
    }
    const auto cached = syncCache->find(actor->Bundle);
    if (cached != syncCache->end()) return cached->second;

    ActorAnimSyncData& data = MakePermanent<ActorAnimSyncData>();
    const auto result = AnimSyncIntegratedDataLoader::LoadBinSyncData(actor->Bundle, data._syncs);
    if (result != AnimSyncIntegratedDataLoader::LoadResult::Success && Log::IsDebugBuild())
        Log::Error("AnimSyncLoader::LoadSyncData() fail load animation sync. so force make sync data. [" +
                   actor->Bundle + "] - " + std::string(EnumName(result)));
    syncCache->emplace(actor->Bundle, &data);
    LoadProjectiles(data);
    return DataRef<ActorAnimSyncData>(&data);
}

DataRef<ActorAnimSync> ActorAnimSyncData::GetAnimSync(ANIM_STATE state, int32_t syncID) const {
    const auto ofState = _syncs.find(state);
    if (ofState != _syncs.end())
        for (const ActorAnimSync& sync : ofState->second)
            if (sync._syncID == syncID) return DataRef<ActorAnimSync>(&sync);
    return nullptr;
}

int32_t ActorAnimSyncData::GetNumAnimEvent(ANIM_STATE state, int32_t syncID, ANIMEVENT_TYPE type) const {
    const DataRef<ActorAnimSync> sync = GetAnimSync(state, syncID);
    if (!sync) return 0;
    const auto events = sync->_eventInfoDic.find(type);
    return events == sync->_eventInfoDic.end() ? 0 : static_cast<int32_t>(events->second.size());
}

DataRows<AnimEvent> ActorAnimSyncData::GetAllAnimEvents(const std::vector<int32_t>* skillSyncs) const {
    DataRows<AnimEvent> all;
    for (const auto& [state, ofState] : _syncs)
        for (const ActorAnimSync& sync : ofState) {
            const bool isWanted =
                skillSyncs == nullptr || !AnimState::IsSkillState(state) ||
                std::find(skillSyncs->begin(), skillSyncs->end(), sync._syncID) != skillSyncs->end();
            if (!isWanted) continue;
            const DataRows<AnimEvent> events = sync.GetAllAnimEvents();
            all.insert(all.end(), events.begin(), events.end());
        }
    return all;
}
