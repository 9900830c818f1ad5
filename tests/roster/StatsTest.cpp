#include "RosterWorld.h"

#include "battle/combat/affects/AttackInfoAffect.h"
#include "battle/flow/BattleActorData.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "engine/platform/Log.h"
#include "roster/PresetFields.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"

namespace {

using enum GDE_AbilityType;
using From = AbilityFromType;
using Slot = GDE_ItemSlotType;

template <class Row> DataRef<Row> Keep(const Row& row) { return DataRef<Row>(&MakePermanent<Row>(row)); }

struct StatsTest : RosterWorld {
    // An item whose main ability is exactly that of its group.
    Shared<EquipItem> Item(int32_t itemid, GDE_AbilityType main, int32_t level = 1) {
        const Shared<EquipItem> item = AddItem(itemid, level);
        item->_info->mainAbilityType = static_cast<uint8_t>(main);
        return item;
    }
    void Wear(const std::vector<std::pair<Slot, Shared<EquipItem>>>& items) {
        ServerDefHeroPreset& preset = *Hero(1)->GetPreset(0);
        for (const PresetField& field : presetFields) preset.*field.item = 0;
        for (const auto& [slot, item] : items) *ItemIn(preset, slot) = item->_serialID;
        Hero(1)->ChangePresetSlot(0);
        Hero(1)->ChangeTalentPreset(Hero(1)->talent_type);
    }
    float Total(GDE_AbilityType type) const { return status.totalAbility().GetAbil(type); }

    LobbyActor_Status status;
};

}  // namespace

TEST(TotalAbilityTest, RoundsWhatComesIn) {
    const struct {
        GDE_AbilityType type;
        float given, counted;
    } cases[] = {{AddAtk, 10.5f, 10},
                 {AddAtk, 11.5f, 12},
                 {AddAtk, -2.5f, -2},
                 {RatioAtk, 0.125f, 0.12f},
                 {RatioAtk, 0.375f, 0.37f},
                 {RatioAtk, -0.375f, -0.37f},
                 {RatioAtk, 0.376f, 0.38f},
                 {RatioCritDmg, 12.5f, 12},
                 {None, 5, 0},
                 {End, 5, 0},
                 {GDE_AbilityType{200}, 5, 0}};
    for (const auto& [type, given, counted] : cases) {
        TotalAbility total;
        total.IncreaseAbility(From::Talent, type, given);
        EXPECT_EQ(total.GetAbil(type), counted) << given;
    }

    TotalAbility total;
    total.IncreaseAbility(From::Talent, AddAtk, 10.5f);
    total.DecreaseAbility(From::Talent, AddAtk, 10.5f);
    EXPECT_EQ(total.GetAbil(AddAtk), -0.5f);

    int32_t withDecimals = 0, multiplying = 0;
    for (int32_t i = 0; i <= ToInt(End); ++i) {
        const GDE_AbilityType type{i};
        withDecimals += TotalAbility::GetMidPoint(type) == 2;
        multiplying += TotalAbility::IsMultiplyRateType(type);
        EXPECT_EQ(TotalAbility::IsMultiplyRateType(type), EnumText(type).find("Red") != std::string::npos);
    }
    EXPECT_EQ(withDecimals, 46);
    EXPECT_EQ(multiplying, 20);
}

TEST(TotalAbilityTest, ReductionsMultiplyAndComeOutAgain) {
    TotalAbility total;
    const auto add = [&](From from, float value) { total.IncreaseAbility(from, RatioDmgReduction, value); };
    const auto take = [&](From from, float value) { total.DecreaseAbility(from, RatioDmgReduction, value); };
    const auto now = [&] { return total.GetAbil(RatioDmgReduction); };

    add(From::EquipItem, 20);
    add(From::LeaderSkill, 20);
    EXPECT_NEAR(now(), 36, 1e-4);
    add(From::Affect_Self, 100);
    add(From::Affect_Other, 100);
    take(From::Affect_Self, 100);
    EXPECT_EQ(now(), 100);
    total.ReleaseAbilityFrom(From::LeaderSkill);
    EXPECT_EQ(now(), 100);
    take(From::Affect_Other, 100);
    EXPECT_NEAR(now(), 20, 1e-4);
    take(From::EquipItem, 20);
    EXPECT_NEAR(now(), 0, 1e-4);

    LogRecorder log;
    add(From::Talent, 50);
    add(From::Talent, -50);
    EXPECT_NEAR(now(), 75, 1e-4);
    EXPECT_NEAR(total.AbilityFrom(From::Talent)[RatioDmgReduction], 75, 1e-4);
    EXPECT_EQ(log.Count(LogLevel::Error), 1u);
    EXPECT_TRUE(log.Contains("does not allow minus value: RatioDmgReduction: 50"));
}

