#include <cstdlib>
#include <iostream>

#include "Rigging.h"
#include "battle/actor/ActorEventHandle.h"
#include "battle/actor/ActorStatus.h"
#include "battle/combat/affects/AttackInfoAffect.h"
#include "engine/Random.h"
#include "engine/text/Format.h"
#include "engine/world/SceneObject.h"
#include "support/Asked.h"

namespace {

// Writes down what happens on a stage until one side has fallen, a line for each event.
class Chronicle : public SharedSelf<Chronicle> {
public:
    explicit Chronicle(BattleField& field) : field(field) {}

    void Follow(const Ref<Actor>& unit) {
        const std::string name =
            FormatText("{0}#{1}", unit->actorScript()->Model, unit->battleActorUniqueID());
        ActorEventHandle& events = unit->eventHandle();
        events.eventChangedActorState.Add(Bind(this, [=, this](ActorStateType state) {
            Write(FormatText("{0} is {1} at {2:0.000}, {3:0.000}", name, state, unit->position().x,
                             unit->position().z));
        }));
        events.eventFireSkill.Add(Bind(this, [=, this](const Ref<Actor>&, const Shared<SkillInfo>& skill) {
            Write(FormatText("{0} uses {1} {2}", name, skill->Script->SkillType, skill->Script->ID));
        }));
        events.eventChangedHP.Add(
            Bind(this, [=, this](const Ref<Actor>&, int32_t health, int32_t maximum, bool) {
                Write(FormatText("{0} has {1} of {2} health", name, health, maximum));
            }));
        events.eventChangedSkillAffect.Add(
            Bind(this, [=, this](const Shared<AttackInfoAffect>& affect, uint32_t, bool isAdd) {
                Write(FormatText("{0} {1} {2}", name, isAdd ? "gets" : "loses",
                                 affect->GetAffectConditionType()));
            }));
    }

    std::string text;

private:
    void Write(const std::string& event) {
        const float now = field.stage->GetPlayTime();
        if (now > end) return;  // a long frame runs on for some steps
        text += FormatText("{0:000.00} {1}\n", now, event);
        if (now > 0 && field.IsDecided()) end = now;
    }

    BattleField& field;
    float end = std::numeric_limits<float>::max();
};

struct FightTest : RiggedField {
    Shared<Chronicle> BeginChronicle() {
        const auto chronicle = MakeShared<Chronicle>(static_cast<BattleField&>(*this));
        stage->eventCreatedActor.Add(Bind<&Chronicle::Follow>(chronicle));
        return chronicle;
    }

    std::string ThreeAgainstThree(uint64_t seed, float framesASecond) {
        NewFight(seed);
        frameSeconds = 1 / framesASecond;
        const Shared<Chronicle> chronicle = BeginChronicle();
        for (int32_t i = 0; i < 3; ++i)
            AddHero(i + 1, {-4.0f - static_cast<float>(i), 0, 2.0f * static_cast<float>(i - 1)})
                ->actorSkill()
                ._isAuto = true;
        AddMonster(5050, {4, 0, 0}, 32);
        AddMonster(5020, {7, 0, 2}, 32);
        AddMonster(5030, {7, 0, -2}, 32);
        EXPECT_TRUE(RunUntil([&] { return IsDecided(); }, 300));
        return chronicle->text;
    }

