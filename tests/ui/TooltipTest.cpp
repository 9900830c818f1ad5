#include "ItemWorld.h"

#include <gmock/gmock.h>

#include "Look.h"
#include "assets/ResourceMgr.h"
#include "core/managers/GameMgr.h"
#include "data/GameDB.h"
#include "data/ProgramSkillScript.h"
#include "data/tables/SkillTables.h"
#include "engine/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "lobby/bar/TopMenuBar.h"
#include "roster/display/CUISetItemInfo.h"
#include "roster/heroes/ActorSkillData.h"
#include "roster/items/RuneItem.h"
#include "roster/items/RuneItemMgr.h"
#include "ui/localize/LocalizeCmd.h"
#include "ui/localize/LocalizeCmdParser.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/tooltips/HelpTooltip.h"
#include "ui/tooltips/HelpTooltipMgr.h"
#include "ui/tooltips/TooltipData.h"
#include "ui/tooltips/TooltipLocalString.h"
#include "ui/tooltips/TooltipTargetUI.h"
#include "ui/tooltips/TooltipUIBase.h"
#include "ui/tooltips/TooltipUI_Skill.h"
#include "ui/windows/UIMgr.h"

namespace {

using enum GDE_AbilityType;
using ::testing::HasSubstr;
using Reward = GDE_RewardType;

struct TooltipTest : ItemWorld {
    // A widget with that kind of record.
    template <class Data> Ref<Data> Target(Vector2 place = {100, -100}) {
        const Ref<SceneObject> widget = Place("Slot", place);
        widget->AddComponent<TooltipTargetUI>();
        return widget->AddComponent<Data>();
    }
    static Ref<TooltipUIBase> Shown() { return TooltipTargetUI::curTooltipUI(); }
    // What the tooltip of a widget says; the widget goes afterwards.
    std::string Explain(const Ref<Component>& widget, const std::string& picture = "") {
        Tap(widget);
        if (!picture.empty()) Look(picture);
        const std::string text = Read(Shown());
        DestroyNow(widget->GetObject());
        return text;
    }
};

}  // namespace

TEST_F(TooltipTest, OneShowsUntilTheNextTouchOrTheBackKey) {
    const Ref<StandardItemSlot> gold = Slot(Reward::Gold, 0, 300),
                                iron = Slot(Reward::Material, 101, 2, 0, {900, -100});
    Time::SetScale(0);
    Tap(gold);
    EXPECT_EQ(Read(Shown()), "Gold|Buys nearly everything.");
    Tap(iron);
    EXPECT_EQ(Read(Shown()), "Iron|For simple and good equipment from the smithy.");
    pilot.Run("see no text \"Buys nearly\"\ntap 5 5\nrun 0.5");
    EXPECT_FALSE(Shown());

    int32_t backs = 0;
    GameMgr::PushEscapeFunc(Bind(gold, [&] { ++backs; }));
    Tap(gold);
    Tap(iron);
    pilot.Run("back\nrun 0.5");
    EXPECT_FALSE(Shown());
    EXPECT_EQ(backs, 0);
    Tap(iron);
    DestroyNow(Shown()->GetObject());  // as with its scene
    pilot.Run(R"(
        back
        run 0.5
        back
        run 0.5
    )");
    EXPECT_EQ(backs, 1);

    for (const bool isAffect : {true, false}) {
        gold->GetObject()->SetActive(true);
        gold->tooltip()->isAffect = isAffect;
        Tap(gold);
        gold->GetObject()->SetActive(false);
        EXPECT_EQ(Shown() != nullptr, isAffect);
    }
}

TEST_F(TooltipTest, StaysOnTheScreen) {
    pilot.Run("screen 1280 720\nrun 2 frames");
    const Ref<StandardItemSlot> gold = Slot(Reward::Gold, 0, 300);
    Tap(gold);
    const Vector2 size = Shown()->GetRect().GetSize();
    const std::pair<Vector2, Vector2> cases[] = {
        {{40, 660}, {-570, 300}}, {{1240, 360}, {640 - size.x, 0}}, {{640, 10}, {30, size.y - 360}}};
    for (const auto& [finger, corner] : cases) {
        TooltipTargetUI::ShowTooltipUI(gold->tooltip(), finger, false, false);
        EXPECT_NEAR(Shown()->GetRect().GetLocalPosition().x, corner.x, 0.1);
        EXPECT_NEAR(Shown()->GetRect().GetLocalPosition().y, corner.y, 0.1);
    }
    gold->tooltip()->tooltipOffset = {12, 34};
    TooltipTargetUI::ShowTooltipUI(gold->tooltip(), {}, true, false);
    EXPECT_EQ(Shown()->GetRect().GetAnchoredPosition(), Vector2(12, 34));
}