TEST_F(StatsTest, Formulas) {
    GameDB::_Atk = 2, GameDB::_Vit = 20, GameDB::_CritPerLevel = 10, GameDB::_AvoidDamage = 0.3f;
    GameDB::_Str = 0.5f, GameDB::_Int = 0.4f, GameDB::_Dex = 0.2f;
    GameDB::_NpcStr = 1, GameDB::_NpcInt = 2, GameDB::_NpcDex = 3;
    GameDB::PdefBase = 80, GameDB::MdefBase = 120, GameDB::PdefRaise = 5, GameDB::MdefRaise = 15;
    using Weights = GameDB::CombatConst;
    Weights::BD_Avoid = 50, Weights::BD_Cooltime = 0.5f, Weights::BD_Resource = 0.25f;
    Weights::BA_Hit = 80, Weights::BA_Cooltime = 0.2f, Weights::BA_Resource = 0.1f, Weights::BA_Avoid = 2;

    GDS_Actor row{.ActorClassType = GDE_ActorClassType::Warrior,
                  .IsPlayer = true,
                  .BaseStr = 100,
                  .LevelStr = 10,
                  .BaseDex = 50,
                  .BaseInt = 25,
                  .LevelInt = 100,
                  .BaseVit = 50,
                  .LevelVit = 20,
                  .BaseCritRate = 5,
                  .BaseCritDmg = 150,
                  .BaseHaste = 4,
                  .BaseHit = 100,
                  .BaseAvd = 10,
                  .BaseTenacity = 3,
                  .BaseCooltime = 2,
                  .MaxResource = 100};
    AbilityMap abil;
    for (const auto& [type, value] : std::initializer_list<Ability>{{AddStr, 4},
                                                                    {RatioStr, 20},
                                                                    {AddDex, 10},
                                                                    {AddVit, 3},
                                                                    {RatioHP, 10},
                                                                    {AddAtk, 20},
                                                                    {RatioAtk, 50},
                                                                    {AddAtkByInt, 20},
                                                                    {AddPdef, 5},
                                                                    {AddMdef, 15},
                                                                    {AddAlldef, 20},
                                                                    {RatioPdef, 10},
                                                                    {RatioMdef, 30},
                                                                    {RatioAlldef, 10},
                                                                    {AddPdefByInt, 10},
                                                                    {AddHit, 20},
                                                                    {RatioHit, 25},
                                                                    {AddAvd, 3},
                                                                    {RatioAvd, -20},
                                                                    {AddCritValue, 60},
                                                                    {RatioCritRate, 3},
                                                                    {RatioCritDmg, 50},
                                                                    {RatioHaste, 6},
                                                                    {RatioDmg, 20},
                                                                    {RatioPDmg, 1},
                                                                    {RatioMDmg, 2},
                                                                    {RatioTenacityReduction, 10},
                                                                    {RatioTenacityReductionMinus, 4},
                                                                    {RatioCooltimeReduction, 20},
                                                                    {RatioCooltimeReductionMinus, 2},
                                                                    {RatioResourceReduction, 10},
                                                                    {RatioResourceReductionMinus, 2},
                                                                    {AddMaxResource, 15}})
        abil[type] = value;
    const ActorBasicStat hero{Keep(row), 3};
    row.IsPlayer = false;
    row.ActorClassType = GDE_ActorClassType::Cleric;
    const ActorBasicStat monster{Keep(row), 3};
    row.ActorClassType = GDE_ActorClassType::Ranger;
    const DataRef<GDS_Actor> ranger = Keep(row);

    // Strength 150, dexterity 60, intelligence 100, vitality 75.
    using G = GameCalculation;
    const std::pair<float, float> cases[] = {{G::Atk(hero._script, 3, abil), 500},
                                             {G::Atk(monster._script, 3, abil), 350},
                                             {G::Atk(ranger, 3, abil), 230},
                                             {G::Atk(Keep(GDS_Actor{}), 3, abil), 0},
                                             {G::GetMaxHP(hero, abil), 1650},
                                             {G::GetPDefense(hero, abil), 130},
                                             {G::GetPDefense(monster, abil), 220},
                                             {G::GetMDefense(hero, abil), 105},
                                             {G::GetMDefense(monster, abil), 329},
                                             {G::GetAvoid(hero, abil), 20},
                                             {G::GetAvoid(monster, abil), 154.4f},
                                             {G::GetHit(hero, abil), 150},
                                             {G::GetCriticalRate(hero, abil), 10},
                                             {G::GetCriticalDamageRate(hero, abil), 200},
                                             {G::GetCriticalDamageRate({}, abil), 1},
                                             {G::GetHaste(ranger, 3, abil), 10},
                                             {G::GetTenacity(ranger, 3, abil), 9},
                                             {G::GetCooltime(ranger, 3, abil), 20},
                                             {G::GetEnergyRegenRate(hero, abil), -8},
                                             {G::GetMaxSkillEnergy(ranger, 3, abil), 115},
                                             {G::GetPhysicalDamageRate(hero, abil), 21},
                                             {G::GetMagicalDamageRate(hero, abil), 22},
                                             {G::GetCombatDmg(hero, abil, 0), 724},
                                             {G::GetCombatDmg(hero, abil, 150), 665},
                                             {G::GetCombatDmg({}, abil, 0), 0},
                                             {G::GetCombatArmor(hero, abil, 0), 4994}};
    for (size_t i = 0; i < std::size(cases); ++i)
        EXPECT_NEAR(cases[i].first, cases[i].second, 1e-3) << "case " << i;
}

