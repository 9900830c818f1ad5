#pragma once

#include "core/Game.h"
#include "core/util/Flags.h"
#include "engine/world/Type.h"

// How lists of owned heroes are sorted and what they leave out.
DESCRIBED_ENUM(ActorDataAlignType, int32_t, Normal = 0, Level, Grade, Time, Class, Combat, Attack, Attribute,
               Exp, ExploreLevel, ExploreCombat, ExploreGrade, End)

DESCRIBED_ENUM(ActorIgnoreFilter, int32_t, None = 0, ProfileActor = 1, ExistsTeam = 2, CurrentTeam = 4)
FLAGS(ActorIgnoreFilter)

DESCRIBED_ENUM(ActorIgnoreClassFilter, int32_t, None = 0, Defense = 1, Melee = 2, Range = 4, Magic = 8,
               Support = 16, Material = 32)
FLAGS(ActorIgnoreClassFilter)

DESCRIBED_ENUM(ActorIgnoreElementFilter, int32_t, None = 0, Fire = 1, Water = 2, Earth = 4, Light = 8,
               Dark = 16)
FLAGS(ActorIgnoreElementFilter)
