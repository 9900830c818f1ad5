#pragma once

#include "battle/combat/GameCalculation.h"
#include "roster/TotalAbility.h"

class ActorData;
class LobbyActor;
struct BattleActorData;

// The stats of a hero, or of a monster of a lineup, outside battle. Every Init starts afresh, so one object
// serves any number of calculations; the item screens compare two of them.
class LobbyActor_Status {
public:
    void Init(const DataRef<GDS_Actor>& actorscript, uint64_t actorSerial);  // without the leader skill
    // As if the hero wore `item`, which may be empty; isMax: at full expertise. The slot counts for rings only.
    void Init(const LobbyActor& owner, const Shared<EquipItem>& item, bool isMax, bool isSlotChange,
              GDE_ItemSlotType slotType);
    void Init(const Shared<ActorData>& owner, const Shared<EquipItem>& item, bool isMax, bool isSlotChange,
              GDE_ItemSlotType slotType);
    void Init(const BattleActorData& owner);
    // Takes the jewels of an item out of a preview with that item.
    void UnEquipJewel(const Shared<EquipItem>& item, GDE_ItemSlotType slotType);
    // In place of the one before. An empty one leaves the maximum health as it is.
    void ApplyLeaderSkill(const DataRef<ProgramSkillScript>& script);
    void ApplyLeaderSkill(const Shared<ActorSkillData>& skilldata);
    bool UpdateMaxHP();  // always false

    // `value` is the difficulty for the two ratings.
    float GetPreviewAbility(PreviewAbilType type, float value);
    float GetMaxHP() const { return static_cast<float>(_maxHP); }
    float GetMaxResource();
    float GetStrength() const { return GameCalculation::GetBaseStr(_actorScript, _level, abil()); }
    float GetDex() const { return GameCalculation::GetBaseDex(_actorScript, _level, abil()); }
    float GetInt() const { return GameCalculation::GetBaseInt(_actorScript, _level, abil()); }
    float GetVitality() const { return GameCalculation::GetBaseVit(_actorScript, _level, abil()); }
    float GetAttackPower() const { return GameCalculation::Atk(_actorScript, _level, abil()); }
    float GetHit() const { return GameCalculation::GetHit(basicStat, abil()); }
    float GetHitRate() const { return GetHit(); }
    float GetAvoid() const { return GameCalculation::GetAvoid(basicStat, abil()); }
    float GetAvoidRate() const { return GetAvoid(); }
    // The two defences, despite their names.
    float GetPhysicalDamageRate() const { return GameCalculation::GetPDefense(basicStat, abil()); }
    float GetMagicalDamageRate() const { return GameCalculation::GetMDefense(basicStat, abil()); }
    float GetCriticalRate() const { return GameCalculation::GetCriticalRate(basicStat, abil()); }
    float GetCriticalDamageRate() const { return GameCalculation::GetCriticalDamageRate(basicStat, abil()); }
    float GetHasteRate() const { return GameCalculation::GetHaste(_actorScript, _level, abil()); }
    float GetResource() const { return GameCalculation::GetResource(_actorScript, _level, abil()); }
    float GetEnergyRegenRate() const { return GameCalculation::GetEnergyRegenRate(basicStat, abil()); }
    float GetCoolRate() const { return GameCalculation::GetCooltime(_actorScript, _level, abil()); }
    float GetTenacity() const { return GameCalculation::GetTenacity(_actorScript, _level, abil()); }
    float GetCombatDamage(float value) const {
        return GameCalculation::GetCombatDmg(basicStat, abil(), value);
    }
    float GetCombatArmor(float value) const {
        return GameCalculation::GetCombatArmor(basicStat, abil(), value);
    }

    const TotalAbility& totalAbility() const { return _totalAbility; }

private:
    const AbilityMap& abil() const { return _totalAbility.total_ability(); }
    void Begin(const DataRef<GDS_Actor>& row, int32_t level, const Shared<ActorData>& hero);
    void Calculate(const DataRef<GDS_Actor>& row, const Shared<ActorData>& hero,
                   const Shared<EquipItem>& candidate, bool isMax, GDE_ItemSlotType slotType);
    std::vector<Shared<EquipItem>> WornWith(const Shared<EquipItem>& candidate,
                                            GDE_ItemSlotType slotType) const;
    void AddPassiveSkill(const Shared<ActorSkillData>& skill);

    DataRef<GDS_Actor> _actorScript;
    int32_t _level = 1;
    ActorBasicStat basicStat;
    int32_t _maxHP = 1;
    int32_t _maxResource = 0;
    std::weak_ptr<ActorData> _actordata;  // a hero owns the calculation of its own stats
    TotalAbility _totalAbility;
};
