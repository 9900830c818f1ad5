/*
 * Works out the level, experience limit and ability values of an item from two sources: the script
 * row, with its ability groups and basic experience limit, and the server's record in _info, with
 * level, experience, ability rolls and jewels. Without a record the item reads as level 0,
 * unlocked, with no jewels and no main, primary or random ability. The ability getters all end in
 * TotalAbility, which counts from the base level. Bonus levels, such as those from GetExpBonus,
 * have to be passed in by the caller.
 */
#include "roster/items/EquipItem.h"

#include <cmath>

#include "battle/combat/GameCalculation.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "engine/math/Math.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"

void EquipItem::SetOwner(uint64_t owner, GDE_ItemSlotType slot) {
    _ownerID = owner;
    _slot = slot;
}

bool EquipItem::IsLock() const { return _info && _info->islock != 0; }

void EquipItem::SetIsLock(bool isLock) {
    if (_info) _info->islock = isLock ? 1 : 0;
}

const std::string& EquipItem::GetModelFile(GDE_ActorClassType classType) const {
    static const std::string none;
    return _script ? _script->GetModelFile(classType) : none;
}

// ---- Level ----

int32_t EquipItem::baseLevel() const { return _info ? _info->level : 0; }

int32_t EquipItem::ItemMaxExp() const {
    if (!_script) return 0;
    // The limit grows by a fixed factor for each level above 1, so level 1 has exactly MaxExp.
    // With MaxExp 50 and an increase of 0.5, level 3 gives 50 * 1.5 * 1.5 = 112.5, rounded up to
    // 113.
    const float growth = std::pow(1 + GameDB::ItemEquipExpInc, static_cast<float>(baseLevel() - 1));
    return Math::CeilToInt(static_cast<float>(_script->MaxExp) * growth);
}

int32_t EquipItem::GetExpBonus(int32_t exp) const {
    if (!_script || !_info) return 0;
    if (exp == 0) exp = _info->exp;
    const int32_t maxExp = ItemMaxExp();
    // A limit below 1 counts as 0 percent, which also avoids dividing by zero.
    const float percent = maxExp < 1 ? 0 : static_cast<float>(exp) / static_cast<float>(maxExp) * 100;
    int32_t bonus = 0;
    // Each step that is reached adds the same number of levels, and they add up. If the steps were
    // 20, 40, 60, 80 and 100 with one level each, 65 percent would give 3.
    for (const int32_t step :
         {GameDB::ItemExpertisePercent1, GameDB::ItemExpertisePercent2, GameDB::ItemExpertisePercent3,
          GameDB::ItemExpertisePercent4, GameDB::ItemExpertisePercent5})
        if (percent >= static_cast<float>(step)) bonus += GameDB::ItemExpertiseBonusLevel;
    return bonus;
}

int32_t EquipItem::CurLevel() const { return _info ? _info->level + GetExpBonus(0) : 0; }

// ---- Abilities ----

float EquipItem::TotalAbility(int32_t groupID, GDE_AbilityType type, int32_t value,
                              int32_t bonusLevel) const {
    // The rolled value is a percentage on top of the group's ability at that level: with 200 from
    // the table, a value of 50 gives 300 and a value of 0 leaves 200. Bonus levels change only the
    // table part.
    return GameCalculation::GetBaseLevelAbility(groupID, type, baseLevel() + bonusLevel, 0) *
           (static_cast<float>(value) * 0.01f + 1);
}

float EquipItem::GetMainTotalAbility(int32_t bonusLevel) const {
    if (!_info) return 0;
    return TotalAbility(_script->MainAbilityGroupID, static_cast<GDE_AbilityType>(_info->mainAbilityType),
                        _info->mainAbilityValue, bonusLevel);
}

float EquipItem::GetPrimaryTotalAbility(int32_t bonusLevel) const {
    if (!_info) return 0;
    // Only this getter rounds; GetEnchantPrimaryTotalAbility returns the plain number for the same
    // roll. A result of 0.3 would round to 0 and is raised to 1.
    const float value = Math::Round(GetEnchantPrimaryTotalAbility(
        static_cast<GDE_AbilityType>(_info->primaryAbilityType), _info->primaryAbilityValue, bonusLevel));
    return value == 0 ? 1 : value;
}

float EquipItem::GetRandomTotalAbility(int32_t randomIndex, int32_t bonusLevel) const {
    // The count decides, not the fields: with a count of 2, index 2 gives 0 whatever its fields
    // hold. A negative index ends in the default case.
    if (!_info || randomIndex >= _info->randomAbilityCount) return 0;
    uint8_t type;
    int16_t value;
    switch (randomIndex) {
        case 0: type = _info->randomAbilityType1, value = _info->randomAbilityValue1; break;
        case 1: type = _info->randomAbilityType2, value = _info->randomAbilityValue2; break;
        case 2: type = _info->randomAbilityType3, value = _info->randomAbilityValue3; break;
        default: return 0;
    }
    return GetEnchantRandomTotalAbility(static_cast<GDE_AbilityType>(type), value, bonusLevel);
}

float EquipItem::GetEnchantPrimaryTotalAbility(GDE_AbilityType abilType, int16_t value,
                                               int32_t bonusLevel) const {
    return TotalAbility(_script->PrimaryAbilityGroupID, abilType, value, bonusLevel);
}

float EquipItem::GetEnchantRandomTotalAbility(GDE_AbilityType abilType, int16_t value,
                                              int32_t bonusLevel) const {
    return TotalAbility(_script->RandomAbilityGroupID, abilType, value, bonusLevel);
}

void EquipItem::SetSelectAbilList(const ServerList<ServerDefAbility>& list) {
    // Cleared first, so a reply without a list leaves no offers from an earlier enchantment.
    selectAbilList.clear();
    if (list) selectAbilList = *list;
}

// ---- Jewels ----

Shared<JewelItem> EquipItem::GetEquipJewel(int32_t slotIdx) const {
    if (!_info) return {};
    switch (slotIdx) {
        case 1: return JewelItemMgr::Instance()->GetEquipJewel(_info->jewelSlotID1);
        case 2: return JewelItemMgr::Instance()->GetEquipJewel(_info->jewelSlotID2);
        case 3: return JewelItemMgr::Instance()->GetEquipJewel(_info->jewelSlotID3);
        // A number outside 1 to 3 yields a newly made jewel, so testing the result for empty does
        // not reveal a wrong number.
        default: return MakeShared<JewelItem>();
    }
}

int32_t EquipItem::GetNumOpeneSocket() const { return _info ? _info->jewelSlotCount : 0; }
