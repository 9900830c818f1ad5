#include "RosterWorld.h"

#include <algorithm>

#include "core/util/TaviUtil.h"
#include "data/GameDB.h"
#include "data/ProgramItemScript.h"
#include "meta/rewards/RewardProcessor.h"
#include "meta/rewards/Rewards.h"
#include "net/account/AccountMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/ServerRecords.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataList.h"
#include "roster/items/EquipItem.h"
#include "roster/items/Helper_Item.h"
#include "roster/items/ItemComparers.h"
#include "roster/items/ItemInfo.h"
#include "roster/items/ItemInfoMgr.h"
#include "roster/items/JewelItem.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/RuneItem.h"

namespace {

using Slot = GDE_ItemSlotType;
using Lines = std::vector<std::string>;

struct ItemTest : RosterWorld {
    ItemTest() { LoadLogin(); }
};

template <class Item> std::vector<int32_t> IdsOf(const std::vector<Shared<Item>>& items) {
    std::vector<int32_t> ids;
    for (const auto& item : items) ids.push_back(item->_script->ID);
    return ids;
}

}  // namespace

TEST_F(ItemTest, AreSortedForTheScreens) {
    equipment->RemoveAllItems();
    AddItem(25001);
    AddItem(24001);
    AddItem(22005);
    AddItem(22003, 4);
    AddItem(22003, 7);
    AddItem(21002)->SetOwner(1, Slot::Helmet);
    AddItem(21001)->isNew = true;
    std::vector<Shared<EquipItem>> items = equipment->GetPartsTypeEquipList({}, false, {}, 0, false, false);
    std::ranges::stable_sort(items, EquipItemComparer());
    EXPECT_EQ(IdsOf(items), (std::vector{21001, 21002, 22005, 22003, 22003, 24001, 25001}));
    EXPECT_EQ(items[3]->CurLevel(), 7);

    runes->RemoveAllItems();
    const struct {
        int32_t id, level;
        bool isNew;
    } owned[] = {{3011, 1, false}, {1011, 1, false}, {1012, 1, false},
                 {2011, 5, false}, {2012, 1, false}, {3012, 1, true}};
    for (const auto& [id, level, isNew] : owned) {
        const Shared<ServerDefItemRune> record = MakeShared<ServerDefItemRune>();
        record->level = static_cast<uint16_t>(level);
        runes->AddItem(id, static_cast<uint64_t>(id), record)->isNew = isNew;
    }
    Hero(2)->GetTalentPreset(GDE_SkillTalentType::Spec1)->runeidx2 = 2012;
    std::vector<Shared<RuneItem>> sortedRunes = runes->GetRuneItems(RuneEnhanceTab::All);
    std::ranges::stable_sort(sortedRunes, RuneItemComparer());
    EXPECT_EQ(IdsOf(sortedRunes), (std::vector{3012, 2012, 2011, 1012, 1011, 3011}));
    EXPECT_EQ(IdsOf(runes->GetRuneItems(RuneEnhanceTab::Lion)), (std::vector{2011, 2012}));

    std::vector<Shared<JewelItem>> sortedJewels = jewels->GetJewelListByType(GDE_ItemJewelType::Ruby);
    std::ranges::stable_sort(sortedJewels, JewelItemComparer());
    EXPECT_EQ(IdsOf(sortedJewels), (std::vector{104, 103, 102, 101}));
}

TEST_F(ItemTest, ExperienceRaisesLevelsAndAbilities) {
    const Shared<EquipItem> item =
        AddItem(21003, 3);  // 3000 experience at level 1, and a tenth more each level
    EXPECT_EQ(item->ItemMaxExp(), 3630);
    const std::pair<int32_t, int32_t> steps[] = {{0, 0}, {725, 0}, {726, 1}, {2200, 3}, {3630, 5}, {9999, 5}};
    for (const auto& [exp, bonus] : steps) {
        item->_info->exp = exp;
        EXPECT_EQ(item->CurLevel(), 3 + bonus) << exp;
    }

    item->_info->level = 1;
    item->_info->primaryAbilityType = ToInt(GDE_AbilityType::AddStr);  // 5 at level 1
    const std::pair<int16_t, float> primary[] = {{-92, 1}, {-50, 2}, {-30, 4}, {0, 5}, {100, 10}};
    for (const auto& [value, shown] : primary) {
        item->_info->primaryAbilityValue = value;
        EXPECT_EQ(item->GetPrimaryTotalAbility(0), shown) << value;
    }
    item->_info->randomAbilityCount = 1;
    item->_info->randomAbilityType1 = ToInt(GDE_AbilityType::RatioHP);
    item->_info->randomAbilityValue1 = 50;
    EXPECT_FLOAT_EQ(item->GetRandomTotalAbility(0, 0), 6);
    EXPECT_EQ(item->GetRandomTotalAbility(1, 0), 0);
    EXPECT_EQ(item->GetMainTotalAbility(0), 0);  // none of that type in its group
}

