/*
 * Carries the hit events of skills, passive procs and ticks over time to their victims. FireSkill
 * and FireSkill_PassiveProc borrow an attack info from the pool, deliver it at once or by
 * projectile, and then give the caster his own affects. Instant hits and failed launches meet in
 * ExecuteSkillAttack, which spreads one hit over its splash and passes each unit to ResolveHit for
 * hit type, shields, damage, affects and result, in that order. ExecuteDOTAttack takes a shorter
 * path without splash or hit roll. Procs can enter this code again before the outer hit is done,
 * so what a loop walks must survive such a call.
 */
#include "battle/combat/AttackProcessor.h"

#include <algorithm>
#include <array>
#include <memory_resource>

#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorMove.h"
#include "battle/actor/ActorSound.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/affects/ActorAffect.h"
#include "battle/combat/affects/Affect.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/combat/effects/Helper_FSMSkill_Effect.h"
#include "battle/combat/projectiles/FireProjectileInfo.h"
#include "battle/combat/projectiles/Helper_Projectile.h"
#include "battle/combat/projectiles/ProjectileMgr.h"
#include "battle/flow/RandomizerBattle.h"
#include "battle/hud/ActorHPBar.h"
#include "battle/states/skills/ActorAI.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/targeting/SplashTargetFinder.h"
#include "data/sync/AnimEvent.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"
#include "engine/world/Transform.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

using Proc = GDE_PassiveProcType;
using Result = GDE_SkillResultType;

// Two finders, so that a proc set off in the middle of an ordinary hit does not search with the
// finder that hit is using. Procs set off by other procs still share the second one.
Lasting<SplashTargetFinder> _SplashFinder;
Lasting<SplashTargetFinder> _SplashFinder_for_passiveProc;

// Where the victims begin in the list of a skill's targets.
size_t FirstVictim(const AttackInfoSkill& attack) {
    // With ExceptMainEnemy the main target stays in the list at index 0 and is stepped over: of
    // four entries, 1 to 3 are victims. Starting at 1 does no harm with an empty list, because the
    // loops compare the index with the size first.
    return attack._skillData->GetTargetType() == GDE_TargetType::ExceptMainEnemy ? 1 : 0;
}

// The effect of the hit event on the victim; `mayFace`: on the side towards the attacker, if the event asks.
void ShowFireEffect(const AttackInfoSkill& attack, Actor& victim, bool mayFace) {
    if (!attack.animEvent) return;
    const GDS_Actor& row = *victim.actorScript();
    const FireEffectInfo effect = FireEffectInfo::GetInfo(attack.animEvent, row.ActorRadius, row.ModelScale);
    // Without an attacker, or when IsFrontEffect turns down the attach type for this radius, the
    // effect goes through the victim's own ActorEffect instead.
    if (mayFace && attack.attacker() &&
        ActorEffect::IsFrontEffect(attack.animEvent->eEffectAttachType, victim.GetRadius()))
        ActorEffect::CreateFrontEffect(effect, *attack.attacker(), victim);
    else
        victim.actorEffect().OnFireEffect(effect);
}

// The sound is chosen by the attacker's row and skill sound type but played by the victim, so both
// units are needed.
void PlayFireSound(const AttackInfoSkill& attack, Actor& victim) {
    if (!attack.animEvent || !attack.attacker()) return;
    const Actor& attacker = *attack.attacker();
    const GDS_Actor& row = *attacker.actorScript();
    victim.actorSound().OnFireSound(
        FireSoundInfo::GetInfo(*attack.animEvent, row.Bundle, attacker._skillSoundType, row.ActorGradeType));
}

