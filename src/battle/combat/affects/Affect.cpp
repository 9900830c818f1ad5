/*
 * Runs one timed state on a unit from its first application to its release. The constructor and
 * the stacking IncStack set the clock, the effects and the ticker; Update then spends time and
 * ConsumeCount spends uses. Neither takes the affect away: they reserve its removal or let the
 * time run out, IsAlive reports it, and Release hands the effects and the descriptor back. The
 * stack count is mirrored into the descriptor, which multiplies its skill power by it.
 */
#include "battle/combat/affects/Affect.h"

#include "assets/ResourceMgr.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/GameCalculation.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "battle/combat/affects/AffectBone.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "battle/combat/affects/SkillDOT.h"
#include "battle/combat/effects/FXEffect.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "core/pools/ObjectPoolMgr.h"
#include "data/tables/ActorTables.h"
#include "data/tables/SkillTables.h"
#include "engine/space/BoxCollider.h"
#include "engine/world/Transform.h"

Affect::Affect(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim, bool bTriggerAffect,
               float diminishingRatio)
    : attackInfo(info), SerialID(GetLastSerialID()), owner(victim), _skilldata(info->_skilldata),
      affect_script(info->affectScript), _countToDead(info->GetAffectCount()),
      _createdOnSkillCount(info->_firedSkillCount) {
    _remainDurationTime = FindDuration(*info, *victim, diminishingRatio);
    isTriggerAffect = bTriggerAffect;
    SetStack(1);
    if (!bTriggerAffect) CreateEffectAndDot();
}

float Affect::FindDuration(const AttackInfoAffect& info, const Actor& victim, float diminishingRatio) {
    // A break lasts as long as the victim's own row says, and the ratio does not shorten it.
    const float duration = info.GetAffectConditionType() == GDE_ConditionType::CC_Break
                               ? static_cast<float>(victim.actorScript()->BreakTime)
                               : info.GetDuration() * diminishingRatio;
    if (!Helper_Affect::IsBadCondition(info.GetAffectType())) return duration;
    const float tenacity =
        GameCalculation::GetTenacity(victim.actorScript(), victim.actorLevel(), victim.actorStatus().abil());
    // Tenacity counts in percent: a duration of 10 against a tenacity of 30 becomes 10 + 30 * 10 *
    // -0.01 = 7.
    return duration + tenacity * duration * -0.01f;
}

void Affect::SetStack(int32_t stack) {
    _stack = attackInfo ? std::min(stack, attackInfo->GetMaxStack()) : stack;
    if (attackInfo) attackInfo->_stack = _stack;
}

void Affect::IncStack(bool bTriggerAffect, float diminishingRatio) {
    _remainDurationTime = FindDuration(*attackInfo, *owner, diminishingRatio);
    _elapseTime = 0;
    isTriggerAffect = bTriggerAffect;
    // The old effects go back first, because CreateEffectAndDot overwrites the slots and unloads a
    // previous effect only when both are unique.
    UnloadEffects();
    skillDot = nullptr;
    if (!bTriggerAffect) CreateEffectAndDot();
    // A removal that was already reserved is called off. The uses left in _countToDead are not
    // refilled.
    _isReservedRemove = false;
    SetStack(_stack + 1);
}

void Affect::CreateEffectAndDot() {
    const GDS_Actor& row = *owner->actorScript();
    const std::array names = {&attackInfo->GetEffectName(), &attackInfo->GetEffectName2(),
                              &attackInfo->GetEffectName3()};
    for (size_t slot = 0; slot < effects.size(); ++slot) {
        if (names[slot]->empty()) continue;
        const Ref<AffectBone> made = FXEffectMgr::Instance()->CreateFX_Effect_Affect(
            owner->GetObject(), owner->actorModel().modelController(), *names[slot], owner->isPause(),
            row.ActorRadius, row.ModelScale);
        if (!made) continue;
        if (effects[slot] && effects[slot]->_bIsUniqueEffect && made->_bIsUniqueEffect)
            UnloadAffect(effects[slot]);
        effects[slot] = made;
        EffectScaleWithCollider(made->GetObject());
        made->GetTransform().SetLocalScale(made->GetTransform().GetLocalScale() * row.AffectScale);
    }
    skillDot = DOTCreator::Create(attackInfo, owner);
}

void Affect::Update(float dt) {
    if (!owner || _isReservedRemove) return;
    // On a paused unit the affect almost stands still: a dt of 0.02 counts as 0.00002.
    const float step = owner->isPause() ? dt * 0.001f : dt;
    if (_remainDurationTime > 0) {
        _remainDurationTime -= step;
        _elapseTime += step;
    }
    if (const Shared<SkillDOT> ticker = skillDot) {  // a tick may stack this affect, which drops the ticker
        ticker->Check(_elapseTime, _remainDurationTime);
        // If the tick stacked this affect, skillDot is already a new ticker, and the old one being
        // spent must not end the renewed affect.
        if (ticker->isSpent() && ticker == skillDot) SetReservedRemove();
    }
    for (const Ref<AffectBone>& effect : effects)
        if (effect) effect->Update_Impl(step);
}

