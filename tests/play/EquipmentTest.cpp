#include "BattleRun.h"
#include "assets/ResourceMgr.h"
#include "battle/combat/ActorLastStat.h"
#include "core/managers/GameMgr.h"
#include "data/ProgramItemScript.h"
#include "data/tables/BattleTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/text/Format.h"
#include "engine/ui/Text.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "net/account/AccountMgr.h"
#include "net/packets/HeroPackets.h"
#include "net/packets/ItemPackets.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/items/equipment/HeroInfoWindow_Item.h"
#include "screens/items/equipment/UIItemDetail.h"
#include "ui/windows/UIMgr.h"

namespace {

using Slot = GDE_ItemSlotType;

// The prepared heroes wear an Uncommon piece in every slot, and there is a spare Common one of each kind.
struct Equipment : BattleRun {
    Equipment() { showsResults = true; }

    // The server's account before the first login.
    Player& Seeded() { return rules.AccountOf(Device::GetId()); }
    ServerDefItem& Own(int32_t id, int32_t level = 10) {
        return Holdings(Seeded(), rules)
            .AddPlainEquipment(*tables.FindItem(id), level, GDE_ActorClassType::Warrior);
    }
    ServerDefItem& WornOnServer(uint64_t ServerDefHeroPreset::*place) {
        return Holdings(Seeded(), rules).Equipment(Seeded().state.presetlist->front().Get()->*place);
    }

    static Shared<ActorData> Hero(int32_t id = GameDB::ActorID_Mark) {
        return ActorDataMgr::Instance()->FindActorDataByActorID(id);
    }
    static Shared<EquipItem> Worn(Slot slot, int32_t hero = GameDB::ActorID_Mark) {
        return EquipItemMgr::Instance()->GetEquipItem(Hero(hero), slot);
    }
    static LobbyActor_Status Status() {
        LobbyActor_Status status;
        status.Init(Hero()->actorScript(), Hero()->actorSerialID());
        return status;
    }
    static Ref<SceneObject> Shown(const std::string& path) { return ScreenReader::FindObjects(path).at(0); }
    static std::string TextIn(const std::string& path, std::string_view name) {
        return Shown(path)->FindInSubtree(name)->GetComponent<Text>()->GetText();
    }

    void OpenTab() {
        LobbyMgr::Instance()->curLobby()->FocusToActor(GameDB::ActorID_Mark);
        Play("tap Btn_Tab_Equip\nwait window HeroInfoWindow_Item\nrun 0.5");
    }
    void Do(const std::string& taps) {
        Play(taps);
        UntilAnswered();
        Play("run 2 frames");
    }
    void Win() {
        Until([] {
            if (stage()->IsPlaying()) Kill(ActorType::Enemy);
            return !ScreenReader::FindObjects("Reward").empty();
        });
        Play("run 2\nwait no window SubWindow_MissionAlarm");
    }
};

TEST_F(Equipment, ARowAndThePanelTellWhatAPieceReallyChanges) {
    const uint64_t sword = Own(20105).itemidx;
    Enter();
    OpenTab();
    Look("tab");
    const std::string promised = TextIn("UIInvenEquipItem_0", "_textDamage");
    const float before = Status().GetCombatDamage(0);
    Play("tap UIInvenEquipItem_0\nsee object _equip_datailWindow");
    EXPECT_EQ(TextIn("_detailWindow", "_compareCombatDmg"), promised);
    Play("tap _detailWindow/Card/maxLevelObj\nsee text \"Level 15 / 15\"");
    EXPECT_NE(TextIn("_detailWindow", "_compareCombatDmg"), promised);

    host->Order(GameHost::Refusal(1, "network_err_equip"));
    Play(R"(
        tap btnEquip
        wait text "cannot wear"
        run 0.5
        tap OK
        run 0.5
        see object _detailWindow
    )");
    Do("tap btnEquip");
    Play("see no object itemDetailObj");
    EXPECT_EQ(Worn(Slot::Weapon)->_serialID, sword);
    EXPECT_EQ(FormatText("{0:F1}%", (Status().GetCombatDamage(0) - before) / before * 100), promised);
    Play("wait object sword_5(Clone) 5");

    Play("tap equipSlots/Weapon\nsee no object btnUnEquip");
    Do("tap btnLock");
    Play(R"(
        see text "is locked"
        tap btnForge
        tap btnDisassemble
        wait text "piece is locked"
        tap reinforce
        wait text "reach its max level"
        back
        back
        see no object itemDetailObj
    )");
    // The reply may come when the panel has gone.
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 200});
    Do("tap helmet\ntap btnLock\nback\nsee no object itemDetailObj");
    Play("see object helmet/_equipItem/_standardSlot/lockImg");
    Do("tap btnHelmet");
    EXPECT_FALSE(Hero()->IsShowHelmet());
    Do("tap armor\ntap btnUnEquip");
    Play("see object armor/_plusIcon\nsee no object itemDetailObj\ntap armor");
    EXPECT_NE(TextIn("UIInvenEquipItem_0", "_itemName").find("Armour"), std::string::npos);
    EXPECT_EQ(TextIn("_inven", "_itemCountText"), FormatText("{0} / 100", std::ssize(*account().itemlist)));
    Look("changed");
    Play("back\ntap Btn_Status\nrun 0.5");
    EXPECT_EQ(TextIn("RatioHP", "txtCurrentAbility"), FormatNumber(Hero()->GetMaxHP(false), "N0"));

    ComeBack();
    EXPECT_EQ(Worn(Slot::Weapon)->_serialID, sword);
    EXPECT_TRUE(Worn(Slot::Weapon)->IsLock());
    EXPECT_FALSE(Worn(Slot::Chest));
    EXPECT_FALSE(Hero()->IsShowHelmet());
}

