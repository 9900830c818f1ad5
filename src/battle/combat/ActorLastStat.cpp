/*
 * Takes a snapshot of a unit for use after its attack has fired. Init records who the unit is and
 * then calls CaptureNumbers for its stats, abilities, extra damage and enemy count. ReCapture
 * repeats just that second part, and the copy function hands the numbers to another snapshot.
 */
#include "battle/combat/ActorLastStat.h"

#include "battle/actor/Actor.h"
#include "battle/actor/ActorAbility.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"

bool ActorLastStat::Init(const Ref<Actor>& _attacker) {
    // Reset ahead of the checks, so a failed Init leaves a count of 0 while the other fields keep
    // their earlier values.
    enemyCount = 0;
    if (!_attacker || !_attacker->IsValidActor(false, false) || !_attacker->IsPlaying()) return false;
    owner = _attacker;
    actorID = owner->actorID();
    actorUniqueID = owner->battleActorUniqueID();
    actorType = owner->actorType();
    actorFlag = owner->GetActorFlag();
    CaptureNumbers();
    return true;
}

void ActorLastStat::CaptureNumbers() {
    owner->actorStatus().basicStat.CaptureTo(basicStat);
    owner->actorAbility().CaptureTo(ability);
    InitAddDmg(owner);
    enemyCount = owner->GetEnemyCount();
}

void ActorLastStat::InitAddDmg(const Ref<Actor>& unit) {
    // Cleared first, so a unit without such an affect does not keep the extra damage of an earlier
    // capture.
    _addDmgType = GDE_DamageType::None;
    _addDmgSkillPower = 0;
    _addDmgWorkProb = 0;
    if (!Stands(unit)) return;
    const auto affect = unit->actorAffect().FindAffect_ByConditionType(GDE_ConditionType::Proc_Attack_Dmg);
    if (!affect) return;
    const AttackInfoAffect& info = *affect->attackInfo;
    _addDmgType = info.GetDamageType();
    _addDmgSkillPower = info.GetSkillPower();
    _addDmgWorkProb = info.GetAffectConditionParam();
}

void ActorLastStat::ReCapture() {
    // Once the owner no longer stands or plays, the last numbers are kept.
    if (IsStanding() && owner->IsPlaying()) CaptureNumbers();
}

void ActorLastStat::Clear() {
    owner = nullptr;
    actorID = 0;
    actorType = ActorType::Unknown;
    actorFlag = ActorFlag::None;
    enemyCount = 0;
    InitAddDmg(nullptr);
    ability = {};
}

void ActorLastStat::ActorLastStatCopyTo(ActorLastStat& dst) const {
    // The owner is not copied, so validity checks on the target still ask the target's own owner.
    dst.actorType = actorType;
    dst.actorID = actorID;
    dst.basicStat = basicStat;
    dst.ability = ability;
    dst._addDmgType = _addDmgType;
    dst._addDmgSkillPower = _addDmgSkillPower;
    dst._addDmgWorkProb = _addDmgWorkProb;
}

bool ActorLastStat::IsValidActor(bool bCheckHP, bool bCheckDie) const {
    return owner && owner->IsValidActor(bCheckHP, bCheckDie);
}