// Lets a skill do its work although its projectile did not launch. The animEvent is used without a
// test, because FireSkill_Projectile has already turned away an attack that has none.
void HitInsteadOfProjectile(const Shared<AttackInfoSkill>& attack, const Ref<Actor>& victim, bool withSound) {
    Helper_Projectile::LogFailedFire(attack->attacker(), attack->animEvent->info.sProjectileName);
    // This must come before the victim is dereferenced: the stepping branch passes the first of
    // the list without having checked it.
    if (!Helper_Combat::IsOnField(victim)) return;
    ShowFireEffect(*attack, *victim, false);
    if (withSound) PlayFireSound(*attack, *victim);
    AttackProcessor::ExecuteSkillAttack(attack, victim, attack->_skillData, false, false);
}

// Redirects a hit to the unit that protects the target. This concerns skills aimed at enemies; a
// heal or a buff stays with the unit it was meant for.
Ref<Actor> WhoTakesTheHit(const Ref<Actor>& target, const ActorSkillData& skill, const Ref<Actor>& attacker) {
    const ActorAffect& affects = target->actorAffect();
    if (!affects.HasConditionByConditionType(GDE_ConditionType::Buff_Protect) ||
        !Helper_Skill::IsEnemyTargetType(skill.GetTargetType()))
        return target;
    const Shared<Affect> protection = affects.FindAffect_ByConditionType(GDE_ConditionType::Buff_Protect);
    const Ref<Actor> protector = protection ? protection->ChangeVictim(target) : nullptr;
    // The protector may be the attacker himself, for instance when he strikes his own side under a
    // charm. Then the target keeps the hit, or the attacker would strike himself.
    return protector && protector != attacker ? protector : target;
}

// Passes on whether the hit itself came from a proc, and marks it as not coming from damage over
// time. A missing unit is simply left out, so callers need not test the attacker first.
void FireProc(const Ref<Actor>& unit, Proc type, const AttackResultInfo& result,
              const Ref<Actor>& target = nullptr, int32_t skillID = 0, int32_t dmg = 0) {
    if (unit)
        unit->actorSkill().FirePassiveProcSkill(type, target, result.isFromPassiveProc, false, skillID, dmg);
}

void ShowFailedHit(Actor& victim, HitType type) {
    if (victim.hpBarUI) victim.hpBarUI->SetVisible(true, false);
    victim.actorStatus().PrintInfluence(type, 0, InfluenceType::None);
}

// The random number is drawn last, and only if the other conditions hold. Moving it forward would
// draw more numbers and shift the later results of the same generator. The limit itself counts as
// a success: with a probability of 30, a roll of 30 adds the extra damage and 31 does not.
bool RollsExtraHit(const ActorLastStat& attacker, const AttackResultInfo& result) {
    return attacker._addDmgType != GDE_DamageType::None && Helper_Skill::IsValidHit(result.hitType, false) &&
           Helper_Skill::IsActiveTypeSkill(result._skilldata->GetSkillType()) &&
           static_cast<float>(RandomizerBattle::Rand_Percentage()) <= attacker._addDmgWorkProb;
}

// Works out the damage and has Execute_Damage apply it. A dodge comes through here as well, since
// IsSkillSuccess lets it pass; that is how both sides get their dodge procs.
void DealDamage(const Shared<AttackResultInfo>& hit) {
    AttackResultInfo& result = *hit;
    const AttackInfoBase& attack = *result.curAttackInfo;
    const ActorLastStat& snapshot = attack.attackerInfo;
    const ActorSkillData& skill = *result._skilldata;
    const Ref<Actor>& victim = result.victim;

    if (result.hitType == HitType::Dodge) {
        FireProc(victim, Proc::StruckDodge, result);
        FireProc(attack.attacker(), Proc::AttackDodge, result);
    }
    const bool extra = RollsExtraHit(snapshot, result);
    GameCalculation::FindSkillAttackDamage(result, victim, skill.GetDamageType(), skill.GetSkillPower(),
                                           extra ? snapshot._addDmgType : GDE_DamageType::None,
                                           extra ? snapshot._addDmgSkillPower : 0);
    // False means the hit was skipped or blocked, and the proc below is then told of 0 damage even
    // though finalDamage has been worked out.
    const bool applied =
        AttackProcessor::Execute_Damage(victim, attack.actorAttackType, hit, snapshot, false);

    // The health is read after the damage, so the limit is held against what the victim has left.
    // With a second parameter of 50, a victim at a ratio of 0.4 gives 50 > 40 and fires the proc;
    // at exactly 0.5 it does not fire.
    if (attack.actorAttackType == AttackType::ActiveSkill && victim &&
        skill.GetSkillParam2() > victim->actorStatus().GetCurHPRatio() * 100)
        FireProc(attack.attacker(), Proc::SkillHitTargetUnderHP, result, victim, skill.GetSkillID(),
                 applied ? result.finalDamage + result._finalAddDmg : 0);
}