void Affect::SetPause(bool pause) {
    for (const Ref<AffectBone>& effect : effects)
        if (effect) effect->SetPause(pause);
}

void Affect::ConsumeCount(GDE_AffectCountType countType, int32_t curSkillCount) {
    // An affect made on skill use 5 ignores events up to 5 and counts from 6 on. With a count of 2
    // it outlives the first matching event and is reserved for removal at the second.
    if (!attackInfo || countType != attackInfo->GetAffectCountType() || _createdOnSkillCount >= curSkillCount)
        return;
    if (--_countToDead < 1) SetReservedRemove();
}

void Affect::Release() {
    UnloadEffects();
    // The field is emptied as the descriptor goes back to the pool, so SetStack(0) below no longer
    // writes into it.
    if (attackInfo) SelfPoolObjectMgr::Instance()->UnloadAttackInfoAffect(std::exchange(attackInfo, nullptr));
    skillDot = nullptr;
    DropTriggerAffect();
    owner = nullptr;
    _skilldata = nullptr;
    affect_script = nullptr;
    SetStack(0);
}

void Affect::DropTriggerAffect() {
    // Releasing the follow-up drops its own follow-up in turn. One that is meant to start has to
    // be taken out of _triggerAffect before this affect is released.
    if (_triggerAffect) std::exchange(_triggerAffect, nullptr)->Release();
}

bool Affect::IsAlive() const {
    // After Release the skill data and the row are empty, so this returns before attackInfo is
    // dereferenced.
    if (_isReservedRemove || !_skilldata || !affect_script) return false;
    const GDE_AffectType type = attackInfo->GetAffectType();
    if (Helper_Affect::IsShieldAffect(type) && shield_energy < 1 &&
        !Helper_Affect::IsAbsoluteShield(type, attackInfo->GetAffectConditionParam()))
        return false;
    // A descriptor duration of 0 or less means no time limit, and a Shield_All_HitCount affect
    // also outlasts its clock.
    return _remainDurationTime > 0 || attackInfo->GetDuration() <= 0 ||
           attackInfo->GetAffectConditionType() == GDE_ConditionType::Shield_All_HitCount;
}

bool Affect::IsCannotDispell() const {
    return attackInfo ? attackInfo->IsCannotDispell() : affect_script && affect_script->CanNotDispell;
}

int32_t Affect::GetMaxShield() const {
    return attackInfo && Helper_Affect::IsShieldAffect(attackInfo->GetAffectType()) ? shield_max : 0;
}

Ref<Actor> Affect::ChangeVictim(const Ref<Actor>& curVictim) const {
    // The caster of the protection takes the hit, so nothing changes when the caster is the one
    // being hit or is no longer valid. A successful call also shows the on-work effect, so it is
    // more than a query.
    if (!attackInfo || attackInfo->attacker() == curVictim ||
        !attackInfo->attackerInfo.IsValidActor(true, true))
        return nullptr;
    if (const Ref<FXEffect> effect = Helper_Combat::ShowEffect(owner, attackInfo->GetOnWorkEffect()))
        EffectScaleWithCollider(effect->GetObject());
    return attackInfo->attacker();
}

bool Affect::isSingleTargetDamage() const { return !attackInfo || attackInfo->isSingleTargetDamage; }

bool Affect::isFromPassiveProc() const { return !attackInfo || attackInfo->isFromPassiveProc; }

std::string Affect::AttckerIconPath() const { return attackInfo ? attackInfo->attackerIconPath : ""; }

void Affect::EffectScaleWithCollider(const Ref<SceneObject>& effect) const {
    const Ref<ActorModelController>& model = owner->actorModel().modelController();
    const Ref<BoxCollider> box =
        model && attackInfo->GetScaleByCollider() ? model->GetComponent<BoxCollider>() : nullptr;
    if (!box) return;
    Transform& placement = effect->GetTransform();
    // Only half the height counts: a box of 2 by 4 by 2 turns a scale of 1, 1, 1 into 2, 2, 2.
    placement.SetLocalScale(
        Vector3::Scale(placement.GetLocalScale(), {box->size.x, box->size.y * 0.5f, box->size.z}));
}

void Affect::UnloadAffect(const Ref<AffectBone>& effect) {
    if (effect && !ObjectPoolMgr::IsQuitting()) ResourceMgr::Instance()->UnloadAffect(effect->GetObject());
}

void Affect::UnloadEffects() {
    for (Ref<AffectBone>& effect : effects) UnloadAffect(std::exchange(effect, nullptr));
}
