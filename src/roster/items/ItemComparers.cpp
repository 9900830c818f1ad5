/*
 * Orders the lists of the item screens by comparing a tuple of the main traits first and breaking
 * ties one by one after it. The pointers and their _script must not be null. Entries that tie on
 * everything compare false both ways, as the standard sorts require.
 */
#include "roster/items/ItemComparers.h"

#include <tuple>

#include "data/ProgramItemScript.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItem.h"
#include "roster/items/JewelItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/RuneItem.h"

namespace {

// The main ability's total if the server record names one, else the primary ability's, both at the
// item's present expertise bonus.
float ShownAbility(const EquipItem& item) {
    const bool hasMain = item._info && item._info->mainAbilityType != 0;
    const int32_t bonus = item.GetExpBonus(0);
    return hasMain ? item.GetMainTotalAbility(bonus) : item.GetPrimaryTotalAbility(bonus);
}

}  // namespace

bool EquipItemComparer::operator()(const Shared<EquipItem>& left, const Shared<EquipItem>& right) const {
    const EquipItem& l = *left;
    const EquipItem& r = *right;
    const auto key = [](const EquipItem& a) {
        return std::tuple(a.isNew, a.IsOwner(), a._script->ItemGradeType, a.CurLevel());
    };
    // Tuples compare from left to right and the greater goes first, so a new item of low grade
    // still precedes a worn one of high grade that is not new.
    if (key(l) != key(r)) return key(l) > key(r);
    const float leftAbility = ShownAbility(l);
    const float rightAbility = ShownAbility(r);
    if (leftAbility != rightAbility) return leftAbility > rightAbility;
    // Here the lower id goes first, unlike in the other comparers.
    return l._script->ID < r._script->ID;
}

bool RuneItemComparer::operator()(const Shared<RuneItem>& left, const Shared<RuneItem>& right) const {
    const auto key = [](const RuneItem& a) { return std::tuple(a.isNew, a.IsOwner(), a._level); };
    if (key(*left) != key(*right)) return key(*left) > key(*right);
    // Class runs upwards although the key before it runs downwards.
    if (left->_script->ActorClassType != right->_script->ActorClassType)
        return left->_script->ActorClassType < right->_script->ActorClassType;
    return left->_script->ID > right->_script->ID;
}

bool JewelItemComparer::operator()(const Shared<JewelItem>& left, const Shared<JewelItem>& right) const {
    return left->_script->ID > right->_script->ID;
}

bool MaterailItemComparer::operator()(const Shared<MaterialItem>& left,
                                      const Shared<MaterialItem>& right) const {
    return left->_script->ID > right->_script->ID;
}