TEST_F(StatsTest, AHeroIsTheSumOfAllItHas) {
    LoadLogin();
    const Shared<EquipItem> weapon = Item(20104, AddAtk, 3);  // 20, and 5 percent a level
    ServerDefItem& rolled = *weapon->_info;
    rolled.mainAbilityValue = 10;
    rolled.primaryAbilityType = ToInt(AddStr);
    rolled.randomAbilityCount = 1;
    rolled.randomAbilityType1 = ToInt(RatioHP), rolled.randomAbilityValue1 = -15;
    rolled.randomAbilityType2 = ToInt(RatioHaste);  // beyond the count
    rolled.jewelSlotCount = 3, rolled.jewelSlotID1 = 101, rolled.jewelSlotID3 = 202;
    const Shared<EquipItem> chest = Item(22006, AddVit);
    chest->_info->jewelSlotCount = 1, chest->_info->jewelSlotID1 = 101, chest->_info->jewelSlotID2 = 104;
    Hero(1)->SetTalent_unlock_type(GDE_SkillTalentType::Spec1);
    const auto talents = MakeShared<std::vector<Shared<ServerDefHeroTalent>>>();
    talents->push_back(MakeShared<ServerDefHeroTalent>(ServerDefHeroTalent{.id = 32, .level = 2}));
    Hero(1)->LoadTalentFromServer(talents, true);
    Wear({{Slot::Weapon, weapon}, {Slot::Chest, chest}, {Slot::Helmet, Item(21006, AddPdef)}});

    status.Init(Hero(1)->actorScript(), 1);
    status.ApplyLeaderSkill(Hero(1)->GetLeaderSkill());
    status.ApplyLeaderSkill(Hero(1)->GetLeaderSkill()->script());
    const struct {
        From from;
        GDE_AbilityType type;
        float value;
    } shares[] = {{From::EquipItem, AddAtk, 24},
                  {From::EquipItem, AddStr, 6},
                  {From::EquipItem, RatioHP, 3.4f},
                  {From::EquipItem, AddVit, 5},
                  {From::EquipItem, AddPdef, 5},
                  {From::EquipItemJewel, AddAtk, 8},
                  {From::EquipItemJewel, AddHit, 16},
                  {From::EquipItemJewel, AddVit, 3},
                  {From::Talent, AddStr, 10},
                  {From::PassiveSkill_Self, RatioHP, 10},  // two of a set
                  {From::PassiveSkill_Self, RatioDmg, 6},  // the rune
                  {From::LeaderSkill, RatioHP, 10}};
    AbilityMap expected;
    for (const auto& [from, type, value] : shares) {
        EXPECT_EQ(status.totalAbility().AbilityFrom(from)[type], value)
            << EnumText(from) << " " << EnumText(type);
        expected[type] += value;
    }
    for (int32_t i = 1; i < ToInt(End); ++i)
        EXPECT_NEAR(Total(GDE_AbilityType{i}), expected[GDE_AbilityType{i}], 1e-4) << i;

    const float vitality = GameCalculation::GetBaseVit(Hero(1)->actorScript(), Hero(1)->actorLevel(), {});
    const float health = (vitality + 8) * GameDB::_Vit;
    EXPECT_NEAR(status.GetPreviewAbility(PreviewAbilType::RatioHP, 0), health * 1.234f, 0.5);
    EXPECT_EQ(Hero(1)->GetMaxHP(true), status.GetMaxHP());
    EXPECT_NEAR(Hero(1)->GetMaxHP(false), health * 1.134f, 0.5);
    EXPECT_EQ(Hero(1)->GetMaxResource(true), Hero(1)->actorScript()->MaxResource);
}

