#include <map>
#include <set>
#include <stdlib.h>

#include "BattleRun.h"
#include "battle/actor/ActorModel.h"
#include "battle/actor/ActorModelController.h"
#include "battle/combat/effects/DistortionMgr.h"
#include "battle/combat/effects/FXEffectMgr.h"
#include "core/storage/GameOption.h"
#include "engine/Engine.h"
#include "engine/Testing.h"
#include "engine/Window.h"
#include "engine/pilot/ScreenReader.h"
#include "engine/platform/Device.h"
#include "engine/sound/SoundDevice.h"
#include "engine/space/AnimationPlayer.h"
#include "engine/space/Camera.h"
#include "engine/space/PostProcessing.h"
#include "engine/space/Quality.h"
#include "engine/world/Transform.h"
#include "support/Asked.h"

namespace {

struct BattleLooksTest : BattleRun {
    // The share of the pixels that differ clearly.
    static float Change(const Picture& first, const Picture& second) {
        int32_t changed = 0;
        for (int32_t y = 0; y < 720; ++y)
            for (int32_t x = 0; x < 1280; ++x)
                changed += std::abs(first.At(x, y)[1] - second.At(x, y)[1]) > 12;
        return static_cast<float>(changed) / (1280 * 720);
    }
};

TEST_F(BattleLooksTest, ABattleFollowsTheGraphicsOptions) {
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    Device::Get().screenWidth = 1280;
    Device::Get().screenHeight = 720;
    Enter();
    for (const bool isHigh : {false, true}) {
        DataStorage::GameOption::SaveQualitySetting(isHigh ? 2 : 0);
        BattleDataMgr::Instance()->nextSeed = 1;
        Begin(1);
        Play("run 3");
        const PostProcessingProfile& effects = *Camera::GetMain()->GetComponent<PostProcessing>()->profile;
        for (const bool isOn :
             {effects.bloom.enabled, effects.vignette.enabled, effects.colorGrading.enabled})
            EXPECT_EQ(isOn, isHigh);
        EXPECT_EQ(Quality::GetShadowDistance(), GameDB::shadowDistance_game);
        if (getenv("PICTURES") != nullptr) TakePicture(isHigh ? "battle_high" : "battle_low");
        handle().TrySurrenderBattle();
        UntilMapIsOver();
        handle().TryGotoLobby(WindowType::none, SubWindowType::none);
        EnterAgain();
    }
}

TEST_F(BattleLooksTest, TheAreasBannerIsDrawn) {
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    Device::Get().screenWidth = 1280;
    Device::Get().screenHeight = 720;
    Enter();
    Begin(1);
    Play("run 0.4");
    const Picture with = TakePicture("area");
    ScreenReader::FindObjects("SctorStartPopUp(Clone)").at(0)->SetActive(false);
    EXPECT_GT(Change(with, Window::TakePicture()), 0.02f);
}

TEST_F(BattleLooksTest, EverySoundIsAsLoudAsItsKind) {
    Enter();
    OpenAllMaps();
    Begin(5);
    std::set<std::string> heard;
    Until([&] {
        for (const SoundDevice::Sound& sound : SoundDevice::Playing()) {
            if (sound.clip.starts_with("BGM_") || sound.clip.starts_with("ui_")) continue;
            if (!heard.insert(sound.clip).second) continue;
            EXPECT_LT(sound.volume, 0.9f) << sound.clip;
            if (sound.clip.starts_with("die_")) {
                EXPECT_EQ(sound.volume, sound.clip == "die_hero" ? 0.7f : 0.35f) << sound.clip;
            }
        }
        return heard.contains("dash_01");  // a rush; by then some have died
    });
}

// The bones of the heroes, looked at while a frame is drawn: what a player sees of them.
struct DrawnHeroes {
    struct Hero {
        std::vector<Quaternion> bones;
        std::vector<bool> hasTurned;
        Shared<AnimationState> clip;
        float clipTime = 0;
    };

    static void Look() {
        if (watching != nullptr && BattleDataMgr::Instance()->curBattleStage)
            for (const Ref<Actor>& unit :
                 BattleDataMgr::Instance()->curBattleStage->GetActorList(ActorType::Player))
                watching->Look(*unit);
    }

