/*
 * Declares the manager that owns the pools of attack descriptors, one pool for each concrete type.
 * A caller gets a descriptor from a Load method, uses it, and hands it to the Unload method of the
 * same type. The instance listens for scene changes between InitInstance and ReleaseInstance, and
 * empties the pools at each one, so descriptors are meant to be back before the next scene begins.
 */
#pragma once

#include <vector>

#include "battle/combat/AttackTypes.h"
#include "core/managers/SingletonData.h"
#include "core/pools/SelfPoolClass.h"
#include "data/tables/DataRef.h"
#include "engine/world/Object.h"

class Actor;
class ActorSkillData;
class AttackInfoAffect;
class AttackInfoBase;
class AttackInfoNormal;
class AttackInfoProjectile;
class AttackInfoSkill;
class AttackResultInfo;
struct AttackSource;
struct GDS_SkillAffect;

// Hands out the descriptors of attacks and of their results, filled, and takes them back. Empty when one
// cannot be filled: no attacker, no victim, no skill.
class SelfPoolObjectMgr : public SingletonData<SelfPoolObjectMgr> {
public:
    Shared<AttackInfoNormal> LoadAttackInfoNormal(const AttackSource& source);
    // Besides filling the descriptor, this one also records it in the effect manager.
    Shared<AttackInfoSkill> LoadAttackInfoSkill(const AttackSource& source,
                                                const std::vector<Ref<Actor>>& targets,
                                                const Shared<ActorSkillData>& skillData,
                                                bool isFromPassiveProc);
    Shared<AttackInfoAffect> LoadAttackInfoAffect(const Shared<AttackInfoBase>& attackInfo,
                                                  const Ref<Actor>& victim,
                                                  const Shared<ActorSkillData>& skilldata,
                                                  const DataRef<GDS_SkillAffect>& affectScript,
                                                  const DataRows<GDS_SkillAffect>& upgradeAffect,
                                                  int32_t affectLevel);
    Shared<AttackInfoProjectile> LoadAttackInfoProjectile(
        const AttackSource& source, const Ref<Actor>& victim, const std::vector<Ref<Actor>>& victims,
        AttackType eAttackType, bool isSingleTargetDamage, bool isFromPassiveProc,
        const Shared<ActorSkillData>& skilldata, float skillPower);
    // Needs a victim that is still standing; otherwise the result is null, and the caller has to
    // check for that.
    Shared<AttackResultInfo> LoadAttackResultInfo(const Shared<AttackInfoBase>& attackInfo,
                                                  const Ref<Actor>& victim, bool isCounterCasting,
                                                  const Shared<ActorSkillData>& skilldata);

    // These clear the descriptor as well as returning it, so whatever is needed from it must be
    // read beforehand. Null is ignored.
    void UnloadAttackInfoNormal(const Shared<AttackInfoNormal>& info);
    void UnloadAttackInfoSkill(const Shared<AttackInfoSkill>& info);
    void UnloadAttackInfoAffect(const Shared<AttackInfoAffect>& info);
    void UnloadAttackInfoProjectile(const Shared<AttackInfoProjectile>& info);
    void UnloadAttackResultInfo(const Shared<AttackResultInfo>& info);

    // Releases one pool without looking at what is still in use; the warnings come from ReleaseAll
    // alone.
    void ReleaseAttackInfoNormal() { _attack_info_normal_pool.Release(); }
    void ReleaseAttackInfoSkill() { _attack_info_skill_pool.Release(); }
    void ReleaseAttackInfoAffect() { _attack_info_affect_pool.Release(); }
    void ReleaseAttackInfoProjectile() { _attack_info_projectile_pool.Release(); }
    void ReleaseAttackResultInfo() { _attack_result_info_pool.Release(); }
    void ReleaseAll(bool ref_check);  // the check names what is still handed out
    int32_t useCount() const;         // of all five pools

protected:
    bool InitInstance() override;
    void ReleaseInstance() override;

private:
    // Asks for the check, since a descriptor still out at this point was not returned by its user.
    void OnChangeSceneBegin() { ReleaseAll(true); }

    // A further pool would also have to be added to ReleaseAll and useCount, which name each pool
    // by hand.
    SelfPoolClass<AttackInfoNormal> _attack_info_normal_pool;
    SelfPoolClass<AttackInfoSkill> _attack_info_skill_pool;
    SelfPoolClass<AttackInfoAffect> _attack_info_affect_pool;
    SelfPoolClass<AttackInfoProjectile> _attack_info_projectile_pool;
    SelfPoolClass<AttackResultInfo> _attack_result_info_pool;
};
