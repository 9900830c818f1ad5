#pragma once

#include "battle/actor/ActorHandle.h"
#include "battle/actor/ActorTypes.h"
#include "battle/combat/AttackTypes.h"
#include "data/tables/DataRef.h"
#include "data/tables/DesignEnums.h"
#include "engine/world/Object.h"
#include "roster/AbilityMap.h"
#include "roster/heroes/ActorBasicStat.h"

// A unit's health and break gauge, and what a change of them means: floating texts, the passive skills of a
// first death, dying. Energy is kept by the skill handle, shields by the affect handle.
class ActorStatus final : public ActorHandle {
public:
    explicit ActorStatus(Actor& owner) : ActorHandle(owner, ActorHandleType::Status) {}
    bool Init() override;
    void Update(float _delta_time) override;

    void InitDefaultStat(int32_t level, const DataRef<GDS_Actor>& row);
    void InitDefaultStatus(int32_t defaultHP);  // below 1: full health
    void UpdateDefaultStatus() { UpdateMaxHP(); }
    // Health rises with the maximum and is only cut by a falling one. True when the maximum changed.
    bool UpdateMaxHP();

    int32_t GetMaxHP() const { return _maxHP; }
    int32_t GetCurHP() const { return _curHP; }
    float GetCurHPRatio() const;
    // The amount is final; HitType::Heal adds it. Ignored unless the battle is playing.
    void AddDamage(HitType hitType, int32_t amount, InfluenceType influenceType, const Ref<Actor>& attacker);
    void SetCurHP(int32_t value, bool applyImmediately, const Ref<Actor>& attacker);  // 0 kills
    void SetZeroHP();                                                                 // does not
    void Revive();
    void PrintInfluence(HitType hitType, int32_t value, InfluenceType influenceType);
    void IncreaseDeath() { ++death_count; }
    int32_t DeathCount() const { return death_count; }
    void SetPhase(int32_t phase) { _phase = phase; }
    int32_t GetPhase() const { return _phase; }

    bool IsHasBreakGauge() const { return GetMaxBreak() > 0; }
    float GetMaxBreak() const;
    float GetCurBreak() const { return _breakTrigger; }
    float GetBreakRatio() const;
    void InitBreakTrigger();
    void IncBreakTrigger(float amount);
    void DecBreakTrigger(float amount);  // breaks the unit when it empties the gauge
    void FireBreakTrigger();

    bool IsHasSkillGauge() const;
    void IncreaseEnergy(float amount);
    void UseEnergy(float cost);

    float GetAbil(GDE_AbilityType type) const;
    const AbilityMap& abil() const;
    float GetAllBaseAbil() const;
    float GetAttackPower() const;
    float GetMagicPower() const { return GetAttackPower(); }
    float GetPDefense() const;
    float GetAttackSpeed() const;  // seconds from one normal attack to the next
    float GetMoveSpeed() const;
    float GetAttackRange() const { return 1.0f; }
    int32_t GetActionRange() const { return 1; }

    // A unit's values do not depend on its side.
    void OnChangedActorType(ActorType) {}
    void ChangePlayerStat(ActorType) {}
    void UpdatePlayerStat_All() {}

    ActorBasicStat basicStat;
    float reviveHpRegenPercent = 0;  // what Revive gives back; 1 is all

    // Who struck it last, and with which skill: the kill is theirs, however it dies.
    struct LastBlow {
        int32_t attackerID = 0;
        int32_t skillID = 0;
    } lastBlow;

private:
    void OnChangedAbility(const Ref<Actor>& unit, GDE_AbilityType type, float before, float after);
    void OnOutOfHealth(const Ref<Actor>& attacker);
    void FireDeathPassives(const Ref<Actor>& attacker);
    bool TryRevivePassive();
    void UpdateBreak(float _delta_time);
    void TellHP(bool applyImmediately);
    void TellBreak();

    int32_t death_count = 0;
    int32_t _curHP = 1;
    int32_t _maxHP = 1;
    float _breakTrigger = 100;
    float _preBreakTrigger = 100;
    float _breakRegenTime = 1;
    int32_t _phase = 1;
};
