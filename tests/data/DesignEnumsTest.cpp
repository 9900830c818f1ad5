#include <gtest/gtest.h>

#include "data/tables/DesignEnums.h"

// Values that look the same and are not: a column of zeros means something different in each of these.
TEST(DesignEnums, ZeroIsNotAlwaysNone) {
    EXPECT_EQ(EnumName(GDE_MapType(0)), "None");
    EXPECT_EQ(EnumName(GDE_DamageType(0)), "Physic");
    EXPECT_EQ(EnumName(GDE_AffectProcType(0)), "HitCritical");
    EXPECT_EQ(GDE_MailCategoryType::Notice, GDE_MailCategoryType::None);
    EXPECT_EQ(ToInt(GDE_MissionType::End), 86);
    EXPECT_EQ(ToInt(GDE_SkillResultType::End), 38);
}
