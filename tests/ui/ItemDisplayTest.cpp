#include "ItemWorld.h"

#include <gmock/gmock.h>

#include "Look.h"
#include "assets/IconCacheMgr.h"
#include "data/GameDB.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/RewardTables.h"
#include "engine/space/Sprite.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "meta/rewards/RewardGroup.h"
#include "meta/rewards/RewardItem.h"
#include "net/account/AccountMgr.h"
#include "roster/display/CItemLevelEnchant.h"
#include "roster/display/CUISetItemInfo.h"
#include "roster/display/ItemAbilityInfoUI.h"
#include "roster/display/ItemAbilitySlotUI.h"
#include "roster/display/ItemSlotUI.h"
#include "roster/display/JewelSocketUI.h"
#include "roster/display/StandardItem.h"
#include "roster/display/StandardItemGroup.h"
#include "roster/display/UIEquipItem.h"
#include "roster/display/UI_RuneItem.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/JewelItem.h"
#include "roster/items/JewelItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/widgets/ActorSlotScroll.h"
#include "screens/heroes/widgets/ActorSlotUI.h"
#include "screens/heroes/widgets/SkillSlotUI.h"
#include "ui/boxes/MessageBox.h"
#include "ui/boxes/MessageBoxInfo.h"
#include "ui/boxes/MessageBoxMgr.h"
#include "ui/boxes/MessageBox_ActorSkillInfo.h"
#include "ui/boxes/MessageBox_Groups.h"
#include "ui/boxes/MessageBox_Img.h"
#include "ui/boxes/MessageBox_Slot.h"
#include "ui/localize/LocalizeString.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_AbilityType;
using Reward = GDE_RewardType;

struct ItemDisplayTest : ItemWorld {
    template <class T> Ref<T> Make(const Ref<Component>& parent = nullptr) {
        return SceneObject::CreateRectangle(
                   "Part", parent ? parent->GetObject() : UIMgr::Instance()->canvasTransform())
            ->AddComponent<T>();
    }
    Ref<SceneObject> Mark(const Ref<Component>& parent) { return Make<Image>(parent)->GetObject(); }
    static Shared<Rewards> Bundle(std::vector<RewardInfo> lines) {
        const Shared<Rewards> rewards = Rewards::GetRewards(RewardPopupType::Default, 0);
        rewards->_rewards = std::move(lines);
        return rewards;
    }

    Ref<MessageBoxMgr> boxes = MessageBoxMgr::Instance();
};

}  // namespace

TEST_F(ItemDisplayTest, OneSlotShowsEveryKindAndKeepsNothingOfTheLast) {
    const Shared<EquipItem> sword =
        Own({.itemid = 20104, .level = 12, .jewelSlotCount = 2, .jewelSlotID1 = 101, .islock = 1});
    sword->_info->exp = sword->ItemMaxExp() / 2;
    JewelItemMgr::Instance()->AddItem(404, 77, MakeShared<ServerDefItemJewel>())->_count = 9;
    const struct {
        Reward type;
        int32_t id, level, count;
        uint64_t serial;
        const char* text;
        bool hasIcon;
    } cases[] = {{Reward::Material, 101, 0, 0, 0, "0", true},
                 {Reward::ItemEquip, 20104, 1, 0, sword->_serialID, "Level 14|+2", true},
                 {Reward::Gold, 0, 0, 0, 0, "", true},
                 {Reward::TicketDailiyDungeon, 0, 0, 3, 0, "3", true},
                 {Reward::Actor, 1010, 1, 1, 0, "", false},
                 {Reward::Jewel, 404, 0, 0, 77, "9", true},
                 {Reward::Jewel, 404, 0, 5, 77, "5", true},
                 {Reward::ItemEquip, 20104, 3, 0, 123456, "Level 3", true},  // no longer owned
                 {Reward::Rune, 1011, 4, 1, 0, "Level 4", true},
                 {Reward::Material, 99999, 0, 4, 0, "", false}};
    const Ref<StandardItemSlot> slot = Slot(Reward::None, 0);
    for (const auto& [type, id, level, count, serial, text, hasIcon] : cases) {
        SCOPED_TRACE(EnumText(type) + " " + text);
        slot->InitRewardItem(type, id, level, count, serial);
        EXPECT_EQ(Read(slot), text);
        EXPECT_EQ(!slot->_itemIcon->IsUnLoad() + slot->_rewardTypeIcon->GetObject()->IsActive(), hasIcon);
        EXPECT_EQ(slot->_labelBg->IsEnabled(), *text != 0);
        EXPECT_EQ(slot->lockImg->GetObject()->IsActive(), serial == sword->_serialID);
        EXPECT_EQ(slot->_jewelSocket->_sockets[1]->IsEnabled(), serial == sword->_serialID);
        EXPECT_FALSE(slot->_jewelSocket->_sockets[2]->IsEnabled());
    }
    const int32_t inUse = StandardItem::_pool().useCount();
    DestroyNow(slot->GetObject());
    EXPECT_EQ(StandardItem::_pool().useCount(), inUse - 1);

    AccountMgr::Instance()->accountLevel = 5;
    const Ref<StandardItemSlot> preview = Slot(Reward::ItemEquip, 20104);
    preview->SetRandomLevel(10, 0);
    StandardItem::EquipPreview range;
    EXPECT_TRUE(preview->item()->GetEquipitemInfo(range));
    EXPECT_EQ(range.randomRange, "20 ~ 24");
    preview->InitRewardItem(Reward::ItemEquip, 20104, 1, 0, 0);  // its own level is known
    EXPECT_TRUE(preview->item()->GetEquipitemInfo(range));
    EXPECT_EQ(range.randomRange, "20");
}

