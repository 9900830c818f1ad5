#include "BattleRun.h"

#include "battle/flow/BattleData_Control.h"
#include "battle/states/skills/ActorSkill.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Input.h"
#include "engine/space/Camera.h"
#include "engine/text/Format.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/world/Scene.h"
#include "engine/world/Transform.h"
#include "lobby/LobbyMgr.h"
#include "lobby/LobbyScrollEnv.h"
#include "lobby/heroes/LobbyActor.h"
#include "ui/windows/UIMgr.h"

namespace {

// What a thumb feels, on a coarse and a fine screen, in quick and in slow frames.
class FingerTest : public BattleRun {
protected:
    template <class Touch> void OnEveryDevice(const Touch& touch) {
        for (const Vector2 screen : {Vector2{1280, 720}, {3200, 1440}})
            for (const float frames : {60.0f, 30.0f}) {
                SCOPED_TRACE(FormatText("{0} pixels at {1} frames a second", screen.x, frames));
                Play(FormatText("screen {0} {1}\nrun 0.5", screen.x, screen.y));
                unit = screen.y / 720;
                frame = 1 / frames;
                touch();
            }
    }

    void Down(Vector2 position) {
        finger = position;
        Input::PutDown(0, finger);
        Testing::RunFrame(frame);
    }
    void Move(Vector2 units) {
        Input::PutMove(0, finger += units * unit);
        Testing::RunFrame(frame);
    }
    void Up() {
        Input::PutUp(0, finger);
        Testing::RunFrame(frame);
    }
    void Tap(Vector2 position) {
        Down(position);
        Up();
    }
    static Vector2 PlaceOf(const char* object) {
        return ScreenReader::FindTouchPoint(ScreenReader::FindObjects(object).at(0)).position.value();
    }