TEST_F(ItemTest, AnEmptyHelmetOrChestIsTheDefaultOne) {
    const int32_t count = equipment->GetItemCount();
    EXPECT_TRUE(equipment->Equip(1, 0, Slot::Chest));
    const Shared<EquipItem> chest = equipment->GetEquipDefaultItem(1, Slot::Chest);
    EXPECT_TRUE(equipment->Equip(1, 0, Slot::Chest));
    EXPECT_FALSE(equipment->Equip(1, 0, Slot::Back));
    EXPECT_FALSE(equipment->Equip(1, 777, Slot::Back));
    EXPECT_EQ(equipment->GetItemCount(), count);  // it takes no room
    EXPECT_EQ(equipment->GetEquipDefaultItem(1, Slot::Chest), chest);
    EXPECT_EQ(chest->_script->ID, GameDB::DefaultChestItemID);
    EXPECT_EQ(chest->CurLevel(), 0);
    EXPECT_TRUE(Changes().empty());  // lists leave it out
}

TEST_F(ItemTest, PresetsKeepWhatTheyAreTold) {
    const Shared<ActorData> hero = Hero(1);
    // Numbers need not follow each other.
    const Shared<ServerDefHeroPreset> far = MakeShared<ServerDefHeroPreset>(*hero->GetPreset(0));
    hero->LoadPresetFromServer(7, far);

    hero->UpdatePresetEquipItemFromServer(0, Slot::Helmet, 28, 3, 0);
    hero->UpdatePresetEquipItemFromServer(0, Slot::Weapon, 25, 2, 0);
    EXPECT_EQ(far->helmet, 0);
    EXPECT_EQ(far->weapon, 2);  // a weapon stays
    EXPECT_TRUE(hero->IsEquipedItem(2));
    EXPECT_FALSE(hero->IsEquipedItemCurPreset(2));
    EXPECT_FALSE(hero->IsEquipedItemCurPreset(Slot::Legs));
    EXPECT_FALSE(hero->IsEquipedItem(0));

    // Taking apart empties all presets, but for weapons and for what is worn in none now.
    Changes();
    const std::vector<uint64_t> apart = {25, 4, 777};
    equipment->UnEquipPresetItems(apart);
    equipment->DeleteItem(apart);
    EXPECT_EQ(Changes(), (Lines{"hero 1 preset 0: 25 28 0 5 6 7 8", "hero 1 preset 7: 2 0 0 5 6 7 8",
                                "item 25: gone", "item 4: gone", "! hero 1 preset 0 on 0 off 4",
                                "! hero 1 preset 7 on 0 off 4", "! item 25 x0", "! item 4 x0"}));
}

TEST_F(ItemTest, ListsForTheItemScreens) {
    using Parts = GDE_ItemPartsType;
    using Class = GDE_ActorClassType;
    AddItem(20105)->isNew = true;
    const struct {
        Parts parts;
        bool isSmithy;
        Class heroClass;
        uint64_t hero;
        bool unwornOnly, newOnly;
        std::vector<int32_t> ids;
    } rows[] = {
        {Parts::Weapon,
         false,
         Class::None,
         0,
         false,
         false,
         {20102, 20202, 20302, 20101, 20201, 20301, 20105}},
        {Parts::Weapon, false, Class::Warrior, 0, false, false, {20102, 20101, 20105}},
        {Parts::Weapon, false, Class::Warrior, 2, false, false, {20101, 20105}},
        {Parts::Weapon, false, Class::None, 0, true, true, {20105}},
        {Parts::Weapon, true, Class::None, 0, false, false, {20102, 20202, 20302}},  // can be enchanted
        {Parts::Ring, true, Class::None, 1, false, false, {25001}},
    };
    for (const auto& row : rows)
        EXPECT_EQ(IdsOf(equipment->GetPartsTypeEquipList(row.parts, row.isSmithy, row.heroClass, row.hero,
                                                         row.unwornOnly, row.newOnly)),
                  row.ids);
    EXPECT_EQ(equipment->GetNewItemList().size(), 1);
    equipment->SetIsNew(Class::Cleric);
    EXPECT_EQ(equipment->GetNewItemList().size(), 1);
    equipment->SetIsNew(Class::Warrior);
    EXPECT_TRUE(equipment->GetNewItemList().empty());

    using Tab = GDE_InvenMaterialType;
    EXPECT_EQ(IdsOf(materials->GetMaterialsByInvenType(Tab::Consumables)),
              (std::vector{3, 6, 8, 11, 12, 13, 14}));
    EXPECT_EQ(IdsOf(materials->GetMaterialsByInvenType(Tab::PackageBox)), (std::vector{4}));
    EXPECT_EQ(materials->GetMaterialsByInvenType(Tab::Craft).size(), 13);
}

