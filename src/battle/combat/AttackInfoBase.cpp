/*
 * Handles the part that all attack descriptors share. CommonInit takes the attacker's snapshot
 * first and then copies the hit data from the AttackSource; source() packs the same data up again
 * for a follow-up attack. StealNReset swaps the snapshot for that of another unit in the middle of
 * an attack. CommonClear drops the references and the values that belong to one attack.
 */
#include "battle/combat/AttackInfoBase.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorStatus.h"
#include "data/tables/ActorTables.h"

void AttackInfoBase::StealNReset(const Ref<Actor>& owner) {
    // If the new owner cannot be captured, the attack keeps its present attacker, icon and maximum
    // HP.
    if (!attackerInfo.Init(owner)) return;
    attackerIconPath = owner->actorScript()->IconPath;
    attackerMaxHP = owner->actorStatus().GetMaxHP();
}

AttackSource AttackInfoBase::source() const {
    // The values are matched by position, so their order must follow the fields of AttackSource.
    // After StealNReset the attacker is the new owner.
    return {attacker(), totalHitCount, isFirstHit, _isLastHit, animEvent, _usedAffectStack, _usedEnergy};
}

bool AttackInfoBase::CommonInit(AttackInfoType eAttackInfoType, AttackType attackType,
                                const AttackSource& source, bool isSingleTarget, bool fromPassiveProc,
                                bool skipElementPenalty, const std::string& iconPath) {
    // Has to come first: it turns down a null attacker, which the next line dereferences.
    if (!attackerInfo.Init(source.attacker)) return false;
    const Actor& unit = *source.attacker;
    attackInfoType = eAttackInfoType;
    actorAttackType = attackType;
    totalHitCount = source.totalHitCount;
    isFirstHit = source.isFirstHit;
    _isLastHit = source.isLastHit;
    isSingleTargetDamage = isSingleTarget;
    isFromPassiveProc = fromPassiveProc;
    isSkipElementPenalty = skipElementPenalty;
    animEvent = source.animEvent;
    attackerIconPath = iconPath;
    attackerSerialID = unit.actorServerSerial;
    attackerInName = unit.actorScript()->InName;
    attackerMaxHP = unit.actorStatus().GetMaxHP();
    // The leading colons are needed because the field has the same name as its type.
    ResistType = ::ResistType::None;
    _usedAffectStack = source.usedAffectStack;
    _usedEnergy = source.usedSkillEnergy;
    _firedSkillCount = 0;
    _stopSkillResult = false;
    _stopSkillResultVictim = nullptr;
    return true;
}

bool AttackInfoBase::CommonInit(AttackInfoType eAttackInfoType, AttackType attackType,
                                const AttackSource& source, bool isSingleTarget, bool fromPassiveProc) {
    const Ref<Actor>& unit = source.attacker;
    // The checks run from left to right, so the icon path is read only once the unit and its row
    // are known to exist.
    return unit && unit->actorScript() &&
           CommonInit(eAttackInfoType, attackType, source, isSingleTarget, fromPassiveProc,
                      unit->isShowingSpecialBGEffect, unit->actorScript()->IconPath);
}

void AttackInfoBase::CommonClear() {
    attackInfoType = AttackInfoType::None;
    // Lets go of the owner, so an unused descriptor does not refer to a unit.
    attackerInfo.Clear();
    animEvent = nullptr;
    attackerSerialID = 0;
    attackerInName.clear();
    _usedAffectStack = _usedEnergy = _firedSkillCount = 0;
    _stopSkillResult = false;
    _stopSkillResultVictim = nullptr;
    // CommonInit does not set this, so without the reset the next attack to use the descriptor
    // would start with the old damage.
    _prevDmg = 0;
}
