#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/Testing.h"
#include "engine/Time.h"
#include "engine/assets/Resources.h"
#include "engine/platform/Input.h"
#include "engine/scenefile/SceneBuilder.h"
#include "engine/sound/SoundDevice.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputSystem.h"
#include "engine/ui/MoviePlayer.h"
#include "engine/ui/RectTransform.h"
#include "presentation/MoiveComponet.h"
#include "presentation/MovieMgr.h"
#include "presentation/sound/SoundMgr.h"
#include "support/BattleField.h"

namespace {

struct MovieTest : ::testing::Test, BattleField {
    MovieTest() {
        if (!InputSystem::Current()) SceneObject::Create("Input")->AddComponent<InputSystem>();
        SoundMgr::Instance()->PlayBGM("BGM_Lobby", true);
        Testing::RunSeconds(2);
    }

    // Until the movie is off the screen.
    static float SecondsShown(bool taps) {
        const float start = Time::UnscaledSinceStart();
        Testing::RunSeconds(1);
        if (taps) {
            Input::PutDown(0, {20, 20});
            Testing::RunFrame();
            Input::PutUp(0, {20, 20});
        }
        while (Scenes::FindComponent<MoviePlayer>() && Time::UnscaledSinceStart() < start + 40)
            Testing::RunFrame();
        return Time::UnscaledSinceStart() - start;
    }

    Ref<MovieMgr> movies = MovieMgr::Instance();
};

TEST_F(MovieTest, HoweverAMovieEndsTheGameGoesOnWithItsMusic) {
    using enum MoviePlayFromType;
    const Ref<Movie> opening = Resources::Load<Movie>("Movie/Opening");
    const struct {
        MoviePlayFromType from;
        bool taps;
        float length, shown;
    } cases[] = {{Prologue, false, 3.6f, 3.6f},
                 {Prologue, true, 3.6f, 1},
                 {Prologue, false, 99, 30},
                 {Logo, false, 3.6f, 3.6f},
                 {Replay, true, 3.6f, 1}};
    for (const auto& [from, taps, length, shown] : cases) {
        SCOPED_TRACE(EnumText(from) + " " + std::to_string(shown));
        opening->frames.back().end = length;
        movies->MoviePluginPlay("Movie/Opening", from);
        Testing::RunFrame();
        EXPECT_TRUE(movies->isMovie);
        EXPECT_EQ(SoundDevice::Playing().empty(), from == Prologue);
        EXPECT_EQ(Scenes::FindComponent<MoviePlayer>()->GetRect().GetSize(), Vector2(1280, 720));
        EXPECT_NEAR(SecondsShown(taps), shown, 0.1f);
        Testing::RunSeconds(2);
        EXPECT_FALSE(movies->isMovie || Engine::IsPaused());
        EXPECT_EQ(SoundDevice::Playing().size(), 1u);
        EXPECT_EQ(Device::GetSleepTimeout(), -1);
    }
}

TEST_F(MovieTest, AButtonOfASceneStartsOne) {
    const auto roots = SceneBuilder("test.scene", nullptr)
                           .Build(R"(
Sheet [fill] MovieMgr
  Play Button(clicked=MovieMgr.OnPlayMovie((path=Movie/Opening fromType=Prologue)))
)",
                                  Scenes::Shelf());
    SceneObject::Copy(roots.at(0), SceneObject::Create("Scene"))
        ->GetComponentInChildren<Button>()
        ->clicked.Raise();
    Testing::RunFrames(2);
    EXPECT_TRUE(movies->isMovie);
    EXPECT_NEAR(SecondsShown(false), 3.6f, 0.1f);
}

TEST_F(MovieTest, NobodyWaitsForAMovieThatIsMissing) {
    const auto ends = [&](Routine routine) {
        const RoutineHandle running = movies->StartRoutine(std::move(routine));
        Testing::RunFrames(5);
        return !running.IsRunning() && !movies->isMovie && !Scenes::FindComponent<MoviePlayer>();
    };
    EXPECT_TRUE(ends(movies->PlayDeviceMovie("nothing")));
    EXPECT_TRUE(ends(movies->OnProcess_MoviePlay("nothing", false, MovieControl::Hidden)));

    ASSERT_TRUE(movies->LoadAndShowMovie("first"));
    Resources::Unload(movies->curMovieComponet->MovieCtrl->movie);
    EXPECT_TRUE(ends(movies->OnProcess_MoviePlay("second", true, MovieControl::Hidden)));
    Testing::RunSeconds(2);
    EXPECT_EQ(SoundDevice::Playing().size(), 1u);
}

}  // namespace
