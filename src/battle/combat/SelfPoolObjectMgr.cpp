#include "battle/combat/SelfPoolObjectMgr.h"

#include "core/NotBuilt.h"

Shared<AttackInfoNormal> SelfPoolObjectMgr::LoadAttackInfoNormal(const AttackSource&) {
    NotBuilt();
    return {};
}

Shared<AttackInfoSkill> SelfPoolObjectMgr::LoadAttackInfoSkill(const AttackSource&,
                                                               const std::vector<Ref<Actor>>&,
                                                               const Shared<ActorSkillData>&, bool, bool,
                                                               float) {
    NotBuilt();
    return {};
}

Shared<AttackInfoAffect> SelfPoolObjectMgr::LoadAttackInfoAffect(const Shared<AttackInfoBase>&,
                                                                 const Ref<Actor>&,
                                                                 const Shared<ActorSkillData>&,
                                                                 const DataRef<GDS_SkillAffect>&, int32_t,
                                                                 int32_t) {
    NotBuilt();
    return {};
}

Shared<AttackInfoProjectile> SelfPoolObjectMgr::LoadAttackInfoProjectile(
    const AttackSource&, const Ref<Actor>&, const std::vector<Ref<Actor>>&, AttackType, bool, bool,
    const Shared<ActorSkillData>&, float) {
    NotBuilt();
    return {};
}

Shared<AttackResultInfo> SelfPoolObjectMgr::LoadAttackResultInfo(const Shared<AttackInfoBase>&,
                                                                 const Ref<Actor>&, bool,
                                                                 const Shared<ActorSkillData>&) {
    NotBuilt();
    return {};
}

void SelfPoolObjectMgr::UnloadAttackInfoNormal(const Shared<AttackInfoNormal>&) { NotBuilt(); }

void SelfPoolObjectMgr::UnloadAttackInfoSkill(const Shared<AttackInfoSkill>&) { NotBuilt(); }

void SelfPoolObjectMgr::UnloadAttackInfoAffect(const Shared<AttackInfoAffect>&) { NotBuilt(); }

void SelfPoolObjectMgr::UnloadAttackInfoProjectile(const Shared<AttackInfoProjectile>&) { NotBuilt(); }

void SelfPoolObjectMgr::UnloadAttackResultInfo(const Shared<AttackResultInfo>&) { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAttackInfoNormal() { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAttackInfoSkill() { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAttackInfoAffect() { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAttackInfoProjectile() { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAttackResultInfo() { NotBuilt(); }

void SelfPoolObjectMgr::ReleaseAll(bool) { NotBuilt(); }
