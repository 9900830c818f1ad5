#pragma once

#include <optional>
#include <vector>

#include "GameRules.h"
#include "data/tables/DesignEnums.h"

// One of the entries, each as likely as its weight says.
template <class Entry, class Weight>
const Entry& Draw(GameRules& rules, const std::vector<Entry>& entries, Weight weightOf) {
    int32_t total = 0;
    for (const Entry& entry : entries) total += weightOf(entry);
    int32_t roll = rules.Roll(total);
    for (const Entry& entry : entries) {
        roll -= weightOf(entry);
        if (roll < 0) return entry;
    }
    return entries.front();
}

struct Drop {
    GDE_RewardType type;
    int32_t id;
    int32_t count;
    int32_t level;
};

// From a list of RewardList, around `level` where its row names none. Nothing from an empty list.
std::optional<Drop> DrawDrop(GameRules& rules, int32_t listID, int32_t level);
