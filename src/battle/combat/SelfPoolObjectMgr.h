#pragma once

#include <vector>

#include "battle/combat/AttackTypes.h"
#include "core/SingletonData.h"
#include "data/DataRef.h"
#include "engine/Object.h"

class Actor;
class ActorSkillData;
class AnimEvent;
class AttackInfoAffect;
class AttackInfoBase;
class AttackInfoNormal;
class AttackInfoProjectile;
class AttackInfoSkill;
class AttackResultInfo;
struct GDS_SkillAffect;

// Hands out the descriptors of attacks and of their results, filled, and takes them back. Empty when one
// cannot be filled: no attacker, no victim, no skill.
class SelfPoolObjectMgr : public SingletonData<SelfPoolObjectMgr> {
public:
    // What every kind of attack is told.
    struct AttackSource {
        Ref<Actor> attacker;
        int32_t totalHitCount = 0;
        bool isFirstHit = false;
        bool isLastHit = false;
        Shared<AnimEvent> animEvent;
        int32_t usedAffectStack = 0;
        int32_t usedSkillEnergy = 0;
    };

    Shared<AttackInfoNormal> LoadAttackInfoNormal(const AttackSource& source);
    Shared<AttackInfoSkill> LoadAttackInfoSkill(const AttackSource& source,
                                                const std::vector<Ref<Actor>>& targets,
                                                const Shared<ActorSkillData>& skillData,
                                                bool isFromPassiveProc, bool isFromSpecialSkill,
                                                float specialSkillPower);
    Shared<AttackInfoAffect> LoadAttackInfoAffect(const Shared<AttackInfoBase>& attackInfo,
                                                  const Ref<Actor>& victim,
                                                  const Shared<ActorSkillData>& skilldata,
                                                  const DataRef<GDS_SkillAffect>& affectScript,
                                                  int32_t upgradeAffect, int32_t affectLevel);
    Shared<AttackInfoProjectile> LoadAttackInfoProjectile(
        const AttackSource& source, const Ref<Actor>& victim, const std::vector<Ref<Actor>>& victims,
        AttackType eAttackType, bool isSingleTargetDamage, bool isFromPassiveProc,
        const Shared<ActorSkillData>& skilldata, float skillPower);
    Shared<AttackResultInfo> LoadAttackResultInfo(const Shared<AttackInfoBase>& attackInfo,
                                                  const Ref<Actor>& victim, bool isCounterCasting,
                                                  const Shared<ActorSkillData>& skilldata);

    void UnloadAttackInfoNormal(const Shared<AttackInfoNormal>& info);
    void UnloadAttackInfoSkill(const Shared<AttackInfoSkill>& info);
    void UnloadAttackInfoAffect(const Shared<AttackInfoAffect>& info);
    void UnloadAttackInfoProjectile(const Shared<AttackInfoProjectile>& info);
    void UnloadAttackResultInfo(const Shared<AttackResultInfo>& info);

    void ReleaseAttackInfoNormal();
    void ReleaseAttackInfoSkill();
    void ReleaseAttackInfoAffect();
    void ReleaseAttackInfoProjectile();
    void ReleaseAttackResultInfo();
    void ReleaseAll(bool ref_check);
};
