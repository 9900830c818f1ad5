#pragma once

#include "core/Game.h"
#include "data/DataRef.h"
#include "engine/Shared.h"

class ActorSkillData;
struct GDS_Actor;

// A hero's stats outside battle.
class LobbyActor_Status {
public:
    void Init(const DataRef<GDS_Actor>& actorscript, uint64_t actorSerial);
    void ApplyLeaderSkill(const Shared<ActorSkillData>& skilldata);  // replaces the one before; may be empty
    float GetMaxHP() const { return static_cast<float>(_maxHP); }
    float GetMaxResource();

private:
    int32_t _maxHP = 1;
};
