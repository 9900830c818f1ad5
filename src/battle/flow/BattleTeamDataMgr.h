#pragma once

#include "core/managers/SingletonComponent.h"

// The teams of a battle between players. Nothing asks it for anything yet; it stands in line with the others,
// to be initialised and released with them.
class BattleTeamDataMgr : public SingletonComponent<BattleTeamDataMgr> {
    DESCRIBED_COMPONENT
};
