#pragma once

#include "core/Game.h"

#include <vector>

#include "core/util/OrderedMap.h"
#include "data/sync/ActorAnimSync.h"
#include "data/tables/DataRef.h"

struct GDS_Actor;

// All animations of one model. Every model's file is read once, at the start or when it is first asked for,
// and kept until a patch brings others.
class ActorAnimSyncData {
public:
    using Syncs = OrderedMap<ANIM_STATE, std::vector<ActorAnimSync>>;

    // Reads the files of all actors that are not known yet.
    static void Init();
    static void Clear();  // what has been handed out stays valid
    // The data of the actor's model. A model whose file is missing or damaged has none or less of it. Empty
    // only without an actor.
    static DataRef<ActorAnimSyncData> LoadSyncData(const DataRef<GDS_Actor>& actor);

    DataRef<ActorAnimSync> GetAnimSync(ANIM_STATE state, int32_t syncID) const;
    int32_t GetNumAnimEvent(ANIM_STATE state, int32_t syncID, ANIMEVENT_TYPE type) const;
    // The events of all animations; with a list, of skills only those whose sync id it names.
    DataRows<AnimEvent> GetAllAnimEvents(const std::vector<int32_t>* skillSyncs = nullptr) const;

    Syncs _syncs;
};
