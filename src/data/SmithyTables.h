#pragma once

#include "data/DesignEnums.h"

// Recipes and prices of the smithy.

// A recipe for a piece of equipment.
struct GDS_ItemCraft {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // the craft id the server reports for a craft slot
    std::string InName;                   // localisation key of the recipe's name
    int32_t ReqLevel = 0;                 // account level needed to use the recipe
    GDE_ItemCraftType ItemCraftType{};    // kind of craft
    int32_t RecipeID = 0;  // material (ItemMaterial) that is the recipe; the player must own it
    int32_t RecipeCount = 0;              // how many recipe materials a craft needs
    int32_t MainMaterial1 = 0;            // first main material
    int32_t MainMaterialCount1 = 0;       // its base count
    int32_t MainMaterial2 = 0;            // second main material
    int32_t MainMaterialCount2 = 0;       // its base count
    int32_t MainMaterial3 = 0;            // third main material
    int32_t MainMaterialCount3 = 0;       // its base count
    int32_t SubMaterial1 = 0;
    int32_t SubMaterialCount1 = 0;
    int32_t SubMaterial2 = 0;
    int32_t SubMaterialCount2 = 0;
    int32_t BaseAddMaterialCount = 0;     // extra count of each main material at a 100 % boost
    int32_t BaseAddResultProb = 0;
    int32_t ResultRewardListID1 = 0;      // first reward list (ListID of "RewardList") of possible results
    int32_t BaseProb1 = 0;
    int32_t ResultRewardListID2 = 0;      // second reward list of possible results
    int32_t BaseProb2 = 0;
    int32_t ResultRewardListID3 = 0;      // third reward list of possible results
    int32_t BaseProb3 = 0;
    int32_t InstantCompleteMaterialID = 0;
    // number of instant-completion materials (the material of kind InstantComplete) that finish a running
    // craft at once
    int32_t InstantCompleteCount = 0;
    int32_t CraftCountGroup = 0;
};

// Number of pieces crafted at a time; not loaded.
struct GDS_ItemCraftCount {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t EpicLimit = 0;
    int32_t LegendarySetLimit = 0;
};

// A recipe for a jewel or a material.
struct GDS_ItemCraftMaterial {
    DESCRIBED_RECORD
    int32_t ID = 0;                       // sent to the server when the synthesis starts
    std::string InName;                   // localisation key of the recipe's name
    int32_t ReqLevel = 0;                 // account level needed to use the recipe
    // Jewel (the result is a jewel) or Material (the result is a material)
    GDE_ItemCraftType ItemCraftType{};
    // the consumed input: a material (ItemMaterial) for Material synthesis, a jewel (ItemJewel) for Jewel
    // synthesis
    int32_t Material1 = 0;
    int32_t MaterialCount1 = 0;           // how many of it one synthesis consumes
    int32_t Material2 = 0;
    int32_t MaterialCount2 = 0;
    int32_t Material3 = 0;
    int32_t MaterialCount3 = 0;
    GDE_ItemMaterialType ResultItemType{};
    int32_t ResultItemID = 0;  // the jewel (ItemJewel) or material (ItemMaterial) produced, by ItemCraftType
    int32_t ResultItemCount = 0;
    GDE_PriceType CostType{};
    // price of one synthesis, in gold; several syntheses at once cost that many times as much
    int32_t Cost = 0;
    int32_t CraftTime = 0;
    int32_t MaxMultiCraft = 0;            // most syntheses that one request may combine
    int32_t InstantCompleteMaterialID = 0;
    int32_t InstantCompleteCount = 0;
};

// What enchanting costs.
struct GDS_ItemEnchant {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID1 = 0;              // first material consumed; 0 = none
    int32_t MaterialCount1 = 0;
    int32_t MaterialID2 = 0;              // second material; 0 = none
    int32_t MaterialCount2 = 0;
    int32_t MaterialID3 = 0;              // third material; 0 = none
    int32_t MaterialCount3 = 0;
    int32_t BaseCost = 0;                 // price of the first enchantment of a level-1 piece
    int32_t LevelCost = 0;                // percent by which the price grows per item level
    int32_t ExtraCharge = 0;              // percent by which the price grows per earlier enchantment
};

// What reinforcing costs.
struct GDS_ItemReinforce {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID = 0;               // material consumed
    int32_t MaterialCount = 0;
    float BaseCost = 0;                   // price at item level 1
    float LevelCost = 0;                  // percent by which the price grows per item level
};

// What opening a socket costs.
struct GDS_ItemSocketing {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID = 0;               // material (ItemMaterial) consumed
    int32_t MaterialCount = 0;
    int32_t Cost = 0;                     // price in gold
};

// What taking a piece apart yields; not loaded.
struct GDS_ItemDisassemble {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t GroupID = 0;
    int32_t MinEquipLevel = 0;
    int32_t MaxEquipLevel = 0;
    int32_t MaterialID1 = 0;
    int32_t MaterialCount1 = 0;
    int32_t MaterialCountRange1 = 0;
    int32_t MaterialProb1 = 0;
    int32_t MaterialID2 = 0;
    int32_t MaterialCount2 = 0;
    int32_t MaterialCountRange2 = 0;
    int32_t MaterialProb2 = 0;
    int32_t MaterialID3 = 0;
    int32_t MaterialCount3 = 0;
    int32_t MaterialCountRange3 = 0;
    int32_t MaterialProb3 = 0;
    int32_t MaterialID4 = 0;
    int32_t MaterialCount4 = 0;
    int32_t MaterialCountRange4 = 0;
    int32_t MaterialProb4 = 0;
};

// What a material can be turned into.
struct GDS_Transmute {
    DESCRIBED_RECORD
    int32_t ID = 0;
    int32_t ResultItem = 0;               // item produced
    int32_t ReqCost = 0;
    int32_t MaterialID = 0;               // the material transmuted; the lookup key
    int32_t MaterialCount = 0;            // amount of the material
};
