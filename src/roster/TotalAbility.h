#pragma once

#include <array>
#include <vector>

#include "data/tables/DataRef.h"
#include "engine/world/Shared.h"
#include "roster/Helper_Ability.h"

class ActorSkillData;
class EquipItem;
class JewelItem;
class SkillInfo;
struct ActorTalentData;
struct GDS_Actor;

// All abilities of one unit, summed by type, and what each source has given to them. A unit in battle has one
// and so has every calculation of the hero screens; the formulas of GameCalculation read the totals.
//
// Most types add up. Reductions multiply what they leave: two of 20 make 36.
class TotalAbility {
public:
    static void InitAbil(AbilityMap& abil) { abil = {}; }
    static void ResetAbil(AbilityMap& abil) { abil = {}; }
    static void ClearAbilityAt(AbilityMap& abil) { ResetAbil(abil); }
    static bool IsMultiplyRateType(GDE_AbilityType type);
    static int32_t GetMidPoint(GDE_AbilityType type);  // the decimals that count: 0 or 2

    void Clear();
    // Starts afresh for a unit. Its level and the ratios of the field have no share in the totals.
    void Apply(const DataRef<GDS_Actor>& actorScript, int32_t level, float ratioAttackPower = 0,
               float ratioMagicPower = 0, float ratioMaxHP = 0, float ratioEnergyRegen = 0,
               float ratioDefense = 0, float ratioResist = 0);

    const AbilityMap& total_ability() const { return _total.values; }
    void SetTotal_ability(const AbilityMap& abil) { _total = {abil, abil, {}}; }
    const AbilityMap& AbilityFrom(AbilityFromType from) const;
    float GetAbil(GDE_AbilityType type) const;  // 0 for an invalid type
    float GetAllBaseAbil() const { return 0; }

    // Invalid types are ignored. Only what comes in is rounded to the decimals of its type.
    void IncreaseAbility(AbilityFromType from, GDE_AbilityType type, float value);
    void DecreaseAbility(AbilityFromType from, GDE_AbilityType type, float value);
    void ReleaseAbilityFrom(AbilityFromType from);  // all that this source has given

    // ---- What a unit has. Empty references add nothing. ----

    void AddPassiveAbility(const std::vector<Shared<SkillInfo>>& skills);
    void ApplyPassiveSkillAbility(const Shared<ActorSkillData>& skilldata);
    void AddActorTalentAbils(const std::vector<Shared<ActorTalentData>>& talents);
    void AddItemAbility(const Shared<EquipItem>& item, bool isMax);  // isMax: as at full expertise
    void AddItemJewelAbility(const Shared<EquipItem>& item);
    // What a jewel gives in that kind of equipment; other kinds leave `type` and `value` as they are.
    static void GetAbiltyTypeValue(GDE_ItemPartsType partsType, const Shared<JewelItem>& jewel,
                                   GDE_AbilityType& type, float& value);
    static std::vector<Ability> JewelAbilities(const EquipItem& item);  // in the order of its sockets

private:
    // Reductions of 100 leave nothing that could be divided out again, so they are counted beside the others.
    struct Sums {
        AbilityMap values;
        AbilityMap partial;
        AbilityMap complete;

        void SetReduction(GDE_AbilityType type, float partialValue, float completeCount);
    };

    Sums& Source(AbilityFromType from) { return _ability_by_fromType.at(static_cast<size_t>(from)); }
    void IncreaseIfValid(AbilityFromType from, GDE_AbilityType type, float value);

    Sums _total;
    std::array<Sums, static_cast<size_t>(AbilityFromType::End)> _ability_by_fromType;
    DataRef<GDS_Actor> _actorScript;
};
