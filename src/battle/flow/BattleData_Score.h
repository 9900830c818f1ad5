#pragma once

#include <map>
#include <string>
#include <vector>

#include "battle/actor/ActorTypes.h"
#include "data/tables/DataRef.h"
#include "engine/world/Object.h"

class Actor;
class AttackResultInfo;
struct GDS_Actor;

// What one unit did and suffered in a battle.
struct BattleActorScore {
    int32_t contribution() const { return totalAttackDamage + totalHealAttack; }
    int32_t totalContribution() const { return contribution() + totalStruckDamage; }

    uint64_t actorServerSerial = 0;
    std::string name;
    int32_t level = 0;
    DataRef<GDS_Actor> actorScript;
    int32_t totalAttackDamage = 0;
    int32_t totalStruckDamage = 0;
    int32_t totalHealAttack = 0;  // stolen life included
    float totalPositionBonus = 0;
    float totalElementBouns = 0;
};

// The statistics and the clear grade of the running or last battle. Allies that are no heroes keep no score.
class BattleData_Score {
public:
    using Scores = std::vector<Shared<BattleActorScore>>;

    void Clear();
    // Opens the unit's record. A hero who comes back after a continue goes on with his old one.
    void AddActor(Actor& actor);

    void IncreaseScore(const Shared<AttackResultInfo>& attackResult, const Ref<Actor>& victim);
    void IncreaseHealScore(int32_t attackerUniqueID, ActorType attackerActorType, ActorFlag attackerActorFlag,
                           int32_t victimUniqueID, ActorType victimActorType, ActorFlag victimActorFlag,
                           int32_t damage);
    void IncreaseStoleScore(int32_t attackerUniqueID, ActorType attackerActorType,
                            ActorFlag attackerActorFlag, int32_t victimUniqueID, ActorType victimActorType,
                            ActorFlag victimActorFlag, int32_t stoleLife);

    // The damage that a side dealt, and its records in the order in which the units came.
    void FindPlayerTotalScore(int32_t& total, Scores& list) const;
    void FindEnemyTotalScore(int32_t& total, Scores& list) const;
    void FindPlayerMaxScore(int32_t& maxAttack, int32_t& maxStruck, Scores& list) const;

    void SetClearGrade(int32_t grade) { _clearGrade = grade; }
    int32_t GetClearGrade() const { return _clearGrade; }  // 0 to 3 stars

private:
    BattleActorScore* Find(int32_t uniqueID) const;

    std::map<int32_t, Shared<BattleActorScore>> _byUniqueID;
    Scores _players;
    Scores _enemies;
    int32_t _clearGrade = 0;
};