    float unit = 1;  // in pixels
    float frame = 0;
    Vector2 finger;
};

TEST_F(FingerTest, TheYardStaysUnderItAndStandsWhenItIsTouched) {
    Enter();
    OnEveryDevice([&] {
        const Ref<LobbyScrollEnv> yard = Scenes::FindComponent<LobbyScrollEnv>();
        yard->ApplyDefaultPos();
        const Transform& houses = *yard->leftTopTransform;
        const auto onScreen = [](const Vector3& point) {
            const Vector3 place = Camera::GetMain()->WorldToScreenPoint(point);
            return Vector2{place.x, place.y};
        };
        Play("run 0.1");
        Down(onScreen(yard->lobbyActorList.at(0)->GetTransform().GetPosition() + Vector3::up));
        const float start = onScreen(houses.GetPosition()).x, from = finger.x;
        for (int i = 0; i < 8; ++i) {
            Move({1200 * frame, 0});
            EXPECT_NEAR(onScreen(houses.GetPosition()).x - start, finger.x - from, 1);
        }
        Up();

        const Ref<SceneObject> gate = ScreenReader::FindObjects("Menu_adventuregate").at(0);
        const auto tapGate = [&](Vector2 slip) {
            Down(onScreen(gate->GetTransform().GetPosition() + Vector3{0, 2.5f, -1.3f}));
            Move(slip);
            Up();
            Play("run 0.5");
            return UIMgr::Instance()->IsActiveWindow(WindowType::adventure);
        };
        EXPECT_FALSE(tapGate({}));
        const float stopped = onScreen(houses.GetPosition()).x;
        Play("run 0.1");
        EXPECT_EQ(onScreen(houses.GetPosition()).x, stopped);
        const Vector2 hero = onScreen(yard->lobbyActorList.at(0)->GetTransform().GetPosition() + Vector3::up);
        EXPECT_TRUE(tapGate({4, 4}));

        // What stands behind a window that closes under the finger is not tapped.
        Down(hero);
        Play("back\nrun 1");
        Up();
        Play("run 1");
        EXPECT_FALSE(UIMgr::Instance()->IsActiveWindow());

        // The other thumb may rest on a button.
        Down(PlaceOf("GlobalMenu"));
        Input::PutDown(1, hero);
        Testing::RunFrame(frame);
        Input::PutUp(1, hero);
        Play("run 1\nsee window HeroInfoWindow\nback\nrun 1");
        Input::PutCancel(0);

        // On its way to a stop the yard waits for a finger, which may also tap a house.
        const auto place = [] { return Camera::GetMain()->GetTransform().GetPosition().x; };
        yard->ApplyDefaultPos();
        Play("tap lobbyViewRightButton\nrun 0.1");
        EXPECT_TRUE(tapGate({}));
        Play("back");
        Down(Vector2{640, 500} * unit);
        Input::PutCancel(0);
        Play("run 2");
        EXPECT_EQ(place(), LobbyMgr::Instance()->lobbyMaxX);
        Play("tap Btn_LeftArrow");
        while (place() > 1) Testing::RunFrame(frame);
        Down(Vector2{640, 500} * unit);
        const float held = place();
        Play("run 0.2");
        EXPECT_EQ(place(), held);
        Move({300, 0});
        Up();
        EXPECT_LT(place(), -1);  // the finger has brought it past the stop
    });
}

TEST_F(FingerTest, OfWhatTwoThumbsAskForAtOnceOneOpens) {
    Enter();
    OpenAllMaps();
    const auto tapBoth = [](const char* one, const char* other) {
        const Vector2 places[] = {PlaceOf(one), PlaceOf(other)};
        for (int i = 0; i < 2; ++i) Input::PutDown(i, places[i]);
        Testing::RunFrame();
        for (int i = 0; i < 2; ++i) Input::PutUp(i, places[i]);
    };
    Play("open actorInfo\nwait object Btn_Tab_Story\nrun 1");
    tapBoth("Btn_Tab_Equip", "Btn_Tab_Story");
    Play("run 1\nsee window HeroInfoWindow_Item\nsee no window MissionPersonalWindow");
    Play("open selectBattle\nrun 1");
    tapBoth("ToAdventure", "ToTreasure");
    Play("run 1\nsee window AdventureWindow\nback\nrun 1\nsee window SelectBattleWindow");

    // The battle that was tapped is prepared, or none.
    Play("open dailyDungeon\nrun 1");
    tapBoth("Level2", "Forge");
    Play("run 1\nsee window CombatPrepareWindow");
    EXPECT_EQ(handle().curMapID(), 332);
    for (const char* const other : {"Chapter1", "Hard"}) {
        Play("open adventure\nrun 1");
        tapBoth("Map(Clone)", other);
        Play("run 1\nsee no window CombatPrepareWindow");
    }

    Play("open mission\nrun 1");
    tapBoth("GlobalMenu", "_btnShortCut");
    Play("run 1\nsee window MissionWindow\nback");

    Play("open shop\nrun 1");
    tapBoth("GlobalMenu", "ShopItem_2/Buy");
    Play(R"(
        run 1
        see no window SubWindow_BuyShopItem
        back
        run 1
        tap ShopItem_2/Buy
        wait window SubWindow_BuyShopItem
    )");
}

TEST_F(FingerTest, AListGoesOnAsFastAsItWasMovedAndStandsWhenItIsTouched) {
    Enter();
    OnEveryDevice([&] {
        Play("open guideWindow\nrun 0.5");
        const Ref<ScrollView> list = Scenes::FindComponent<ScrollView>();
        const auto position = [&] { return list->GetContent()->GetAnchoredPosition().y; };
        const float speed = 900;
        const auto flick = [&] {
            Down(Vector2{640, 200} * unit);
            for (int i = 0; i < 6; ++i) Move({0, speed * frame});
        };
        const float start = position();
        flick();
        EXPECT_NEAR(position() - start, 6 * speed * frame - 7, 0.6f);  // a press may slip by seven
        Up();
        EXPECT_NEAR(list->GetVelocity().y, speed, 0.1f * speed);

        Tap(PlaceOf("btnGuideGo"));
        const float stopped = position();
        Play("run 0.5\nsee window SubWindowGuide");
        EXPECT_EQ(position(), stopped);

        flick();
        for (int i = 0; i < 6; ++i) Move({});
        Up();
        EXPECT_EQ(list->GetVelocity().y, 0);
        Play("back\nrun 1");
    });
}

TEST_F(FingerTest, ASlippingThumbStillCastsAndTwoDoNotDisturbEachOther) {
    Enter();
    BattleDataMgr::Instance()->control->SetUser_AutoBattle(AutoBattleType::Normal);
    Begin(1);
    Play("run 1");
    const Ref<Actor> hero = stage()->GetMainActor();
    const Ref<Actor> enemy = stage()->GetActorList(ActorType::Enemy).at(0);

    // One thumb rests on a card, the other chooses whom to fight.
    Input::PutDown(0, PlaceOf("Main/Card/Portrait/actorImage"));
    const Vector3 body = Camera::GetMain()->WorldToScreenPoint(enemy->position() + Vector3::up);
    Input::PutDown(1, {body.x, body.y});
    Input::PutUp(1, {body.x, body.y});
    Input::PutCancel(0);
    Play("run 3 frames");
    EXPECT_TRUE(hero->ForceTarget());

    stage()->SetEnabled(false);  // nobody does anything
    OnEveryDevice([&] {
        ActorSkill& skills = hero->actorSkill();
        skills.SetSkillEnergy(100);
        hero->SetForceTarget(enemy);
        const auto slip = [&](Vector2 way) {
            skills.SetReserveSkill(nullptr);
            Down(PlaceOf("Main/Card/actorskillSlotGroup/Skill1"));
            for (int i = 0; i < 3; ++i) Move(way / 3);
            Up();
        };
        slip({-20, 12});
        EXPECT_EQ(skills.GetReserveSkill(), skills.ActiveSkillList()[0]);
        EXPECT_EQ(hero->ForceTarget(), enemy);
        slip({0, 200});
        EXPECT_FALSE(skills.GetReserveSkill());
        EXPECT_FALSE(hero->ForceTarget());
    });
}

}  // namespace
