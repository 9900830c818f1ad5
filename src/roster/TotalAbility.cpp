/*
 * Keeps the ability sums of one unit twice over: in a grand total and in one set of sums per
 * source. Skills, talents, items and jewels are turned into pairs of type and value, which end in
 * IncreaseAbility; it books each pair in both places. That double entry lets ReleaseAbilityFrom
 * take a whole source out again without knowing its single contributions. Plain types are added
 * and subtracted, while reductions multiply the shares they leave. Apply has to come before the
 * Add methods, because it clears all sums.
 */
#include "roster/TotalAbility.h"

#include <algorithm>

#include "battle/combat/GameCalculation.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/platform/Log.h"
#include "engine/text/Format.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/ActorTalentData.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"

namespace {

using enum GDE_AbilityType;

constexpr float completeReduction = 100;

// The share that a reduction leaves: 20 percent leaves 0.8, 100 percent leaves 0.
float Remainder(float percent) { return 1 - percent * 0.01f; }

// Drops the sign of a negative reduction after logging it, so -20 counts as 20. A negative one
// would otherwise leave a share above 1 and raise what it should lower.
float Magnitude(GDE_AbilityType type, float value) {
    if (value >= 0) return value;
    Log::Error(FormatText("Multiplying Ability does not allow minus value: {0}: {1}", type, -value));
    return -value;
}

}  // namespace

// The two range tests rest on the order of the enum: a type inserted between their ends becomes a
// multiplying one without any change here.
bool TotalAbility::IsMultiplyRateType(GDE_AbilityType type) {
    return (type >= RatioTenacityReduction && type <= RatioMDmgReduction) ||
           type == RatioMoveSpeedReduction || type == RatioMeleeDmgReduction ||
           type == RatioRangedDmgReduction || type == RatioDragonDmgRediction ||
           (type >= RatioTenacityReductionMinus && type <= RatioResourceReductionMinus);
}

// Types in the list, and invalid ones, keep no decimals; every other valid type keeps two. A new
// type that should count in whole numbers has to be added to the list.
int32_t TotalAbility::GetMidPoint(GDE_AbilityType type) {
    constexpr GDE_AbilityType whole[] = {AddStr,
                                         AddDex,
                                         AddInt,
                                         AddVit,
                                         AddAtk,
                                         AddPdef,
                                         AddPdefByInt,
                                         AddAtkByInt,
                                         AddMdef,
                                         AddCritValue,
                                         AddHit,
                                         AddAvd,
                                         AddMaxResource,
                                         AddSkillCost,
                                         AddSkillRange,
                                         AddAlldef,
                                         RatioCritDmg,
                                         RatioBleedCritDmg,
                                         RatioBadConditionDmg,
                                         RatioCCDmg,
                                         RatioStr,
                                         RatioDex,
                                         RatioInt};
    return Helper_Ability::IsValidAbilityType(type) && std::ranges::count(whole, type) == 0 ? 2 : 0;
}

void TotalAbility::Clear() {
    _actorScript = nullptr;
    _total = {};
    _ability_by_fromType.fill({});
}

// Wipes what was collected before, so abilities added ahead of this call are lost.
void TotalAbility::Apply(const DataRef<GDS_Actor>& actorScript, int32_t, float, float, float, float, float,
                         float) {
    Clear();
    _actorScript = actorScript;
}

// The reference shows the live sums of the source and follows later changes. A value outside the
// array, such as End, makes at() throw.
const AbilityMap& TotalAbility::AbilityFrom(AbilityFromType from) const {
    return _ability_by_fromType.at(static_cast<size_t>(from)).values;
}

float TotalAbility::GetAbil(GDE_AbilityType type) const {
    // The type serves as an index into the map, so it is checked first.
    return Helper_Ability::IsValidAbilityType(type) ? _total.values[type] : 0;
}

// ---- Single values ----

