/*
 * Lets affects deal damage, heal or give energy as time passes. DOTCreator picks a ticker by
 * condition, then by affect type, and hands it the attack and the victim; after that, Check gets
 * the elapsed and the remaining time. Counted tickers act once per whole interval, while the bomb
 * waits for the remaining time to run out and then marks itself spent. After Release the owner is
 * empty, and Check does nothing.
 */
#include "battle/combat/affects/SkillDOT.h"

#include "battle/actor/ActorEffect.h"
#include "battle/actor/ActorSound.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/FireSoundInfo.h"
#include "battle/combat/Helper_Combat.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/combat/affects/Helper_Affect.h"
#include "battle/combat/effects/FireEffectInfo.h"
#include "battle/states/skills/ActorSkill.h"
#include "data/tables/ActorTables.h"
#include "engine/math/Math.h"

namespace {

// Ticks after each whole interval, never twice in one check.
class CountedDOT : public SkillDOT {
public:
    // Compares the ticks done with the whole intervals that have passed. At an interval of 1, a
    // long frame from 0.9 to 3.1 seconds makes three ticks due: one comes now, the others in the
    // next two calls.
    void Check(float elapsed, float) final {
        if (!owner || fired_dot_count >= Math::ToInt(elapsed / static_cast<float>(interval))) return;
        ++fired_dot_count;
        Tick();
    }

private:
    virtual void Tick() = 0;

    int32_t fired_dot_count = 0;
};

class SkillDOT_Normal final : public CountedDOT {
    void Tick() override { AttackProcessor::ExecuteDOTAttack(attackInfo, owner, isHOT, false); }
};

// Hits the opponents around the unit that carries it.
class SkillDOT_Target final : public CountedDOT {
    void Tick() override {
        const ActorRefs near = owner->actorSkill().GetTempTargets(attackInfo->GetAffectConditionParam2(),
                                                                  owner->GetActorTargetType());
        // The carrier is left out even if the search returns it.
        for (const Ref<Actor>& unit : near)
            if (unit != owner) AttackProcessor::ExecuteDOTAttack(attackInfo, unit, isHOT, false);
    }
};

class SkillDOT_HealEnergy final : public CountedDOT {
    void Tick() override { owner->actorSkill().IncreaseSkillEnergy(attackInfo->GetSkillPower()); }
};

class SkillDOT_HealByMaxHP final : public CountedDOT {
    // The skill power is a share of the maximum HP: 0.05 of 2000 heals 100. A negative result
    // becomes 1, but zero stays zero. No attacker is passed along.
    void Tick() override {
        ActorStatus& status = owner->actorStatus();
        const int32_t amount =
            Math::RoundToInt(attackInfo->GetSkillPower() * static_cast<float>(status.GetMaxHP()));
        status.AddDamage(HitType::Heal, amount < 0 ? 1 : amount, InfluenceType::None, nullptr);
    }
};

// Explodes once, when the affect's time is out; at once if it has none.
class SkillDOT_TimeBomb final : public SkillDOT {
    void Check(float, float remaining) override {
        if (remaining > 0 || _isSpent || !owner) return;
        // Set before the attack, so that a Check reached from within it cannot explode a second
        // time.
        _isSpent = true;
        const GDS_Actor& row = *owner->actorScript();
        owner->actorEffect().OnFireEffect({.sEffectName = "explosion_hit_01_red",
                                           .eBoneType = BONE_TYPE::Bip001_Spine,
                                           .eEffectAttachType = EFFECT_ATTACH_TYPE::ONCE_POSITION,
                                           .eEffectForwardType = EFFECT_FORWARD_TYPE::TEAM,
                                           .isInheritOwnerScale = true,
                                           .fAdjustmentPosition = 1,
                                           .fModelRadius = row.ActorRadius,
                                           .fModelScale = row.ModelScale,
                                           .eEventType = ANIMEVENT_TYPE::EFFECT});
        owner->actorSound().OnFireSound(
            FireSoundInfo::GetInfo(AssetBundleType::SoundCommon, "m_explosion_normal_small01", row.Bundle,
                                   GDE_SoundType::ActiveSkill, row.ActorGradeType, 1));
        AttackProcessor::ExecuteDOTAttack(attackInfo, owner, isHOT, false);
    }
};

Shared<SkillDOT> TickerFor(const AttackInfoAffect& info) {
    // The condition goes first: an affect of type Heal with the condition Heal_Energy gives energy
    // and gets no normal healing ticker.
    switch (info.GetAffectConditionType()) {
        case GDE_ConditionType::DoT_Area_Stack: return MakeShared<SkillDOT_Target>();
        case GDE_ConditionType::DoT_TimeBomb: return MakeShared<SkillDOT_TimeBomb>();
        case GDE_ConditionType::Heal_Energy: return MakeShared<SkillDOT_HealEnergy>();
        case GDE_ConditionType::HealByMaxHP: return MakeShared<SkillDOT_HealByMaxHP>();
        default: break;
    }
    const GDE_AffectType type = info.GetAffectType();
    if (Helper_Affect::IsDOTAffect(type) || Helper_Affect::IsHOTAffect(type))
        return MakeShared<SkillDOT_Normal>();
    // A plain buff or shield ends here, and DOTCreator passes the empty result on.
    return nullptr;
}

}  // namespace

void SkillDOT::Init(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim) {
    owner = victim;
    attackInfo = info;
    const bool isBomb = Helper_Affect::IsBombAffect(info->GetAffectType());
    // A bomb's interval is rounded up to whole seconds, so 2.3 becomes 3, and 0 becomes 1. The
    // lower limit keeps the counted Check from dividing by zero. Other types tick every second.
    interval = isBomb ? std::max(1, Math::CeilToInt(info->GetAffectConditionParam2())) : 1;
    isHOT = Helper_Affect::IsHOTAffect(info->GetAffectType());
}

void SkillDOT::Release() {
    owner = nullptr;
    attackInfo = nullptr;
}

Shared<SkillDOT> DOTCreator::Create(const Shared<AttackInfoAffect>& info, const Ref<Actor>& victim) {
    if (!info || !Stands(victim)) return nullptr;
    // The ticker comes without owner or attack, so Init must run before it is handed out.
    Shared<SkillDOT> ticker = TickerFor(*info);
    if (ticker) ticker->Init(info, victim);
    return ticker;
}
