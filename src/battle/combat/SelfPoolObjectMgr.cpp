/*
 * Lends out attack descriptors from one pool per type and takes them back. Each Load goes through
 * Take, which draws an object and fills it, except the one for results, which checks the victim
 * first. Each Unload goes through GiveBack, which empties the object before the pool gets it. When
 * a scene change begins, the pools are released after a warning about whatever is still in use.
 */
#include "battle/combat/SelfPoolObjectMgr.h"

#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackResultInfo.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "core/managers/GameMgr.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"

namespace {

// Null is accepted, so the outcome of a failed Load can be passed straight back. The object is
// cleared in place, so anyone who still holds the same pointer sees it emptied and must not go on
// using it.
template <class T> void GiveBack(SelfPoolClass<T>& pool, const Shared<T>& info) {
    if (!info) return;
    info->Clear();
    pool.Unload(info);
}

template <class T, class... Args> Shared<T> Take(SelfPoolClass<T>& pool, const Args&... args) {
    Shared<T> info = pool.Load();
    if (info->Init(args...)) return info;
    // Init may have filled part of the object before it refused, so it goes back the usual way,
    // cleared. Otherwise it would stay drawn from the pool with nobody holding it.
    GiveBack(pool, info);
    return nullptr;
}

void WarnOfUse(std::string_view format, int32_t count) {
    // Stays silent at zero; a count of 3 puts 3 in place of {0}.
    if (count > 0) Log::DebugWarning(FormatText(format, count));
}

}  // namespace

Shared<AttackInfoNormal> SelfPoolObjectMgr::LoadAttackInfoNormal(const AttackSource& source) {
    return Take(_attack_info_normal_pool, source);
}

Shared<AttackInfoSkill> SelfPoolObjectMgr::LoadAttackInfoSkill(const AttackSource& source,
                                                               const std::vector<Ref<Actor>>& targets,
                                                               const Shared<ActorSkillData>& skillData,
                                                               bool isFromPassiveProc) {
    Shared<AttackInfoSkill> info =
        Take(_attack_info_skill_pool, source, targets, skillData, isFromPassiveProc);
    // The effect manager is pointed at the newest skill attack. When filling fails, it keeps the
    // one it had.
    if (info) FXEffectMgr::Instance()->Info = info;
    return info;
}

Shared<AttackInfoAffect> SelfPoolObjectMgr::LoadAttackInfoAffect(
    const Shared<AttackInfoBase>& attackInfo, const Ref<Actor>& victim,
    const Shared<ActorSkillData>& skilldata, const DataRef<GDS_SkillAffect>& affectScript,
    const DataRows<GDS_SkillAffect>& upgradeAffect, int32_t affectLevel) {
    return Take(_attack_info_affect_pool, attackInfo, victim, skilldata, affectScript, upgradeAffect,
                affectLevel);
}

Shared<AttackInfoProjectile> SelfPoolObjectMgr::LoadAttackInfoProjectile(
    const AttackSource& source, const Ref<Actor>& victim, const std::vector<Ref<Actor>>& victims,
    AttackType eAttackType, bool isSingleTargetDamage, bool isFromPassiveProc,
    const Shared<ActorSkillData>& skilldata, float skillPower) {
    return Take(_attack_info_projectile_pool, source, victim, victims, eAttackType, isSingleTargetDamage,
                isFromPassiveProc, skilldata, skillPower);
}

Shared<AttackResultInfo> SelfPoolObjectMgr::LoadAttackResultInfo(const Shared<AttackInfoBase>& attackInfo,
                                                                 const Ref<Actor>& victim,
                                                                 bool isCounterCasting,
                                                                 const Shared<ActorSkillData>& skilldata) {
    // Refused before anything is drawn, so there is nothing to give back. This is why Take is not
    // used here.
    if (!Stands(victim)) return nullptr;
    Shared<AttackResultInfo> result = _attack_result_info_pool.Load();
    result->Init(attackInfo, victim, isCounterCasting, skilldata);
    return result;
}

void SelfPoolObjectMgr::UnloadAttackInfoNormal(const Shared<AttackInfoNormal>& info) {
    GiveBack(_attack_info_normal_pool, info);
}

void SelfPoolObjectMgr::UnloadAttackInfoSkill(const Shared<AttackInfoSkill>& info) {
    GiveBack(_attack_info_skill_pool, info);
}

void SelfPoolObjectMgr::UnloadAttackInfoAffect(const Shared<AttackInfoAffect>& info) {
    GiveBack(_attack_info_affect_pool, info);
}

void SelfPoolObjectMgr::UnloadAttackInfoProjectile(const Shared<AttackInfoProjectile>& info) {
    GiveBack(_attack_info_projectile_pool, info);
}

void SelfPoolObjectMgr::UnloadAttackResultInfo(const Shared<AttackResultInfo>& info) {
    GiveBack(_attack_result_info_pool, info);
}

void SelfPoolObjectMgr::ReleaseAll(bool ref_check) {
    // The counts are read before the releases below, while they still tell what was out. The flag
    // decides only about the warnings; the pools are released either way.
    if (ref_check) {
        WarnOfUse("AttackInfoNormal count='{0}'", _attack_info_normal_pool.useCount());
        WarnOfUse("AttackInfoSkill count='{0}'", _attack_info_skill_pool.useCount());
        WarnOfUse("AttackInfoAffect count='{0}'", _attack_info_affect_pool.useCount());
        WarnOfUse("AttackInfoProjectile count='{0}'", _attack_info_projectile_pool.useCount());
        WarnOfUse("AttackResultInfo count='{0}'", _attack_result_info_pool.useCount());
    }
    ReleaseAttackInfoNormal();
    ReleaseAttackInfoSkill();
    ReleaseAttackInfoAffect();
    ReleaseAttackInfoProjectile();
    ReleaseAttackResultInfo();
}

int32_t SelfPoolObjectMgr::useCount() const {
    // Adds up what is in use: two normal attacks and one result make 3.
    return _attack_info_normal_pool.useCount() + _attack_info_skill_pool.useCount() +
           _attack_info_affect_pool.useCount() + _attack_info_projectile_pool.useCount() +
           _attack_result_info_pool.useCount();
}

bool SelfPoolObjectMgr::InitInstance() {
    // The event keeps a binding to this object, so it has to be matched by the Remove in
    // ReleaseInstance.
    GameMgr::eventChangeSceneBegin.Add(Bind<&SelfPoolObjectMgr::OnChangeSceneBegin>(this));
    return true;
}

void SelfPoolObjectMgr::ReleaseInstance() {
    // Unsubscribes first with the same binding, so that a later scene change cannot call an
    // instance that has been released. The pools then go without warnings.
    GameMgr::eventChangeSceneBegin.Remove(Bind<&SelfPoolObjectMgr::OnChangeSceneBegin>(this));
    ReleaseAll(false);
}