TEST_F(Equipment, RingsChangeFingersButASetRingReplacesItsTwin) {
    for (const int32_t id : {25006, 25006, 25007, 24006}) Own(id);
    Enter();
    OpenTab();
    Play("tap ringMenuBtn\ntap UIInvenEquipItem_0\ntap ringSlotChange");
    Look("rings");
    Do("tap btnEquip");
    EXPECT_EQ(Worn(Slot::Ring2)->_script->ID, 25006);
    Do("tap UIInvenEquipItem_0\nsee no object ringSlotChange\ntap btnEquip");
    EXPECT_EQ(Worn(Slot::Ring1)->_script->ID, 25002);
    Do("tap UIInvenEquipItem_1\ntap btnEquip");
    EXPECT_EQ(Worn(Slot::Ring1)->_script->ID, 25007);
    EXPECT_FALSE(Hero()->GetSkillData(8014));
    Do("tap neckMenuBtn\ntap UIInvenEquipItem_0\ntap btnEquip");
    EXPECT_TRUE(Hero()->GetSkillData(8014));
}

TEST_F(Equipment, TheTabFollowsTheArrowsAndTheBackKeyUnwindsIt) {
    Own(21005).jewelSlotCount = 1;
    ServerDefItem& helmet = WornOnServer(&ServerDefHeroPreset::helmet);
    helmet.itemid = 21005;
    helmet.jewelSlotCount = 1;
    helmet.jewelSlotID1 = 101;
    helmet.exp = 3000;
    Enter();
    for (int visit = 0; visit < 2; ++visit) {
        OpenTab();
        Play("tap helmetMenuBtn\ntap UIInvenEquipItem_0");
        if (visit == 0) Look("legendary");
        const std::string withJewel = TextIn("_detailWindow", "_compareCombatArmor");
        Play("tap jewelToggleObj\nsee no object jewelGroup");
        EXPECT_NE(TextIn("_detailWindow", "_compareCombatArmor"), withJewel);
        Play(R"(
            tap compareObj
            see no text "Level 11 /"
            see no text "Level 10 /"
            tap _detailWindow/Card/btnLock
            wait text "Level 11 /"
            back
            tap helmet
            tap btnForge
        )");
        if (visit == 0) Look("menu");
        Play("tap btnDisassemble\nsee object EquipActors");
        if (visit == 0) Look("worn");
        Play(R"(
            back
            see no object EquipActors
            back
            see no object forgeMenu
            back
            see no object itemDetailObj
            back
            run 0.5
            see no window HeroInfoWindow_Item
            back
            run 0.5
            see no window HeroInfoWindow
        )");
        EXPECT_FALSE(UIMgr::Instance()->IsActiveSubWindow());
    }

    OpenTab();
    Play(R"(
        tap weaponMenuBtn
        see text Sword
        tap NextHero
        run 1
        see no text Sword
    )");
    const Ref<HeroInfoWindow_Item> tab = Shown("Equipment")->GetComponent<HeroInfoWindow_Item>();
    const Shared<ActorData> other = tab->selectedData;
    ASSERT_NE(other, Hero());

    // The list never offers what another hero wears, but the panel could.
    const Shared<EquipItem> marks = Worn(Slot::Helmet);
    tab->openDetailWindow(marks, other, true, false, false, Slot::Helmet);
    Do("tap btnEquip\ntap \"Equip anyway\"");
    EXPECT_EQ(Worn(Slot::Helmet, other->actorID()), marks);
    EXPECT_FALSE(Worn(Slot::Helmet));
    EXPECT_EQ(account().presetlist->front()->helmet, 0u);
}

