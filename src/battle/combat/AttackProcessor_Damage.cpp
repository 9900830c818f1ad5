/*
 * Applies damage or healing that has already been worked out, and sets off what follows from it.
 * Execute_Damage is the way in: it turns away hits that no longer count, lets the victim's procs
 * block, books the score, and then changes health through a Blow, which bundles the data of one
 * hit. A heal ends there, while damage goes on to shield, break gauge, procs, and either the fall
 * or the reaction of the victim. Reflected damage comes last and takes a direct path to the
 * attacker's health. The order matters, because procs fired in between can change both units.
 */
#include <algorithm>

#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorStatus.h"
#include "battle/actor/Helper_Actor.h"
#include "battle/combat/ActorLastStat.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/flow/BattleDataMgr.h"
#include "battle/flow/BattleData_Score.h"
#include "battle/flow/stages/BattleStage.h"
#include "battle/states/ActorFSM_Struck.h"
#include "battle/states/skills/ActorSkill.h"
#include "core/ExceptionHandler.h"
#include "data/GameConst.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

using Proc = GDE_PassiveProcType;

constexpr float struckFlashTime = 0.3f;
constexpr float pushTime = 0.5f;

// KnockBack takes the attacker's position to find the direction. `move` is there because this
// overload asks for it; its value is not used afterwards.
void PushAway(Actor& victim, const Actor& attacker, float distance) {
    Vector3 move;
    victim.actorMove().KnockBack(attacker.position(), distance, move, false, pushTime);
}

// One hit while it is being applied.
struct Blow {
    // These are references to what the caller holds, so a Blow must not outlive the Execute_Damage
    // call that made it.
    Actor& victim;
    AttackType attackType;
    const AttackResultInfo& result;
    const ActorLastStat& snapshot;
    bool isFromDot;

    // The owner can be missing, so test it before use. The snapshot itself stays readable without
    // him.
    const Ref<Actor>& attacker() const { return snapshot.owner; }
    int32_t skillID() const { return result._skilldata ? result._skilldata->GetSkillID() : 0; }
    bool isFullHit() const { return Helper_Skill::IsValidHit(result.hitType, false); }
    bool isCritical() const { return result.hitType == HitType::Critical; }
    // Health below 1 counts as well, so a victim is already down before his state says that he is
    // dead.
    bool isVictimDown() const { return victim.isDie() || victim.actorStatus().GetCurHP() < 1; }

    // Returns whether the proc took effect, which IsBlocked relies on. The skill ID is left at 0
    // for procs on the victim's side.
    bool VictimFires(Proc type, const Ref<Actor>& cause = nullptr, int32_t dmg = 0) const {
        return victim.actorSkill().FirePassiveProcSkill(type, cause, result.isFromPassiveProc, isFromDot, 0,
                                                        dmg);
    }

    void AttackerFires(Proc type, const Ref<Actor>& target, int32_t specificSkill = 0) const {
        if (attacker())
            attacker()->actorSkill().FirePassiveProcSkill(type, target, result.isFromPassiveProc, isFromDot,
                                                          specificSkill);
    }

    // Runs before anything is changed, so a blocked hit costs no health and earns no score. The
    // second proc is asked only if the first did not block, and only for projectiles and instant
    // ranged skills. Both are given finalDamage, without the extra damage.
    bool IsBlocked() const {
        if (VictimFires(Proc::DmgBlockAbove, attacker(), result.finalDamage)) return true;
        if (!result._skilldata) return false;
        const GDE_SkillFireType fireType = result._skilldata->GetSkillFireType();
        return (fireType == GDE_SkillFireType::Projectile || fireType == GDE_SkillFireType::InstantRange) &&
               VictimFires(Proc::StruckRangedBlock, attacker(), result.finalDamage);
    }

    // Order is the point here: what the victim was like is noted first, then health changes, and
    // only then come the procs, which may alter shield, health or state again.
    void Apply() {
        ActorAffect& affects = victim.actorAffect();
        const Shared<Affect> struckShield = affects.shieldAffect();
        // Noted before the damage so that a further hit on someone already falling does not push
        // him or count as a kill a second time.
        const bool wasAlive = victim.IsValidActor(true, true);
        // Set before the health changes, so that whatever AddDamage sets off already finds this
        // hit recorded.
        victim.actorStatus().lastBlow = {snapshot.actorID, skillID()};
        ChangeHealth();
        victim.actorModel().ApplyMaterial_Struck(struckFlashTime);
        affects.ConsumeCount(GDE_AffectCountType::Struck);
        WearBreakGauge();
        // The damage may have ended the stage; from then on no procs, pushes or reactions follow.
        if (!BattleDataMgr::Instance()->IsBattleStagePlaying()) return;

        // A shield that the victim has only just got, from a passive skill, owes this hit nothing.
        if (result.isChangedShieldEnergy && affects.shieldAffect() == struckShield)
            affects.SetShieldEnergy(result.victim_finalAbsorb);
        // An absorbed hit still counts as being struck for the victim's proc. Apart from that,
        // anything short of a full hit ends here and neither wakes a sleeper nor fires the
        // attacker's procs.
        if (!isFullHit()) {
            if (result.hitType == HitType::Absorb) VictimFires(Proc::Struck, attacker());
            return;
        }
        affects.EraseSleep();
        // Comes before the test for a fall, so harm or help that these procs bring to the victim
        // is already counted there.
        if (snapshot.IsStanding()) FireAttackerProcs();
        // A victim with Buff_Immortal reacts like a survivor even at no health.
        if (isVictimDown() && !affects.HasConditionByConditionType(GDE_ConditionType::Buff_Immortal)) {
            if (wasAlive) Fall();
        } else if (victim.curState != ActorStateType::Revive) {
            React();
        }
    }

