#include <algorithm>
#include <random>
#include <set>

#include <gmock/gmock.h>

#include "BattleRun.h"
#include "battle/states/skills/ActorSkill.h"
#include "battle/states/skills/SkillInfo.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/ActorTables.h"
#include "data/tables/BattleTables.h"
#include "data/tables/ItemTables.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/Text.h"
#include "engine/world/Transform.h"
#include "game/Holdings.h"
#include "lobby/LobbyMgr.h"
#include "lobby/heroes/LobbyActor.h"
#include "meta/mail/NoticeMgr.h"
#include "meta/missions/MissionMgr.h"
#include "net/QWNetworkMgr.h"
#include "net/account/CurrencyMgr.h"
#include "net/packets/HeroPackets.h"
#include "roster/heroes/ActorData.h"
#include "roster/heroes/ActorDataMgr.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/heroes/LobbyActor_Status.h"
#include "roster/items/EquipItem.h"
#include "roster/items/EquipItemMgr.h"
#include "roster/items/MaterialItem.h"
#include "roster/items/MaterialItemMgr.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "screens/heroes/info/AbilityPreviewUI.h"
#include "screens/heroes/info/HeroInfoWindow.h"
#include "screens/heroes/info/HeroInfoWindow_Line.h"
#include "screens/heroes/info/HeroInfoWindow_SkillSlot.h"
#include "screens/heroes/info/LobbyActorSimulator.h"
#include "screens/items/equipment/UIInvenEquipItem.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_SkillTalentType;
using Ids = std::vector<int32_t>;

// Prepared Mark follows his first style, of which he knows the root; he has 18 points and wears the rune of 1011.
class Heroes : public BattleRun {
protected:
    Heroes() { secondsBeforeLook = 3; }

    static Shared<ActorData> mark() {
        return ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Mark);
    }
    static Ref<HeroInfoWindow> window() { return ActorDataMgr::Instance()->actorInfoWindow; }
    static Ref<Lobby> lobby() { return LobbyMgr::Instance()->curLobby(); }
    ServerDefHero& serversMark() { return *account().herolist->front(); }

    static Ids Deck() {
        Ids ids;
        for (const auto& skill : mark()->skill_deck_array()) ids.push_back(skill ? skill->ID : 0);
        return ids;
    }
    static Ids Runes() {
        Ids ids;
        for (const auto& rune : mark()->rune_item_list()) ids.push_back(rune ? rune->_script->ID : 0);
        return ids;
    }
    template <class T> static Ref<T> Shown(const std::string& path) {
        return ScreenReader::FindObjects(path).at(0)->GetComponent<T>();
    }
    static int32_t Count(GDE_ItemMaterialType type) {
        const Shared<MaterialItem> stack = MaterialItemMgr::Instance()->GetMaterialItemByType(type);
        return stack ? stack->_count : 0;
    }

    uint64_t GiveRune(int32_t id, uint16_t level) {
        Add(account().runelist) = {.runeidx = player().NewSerial(), .runeid = id, .level = level};
        return account().runelist->back()->runeidx;
    }
    void TakeAll(GDE_ItemMaterialType type) {
        const int32_t id = tables.FindMaterialItmeByType(type)->ID;
        std::erase_if(*account().materiallist, [id](const auto& stack) { return stack->itemid == id; });
    }
    // Makes that step of the guide the current one, done, and claims it.
    void Claim(int32_t step) {
        account().guidemissionlist = nullptr;
        Add(account().guidemissionlist) = {.id = step, .count = 1};
        QWNetworkMgr::Instance()->SendGuideMissionReward(step);
        UntilAnswered();
        for (int32_t popups = 0; popups < 3; ++popups) {
            Play("run 1");
            UIMgr::Instance()->CloseRemoveAllSubWindow();
        }
    }

    void TapMark() {
        const Vector3 chest =
            lobby()->FindLobbyActor(mark())->GetTransform().GetPosition() + Vector3{0, 1, 0};
        const Vector3 point = Camera::GetMain()->WorldToScreenPoint(chest);
        Play("tap " + std::to_string(point.x) + " " + std::to_string(point.y) +
             "\nwait window HeroInfoWindow\nrun 0.5");
    }
    void OpenTalents() { Answered("tap Btn_Tab_Skill\nwait window HeroInfoWindow_Skill"); }
    void Answered(const std::string& commands) {
        Play(commands);
        UntilAnswered();
        Play("run 0.5");
    }
    void Learn(const Ids& talents) {
        for (const int32_t id : talents)
            Answered("tap Talent_" + std::to_string(id) + "\ntap popup_learn_btnOk");
    }
};