TEST_F(StatsTest, PreviewsPutACandidateInPlaceOfWhatIsWorn) {
    LoadLogin();
    const Shared<EquipItem> worn = AddItem(25003, 1), ring = AddItem(25003, 9),
                            sword = Item(20101, AddAtk, 2);
    worn->_info->primaryAbilityType = ring->_info->primaryAbilityType = static_cast<uint8_t>(AddDex);
    Wear({{Slot::Weapon, Item(20101, AddAtk)}, {Slot::Ring1, worn}});
    ring->_info->jewelSlotCount = 1, ring->_info->jewelSlotID1 = 101;
    const struct {
        Shared<EquipItem> candidate;
        bool isMax;
        Slot slot;
        float dexterity, attack;
    } cases[] = {{nullptr, true, Slot::None, 5, 20},
                 {ring, false, Slot::Ring1, 7, 20},
                 {sword, false, Slot::Ring1, 5, 21},
                 {sword, true, Slot::None, 5, 27},
                 {ring, false, Slot::Ring2, 12, 20}};
    for (const auto& [candidate, isMax, slot, dexterity, attack] : cases) {
        status.Init(Hero(1), candidate, isMax, false, slot);
        EXPECT_EQ(Total(AddDex), dexterity);
        EXPECT_EQ(Total(AddAtk), attack);
    }
    EXPECT_EQ(Total(RatioCritDmg), 4);
    status.UnEquipJewel(ring, Slot::Ring2);  // also where nothing was worn
    EXPECT_EQ(Total(RatioCritDmg), 0);

    // The bonus of a set goes with its piece, and a legendary one brings its own.
    Wear({{Slot::Helmet, AddItem(21006)}, {Slot::Chest, AddItem(22006)}});
    for (const auto& [helmet, health, protection] :
         {std::tuple{21006, 10, 0}, {21001, 0, 0}, {21005, 0, 5}}) {
        status.Init(Hero(1), AddItem(helmet), false, false, Slot::Helmet);
        EXPECT_EQ(Total(RatioHP), health) << helmet;
        EXPECT_EQ(Total(RatioDmgReduction), protection) << helmet;
    }

    LogRecorder log;
    status.Init(Hero(1)->actorScript(), 77);
    EXPECT_TRUE(log.Contains("-no actordata : 77"));
    EXPECT_EQ(status.totalAbility().total_ability(), AbilityMap());
}

