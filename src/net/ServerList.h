#pragma once

#include <vector>

#include "core/Game.h"
#include "engine/world/Shared.h"

// A list of records in a reply. No list differs from an empty one, and the records live on in the stores that
// take them over.
template <class T> using ServerList = Shared<std::vector<Shared<T>>>;

// For walking a list that may be absent.
template <class T> const std::vector<T>& Entries(const engine::Shared<std::vector<T>>& list) {
    static const std::vector<T> none;
    return list ? *list : none;
}
