#pragma once

#include "core/Game.h"

#include <cstddef>
#include <deque>
#include <functional>
#include <typeinfo>
#include <utility>
#include <vector>

#include "engine/world/Shared.h"

// Points at static game data: a design record, a definition made from one, or a list of them. May be empty;
// `->` on an empty one throws. What it points at never changes and lives as long as the process, so it may
// be kept anywhere, also across a restart of the game.
template <class T> class DataRef {
public:
    DataRef() = default;
    DataRef(std::nullptr_t) {}
    explicit DataRef(const T* data) : data(data) {}

    const T* Get() const { return data; }
    explicit operator bool() const { return data != nullptr; }
    const T* operator->() const { return Checked(); }
    const T& operator*() const { return *Checked(); }

    bool operator==(const DataRef& other) const = default;
    bool operator==(std::nullptr_t) const { return data == nullptr; }

private:
    const T* Checked() const {
        if (data == nullptr) ThrowEmptyReference(typeid(T).name());
        return data;
    }

    const T* data = nullptr;
};

template <class T> using DataRows = std::vector<DataRef<T>>;

// A new object for DataRefs to point at: nothing ever destroys it.
template <class T, class... Args> T& MakePermanent(Args&&... args) {
    static std::deque<T>& all = *new std::deque<T>;
    return all.emplace_back(std::forward<Args>(args)...);
}

template <class T> struct std::hash<DataRef<T>> {
    size_t operator()(const DataRef<T>& value) const { return std::hash<const T*>()(value.Get()); }
};
