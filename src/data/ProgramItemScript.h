#pragma once

#include "core/Game.h"

#include <string>

#include "data/tables/ItemTables.h"

// One piece of equipment as the game uses it. GameDB makes one for every row of the equipment table; all
// users share it.
struct ProgramItemScript : GDS_ItemEquip {
    ProgramItemScript() = default;
    explicit ProgramItemScript(const GDS_ItemEquip& row) : GDS_ItemEquip(row), ReinForceID(row.ReinforceID) {}

    // What a hero wears on an empty slot.
    bool IsDefaultItem() const;
    bool IsAccessory() const { return IsAccessory(ItemPartsType); }
    // Of the best rings a hero wears only one of each design.
    bool IsTwinOf(const ProgramItemScript& worn) const {
        return ID == worn.ID && ItemGradeType >= GDE_ItemGradeType::Legendary;
    }

    // Empty when heroes of that class cannot wear it.
    const std::string& GetModelFile(GDE_ActorClassType classType) const;
    bool CheckActorClassType(GDE_ActorClassType classType) const { return !GetModelFile(classType).empty(); }

    std::string GetDebugString() const;  // one line for developers

    // Where a part is worn and what is worn there: both rings belong to one part, whose slot is the first of
    // them. None for what has no counterpart.
    static GDE_ItemPartsType GetPartsType(GDE_ItemSlotType slotType);
    static GDE_ItemSlotType GetSlotType(GDE_ItemPartsType partsType);
    static bool IsArmor(GDE_ItemPartsType partsType);
    static bool IsAccessory(GDE_ItemPartsType partsType);

    int32_t ReinForceID = 0;

    // No table fills these.
    GDE_ItemType ItemType = GDE_ItemType::ActorFragment;
    std::string Localize_Tooltip_Key;
    int32_t Grade = 0;
    int32_t Param = 0;
    int32_t Param2 = 0;
};
