#include "Drop.h"

#include "data/GameDB.h"
#include "data/tables/RewardTables.h"

std::optional<Drop> DrawDrop(GameRules& rules, int32_t listID, int32_t level) {
    const DataRows<GDS_RewardList> entries = rules.tables.FindRewardList(listID);
    if (entries.empty()) return {};
    const GDS_RewardList& entry = *Draw(rules, entries, [](const auto& each) { return each->DropProb; });
    const int32_t lowest = (entry.ItemLevel > 0 ? entry.ItemLevel : level) - entry.ItemLevelRangeMinus;
    return Drop{entry.RewardType, entry.Reward, entry.Count,
                lowest + rules.Roll(entry.ItemLevelRangePlus + entry.ItemLevelRangeMinus + 1)};
}