TEST_F(Heroes, ANewPlayerLearnsASkillAndGetsHisFirstStyle) {
    rules.newAccounts = NewAccount::Taught;
    Enter();
    UIMgr::Instance()->CloseRemoveAllSubWindow();
    TapMark();
    Play(R"(
        tap DeckSlot_1
        wait text "Learn this skill first"
        tap Btn_Tab_Skill
        run 0.5
    )");
    Play("see no window HeroInfoWindow_Skill");
    Look("new");

    Claim(2);
    OpenTalents();
    Play(R"(
        tap TabSpec1
        wait text "The guide opens it once"
        tap OK
        run 0.5
    )");
    Look("basic");
    Learn({11});
    EXPECT_EQ(Deck(), (Ids{1011, 1012, 0, 1013}));
    EXPECT_EQ(account().guidemissionlist->back()->count, 1);

    // Whoever looks at his talents takes the new style up by himself.
    Claim(3);
    const float strength = window()->_lobbyActor->status()->GetStrength();
    OpenTalents();
    EXPECT_EQ(mark()->talent_type, Spec1);
    Learn({32});
    EXPECT_EQ(window()->_lobbyActor->status()->GetStrength(), strength + 5);

    ComeBack();
    EXPECT_EQ(mark()->GetTalentLevel(Spec1), 1);
    Begin(1);
    ActorSkill& skills = stage()->GetActorList(ActorType::Player).front()->actorSkill();
    Until([&] { return skills.GetCurSkillEnergy() >= 30; }, 60);
    Play("tap Main/Card/actorskillSlotGroup/Skill2");
    Until([&] { return skills.CurUsingSkill() && skills.CurUsingSkill()->Script->ID == 1012; }, 30);
}

TEST_F(Heroes, HisFirstStyleIsTakenUpHoweverOneComesToHisTalents) {
    Enter();
    for (const auto& hero : *account().herolist) {
        hero->talent_type = ToInt(Basic);
        hero->talent_unlock_type = ToInt(Spec1);
    }
    ComeBack();
    TapMark();
    OpenTalents();
    Answered("tap NextHero");
    EXPECT_EQ(Requests<CS_HeroTalentChange>().size(), 2u);
    Begin(1);
    ActorDataMgr::Instance()->SetSelectedActorData(
        ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Lion));
    UIMgr::Instance()->OpenInLobby(WindowType::actorInfo, SubWindowType::SkillTalent);
    Answered("wait window HeroInfoWindow_Skill 30\nrun 3");
    EXPECT_EQ(Requests<CS_HeroTalentChange>().size(), 3u);
    for (const auto& hero : *account().herolist) EXPECT_EQ(hero->talent_type, ToInt(Spec1)) << hero->heroid;
}