TEST_F(ItemTest, RunesRiseWithTheAccount) {
    const Shared<RuneItem> rune = runes->GetRuneItem(1);
    rune->_level = 9;
    const std::pair<int32_t, int32_t> chances[] = {{6, 0}, {7, 10}, {9, 50}, {11, 90}, {12, 100}};
    for (const auto& [maps, chance] : chances) EXPECT_EQ(rune->GetUpgradeProbability(maps), chance) << maps;
    runes->OnRuneUpgrade(false, 1, 10);
    EXPECT_EQ(rune->_level, 9);
    runes->OnRuneUpgrade(true, 1, 10);
    EXPECT_EQ(runes->GetHighestLevel(), 10);
    EXPECT_EQ(rune->GetUpgradeProbability(20), 0);  // its highest level
    runes->OnRuneUpgrade(true, 777, 12);
}

TEST_F(ItemTest, AFingerWaitsForNoTwinOfTheRingBesideIt) {
    constexpr int32_t legendary = 25005;
    const auto preset = Hero(1)->GetPreset(Hero(1)->presetSlot);
    preset->ring1 = AddItem(legendary)->_serialID;
    preset->ring2 = 0;
    equipment->GetEquipItem(preset->ring1)->SetOwner(1, Slot::Ring1);
    for (const auto& item :
         equipment->GetPartsTypeEquipList(GDE_ItemPartsType::Ring, false, {}, 0, true, false))
        equipment->DeleteItem(item->_serialID);
    AddItem(legendary);
    EXPECT_FALSE(equipment->isEquipAbleItem(Hero(1), Slot::Ring2));
    AddItem(legendary - 1);
    EXPECT_TRUE(equipment->isEquipAbleItem(Hero(1), Slot::Ring2));
}

TEST_F(ItemTest, CraftingNeedsAnOpenSmithyMaterialAndAFreePlace) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->maxcraftslot = 2;
    ContentsUnlockChecker::Instance()->Initialize();
    EXPECT_FALSE(materials->IsCraftItem());
    ContentsUnlockChecker::Instance()->AddContentUnlock(GDE_ContentsType::Craft, 0);
    EXPECT_TRUE(materials->IsCraftItem());
    for (const uint8_t slot : {1, 2}) {
        const Shared<ServerDefItemCraft> craft = MakeShared<ServerDefItemCraft>();
        craft->slot = slot;
        account->UpdateItemCraft(craft);
    }
    EXPECT_FALSE(materials->IsCraftItem());
    account->UpdateCraft(2);  // its time is over
    EXPECT_TRUE(materials->IsCraftItem());
    materials->UpdateItemCount(62, 19);  // of twenty
    EXPECT_FALSE(materials->IsCraftItem());
    EXPECT_EQ(Changes(), (Lines{"material 62: 102 x19", "! Craft x19"}));
}

TEST_F(ItemTest, RestIsOnlyForTheTired) {
    const Shared<AccountMgr> account = AccountMgr::Instance();
    for (const auto& [tiredness, uses] : {std::pair{99, 0}, {100, 1}}) {
        account->UpdateStamina(tiredness);
        materials->SetUseCount(0);
        materials->UseMaterialitem(GDE_ItemMaterialType::RecoverFatigue, 0, "");
        EXPECT_EQ(materials->GetUseCount(), uses);
    }
}

TEST_F(ItemTest, CountedItems) {
    const Shared<ItemInfoMgr> store = ItemInfoMgr::Instance();
    EXPECT_TRUE(store->GetItemListByTypeID(GDE_ItemType::ActorFragment).empty());
    const auto records = MakeShared<std::vector<Shared<ServerDefItem>>>();
    for (const uint16_t level : {2, 3}) {
        records->push_back(MakeShared<ServerDefItem>());
        records->back()->itemid = 20101;
        records->back()->level = level;
    }
    store->LoadItem(records);
    EXPECT_EQ(store->GetItemCount(20101), 5);
    store->DecreaseItem(20101, 7);
    store->SetFinalCount(20101, -1);
    EXPECT_EQ(store->GetItemCount(20101), 0);
    EXPECT_EQ(store->GetItemListByTypeID(GDE_ItemType::ActorFragment).size(), 1);
}