// These results still take place when the blow of a damage skill is stopped; see the last branch
// in ResolveHit.
bool IsDispel(Result type) {
    return type == Result::Dispell || type == Result::DispellAll || type == Result::DispellNHeal ||
           type == Result::GoodConditionSteal;
}

// Finds the hit type, and whether the hit gets past shields and blocks. What a unit does for its own side without
// damage is no blow: nobody spends a dodge or a block on it.
bool Lands(AttackResultInfo& result) {
    const AttackInfoBase& attack = *result.curAttackInfo;
    const ActorSkillData& skill = *result._skilldata;
    const Ref<Actor>& victim = result.victim;
    // The side comes from the attacker's snapshot. Returning here skips the hit roll as well as
    // IsSkillSuccess, so friendly support neither wears a shield nor fires a block proc.
    if (!skill.IsDamageSkill() && attack.attackerInfo.actorType == victim->actorType()) {
        result.hitType = HitType::Normal;
        return true;
    }
    const GDE_SkillHitType forced = skill.GetSkillHitType();
    // The roll uses the attacker's snapshot but the victim's present status, so a change to the
    // victim since the attack was loaded counts.
    result.hitType = GameCalculation::GetSkillHitType(
        &attack.attackerInfo, &victim->actorStatus(), skill.GetSkillResultType(),
        forced == GDE_SkillHitType::MustHit, forced == GDE_SkillHitType::MustCritical,
        victim->actorAffect().HasConditionByConditionType(GDE_ConditionType::Buff_PerfectAvd));
    return AttackProcessor::IsSkillSuccess(result, victim, skill.GetDamageType(), attack.isFromPassiveProc,
                                           false);
}

// Takes one victim through the whole hit. Two flags carry the outcome of the middle part to the
// end: whether affects are left behind, and whether the skill's result takes place.
void ResolveHit(const Shared<AttackResultInfo>& hit) {
    AttackResultInfo& result = *hit;
    AttackInfoBase& attack = *result.curAttackInfo;
    const ActorSkillData& skill = *result._skilldata;
    const Ref<Actor>& victim = result.victim;

    // The attack info is shared by all victims of the attack, so the resistance noted for the one
    // before must be cleared first.
    attack.ResistType = ResistType::None;
    const bool success = Lands(result);

    bool leavesAffects = true;
    bool hasResult = true;
    // A skill without damage keeps both flags set. Its SkillHit proc is fired here because it
    // never reaches Execute_Damage, where damage skills get theirs.
    if (!skill.IsDamageSkill()) {
        if (attack.actorAttackType == AttackType::ActiveSkill)
            FireProc(attack.attacker(), Proc::SkillHit, result, victim, skill.GetSkillID());
    } else if (success) {
        // A dodge leaves neither affects nor a result, yet still goes to DealDamage for its procs.
        leavesAffects = hasResult = result.hitType != HitType::Dodge;
        DealDamage(hit);
    } else {
        if (victim) ShowFailedHit(*victim, result.hitType);
        leavesAffects = false;
        hasResult = IsDispel(skill.GetSkillResultType());
    }

    // The damage or a proc may have felled the victim by now; one who no longer stands gets no
    // cooldown step, affects or result.
    if (!Stands(victim)) return;
    // Tied to the first hit event, so a skill that strikes five times moves the victim's cooldown
    // on once and not five times.
    if (success && attack.isFirstHit && result.hitType != HitType::Heal)
        victim->actorSkill().IncreaseCurCooltime(1);
    if (success && attack.isFromPassiveProc)
        Helper_Combat::ShowEffect(victim, skill.GetPassiveProcHitEffect());
    if (leavesAffects) AttackProcessor::Execute_AffectToVictim(result, victim, result._skilldata);
    if (hasResult) AttackProcessor::Execute_SkillResult(result);
}

