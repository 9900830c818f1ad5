#include "battle/Dummies.h"

#include <fstream>
#include <sstream>

#include <gtest/gtest.h>

#include "battle/combat/AttackInfo.h"
#include "battle/combat/AttackProcessor.h"
#include "battle/combat/Helper_Skill.h"
#include "battle/combat/SelfPoolObjectMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/TableText.h"
#include "roster/heroes/ActorSkillData.h"

namespace {

constexpr int32_t anySkill = 99;

const std::string actors = R"(
* | InName = actor_m_raider | Bundle = m_raider | Model = m_raider | ActorClassType = Fighter | ActorGradeType = Normal
* | ModelScale = 1 | AffectScale = 1 | ActorRadius = 0.5 | NavObstacleRadius = 1 | MoveSpeed = 3 | MaxResource = 100
* | BaseStr = 50 | BaseVit = 50 | BaseHit = 100 | BaseCritDmg = 150
ID
9010
9011 | ImmuneStun = Diminishing | ImmuneControl = Immune | RatioBreakGauge = 100 | BreakTime = 2
9012 | BaseTenacity = 25 | ActorSizeType = Light
9013 | BaseTenacity = 100
9014 | BaseAvd = 100000
9015 | BaseInt = 200 | ActorSizeType = Medium
9016 | ModelScale = 6 | ActorRadius = 3 | ActorSizeType = Heavy
9017 | AIGroupID = 9017
)";

const std::string skillDefaults = R"(
* | SkillType = Active | SkillFireType = Melee | TargetType = Enemy | TargetPriorityType = Distance | SkillRange = 20
* | DamageType = Physic | MultiFireCount = 1 | MaxMultiTarget = 1 | SkillResultProcType = EveryHit | ProcRate = 10000
* | AffectProb1 = 100 | AffectProb2 = 100 | SelfAffectProb = 100
ID
99
)";

template <class Row> void Append(SampleWorld& world, const std::string& table, const std::string& rows) {
    std::ostringstream text;
    text << std::ifstream("content/tables/" + table + ".txt").rdbuf() << rows;
    world.tables[table + ".bytes"] = TableText::ToBinary(TypeOf<Row>(), text.str());
}

Shared<ActorSkillData> SkillOf(int32_t id) {
    return MakeShared<ActorSkillData>(GameDB::Instance()->FindProgramSkill(id), 1);
}

}  // namespace

Dummies::Dummies(const std::string& skills, const std::string& affects)
    : BattleField(1, [&](SampleWorld& world) {
          std::string rules =
              "\n* | AIGroupID = 9017 | AIActionType = RegisterSkill | AIActionParam = {ID}\nID\n";
          for (const std::string id : {"91", "92", "93"})
              if (skills.find(id + " |") != std::string::npos) rules += id + "\n";
          Append<GDS_Actor>(world, "Actor", actors);
          Append<GDS_Actor_AI>(world, "Actor_AI", rules);
          Append<GDS_Skill>(world, "Skill", skillDefaults + skills);
          Append<GDS_SkillAffect>(world, "SkillAffect",
                                  "\n* | MaxStack = 1 | Duration = 4 | DamageType = Physic\n"
                                  "ID | AffectType | AffectConditionType\n" +
                                      affects);
      }) {
    GameDB::RandomDamageRange = 0;
    GameDB::_NpcStr = 0;
}

Dummies::~Dummies() { EXPECT_EQ(Errors(), ""); }

Ref<Actor> Dummies::Friend(Kind kind, const Vector3& place) {
    return Add(ActorType::Player, {.actorID = kind,
                                   .actorLevel = 1,
                                   .spawnPos = place,
                                   .spawnRot = Quaternion::LookRotation(Vector3::right)});
}

Ref<Actor> Dummies::Foe(Kind kind, const Vector3& place) { return AddMonster(kind, place); }

void Dummies::Fire(const Ref<Actor>& from, int32_t skillID, const std::vector<Ref<Actor>>& targets,
                   const std::string& projectile, bool isFirst, bool isLast) {
    AnimEvent& event = MakePermanent<AnimEvent>();
    event.info.sProjectileName = projectile;
    event.info._fParam1 = fireDelay;
    AttackProcessor::FireSkill(from, targets, SkillOf(skillID), 1, isFirst, false, 0,
                               DataRef<AnimEvent>(&event), isLast, 0, usedEnergy,
                               Helper_Skill::IncFiredSkillInstID());
}

Shared<Affect> Dummies::Give(const Ref<Actor>& from, int32_t affectID, const Ref<Actor>& to) {
    const Shared<SelfPoolObjectMgr> pools = SelfPoolObjectMgr::Instance();
    const Shared<AttackInfoSkill> attack =
        pools->LoadAttackInfoSkill(AttackSource::Once(from), {to}, SkillOf(anySkill), false);
    attack->_firedSkillCount = Helper_Skill::IncFiredSkillInstID();
    const Shared<Affect> affect =
        to->actorAffect().AddAffect(attack, false, attack->_skillData, affectID, std::vector<int32_t>(), 1);
    pools->UnloadAttackInfoSkill(attack);
    return affect;
}

std::vector<int32_t> Dummies::AffectsOf(const Ref<Actor>& unit) {
    std::vector<int32_t> ids;
    for (const Shared<Affect>& affect : unit->actorAffect().affectList())
        if (affect->IsAlive()) ids.push_back(affect->affect_script->ID);
    return ids;
}