TEST_F(ItemDisplayTest, ASetShowsWhatIsWornOfIt) {
    const Shared<EquipItem> helmet = Own({.itemid = 21006, .level = 3});
    const Ref<CUISetItemInfo> panel = Place("SetInfo")->GetComponent<CUISetItemInfo>();
    const auto lit = [&](bool isSetEffect) {
        panel->SetItem(helmet, 1, 0, isSetEffect);
        std::string marks =
            Slot(helmet)->_iconFrame->GetSprite() == Slot(Reward::Gold, 0)->_iconFrame->GetSprite() ? "plain "
                                                                                                    : "set ";
        for (const auto& row : panel->itemslotList)
            marks += row->setEffectImage->GetSprite() == row->SetOn ? 'x' : '-';
        for (const auto& label : {panel->set2Txt, panel->set3Txt})
            marks += label->GetColor() == panel->activeColor ? '+' : '.';
        return marks;
    };
    Wear(1, GDE_ItemSlotType::Helmet, helmet);
    EXPECT_EQ(lit(true), "plain x--..");
    Wear(1, GDE_ItemSlotType::Back, Own({.itemid = 23006}));
    EXPECT_EQ(lit(true), "set x-x+.");
    EXPECT_EQ(lit(false), "set ---..");
    Wear(1, GDE_ItemSlotType::Chest, Own({.itemid = 22006}));
    EXPECT_EQ(lit(true), "set xxx++");
    Wear(1, GDE_ItemSlotType::Neck, Own({.itemid = 22006}));  // no set has a fourth piece yet
    EXPECT_EQ(lit(true), "set xxx++");

    panel->SetItem(Own({.itemid = 24006}), 0, 0, false);
    EXPECT_EQ(Read(panel), "The Pilgrim|Pilgrim's Necklace|Pilgrim's Ring|Pilgrim's Signet");
    panel->itemslotList.pop_back();  // more members than rows
    EXPECT_EQ(lit(true), "set xx++");
    panel->SetItem(Own({.itemid = 21001}), 1, 0, true);
    EXPECT_EQ(Read(panel), "");
}

