/*
 * Gives the field lists of the reward, mail and attendance records, matching the structs of the
 * header member for member.
 */
#include "data/tables/RewardTables.h"

// The target and amount are Reward and Count here, but RewardID and RewardCount in the package and
// random records.
DESCRIBE(GDS_RewardList, ID, ListID, RewardType, Reward, DropProb, Count, ItemLevel, ItemLevelRangePlus,
         ItemLevelRangeMinus, RandomWeight)

DESCRIBE(GDS_RewardPackage, ID, InName, PackageID, RewardType, RewardID, RewardCount, IconPath, IconPathBig)

DESCRIBE(GDS_RewardRandom, ID, ListID, RewardType, RewardID, RewardCount)

DESCRIBE(GDS_Preset, ID, ObjectType, ObjectID, ObjectValue)

DESCRIBE(GDS_Mail, ID, MailType, MailCategoryType, ExpireDay, Icon)

DESCRIBE(GDS_Check_Attendance, ID, InName, RewardType, RewardID, RewardCount)

DESCRIBE(GDS_Beginner_Check_Attendance, ID, InName, RewardType1, Reward1, RewardType2, Reward2, RewardType3,
         Reward3, RewardType4, Reward4)