    void SetUpRandomBattle(RandomGenerator& dice);
    std::string PlayOut(RandomGenerator& dice);
};

// FIGHT_LOG=1 prints the course of the fight.
TEST_F(FightTest, TwoTeamsFightToTheEndTheSameWayAtEveryFrameRate) {
    const std::string course = ThreeAgainstThree(7, 25);
    if (std::getenv("FIGHT_LOG")) std::cout << course;
    for (const char* event :
         {"mark#1 is Moving", "mark#1 uses Attack 1003", "lion#2 uses Active", "scarlet#3 uses Active",
          "m_brute#4 uses Auto", "m_hunter#5 uses Attack", "m_shaman#6 uses Attack", " gets ", " is Die"})
        EXPECT_THAT(course, testing::HasSubstr(event));

    EXPECT_EQ(ThreeAgainstThree(7, 10), course);
    EXPECT_EQ(ThreeAgainstThree(7, 60), course);
    EXPECT_NE(ThreeAgainstThree(8, 25), course);
}

template <class List> auto AnyOf(RandomGenerator& dice, const List& list) {
    return list[dice.Range(0, static_cast<int32_t>(std::size(list)))];
}

// Anybody anywhere, with skills of any style, and passive skills that answer anything with any harm.
void FightTest::SetUpRandomBattle(RandomGenerator& dice) {
    const auto place = [&] { return Vector3{dice.Range(-14.0f, 14.0f), 0, dice.Range(-14.0f, 14.0f)}; };
    std::vector<Ref<Actor>> units;
    const int32_t party = dice.Range(1, 8);
    for (int32_t serial = 1; serial <= 3; ++serial) {
        if ((party >> (serial - 1) & 1) == 0) continue;
        const Ref<Actor> hero = units.emplace_back(AddHero(serial, place()));
        const int32_t style = serial * 1000 + dice.Range(2, 5) * 10;
        for (const int32_t skill : {1, 2, 4}) Teach(hero, style + skill);
        hero->actorSkill()._isAuto = dice.Range(0, 5) > 0;
    }
    std::vector<int32_t> monsters;
    for (int32_t id = 5000; id < 7000; id += 10)
        if (const auto row = GameDB::Instance()->FindActor(id); row && row->MoveSpeed > 0)
            monsters.push_back(id);
    for (int32_t count = dice.Range(1, 7); count > 0; --count) {
        const int32_t id = AnyOf(dice, monsters);
        units.push_back(Add(ActorType::Enemy,
                            {.actorID = id,
                             .actorLevel = dice.Range(5, 35),
                             .spawnPos = place(),
                             ._aiLevel = dice.Range(1, 3)},
                            id > 6000 ? ActorFlag::Boss : ActorFlag::None));
    }

    std::vector<int32_t> harms;
    for (int32_t id = 100; id < 400; ++id)
        if (const auto affect = GameDB::Instance()->FindSkillAffect(id))
            if (id / 100 == 2 || affect->AffectType == GDE_AffectType::DoT ||
                affect->AffectType == GDE_AffectType::Debuff)
                harms.push_back(id);
    using enum GDE_PassiveProcType;
    for (const Ref<Actor>& unit : units) {
        if (dice.Range(0, 2) == 0) continue;
        const GDE_PassiveProcType cause =
            AnyOf(dice, std::array{Attack, Struck, SkillFire, UseAttack, BadCondition, Death, Stay});
        GDS_Skill proc = ProcRow(1, cause, AnyOf(dice, harms));
        proc.TargetType = GDE_TargetType::Enemy;
        proc.TargetPriorityType = GDE_TargetPriorityType::Random;
        proc.SkillRange = 8;
        proc.Cooltime = 15;
        Teach(unit, proc);
    }
}

// Answers what went wrong. A unit that is free must use a skill within 20 s, so walking in vain counts too. What the
// player taps must be used as soon, counted from when the hero can.
std::string FightTest::PlayOut(RandomGenerator& dice) {
    std::map<Ref<Actor>, float> lastBusy, lastUnready;
    while (!IsDecided()) {
        RunSteps(1);
        const float now = stage->GetPlayTime();
        if (now > 3600) return "nobody wins";
        for (const ActorType side : {ActorType::Player, ActorType::Enemy}) {
            for (const Ref<Actor>& unit : stage->GetActorList(side)) {
                const bool isFree = unit->curState == ActorStateType::Idle || unit->isMoving();
                float& since = lastBusy.try_emplace(unit, now).first->second;
                if (!isFree) since = now;
                if (now - since >= 20)
                    return FormatText("unit {0} idles at {1}", unit->battleActorUniqueID(), now);
                if (!unit->isPlayerType()) continue;
                ActorSkill& skills = unit->actorSkill();
                float& unready = lastUnready.try_emplace(unit, now).first->second;
                if (!skills.IsReservedSkillReady()) unready = now;
                if (now - unready >= 20)
                    return FormatText("unit {0} does not use {1} at {2}", unit->battleActorUniqueID(),
                                      skills.GetReserveSkill()->Script->ID, now);
                if (!skills.GetReserveSkill() && dice.Range(0, 250) == 0)
                    skills.SetReserveSkill(AnyOf(
                        dice, dice.Range(0, 2) == 0 ? skills.ActiveSkillList() : skills.UltimateSkillList()));
            }
        }
    }
    return "";
}

// BATTLES=1000 for the long run; FIRST_BATTLE=n BATTLES=1 FIGHT_LOG=1 to look at one that failed.
TEST_F(FightTest, RandomBattlesAreDecidedByDeathsAndNobodyStandsAround) {
    const int32_t first = Setting("FIRST_BATTLE", 1);
    for (int32_t battle = first; battle < first + Setting("BATTLES", 20); ++battle) {
        RandomGenerator dice(battle);
        NewFight(battle);
        const Shared<Chronicle> chronicle = std::getenv("FIGHT_LOG") ? BeginChronicle() : nullptr;
        SetUpRandomBattle(dice);
        EXPECT_EQ(PlayOut(dice) + Errors(), "") << "battle " << battle;
        log.lines.clear();
        if (chronicle) std::cout << chronicle->text;
    }
}

// Against one enemy or against five, in damage or healing, what is learnt later does as much as the first.
TEST_F(FightTest, NoUltimateIsWeakerThanTheOneAHeroBeginsWith) {
    const auto effect = [&](int32_t id, int32_t enemies) {
        int32_t sum = 0;
        for (uint64_t seed = 1; seed <= 8; ++seed) {
            NewFight(seed);
            const Ref<Actor> hero = AddHero(id / 1000, {0, 0, 0});
            ActorRefs foes;
            for (int32_t i = 0; i < enemies; ++i)
                foes.push_back(
                    Add(ActorType::Enemy, {.actorID = 5010,
                                           .actorLevel = 60,
                                           .spawnPos = {2, 0, 0.8f * static_cast<float>(i - enemies / 2)},
                                           ._aiLevel = 0}));
            ActorSkill& skills = hero->actorSkill();
            hero->actorStatus().SetCurHP(1, true, nullptr);
            skills.SetSkillEnergy(100);
            skills.SetReserveSkill(Teach(hero, id));
            EXPECT_TRUE(RunUntil([&] { return skills.CurUsingSkill() != nullptr; }, 5));
            EXPECT_EQ(skills.CurUsingSkill()->Script->ID, id);
            for (const int32_t attack : {1, 2, 3}) skills.UnRegisterSkill(id / 1000 * 1000 + attack);
            RunSteps(200);
            sum += hero->actorStatus().GetCurHP();
            for (const Ref<Actor>& foe : foes)
                sum += foe->actorStatus().GetMaxHP() - foe->actorStatus().GetCurHP();
        }
        return static_cast<float>(sum);
    };
    const std::pair<int32_t, std::vector<int32_t>> choices[] = {
        {1013, {1024, 1034, 1044}}, {2013, {2024, 2034}}, {3013, {3024, 3034, 3044}}};
    for (const auto& [first, others] : choices) {
        const float one = effect(first, 1), five = effect(first, 5);
        for (const int32_t id : others)
            EXPECT_GE(std::max(effect(id, 1) / one, effect(id, 5) / five), 0.95f) << id;
    }
}

// These have bosses, summons and ultimate skills, whose staging runs on frame time.
TEST_F(FightTest, RandomBattlesTakeTheSameCourseAtEveryFrameRate) {
    const auto course = [&](int32_t battle, float framesASecond) {
        RandomGenerator dice(battle);
        NewFight(battle);
        frameSeconds = 1 / framesASecond;
        const Shared<Chronicle> chronicle = BeginChronicle();
        SetUpRandomBattle(dice);
        for (const Ref<Actor>& hero : stage->GetActorList(ActorType::Player)) {
            hero->actorSkill().SetSkillEnergy(100);
            hero->actorSkill().SetReserveSkill(AnyOf(dice, hero->actorSkill().UltimateSkillList()));
        }
        EXPECT_TRUE(RunUntil([&] { return IsDecided(); }, 3600));
        return chronicle->text;
    };
    const int32_t first = Setting("FIRST_BATTLE", 1);
    for (int32_t battle = first; battle < first + Setting("BATTLES", 10); ++battle) {
        const std::string usual = course(battle, 25);
        for (const float rate : {10.0f, 60.0f}) EXPECT_EQ(course(battle, rate), usual) << "battle " << battle;
    }
}

}  // namespace
