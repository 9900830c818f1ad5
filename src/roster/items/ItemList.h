#pragma once

#include <algorithm>
#include <iterator>
#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"

// What the stores of owned items have in common: lists in the order of arrival, with serials in `_serialID`.
namespace ItemList {

template <class Item, class Fits>
Shared<Item> First(const std::vector<Shared<Item>>& items, const Fits& fits) {
    const auto found = std::ranges::find_if(items, [&](const auto& item) { return fits(*item); });
    return found == items.end() ? nullptr : *found;
}

template <class Item> Shared<Item> Find(const std::vector<Shared<Item>>& items, uint64_t serial) {
    return First(items, [&](const Item& item) { return item._serialID == serial; });
}

template <class Item, class Fits>
std::vector<Shared<Item>> Where(const std::vector<Shared<Item>>& items, const Fits& fits) {
    std::vector<Shared<Item>> found;
    std::ranges::copy_if(items, std::back_inserter(found), [&](const auto& item) { return fits(*item); });
    return found;
}

// The last one with that serial. False when there is none.
template <class Item> bool Delete(std::vector<Shared<Item>>& items, uint64_t serial) {
    const auto found = std::find_if(items.rbegin(), items.rend(),
                                    [&](const auto& item) { return item->_serialID == serial; });
    if (found == items.rend()) return false;
    items.erase(std::next(found).base());
    return true;
}

}  // namespace ItemList
