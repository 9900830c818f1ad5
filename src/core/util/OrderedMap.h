#pragma once

#include <cstddef>
#include <deque>
#include <initializer_list>
#include <unordered_map>
#include <utility>

// A map that is walked in the order in which its keys came. Adding leaves references to its values as they are.
template <class Key, class Value> class OrderedMap {
    using Entries = std::deque<std::pair<Key, Value>>;

public:
    using mapped_type = Value;
    using value_type = typename Entries::value_type;
    using iterator = typename Entries::iterator;
    using const_iterator = typename Entries::const_iterator;

    OrderedMap() = default;
    OrderedMap(std::initializer_list<value_type> list) {
        for (const auto& [key, value] : list) emplace(key, value);
    }

    iterator begin() { return entries.begin(); }
    iterator end() { return entries.end(); }
    const_iterator begin() const { return entries.begin(); }
    const_iterator end() const { return entries.end(); }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }

    iterator find(const Key& key) { return begin() + PlaceOf(key); }
    const_iterator find(const Key& key) const { return begin() + PlaceOf(key); }
    bool contains(const Key& key) const { return places.contains(key); }

    const Value& at(const Key& key) const { return entries.at(static_cast<size_t>(PlaceOf(key))).second; }
    Value& operator[](const Key& key) { return emplace(key, Value()).first->second; }
    // Changes nothing when the key is there already.
    std::pair<iterator, bool> emplace(const Key& key, Value value) {
        const bool isNew = places.try_emplace(key, std::ssize(entries)).second;
        if (isNew) entries.emplace_back(key, std::move(value));
        return {find(key), isNew};
    }
    size_t erase(const Key& key) {
        const auto found = find(key);
        if (found == end()) return 0;
        const std::ptrdiff_t gone = found - begin();
        places.erase(key);  // first, as the key may be the entry's own
        entries.erase(found);
        for (auto& [other, place] : places) place -= place > gone;
        return 1;
    }
    void clear() { *this = {}; }

private:
    std::ptrdiff_t PlaceOf(const Key& key) const {
        const auto found = places.find(key);
        return found == places.end() ? std::ssize(entries) : found->second;
    }

    Entries entries;
    std::unordered_map<Key, std::ptrdiff_t> places;
};
