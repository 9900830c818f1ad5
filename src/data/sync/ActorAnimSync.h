#pragma once

#include "core/Game.h"

#include <string>
#include <string_view>
#include <vector>

#include "core/util/OrderedMap.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"

// One animation of a model: its clip and the events along it.
class ActorAnimSync {
public:
    static constexpr int32_t SYNC_RUNESKILL_BASE_ID = 100;

    // By kind, in the order of the file within each.
    DataRows<AnimEvent> GetAllAnimEvents() const;

    // The state whose name has this hash; IDLE when there is none. Files name states by their hashes.
    static ANIM_STATE GetAnimState(int32_t hashcode);
    static int32_t HashOf(std::string_view name);
    // A skill's animation has variants, one for each rune that changes it; 0 is the plain one.
    static int32_t GetAnimSyncID(ANIM_STATE state, int32_t runeSkillID);
    // END for a skill without an animation.
    static ANIM_STATE GetSkillAnimState(GDE_SkillType skillType, int32_t skillAniID);

    int32_t _syncID = 0;
    std::string _aniFile;  // the clip; the state's own name when empty
    ANIM_STATE _animState = ANIM_STATE::IDLE;
    OrderedMap<ANIMEVENT_TYPE, std::vector<AnimEvent>> _eventInfoDic;
};
