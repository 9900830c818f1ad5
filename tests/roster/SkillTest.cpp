#include "RosterWorld.h"

#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "engine/platform/Log.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/EquipItem.h"

namespace {

using Skill = Shared<ActorSkillData>;
using Slot = GDE_ItemSlotType;

template <class Change> Skill MakeSkill(int32_t level, const Change& change) {
    ProgramSkillScript& row = MakePermanent<ProgramSkillScript>();
    row.TargetType = static_cast<GDE_TargetType>(-1);
    change(row);
    return MakeShared<ActorSkillData>(DataRef<ProgramSkillScript>(&row), level);
}

struct SkillTest : RosterWorld {
    // Puts new items into the hero's first preset, and out what was there.
    void Wear(const std::vector<std::pair<Slot, int32_t>>& items) {
        const Shared<ActorData> hero = Hero(1);
        ServerDefHeroPreset& preset = *hero->GetPreset(0);
        for (const PresetField& field : presetFields) preset.*field.item = 0;
        for (const auto& [slot, itemid] : items) *ItemIn(preset, slot) = AddItem(itemid)->_serialID;
        hero->ChangePresetSlot(0);
        hero->ChangeTalentPreset(hero->talent_type);
    }
    // The hero's skills after those of its talents and rune.
    std::string SkillsOfEquipment() {
        const std::string own = "1001 1002 1003 1014 1011 1012 1013 7001 7002";
        const std::string all = Snapshot()["hero 1 skills"];
        EXPECT_TRUE(all.starts_with(own)) << all;
        return all.substr(std::min(all.size(), own.size() + 1));
    }
};

}  // namespace

TEST_F(SkillTest, UpgradesChangeValues) {
    const Skill skill = MakeSkill(3, [](ProgramSkillScript& row) {
        row.ID = 1;
        row.TargetType = static_cast<GDE_TargetType>(1);
        row.Cooltime = 10;
        row.SkillPower = 2;
        row.SkillAniID = 4;
        row.StringParam = "own";
        row.AffectUpgradeID1 = 401;
    });
    EXPECT_EQ(skill->GetAffect1Level(), 3);
    EXPECT_EQ(skill->GetAffect2Level(), 1);  // nothing upgrades it

    const Skill upgrade = MakeSkill(2, [](ProgramSkillScript& row) {
        row.ID = 2;
        row.TargetType = static_cast<GDE_TargetType>(3);
        row.Cooltime = -1.5f;
        row.SkillPower = 0.1f;
        row.IsKnockBack = true;
        row.ChangeTargetRadius = 30;
        row.AffectUpgradeID1 = 402;
    });
    const Skill deeper = MakeSkill(5, [](ProgramSkillScript& row) {
        row.ID = 3;
        row.Cooltime = -1;
        row.SkillPower = 0.05f;
        row.AffectUpgradeID1 = 403;
    });
    upgrade->AddUpgradeSkill(deeper);
    skill->AddUpgradeSkill(upgrade);
    skill->AddUpgradeSkill(upgrade);
    EXPECT_EQ(ToInt(skill->GetTargetType()), 3);
    EXPECT_FLOAT_EQ(skill->GetCoolTime(), 7);                             // the next upgrades only
    EXPECT_FLOAT_EQ(skill->GetSkillPower(), 2 + (0.1f + 0.05f * 5) * 2);  // the whole chain
    EXPECT_EQ(skill->GetSkillAniID(), 0);
    EXPECT_EQ(skill->GetStringParam(), "own");
    EXPECT_TRUE(skill->IsKnockBack());
    EXPECT_EQ(skill->ChangeTargetRadius(), 30);
    EXPECT_EQ(skill->GetSkillLevel(), 5);
    EXPECT_EQ(skill->GetAffect1Level(), 5);
    EXPECT_EQ(skill->GetAffectUpgradeID1(), (std::vector{401, 402, 403}));

    LogRecorder log;
    for (const Skill& upgraded : {skill, upgrade}) deeper->AddUpgradeSkill(upgraded);
    skill->AddUpgradeSkill(skill);
    EXPECT_EQ(log.Count(LogLevel::Error), 3);
    EXPECT_FLOAT_EQ(skill->GetSkillPower(), 2 + (0.1f + 0.05f * 5) * 2);

    EXPECT_FALSE(skill->RemoveUpgradeSkill(3));
    EXPECT_TRUE(skill->RemoveUpgradeSkill(2));
    EXPECT_FLOAT_EQ(skill->GetCoolTime(), 10);
}

TEST_F(SkillTest, NewSkillsTakeThePlaceThatWasFreedLast) {
    ActorSkillMap skills;
    const auto add = [&](int32_t id) {
        return skills.Add(MakeSkill(1, [&](ProgramSkillScript& row) { row.ID = id; }));
    };
    for (const int32_t id : {1, 2, 3, 4}) EXPECT_TRUE(add(id));
    EXPECT_FALSE(add(4));
    for (const int32_t id : {2, 3, 9}) skills.Remove(id);
    for (const int32_t id : {5, 6, 7}) add(id);
    std::vector<int32_t> order;
    for (const Skill& skill : skills.All()) order.push_back(skill->GetSkillID());
    EXPECT_EQ(order, (std::vector{1, 6, 5, 4, 7}));
}