// Damage uses up one hit of a shield that counts them.
bool IsStoppedByShield(ActorAffect& affects, GDE_DamageType type, bool isDamage) {
    // Asked first, so that the counted shield loses nothing while this one already stops
    // everything.
    if (affects.HasAbsoluteAllShield()) return true;
    if (affects.HasAllHitCountShield()) {
        // A count of 3 becomes 2. A hit without damage is stopped too but leaves the count alone.
        if (isDamage) affects.SetShieldEnergy(affects.ShieldEnergy() - 1);
        return true;
    }
    // These two shields stop their own damage type and nothing else, so damage of type None gets
    // past both.
    return (type == GDE_DamageType::Magic && affects.HasAbsoluteMagicalShield()) ||
           (type == GDE_DamageType::Physic && affects.HasAbsolutePhysicalShield());
}

}  // namespace

// Runs once for each hit event, so a skill with several hits comes through here several times.
// isFirstHit marks what may happen only once per use, such as the caster's move and his own
// affects.
void AttackProcessor::FireSkill(const Ref<Actor>& attacker, const Units& targets,
                                const Skill& fired_skill_data, int32_t totalHitCount, bool isFirstHit, bool,
                                float, const DataRef<AnimEvent>& animEvent, bool isLastHit,
                                int32_t usedAffectStack, int32_t usedSkillEnergy, int32_t firedSkillInstID) {
    if (!animEvent || !attacker || !fired_skill_data) return;
    const Skill skill = fired_skill_data;  // the hit may take the skill from its user
    // Keeps the division below from meeting zero. A gain of 30 over three hits gives 10 with each
    // event, and it is granted before the attack is loaded, whether or not anyone is struck.
    totalHitCount = std::max(1, totalHitCount);
    attacker->actorStatus().IncreaseEnergy(skill->GetGainEnergy() / static_cast<float>(totalHitCount));

    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    // Borrowed from the pool: once it is loaded there must be no early return before the unload at
    // the end.
    const Shared<AttackInfoSkill> attack = pools->LoadAttackInfoSkill(
        {attacker, totalHitCount, isFirstHit, isLastHit, animEvent, usedAffectStack, usedSkillEnergy},
        targets, skill, false);
    if (!attack) return;
    attack->_firedSkillCount = firedSkillInstID;

    const ActorSkill& skills = attacker->actorSkill();
    if (isFirstHit && !attacker->isPlayerType() && skills._actorAI)
        skills._actorAI->OnSkillStart(skills.CurUsingSkill());
    Helper_FSMSkill_Effect::Material_Stop_ForStruck_of_SpecialSkill(attack->victimList);

    if (skill->GetSkillFireType() == GDE_SkillFireType::Projectile)
        FireSkill_Projectile(attack);
    else
        FireSkill_Instant(attack);

    // The caster moves after the delivery, so instant hits are resolved while he still stands
    // where he struck from.
    if (isFirstHit) {
        const Result type = skill->GetSkillResultType();
        if (type == Result::RushKnockBack || type == Result::RushKnockBackAlone) ExecuteCasterRush(*attack);
        if (type == Result::BackStepShot) BackStepMove(*attack);
        // HitType::End is passed because these affects belong to the skill as a whole and not to
        // the outcome on one victim.
        Execute_AffectToCaster(attack, false, skill, HitType::End);
    }
    pools->UnloadAttackInfoSkill(attack);
}

