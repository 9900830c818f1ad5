#pragma once

#include <string>

#include "battle/combat/ActorLastStat.h"
#include "battle/combat/AttackTypes.h"
#include "data/tables/DataRef.h"

struct AnimEvent;

// What every kind of attack is told about the hit that fires it.
struct AttackSource {
    // A single hit without an animation.
    static AttackSource Once(const Ref<Actor>& unit) { return {unit, 1, true, true, nullptr, 0, 0}; }

    Ref<Actor> attacker;
    int32_t totalHitCount = 1;
    bool isFirstHit = true;
    bool isLastHit = true;
    DataRef<AnimEvent> animEvent;  // none for passive procs
    int32_t usedAffectStack = 0;
    int32_t usedSkillEnergy = 0;
};

// Describes one attack on its way through the combat code. SelfPoolObjectMgr hands descriptors out filled and
// takes them back cleared; whoever loaded one gives it back.
class AttackInfoBase {
public:
    virtual ~AttackInfoBase() = default;

    virtual void Clear() = 0;
    virtual bool IsValidInfo(bool bCheckHP, bool bCheckDie) const = 0;
    // The attack changes hands: it goes on with the numbers of `owner`.
    virtual void StealNReset(const Ref<Actor>& owner);

    const Ref<Actor>& attacker() const { return attackerInfo.owner; }
    AttackSource source() const;  // for an attack that follows from this one

    AttackInfoType attackInfoType = AttackInfoType::None;
    AttackType actorAttackType = AttackType::Normal;
    ActorLastStat attackerInfo;
    int32_t totalHitCount = 0;
    bool isFirstHit = false;
    bool _isLastHit = false;
    bool isSingleTargetDamage = false;
    bool isFromPassiveProc = false;
    bool isSkipElementPenalty = false;
    DataRef<AnimEvent> animEvent;
    std::string attackerIconPath;
    uint64_t attackerSerialID = 0;
    std::string attackerInName;
    int32_t attackerMaxHP = 0;
    ::ResistType ResistType = ::ResistType::None;  // how the last affect fared on the latest victim
    int32_t _usedAffectStack = 0;
    int32_t _usedEnergy = 0;
    int32_t _firedSkillCount = 0;   // which use of a skill this belongs to
    bool _stopSkillResult = false;  // a rush has met somebody who does not give way
    Ref<Actor> _stopSkillResultVictim;
    int32_t _validTargetCount = 0;
    float _prevDmg = 0;                                // that set a passive proc off
    float _basicDmg = 0, _basicADmg = 0, _criDmg = 0;  // of the latest hit, before any reduction

protected:
    // False, and nothing is filled, when the attacker's numbers cannot be taken.
    bool CommonInit(AttackInfoType eAttackInfoType, AttackType attackType, const AttackSource& source,
                    bool isSingleTarget, bool fromPassiveProc, bool skipElementPenalty,
                    const std::string& iconPath);
    // The same, with the icon and the state of the attacker as he is now.
    bool CommonInit(AttackInfoType eAttackInfoType, AttackType attackType, const AttackSource& source,
                    bool isSingleTarget, bool fromPassiveProc);
    void CommonClear();
};
