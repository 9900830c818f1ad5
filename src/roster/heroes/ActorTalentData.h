#pragma once

#include "core/Game.h"
#include "data/tables/ActorTables.h"
#include "data/tables/DataRef.h"

// A talent that a hero has learned.
struct ActorTalentData {
    ActorTalentData(const DataRef<GDS_Actor_Talent>& script, int32_t level)
        : _script(script), _level(level) {}

    // It raises an ability instead of teaching a skill.
    bool isBonusType() const { return _script->BonusAbilityType != GDE_AbilityType::None; }

    DataRef<GDS_Actor_Talent> _script;
    int32_t _level;
};
