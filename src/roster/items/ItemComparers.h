#pragma once

#include "core/Game.h"
#include "engine/world/Shared.h"

class EquipItem;
class JewelItem;
class MaterialItem;
class RuneItem;

// How the item screens sort: true when `left` goes first. What is new comes first, then what is worn.
//
//     std::ranges::stable_sort(runes, RuneItemComparer());

struct EquipItemComparer {
    bool operator()(const Shared<EquipItem>& left, const Shared<EquipItem>& right) const;
};

struct RuneItemComparer {
    bool operator()(const Shared<RuneItem>& left, const Shared<RuneItem>& right) const;
};

struct JewelItemComparer {
    bool operator()(const Shared<JewelItem>& left, const Shared<JewelItem>& right) const;
};

struct MaterailItemComparer {
    bool operator()(const Shared<MaterialItem>& left, const Shared<MaterialItem>& right) const;
};
