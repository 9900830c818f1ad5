#include "ItemWorld.h"

#include "data/GameDB.h"
#include "engine/ui/CanvasGroup.h"
#include "meta/mail/NoticeMgr.h"
#include "net/account/ContentsUnlockChecker.h"
#include "net/account/CurrencyMgr.h"
#include "roster/heroes/ActorDataList.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "ui/boxes/MessageBox.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_AbilityType;
using Worn = GDE_ItemSlotType;

// Nobody owns anything but a rare sword of level 5 and a ring, both Mark's; nobody has a point to spend.
struct HeroChecksTest : ItemWorld {
    HeroChecksTest() {
        for (const uint64_t hero : {1, 2, 3}) {
            *Hero(hero)->GetPreset(0) = {};
            Hero(hero)->SetTalent_point(0);
        }
        equipment->RemoveAllItems();
        RuneItemMgr::Instance()->SetIsNew();
        Wear(1, Worn::Weapon, sword = Weapon(20103, 5, AddStr));
        Wear(1, Worn::Ring1, Own({.itemid = 25001, .level = 9, .primaryAbilityType = Wire(AddStr)}));
    }
    Shared<EquipItem> Weapon(int32_t id, uint16_t level, GDE_AbilityType primary) {
        return Own({.itemid = id,
                    .level = level,
                    .mainAbilityType = Wire(AddAtk),
                    .primaryAbilityType = Wire(primary)});
    }

    Shared<EquipItemMgr> equipment = EquipItemMgr::Instance();
    Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    Shared<EquipItem> sword;
};

}  // namespace

TEST_F(HeroChecksTest, WhatCountsAsBetter) {
    const struct {
        int32_t id;
        uint16_t level;
        GDE_AbilityType primary;
        uint64_t forHero;  // 0: for nobody
        bool isForMark;
    } cases[] = {{20103, 9, AddStr, 1, true},
                 {20103, 5, AddStr, 0, false},
                 {20103, 2, AddStr, 0, false},
                 {20103, 30, AddVit, 0, true},  // nobody's ability
                 {20101, 30, None, 1, true},
                 {20301, 1, None, 3, false},  // a bow for her empty hand
                 {20203, 1, AddInt, 2, false},
                 // Staffs that he cannot hold go by grade, then by level.
                 {20204, 1, AddStr, 1, false},
                 {20203, 5, AddStr, 1, false},
                 {20203, 4, AddStr, 0, false},
                 {25001, 1, None, 1, true}};  // worse than his ring, but he has two hands
    for (const auto& [id, level, primary, forHero, isForMark] : cases) {
        SCOPED_TRACE(std::to_string(id) + " at " + std::to_string(level));
        const Shared<EquipItem> item = Weapon(id, level, primary);
        Shared<EquipItem> worn;
        Shared<ActorData> hero;
        const bool isBetter = equipment->IsCompareItem(item, primary == None, worn, hero);
        EXPECT_EQ(isBetter ? hero->actorSerialID() : 0, forHero);
        if (isBetter) {
            EXPECT_EQ(worn, forHero == 1 && id != 25001 ? sword : nullptr);
        }
        EXPECT_EQ(equipment->CompareItem(Hero(1), item), isForMark);

        const Ref<StandardItemSlot> slot = Slot(item);
        slot->SetGrownUp();
        EXPECT_EQ(slot->_grownUpObj->IsActive(), isBetter);
        EXPECT_EQ(slot->tooltip()->IsEnabled(), !isBetter);
        equipment->DeleteItem(item->_serialID);
    }
}

TEST_F(HeroChecksTest, Badges) {
    EXPECT_FALSE(heroes->isHeroNotice(nullptr, false, false, false, false));

    Hero(2)->SetTalent_point(1000);
    EXPECT_TRUE(heroes->isHeroNotice(nullptr, true, false, false, false));
    EXPECT_FALSE(heroes->isHeroNotice(Hero(1), true, false, false, false));
    EXPECT_FALSE(heroes->isHeroNotice(Hero(2), false, true, false, true));
    EXPECT_TRUE(heroes->isHeroNotice(Hero(2), false, false, false, true));
    EXPECT_FALSE(heroes->isHeroNotice(nullptr, false, false, false, true));
    RuneItemMgr::Instance()->AddItem(3013, 55, MakeShared<ServerDefItemRune>())->isNew = true;
    EXPECT_TRUE(heroes->isHeroNotice(nullptr, false, false, false, true));

    const Shared<EquipItem> bow = Weapon(20301, 1, None);
    EXPECT_TRUE(heroes->isHeroNotice(nullptr, false, true, false, false));
    EXPECT_EQ(heroes->grownUpItemActor, Hero(3));
    const Shared<EquipItem> better = Weapon(20103, 9, AddStr);
    EXPECT_FALSE(heroes->isHeroNotice(Hero(1), false, true, false, false));
    better->isNew = true;
    EXPECT_TRUE(heroes->isHeroNotice(Hero(1), false, true, false, false));
    EXPECT_EQ(heroes->grownUpItemActor, Hero(3));
    EXPECT_TRUE(heroes->isHeroNotice(nullptr, false, true, false, false));
    EXPECT_EQ(heroes->grownUpItemActor, Hero(1));
}