TEST_F(Equipment, TakingApartBeginsWhereThereIsSomethingToChoose) {
    Enter();
    OpenTab();
    Play("tap backMenuBtn\ntap btnSelect\ntap UIInvenEquipItem_0\nback\ntap btnSelectOk");
    Do("tap btnOk_disassemble");
    Play(R"(
        tap _confirmButton
        wait no window SubWindow_Reward
        see no object UIInvenEquipItem_0
        tap btnSelect
        see object UIInvenEquipItem_0
    )");
}

TEST_F(Equipment, PiecesAreChosenInTheListToBeTakenApart) {
    Own(20105).islock = 1;
    const uint64_t epic = Own(20104).itemidx;
    Enter();
    OpenTab();
    Play(R"(
        tap btnSelect
        tap UIInvenEquipItem_0
        see text "piece is locked"
        see text "0 of 10"
        tap UIInvenEquipItem_1
        tap UIInvenEquipItem_2
        see text "2 of 10"
    )");
    Look("choosing");
    Play("back\nsee no object itemDetailObj\nsee text \"2 of 10\"");
    const auto cancelsQuestionAboutArmor = [&] {
        Play(R"(
            tap armor
            tap btnForge
            tap btnDisassemble
            tap EquipActors/Panel/btnConfirm
            tap btnCancel_disassemble
            back
            see text "1 of 10"
        )");
    };
    Play("tap UIInvenEquipItem_2\nsee text \"1 of 10\"");
    cancelsQuestionAboutArmor();
    Play("tap btnSelectOk");
    Do("tap btnOk_disassemble");
    EXPECT_FALSE(EquipItemMgr::Instance()->GetEquipItem(epic));
    Play("see object weaponMenuBtn\nsee no text Masterly");

    Play(R"(
        tap _confirmButton
        wait no window SubWindow_Reward
        tap btnSelect
        tap UIInvenEquipItem_1
        back
    )");
    cancelsQuestionAboutArmor();
    Play("tap btnSelectOk");
    EXPECT_NE(EquipItemMgr::Instance()->GetDisassembleList()->at(0), Worn(Slot::Chest)->_serialID);
    Play("tap btnCancel_disassemble\nback");

    // A piece that is locked after it was chosen must not stay chosen.
    Do("tap btnSelect\ntap UIInvenEquipItem_1\ntap btnLock");
    Play("see no object btnSelectOk\nsee no object _selectedMark");
    Play(R"(
        tap btnSelect
        back
        see no object btnSelectOk
        back
        run 0.5
        see no window HeroInfoWindow_Item
    )");
}

