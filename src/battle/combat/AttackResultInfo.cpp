#include "battle/combat/AttackResultInfo.h"

#include "battle/combat/AttackInfoBase.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/affects/ActorAffect.h"
#include "roster/heroes/ActorSkillData.h"

void AttackResultInfo::Init(const Shared<AttackInfoBase>& attackInfo, const Ref<Actor>& hitUnit,
                            bool counterCasting, const Shared<ActorSkillData>& skilldata) {
    const AttackInfoBase& attack = *attackInfo;
    curAttackInfo = attackInfo;
    victim = hitUnit;
    isCounterCasting = counterCasting;
    _skilldata = skilldata;
    _validTargetCount = attack._validTargetCount;
    _prevDmg = attack._prevDmg;
    isIgnoreDefense = GetIgnoreDefense();
    isIgnoreElement = GetIgnoreElement();
    isSkipElementPenalty = attack.isSkipElementPenalty;
    isFirstHit = attack.isFirstHit;
    _isLastHit = attack._isLastHit;
    isSingleTargetDamage = attack.isSingleTargetDamage;
    isFromPassiveProc = attack.isFromPassiveProc;
    hitType = HitType::Miss;
    finalDamage = _finalAddDmg = stoleLife = 0;
    isChangedShieldEnergy = false;
    victim_finalAbsorb = hitUnit->actorAffect().ShieldEnergy();
    elementBonusDamage = elementBonusReduction = positionBonusDamage = positionBonusReduction = 0;
    attakerMaxHP = attack.attackerMaxHP;
    attackerSerial = attack.attackerSerialID;
    attackerInName = attack.attackerInName;
}

void AttackResultInfo::Clear() {
    curAttackInfo = nullptr;
    victim = nullptr;
    _skilldata = nullptr;
    hitType = HitType::Miss;
}

void AttackResultInfo::ReflectionReset(int32_t damage) {
    victim = curAttackInfo ? curAttackInfo->attacker() : nullptr;
    hitType = HitType::Reflection;
    finalDamage = damage;
    _finalAddDmg = stoleLife = 0;
    isChangedShieldEnergy = false;
}

const ActorLastStat* AttackResultInfo::attackerInfo() const {
    return curAttackInfo ? &curAttackInfo->attackerInfo : nullptr;
}

bool AttackResultInfo::IsValidAttacker() const {
    const ActorLastStat* snapshot = attackerInfo();
    return snapshot != nullptr && snapshot->IsStanding();
}

bool AttackResultInfo::IsValidVictim() const { return Stands(victim); }

ResistType AttackResultInfo::ResistType() const {
    return curAttackInfo ? curAttackInfo->ResistType : ::ResistType::None;
}

bool AttackResultInfo::GetIgnoreDefense() const {
    return _skilldata && _skilldata->GetSkillHitType() == GDE_SkillHitType::IgnoreDefense;
}

bool AttackResultInfo::GetIgnoreElement() const {
    return _skilldata && _skilldata->GetSkillHitType() == GDE_SkillHitType::IgnoreElement && curAttackInfo &&
           (curAttackInfo->attackInfoType == AttackInfoType::Skill ||
            curAttackInfo->attackInfoType == AttackInfoType::Projectile);
}

bool AttackResultInfo::IsValidSkillAttackType() const {
    return curAttackInfo && curAttackInfo->actorAttackType != AttackType::Normal;
}

VictimInfo::VictimInfo(const Ref<Actor>& unit) : owner(Stands(unit) ? unit : nullptr) {}

bool VictimInfo::IsValidActor() const { return Stands(owner); }
