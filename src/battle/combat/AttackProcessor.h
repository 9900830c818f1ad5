#pragma once

#include <vector>

#include "battle/combat/AttackTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "engine/world/Shared.h"

class Actor;
class ActorLastStat;
class ActorSkillData;
class AttackInfoAffect;
class AttackInfoBase;
class AttackInfoSkill;
class AttackResultInfo;
struct AnimEvent;

// Turns one hit of a skill into what it does to each victim: hit type, shields and blocks, damage, affects and
// the skill's result. Passive procs enter it again from within a hit. Whatever is missing or no longer valid
// is skipped without a word.
class AttackProcessor {
public:
    using Skill = Shared<ActorSkillData>;
    using Units = std::vector<Ref<Actor>>;

    // ---- The ways in ----

    // One hit event of a skill in use; the main target comes first.
    static void FireSkill(const Ref<Actor>& attacker, const Units& targets, const Skill& fired_skill_data,
                          int32_t totalHitCount, bool isFirstHit, bool isFromSpecialSkill,
                          float specialSkillPower, const DataRef<AnimEvent>& animEvent, bool isLastHit,
                          int32_t usedAffectStack, int32_t usedSkillEnergy, int32_t firedSkillInstID);
    // `prevDmg` is the damage that set the proc off.
    static void FireSkill_PassiveProc(const Ref<Actor>& attacker, const Units& targets,
                                      const Skill& fired_skill_data, float prevDmg);
    // One hit on one unit and its splash.
    static void ExecuteSkillAttack(const Shared<AttackInfoBase>& _attackInfo, const Ref<Actor>& target,
                                   const Skill& fired_skill_data, bool _isCounterCasting,
                                   bool _isFromProjectile);
    // One tick of damage or healing over time.
    static void ExecuteDOTAttack(const Shared<AttackInfoAffect>& attackInfo, const Ref<Actor>& victim,
                                 bool IsHealOfTime, bool fromProjectile);

    // ---- Delivery ----

    // A projectile that cannot be launched hits at once.
    static void FireSkill_Projectile(const Shared<AttackInfoSkill>& _attackInfo);
    static void FireSkill_Instant(const Shared<AttackInfoSkill>& _attackInfo);
    static void ExecuteCasterRush(const AttackInfoSkill& attackinfo);
    static void BackStepMove(const AttackInfoSkill& attackinfo);
    static void InitValidTargetCount(AttackInfoSkill& attackInfo, bool allowZero);
    // Among how many of `targets` the skill divides its damage.
    static int32_t GetValidTargetCount(const Units& targets, const Skill& fired_skill_data, bool allowZero);

    // ---- One hit ----

    // Whether it gets past shields and blocks; if not, the hit type says why.
    static bool IsSkillSuccess(AttackResultInfo& result, const Ref<Actor>& victim, GDE_DamageType eDamageType,
                               bool isFromPassiveProc, bool isFromDot);
    // False when the hit was skipped or blocked.
    static bool Execute_Damage(const Ref<Actor>& victim, AttackType attackType,
                               const Shared<AttackResultInfo>& attackResult,
                               const ActorLastStat& attacker_info, bool ifFromDot,
                               bool fromProjectile = false);
    // Throws `damage` back at the attacker, whose shield takes its share. No formula reflects anything yet.
    static void Execute_ReflectionDamage(AttackResultInfo result, int32_t damage);
    static void ProcessStruckMotion(const Ref<Actor>& attacker, const Ref<Actor>& victim,
                                    AttackType attackType, bool isFirstHit, bool isFromPassiveProc);
    static void NormalAttackKnockBack(const Ref<Actor>& attacker, const Ref<Actor>& victim,
                                      AttackType eAttackType, bool isFromPassiveProc);
    static void Execute_AffectToVictim(const AttackResultInfo& result, const Ref<Actor>& victim,
                                       const Skill& skilldata);
    static void Execute_AffectToCaster(const Shared<AttackInfoBase>& _attackInfo, bool deadVictim,
                                       const Skill& skilldata, HitType hittype);
    // What the skill does beside damage and affects: dispel, summon, push, teleport and the like.
    static void Execute_SkillResult(AttackResultInfo& _result);

    // ---- No kind of result leads to these ----

    // Takes all that the attacker has.
    static void Execute_SkillResult_ConsumeEnergy(const AttackResultInfo& _result);
    // Deals the first parameter's percentage of the hit's damage again.
    static void Execute_SkillResult_PrevDmgPercent(const AttackResultInfo& _result);
};