TEST_F(Equipment, AShortcutOpensTheHeroFirstAndTheSmithyLeadsBackToTheTab) {
    Enter();
    Play(R"(
        open ItemEquipInven
        wait window HeroInfoWindow_Item
        run 0.5
        see window HeroInfoWindow
        tap armor
        tap btnForge
        tap btnEnchant
        wait window SmithyWindow
        run 1
        see no window HeroInfoWindow_Item
        tap _helpBtn/Help
        see text "one of its abilities"
        back
        back
        back
        wait window HeroInfoWindow_Item 5
        run 0.5
        see no object itemDetailObj
        see no object Btn_Tab_Equip
        tap armor
        tap btnForge
        tap btnSocket
    )");
    Do("tap btnOk_socket");
    Play(R"(
        wait object jewelGroup 5
        wait no window SubWindow_Socketing
        tap jewelGroup
        see window UIInvenJewel
        back
        see no window UIInvenJewel
        see object itemDetailObj
    )");
}

TEST_F(Equipment, APanelFromThePoolLeavesNothingBehind) {
    Enter();
    for (const char* const way : {"back", "tap closeEvent", "tap btnForge\ntap btnEnchant"}) {
        const Ref<UIItemDetail> panel = ResourceMgr::Instance()->LoadItemDetail();
        panel->SetItem(Hero(), Worn(Slot::Chest), true, true);
        GameMgr::PushEscapeFunc(Bind<&UIItemDetail::UnloadItem>(panel));
        Play(R"(
            run 2 frames
            see text Mark
            see no object btnEquip
            see no text _desc
        )");
        if (way[0] == 'b') Look("pooled");
        Play(std::string(way) + "\nrun 1\nsee no window UIItemDetail");
    }
    EXPECT_FALSE(*HeroInfoWindow::IsActiveEquipWindow);
    Play(R"(
        back
        back
        run 0.5
        see no window SmithyWindow
    )");
}

TEST_F(Equipment, AfterABattleThePiecesShowTheirExperienceAndABetterDropIsPutOn) {
    // Every worn piece gains 500, and the map drops nothing but a Legendary sword.
    for (const int32_t sector : *tables.GetSectors(1))
        const_cast<GDS_BattleSector&>(*tables.FindBattleSector(sector)).ItemExp = sector == 11 ? 500 : 0;
    auto& map = const_cast<GDS_BattleMap&>(*tables.FindBattleMap(1));
    map.RewardListS = map.RewardListA = map.RewardListB = map.RewardListEtc = 0;
    map.FirstRewardType = GDE_RewardType::ItemEquip;
    map.FirstRewardID = 20105;
    map.FirstRewardCount = 10;
    std::erase_if(*Seeded().state.maplist, [](const auto& cleared) { return cleared->mapID == 1; });
    ServerDefItem& cloak = WornOnServer(&ServerDefHeroPreset::back);
    cloak.itemid = 23001;
    cloak.level = 1;
    ServerDefItem& neck = WornOnServer(&ServerDefHeroPreset::neck);
    neck.level = 1;
    neck.exp = 1900;
    Enter();
    Begin(1);
    Win();
    while (UIMgr::Instance()->IsActiveSubWindow()) Play("run 3\nback\nrun 0.5");
    EXPECT_EQ(Worn(Slot::Neck)->_info->exp, 2000);

    Look("reward");
    Play("tap WeaponExp\nwait window SubWindow_EquipmentExp\nrun 0.2");
    EXPECT_EQ(TextIn("Hero1/_back", "_txtBonusLevel"), "+0");
    Play(R"(
        run 3
        see object Hero1/_back/equipExpObj/levelUpObj
        see object _necklace/equipExpObj/Gauge/maxLvObj
    )");
    EXPECT_EQ(TextIn("Hero1/_back", "_txtBonusLevel"), "+2");
    EXPECT_EQ(TextIn("Hero1/_back", "_expValue"), "50%");
    Look("experience");

    Play(R"(
        back
        tap _grownUpObj
        wait window SubWindow_CompareItem
        run 0.2
        see object Compare/_layoutGroup/_equipItem
    )");
    Look("comparison");
    Play("back\nrun 0.2\nsee no window SubWindow_CompareItem");
    Do("tap _grownUpObj\ntap btnEquip");
    Play("see no window SubWindow_CompareItem\nsee no object _grownUpObj");
    ComeBack();
    EXPECT_EQ(Worn(Slot::Weapon)->_script->ID, 20105);
}