TEST_F(Heroes, TheArrowsWalkTheRingAndTheStatusKeepsItsState) {
    Enter();
    Play(R"(
        tap GlobalMenu
        tap Heroes
        wait window HeroInfoWindow
        run 0.5
        see no object Pages
        tap Btn_Status
        run 0.5
    )");
    const auto health = Shown<AbilityPreviewUI>("Page1/RatioHP");
    EXPECT_EQ(health->txtCurrentAbility->GetText(),
              health->ConvertToString(static_cast<float>(mark()->GetMaxHP(false))));
    Look("window");

    // A jewel that is set into his sword counts at once.
    const auto attack = Shown<AbilityPreviewUI>("Page1/AddAtk");
    const std::string plain = attack->txtCurrentAbility->GetText();
    for (const Shared<EquipItem>& piece : EquipItemMgr::Instance()->GetPartsTypeEquipList(
             GDE_ItemPartsType::Weapon, false, GDE_ActorClassType::Warrior, 0, false, false)) {
        if (!mark()->IsEquipedItem(piece->_serialID)) continue;
        piece->_info->jewelSlotCount = 1;
        piece->_info->jewelSlotID1 = 101;
        EquipItemMgr::Instance()->OnChangeItemData(piece->_serialID);
    }
    EXPECT_NE(attack->txtCurrentAbility->GetText(), plain);

    Play("drag 640 440 580 440");  // by his chest, which only his own camera has there
    EXPECT_NEAR(lobby()->curSelectActor->modelTransform()->GetTransform().GetLocalAngles().y, 60, 1);
    for (const auto& [button, page] :
         {std::pair{"PageBack", 3}, {"PageOn", 1}, {"Dot2", 2}, {"Dot2", 2}, {"Dot3", 3}})
        Play(std::string("tap ") + button + "\nrun 0.5\nsee object Page" + std::to_string(page));

    for (const char* const resource : {"Energy", "Mana", "Rage"}) {
        Play("tap NextHero\ntap Btn_AllStatus\nwait window HeroInfoWindow_Status\nsee text " +
             std::string(resource));
        if (resource[0] == 'M') Look("status");
        Play("back\nrun 0.2");
    }
    OpenTalents();
    // Another world may have no master talent for him. Nobody else's stands in its place.
    const auto healer = GameDB::Instance()->GetActorClassTalentsByType(GDE_ActorClassType::Cleric, Spec1);
    const_cast<DataRows<GDS_Actor_Talent>&>(*healer).pop_back();
    Play("tap PreviousHero\nwait object Talent_332\nsee no object Talent_337");
    EXPECT_EQ(lobby()->curSelectActor->loadedActorID(), GameDB::ActorID_Lion);
    EXPECT_TRUE(lobby()->curSelectActor->cameraObjLeft->IsActive());
    Play(R"(
        back
        run 0.5
        see no object Pages
        tap Btn_Status
        run 0.5
        see object Page3
    )");
    EXPECT_TRUE(lobby()->curSelectActor->cameraObjZoom->IsActive());
    Play("back\nrun 0.5");
    EXPECT_FALSE(lobby()->curSelectActor);
    for (const Ref<LobbyActor>& hero : lobby()->GetLobbyActorList()) {
        EXPECT_TRUE(hero->GetObject()->IsActive());
        EXPECT_FALSE(hero->cameraObjZoom->IsActive());
    }

    // From the preparation, and from a battle, when the window comes before the lobby's heroes.
    const DataRef<GDS_BattleMap> map = GameDB::Instance()->FindBattleMap(1);
    BattleDataMgr::Instance()->SetBattleHandle(map, map->ParentID);
    Play(R"(
        open combatPrepare
        run 1
        tap content/tempActorSlot(Clone)
        wait window HeroInfoWindow
        run 1
    )");
    EXPECT_EQ(lobby()->curSelectActor, lobby()->FindLobbyActor(mark()));
    Play(R"(
        back
        wait window CombatPrepareWindow
        run 1
        tap Heroes
        wait window HeroInfoWindow
        run 1
    )");
    Begin(1);
    UIMgr::Instance()->OpenInLobby(WindowType::actorInfo, SubWindowType::SkillTalent);
    Play("wait object Talent_32 30\nrun 3");
    EXPECT_TRUE(lobby()->FindLobbyActor(mark())->cameraObjLeft->IsActive());
    Play("back\nwait object Btn_Tab_Skill");
}