TEST_F(HeroChecksTest, EachKindOfNoticeNamesTheFirstHeroWhoGivesCause) {
    const Shared<NoticeMgr> notices = NoticeMgr::Instance();
    const auto check = [&] {
        heroes->CheckHeroNotice();
        std::map<NoticeType, std::vector<uint64_t>> named;
        for (const auto& notice : notices->_items) named[notice->_type].push_back(notice->_actorserialID);
        return named;
    };
    notices->_items.clear();
    EXPECT_TRUE(check().empty());

    Hero(2)->SetTalent_point(1000), Hero(3)->SetTalent_point(1000);
    const Shared<EquipItem> helmet = Own({.itemid = 21001});  // which all three lack
    RuneItemMgr::Instance()->AddItem(3013, 55, MakeShared<ServerDefItemRune>())->isNew = true;
    const decltype(check()) expected{
        {NoticeType::CanLearnSkill, {2}}, {NoticeType::CanEquipItem, {1}}, {NoticeType::CanEquipRune, {3}}};
    EXPECT_EQ(check(), expected);
    EXPECT_EQ(check(), expected);

    // What no longer holds goes, and the next hero has his turn.
    Hero(2)->SetTalent_point(0);
    RuneItemMgr::Instance()->SetIsNew();
    equipment->DeleteItem(helmet->_serialID);
    EXPECT_EQ(check(), (decltype(check()){{NoticeType::CanLearnSkill, {3}}}));

    // A notice that the player has deleted comes again when there is more to do.
    notices->RemoveNotice(NoticeType::CanLearnSkill, 0);
    EXPECT_TRUE(check().empty());
    Hero(3)->SetTalent_point(1001);
    EXPECT_EQ(check().size(), 1u);
    ContentsUnlockChecker::Instance()->Initialize();  // closes everything
    EXPECT_TRUE(check().empty());
}

TEST_F(HeroChecksTest, PromotionAndCombinationSayWhyNotAndLeaveTheInterfaceOn) {
    Log::SetDebugBuild(true);
    const Shared<ActorData> spare = heroes->AddClientActor(1020, 1);
    heroes->SetProfileActor(1);
    const struct {
        bool isPromotion;
        Shared<ActorData> hero, material;
        const char* refusal;
    } cases[] = {{true, nullptr, spare, "ActorData is null"},
                 {true, Hero(2), nullptr, "not enough consume"},
                 {true, Hero(2), Hero(2), "exist promote hero"},
                 {true, Hero(2), Hero(1), "consume profile hero"},
                 {true, Hero(2), spare, ""},
                 {false, Hero(2), nullptr, "no selected consume"},
                 {false, Hero(2), Hero(3), "team member"},
                 {false, Hero(2), spare, ""}};
    for (const auto& [isPromotion, hero, material, refusal] : cases) {
        SCOPED_TRACE(refusal);
        heroes->SetIsPromotionMode(true);  // empties the material, also when it was on
        heroes->ClearHeroBeforInfo();
        heroes->AddIngredient(material);
        isPromotion ? heroes->TryPromoteActor(hero) : heroes->TryCombineActor(hero, 0, 0);
        EXPECT_EQ(heroes->GetHeroBerforInfo().beforLevel != 0, *refusal == 0);
        EXPECT_TRUE(UIMgr::Instance()->uiCanvasGroup()->TakesHits());
        if (*refusal != 0) {
            EXPECT_TRUE(log.Contains(refusal));
            pilot.Run("tap Ok/Yes");
        }
        log.lines.clear();
    }

    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 100);
    heroes->DoPromoteActor(2, 1030, 40, {spare->actorSerialID()}, 3014);
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gold), 60);
    EXPECT_EQ(Hero(2)->actorID(), 1030);
    EXPECT_EQ(Hero(2)->leaderSkill(), 3014);
    EXPECT_EQ(heroes->actorListCount(), 3);

    heroes->InitBundleActorData();
    EXPECT_EQ(heroes->GetBundleID(3020), 302);
    EXPECT_EQ(heroes->GetMaxGradeActorScript(1111), GameDB::Instance()->FindActor(1112));
    EXPECT_FALSE(heroes->GetMaxGradeActorScript(99990));
}

TEST_F(HeroChecksTest, ListsAreEditedByPlaceAndSerial) {
    const Shared<ActorDataList> list = MakeShared<ActorDataList>();
    list->Init(ActorDataAlignType::Time, ActorIgnoreFilter::None);
    list->BeginProcess();
    list->SetActorSwap(Hero(3), 2);
    list->SetActorSwap(nullptr, 0);
    list->RemoveActorFromSerial(2);
    list->RemoveActorFromSerial(77);
    list->RemoveActor(2);
    EXPECT_EQ(list->actorList(), (std::vector{Hero(1), Hero(3)}));
    list->SetCurActorDataFilter({});
    EXPECT_EQ(list->Count(), 2);
    list->SetCurActorDataFilter({ActorDataFilter::ALL_CLASS_IGNORE});
    EXPECT_EQ(list->actorList(), (std::vector{Hero(3), Hero(2), Hero(1)}));
    list->Destory();
}