TEST_F(TooltipTest, EquipmentKeepsNothingOfTheItemBefore) {
    const Shared<EquipItem> chest = Own({.itemid = 22006,
                                         .level = 1,
                                         .mainAbilityType = Wire(AddVit),
                                         .primaryAbilityType = Wire(AddStr),
                                         .randomAbilityCount = 7,
                                         .randomAbilityType1 = Wire(RatioHaste),
                                         .randomAbilityValue1 = 15,
                                         .randomAbilityType2 = Wire(RatioCritDmg),
                                         .randomAbilityType3 = Wire(RatioCritRate),
                                         .jewelSlotCount = 1,
                                         .jewelSlotID1 = 202,
                                         .enchanttype = 2});
    chest->_info->exp = chest->ItemMaxExp() * 9 / 10;
    Wear(1, GDE_ItemSlotType::Chest, chest);
    Wear(1, GDE_ItemSlotType::Helmet, Own({.itemid = 21006}));
    const Ref<CUISetItemInfo> worn = Place("SetInfo", {760, -100})->GetComponent<CUISetItemInfo>();
    worn->SetItem(chest, 1, 0, true);
    worn->TooltipSetInfo();
    EXPECT_EQ(
        Explain(Slot(chest), "tooltip-equipment"),
        "Level 5|+4|Watchman's Armour|Set|Mark|Level 5 / 6|50%|Vitality|6|Strength|6|Haste|3.45%|"
        "Critical Damage|10%|Critical Chance|3%|Armour|8|The Watchman|Watchman's Helmet|Watchman's Armour|"
        "Watchman's Cloak|(2)|More health: +10%.|(3)|More armour and magic defence: +15%.");
    EXPECT_EQ(Explain(Slot(Reward::ItemEquip, 25003)),
              "Fine Ring|Rare|Random ability|Random ability|Random ability");
    EXPECT_THAT(Explain(Slot(Reward::ItemEquip, 20105), "tooltip-reward"),
                ::testing::ContainsRegex("Legendary\\|Attack\\|[0-9]+\\|Strength.*\\|Power\\|Strikes"));

    const Ref<TooltipData_ItemEquip> record = Target<TooltipData_ItemEquip>();
    record->SetData(Own({.itemid = 20101, .level = 1, .mainAbilityType = Wire(AddAtk)})->_serialID);
    EXPECT_EQ(Explain(record), "Level 1|Plain Sword|Common|Level 1|0%|Attack|20");
}

TEST_F(TooltipTest, OtherKinds) {
    const Ref<TooltipData_Item> jewel = Target<TooltipData_Item>();
    jewel->SetData(201, Reward::Jewel);
    EXPECT_THAT(Explain(jewel), HasSubstr("Accuracy|8|Armour|Armour|4|Jewellery|Haste|1.5%"));

    const Shared<RuneItem> rune = RuneItemMgr::Instance()->AddItem(3011, 55, MakeShared<ServerDefItemRune>());
    rune->_level = 3;
    EXPECT_THAT(Explain(Slot(Reward::Rune, 3011, 0, 55), "tooltip-rune"),
                HasSubstr("Level 3|Scarlet|More damage: +8%.|Piercing Arrow|"));
    EXPECT_THAT(Explain(Slot(Reward::Rune, 1011)), HasSubstr("Force: Wide Slash|Wide Slash|"));

    for (const bool isLasting : {true, false}) {
        const Ref<TooltipData_SkillAffect> affect = Target<TooltipData_SkillAffect>();
        affect->SetData("affect_stun", isLasting);
        EXPECT_EQ(Explain(affect, isLasting ? "tooltip-affect" : ""),
                  std::string("Cannot act for a while.") + (isLasting ? "\nCannot be dispelled." : ""));
    }
    const Ref<TooltipData_Actor> hero = Target<TooltipData_Actor>();
    hero->SetData(Hero(1));
    EXPECT_THAT(Explain(hero, "tooltip-hero"), HasSubstr("Mark|Warrior|He kept"));
    const Ref<TooltipData_TitleDesc> titled = Target<TooltipData_TitleDesc>();
    titled->SetData("currency_gold", "ui_common_level", std::vector<std::string>{"4"});
    EXPECT_EQ(Explain(titled, "tooltip-title"), "Gold|Level 4");
    EXPECT_EQ(Explain(Slot(Reward::LionTalentPoint, 0, 3), "tooltip-currency"),
              "Talent Points|Heroes learn talents with them.");
    EXPECT_EQ(Explain(Slot(Reward::Actor, 1010)), "nothing");

    const Ref<TooltipData_Skill> skill = Target<TooltipData_Skill>();
    skill->SetData(1011);
    EXPECT_THAT(Explain(skill, "tooltip-skill"),
                ::testing::ContainsRegex("^Wide Slash\\|Hits.*Damage [0-9]+%"));
    const Ref<TooltipData_SkillClose> second = Target<TooltipData_SkillClose>();
    second->SetData(1012);
    Tap(second);
    EXPECT_EQ(Shown()->GetComponent<CanvasGroup>()->GetAlpha(), 1);
    second->SetData(99999);
    EXPECT_EQ(Explain(second), "nothing");
    EXPECT_THAT(Errors(), HasSubstr("No skill script : 99999"));
    log.lines.clear();
}