TEST_F(Heroes, WhoeverIsSelectedStandsThereWithHisOwnSkills) {
    Enter();
    const Shared<ActorDataMgr> heroes = ActorDataMgr::Instance();
    const Shared<ActorData> lion = heroes->FindActorDataByActorID(GameDB::ActorID_Lion);
    const Shared<NoticeItemData> notice = NoticeItemData::GetNewItem();
    notice->_type = NoticeType::CanEquipRune;
    notice->_actorserialID = lion->actorSerialID();
    const std::function<void()> ways[] = {
        [&] { NoticeMgr::Instance()->DoShortCut(notice); },
        [] { MissionMgr::Instance()->GoToRunMission(GDE_MissionType::LionTotalTalentLevel, 0); },
        [&] { heroes->SetSelectedActorData(lion); }};
    for (const auto& go : ways) {
        TapMark();
        Play("tap DeckSlot_0\nsee object _talentPopUp");
        go();
        Play(R"(
            run 0.5
            see no object _talentPopUp
            tap DeckSlot_0
            back
        )");
        EXPECT_EQ(lobby()->curSelectActor, lobby()->FindLobbyActor(lion));
        EXPECT_EQ(window()->_actorData, lion);
        EXPECT_EQ(Shown<HeroInfoWindow_SkillSlot>("DeckSlot_0")->skillid, 2011);
        Play("back\nrun 0.5");
    }
}

TEST_F(Heroes, NobodyStandsInForAHeroWhoIsNotInTheTeam) {
    Enter();
    for (const Shared<ServerDefTeam>& team : *account().teamlist) team->heroidx2 = 0;
    ComeBack();
    TapMark();
    const Shared<ActorData> lion = ActorDataMgr::Instance()->FindActorDataByActorID(GameDB::ActorID_Lion);
    ActorDataMgr::Instance()->SetSelectedActorData(lion);
    Play("run 0.5");
    EXPECT_EQ(window()->_actorData, lion);
    EXPECT_FALSE(lobby()->curSelectActor);
    EXPECT_EQ(Shown<HeroInfoWindow_SkillSlot>("DeckSlot_0")->skillid, 2011);
    Play(R"(
        see text Lion
        tap Btn_Tab_Equip
        run 1
        see text "Plain Staff"
    )");
    EXPECT_NE(Shown<UIInvenEquipItem>("UIInvenEquipItem_0")->_textDamage->GetText(), "0");
    Play("back\nrun 0.5");
    Play("tap NextHero\nrun 0.5");
    EXPECT_NE(window()->_actorData, lion);
    EXPECT_TRUE(lobby()->curSelectActor);
}

TEST_F(Heroes, TalentsCostPointsAndAResetGivesThemBack) {
    Enter();
    GiveRune(1012, 1);
    ComeBack();
    TapMark();
    Answered("tap DeckSlot_1\ntap runeSlotObj(Clone)\ntap applyImg");
    EXPECT_EQ(Runes(), (Ids{1011, 1012, 0, 0}));
    Play("back");
    OpenTalents();
    Play(R"(
        tap Talent_37
        see text "Learn all other talents of Breaker first"
        see no object popup_learn_btnOk
        back
    )");
    Play(R"(
        tap Talent_35
        see text "Learn the talent before it"
        back
        tap Talent_33
    )");
    Look("learn");
    Play("back");
    Play("tap skillResetButton\nsee text \"1 talent point comes back\"\nback");
    Learn({33});
    EXPECT_EQ(Shown<HeroInfoWindow_Line>("Line12to13")->GetState(), TreeLine::On);
    EXPECT_EQ(Shown<HeroInfoWindow_Line>("Line13to16")->GetState(), TreeLine::Active);
    EXPECT_EQ(Shown<HeroInfoWindow_Line>("Line15to16")->GetState(), TreeLine::Off);
    Look("tree");
    Learn({34});
    EXPECT_EQ(mark()->talent_point(), 15);
    EXPECT_EQ(Deck(), (Ids{1011, 1041, 0, 1013}));
    EXPECT_EQ(Runes(), (Ids{1011, 0, 0, 0}));  // the rune went with its skill
    EXPECT_EQ(account().runelist->back()->heroidx, 0);

    Play("tap skillResetButton\nsee text \"4 talent points come back\"");
    Look("reset");
    Answered("tap buttonImg");
    EXPECT_EQ(mark()->talent_point(), 19);
    EXPECT_EQ(Count(GDE_ItemMaterialType::ResetTalent), 49);
    EXPECT_EQ(Deck(), (Ids{1011, 1012, 0, 1013}));
    Play("see no object skillResetButton");

    TakeAll(GDE_ItemMaterialType::ResetTalent);
    serversMark().talent_point = 0;
    serversMark().spent_talent = serversMark().talent_list->front()->level = 2;  // a point each
    ComeBack();
    const int32_t gems = account().diamond;
    TapMark();
    OpenTalents();
    Play("tap Talent_32\ntap popup_learn_btnOk\nwait text \"need more talent points\"");
    Look("short");
    Answered("tap Books\nrun 0.5\ntap Yes");
    EXPECT_EQ(mark()->talent_point(), 1);
    Answered("see no object notEnoughtSkillPoint\ntap popup_learn_btnOk");
    Answered("tap skillResetButton\nsee text \"50 needed\"\ntap buttonImg");
    EXPECT_EQ(CurrencyMgr::Instance()->GetCurrency(GDE_PriceType::Gem), gems - 50);
    EXPECT_EQ(mark()->talent_point(), 1);

    TakeAll(GDE_ItemMaterialType::TalentPoint);
    ComeBack();
    TapMark();
    OpenTalents();
    Play("tap UseBook\nwait text \"no talent books\"");
}

