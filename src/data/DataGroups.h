#pragma once

#include "core/Game.h"

#include <vector>

#include "core/util/OrderedMap.h"
#include "data/tables/DataRef.h"

// Lists by a key: an index over a table. Keys and lists keep the order in which they were filled.
template <class Key, class Value> class DataGroups {
public:
    using List = std::vector<Value>;

    // The list of a key, made when there is none yet.
    List& operator[](const Key& key) {
        List*& list = lists[key];
        if (list == nullptr) list = &MakePermanent<List>();
        return *list;
    }
    // Empty when the key has no list.
    DataRef<List> Find(const Key& key) const {
        const auto found = lists.find(key);
        return found == lists.end() ? nullptr : DataRef<List>(found->second);
    }

    auto begin() { return lists.begin(); }
    auto end() { return lists.end(); }

private:
    OrderedMap<Key, List*> lists;
};
