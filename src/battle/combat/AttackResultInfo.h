#pragma once

#include <string>

#include "battle/combat/AttackTypes.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

class Actor;
class ActorLastStat;
class ActorSkillData;
class AttackInfoBase;

// One hit of an attack on one unit: the formulas fill it, AttackProcessor applies it. Pooled; nobody keeps it
// after the hit.
class AttackResultInfo {
public:
    void Init(const Shared<AttackInfoBase>& attackInfo, const Ref<Actor>& hitUnit, bool counterCasting,
              const Shared<ActorSkillData>& skilldata);
    void Clear();
    void ReflectionReset(int32_t damage);  // it becomes a hit on its own attacker

    // As he was when he attacked, also when he has fallen since; nullptr without an attack.
    const ActorLastStat* attackerInfo() const;
    bool IsValidAttacker() const;
    bool IsValidVictim() const;
    ::ResistType ResistType() const;
    bool GetIgnoreDefense() const;
    bool GetIgnoreElement() const;
    bool IsValidSkillAttackType() const;

    Shared<AttackInfoBase> curAttackInfo;
    Ref<Actor> victim;
    bool isCounterCasting = false;  // the unit that was aimed at was casting
    bool isIgnoreDefense = false;
    bool isIgnoreElement = false;
    bool isSkipElementPenalty = false;
    Shared<ActorSkillData> _skilldata;
    int32_t _validTargetCount = 0;  // among how many a skill divides its damage
    float _prevDmg = 0;
    HitType hitType = HitType::Miss;
    bool isFirstHit = false;
    bool _isLastHit = false;
    bool isSingleTargetDamage = false;
    bool isFromPassiveProc = false;
    int32_t finalDamage = 0;  // or healing
    int32_t stoleLife = 0;
    bool isChangedShieldEnergy = false;
    int32_t victim_finalAbsorb = 0;  // what is left of the victim's shield
    int32_t _finalAddDmg = 0;        // of the extra hit
    int32_t elementBonusDamage = 0, elementBonusReduction = 0;
    int32_t positionBonusDamage = 0, positionBonusReduction = 0;
    int32_t attakerMaxHP = 0;
    uint64_t attackerSerial = 0;
    std::string attackerInName;
};

// Keeps a unit only if it lives.
struct VictimInfo {
    explicit VictimInfo(const Ref<Actor>& unit);
    bool IsValidActor() const;

    Ref<Actor> owner;
};
