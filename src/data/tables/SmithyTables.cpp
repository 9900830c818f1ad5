#include "data/tables/SmithyTables.h"

DESCRIBE(GDS_ItemCraft, ID, InName, ReqLevel, ItemCraftType, RecipeID, RecipeCount, MainMaterial1,
         MainMaterialCount1, MainMaterial2, MainMaterialCount2, MainMaterial3, MainMaterialCount3,
         SubMaterial1, SubMaterialCount1, SubMaterial2, SubMaterialCount2, BaseAddMaterialCount,
         BaseAddResultProb, ResultRewardListID1, BaseProb1, ResultRewardListID2, BaseProb2,
         ResultRewardListID3, BaseProb3, InstantCompleteMaterialID, InstantCompleteCount, CraftCountGroup)

DESCRIBE(GDS_ItemCraftCount, ID, InName, EpicLimit, LegendarySetLimit)

DESCRIBE(GDS_ItemCraftMaterial, ID, InName, ReqLevel, ItemCraftType, Material1, MaterialCount1, Material2,
         MaterialCount2, Material3, MaterialCount3, ResultItemType, ResultItemID, ResultItemCount, CostType,
         Cost, CraftTime, MaxMultiCraft, InstantCompleteMaterialID, InstantCompleteCount)

DESCRIBE(GDS_ItemEnchant, ID, InName, MaterialID1, MaterialCount1, MaterialID2, MaterialCount2, MaterialID3,
         MaterialCount3, BaseCost, LevelCost, ExtraCharge)

DESCRIBE(GDS_ItemReinforce, ID, InName, MaterialID, MaterialCount, BaseCost, LevelCost)

DESCRIBE(GDS_ItemSocketing, ID, InName, MaterialID, MaterialCount, Cost)

DESCRIBE(GDS_ItemDisassemble, ID, GroupID, MinEquipLevel, MaxEquipLevel, MaterialID1, MaterialCount1,
         MaterialCountRange1, MaterialProb1, MaterialID2, MaterialCount2, MaterialCountRange2, MaterialProb2,
         MaterialID3, MaterialCount3, MaterialCountRange3, MaterialProb3, MaterialID4, MaterialCount4,
         MaterialCountRange4, MaterialProb4)

DESCRIBE(GDS_Transmute, ID, ResultItem, ReqCost, MaterialID, MaterialCount)
