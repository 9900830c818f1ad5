#include <gtest/gtest.h>

#include "data/tables/SkillTables.h"
#include "data/tables/TableReaders.h"
#include "data/tables/TableText.h"

TEST(TableText, RowsCommonValuesAndExceptions) {
    GDS_SkillMgr skills;
    skills.LoadDataFromMemory(TableText::ToBinary(TypeOf<GDS_Skill>(), R"(
        # Swords
        * | InName = skill_{ID} | AniSpeed = 1.5
        * | SkillType = Active
        ID | SkillPower | IsKnockBack
        1  | 2.5        | true        | SkillType = Attack | StringParam = a b, c
        2  |

        ID | InName
        3  | plain)"));
    EXPECT_EQ(skills.Find(1)->InName, "skill_1");
    EXPECT_EQ(skills.Find(1)->SkillType, GDE_SkillType::Attack);
    EXPECT_EQ(skills.Find(1)->StringParam, "a b, c");
    EXPECT_TRUE(skills.Find(1)->IsKnockBack);
    EXPECT_EQ(skills.Find(2)->SkillType, GDE_SkillType::Active);
    EXPECT_EQ(skills.Find(2)->AniSpeed, 1.5f);
    EXPECT_EQ(skills.Find(2)->DamageType, GDE_DamageType::None);  // not Physic, which is 0
    EXPECT_EQ(skills.Find(3)->AniSpeed, 0);
    EXPECT_EQ(skills.Find(3)->InName, "plain");
}

TEST(TableText, FaultsNameTheirLine) {
    const struct {
        const char* text;
        const char* fault;
    } cases[] = {
        {"ID | Power", "line 1: there is no column \"Power\""},
        {"1 | 2", "line 1: the names of the columns are missing"},
        {"ID\n\n1x", "line 3: \"1x\" is no number that fits"},
        {"ID\n99999999999", "line 2: \"99999999999\" is no number that fits"},
        {"ID | SkillType\n1 | active", "line 2: \"active\" is no GDE_SkillType"},
        {"ID | IsKnockBack\n1 | yes", "line 2: \"yes\" is neither true nor false"},
        {"ID\n1 | 2", "line 2: \"2\" belongs to no column"},
    };
    for (const auto& test : cases) {
        try {
            TableText::ToBinary(TypeOf<GDS_Skill>(), test.text);
            ADD_FAILURE() << "no fault in " << test.text;
        } catch (const TableTextError& error) {
            EXPECT_STREQ(error.what(), test.fault);
        }
    }
}