TEST_F(ItemDisplayTest, AbilityLines) {
    EXPECT_EQ(ItemAbilitySlotUI::GetValueText(5.25f, RatioAtk), "5.25");
    EXPECT_EQ(ItemAbilitySlotUI::GetValueText(0.375f, RatioCritRate), "0.37%");
    EXPECT_EQ(ItemAbilitySlotUI::GetValueText(12.5f, RatioCritDmg), "12%");

    const Shared<EquipItem> sword = Own(
        {.itemid = 20104, .level = 1, .mainAbilityType = Wire(AddAtk), .primaryAbilityType = Wire(AddStr)});
    const Ref<ItemAbilitySlotUI> line = Place("ItemAbility")->GetComponent<ItemAbilitySlotUI>();
    const Ref<Text> name = LocalizeString::TextOf(line->abilityType);
    const Color plain = name->GetColor();
    line->SetAbility(sword, AddStr, false, true, 0, false);
    EXPECT_EQ(Read(line), "Strength|5");
    EXPECT_EQ(name->GetColor(), Color(Color32{0, 132, 180}));
    line->SetAbility(sword, AddAtk, true, false, 0, true);
    EXPECT_EQ(Read(line), "Attack|26");
    EXPECT_EQ(name->GetColor(), plain);
    for (const bool isCurrent : {true, false}) {
        line->SetAbility(sword, RatioHaste, false, 0, true, 20, isCurrent);
        line->SetEnchatSlot();
        EXPECT_EQ(Read(line), "Haste|3.6%");
        EXPECT_EQ(line->_isSelect, !isCurrent);
    }

    const Ref<ItemAbilityInfoUI> change = Make<ItemAbilityInfoUI>();
    change->txt_curr_abil = Make<Text>(change);
    change->txt_next_abil = Make<Text>(change);
    change->SetAbil("Ratio", "3", "5");
    EXPECT_EQ(Read(change), "+3%| +5%");
    change->SetAbil("ratio", "", "5");
    EXPECT_EQ(Read(change), "5%");
    change->SetAbilRange("atk", "3", "5");
    EXPECT_EQ(Read(change), "+ 3  ~  5%|5%");
    change->SetAbil("", "3", "5");
    EXPECT_FALSE(change->GetObject()->IsActive());
}

TEST_F(ItemDisplayTest, PlainSlotsAndRows) {
    const Ref<ItemSlotUI> plain = Make<ItemSlotUI>();
    plain->itemImage = Make<Image>(plain)->GetObject()->AddComponent<UIAssetIcon>();
    plain->itemName = Make<Text>(plain)->GetObject()->AddComponent<LocalizeString>();
    plain->levelText = Make<Text>(plain);
    plain->countText = Make<Text>(plain);
    plain->_itemAbilityArr = {Place("ItemAbility")->GetComponent<ItemAbilitySlotUI>()};
    plain->_itemAbilityArr[0]->GetObject()->SetParent(plain->GetObject());
    plain->Init(Reward::Jewel, 101, 0, 4, true);
    EXPECT_EQ(Read(plain), "Chipped Ruby|4|Attack|8");
    plain->Init(Reward::ItemEquip, 20101, 3, 4, true);
    EXPECT_EQ(Read(plain), "Plain Sword|Lv. 3");
    plain->Init(Reward::Rune, 1011, 3, 4, true);
    EXPECT_EQ(Read(plain), "");
    EXPECT_FALSE(plain->itemImage->IsUnLoad());

    const Ref<UIEquipItem> row = Make<UIEquipItem>();
    row->_standardObj = Place("ItemSlot");
    row->selectMark = Mark(row);
    const Shared<EquipItem> sword = Own({.itemid = 20101, .level = 2});
    row->SetItem(Own({.itemid = 21001}), nullptr, true);
    row->SetItem(sword, nullptr, false);
    EXPECT_EQ(Read(row), "Level 2");
    EXPECT_FALSE(row->_standardSlot->tooltip()->IsEnabled());
    const auto chosen = MakeShared<std::vector<uint64_t>>(1, sword->_serialID);
    EquipItemMgr::Instance()->SetDisassembList(chosen);
    log.lines.clear();  // that asks for the window of the list, which the row does not need
    for (const bool isChosen : {false, true, false}) {
        row->OnSelectItem();
        EXPECT_EQ(row->selectMark->IsActive(), isChosen);
        EXPECT_EQ(EquipItemMgr::Instance()->GetDisassembleList()->size(), isChosen ? 1u : 0u);
    }

    const Ref<UI_RuneItem> cell = Make<UI_RuneItem>();
    cell->_EquipMark = Mark(cell), cell->_MaxMark = Mark(cell), cell->_markNew = Mark(cell);
    const Shared<RuneItem> rune = MakeShared<RuneItem>();
    rune->_script = GameDB::Instance()->FindRuneItem(1011), rune->_level = 10, rune->isNew = true;
    rune->_serialID = 777;
    for (const bool on : {true, false}) {
        Hero(1)->GetTalentPreset(Hero(1)->talent_type)->runeidx2 = on ? rune->_serialID : 0;
        cell->SetItem(rune, on);
        EXPECT_EQ(cell->_EquipMark->IsActive(), on);
        EXPECT_EQ(cell->_markNew->IsActive(), on);
        EXPECT_EQ(cell->_MaxMark->IsActive(), !on);
    }

    const Ref<CItemLevelEnchant> label = Make<CItemLevelEnchant>();
    label->_levelAndEnchantText = Make<Text>(label);
    label->setLevelAndEnchant(12, 3);
    for (const char* text : {"Lv.12", "+3", "Lv.12"}) {
        Testing::RunSeconds(1.5f);
        EXPECT_EQ(Read(label), text);
        EXPECT_EQ(label->_levelAndEnchantText->GetRendererAlpha(), 1);
        Testing::RunSeconds(0.7f);
    }
    label->setLevelAndEnchant(13, 0);  // in the middle of a change
    Testing::RunSeconds(3);
    EXPECT_EQ(Read(label), "Lv.13");
    EXPECT_EQ(label->_levelAndEnchantText->GetRendererAlpha(), 1);
}