    // Also serves as the whole treatment of a heal. Extra damage is booked as a separate normal
    // hit, so it is not marked critical when the main hit is. Stolen life goes only to an attacker
    // who still stands.
    void ChangeHealth() const {
        const InfluenceType influence = Helper_Actor::GetInfluenceType();
        victim.actorStatus().AddDamage(result.hitType, result.finalDamage, influence, attacker());
        if (result._finalAddDmg > 0)
            victim.actorStatus().AddDamage(HitType::Normal, result._finalAddDmg, influence, attacker());
        if (result.stoleLife > 0 && snapshot.IsStanding())
            attacker()->actorStatus().AddDamage(HitType::Heal, result.stoleLife, influence, nullptr);
    }

    void WearBreakGauge() const {
        // A victim who is already broken loses nothing more from the gauge.
        if (!result._skilldata || !victim.actorStatus().IsHasBreakGauge() ||
            victim.actorAffect().HasConditionByConditionType(GDE_ConditionType::CC_Break))
            return;
        const float shots = static_cast<float>(std::max(1, result._skilldata->GetMultiFireCount()));
        // The skill's break power is spread over its shots. A power of 30 with a bonus of 50 and 3
        // shots gives 30 * (1.5 / 3) = 15 for each shot, or 45 for all of them.
        victim.actorStatus().DecBreakTrigger(
            result._skilldata->GetBreakPower() *
            ((snapshot.GetAbil(GDE_AbilityType::RatioBreakPower) * 0.01f + 1) / shots));
    }

    // The general proc fires first, then the one for the kind of attack, then the critical ones.
    // SkillHit for damage skills comes from here; ResolveHit fires it for skills without damage.
    void FireAttackerProcs() const {
        const bool isNormal = attackType == AttackType::Normal;
        AttackerFires(Proc::Attack, &victim);
        if (isNormal) AttackerFires(Proc::NormalHit, &victim);
        if (attackType == AttackType::AutoSkill || attackType == AttackType::ActiveSkill)
            AttackerFires(Proc::SkillHit, &victim, skillID());
        if (!isCritical()) return;
        AttackerFires(Proc::HitCritical, &victim);
        if (isNormal) AttackerFires(Proc::NormalHitCritical, &victim);
        AttackerFires(Proc::SpecificSkillCritical, &victim, skillID());
    }

    void React() const {
        // Special skills are not interrupted, and neither ticks nor hits on bosses cause a motion
        // or a push. The energy and procs below follow regardless.
        if (victim.curState != ActorStateType::SpecialSkill && !isFromDot &&
            victim.actorScript()->ActorGradeType != GDE_ActorGradeType::Boss) {
            AttackProcessor::ProcessStruckMotion(attacker(), &victim, attackType, false,
                                                 result.isFromPassiveProc);
            // With 1, each hit that gets this far may push. With 2, the push is left to
            // ProcessStruckMotion, which does it only for an idle victim.
            if (GameConst::NORMAL_ATTACK_KNOCKBACK == 1)
                AttackProcessor::NormalAttackKnockBack(attacker(), &victim, attackType,
                                                       result.isFromPassiveProc);
        }

        const float total = static_cast<float>(result.finalDamage + result._finalAddDmg);
        // Energy is reckoned from main and extra damage together, so both parts of a hit count.
        const float energy = GameCalculation::GetEnergyRegen_Struck(&victim, total);
        if (energy > 0) victim.actorStatus().IncreaseEnergy(energy);

        VictimFires(Proc::UnderHP);
        VictimFires(Proc::Struck, attacker());
        const GDE_DamageType type =
            result._skilldata ? result._skilldata->GetDamageType() : GDE_DamageType::None;
        if (type == GDE_DamageType::Physic) VictimFires(Proc::StruckPhysic, attacker());
        if (type == GDE_DamageType::Magic) VictimFires(Proc::StrucKMagic, attacker());
        if (isCritical()) VictimFires(Proc::StruckCritical, attacker());
    }

    // An active skill or a critical hit pushes by 2, anything else by 1. The push needs just the
    // attacker's position, while the kill proc needs him standing.
    void Fall() const {
        if (attacker())
            PushAway(victim, *attacker(), attackType == AttackType::ActiveSkill || isCritical() ? 2 : 1);
        if (snapshot.IsStanding()) AttackerFires(Proc::Kill, nullptr, skillID());
    }
};

