#pragma once

#include <string>

#include "battle/combat/AttackTypes.h"
#include "battle/states/SkillTypes.h"
#include "data/sync/AnimationTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"

// Small questions about skills, targets and hits, so that states, targeting and combat answer them alike.
class Helper_Skill {
public:
    using Unit = Ref<Actor>;
    using Script = DataRef<ProgramSkillScript>;

    // Every use of a skill draws an id, which ties together all that comes of it.
    static int32_t IncFiredSkillInstID();
    static int32_t GetCurFiredSkillInstID();

    static bool IsCastSkillFSM(const Script&) { return false; }
    static bool IsPassiveSkillFSM(const Script& script);
    static bool IsForceFirstTargetForward(const Script& script);
    static bool IsNeedAnimation(const Script& script);
    static bool IsNormalAttack(const Shared<SkillInfo>& skill);
    static bool IsBuffSkill(GDE_DamageType dmgType, GDE_TargetType targetType);
    static bool IsActiveTypeSkill(GDE_SkillType skilltype);  // one that a unit plays, normal attacks included
    static bool IsHeal(GDE_SkillResultType type);
    static bool IsRushTendency(GDE_SkillResultType type) { return type == GDE_SkillResultType::Rush; }
    static bool IsRushLoop(GDE_SkillResultType type) { return type == GDE_SkillResultType::RushLoop; }
    static bool IsCC_ForceMove(GDE_SkillResultType rettype);
    static bool IsValidHit(HitType hittype, bool includeHeal);
    static bool IsEnemyTargetType(GDE_TargetType targettype);
    static bool IsTargetType(GDE_TargetType targettype, const Unit& owner, const Unit& target);

    // Gives the owner's skill as many shots as his clip has hits and shots. Always true.
    static bool CheckValidSkillAttackSync(Actor& owner, ActorSkillData& skill, ANIM_STATE eAnimState);
    static void SortDistance(const Unit& attacker, ActorRefs& targets);  // nearest body first
    static void CancelActiveSkill(const Unit& target);                   // shows that it was interrupted

    static void ActiveCounterSkill(const Unit&) {}
    static void DeactiveCounterSkill(const Unit& target);
    static void FindCastingEnemy(const Unit& owner);

    // The units that hold the scene with a skill. No skill enters its unit at present.
    static void UseSkill(const Unit& owner);  // enters it, or takes it out again
    static void SkillCountCheck(const Unit& owner);
    static bool CheckUseSkillActor(const Unit& owner);
    static bool LastUseSkillActor(const Unit& owner);
    static bool useingSkill();
    static bool SlowEffect();  // for every fifth hero that is entered

    static std::string FindSpecialBGEffectNeme(int32_t actorID);
    static int32_t FindLeaderSKillArea(const Script& _script);  // the icon that says where it works
};