TEST_F(ItemDisplayTest, GroupsOfRewards) {
    const Ref<StandardItemGroup> slots = Make<StandardItemGroup>();
    slots->temprewardItem = Place("ItemSlot");
    slots->parentTr = slots->GetObject();
    slots->InitRewards(Bundle({{Reward::Gold, 1}, {Reward::FreeGem, 2}, {Reward::TeamExp, 3}}));
    slots->InitRewards(Bundle({{Reward::Gold, 7}}));
    EXPECT_EQ(Read(slots), "7");
    slots->Init();
    slots->InitRewards(Bundle({{Reward::Gold, 1}, {Reward::FreeGem, 2}}));
    EXPECT_EQ(slots->GetObject()->GetChildCount(), 2u);

    // A map's lists, with rows of the test's own.
    auto& map =
        const_cast<GDS_BattleMap&>(*GameDB::Instance()->FindMapListByMapType(GDE_MapType::Adventure).front());
    map.RewardLevel = 4, map.RewardListS = 0, map.RewardListA = 0, map.RewardListB = 9999;
    map.FirstRewardType = Reward::FreeGem, map.FirstRewardCount = 50;
    auto row = GameDB::Instance()->DB_RewardList.DataList.begin();
    for (const GDS_RewardList& line :
         std::initializer_list<GDS_RewardList>{{0, 9999, Reward::Gold, 0, 1, 100},
                                               {0, 9999, Reward::ItemEquip, 20101, 1, 1, 0, 2},
                                               {0, 9999, Reward::Gold, 0, 1, 300},
                                               {0, 9999, Reward::ItemEquip, 20101, 1},
                                               {0, 9999, Reward::Material, 101, 0, 8},
                                               {0, 9999, Reward::Gold, 0, 1, 200}})
        const_cast<GDS_RewardList&>(*(*row).second) = line, ++row;
    const Ref<RewardGroup> group = Make<RewardGroup>();
    group->temprewardItem = Place("RewardItem");
    group->firstitem = Place("RewardItem")->GetComponent<RewardItem>();
    group->parentTr = group->GetObject();
    group->Init(map.ID);
    EXPECT_EQ(Read(group), "300|Level 6|Level 4");
    EXPECT_EQ(Read(group->firstitem), "50");
    EXPECT_TRUE(group->firstitem->firstRewardObj->IsActive());
    map.MapType = GDE_MapType::DailyGold, map.FirstRewardType = Reward::None;
    group->Init(map.ID);
    EXPECT_EQ(Read(group), "Level 6|Level 4");
    EXPECT_EQ(Read(group->firstitem), "");

    const GDS_Explore expedition{.RewardID1 = 101,
                                 .RewardCount1 = 6,
                                 .RewardID3 = 104,
                                 .RewardCount3 = 2,
                                 .RewardRareType = Reward::MissionToken,
                                 .RewardRareCount = 5};
    group->Init(DataRef<GDS_Explore>(&expedition));
    EXPECT_EQ(Read(group), "6|2|5");
    const auto background = [&](size_t i) {
        return group->rewardList.at(i)->_standardItemSlot->_gradeBG->GetSprite();
    };
    EXPECT_EQ(background(0), background(1));
    EXPECT_NE(background(0), background(2));

    const Ref<RewardItemAnimation> holder = Make<RewardItemAnimation>();
    holder->parentTr = Mark(holder), holder->effectparentTr = Mark(holder);
    group->tempRewardItemReward = holder->GetObject();
    for (int32_t round = 0; round < 2; ++round) {
        group->InitRewardsAnim(Bundle(
            {{Reward::Gold, 1}, {._rewardType = Reward::MissionToken, ._num = 2, ._isExploreRare = true}}));
        EXPECT_EQ(Read(group), "1|2");
        EXPECT_EQ(group->rewardAnimList.size(), 2u);
    }
}