TEST_F(TooltipTest, SkillTextsTakeTheirNumbersFromSkillsAndAffects) {
    auto& row = const_cast<ProgramSkillScript&>(*GameDB::Instance()->FindSkill(1011));
    row.SkillPower = 1.234f, row.ProcRate = 250, row.AffectProb1 = -0.5f, row.Cooltime = -7.5f,
    row.BreakPower = 2.5f;
    row.SkillParam2 = 0.125f, row.AffectSkillID1 = 101, row.AffectUpgradeID1 = 401;
    const_cast<ProgramSkillScript&>(*GameDB::Instance()->FindSkill(1013)).Cooltime = 30;
    const_cast<ProgramSkillScript&>(*GameDB::Instance()->FindSkill(2011)).Cooltime = 8;
    auto& bleed = const_cast<GDS_SkillAffect&>(*GameDB::Instance()->FindSkillAffect(101));
    bleed.Duration = 5, bleed.SkillPower = -0.1f;
    const_cast<GDS_SkillAffect&>(*GameDB::Instance()->FindSkillAffect(401)).Duration = 0.25f;
    const DataRef<ProgramSkillScript> script(&row);
    const auto owned = MakeShared<ActorSkillData>(script, 3);
    Hero(1)->GetHasTalentActorSkillData(1013)->AddUpgradeSkill(MakeShared<ActorSkillData>(script, 1));

    const struct {
        const char *text, *ofRow, *ofHero;
    } cases[] = {
        {"<%skill:0:skillpower%> <%skill:0:skillpower_r%> <%skill:0:skillpower_0%>", "123 123.4 1", nullptr},
        {"<%skill:0:procrate%> <%skill:0:affectprob1%> <%skill:0:cooltime%>", "2.5 -0.5 7.5", nullptr},
        {"<%skill:0:breakpower%> <%skill:0:skillparam2_100%> <%skill:0:camera%>.", "2 12 .", nullptr},
        {"<%skill:0:inname%>: <%skill:0:affectskillid1:duration%>", "Wide Slash: 5", "Wide Slash: 5.75"},
        {"<%skillaffect:101:skillpower%> <%skillaffect:101:duration%>", "10 5", nullptr},
        {"<%skill:1013:cooltime%>", "30", "22.5"},
        {"<%skill:2011:cooltime%>", "8", nullptr}};  // of another hero
    const Ref<Text> reader = Place("Slot")->GetComponentInChildren<Text>();
    const auto plain = [&](const std::string& text) {
        return reader->SetText(text), reader->GetVisibleText();
    };
    for (const auto& [text, ofRow, ofHero] : cases) {
        *LocalizeMgr::Instance()->GetCmdList("skill_1011_desc") = LocalizeCmdParser::Parse(text);
        EXPECT_EQ(plain(ActorSkillData::GetSkillDesc(script)), ofRow);
        EXPECT_EQ(plain(ActorSkillData::GetHasSkillDesc(Hero(1), owned)), ofHero ? ofHero : ofRow);
    }
    EXPECT_THAT(ActorSkillData::GetSkillDesc(script), ::testing::MatchesRegex("<color=#.*>8</color>"));
}

