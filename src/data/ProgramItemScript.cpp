/*
 * Matches equipment to hero classes and to the slots it is worn in. The class check in the header
 * rests on GetModelFile, where an empty file name means that the class cannot wear the piece. The
 * slot and part conversions are plain switches that depend only on their argument, and they are
 * not exact inverses, because several slots can share one part.
 */
#include "data/ProgramItemScript.h"

#include "data/GameDB.h"

bool ProgramItemScript::IsDefaultItem() const {
    return ID == GameDB::DefaultChestItemID || ID == GameDB::DefaultHeadItemID;
}

const std::string& ProgramItemScript::GetModelFile(GDE_ActorClassType classType) const {
    // The result is a reference, so the empty answer needs a string that outlives the call.
    static const std::string none;
    switch (classType) {
        case GDE_ActorClassType::Warrior: return WAR;
        case GDE_ActorClassType::Cleric: return CLR;
        case GDE_ActorClassType::Ranger: return RNG;
        case GDE_ActorClassType::Witch: return WTC;
        case GDE_ActorClassType::Rogue: return ROG;
        default: return none;
    }
}

std::string ProgramItemScript::GetDebugString() const {
    std::string text = std::to_string(ID);
    // The braced list holds copies of the strings, which live until the loop ends; an empty value
    // still adds its comma, so positions stay fixed.
    for (const std::string& value :
         {InName, EnumText(ItemPartsType), WAR, CLR, RNG, WTC, ROG, IconPath, Localize_Tooltip_Key})
        text += ',' + value;
    return text;
}

GDE_ItemPartsType ProgramItemScript::GetPartsType(GDE_ItemSlotType slotType) {
    using Slot = GDE_ItemSlotType;
    using Parts = GDE_ItemPartsType;
    switch (slotType) {
        case Slot::Helmet: return Parts::Helmet;
        case Slot::Chest: return Parts::Chest;
        case Slot::Back: return Parts::Back;
        case Slot::Weapon: return Parts::Weapon;
        case Slot::Neck: return Parts::Neck;
        case Slot::Ring1:
        case Slot::Ring2: return Parts::Ring;
        case Slot::Rune1:
        case Slot::Rune2:
        case Slot::Rune3:
        case Slot::Rune4: return Parts::Rune;
        case Slot::Costume: return Parts::Costume;
        default: return Parts::None;
    }
}

GDE_ItemSlotType ProgramItemScript::GetSlotType(GDE_ItemPartsType partsType) {
    using Slot = GDE_ItemSlotType;
    using Parts = GDE_ItemPartsType;
    switch (partsType) {
        case Parts::Helmet: return Slot::Helmet;
        case Parts::Chest: return Slot::Chest;
        case Parts::Back: return Slot::Back;
        case Parts::Weapon: return Slot::Weapon;
        case Parts::Neck: return Slot::Neck;
        case Parts::Ring: return Slot::Ring1;
        case Parts::Costume: return Slot::Costume;
        // Rune ends here too: slot Rune3 gives part Rune, but that part gives None back, whereas
        // Ring2 comes back as Ring1.
        default: return Slot::None;
    }
}

bool ProgramItemScript::IsArmor(GDE_ItemPartsType partsType) {
    return partsType == GDE_ItemPartsType::Helmet || partsType == GDE_ItemPartsType::Chest ||
           partsType == GDE_ItemPartsType::Back;
}

bool ProgramItemScript::IsAccessory(GDE_ItemPartsType partsType) {
    return partsType == GDE_ItemPartsType::Neck || partsType == GDE_ItemPartsType::Ring;
}