TEST_F(Heroes, EachStyleKeepsItsUltimateAndItsRunes) {
    Enter();
    const uint64_t best = GiveRune(1044, 3);
    GiveRune(1044, 1);
    Claim(16);
    account().guidemissionlist->back()->isreward = 1;  // done as well, and would be announced
    ComeBack();
    TapMark();
    Play(R"(
        tap DeckSlot_3
        tap runeSlotObj(Clone)
        wait text "You do not have this rune"
    )");
    Play(R"(
        tap _skillDeckChangeObj
        see no object Ultimate3
        tap Ultimate2
        wait text "Learn this skill first"
        back
        back
    )");
    OpenTalents();
    Learn({33, 34, 35, 36, 37});
    Play(R"(
        tap Talent_37
        see text "1/5"
        see text "more easily: +15%"
        see text "next level: +20%"
    )");
    Look("master");
    Play("back\ntap TabSpec2");
    Learn({212});
    Play(R"(
        see object Talent_213
        back
        tap DeckSlot_3
        tap _skillDeckChangeObj
    )");
    Look("ultimates");

    // The new ultimate is offered its runes at once.
    Answered("tap Ultimate2");
    Play("tap applyImg\nwait text \"Nothing has changed\"");
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 300});
    const size_t before = Requests<CS_HeroRuneEquipPreset>().size();
    Play("tap runeSlotObj(Clone)\ntap applyImg");
    InputSystem::Click(ScreenReader::FindObjects("applyImg").at(0));  // by another finger
    Answered("");
    EXPECT_EQ(Requests<CS_HeroRuneEquipPreset>().size(), before + 1);
    EXPECT_EQ(mark()->rune_item_list()[3]->_serialID, best);
    Look("runes");

    // The back key undoes view by view, however often they were visited.
    Play(R"(
        tap _skillDeckChangeObj
        back
        tap _skillDeckChangeObj
        back
        see no object _talentPopUp
    )");
    for (int32_t round = 0; round < 2; ++round) {
        Play("tap DeckSlot_1\ntap infoButtonObj\nsee text \"Heavy Wave\"");
        if (round == 0) Look("upgrades");
        Play(R"(
            back
            tap AboutRunes
            back
            see object applyImg
            back
        )");
        OpenTalents();
        Play(R"(
            tap skillResetButton
            back
            tap Talent_33
            back
            back
            see object Btn_Tab_Skill
            back
            run 0.5
        )");
        EXPECT_FALSE(UIMgr::Instance()->IsOpenWindowList() || UIMgr::Instance()->IsOpenSubWindowList());
        TapMark();
    }

    // A style that the server does not grant.
    account().presettalentlist->back()->heroidx = 0;
    Answered("tap Btn_Style_Spec2");
    Play(R"(
        see text "This style is still closed"
        back
        run 0.5
        back
        run 0.5
        see no text "still closed"
    )");
    EXPECT_EQ(mark()->talent_type, Spec1);
    Errors();
    account().presettalentlist->back()->heroidx = serversMark().heroidx;

    Answered("tap Btn_Style_Spec2");
    EXPECT_EQ(Deck(), (Ids{1011, 1012, 0, 1013}));
    EXPECT_EQ(Runes(), (Ids{0, 0, 0, 0}));
    Answered("tap DeckSlot_0\ntap runeSlotObj(Clone)\ntap applyImg");
    ComeBack();
    EXPECT_EQ(Runes(), (Ids{1011, 0, 0, 0}));
    TapMark();
    Answered("tap Btn_Style_Spec1");
    EXPECT_EQ(Deck(), (Ids{1011, 1041, 0, 1044}));
    EXPECT_EQ(Runes(), (Ids{1011, 0, 0, 1044}));

    OpenTalents();
    Answered("tap skillResetButton\ntap buttonImg");
    EXPECT_EQ(Deck(), (Ids{1011, 1012, 0, 1013}));
    EXPECT_EQ(Runes(), (Ids{1011, 0, 0, 0}));
    EXPECT_FALSE(RuneItemMgr::Instance()->GetRuneItem(best)->IsOwner());
}