TEST_F(StatsTest, MonstersHaveThePassiveSkillsOfTheirLevelOfBehaviour) {
    BattleActorData raider{.actorID = 5010, .actorLevel = 4};
    const DataRows<GDS_Actor_AI>& rules =
        *GameDB::Instance()->GetActorAIs(GameDB::Instance()->FindActor(5010)->AIGroupID);
    const int32_t skillID = rules[0]->AIActionParam;
    auto& skill = const_cast<ProgramSkillScript&>(*GameDB::Instance()->FindSkill(skillID));
    skill.PassiveAbilityType1 = AddVit, skill.PassiveAbility1 = 7;
    for (const bool only : {false, true}) {
        for (const DataRef<GDS_Actor_AI>& rule : rules) {
            const_cast<GDS_Actor_AI&>(*rule).ReqAILevel = 3;
            const_cast<GDS_Actor_AI&>(*rule).OnlyWorkThisLevel = only;
        }
        for (raider._aiLevel = 2; raider._aiLevel <= 4; ++raider._aiLevel) {
            status.Init(raider);
            EXPECT_EQ(Total(AddVit), raider._aiLevel == 3 || (raider._aiLevel == 4 && !only) ? 7 : 0);
        }
    }
}

TEST(AffectValuesTest, UpgradesChangeThem) {
    using Row = GDS_SkillAffect;
    AttackInfoAffect affect;
    EXPECT_TRUE(affect.IsSeperate() && affect.GetScaleByCollider() && !affect.IsCannotDispell());
    EXPECT_EQ(affect.GetDamageType(), GDE_DamageType::None);

    affect.JustInitUpgradeAffect(Keep(Row{.AffectType = GDE_AffectType::CC_Control,
                                          .AffectConditionType = GDE_ConditionType::CC_Sleep,
                                          .SkillPower = 0.2f,
                                          .Duration = 4,
                                          .MaxStack = 1,
                                          .AffectCount = 9,
                                          .EffectName = "own",
                                          .TriggerAffect = 500}),
                                 {Keep(Row{.DamageType = GDE_DamageType::None,
                                           .SkillPower = 0.05f,
                                           .Duration = 0.5f,
                                           .MaxStack = 1,
                                           .AffectCount = 2,
                                           .EffectName = "first",
                                           .TriggerAffect = 501,
                                           .CanNotDispell = true}),
                                  Keep(Row{.AffectConditionType = GDE_ConditionType::CC_Stun,
                                           .DamageType = GDE_DamageType::Magic,
                                           .EffectName = "second"}),
                                  Keep(Row{.AffectConditionType = GDE_ConditionType::CC_Root})},
                                 2);
    EXPECT_EQ(affect.GetDuration(), 5);
    EXPECT_EQ(affect.GetMaxStack(), 3);
    EXPECT_EQ(affect.GetAffectCount(), 4);
    EXPECT_EQ(affect.GetAffectConditionType(), GDE_ConditionType::CC_Stun);
    EXPECT_EQ(affect.GetDamageType(), GDE_DamageType::Magic);
    EXPECT_EQ(affect.GetTriggerAffect(), 501);
    EXPECT_EQ(affect.GetEffectName(), "second");
    EXPECT_TRUE(affect.IsAffectCCtype() && affect.IsCannotDispell() && !affect.IsSeperate());
    affect._stack = 3;
    EXPECT_FLOAT_EQ(affect.GetSkillPower(), 0.9f);
    affect._stack = 0;
    EXPECT_FLOAT_EQ(affect.GetSkillPower(), 0.3f);
    EXPECT_EQ(AttackInfoAffect::GetLocalizeSkillAffectParam("duration"), LocalizeSkillAffectParam::duration);
    EXPECT_EQ(AttackInfoAffect::GetLocalizeSkillAffectParam("Duration"), LocalizeSkillAffectParam::unknown);
}
