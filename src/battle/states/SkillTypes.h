#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

class Actor;
class ActorSkillData;
class SkillInfo;
struct ProgramSkillScript;

using ActorRefs = std::vector<Ref<Actor>>;
using SkillList = std::vector<Shared<SkillInfo>>;

// Where a unit's skill comes from, and how its targets are put in order.
DESCRIBED_ENUM(SkillFrom, int32_t, Actor = 0, ActorMajor, Rune, Awake, Leader)

DESCRIBED_ENUM(SkillTargetAlignType, int32_t, Distance = 0, Defense, RatioHP, RatioHaste_Desc, AttackPower,
               MagicPower, MoveSpeed, End)