// Delivers a proc as one complete attack: the energy gain is not divided, and caster affects
// follow at once. It often runs inside another attack's hit, so it loads an attack info of its
// own.
void AttackProcessor::FireSkill_PassiveProc(const Ref<Actor>& attacker, const Units& targets,
                                            const Skill& fired_skill_data, float prevDmg) {
    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const Shared<AttackInfoSkill> attack =
        pools->LoadAttackInfoSkill(AttackSource::Once(attacker), targets, fired_skill_data, true);
    if (!attack) return;
    const Skill& skill = attack->_skillData;
    attack->_firedSkillCount = Helper_Skill::GetCurFiredSkillInstID();
    attacker->actorStatus().IncreaseEnergy(skill->GetGainEnergy());
    // The count and prevDmg have to be set before the loop, because ExecuteSkillAttack resolves
    // the hits at once and multiplies by the count.
    InitValidTargetCount(*attack, true);
    attack->_prevDmg = prevDmg;

    for (size_t i = FirstVictim(*attack); i < attack->victimList.size(); ++i) {
        const Ref<Actor>& victim = attack->victimList[i];
        // Checked anew for each victim, since the hit on an earlier one may have changed who is
        // still on the field.
        if (!Helper_Combat::IsOnField(victim)) continue;
        if (skill->GetSkillFireType() == GDE_SkillFireType::Projectile)
            ProjectileMgr::Instance()->FirePassiveProj(attack->attacker(), victim, skill, prevDmg);
        else
            ExecuteSkillAttack(attack, victim, skill, false, false);
    }
    Execute_AffectToCaster(attack, false, skill, HitType::End);
    Helper_Combat::ShowEffect(attack->attacker(), skill->GetPassiveProcSelfEffect());
    pools->UnloadAttackInfoSkill(attack);
}

void AttackProcessor::ExecuteSkillAttack(const Shared<AttackInfoBase>& _attackInfo, const Ref<Actor>& target,
                                         const Skill& fired_skill_data, bool _isCounterCasting, bool) {
    // `target` is the centre of the splash and need not be the unit that is finally struck, as
    // ExceptSplashMain and a protector can both change that.
    if (!_attackInfo || !fired_skill_data || !target) return;
    SplashTargetFinder& finder =
        _attackInfo->isFromPassiveProc ? *_SplashFinder_for_passiveProc : *_SplashFinder;
    // Nobody's blow at his enemies strikes himself, not even while a charm makes his friends the enemies.
    const Ref<Actor> spared = Helper_Skill::IsEnemyTargetType(fired_skill_data->GetTargetType())
                                  ? _attackInfo->attacker()
                                  : nullptr;
    const Units& found = finder.FindSplashTargets_WithVictim(target, fired_skill_data, spared);
    // At least 1, because it serves as a factor further down; a skill that does not divide its
    // damage gets exactly 1 here.
    const int32_t splashCount = GetValidTargetCount(found, fired_skill_data, false);

    // An attack that one of these hits sets off refills the finder's list: walk a copy, on the stack.
    alignas(Ref<Actor>) std::array<std::byte, 32 * sizeof(Ref<Actor>)> room;
    // Up to 32 units fit into the buffer without a heap allocation; a larger splash spills over to
    // the default memory resource. The order of declaration matters: the vector must be destroyed
    // before the resource, and the resource before the buffer.
    std::pmr::monotonic_buffer_resource memory(room.data(), room.size());
    const std::pmr::vector<Ref<Actor>> splash(found.begin(), found.end(), &memory);

    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const bool sparesMain = fired_skill_data->GetTargetType() == GDE_TargetType::ExceptSplashMain;
    // The finder puts the main target first, so starting at 1 leaves him out and strikes only
    // those around him.
    for (size_t i = sparesMain ? 1 : 0; i < splash.size(); ++i) {
        // Asked at each step and not once for the list, because an earlier hit in this loop can
        // fell a unit further on.
        if (!Helper_Combat::IsHittable(splash[i])) continue;
        const Shared<AttackResultInfo> result =
            pools->LoadAttackResultInfo(_attackInfo, WhoTakesTheHit(splash[i], *fired_skill_data, spared),
                                        _isCounterCasting, fired_skill_data);
        if (!result) continue;
        // Both levels of sharing multiply. If a dividing skill has 2 victims and this one's splash
        // holds 3 hittable units, the count is 3 * 2 = 6.
        result->_validTargetCount = splashCount * _attackInfo->_validTargetCount;
        ResolveHit(result);
        pools->UnloadAttackResultInfo(result);
    }
}