TEST_F(Equipment, ANewPlayerPutsOnHisFirstDropAndFindsItAfterASecondStart) {
    rules.newAccounts = NewAccount::Taught;
    auto& map = const_cast<GDS_BattleMap&>(*tables.FindBattleMap(1));
    map.RewardListS = map.RewardListA = map.RewardListB = map.RewardListEtc = 0;
    map.FirstRewardType = GDE_RewardType::ItemEquip;
    map.FirstRewardID = 21001;
    map.FirstRewardCount = 1;
    Enter();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    Begin(1);
    Win();
    while (UIMgr::Instance()->IsActiveSubWindow()) Play("run 3\nback\nrun 0.5");
    Play("tap WeaponExp\nwait window SubWindow_EquipmentExp\nrun 2");
    Look("new-experience");

    // He wears no helmet, so there is nothing to compare it with.
    Play(R"(
        back
        tap _grownUpObj
        wait window SubWindow_CompareItem
        run 0.2
        see no object Compare/_layoutGroup/_equipItem
    )");
    Look("new-comparison");
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 500});
    Play("tap btnEquip");
    Shown("_rewardItem")->GetComponent<UIItemDetail>()->OnClickEquip();  // an impatient second tap
    Do("back");
    EXPECT_EQ(Requests<CS_HeroItemEquipPreset>().size(), 1u);
    Play("see no window SubWindow_CompareItem\nsee no object _grownUpObj");

    ComeBack();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    EXPECT_EQ(Worn(Slot::Helmet)->_script->ID, 21001);
    OpenTab();
    Play(R"(
        see text "Nothing else here"
        see no object btnSelect
        tap armor
        see no object itemDetailObj
    )");
    EXPECT_EQ(EquipItemMgr::Instance()->GetItemCount(), std::ssize(*account().itemlist));
    Look("new-tab");

    Play(R"(
        back
        run 0.5
        back
        run 0.5
        open runeEnhance
        wait text "None of your runes can"
        run 0.5
        back
        run 0.5
    )");
    Look("new-runes");
    Play("see text \"You have no runes yet\"\nsee no object _runeItemScroll/Rune");
}

// ---- Runes ----

struct RuneUpgrade : Equipment {
    // Each prepared hero wears one.
    void Seed(std::array<uint16_t, 3> levels, int32_t tries, int32_t floor) {
        SC_AccountLogin& state = Seeded().state;
        for (size_t i = 0; i < levels.size(); ++i) state.runelist->at(i)->level = levels[i];
        state.runeupgrade->count = tries;
        state.runeupgrade->maplevel = floor;
    }
    void Pick(const std::string& hero, int32_t level) {
        Play(FormatText(R"(
            tap _toggleGroup/{0}
            run 2 frames
            tap _EquipMark
            see text "Lv. {1}"
        )",
                        hero, level));
    }
};

