#pragma once

#include "data/tables/DesignEnums.h"

// Recipes and prices of the smithy.

// A recipe for a piece of equipment.
struct GDS_ItemCraft {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t ReqLevel = 0;  // of the account
    GDE_ItemCraftType ItemCraftType{};
    int32_t RecipeID = 0;  // a material
    int32_t RecipeCount = 0;
    int32_t MainMaterial1 = 0;
    int32_t MainMaterialCount1 = 0;
    int32_t MainMaterial2 = 0;
    int32_t MainMaterialCount2 = 0;
    int32_t MainMaterial3 = 0;
    int32_t MainMaterialCount3 = 0;
    int32_t SubMaterial1 = 0;
    int32_t SubMaterialCount1 = 0;
    int32_t SubMaterial2 = 0;
    int32_t SubMaterialCount2 = 0;
    int32_t BaseAddMaterialCount = 0;  // of each main material on top when all is added
    int32_t BaseAddResultProb = 0;
    int32_t ResultRewardListID1 = 0;
    int32_t BaseProb1 = 0;
    int32_t ResultRewardListID2 = 0;
    int32_t BaseProb2 = 0;
    int32_t ResultRewardListID3 = 0;
    int32_t BaseProb3 = 0;
    int32_t InstantCompleteMaterialID = 0;
    int32_t InstantCompleteCount = 0;  // materials of kind InstantComplete that finish it at once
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
    int32_t ID = 0;
    std::string InName;
    int32_t ReqLevel = 0;
    GDE_ItemCraftType ItemCraftType{};
    int32_t Material1 = 0;  // a jewel or a material, by ItemCraftType
    int32_t MaterialCount1 = 0;
    int32_t Material2 = 0;
    int32_t MaterialCount2 = 0;
    int32_t Material3 = 0;
    int32_t MaterialCount3 = 0;
    GDE_ItemMaterialType ResultItemType{};
    int32_t ResultItemID = 0;  // likewise
    int32_t ResultItemCount = 0;
    GDE_PriceType CostType{};
    int32_t Cost = 0;
    int32_t CraftTime = 0;
    int32_t MaxMultiCraft = 0;  // at once
    int32_t InstantCompleteMaterialID = 0;
    int32_t InstantCompleteCount = 0;
};

// What enchanting costs.
struct GDS_ItemEnchant {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID1 = 0;
    int32_t MaterialCount1 = 0;
    int32_t MaterialID2 = 0;
    int32_t MaterialCount2 = 0;
    int32_t MaterialID3 = 0;
    int32_t MaterialCount3 = 0;
    int32_t BaseCost = 0;     // for the first time at level 1
    int32_t LevelCost = 0;    // percent more for each level
    int32_t ExtraCharge = 0;  // percent more for each time before
};

// What reinforcing costs.
struct GDS_ItemReinforce {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID = 0;
    int32_t MaterialCount = 0;
    float BaseCost = 0;
    float LevelCost = 0;  // percent more for each level
};

// What opening a socket costs.
struct GDS_ItemSocketing {
    DESCRIBED_RECORD
    int32_t ID = 0;
    std::string InName;
    int32_t MaterialID = 0;
    int32_t MaterialCount = 0;
    int32_t Cost = 0;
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
    int32_t ResultItem = 0;
    int32_t ReqCost = 0;
    int32_t MaterialID = 0;
    int32_t MaterialCount = 0;
};