    void Look(const Actor& unit) {
        const Ref<ActorModelController>& model = unit.actorModel().modelController();
        Hero before = std::exchange(heroes[unit.actorServerSerial], {.clip = model->GetCurAnimState()});
        Hero& now = heroes[unit.actorServerSerial];
        now.clipTime = now.clip->time;
        for (const Ref<Transform>& bone : model->GetObject()->GetComponentsInChildren<Transform>(true))
            if (bone->GetName().starts_with("Bip")) now.bones.push_back(bone->GetLocalRotation());
        now.hasTurned.resize(now.bones.size());
        if (before.bones.size() != now.bones.size()) return;
        const bool isNewClip = before.clip != now.clip || before.clipTime > now.clipTime;
        for (size_t i = 0; i < now.bones.size(); ++i) {
            const float turn = Quaternion::Angle(before.bones[i], now.bones[i]);
            now.hasTurned[i] = turn > 0;
            turns += turn > 0;
            stops += before.hasTurned[i] && turn == 0;
            if (isNewClip) longestLeap = std::max(longestLeap, turn);
        }
    }

    std::map<uint64_t, Hero> heroes;
    int32_t turns = 0, stops = 0;
    float longestLeap = 0;
    inline static DrawnHeroes* watching = nullptr;
};
const bool looksAtHeroes = Engine::OnPhase(Phase::Draw, &DrawnHeroes::Look, -1);

TEST_F(BattleLooksTest, HeroesWhoComeFromTheYardMoveInEveryPictureAndNeverLeap) {
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    Enter();
    Begin(1);
    DrawnHeroes heroes;
    DrawnHeroes::watching = &heroes;
    Testing::RunFrames(900, 1 / 60.0f);
    DrawnHeroes::watching = nullptr;
    EXPECT_GT(heroes.turns, 5000);
    EXPECT_LT(heroes.stops, heroes.turns / 10);
    EXPECT_LT(heroes.longestLeap, 10);  // degrees
}

TEST_F(BattleLooksTest, TheCameraKeepsWhoFightsABoss) {
    Enter();
    Begin(3);
    Until([] {
        if (stage()->IsPlaying() && !stage()->bossActor) Kill(ActorType::Enemy);
        return stage()->IsBossEntering();
    });
    Until([] { return !stage()->IsBossEntering(); });
    for (int32_t frame = 0; frame < 40; ++frame) {
        Play("run 1 frames");
        EXPECT_LT(Vector3::Distance(Camera::GetMain()->GetTransform().GetPosition(),
                                    stage()->GetMainActor()->position()),
                  25);
    }
}

TEST_F(BattleLooksTest, ASlowPrologueLowersTheQuality) {
    using DataStorage::GameOption;
    rules.newAccounts = NewAccount::Fresh;
    SignInAsGuest();
    Play("wait text Skip\nrun 5");
    LeaveOutLessons();
    Play("tap Skip\ntap Yes");
    Errors();  // of the start-up
    GameOption::SaveUseAutoOption(true);
    Until([] { return stage() && stage()->IsPlaying(); });
    EXPECT_EQ(GameOption::LoadQualitySetting(), GameOption::Default_QualitySetting);
    Testing::RunFrames(50, 0.1f);
    EXPECT_EQ(GameOption::LoadQualitySetting(), 0);
    EXPECT_FALSE(GameOption::LoadUseAutoOption());
}

TEST_F(BattleLooksTest, HeatAndShockWavesBendThePictureAroundThem) {
    ASSERT_TRUE(Window::IsOpen() || Window::Open("Tests", false));
    Device::Get().screenWidth = 1280;
    Device::Get().screenHeight = 720;
    Enter();
    Begin(1);
    stage()->PauseBattle(true);
    const Ref<Actor> hero = stage()->FindPlayerBySerialID(1);
    EXPECT_TRUE(hero->actorModel().modelController()->IsExistAnimation(ANIM_STATE::DEATH));

    const Ref<DistortionMgr> distortion = DistortionMgr::Instance();
    for (const std::string effect : {"explosion_hit_01_red", "fire_breath_01", "shockwave_01"}) {
        SCOPED_TRACE(effect);
        Play("run 3");
        EXPECT_FALSE(distortion->IsEnabled());
        FXEffectMgr::Instance()->CreateFXEffect_NonSync(
            hero->GetObject(), hero->actorModel().modelController(), false, effect, 1, 1);
        Testing::RunFrames(effect == "shockwave_01" ? 4 : 10, 0.04f);
        const Picture bent = TakePicture(effect);
        distortion->SetEnabled(false);
        const float change = Change(bent, TakePicture(effect + "_straight"));
        EXPECT_GT(change, 0.001f);
        EXPECT_LT(change, 0.1f);
    }
}

}  // namespace
