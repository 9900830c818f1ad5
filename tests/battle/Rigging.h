#pragma once

#include "battle/combat/AttackProcessor.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "roster/heroes/ActorSkillData.h"
#include "support/BattleField.h"

// A field on which a test bends rows, and sets up units that do nothing by themselves. Every test reads the
// tables anew.
struct RiggedField : ::testing::Test, BattleField {
    template <class Row> static Row& Edit(const DataRef<Row>& row) { return const_cast<Row&>(*row); }
    static ProgramSkillScript& SkillRow(int32_t id) { return Edit(GameDB::Instance()->FindSkill(id)); }
    static GDS_Actor_AI& RuleRow(int32_t id) { return Edit(GameDB::Instance()->GetActorAI(id)); }
    static GDS_Actor& ActorRow(int32_t id) { return Edit(GameDB::Instance()->FindActor(id)); }

    // At level 1, of a row that no table has.
    static Shared<ActorSkillData> NewSkill(const GDS_Skill& row) {
        return MakeShared<ActorSkillData>(
            DataRef<ProgramSkillScript>(&MakePermanent<ProgramSkillScript>(row)), 1);
    }
    // A passive skill that always fires and leaves that affect, if any, on its user.
    static GDS_Skill ProcRow(int32_t id, GDE_PassiveProcType type, int32_t affectID = 0) {
        GDS_Skill row = SkillRow(GameDB::BreakStunSkillID);
        row.ID = id;
        row.PassiveProcType = type;
        row.ProcRate = 10000;
        row.AffectSkillID1 = affectID;
        return row;
    }
    static Shared<SkillInfo> Teach(const Ref<Actor>& unit, const DataRef<ProgramSkillScript>& row) {
        ActorHasSkill& skills = unit->actorSkill().HasSkill();
        if (!skills.IsExistSkill(row)) skills.AddSkill(row, SkillFrom::Actor, true, nullptr);
        return skills.FindSkill(row);
    }
    static Shared<SkillInfo> Teach(const Ref<Actor>& unit, int32_t id) {
        return Teach(unit, GameDB::Instance()->FindSkill(id));
    }
    static Shared<SkillInfo> Teach(const Ref<Actor>& unit, const GDS_Skill& row) {
        return Teach(unit, NewSkill(row)->script());
    }

    static void Afflict(const Ref<Actor>& unit, int32_t affectID) {
        AttackProcessor::FireSkill_PassiveProc(unit, {unit}, NewSkill(ProcRow(1, {}, affectID)), 0);
    }
    // Each call takes another row of the table for it.
    void Afflict(const Ref<Actor>& unit, GDE_ConditionType condition, float seconds) {
        GDS_SkillAffect& row = Edit(GameDB::Instance()->FindSkillAffect(_spareAffects.at(_usedAffects++)));
        const auto type =
            condition == GDE_ConditionType::CC_Break ? GDE_AffectType::CC_Break : GDE_AffectType::CC_Control;
        row = {.ID = row.ID,
               .InName = row.InName,
               .AffectType = type,
               .AffectConditionType = condition,
               .Duration = seconds,
               .MaxStack = 1,
               .IsSeperate = true};
        if (type == GDE_AffectType::CC_Break) Edit(unit->actorScript()).BreakTime = seconds;
        Afflict(unit, row.ID);
    }

    // Without skills, and hard to kill.
    Ref<Actor> AddDummy(const Vector3& place, ActorType side = ActorType::Enemy,
                        ActorFlag flag = ActorFlag::None, int32_t level = 60) {
        return Add(side, {.actorID = 5040, .actorLevel = level, .spawnPos = place, ._aiLevel = 0}, flag);
    }

    void TearDown() override { EXPECT_EQ(Errors(), ""); }

private:
    std::vector<int32_t> _spareAffects{202, 203, 204, 205, 101, 102, 103, 104, 105, 308};
    size_t _usedAffects = 0;
};