void TotalAbility::Sums::SetReduction(GDE_AbilityType type, float partialValue, float completeCount) {
    // Stores the parts and derives the visible value from them. While at least one complete
    // reduction is in force the value is 100, whatever the partial ones amount to; when the last
    // one goes, the partial value shows again. The count never drops below 0.
    partial[type] = partialValue;
    complete[type] = std::max(completeCount, 0.0f);
    values[type] = completeCount > 0 ? completeReduction : partialValue;
}

// Reductions of 20 and 50 leave 0.8 * 0.5 = 0.4, so the value becomes 60. A reduction of 100 only
// raises the complete count and leaves the partial value alone, because multiplying by 0 would
// wipe out the others for good.
void TotalAbility::IncreaseAbility(AbilityFromType from, GDE_AbilityType type, float value) {
    if (!Helper_Ability::IsValidAbilityType(type)) return;
    const bool multiplies = IsMultiplyRateType(type);
    value = GameCalculation::GetRoundedFloat(value, GetMidPoint(type));
    if (multiplies) value = Magnitude(type, value);
    // The total and the source get the same change; ReleaseAbilityFrom relies on the two agreeing.
    for (Sums* sums : {&_total, &Source(from)}) {
        const float partial = sums->partial[type], complete = sums->complete[type];
        if (!multiplies)
            sums->values[type] += value;
        else if (value == completeReduction)
            sums->SetReduction(type, partial, complete + 1);
        else
            sums->SetReduction(type, 100 - Remainder(partial) * Remainder(value) * 100, complete);
    }
}

void TotalAbility::DecreaseAbility(AbilityFromType from, GDE_AbilityType type, float value) {
    if (!Helper_Ability::IsValidAbilityType(type)) return;
    const bool multiplies = IsMultiplyRateType(type);
    if (multiplies) value = Magnitude(type, value);
    for (Sums* sums : {&_total, &Source(from)}) {
        const float partial = sums->partial[type], complete = sums->complete[type];
        if (!multiplies)
            sums->values[type] -= value;
        else if (GameCalculation::GetRoundedFloat(value, 2) == completeReduction)
            sums->SetReduction(type, partial, complete - 1);
        else
            sums->SetReduction(type, 100 - Remainder(partial) / Remainder(value) * 100, complete);
    }
}

void TotalAbility::ReleaseAbilityFrom(AbilityFromType from) {
    // The source is emptied before the loop, so the product further down covers only the sources
    // that stay.
    const Sums released = std::exchange(Source(from), {});
    for (size_t i = 0; i < AbilityMap::size; ++i) {
        const auto type = static_cast<GDE_AbilityType>(i);
        if (released.values[type] == 0) continue;
        if (!IsMultiplyRateType(type)) {
            _total.values[type] -= released.values[type];
            continue;
        }
        // Rebuilds the partial reduction from the remaining sources instead of dividing. With 20
        // from one source and 50 from the released one, 0.8 is left and the total falls from 60 to
        // 20. Complete reductions are simply counted down by those of the source.
        float remainder = 1;
        for (const Sums& source : _ability_by_fromType) remainder *= Remainder(source.partial[type]);
        _total.SetReduction(type, 100 - remainder * 100, _total.complete[type] - released.complete[type]);
    }
}

// ---- What a unit has ----

void TotalAbility::IncreaseIfValid(AbilityFromType from, GDE_AbilityType type, float value) {
    if (AbilityFinder::IsValidAbil(type, value)) IncreaseAbility(from, type, value);
}

void TotalAbility::AddPassiveAbility(const std::vector<Shared<SkillInfo>>& skills) {
    for (const Shared<SkillInfo>& skill : skills) ApplyPassiveSkillAbility(skill->_equipSkillData);
}

void TotalAbility::ApplyPassiveSkillAbility(const Shared<ActorSkillData>& skilldata) {
    if (!skilldata) return;
    const auto from = AbilityFromType::PassiveSkill_Self;
    IncreaseIfValid(from, skilldata->GetPassiveAbilityType1(), skilldata->GetPassiveAbility1());
    IncreaseIfValid(from, skilldata->GetPassiveAbilityType2(), skilldata->GetPassiveAbility2());
}

