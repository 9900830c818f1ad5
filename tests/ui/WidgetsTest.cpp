#include <gtest/gtest.h>

#include "PackedContent.h"
#include "data/GameDB.h"
#include "engine/platform/Device.h"
#include "engine/platform/Input.h"
#include "engine/platform/Log.h"
#include "engine/world/Scene.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/scenefile/Template.h"
#include "engine/space/Sprite.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "net/ServerTime.h"
#include "net/account/AccountMgr.h"
#include "net/account/CurrencyMgr.h"
#include "pack/IconMaker.h"
#include "support/SampleWorld.h"
#include "battle/hud/BattlePauseButton.h"
#include "ui/widgets/ButtonSortMgr.h"
#include "ui/widgets/CanvasFadeEffect.h"
#include "ui/widgets/DropDownMenuUI.h"
#include "ui/widgets/ExpBarUI.h"
#include "ui/widgets/FillBarUI.h"
#include "ui/Helper_UI.h"
#include "ui/widgets/ToggleGroupUI.h"
#include "ui/widgets/ToggleUI.h"
#include "ui/TouchEvent.h"
#include "ui/widgets/Tweens.h"
#include "ui/widgets/UIAssetIcon.h"
#include "ui/windows/UIMgr.h"
#include "ui/windows/WindowEffects.h"
#include "ui/localize/AlignUI.h"
#include "ui/localize/AutoScrollText.h"
#include "ui/localize/LocalizeMgr.h"
#include "ui/localize/LocalizeString.h"
#include "ui/localize/TextWidgets.h"

namespace {

// Widgets as scenes place them.
struct WidgetsTest : ::testing::Test {
    WidgetsTest() {
        static const PackedContent packed(
            {{"texts/UI.txt", R"(
hello | Hello <%1%>
ui_time_hour | <%1%>:<%2%>:<%3%>
ui_remained_day | <%1%> d
ui_battlereward_exp | EXP
color_Legendary | <L>
color_None | <N>
sort_level | Level
sort_name | Name
sort_power | Power
)"},
             {"texts/KR/UI.txt", "hello | 안녕 <%1%>"},
             {"bundles/UI/Icons/Skill/slash.png", MakeIcon("ui/icons/skill", "slash")},
             {"bundles/UI/Icons/Skill/stab.png", MakeIcon("ui/icons/skill", "stab")}},
            {"resources/Localize"});
        packed.Use();
        LocalizeMgr::Instance()->Initialize();
        LocalizeMgr::Instance()->ChangeLocale(LanguageType::English, false, true);
    }

    // The first object of a scene text, alive.
    Ref<SceneObject> Show(const std::string& text) {
        const auto roots = SceneBuilder("test.scene", nullptr).Build(text, Scenes::Shelf());
        const Ref<SceneObject> object = Template::Create(roots.at(0))->MakeCopy();
        for (const LogRecorder::Line& line : log.lines) EXPECT_NE(line.level, LogLevel::Error) << line.text;
        return object;
    }
    static std::string TextOf(const Ref<SceneObject>& root, const char* path) {
        const Ref<SceneObject> object = root->FindChild(path);
        return object->IsActive() ? object->GetComponent<Text>()->GetText() : "(hidden)";
    }
    static float FillOf(const Ref<SceneObject>& root, const char* path) {
        return root->FindChild(path)->GetComponent<Image>()->GetFill();
    }