TEST_F(SkillTest, EquipmentAndSetsGiveSkills) {
    const struct {
        std::vector<std::pair<Slot, int32_t>> items;
        const char* skills;
    } rows[] = {
        {{}, ""},
        {{{Slot::Weapon, 20105}}, "8001"},
        {{{Slot::Helmet, 21006}, {Slot::Neck, 24006}}, ""},
        {{{Slot::Helmet, 21006}, {Slot::Chest, 22006}}, "8011"},
        {{{Slot::Helmet, 21006}, {Slot::Chest, 22006}, {Slot::Back, 23006}}, "8011 8012"},
        {{{Slot::Helmet, 21006}, {Slot::Chest, 22006}, {Slot::Neck, 24006}, {Slot::Ring2, 25006}},
         "8011 8013"},
        {{{Slot::Ring1, 25006}, {Slot::Ring2, 25006}}, "8013"},
    };
    for (const auto& row : rows) {
        LoadLogin();
        Wear(row.items);
        EXPECT_EQ(SkillsOfEquipment(), row.skills);
    }

    Wear({{Slot::Helmet, 21006}, {Slot::Chest, 22006}, {Slot::Back, 23006}});
    const uint64_t back = Hero(1)->GetPreset(0)->back;
    Hero(1)->UpdatePresetEquipItemFromServer(0, Slot::Back, 0, back, 0);
    EXPECT_EQ(SkillsOfEquipment(), "8011");

    // The items of a hero outside the team don't know their slots.
    Wear({{Slot::Neck, 24006}, {Slot::Ring2, 25006}});
    equipment->UnEquipAll(1);
    int32_t pieces = 0;
    Hero(1)->GetCurSetItem(true, pieces);
    EXPECT_EQ(pieces, 2);
}

TEST_F(SkillTest, RunesUpgradeByTheirLevel) {
    login->runelist->at(0)->level = 4;
    LoadLogin();
    const auto bonus = [&] { return Hero(1)->GetSkillData(7001)->GetPassiveAbility1(); };
    EXPECT_FLOAT_EQ(bonus(), 5 + 1 * 4);

    // Another one with the same skill comes and goes.
    runes->AddItem(1041, 555, MakeShared<ServerDefItemRune>());
    for (const uint64_t serial : {555, 0}) Hero(1)->ChageRuneInfo(GDE_SkillTalentType::Spec1, 2, serial);
    EXPECT_FLOAT_EQ(bonus(), 5 + 1 * 4);
}

TEST_F(SkillTest, SkillsOfEquipmentGoWithIt) {
    LoadLogin();
    Wear({{Slot::Weapon, 20105}, {Slot::Ring1, 25006}, {Slot::Ring2, 25006}});
    EXPECT_EQ(SkillsOfEquipment(), "8001 8013");
    const ServerDefHeroPreset& worn = *Hero(1)->GetPreset(0);
    Hero(1)->UpdatePresetEquipItemFromServer(0, Slot::Ring2, 0, worn.ring2, 0);
    EXPECT_EQ(SkillsOfEquipment(), "8001");
    Hero(2)->UpdatePresetEquipItemFromServer(0, Slot::Weapon, worn.weapon, Hero(2)->GetPreset(0)->weapon, 0);
    EXPECT_EQ(SkillsOfEquipment(), "");
    EXPECT_TRUE(Hero(2)->GetSkillData(8001));
}

TEST_F(SkillTest, WhatIsMissingLeavesItsPlaceEmpty) {
    for (const auto& preset : *login->presettalentlist)
        if (preset->heroidx == 1) preset->ultimate_skill = 1034;  // of another style
    login->herolist->at(0)->talent_list = nullptr;                // the second active skill
    LogRecorder log;
    LoadLogin();
    EXPECT_EQ(Snapshot()["hero 1 deck"], "1011 - - -");
    EXPECT_EQ(Hero(1)->CheckEmptySkillSlot(), 2);
    EXPECT_EQ(log.Count(LogLevel::Warning), 2);
    EXPECT_EQ(Snapshot()["hero 2 deck"], "2011 2012 - 2013");
    EXPECT_EQ(Hero(2)->CheckEmptySkillSlot(), 3);

    // A master talent that comes twice.
    const DataRef<GDS_Actor_Talent> master = GameDB::Instance()->FindActorTalent(37);
    Hero(1)->AddActorSkillData(master, 3);
    Hero(1)->AddActorSkillData(master, 5);
    EXPECT_EQ(Hero(1)->GetHasTalentActorSkillData(1046)->GetLevel(), 3);
}

TEST_F(SkillTest, SkillsForTestBattles) {
    LoadLogin();
    const Shared<ActorData> hero = Hero(1);
    hero->LoadTestSettingSkillFromTalentList(GDE_SkillTalentType::Basic, {1012, 0, 999, 1013}, {});
    EXPECT_EQ(Snapshot()["hero 1 skills"], "1001 1002 1003 1014 1012 1013");
    EXPECT_EQ(hero->GetSkillData(1013)->_slotNum, 3);

    hero->InitTestSkills({1011, 1012, 1013, 1023, 999});
    EXPECT_EQ(hero->GetSkillData(1012)->_slotNum, 1);
    EXPECT_EQ(hero->GetSkillData(1011)->fromUpgradeSkills().size(), 1);

    hero->InitTestLocalDefaultSkills();
    EXPECT_EQ(Snapshot()["hero 1 skills"], "1001 1002 1003 1011 1013 1014");
}
