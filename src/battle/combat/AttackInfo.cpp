/*
 * Fills and clears the three kinds of attack descriptor. Each Init passes the shared part to
 * CommonInit and adds its own targets, skill and power only after that has succeeded. Clear undoes
 * both parts, so that a descriptor can be used again. The kinds differ in what keeps them valid: a
 * normal attack needs its attacker, and a skill attack also needs its skill and a target.
 */
#include "battle/combat/AttackInfo.h"

#include "battle/combat/Helper_Combat.h"
#include "battle/states/skills/ActorSkill.h"
#include "engine/platform/Log.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

// Skill types without a case, such as passive procs, count as AutoSkill.
AttackType AttackTypeOf(GDE_SkillType type) {
    switch (type) {
        case GDE_SkillType::Active:
        case GDE_SkillType::Auto:
        case GDE_SkillType::Ultimate: return AttackType::ActiveSkill;
        case GDE_SkillType::Attack: return AttackType::Normal;
        default: return AttackType::AutoSkill;
    }
}

}  // namespace

bool AttackInfoNormal::Init(const AttackSource& source) {
    Log::Error("--tavi : check remove code : called AttackInfoNormal Init");
    return CommonInit(AttackInfoType::Normal, AttackType::Normal, source, source.totalHitCount == 1, false);
}

bool AttackInfoNormal::IsValidInfo(bool bCheckHP, bool bCheckDie) const {
    return attackerInfo.IsValidActor(bCheckHP, bCheckDie);
}

bool AttackInfoSkill::Init(const AttackSource& source, const std::vector<Ref<Actor>>& targets,
                           const Shared<ActorSkillData>& skillData, bool fromPassiveProc) {
    // Checked before CommonInit, so a refused call leaves the descriptor untouched; the skill is
    // also read in the lines that follow.
    if (targets.empty() || !skillData) return false;
    const GDE_SkillType type = skillData->GetSkillType();
    if (!CommonInit(AttackInfoType::Skill, AttackTypeOf(type), source, skillData->GetMultiFireCount() == 1,
                    fromPassiveProc))
        return false;
    SetTargetList(targets);
    _skillData = skillData;
    skillPower = skillData->GetSkillPower();
    // Written on every successful Init, which is why Clear can leave it alone. Only an Active
    // skill can be a counter.
    isCounterSkill = type == GDE_SkillType::Active && source.attacker->actorSkill().CounterSkill();
    return true;
}

void AttackInfoSkill::Clear() {
    CommonClear();
    victimList.clear();
    _skillData = nullptr;
    // Back to the field's initial value of 1, not 0.
    skillPower = 1;
}

bool AttackInfoSkill::IsValidInfo(bool bCheckHP, bool bCheckDie) const {
    return attackerInfo.IsValidActor(bCheckHP, bCheckDie) && _skillData && !victimList.empty();
}

bool AttackInfoProjectile::Init(const AttackSource& source, const Ref<Actor>& mainVictim,
                                const std::vector<Ref<Actor>>& victims, AttackType eAttackType,
                                bool isSingleTarget, bool fromPassiveProc,
                                const Shared<ActorSkillData>& skilldata, float power) {
    // The attacker is checked here as well as in CommonInit, which knows nothing of the victim.
    if (!Stands(source.attacker) || !Helper_Combat::IsOnField(mainVictim)) return false;
    if (!CommonInit(AttackInfoType::Projectile, eAttackType, source, isSingleTarget, fromPassiveProc))
        return false;
    victim = mainVictim;
    SetTargetList(victims);
    // May be null for a projectile without a skill; isProjectileOfSkill tells the two apart, and
    // the power therefore comes as a separate argument.
    _skilldata = skilldata;
    skillPower = power;
    return true;
}

void AttackInfoProjectile::Clear() {
    CommonClear();
    victim = nullptr;
    victimList.clear();
    _skilldata = nullptr;
    skillPower = 1;
}
