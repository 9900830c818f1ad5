#pragma once

#include "data/tables/DesignEnums.h"

// Things a player owns: equipment, runes, jewels and materials.

// A piece of equipment. Each hero class has its own model of it.
struct GDS_ItemEquip {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ItemPartsType ItemPartsType{};
    GDE_ItemGradeType ItemGradeType{};
    int32_t SellPrice = 0;
    int32_t DisassembleID = 0;
    int32_t EnchantID = 0;  // these three: what it costs
    int32_t ReinforceID = 0;
    int32_t SocketingID = 0;
    int32_t MaxExp = 0;                 // at level 1
    int32_t MainAbilityGroupID = 0;     // ability groups: one ability each from the first two
    int32_t PrimaryAbilityGroupID = 0;  // 0: it has none
    int32_t RandomAbilityGroupID = 0;
    int32_t RandomAbilityCount = 0;
    int32_t PassiveSkillID = 0;  // for its wearer
    int32_t SetID = 0;
    int32_t JewelSocketGroupID = 0;
    int32_t RandomColorGroupID = 0;
    int32_t CraftTime = 0;
    std::string BundlePath;  // of the models
    std::string WAR;         // models by class, from Warrior to Rogue; empty: not for that class
    std::string CLR;
    std::string RNG;
    std::string WTC;
    std::string ROG;
    std::string IconPath;
};

// The bonuses for wearing several pieces of one set.
struct GDS_ItemEquipSet {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t SetSkillID1 = 0;  // for two pieces
    int32_t SetSkillID2 = 0;  // for three
};

// A colour that a piece can have; not loaded.
struct GDS_ItemRandomColor {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t GroupID = 0;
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
    int32_t ID = 0;
    std::string InName;
    GDE_ItemMaterialType ItemMaterialType{};
    GDE_ItemGradeType ItemGradeType{};
    int32_t Grade = 0;
    int32_t Param1 = 0, Param2 = 0;
    std::string IconPath;
    std::string Localize_Tooltip_Key;
};

// A rune, put on one skill of one class.
struct GDS_ItemRune {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ActorClassType ActorClassType{};
    int32_t EquipSkillID = 0;    // the skill that it is put on
    int32_t PassiveSkillID = 0;  // at level 1
    int32_t UpgradeSkillID = 0;  // at the level of the rune
    int32_t MaxLevel = 0;
    std::string IconPath;
};

// The chance to upgrade a rune, by how far the account is ahead of it.
struct GDS_ItemRuneUpgrade {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t LevelDiff = 0;    // level of the account minus that of the rune
    int32_t UpgradeProb = 0;  // percent
};

// A jewel; what it gives depends on where it is set.
struct GDS_ItemJewel {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    GDE_ItemPartsType ItemPartsType{};
    GDE_ItemGradeType ItemGradeType{};
    GDE_ItemJewelType ItemJewelType{};
    GDE_AbilityType WeaponAbilityType{};
    float WeaponAbilityValue = 0;
    GDE_AbilityType ArmorAbilityType{};
    float ArmorAbilityValue = 0;
    GDE_AbilityType AccessoryAbilityType{};
    float AccessoryAbilityValue = 0;
    int32_t PassiveSkillID = 0;
    int32_t RemoveProb = 0;
    std::string IconPath;
};

// Number of sockets of a piece; not loaded.
struct GDS_ItemJewelSocket {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t GroupID = 0;
    int32_t SocketCount = 0;
    int32_t Prob = 0;
};