TEST_F(ItemDisplayTest, BoxesWithItemsAndHeroes) {
    Ref<MessageBox> box = boxes->ShowMessage_Rewards({},
                                                     Bundle({{Reward::Gold, 2500},
                                                             {Reward::FreeGem, 30},
                                                             {Reward::ItemEquip, 1, 20105, 0, 12},
                                                             {Reward::Rune, 1, 1011, 0, 2},
                                                             {Reward::Jewel, 2, 303},
                                                             {Reward::Material, 15, 104}}),
                                                     "Reward", "The caravan has paid what it promised.");
    EXPECT_EQ(Read(box->_messageBoxReward->_rewardGroup), "2500|30|Level 12|Level 2|2|15");
    Look("box-rewards");
    Tap(box->_messageBoxReward->_rewardGroup->rewardList[4]->_standardItemSlot);
    EXPECT_TRUE(TooltipTargetUI::curTooltipUI()->GetObject()->IsChildOf(box->GetObject()));
    Look("box-rewards-tooltip");
    box->OnClick_Ok();
    EXPECT_FALSE(TooltipTargetUI::curTooltipUI());

    box = boxes->ShowMessage_ItemIcon({}, "Reinforce", "The cloak is stronger now.", 23004, 7,
                                      Reward::ItemEquip, 0, "item_23004");
    EXPECT_EQ(Read(box), "Reinforce|The cloak is stronger now.|Level 7|Masterly Cloak|OK");
    Look("box-item");
    box->OnClick_Ok();

    box =
        boxes->ShowMessage_EquipCheck({}, {Hero(1), nullptr, Hero(3)}, "Equipment",
                                      "These heroes could wear more. Go on?", {}, MessageButtonType::YES_NO);
    EXPECT_EQ(box->_messageBoxEquipCheck->_slotGroup->actorSlotList.size(), 2u);
    Look("box-equipment");
    box->OnClick_Ok();

    MaterialItemMgr::Instance()->SetUseCount(2);
    const Shared<MaterialItem> books =
        MakeShared<MaterialItem>(MaterialItem{GameDB::Instance()->FindMaterialItem(3), 1, 12});
    box = boxes->ShowMessage_SliderMaterial({}, "Use materials", "How many books does the hero read?", books);
    EXPECT_THAT(Read(box), ::testing::HasSubstr("12|Talent Book|2"));
    Look("box-material");
}