    TestWorld world;
    SampleWorld sample;
    LogRecorder log;
};

// ---- Touches ----

struct Touches : SharedSelf<Touches> {
    void Listen() {
        for (size_t i = 0; i < 2; ++i) {
            TouchEvent::eventBegin[i].Add(Bind<&Touches::OnTouch>(this));
            TouchEvent::eventMove[i].Add(Bind<&Touches::OnTouch>(this));
            TouchEvent::eventStationary[i].Add(Bind<&Touches::OnTouch>(this));
            TouchEvent::eventEnd[i].Add(Bind<&Touches::OnTouch>(this));
        }
        TouchEvent::eventClick.Add(
            Bind(this, [this](int32_t id, float, float) { text += "click" + std::to_string(id) + " "; }));
        TouchEvent::eventLobbyActorClick.Add(
            Bind(this, [this](int32_t id, float, float) { text += "lobby" + std::to_string(id) + " "; }));
    }
    void OnTouch(TouchPhase phase, int32_t id, float, float, float x, float y) {
        text += EnumText(phase) + std::to_string(id) + "(" + std::to_string(static_cast<int>(x)) + "," +
                std::to_string(static_cast<int>(y)) + ") ";
    }
    std::string Take() { return std::exchange(text, ""); }
    std::string text;
};

TEST_F(WidgetsTest, TouchesAreHandedOn) {
    Device::Get().screenWidth = 1280;
    Device::Get().screenHeight = 720;
    const Ref<TouchEvent> touches = TouchEvent::Instance();
    const Shared<Touches> heard = MakeShared<Touches>();
    heard->Listen();
    const auto drag = [](int32_t finger, Vector2 way) {
        Input::PutDown(finger, {100, 100});
        Testing::RunFrame();
        Input::PutMove(finger, Vector2(100, 100) + way * 0.5f);
        Testing::RunFrame();
        Testing::RunSeconds(3);
        Input::PutMove(finger, Vector2(100, 100) + way);
        Testing::RunFrame();
        Input::PutUp(finger, Vector2(100, 100) + way);
        Testing::RunFrame();
    };
    drag(0, {8, 0});
    EXPECT_EQ(heard->Take(), "Began0(0,0) lobby0 Moved0(4,0) Moved0(8,0) Ended0(8,0) click0 ");
    drag(1, {12, 0});
    EXPECT_EQ(heard->Take(), "Began1(0,0) lobby1 Moved1(6,0) Moved1(12,0) Ended1(12,0) ");
    drag(0, {100, -100});
    EXPECT_EQ(heard->Take(), "Began0(0,0) lobby0 Moved0(50,-50) Moved0(100,-100) Ended0(100,-100) ");

    // A finger that went down meanwhile stays unheard until it is lifted.
    touches->Deactive_TouchEvent();
    Input::PutDown(0, {100, 100});
    Testing::RunFrame();
    touches->Active_TouchEvent();
    Input::PutUp(0, {100, 100});
    Testing::RunFrame();
    EXPECT_EQ(heard->Take(), "");
    EXPECT_FALSE(TouchEvent::IsTouch(7));
}

// ---- Tweens ----

TEST_F(WidgetsTest, TweensRunOnceOrForEver) {
    const Ref<SceneObject> root = Show(R"(
Root [fill]
  Once [center 0 0 10 10] TweenPositionCustom(endPos=(100 0 0))
  Slow [center 0 0 10 10] TweenPositionCustom(endPos=(100 0 0) duration=2)
  Swing [center 0 0 10 10] TweenPositionCustom(positionPlayType=PingPong endPos=(100 0 0))
  Turn [center 0 0 10 10] TweenRotationCustom(rotationPlayType=Loop endRot=(0 0 360) duration=2)
  Tint [center 0 0 10 10] Image TweenColorCustom(EndColor=#000000)
  Grow [center 0 0 10 10] TweenScaleCustom(startScale=(1 1 1) endScale=(2 2 2) duration=0.5)
  Fade [center 0 0 10 10] CanvasGroup TweenCanvasAlpha(_canvasGroup=Fade _alphaCurve=(keys=[(0 0 1 1) (1 1 1 1)]))
)");
    const auto x = [&](const char* name) { return root->FindChild(name)->GetRect().GetAnchoredPosition().x; };
    Testing::RunSeconds(0.5f);
    EXPECT_NEAR(x("Once"), 50, 3);
    EXPECT_NEAR(root->FindChild("Fade")->GetComponent<CanvasGroup>()->GetAlpha(), 0.5f, 0.03f);
    EXPECT_NEAR(root->FindChild("Turn")->GetTransform().GetLocalAngles().z, 90, 5);
    Testing::RunSeconds(0.6f);
    EXPECT_FLOAT_EQ(x("Once"), 100);
    EXPECT_FALSE(root->FindChild("Once")->GetComponent<TweenPositionCustom>()->IsEnabled());
    EXPECT_NEAR(x("Slow"), 55, 3);
    EXPECT_NEAR(x("Swing"), 92, 5);  // on its way back
    EXPECT_EQ(root->FindChild("Tint")->GetComponent<Image>()->GetRendererColor(), Color::black);
    EXPECT_EQ(root->FindChild("Grow")->GetTransform().GetLocalScale(), Vector3(2, 2, 2));
}

TEST_F(WidgetsTest, FadesHoldAndCallBack) {
    const Ref<SceneObject> root =
        Show("Veil [fill] CanvasGroup CanvasFadeEffect(fadeInTransTime=0 fixedTime=0 fadeOutTransTime=0)");
    const Ref<CanvasFadeEffect> fade = root->GetComponent<CanvasFadeEffect>();
    const Ref<CanvasGroup> group = root->GetComponent<CanvasGroup>();
    std::string calls;
    fade->SetCallback(Bind(fade, [&] { calls += "in "; }), Bind(fade, [&] { calls += "out "; }));
    fade->StartFadeProcess();
    EXPECT_FLOAT_EQ(group->GetAlpha(), 1);
    Testing::RunFrame();
    EXPECT_EQ(calls, "in ");
    EXPECT_FLOAT_EQ(group->GetAlpha(), 0);
    EXPECT_TRUE(fade->IsRunning());
    Testing::RunFrame();
    EXPECT_EQ(calls, "in out ");
    EXPECT_FALSE(fade->IsRunning());

    fade->fadeInTransTime = fade->fadeOutTransTime = 1;
    fade->fixedTime = 1;
    Time::SetScale(0);  // a paused game stretches only the hold
    fade->StartFadeProcess();
    Testing::RunSeconds(5);
    EXPECT_EQ(calls, "in out in ");
    fade->ForceOut();
    Testing::RunSeconds(0.5f);
    EXPECT_NEAR(group->GetAlpha(), 0.5f, 0.05f);
    Testing::RunSeconds(0.6f);
    EXPECT_EQ(calls, "in out in out ");
}

// ---- Bars ----

TEST_F(WidgetsTest, FillBarsShowHowFarTheValueWent) {
    const Ref<SceneObject> root = Show(R"(
Bar [fill] FillBarUI(backBarImage=Back frontBarImage=Front curValueText=Number curValueBestText=Best)
  Back [fill] Image(kind=Filled)
  Front [fill] Image(kind=Filled)
  Number [fill] Text
  Best [fill] Text
)");
    const Ref<FillBarUI> bar = root->GetComponent<FillBarUI>();
    bar->Init(30, 0);
    EXPECT_EQ(FillOf(root, "Front"), 0);
    EXPECT_EQ(TextOf(root, "Number"), "30");
    bar->Init(100, 100);
    bar->SetCurValue(40, true);
    EXPECT_FLOAT_EQ(FillOf(root, "Front"), 0.4f);
    EXPECT_GT(FillOf(root, "Back"), 0.7f);
    EXPECT_EQ(TextOf(root, "Number"), "(hidden)");
    Testing::RunSeconds(0.6f);
    EXPECT_FLOAT_EQ(FillOf(root, "Back"), 0.4f);
    EXPECT_EQ(TextOf(root, "Best"), "40");
}

TEST_F(WidgetsTest, ExperienceBarsFillUpAndBeginAnew) {
    const Ref<SceneObject> root = Show(R"(
Bar [center 0 0 200 20] ExpBarUI(curBarImage=Now preBarImage=Next curLevelText=Level curExpText=Exp nextLevelExpText=Need
                                 curExpPercent=Percent nextExpText=Gain nextLevelText=NextLevel ExpBarRect=Bar GetExpRect=Mark)
  Next [fill] Image(kind=Filled)
  Now [fill] Image(kind=Filled)
  Mark [left 0 0 4 4]
  Level [fill] Text
  Exp [fill] Text
  Need [fill] Text
  Percent [fill] Text
  Gain [fill] Text
  NextLevel [fill] Text
)");
    GameDB::Instance();
    const Shared<AccountMgr> account = AccountMgr::Instance();
    account->beforeAccountLevel = 3;
    account->beforeAccountExp = 250;
    account->beforeAccountMinExp = 200;
    account->beforeAccountMaxExp = 300;
    account->accountLevel = 4;
    const Ref<ExpBarUI> bar = root->GetComponent<ExpBarUI>();
    bar->Init(4, 320, 300, 400, false);
    EXPECT_EQ(TextOf(root, "Level") + " " + TextOf(root, "Exp") + " " + TextOf(root, "Need"),
              "4 320 +80 EXP");
    EXPECT_FLOAT_EQ(FillOf(root, "Now"), 0.2f);
    EXPECT_FLOAT_EQ(root->FindChild("Mark")->GetRect().GetAnchoredPosition().x, 40);

    bar->PlayNextState(0, 0, 0, 0, 2);
    EXPECT_NEAR(FillOf(root, "Now"), 0.5f, 0.02f);
    Testing::RunSeconds(0.96f);
    EXPECT_NEAR(FillOf(root, "Now"), 1, 0.03f);
    Testing::RunSeconds(0.1f);
    EXPECT_LT(FillOf(root, "Now"), 0.05f);
    Testing::RunSeconds(1);
    EXPECT_FLOAT_EQ(FillOf(root, "Now"), 0.2f);

    account->accountLevel = account->beforeAccountLevel = GameDB::MaxAccountLevel;
    bar->Init(GameDB::MaxAccountLevel, 9000, 9000, 9000, false);
    bar->PlayNextState(0, 0, 0, 0, 2);
    Testing::RunSeconds(1.1f);
    EXPECT_EQ(FillOf(root, "Now"), 1);  // the highest level stays full
    bar->Init(4, 320, 300, 400, false);

    const struct {
        int32_t level, exp, min, max;
        std::string text;
    } cases[] = {
        {4, 399, 300, 400, "4 + 79 99%"},
        {4, 400, 300, 400, "4 + 80 99%"},
        {4, 310, 300, 400, "4 - 10 10%"},
        {5, 310, 310, 310, "5 - 10 0%"},
    };
    for (const auto& [level, exp, min, max, text] : cases) {
        bar->PlayNextStateNoAni(level, exp, min, max, 2);
        EXPECT_EQ(TextOf(root, "NextLevel") + " " + TextOf(root, "Gain") + " " + TextOf(root, "Percent"),
                  text);
    }
}

// ---- Choices ----

TEST_F(WidgetsTest, TabsTellOfClicksButNotOfCode) {
    const Ref<SceneObject> root = Show(R"(
Tabs [fill] ToggleGroupUI(toggleList=[A B C])
  A [fill] Image Toggle(on=true) ToggleUI(toggle=A)
  B [fill] Image Toggle ToggleUI(toggle=B)
  C [fill] Image Toggle(interactive=false) ToggleUI(toggle=C)
)");
    const Ref<ToggleGroupUI> tabs = root->GetComponent<ToggleGroupUI>();
    std::string clicks;
    ToggleGroupUI::eventClickToggle.Add(Bind(tabs, [&](int32_t before, int32_t now, Ref<ToggleGroupUI>) {
        clicks += std::to_string(before) + ">" + std::to_string(now) + " ";
    }));
    tabs->SetDefaultToggleIndex(0);
    InputSystem::Click(root->FindChild("B"));
    InputSystem::Click(root->FindChild("B"));
    tabs->SetToggleOnIndex(0);
    tabs->SetToggleOnIndex(2);
    tabs->OnClickToggle(2);
    tabs->OnClickToggle(9);
    EXPECT_EQ(clicks, "-1>0 0>1 ");
    EXPECT_EQ(tabs->selectedIndex(), 0);
}

TEST_F(WidgetsTest, MenusPutTheChosenOptionFirst) {
    const Ref<SceneObject> root = Show(R"(
Menu [fill] DropDownMenuUI(offTextList=[Chosen/Label List/One/Label List/Two/Label])
  Chosen [fill] Image Button(clicked=Menu:DropDownMenuUI.OnClickBtn(0))
    Label [fill] Text(text=sort_level)
  List [fill]
    One [fill] Image Button(clicked=Menu:DropDownMenuUI.OnClickBtn(1))
      Label [fill] Text(text=sort_name)
    Two [fill] Image Button(clicked=Menu:DropDownMenuUI.OnClickBtn(2))
      Label [fill] Text(text=sort_power)
)");
    const Ref<DropDownMenuUI> menu = root->GetComponent<DropDownMenuUI>();
    std::string chosen;
    menu->eventClickBtn.Add(Bind(menu, [&](int32_t index) { chosen += std::to_string(index) + " "; }));
    const auto labels = [&] {
        std::string all;
        for (const Ref<Text>& label : root->GetComponentsInChildren<Text>(true))
            all += label->GetText() + " ";
        return all;
    };
    EXPECT_FALSE(root->FindChild("List")->IsActive());
    InputSystem::Click(root->FindChild("Chosen"));
    EXPECT_TRUE(root->FindChild("List")->IsActive());
    InputSystem::Click(root->FindChild("List/One"));
    EXPECT_EQ(labels(), "Name Level Power ");
    EXPECT_FALSE(root->FindChild("List")->IsActive());
    menu->OnClickBtn(1);
    EXPECT_EQ(labels(), "Level Name Power ");
    EXPECT_EQ(chosen, "1 0 ");
    menu->SetMenuIndex(2);
    EXPECT_EQ(labels(), "Power Level Name ");
    EXPECT_EQ(chosen, "1 0 ");
}

// ---- Texts ----

TEST_F(WidgetsTest, LabelsFollowTheLanguage) {
    const Ref<SceneObject> root = Show(R"(
Root [fill]
  Greeting [fill] Text LocalizeString(key=hello paramList=[Mark])
  Name [fill] Text LocalizeString(key=hello)
)");
    EXPECT_EQ(TextOf(root, "Greeting"), "Hello Mark");
    root->FindChild("Name")->GetComponent<LocalizeString>()->SetCustomText("Lion");
    LocalizeMgr::Instance()->SetCurrentLocaleType(LanguageType::Korean);
    EXPECT_EQ(TextOf(root, "Greeting"), "안녕 Mark");
    EXPECT_EQ(TextOf(root, "Name"), "Lion");
    root->SetActive(false);
    LocalizeMgr::Instance()->SetCurrentLocaleType(LanguageType::English);
    root->SetActive(true);
    EXPECT_EQ(TextOf(root, "Greeting"), "Hello Mark");
    root->FindChild("Greeting")->GetComponent<LocalizeString>()->SetParam({});
    EXPECT_EQ(TextOf(root, "Greeting"), "Hello paramError=1");
}

TEST_F(WidgetsTest, CountdownsAndAmountsKeepThemselvesRight) {
    const Ref<SceneObject> root = Show(R"(
Root [fill]
  Time [fill] Text UIRemainedTime(_txtRemainedTime=Time)
  Gold [fill] Text UICurrency(_pricetype=Gold _txtCurrency=Gold)
)");
    const Ref<UIRemainedTime> time = root->FindChild("Time")->GetComponent<UIRemainedTime>();
    time->InitWithHMSKey(25 * 3600, "ui_time_hour");
    EXPECT_EQ(TextOf(root, "Time"), "25:00:00");
    time->Init(25 * 3600);
    EXPECT_EQ(TextOf(root, "Time"), "01 d");
    time->Init(0);
    EXPECT_EQ(TextOf(root, "Time"), "00:00:00");
    Testing::RunFrames(2);
    EXPECT_EQ(TextOf(root, "Time"), "(hidden)");

    CurrencyMgr::Instance()->SetFinalCurrency(GDE_PriceType::Gold, 12345);
    EXPECT_EQ(TextOf(root, "Gold"), "12,345");
    EXPECT_EQ(Helper_UI::GetCostText(1500, 1200), "<L>1,200</color>");
    EXPECT_EQ(Helper_UI::GetCostText(800, 1200), "<L>800</color><color=#ffffff> / </color><N>1,200</color>");
}

TEST_F(WidgetsTest, TextsStandBelowEachOther) {
    const Ref<SceneObject> root = Show(R"(
Column [center 0 0 100 20] AlignUI_List(topVal=10)
  One [top 0 0 100 30]
  Two [top 0 0 100 50]
)");
    const Ref<AlignUI_List> column = root->GetComponent<AlignUI_List>();
    for (const Ref<SceneObject>& row : root->GetChildren())
        column->AddAlignList(Ref<RectTransform>(&row->GetRect()));
    column->Align(true, false);
    EXPECT_FLOAT_EQ(root->GetRect().GetHeight(), 90);
    EXPECT_FLOAT_EQ(root->FindChild("One")->GetRect().GetAnchoredPosition().y, -5);
    EXPECT_FLOAT_EQ(root->FindChild("Two")->GetRect().GetAnchoredPosition().y, -35);
}

TEST_F(WidgetsTest, LongNoticesRunThroughTheirWindow) {
    const Ref<SceneObject> root = Show(R"(
Window [center 0 0 220 30] AutoScrollText(iconTransform=Icon notice1Text=One/Text notice2Text=Two/Text speed=2 interval=30)
  Icon [left 0 0 20 20]
  One [left 0 0 200 30]
    Text [left 0 0 200 30] Text(text="The king of the ruins is said to wander through the old forest again tonight" wraps=false)
  Two [left 0 0 200 30]
    Text [left 0 0 200 30] Text(text="The king of the ruins is said to wander through the old forest again tonight" wraps=false)
)");
    const auto x = [&](const char* name) { return root->FindChild(name)->GetRect().GetAnchoredPosition().x; };
    const auto width = [&](const char* name) { return root->FindChild(name)->GetRect().GetWidth(); };
    Testing::RunSeconds(1.2f);
    EXPECT_LT(x("One"), 0);
    EXPECT_FLOAT_EQ(x("Two"), 220);
    // From then on the copies follow each other: the window is never empty on its right.
    float lowest = 220;
    for (int i = 0; i < 3000; ++i) {
        Testing::RunFrame();
        lowest = std::min(lowest, std::max(x("One") + width("One"), x("Two") + width("Two")));
    }
    EXPECT_GT(lowest, 210);

    // The next one fits, and the one after it not.
    root->FindChild("One")->GetComponentInChildren<Text>()->SetText("The king");
    Testing::RunSeconds(2);
    EXPECT_FLOAT_EQ(x("One"), 0);
    EXPECT_FLOAT_EQ(x("Two"), 220);
    root->FindChild("One")->GetComponentInChildren<Text>()->SetText(
        "The king is said to wander through the forest");
    Testing::RunSeconds(1.5f);
    EXPECT_LT(x("One"), 0);
    EXPECT_EQ(root->FindChild("Two")->GetComponentInChildren<Text>()->GetText(),
              "The king is said to wander through the forest");
}

// ---- Icons ----

TEST_F(WidgetsTest, IconsComeByTheirPath) {
    const Ref<SceneObject> root = Show(R"(
Root [fill]
  Skill [center 0 0 64 64] Image UIAssetIcon(iconType=Skill) GrayUI(grayShaderImageList=[Skill])
  Fixed [center 0 0 64 64] Image UIAssetIcon(iconType=Skill fixedIconName=stab)
  Mail [center 0 0 64 64] Image UIAssetIcon(iconType=Mail)
)");
    const auto shown = [&](const char* name) {
        const Ref<Image> image = root->FindChild(name)->GetComponent<Image>();
        const std::string gray = image->GetMaterial() ? " gray" : "";
        return image->GetSprite() && image->IsActiveAndEnabled() ? image->GetSprite()->name + gray : "none";
    };
    const Ref<UIAssetIcon> icon = root->FindChild("Skill")->GetComponent<UIAssetIcon>();
    icon->LoadImage("slash", false);
    EXPECT_EQ(shown("Skill"), "slash gray");
    icon->LoadImage("stab");
    EXPECT_EQ(shown("Skill"), "stab");
    EXPECT_FALSE(icon->IsLoadImage("nowhere"));
    EXPECT_EQ(shown("Skill"), "none");
    EXPECT_TRUE(icon->IsLoadImage("slash"));
    icon->UnloadImage();
    EXPECT_EQ(shown("Skill"), "none");

    root->FindChild("Fixed")->GetComponent<UIAssetIcon>()->LoadImage("slash");
    EXPECT_EQ(shown("Fixed"), "stab");
    root->SetActive(false);
    root->SetActive(true);
    EXPECT_EQ(shown("Fixed"), "stab");
    root->FindChild("Mail")->GetComponent<UIAssetIcon>()->LoadImage("slash");
    EXPECT_EQ(shown("Mail"), "none");
    EXPECT_TRUE(log.Contains("invalid iconType=Mail") || !Log::IsDebugBuild());
    DestroyNow(root);
}

// ---- Decoration around sub-windows ----

TEST_F(WidgetsTest, DecorationHidesForSubWindowsHoweverOftenItWasShown) {
    const Ref<SceneObject> root =
        Show("Root [fill] ChatEffectCompoent(ObActiveList=[Leaves])\n  Leaves [fill]");
    const Ref<SceneObject> leaves = root->FindChild("Leaves");
    for (int i = 0; i < 3; ++i) {
        root->SetActive(false);
        root->SetActive(true);
    }
    UIMgr::eventOpenSubWindow.Raise(SubWindowType::option);
    EXPECT_FALSE(leaves->IsActiveSelf());
    UIMgr::eventClosedSubWindow.Raise(SubWindowType::option);
    EXPECT_TRUE(leaves->IsActiveSelf());
    DestroyNow(root);
    EXPECT_FALSE(UIMgr::eventOpenSubWindow.HasListeners());
}

TEST_F(WidgetsTest, DecorationThatHidItselfComesBack) {
    const Ref<SceneObject> root = Show("Leaves [fill] ChatEffectControl");
    BattlePauseButton::eventChangePause.Raise(true);
    EXPECT_FALSE(root->IsActiveSelf());
    BattlePauseButton::eventChangePause.Raise(false);
    EXPECT_TRUE(root->IsActiveSelf());
    UIMgr::eventOpenSubWindow.Raise(SubWindowType::option);
    EXPECT_FALSE(root->IsActiveSelf());
    UIMgr::eventClosedSubWindow.Raise(SubWindowType::option);
    EXPECT_TRUE(root->IsActiveSelf());
    DestroyNow(root);
    EXPECT_FALSE(BattlePauseButton::eventChangePause.HasListeners());
}

}  // namespace