TEST_F(Heroes, AStyleThatHeDoesNotFollowGrowsAllTheSame) {
    Enter();
    const uint64_t rune = GiveRune(1012, 1);
    Claim(16);
    account().presettalentlist->back()->runeidx2 = rune;
    account().runelist->back()->heroidx = serversMark().heroidx;
    account().guidemissionlist = nullptr;
    Add(account().guidemissionlist) = {.id = 19};  // his second style on level 3
    ComeBack();
    TapMark();
    OpenTalents();
    Play("tap TabSpec2");
    Learn({212, 213, 214});
    EXPECT_EQ(mark()->talent_type, Spec1);
    EXPECT_EQ(Deck(), (Ids{1011, 1012, 0, 1013}));
    EXPECT_EQ(account().guidemissionlist->back()->count, 1);
    Play("wait window SubWindow_MissionAlarm");

    // Its new skill has pushed another out of its deck, and so freed the rune.
    EXPECT_EQ(account().runelist->back()->heroidx, 0);
    EXPECT_FALSE(RuneItemMgr::Instance()->GetRuneItem(rune)->IsOwner());
    EXPECT_EQ(mark()->GetTalentPreset(Spec2)->runeidx2, 0u);
}

TEST_F(Heroes, OtherWindowsOpenFromHisPopupsAndLeadBack) {
    Enter();
    TakeAll(GDE_ItemMaterialType::ResetTalent);
    account().diamond = 49;
    ComeBack();
    TapMark();
    const auto isBack = [&](const std::string& commands) {
        SCOPED_TRACE(commands);
        Play(commands + "\nrun 1");
        Play(R"(
            back
            wait window HeroInfoWindow
            run 1
            see no object _talentPopUp
        )");
        Play("see object Btn_Tab_Skill");
        EXPECT_TRUE(lobby()->FindLobbyActor(mark())->cameraObjZoom->IsActive());
    };
    OpenTalents();
    isBack("tap skillResetButton\ntap buttonImg\nwait object TabGem");
    EXPECT_TRUE(Requests<CS_HeroTalentReset>().empty());
    OpenTalents();
    isBack("tap Talent_33\ntap Gym\nwait no window HeroInfoWindow");
    isBack(R"(
        tap DeckSlot_3
        tap AboutRunes
        tap GlobalMenu
        tap Entries/Inventory
        wait no window HeroInfoWindow
    )");
    Play(R"(
        back
        run 1
        back
        wait window SubWindow_GameQuit
    )");
}

TEST_F(Heroes, HisDeckFollowsAReplyThatComesAfterTheTalentsWereClosed) {
    Enter();
    TapMark();
    OpenTalents();
    host->Order({.kind = GameHost::Trouble::IsSlow, .number = 1500});
    Play(R"(
        tap Talent_33
        tap popup_learn_btnOk
        back
        back
    )");
    ASSERT_TRUE(QWNetworkMgr::Instance()->IsWaitingRecv());
    UntilAnswered();
    Play("run 0.5");
    EXPECT_EQ(Shown<HeroInfoWindow_SkillSlot>("DeckSlot_1")->skillid, 1041);
}

