/*
 * Lists, record by record, the fields of the item structs, pairing each DESCRIBE with the
 * DESCRIBED_RECORD inside its struct; the header keeps the types and defaults.
 */
#include "data/tables/ItemTables.h"

// The names here are the members' own, in the order the struct declares them, so a field added,
// renamed or moved there needs the same edit here. WAR to ROG are five separate text fields, not
// one list.
DESCRIBE(GDS_ItemEquip, ID, InName, ItemPartsType, ItemGradeType, SellPrice, DisassembleID, EnchantID,
         ReinforceID, SocketingID, MaxExp, MainAbilityGroupID, PrimaryAbilityGroupID, RandomAbilityGroupID,
         RandomAbilityCount, PassiveSkillID, SetID, JewelSocketGroupID, RandomColorGroupID, CraftTime,
         BundlePath, WAR, CLR, RNG, WTC, ROG, IconPath)

DESCRIBE(GDS_ItemEquipSet, ID, InName, SetSkillID1, SetSkillID2)

DESCRIBE(GDS_ItemRandomColor, ID, InName, GroupID, MinHue, MaxHue, MinSaturation, MaxSaturation, MinValue,
         MaxValue, Prob)

DESCRIBE(GDS_ItemMaterial, ID, InName, ItemMaterialType, ItemGradeType, Grade, Param1, Param2, IconPath,
         Localize_Tooltip_Key)

DESCRIBE(GDS_ItemRune, ID, InName, ActorClassType, EquipSkillID, PassiveSkillID, UpgradeSkillID, MaxLevel,
         IconPath)

DESCRIBE(GDS_ItemRuneUpgrade, ID, LevelDiff, UpgradeProb)

DESCRIBE(GDS_ItemJewel, ID, InName, ItemPartsType, ItemGradeType, ItemJewelType, WeaponAbilityType,
         WeaponAbilityValue, ArmorAbilityType, ArmorAbilityValue, AccessoryAbilityType, AccessoryAbilityValue,
         PassiveSkillID, RemoveProb, IconPath)

DESCRIBE(GDS_ItemJewelSocket, ID, GroupID, SocketCount, Prob)
