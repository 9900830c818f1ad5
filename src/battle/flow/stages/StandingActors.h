#pragma once

#include <iterator>
#include <vector>

#include "core/Game.h"
#include "engine/world/Object.h"

class Actor;

// A view of those in a stage's list who are on the field and not dying. Each is looked at when his turn comes, so
// whoever falls or is summoned during the walk counts as he is then.
class StandingActors {
public:
    using List = std::vector<Ref<Actor>>;

    class Iterator {
    public:
        using value_type = Ref<Actor>;
        using difference_type = ptrdiff_t;

        Iterator() = default;
        explicit Iterator(const List& list) : _list(&list) { SkipFallen(); }
        Ref<Actor> operator*() const { return (*_list)[_index]; }
        Iterator& operator++();
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return _index >= _list->size(); }

    private:
        void SkipFallen();

        const List* _list = nullptr;
        size_t _index = 0;
    };

    explicit StandingActors(const List& list) : _list(&list) {}
    Iterator begin() const { return Iterator(*_list); }
    std::default_sentinel_t end() const { return {}; }

    // Empty when none fits.
    template <class Fits> Ref<Actor> First(const Fits& fits) const {
        for (const Ref<Actor>& unit : *this)
            if (fits(*unit)) return unit;
        return nullptr;
    }

private:
    const List* _list;
};