// The side whose last boss or hero falls first has lost, though he takes a while to fall: no poison, no shot in
// flight and no helper may take the victory back.
bool IsSafeByVictory(const Actor& victim) {
    // A player's unit is spared while the boss is dying, any other unit once the team is beaten.
    const Ref<BattleStage>& stage = victim.battleStage();
    return stage && (victim.isPlayerType() ? stage->IsWaitBossDie() : stage->IsTeamBeaten());
}

}  // namespace

// Returns true once the hit has been let through, even if an error cut it short. DealDamage uses
// the answer to decide how much damage its proc is told of.
bool AttackProcessor::Execute_Damage(const Ref<Actor>& victim, AttackType attackType,
                                     const Shared<AttackResultInfo>& attackResult,
                                     const ActorLastStat& attacker_info, bool ifFromDot, bool) {
    const Shared<BattleDataMgr> battle = BattleDataMgr::Instance();
    if (!attackResult || !battle->IsBattleStagePlaying() || !Helper_Combat::IsHittable(victim)) return false;
    const bool isHeal = attackResult->hitType == HitType::Heal;  // which is no blow
    if (!isHeal && IsSafeByVictory(*victim)) return false;
    // An error is logged and goes no further, so the caller can go on with the other victims and
    // return its pooled objects. Steps done before the error stay done.
    try {
        Blow blow{*victim, attackType, *attackResult, attacker_info, ifFromDot};
        if (!isHeal && blow.IsBlocked()) return false;
        battle->score->IncreaseScore(attackResult, victim);
        // A heal skips the shield, procs and struck effects that Apply would bring.
        isHeal ? blow.ChangeHealth() : blow.Apply();
        const int32_t reflected = GameCalculation::GetReflectionDamage(attackResult->finalDamage, victim);
        if (reflected > 0) Execute_ReflectionDamage(*attackResult, reflected);
    } catch (const std::exception& error) {
        const std::string text = FormatText("[Execute_Damage] {0}", error.what());
        ExceptionHandler::Instance()->SendLog(text);
        Log::Error(text);
    }
    return true;
}

// The result is taken by value on purpose: ReflectionReset rewrites it, while the caller still
// reads the damage of the original hit afterwards.
void AttackProcessor::Execute_ReflectionDamage(AttackResultInfo result, int32_t damage) {
    // Has to be kept before the reset, after which result.victim is the one who receives the
    // damage.
    const Ref<Actor> reflector = result.victim;
    result.ReflectionReset(damage);
    if (!Helper_Combat::IsHittable(result.victim)) return;
    ActorAffect& affects = result.victim->actorAffect();
    if (affects.HasAbsoluteAllShield()) return;
    // Whatever the shield does not absorb goes through. The energy it has left is written back
    // even if nothing gets past it.
    const int32_t through = GameCalculation::GetAbsorbDamage(
        damage, GDE_DamageType::None, affects, result.isChangedShieldEnergy, result.victim_finalAbsorb);
    if (result.isChangedShieldEnergy) affects.SetShieldEnergy(result.victim_finalAbsorb);
    // Goes straight to AddDamage and not through Execute_Damage, so the reflection does not start
    // a second one from here.
    if (through > 0)
        result.victim->actorStatus().AddDamage(result.hitType, through, InfluenceType::None, reflector);
}

// Which units flinch depends on their state. An idle one does, and a paused one enters its own
// paused variant. One using a skill is interrupted only if it is of normal grade and neither a
// player's unit nor a boss. In other states the motion is left out.
void AttackProcessor::ProcessStruckMotion(const Ref<Actor>& attacker, const Ref<Actor>& victim,
                                          AttackType attackType, bool, bool isFromPassiveProc) {
    if (Helper_Actor::IsNoStruck(victim->actorScript())) return;
    if (victim->isPause()) {
        victim->ChangeState(ActorFSM_PauseStruck::Instance());
    } else if (victim->curState == ActorStateType::Idle) {
        victim->ChangeState(ActorFSM_Struck::Instance());
        if (GameConst::NORMAL_ATTACK_KNOCKBACK == 2)
            NormalAttackKnockBack(attacker, victim, attackType, isFromPassiveProc);
    } else if (victim->curState == ActorStateType::Skill && !victim->isPlayerType() &&
               !victim->isBossActor() &&
               victim->actorScript()->ActorGradeType == GDE_ActorGradeType::Normal) {
        victim->ChangeState(ActorFSM_Struck::Instance());
    }
}

void AttackProcessor::NormalAttackKnockBack(const Ref<Actor>& attacker, const Ref<Actor>& victim,
                                            AttackType eAttackType, bool isFromPassiveProc) {
    if (eAttackType != AttackType::Normal || !Stands(attacker) || victim->IsDontMoveState()) return;
    // Asked last, so the proc is not spent on a hit that would not have pushed anyway.
    if (victim->actorSkill().FirePassiveProcSkill(Proc::StruckMovementBlock, nullptr, isFromPassiveProc))
        return;
    PushAway(*victim, *attacker, GameConst::NORMAL_ATTACK_KNOCKBACK_DISTANCE);
}
