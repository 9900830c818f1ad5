#pragma once

#include "data/DesignEnums.h"

// Things a player owns: equipment, runes, jewels and materials.

// A piece of equipment. Each hero class has its own model of it.
struct GDS_ItemEquip {
    DESCRIBED_RECORD
    int32_t ID = 0;  // the equipment id of owned equipment and of rewards of type equipment
    std::string InName;                   // localisation key of the name
    // the part the piece is worn on (Weapon, the armour parts, Neck, Ring); decides the equipment slot
    GDE_ItemPartsType ItemPartsType{};
    GDE_ItemGradeType ItemGradeType{};    // grade shown on the icon and the tooltip (Set for set pieces)
    int32_t SellPrice = 0;
    int32_t DisassembleID = 0;
    int32_t EnchantID = 0;                // ID of the ItemEnchant row that prices enchanting this piece
    int32_t ReinforceID = 0;              // ID of the ItemReinforce row that prices reinforcing this piece
    int32_t SocketingID = 0;              // ID of the ItemSocketing row that prices opening a socket
    int32_t MaxExp = 0;                   // maximum experience of the piece
    // ability group (AbilityGroup) of the main ability, scaled by the piece's level
    int32_t MainAbilityGroupID = 0;
    int32_t PrimaryAbilityGroupID = 0;    // ability group of the primary ability; 0 = the piece has none
    int32_t RandomAbilityGroupID = 0;     // ability group from which the random abilities are drawn
    int32_t RandomAbilityCount = 0;       // number of random abilities of the piece
    int32_t PassiveSkillID = 0;           // skill (Skill) that the piece gives its wearer; 0 = none
    int32_t SetID = 0;  // ID of the ItemEquipSet row of the set; a value above 0 makes the piece a set piece
    int32_t JewelSocketGroupID = 0;       // group of ItemJewelSocket rows (that table is not loaded)
    int32_t RandomColorGroupID = 0;       // group of ItemRandomColor rows (that table is not loaded)
    int32_t CraftTime = 0;                // not copied into the run-time definition
    std::string BundlePath;               // asset bundle holding the piece's models
    std::string WAR;                      // model file of the piece for the hero class Warrior
    std::string CLR;                      // model file for the class Cleric
    std::string RNG;                      // model file for the class Ranger
    std::string WTC;                      // model file for the class Witch
    std::string ROG;                      // model file for the class Rogue
    std::string IconPath;                 // icon asset of the piece
};

// The bonuses for wearing several pieces of one set.
struct GDS_ItemEquipSet {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the set id
    std::string InName;                   // localisation key of the set's name
    int32_t SetSkillID1 = 0;              // skill given while at least 2 pieces of the set are worn
    int32_t SetSkillID2 = 0;              // skill given while at least 3 pieces of the set are worn
};

// A colour that a piece can have; not loaded.
struct GDS_ItemRandomColor {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t GroupID = 0;                  // the group that RandomColorGroupID of "ItemEquip" names
    int32_t MinHue = 0;
    int32_t MaxHue = 0;
    int32_t MinSaturation = 0;
    int32_t MaxSaturation = 0;
    int32_t MinValue = 0;
    int32_t MaxValue = 0;
    int32_t Prob = 0;
};

// A material, consumable, ticket or currency.
struct GDS_ItemMaterial {
    DESCRIBED_RECORD
    int32_t ID = 0;  // the material id of owned materials and of rewards of type material
    std::string InName;  // localisation key of the name; with "_desc" appended, of the description
    // kind of material; lookups by kind take the first row of that kind
    GDE_ItemMaterialType ItemMaterialType{};
    GDE_ItemGradeType ItemGradeType{};    // grade shown on the icon
    int32_t Grade = 0;
    int32_t Param1 = 0;
    int32_t Param2 = 0;
    std::string IconPath;
    std::string Localize_Tooltip_Key;
};

// A rune, put on one skill of one class.
struct GDS_ItemRune {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the rune id of owned runes
    std::string InName;                   // localisation key of the name
    GDE_ActorClassType ActorClassType{};  // hero class the rune belongs to
    // skill (Skill) the rune is equipped on; the runes of a skill are the rows with this value
    int32_t EquipSkillID = 0;
    int32_t PassiveSkillID = 0;           // skill added at level 1 while the rune is equipped
    // skill added at the rune's level while it is equipped, as an upgrade of the passive skill
    int32_t UpgradeSkillID = 0;
    int32_t MaxLevel = 0;                 // highest level the rune can be upgraded to
    std::string IconPath;                 // icon asset (rune icon bundle)
};

// The chance to upgrade a rune, by how far the account is ahead of it.
struct GDS_ItemRuneUpgrade {
    DESCRIBED_RECORD
    int32_t ID = 0;
    // the level difference this row applies to: the account's level value minus the rune's level
    int32_t LevelDiff = 0;
    int32_t UpgradeProb = 0;              // chance of the upgrade in percent
};

// A jewel; what it gives depends on where it is set.
struct GDS_ItemJewel {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the jewel id of owned jewels and of rewards of type jewel
    std::string InName;  // localisation key of the name; with "_desc" appended, of the description
    GDE_ItemPartsType ItemPartsType{};
    GDE_ItemGradeType ItemGradeType{};    // grade shown on the icon
    // colour kind of the jewel (Ruby, Emerald, Sapphire, Topaz); decides the socket picture
    GDE_ItemJewelType ItemJewelType{};
    GDE_AbilityType WeaponAbilityType{};  // ability of the jewel in a weapon
    float WeaponAbilityValue = 0;
    GDE_AbilityType ArmorAbilityType{};   // ability of the jewel in an armour part
    float ArmorAbilityValue = 0;
    GDE_AbilityType AccessoryAbilityType{};  // ability of the jewel in an accessory (neck or ring)
    float AccessoryAbilityValue = 0;
    int32_t PassiveSkillID = 0;
    int32_t RemoveProb = 0;
    std::string IconPath;
};

// Number of sockets of a piece; not loaded.
struct GDS_ItemJewelSocket {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t GroupID = 0;                  // the group that JewelSocketGroupID of "ItemEquip" names
    int32_t SocketCount = 0;
    int32_t Prob = 0;
};