// The hit type is set and not rolled, so a tick cannot be dodged or turn critical at this point. A
// heal then passes IsSkillSuccess without being held against shields.
void AttackProcessor::ExecuteDOTAttack(const Shared<AttackInfoAffect>& attackInfo, const Ref<Actor>& target,
                                       bool IsHealOfTime, bool) {
    if (!attackInfo || !attackInfo->IsValidInfo(false, true)) return;
    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const Shared<AttackResultInfo> result =
        pools->LoadAttackResultInfo(attackInfo, target, false, attackInfo->_skilldata);
    if (!result) return;
    const Ref<Actor>& victim = result->victim;
    result->_validTargetCount = 1;
    result->hitType = IsHealOfTime ? HitType::Heal : HitType::Normal;

    const GDE_DamageType damageType = attackInfo->GetDamageType();
    if (IsSkillSuccess(*result, victim, damageType, attackInfo->isFromPassiveProc, true)) {
        float power = attackInfo->GetSkillPower();
        // Each stack adds the condition's parameter as a percentage of the base power. A power of
        // 100 with 3 stacks and a parameter of 20 gives 100 * (1 + 3 * 20 * 0.01) = 160.
        if (attackInfo->GetAffectConditionType() == GDE_ConditionType::DoT_Area_Stack)
            power *= 1 + static_cast<float>(attackInfo->_usedAffectStack) *
                             attackInfo->GetAffectConditionParam() * 0.01f;
        GameCalculation::FindSkillAttackDamage(*result, victim, damageType, power, GDE_DamageType::None, 0);
        Execute_Damage(victim, attackInfo->actorAttackType, result, attackInfo->attackerInfo, true);
        // The further affect is added only for a tick that did real damage; a tick brought down to
        // 0 adds none.
        if (victim && attackInfo->GetOnWorkAffectID() > 0 &&
            Helper_Skill::IsValidHit(result->hitType, true) && result->finalDamage > 0)
            victim->actorAffect().AddOnWorkAffect(attackInfo);
    } else {
        ShowFailedHit(*victim, result->hitType);
    }
    pools->UnloadAttackResultInfo(result);
}

// A stepping projectile is launched once for the whole list, while the default kind is launched
// once for each victim on the field.
void AttackProcessor::FireSkill_Projectile(const Shared<AttackInfoSkill>& _attackInfo) {
    if (!_attackInfo || !_attackInfo->IsValidInfo(false, true) || !_attackInfo->animEvent) return;
    AttackInfoSkill& attack = *_attackInfo;
    const Ref<ProjectileMgr> projectiles = ProjectileMgr::Instance();
    FireProjectileInfo order;

    if (Helper_Projectile::IsSteppingFlyType(attack.animEvent->info.sProjectileName)) {
        // Here the count is at least 1, whereas the default branch accepts 0.
        InitValidTargetCount(attack, false);
        FireProjectileInfo::SetInfo_Skill_Stepping(attack, order);
        if (!projectiles->FireProjectile(order, attack.animEvent, nullptr))
            HitInsteadOfProjectile(_attackInfo, attack.victimList.front(), true);
        return;
    }

    InitValidTargetCount(attack, true);
    bool isFirstFailure = true;
    for (const Ref<Actor>& victim : attack.victimList) {
        if (!Helper_Combat::IsOnField(victim)) continue;
        FireProjectileInfo::SetInfo_Skill_Default(attack, victim, order);
        // std::exchange hands over true for the first failed launch and false afterwards, so a
        // volley that fails as a whole plays its sound once.
        if (!projectiles->FireProjectile(order, attack.animEvent, nullptr))
            HitInsteadOfProjectile(_attackInfo, victim, std::exchange(isFirstFailure, false));
    }
}