TEST_F(Heroes, AWornRunesNewLevelCountsAtOnce) {
    Enter();
    *account().runeupgrade = {.count = 1, .maplevel = 100};  // so far ahead no try fails
    ComeBack();
    const Shared<RuneItem> rune = mark()->rune_item_list()[0];
    QWNetworkMgr::Instance()->SendRuneUpgrade(rune->_serialID);
    UntilAnswered();
    EXPECT_EQ(mark()->GetSkillData(rune->_script->UpgradeSkillID)->GetLevel(), 2);
}

TEST_F(Heroes, ANewCopyOfHisRuneIsBetterAndItsMarkGoesOnceSeen) {
    Enter();
    const uint64_t better = GiveRune(1011, 3);
    ComeBack();
    RuneItemMgr::Instance()->GetRuneItem(better)->isNew = true;
    TapMark();
    Play("see object activeRune1Alarm\ntap DeckSlot_0");
    Look("better-rune");
    Answered("tap applyImg");
    EXPECT_EQ(mark()->rune_item_list()[0]->_serialID, better);
    Play("back\nrun 0.2\nsee no object activeRune1Alarm");

    GiveRune(1011, 3);
    ComeBack();
    TapMark();
    Play("tap DeckSlot_0\ntap applyImg\nwait text \"Nothing has changed\"");  // it is no better
}

// Skills with their upgrades, and the sums of all that they have.
static std::vector<std::string> WhatHeroesCanDo() {
    std::vector<std::string> lines;
    std::vector<Shared<ActorData>> heroes;
    ActorDataMgr::Instance()->GetActorList(heroes);
    for (const Shared<ActorData>& hero : heroes) {
        for (const auto& skill : hero->hasSkills()) {
            std::set<int32_t> upgrades;
            for (const auto& upgrade : skill->fromUpgradeSkills()) upgrades.insert(upgrade->GetSkillID());
            lines.push_back(FormatText("{0}: skill {1} level {2} with {3}", hero->actorID(),
                                       skill->GetSkillID(), skill->GetLevel(),
                                       testing::PrintToString(upgrades)));
        }
        LobbyActor_Status status;
        status.Init(hero->actorScript(), hero->actorSerialID());
        for (const EnumMember& member : TypeOf<GDE_AbilityType>().members)
            if (const float sum = status.totalAbility().GetAbil(static_cast<GDE_AbilityType>(member.value)))
                lines.push_back(FormatText("{0}: {1} {2:F3}", hero->actorID(), member.name, sum));
    }
    std::ranges::sort(lines);
    return lines;
}

TEST_F(Heroes, WhateverTheyPutOnAndOffTheNextLoginFindsTheSame) {
    Enter();
    std::mt19937 random(1);
    const auto roll = [&](size_t sides) { return static_cast<int32_t>(random() % sides); };
    const auto any = [&](const auto& list) -> auto& { return *list->at(random() % list->size()); };
    for (const auto& [id, row] : tables.DB_ItemRuneMgr.DataList) GiveRune(id, 2);
    for (const auto& [id, row] : tables.DB_ItemEquipMgr.DataList)
        Holdings(player(), rules).Give(GDE_RewardType::ItemEquip, id, 1);
    ComeBack();
    const Ref<QWNetworkMgr> network = QWNetworkMgr::Instance();
    for (int32_t i = 0; i < 300; ++i) {
        const ServerDefHero& hero = any(account().herolist);
        const bool takesOff = roll(4) == 0;
        constexpr int32_t runePlaces[] = {1, 2, 4};
        if (roll(3) > 0)
            network->SendHeroEquipItem(hero.heroidx, roll(2), roll(10),
                                       takesOff ? 0 : any(account().itemlist).itemidx);
        else
            network->SendHeroRuneEquip(hero.heroidx, hero.talent_type, runePlaces[roll(3)],
                                       takesOff ? 0 : any(account().runelist).runeidx);
        UntilAnswered();
    }
    const std::vector<std::string> before = WhatHeroesCanDo();
    Errors();
    ComeBack();
    EXPECT_THAT(WhatHeroesCanDo(), testing::ContainerEq(before));
}

