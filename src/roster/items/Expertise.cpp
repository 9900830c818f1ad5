/*
 * Turns experience into an expertise level and a gauge position, by placing its percentage of the
 * item's maximum between two thresholds.
 */
#include "roster/items/Expertise.h"

#include <algorithm>

#include "data/GameDB.h"
#include "engine/math/Math.h"
#include "net/packets/ServerRecords.h"
#include "roster/items/EquipItem.h"

Expertise Expertise::Of(const EquipItem& item) { return Of(item, item._info ? item._info->exp : 0); }

Expertise Expertise::Of(const EquipItem& item, int32_t exp) {
    const int32_t steps[] = {0,
                             GameDB::ItemExpertisePercent1,
                             GameDB::ItemExpertisePercent2,
                             GameDB::ItemExpertisePercent3,
                             GameDB::ItemExpertisePercent4,
                             GameDB::ItemExpertisePercent5};
    const auto maxExp = static_cast<float>(item.ItemMaxExp());
    const float percent = maxExp > 0 ? static_cast<float>(exp) * 100 / maxExp : 0;
    // Without experience the level is 0 and GetExpBonus is not asked.
    const int32_t level = exp > 0 ? item.GetExpBonus(exp) : 0;
    // Leaves before steps is indexed with a level outside the table.
    if (level < 0 || level > 5) return {level, 0};
    // Level 5 has no next threshold, so its gauge runs from 0 to the last one. With thresholds of
    // 20 and 40 for levels 1 and 2, 30 percent at level 1 fills half.
    const int32_t from = level == 5 ? 0 : steps[level], to = steps[std::min(level + 1, 5)];
    return {level, Math::InverseLerp(static_cast<float>(from), static_cast<float>(to), percent)};
}

bool Expertise::IsMax() const { return level == GameDB::ItemExpertiseMaxLevel; }