// Strikes the victims one after another within this call. Effect and sound come before the hit, so
// a victim who falls to it has still shown them.
void AttackProcessor::FireSkill_Instant(const Shared<AttackInfoSkill>& _attackInfo) {
    if (!_attackInfo || !_attackInfo->IsValidInfo(false, true)) return;
    AttackInfoSkill& attack = *_attackInfo;
    InitValidTargetCount(attack, true);

    bool isFirst = true;
    for (size_t i = FirstVictim(attack); i < attack.victimList.size(); ++i) {
        const Ref<Actor>& victim = attack.victimList[i];
        if (!Helper_Combat::IsOnField(victim)) continue;
        ShowFireEffect(attack, *victim, true);
        if (std::exchange(isFirst, false)) PlayFireSound(attack, *victim);
        // Whether the victim was casting is read before the hit, which may change his state. The
        // answer holds for the whole splash around him, not for each unit in it.
        ExecuteSkillAttack(_attackInfo, victim, attack._skillData,
                           victim->curState == ActorStateType::SkillCast, false);
    }
}

// Moves the caster towards his first target, or straight ahead if he has none.
void AttackProcessor::ExecuteCasterRush(const AttackInfoSkill& attackinfo) {
    if (!attackinfo.attacker()) return;
    Actor& attacker = *attackinfo.attacker();
    const ActorSkillData& skill = *attackinfo._skillData;
    const Ref<Actor> target = attacker.actorSkill().GetCurFirstTarget();
    const Vector3 direction =
        (target ? target->position() - attacker.position() : attacker.actorTransform().GetForward())
            .Normalized();

    float distance = skill.GetSkillParam1();
    // The rush stops short of this unit by both radii and the skill's range. With a first
    // parameter of 10, a wall 6 ahead, radii of 1 and 0.5 and a range of 1, he moves 3.5. A wall
    // behind him gives a negative value, which is clamped to 0.
    if (const Ref<Actor>& wall = attackinfo._stopSkillResultVictim) {
        const float ahead = Vector3::Dot(direction, wall->position() - attacker.position());
        distance = Math::Clamp(ahead - wall->GetRadius() - attacker.GetRadius() - skill.GetSkillRange(), 0.0f,
                               distance);
    }
    attacker.actorMove().KnockBack(direction * distance, true, skill.GetSkillParam3());
}

// Steps back until the target is at the skill's full range. With a range of 8, a first parameter
// of 4 and a distance of 3 he moves 5; at a distance of 5 he is beyond the parameter and stays.
// Without a target there is no direction, so nothing happens.
void AttackProcessor::BackStepMove(const AttackInfoSkill& attackinfo) {
    if (!attackinfo.attacker()) return;
    Actor& attacker = *attackinfo.attacker();
    const Ref<Actor> target = attacker.actorSkill().GetCurFirstTarget();
    if (!target) return;
    const float distance = attacker.GetDistance(target);
    const float length = attackinfo._skillData->GetSkillRange() - distance;
    if (distance > attackinfo._skillData->GetSkillParam1() || length <= 0) return;
    const Vector3 away = (attacker.position() - target->position()).Normalized();
    attacker.actorMove().KnockBack(away * length, false, 0.5f);
}