// The bonus grows in step with the level: 1.5 per level gives 6 at level 4.
void TotalAbility::AddActorTalentAbils(const std::vector<Shared<ActorTalentData>>& talents) {
    for (const Shared<ActorTalentData>& talent : talents)
        IncreaseIfValid(AbilityFromType::Talent, talent->_script->BonusAbilityType,
                        talent->_script->BonusAbility * static_cast<float>(talent->_level));
}

void TotalAbility::AddItemAbility(const Shared<EquipItem>& item, bool isMax) {
    if (!item || !item->_info) return;
    const ServerDefItem& info = *item->_info;
    // The same expertise bonus goes into all five abilities of the item below.
    const int32_t bonus = isMax ? GameDB::ItemExpertiseMaxLevel : item->GetExpBonus(0);
    const auto add = [this](uint8_t type, float value) {
        IncreaseIfValid(AbilityFromType::EquipItem, static_cast<GDE_AbilityType>(type), value);
    };
    add(info.mainAbilityType, item->GetMainTotalAbility(bonus));
    add(info.primaryAbilityType, item->GetPrimaryTotalAbility(bonus));
    // The getter counts random abilities from 0, while the record numbers their types from 1.
    add(info.randomAbilityType1, item->GetRandomTotalAbility(0, bonus));
    add(info.randomAbilityType2, item->GetRandomTotalAbility(1, bonus));
    add(info.randomAbilityType3, item->GetRandomTotalAbility(2, bonus));
}

// Needs no validity test of its own, as JewelAbilities has already left out invalid pairs.
void TotalAbility::AddItemJewelAbility(const Shared<EquipItem>& item) {
    if (!item) return;
    for (const auto& [type, value] : JewelAbilities(*item))
        IncreaseAbility(AbilityFromType::EquipItemJewel, type, value);
}

std::vector<Ability> TotalAbility::JewelAbilities(const EquipItem& item) {
    std::vector<Ability> abilities;
    const int32_t sockets = item.GetNumOpeneSocket();
    // An item reporting more than three sockets yields no jewel abilities at all, not just those
    // of the first three.
    if (sockets > 3) return abilities;
    for (int32_t socket = 1; socket <= sockets; ++socket) {
        // Made anew for each socket, since GetAbiltyTypeValue leaves it untouched when there is no
        // jewel. A shared one would credit an empty socket with the jewel before it.
        Ability ability;
        GetAbiltyTypeValue(item._script->ItemPartsType, item.GetEquipJewel(socket), ability.eAbilType,
                           ability.fAbilValue);
        if (AbilityFinder::IsValidAbil(ability.eAbilType, ability.fAbilValue)) abilities.push_back(ability);
    }
    return abilities;
}

// A jewel row holds three pairs, for armour, weapons and accessories, and the kind of equipment
// picks one. The same jewel can therefore give different abilities in a helmet and in a ring.
void TotalAbility::GetAbiltyTypeValue(GDE_ItemPartsType partsType, const Shared<JewelItem>& jewel,
                                      GDE_AbilityType& type, float& value) {
    if (!jewel || !jewel->_script) return;
    const GDS_ItemJewel& row = *jewel->_script;
    switch (partsType) {
        case GDE_ItemPartsType::Helmet:
        case GDE_ItemPartsType::Chest:
        case GDE_ItemPartsType::Back: type = row.ArmorAbilityType, value = row.ArmorAbilityValue; break;
        case GDE_ItemPartsType::Weapon: type = row.WeaponAbilityType, value = row.WeaponAbilityValue; break;
        case GDE_ItemPartsType::Neck:
        case GDE_ItemPartsType::Ring:
            type = row.AccessoryAbilityType, value = row.AccessoryAbilityValue;
            break;
        default: break;
    }
}