TEST_F(Heroes, TheServerSaysWhyItRefuses) {
    Enter();
    const uint64_t otherRune = GiveRune(1012, 1);
    const std::string session = rules.BeginSession(player());
    const auto reasonFor = [&](auto request) {
        request.sessionkey = session;
        request.heroidx = 1;
        SC_Base reply;
        Json::Read(rules.Answer(Json::Write(request)), reply);
        return reply.packet_reason;
    };
    const std::pair<int32_t, const char*> talents[] = {
        {212, "ui_skill_msg_style_locked"}, {37, "network_err_master"}, {35, "ui_skill_link_open"},
        {32, "network_err_limit"},          {8, "network_err_limit"},   {333, "network_err_talent"},
        {99999, "network_err_talent"}};
    const_cast<GDS_Actor_Talent&>(*tables.FindActorTalent(8)).MaxTalentLevel = 2;  // he starts with it
    for (const auto& [id, reason] : talents)
        EXPECT_EQ(reasonFor(CS_HeroTalentLearn{.talent_id = id}), reason) << id;
    EXPECT_EQ(reasonFor(CS_HeroTalentChange{.talent_type = ToInt(Spec2)}), "ui_skill_msg_style_locked");
    EXPECT_EQ(reasonFor(CS_HeroTalentReset{.talent_type = ToInt(Basic)}), "ui_msg_no_change");
    for (const auto& [slot, skill] : {std::pair{4, 1044}, {4, 1011}, {1, 1013}})
        EXPECT_EQ(reasonFor(CS_HeroSkillDeck{.talent_type = 2, .skillslot = slot, .skillid = skill}),
                  "ui_msg_no_learned_skill");
    EXPECT_EQ(reasonFor(CS_HeroRuneEquipPreset{.talent_type = 2, .runeslot = 1, .runeidx = 987654}),
              "ui_msg_none_rune");
    for (const int32_t slot : {0, 1, 3, 4})
        EXPECT_EQ(reasonFor(CS_HeroRuneEquipPreset{.talent_type = 2, .runeslot = slot, .runeidx = otherRune}),
                  "network_err_rune_skill");
    serversMark().talent_point = 0;
    EXPECT_EQ(reasonFor(CS_HeroTalentLearn{.talent_id = 33}), "ui_msg_lack_skill_point");
    account().unlockcontentlist = nullptr;
    EXPECT_EQ(reasonFor(CS_HeroTalentLearn{.talent_id = 33}), "network_err_locked");
}

TEST(HeroStatus, ALineWritesItsNumberAsItsSceneSays) {
    const TestWorld world;
    const Ref<AbilityPreviewUI> line = SceneObject::Create("Line")->AddComponent<AbilityPreviewUI>();
    using enum NumberViewType;
    const std::tuple<NumberViewType, bool, float, const char*> cases[] = {
        {Integer, false, 2.5f, "2"},
        {Integer, false, 1233.5f, "1,234"},
        {One_decimal_point, true, 12.5f, "+12.5%"},
        {Two_decimal_point, true, 0, "0.00%"}};
    for (const auto& [format, isBonus, value, text] : cases) {
        line->numberViewType = format;
        line->IsPercentType = line->ShowPlus = isBonus;
        EXPECT_EQ(line->ConvertToString(value), text);
    }
}

TEST(HeroStatus, ASimulationThatDoesNotBeginBlocksNoOther) {
    const TestWorld world;
    const DataRef<GDS_Actor> row(&MakePermanent<GDS_Actor>());
    EXPECT_FALSE(LobbyActorSimulator::Begin(nullptr, 1));
    EXPECT_TRUE(LobbyActorSimulator::Begin(row, 10));
    EXPECT_FALSE(LobbyActorSimulator::Begin(row, 20));
    EXPECT_EQ(LobbyActorSimulator::Level(), 10);
    LobbyActorSimulator::End();
    EXPECT_FALSE(LobbyActorSimulator::ActorScript());
}

}  // namespace