void AttackProcessor::InitValidTargetCount(AttackInfoSkill& attackInfo, bool allowZero) {
    int32_t count = 0;
    // Starts at the same index as the loops over the victims, so a main target who is passed over
    // does not take a share of the damage.
    for (size_t i = FirstVictim(attackInfo); i < attackInfo.victimList.size(); ++i)
        count += Helper_Combat::IsOnField(attackInfo.victimList[i]);
    attackInfo._validTargetCount = std::max(count, allowZero ? 0 : 1);
}

int32_t AttackProcessor::GetValidTargetCount(const Units& targets, const Skill& fired_skill_data,
                                             bool allowZero) {
    const bool divides = fired_skill_data && fired_skill_data->GetIsDivideDamageByTarget();
    // A skill that does not divide counts 0 here, which the next line raises to 1 unless zero is
    // allowed.
    const auto count = divides ? std::ranges::count_if(targets, Helper_Combat::IsHittable) : 0;
    return std::max(static_cast<int32_t>(count), allowZero ? 0 : 1);
}

// The checks run from free to costly: standing, hit type, shields, and last the blocking proc. A
// hit that a shield has stopped therefore does not use up the proc.
bool AttackProcessor::IsSkillSuccess(AttackResultInfo& result, const Ref<Actor>& victim,
                                     GDE_DamageType eDamageType, bool isFromPassiveProc, bool isFromDot) {
    if (!Stands(victim)) return false;
    if (result.hitType == HitType::Heal) return true;
    // A dodge counts as passing, which lets DealDamage fire the dodge procs; its caller tells it
    // apart by the hit type.
    if (result.hitType != HitType::Dodge && !Helper_Skill::IsValidHit(result.hitType, false)) return false;

    // A tick counts as damage whatever its skill says, so it wears down a shield that counts hits.
    const bool isDamage = isFromDot || (result._skilldata && result._skilldata->IsDamageSkill());
    if (IsStoppedByShield(victim->actorAffect(), eDamageType, isDamage)) {
        result.hitType = HitType::Immune;
        return false;
    }
    if (victim->actorSkill().FirePassiveProcSkill(Proc::StruckDamageBlock, nullptr, isFromPassiveProc,
                                                  isFromDot)) {
        result.hitType = HitType::Block;
        return false;
    }
    return true;
}

void AttackProcessor::Execute_AffectToVictim(const AttackResultInfo& result, const Ref<Actor>& victim,
                                             const Skill& skilldata) {
    const Shared<AttackInfoBase>& attack = result.curAttackInfo;
    if (!attack || !attack->IsValidInfo(false, false) || !Helper_Combat::IsHittable(victim)) return;
    // The proc depends on the affect having been added. The attacker is tested only afterwards, so
    // this test holds back the proc and not the affect.
    if (victim->actorAffect().AddAffect(attack, result.isCounterCasting, skilldata, false, result.hitType,
                                        false) &&
        Stands(attack->attacker()))
        FireProc(attack->attacker(), Proc::OnApplyAffect, result, victim);
}

void AttackProcessor::Execute_AffectToCaster(const Shared<AttackInfoBase>& _attackInfo, bool deadVictim,
                                             const Skill& skilldata, HitType hittype) {
    // An ID of 0 means that the skill has nothing for its caster.
    if (!_attackInfo || !skilldata || skilldata->GetSelfAffectSkillID() == 0) return;
    // The caster may have fallen through his own attack, for example by a proc of the victim, so
    // he is tested again before he is used.
    if (!_attackInfo->IsValidInfo(false, true) || !_attackInfo->attackerInfo.IsStanding()) return;
    _attackInfo->attacker()->actorAffect().AddAffect(_attackInfo, false, skilldata, true, hittype,
                                                     deadVictim);
}
