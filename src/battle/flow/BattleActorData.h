#pragma once

#include <limits>
#include <vector>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/world/Shared.h"

class ActorData;
class LobbyActor_Status;
struct GDS_Spawner;

// One unit of a line-up: all that a stage needs to put it into the field. Copied whole.
struct BattleActorData {
    static constexpr int32_t fullHealth = std::numeric_limits<int32_t>::max();

    // One of the player's heroes, standing in that slot of the team.
    static BattleActorData OfHero(const ActorData& hero, int32_t slot);
    static BattleActorData OfSpawner(const GDS_Spawner& row);  // without a place
    // An enemy as the screens before a battle show it, with its stats.
    void InitData(int32_t actor_id, int32_t level, bool boss, bool mapBoss, int32_t aiLevel,
                  int32_t hpGaugeCount);

    bool IsValidActor() const { return actorID > 0; }
    int32_t GetAIGroupID() const;              // 0 without a row
    GDE_ActorGradeType GetActorGrade() const;  // None without a row

    uint64_t actorSerial = 0;  // of an owned hero
    int32_t actorID = 0;
    int32_t actorLevel = 0;
    int32_t leaderSkill = 0;
    int32_t startSlotIndex = 0;
    int32_t slotIndex = 0;
    int32_t fixedFieldPosIndex = -1;
    float inFieldRatioAttackPower = 0;
    float inFieldRatioMagicPower = 0;
    float inFieldRatioMaxHP = 0;
    float inFieldRatioEnergyRegen = 0;
    float inFieldRatioDefense = 0;
    float inFieldRatioResist = 0;
    int32_t defaultHealth = fullHealth;  // 0: it does not enter the field
    int32_t defaultActiveSkillCooltime = 0;
    int32_t presetIndex = 0;
    Vector3 spawnPos;
    Quaternion spawnRot;
    bool _useIdleReady = false;  // sleeps until an opponent comes within the radius
    float _WakeReadyRadius = 0;
    bool _playWakeupCine = false;
    bool isBoss = false;
    bool isMapBoss = false;
    Shared<LobbyActor_Status> _status;
    int32_t _aiLevel = 1;
    int32_t _hpGaugeCount = 0;
    bool _bPlayDeathAni = true;  // false: the body stays
    GDE_DieAniType _dieAniType = GDE_DieAniType::None;
};

// The line-up of one side by slot; an empty slot holds an entry that is not valid.
struct BattleActorDataGroup {
    int32_t slotCount() const { return static_cast<int32_t>(actorList.size()); }
    BattleActorData GetActor(int32_t index) const;  // not valid out of range

    std::vector<BattleActorData> actorList;
};