TEST_F(ItemDisplayTest, TheBoxWithAPictureShowsThatOrElseAReward) {
    const MessageBoxInfo_Img picture{.title = "A visitor",
                                     .desc = "Scarlet waits at the gate.",
                                     .iconName = "actor_scarlet",
                                     .bundleType = ToInt(AssetBundleType::UI_Icon_Actor)};
    const MessageBoxInfo_Img reward{.title = "A gift",
                                    .desc = "She has brought a bow.",
                                    .btnType = MessageButtonType::ACCEPT_REFUSE,
                                    .rewardType = Reward::ItemEquip,
                                    .value = 20304};
    int32_t agreed = 0;
    for (const MessageBoxInfo_Img& info : {reward, picture, reward}) {  // one box from the pool
        const bool hasPicture = !info.iconName.empty();
        const Ref<MessageBox> box = boxes->GetMessageBox(Bind(boxes, [&](bool yes) { agreed += yes; }), {});
        const auto kind = box->GetObject()->GetComponentInChildren<MessageBox_Img>(true);
        kind->InitImg(info);
        kind->GetObject()->SetActive(true);
        Look(hasPicture ? "box-picture" : "box-picture-reward");
        EXPECT_EQ(Read(box), hasPicture ? "A visitor|Scarlet waits at the gate.|OK"
                                        : "A gift|She has brought a bow.|Level 1|Refuse|Accept");
        EXPECT_EQ(kind->shopItemImage->IsActiveAndEnabled() && kind->shopItemImage->GetSprite(), hasPicture);
        pilot.Run(hasPicture ? "tap Ok/Yes" : "tap OkCancel/Yes");
        EXPECT_FALSE(kind->GetObject()->IsActiveSelf());
    }
    EXPECT_EQ(agreed, 3);
}

TEST_F(ItemDisplayTest, TheBoxOfAnEnemyListsTheSkillsOfItsLevel) {
    std::vector<int32_t> skills;
    const auto& rules = *GameDB::Instance()->GetActorAIs(6010);
    for (const DataRef<GDS_Actor_AI>& rule : rules) {
        if (!rule->ShowUI) continue;
        const_cast<GDS_Actor_AI&>(*rule).ReqAILevel = static_cast<int32_t>(skills.size()) + 1;
        const_cast<GDS_Actor_AI&>(*rule).OnlyWorkThisLevel = skills.empty();
        skills.push_back(rule->AIActionParam);
    }
    const Ref<ActorSlotUI> enemy = Place("ActorSlot")->GetComponent<ActorSlotUI>();
    enemy->curBattleActorData = {
        .actorID = 6010, .actorLevel = 1, ._status = MakeShared<LobbyActor_Status>()};
    enemy->curBattleActorData._status->Init(enemy->curBattleActorData);
    Ref<MessageBox> box;
    for (const auto& [level, expected] :
         {std::pair(1, std::vector{skills[0]}), {3, {skills[1], skills[2]}}}) {
        if (box) box->OnClick_Ok();
        enemy->Init(6010, 1, 0, true, level);
        box = boxes->ShowMessage_ActorSkillInfo({}, enemy, ESlotBorderType::eBoss, "actor_m_gulamir");
        std::vector<int32_t> shown;
        for (const auto& slot : box->GetObject()->GetComponentsInChildren<SkillSlotUI>())
            shown.push_back(slot->skillID());
        EXPECT_THAT(shown, ::testing::UnorderedElementsAreArray(expected));
    }
    const Ref<MessageBox_ActorSkillInfo> info = box->MessageActorSkilinfo;
    EXPECT_EQ(Read(info->hpText),
              "HP : " + FormatNumber(enemy->curBattleActorData._status->GetMaxHP(), "N0"));
    EXPECT_EQ(Read(info->SkillDescText), "");
    Tap(info->skillslotList[0]);
    EXPECT_NE(Read(info->SkillDescText), "");
    Look("box-enemy");
}

TEST_F(ItemDisplayTest, ALearnedTalentShowsItsIcon) {
    for (const int32_t talent : {8, 32}) {  // a skill, and strength
        boxes->ShowLearnSkillPopUp(talent, Hero(1));
        const auto slot =
            UIMgr::Instance()->canvasTransform()->GetComponentInChildren<HeroInfoWindow_SkillSlot>();
        EXPECT_TRUE(slot->skillImg->IsActiveAndEnabled() && slot->skillImg->GetSprite()) << talent;
        Testing::RunSeconds(2);
    }
}
