#pragma once

#include "core/Game.h"
#include "data/tables/DataRef.h"

struct GDS_Actor;

// A unit's row and level: with its abilities, all that the stat formulas need.
struct ActorBasicStat {
    void Init(const DataRef<GDS_Actor>& script, int32_t level) {
        _script = script;
        _level = level;
    }
    void CaptureTo(ActorBasicStat& basicStat) const { basicStat = *this; }

    DataRef<GDS_Actor> _script;
    int32_t _level = 0;
};