// Tooltips make their keys from icons and from the names of types, and fill in no gaps but those of skills.
TEST_F(TooltipTest, EverythingInTheWorldHasAWholeText) {
    const Shared<GameDB> db = GameDB::Instance();
    const Ref<LocalizeMgr> texts = LocalizeMgr::Instance();
    const auto isWhole = [](const std::string& text) {
        return !text.empty() && text.find_first_of("_{") == std::string::npos &&
               text.find("<%") == std::string::npos;
    };
    for (const auto& [id, row] : db->DB_Skill.DataList) {
        const DataRef<ProgramSkillScript> skill = db->FindSkill(row->ID);
        EXPECT_PRED1(isWhole, ActorSkillData::GetSkillDesc(skill)) << row->ID;
        EXPECT_TRUE(texts->IsExistKey(EnumText(skill->UISkillType))) << EnumText(skill->UISkillType);
    }
    for (const auto& [id, row] : db->DB_SkillAffect.DataList) {
        if (row->IconPath.empty()) continue;
        EXPECT_PRED1(isWhole, texts->GetLocalizeStr(row->IconPath + "_desc")) << row->ID;
    }
    for (int32_t type = 1; type < ToInt(End); ++type)
        EXPECT_TRUE(texts->IsExistKey(EnumText(GDE_AbilityType{type}))) << EnumText(GDE_AbilityType{type});
}

TEST_F(TooltipTest, TheDetailedFormOfASkillShowsOnlyTheRowsThatItHas) {
    const auto part = [](const Ref<SceneObject>& parent) {
        return SceneObject::CreateRectangle("Part", parent);
    };
    const auto window = part(UIMgr::Instance()->canvasTransform())->AddComponent<TooltipUI_Skill>();
    for (int32_t type = 0; type <= ToInt(TooltipLocalType::LeaderSkill); ++type) {
        const Ref<SceneObject> object = part(window->GetObject());
        const auto row = window->localArray.emplace_back(object->AddComponent<TooltipLocalString>());
        row->tooltipTextArray = {part(object)->AddComponent<Text>(), part(object)->AddComponent<Text>()};
        row->sizeHight = 4, row->correctionHight = 9;
        row->correctionArray = {LocalizeMgr::Instance()->currentLocaleType()};
    }
    const auto rows = [&] {
        std::string shown;
        for (const auto& row : window->localArray) shown += row->GetObject()->IsActive() ? "x" : "-";
        return shown;
    };
    window->SetData(GameDB::Instance()->FindSkill(1011), false);
    window->SetLeaderSkill(true);
    window->SetAwakeSkillUpgrade(true);  // it has no such row
    EXPECT_EQ(rows(), "x--x-x");
    EXPECT_THAT(Read(window->GetLocalString(TooltipLocalType::Affect1)), HasSubstr("Bleeding|"));
    EXPECT_EQ(window->GetLocalString(TooltipLocalType::Affect1)->GetTempHight(), 4);
    EXPECT_EQ(window->GetLocalString(TooltipLocalType::LeaderSkill)->GetTempHight(), 9);
    window->SetData(nullptr, false);
    EXPECT_EQ(rows(), "------");
    log.lines.clear();  // no skill of this world has a text for the detailed form
}

TEST_F(TooltipTest, HelpBubblesComeOneAfterTheOther) {
    const Ref<TopMenuBar> bar = UIMgr::Instance()->topMenu = Place("Slot")->AddComponent<TopMenuBar>();
    bar->_eventObj = Place("Slot");
    std::vector<Ref<HelpTooltip>> bubbles;
    for (const int32_t id : {1, 999, 2}) {
        const Ref<HelpTooltip> bubble = bubbles.emplace_back(Place("Slot")->AddComponent<HelpTooltip>());
        bubble->helpId = id;
        bubble->_helpDesc = bubble->GetObject()->GetComponentInChildren<Text>();
        bubble->_bg = bubble->GetComponent<Image>();
        bubble->isUnlock = id == 999;
        bubble->InitTooltip();
        bubble->GetObject()->SetActive(false);
    }
    EXPECT_FLOAT_EQ(bubbles[0]->GetRect().GetWidth(), bubbles[0]->_helpDesc->GetPreferredWidth() + 45);
    const Ref<HelpTooltipMgr> help = HelpTooltipMgr::Instance();
    help->InitHelpList(bubbles);
    const auto shown = [&] {
        std::string marks = bar->_eventObj->IsActive() && !help->IsEnd() ? "on " : "off ";
        for (const auto& bubble : bubbles) marks += bubble->GetObject()->IsActive() ? 'x' : '-';
        return marks;
    };
    for (const char* expected : {"on x--", "on --x", "off ---", "on x--"}) {
        help->OnProcessHelpTooltip();
        EXPECT_EQ(shown(), expected);
    }
    pilot.Run("back\nrun 2 frames");
    EXPECT_EQ(shown(), "off ---");
}