TEST_F(ItemTest, HeroListsFollowTheHeroes) {
    const auto idsOf = [&](ActorDataAlignType order) {
        std::vector<uint64_t> serials;
        for (const Shared<ActorData>& hero : heroes->GetActorList(order)->actorList())
            serials.push_back(hero->actorSerialID());
        return serials;
    };
    heroes->DoRemoveActorAll();
    const std::pair<uint64_t, int32_t> added[] = {{1, 1030}, {2, 1010}, {3, 1020},
                                                  {4, 1010}, {5, 1010}, {6, 1010}};
    for (const auto& [serial, actorId] : added) heroes->GenerateActor(serial, actorId, 0, {}, false, 0);
    // Heroes that rank equal come in this order.
    EXPECT_EQ(idsOf(ActorDataAlignType::Level), (std::vector<uint64_t>{3, 5, 6, 4, 2, 1}));
    EXPECT_EQ(idsOf(ActorDataAlignType::Time), (std::vector<uint64_t>{6, 5, 4, 3, 2, 1}));
    EXPECT_TRUE(idsOf(ActorDataAlignType::ExploreCombat).empty());

    Hero(3)->SetActorLevel(5);
    EXPECT_EQ(idsOf(ActorDataAlignType::Attack).front(), 3);
    heroes->DoRemoveActor(3);
    EXPECT_EQ(idsOf(ActorDataAlignType::Attack).back(), 1);

    teams->SetCurTeamIndex(0);  // heroes 1 to 3
    const Shared<ActorDataList> reserve = MakeShared<ActorDataList>();
    reserve->Init(ActorDataAlignType::Time, ActorIgnoreFilter::CurrentTeam);
    reserve->BeginProcess();
    EXPECT_EQ(reserve->Count(), 3);
    reserve->EndProcess();
}

TEST_F(ItemTest, RewardsReachTheStores) {
    const Shared<Rewards> rewards = Rewards::GetRewards(RewardPopupType::Default, 0);
    const auto gain = [&](GDE_RewardType type, int32_t itemid, int32_t value, int32_t param) {
        ServerDefReward reward;
        reward.type = static_cast<int32_t>(type);
        reward.itemid = itemid;
        reward.itemidx = 70000 + static_cast<uint64_t>(itemid);
        reward.value = value;
        reward.param = param;
        RewardProcessor::Process_reward(reward, rewards, false, false);
    };
    using Type = GDE_RewardType;
    const Shared<AccountMgr> account = AccountMgr::Instance();
    const int32_t exp = account->accountExp();
    const int32_t points = Hero(2)->talent_point();

    gain(Type::Jewel, 201, 0, 5);  // the server sends totals
    gain(Type::Jewel, 201, 0, 40000);
    gain(Type::Material, 201, 0, 3);
    gain(Type::ItemEquip, 21001, 0, 0);
    gain(Type::LionTalentPoint, 0, 4, 0);
    gain(Type::TeamExp, 0, 10, 7);
    gain(Type::ItemEquip, 987654, 0, 0);  // unknown
    gain(Type::Actor, 1, 1, 0);
    gain(Type::TeamExp, 0, 0, 8);

    std::vector<int32_t> shown;
    for (const RewardInfo& line : rewards->_rewards) shown.push_back(line._num);
    EXPECT_EQ(shown, (std::vector{5, 39995, 3, 1, 4, 10}));
    EXPECT_EQ(jewels->GetJewelItem(70201)->_count, 40000);
    EXPECT_EQ(materials->GetMaterialItem(70201)->_count, 3);
    EXPECT_TRUE(equipment->GetEquipItem(91001)->isNew);
    EXPECT_EQ(Hero(2)->talent_point(), points + 4);
    EXPECT_EQ(account->accountExp(), exp + 10);
    EXPECT_EQ(account->stamina(), 8);
}

TEST_F(ItemTest, ADeveloperPlaysARewardWithoutAServer) {
    const auto gems = [] { return CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem); };
    SceneObject::Create("tool")->AddComponent<TaviUtil>();
    Testing::RunFrame();
    const int32_t before = gems();
    TaviUtil::TestSendMissionDailyReward(1);
    Testing::RunSeconds(1.8f);
    EXPECT_EQ(gems(), before);
    Testing::RunSeconds(0.4f);
    EXPECT_EQ(gems(), before + 111);
}