TEST_F(RuneUpgrade, AFloorGrantsARuneAndTriesThatMustBeSpent) {
    Seed({1, 2, 4}, 0, 0);
    Enter();
    BeginFloor(1);
    const float damage = Status().GetCombatDamage(0);
    Win();
    while (ScreenReader::FindObjects("RuneEnhance").empty()) Play("run 3\nback\nrun 0.5");
    ASSERT_EQ(account().runelist->size(), 4u);
    EXPECT_EQ(account().runelist->back()->level, 1);
    Play(R"(
        back
        run 0.2
        see window SubWindow_RuneEnhance
        see no object RuneEnhance/Panel/Close
        tap btnNoRune
        see text "Choose a rune"
    )");
    Look("runes");
    Pick("Scarlet", 4);
    Play("see text \"Chance 0%\"\ntap _btnUpgrade\nwait text \"Choose another\"");
    Pick("Lion", 2);
    Play("see text \"Chance 25%\"");
    Pick("Mark", 1);
    Play("see text \"Chance 50%\"\nsee text \"Swordcraft\"\nrun 4");
    Look("rune-picked");

    host->Order(GameHost::Refusal(1, "network_err_limit"));
    Play(R"(
        tap _btnUpgrade
        wait text "reached the limit"
        run 0.5
        tap OK
        run 0.5
        see no object _OnWaitingResult
    )");
    account().runeupgrade->maplevel = 9;  // from here on no try fails
    Play(R"(
        tap _btnUpgrade
        wait object _OnSuccess
        run 1
        see text "Lv. 2"
    )");
    Look("rune-grown");
    EXPECT_GT(Status().GetCombatDamage(0), damage);
    Play("tap btnResult\ntap _toggleGroup/All");
    account().runeupgrade->count = 1;
    account().runeupgrade->maplevel = 0;
    rules.SetSeed(1);  // which fails at 10 %
    Pick("Lion", 2);
    Play(R"(
        tap _btnUpgrade
        wait object _OnFail 5
        run 1
        see text "Lv. 2"
    )");
    Look("rune-failed");
    Play(R"(
        tap btnResult
        see object _OnNoCount
        tap RuneEnhance/Panel/Close
        wait no window SubWindow_RuneEnhance
    )");

    // 5 % and 1 % for each of the rune's two levels.
    Play("wait no window SubWindow_MissionAlarm");
    Begin(1);
    ActorLastStat mark;
    ASSERT_TRUE(mark.Init(stage()->GetMainActor()));
    EXPECT_EQ(mark.GetAbil(GDE_AbilityType::RatioDmg), 7);
}

TEST_F(RuneUpgrade, TriesThatNoRuneCanUseDoNotTrapThePlayer) {
    Seed({10, 10, 9}, 3, 20);
    Enter();
    Play("open runeEnhance\nrun 0.5");
    Pick("Mark", 10);
    Play("see no object _btnUpgrade\nsee no object RuneEnhance/Panel/Close");
    Pick("Scarlet", 9);
    Play(R"(
        tap _btnUpgrade
        tap btnResult
        see object _OnNoSelected
        tap RuneEnhance/Panel/Close
        wait no window SubWindow_RuneEnhance
    )");
    EXPECT_EQ(AccountMgr::Instance()->runeUpgradeCount(), 2);

    Play(R"(
        open runeEnhance
        wait text "None of your runes can"
        run 0.5
        tap OK
        wait no window SubWindow_RuneEnhance
    )");
    EXPECT_EQ(AccountMgr::Instance()->runeUpgradeCount(), 0);
    EXPECT_EQ(account().runeupgrade->count, 0);
}

TEST_F(RuneUpgrade, APopupAboveItDoesNotLeaveTheTopBarOverItsCloseButton) {
    Enter();
    Play(R"(
        open selectBattle
        open runeEnhance
        open guideWindow
        run 0.5
        tap SubWindowGuide/Panel/Close
        run 0.5
        tap RuneEnhance/Panel/Close
        wait no window SubWindow_RuneEnhance
    )");
}

TEST_F(RuneUpgrade, ARefusedTryLetsThePlayerGoAndStaysHis) {
    Seed({1, 1, 1}, 2, 9);
    Enter();
    for (const char* const way : {"tap RuneEnhance/Panel/Close", "back"}) {
        Play("open runeEnhance\nrun 0.5\nsee no object RuneEnhance/Panel/Close");
        Pick("Mark", 1);
        host->Order(GameHost::Refusal(1, "network_err_limit"));
        Play(R"(
            tap _btnUpgrade
            wait text "reached the limit"
            run 0.5
            tap OK
            run 0.5
        )");
        Play(std::string(way) + "\nwait no window SubWindow_RuneEnhance 5");
    }
    EXPECT_EQ(AccountMgr::Instance()->runeUpgradeCount(), 2);
}

}  // namespace
