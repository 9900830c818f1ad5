#pragma once

#include <array>

#include "core/Game.h"
#include "data/tables/DesignEnums.h"
#include "net/packets/ServerRecords.h"

// Where an equipment preset keeps the item of a slot. Other slots have no place in it.
struct PresetField {
    GDE_ItemSlotType slot;
    uint64_t ServerDefHeroPreset::*item;
};

inline constexpr std::array<PresetField, 7> presetFields{{
    {GDE_ItemSlotType::Weapon, &ServerDefHeroPreset::weapon},
    {GDE_ItemSlotType::Helmet, &ServerDefHeroPreset::helmet},
    {GDE_ItemSlotType::Chest, &ServerDefHeroPreset::chest},
    {GDE_ItemSlotType::Back, &ServerDefHeroPreset::back},
    {GDE_ItemSlotType::Neck, &ServerDefHeroPreset::neck},
    {GDE_ItemSlotType::Ring1, &ServerDefHeroPreset::ring1},
    {GDE_ItemSlotType::Ring2, &ServerDefHeroPreset::ring2},
}};

// Null for a slot without a place.
inline uint64_t* ItemIn(ServerDefHeroPreset& preset, GDE_ItemSlotType slot) {
    for (const PresetField& field : presetFields)
        if (field.slot == slot) return &(preset.*field.item);
    return nullptr;
}

inline bool HoldsItem(const ServerDefHeroPreset& preset, uint64_t serial) {
    for (const PresetField& field : presetFields)
        if (preset.*field.item == serial) return true;
    return false;
}
