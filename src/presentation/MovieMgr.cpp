/*
 * Plays movies as routines that wait, frame by frame, for the shared flag isMovie to fall. The
 * prologue runs in a loaded component, with the music stopped and a time limit, and other movies
 * go to the device's player. The end and error events, an unload and the return from a pause all
 * clear the flag, so whichever comes first ends the wait. As there is one flag and one current
 * component, only one movie can be followed at a time.
 */
#include "presentation/MovieMgr.h"

#include "assets/ResourceMgr.h"
#include "engine/Time.h"
#include "engine/text/Format.h"
#include "engine/ui/MoviePlayer.h"
#include "presentation/MoiveComponet.h"
#include "presentation/sound/SoundMgr.h"

DESCRIBE(MovieOrder, path, fromType)
DESCRIBE_COMPONENT(MovieMgr, SingletonComponent<MovieMgr>, FIELDS(), OPERATIONS(OnPlayMovie))

static constexpr float longestMovie = 30;
static constexpr int32_t neverSleep = -1;

static bool PlayOnDevice(const std::string& path, MovieControl control) {
    return MoviePlayer::PlayFullScreen(path, Color::white, control, MovieScaling::AspectFill);
}

void MovieMgr::MoviePluginPlay(const std::string& path, MoviePlayFromType fromType) {
    StartRoutine(OnProcess_MoviePlay(path, fromType));
}

// The path is taken by value because the routine outlives the call that started it, and a
// reference could dangle across the waits.
Routine MovieMgr::OnProcess_MoviePlay(std::string path, MoviePlayFromType fromType) {
    Log::DebugInfo(FormatText("filepath : {0}, _from_type : {1}", path, fromType));
    if (fromType != MoviePlayFromType::Prologue) {
        co_await PlayDeviceMovie(path);
        co_return;
    }
    co_await PlayPlugin(path);
    // PlayPlugin leaves the music stopped, so it is started again here, unless no track was noted.
    if (!beforeBgm.empty()) SoundMgr::Instance()->PlayBGM(beforeBgm, true, 1, 1);
}

// The same choice for callers that name the control mode themselves. This one keeps the music path
// in a local and leaves beforeBgm alone.
Routine MovieMgr::OnProcess_MoviePlay(std::string path, bool isPrologue, MovieControl controlMode) {
    _sleepTimeOut = Device::GetSleepTimeout();
    if (isPrologue) {
        const std::string music = SoundMgr::Instance()->CurBGMPath();
        SoundMgr::Instance()->StopBGM(0);
        isMovie = LoadAndShowMovie(path);
        Device::SetSleepTimeout(neverSleep);
        for (float elapsed = 0; isMovie && (elapsed += Time::UnscaledDeltaTime()) <= longestMovie;)
            co_await NextFrame();
        SoundMgr::Instance()->PlayBGM(music, true, 1, 1);
        UnloadMovieComponent();
        Device::SetSleepTimeout(_sleepTimeOut);
    } else {
        isMovie = PlayOnDevice(path, controlMode);
        while (isMovie) co_await NextFrame();
    }
    co_await NextFrame();
}

Routine MovieMgr::PlayDeviceMovie(std::string path) {
    isMovie = PlayOnDevice(path, MovieControl::CancelOnInput);
    while (isMovie) co_await NextFrame();
}

Routine MovieMgr::PlayPlugin(std::string path) {
    Log::DebugInfo("MovieMgr::LoadAndShowMovie");
    // Noted before the music stops; OnProcess_MoviePlay hands it back to PlayBGM afterwards.
    beforeBgm = SoundMgr::Instance()->CurBGMPath();
    SoundMgr::Instance()->StopBGM(0);
    isMovie = LoadAndShowMovie(path);
    Log::DebugInfo(FormatText("MovieMgr::LoadAndShowMovie Status isMovie : {0}", isMovie));
    Device::SetSleepTimeout(neverSleep);
    // Time is added before the test, so with frames of 0.5 s the 60th test still passes at 30 and
    // the 61st ends the movie. A movie that failed to load skips the loop at once.
    for (float elapsed = 0; isMovie && (elapsed += Time::UnscaledDeltaTime()) <= longestMovie;)
        co_await NextFrame();
    UnloadMovieComponent();
    Device::SetSleepTimeout(_sleepTimeOut);
}

bool MovieMgr::LoadAndShowMovie(const std::string& name) {
    // Unloading clears isMovie, so the old movie has to go before the caller stores the result of
    // this call.
    if (curMovieComponet) UnloadMovieComponent();
    curMovieComponet = ResourceMgr::Instance()->LoadPlayMovieComponent("FullScreen");
    if (!curMovieComponet) return false;
    curMovieComponet->Play(name);
    if (const Ref<MoviePlayer> player = curMovieComponet->MovieCtrl) {
        player->ended.Add(Bind<&MovieMgr::OnEnd>(this));
        player->failed.Add(Bind<&MovieMgr::OnError>(this));
    }
    return true;
}

void MovieMgr::UnloadMovieComponent() {
    // The member is emptied first, so a second call, such as the one after a tap has already
    // unloaded the movie, finds nothing to remove and only resets the state.
    const Ref<MoiveComponet> movie = std::exchange(curMovieComponet, nullptr);
    Log::DebugInfo(FormatText("MovieMgr::UnloadMovieComponent : {0}", movie ? movie->GetName() : ""));
    if (movie) {
        if (const Ref<MoviePlayer> player = movie->MovieCtrl) {
            // These bindings must match the ones added in LoadAndShowMovie, or the player would
            // keep calling the manager.
            player->ended.Remove(Bind<&MovieMgr::OnEnd>(this));
            player->failed.Remove(Bind<&MovieMgr::OnError>(this));
        }
        ResourceMgr::Instance()->UnloadMovieComponent(movie->GetObject());
    }
    _sleepTimeOut = neverSleep;
    isMovie = false;
}

void MovieMgr::OnError(int32_t code, int32_t extra) {
    Log::Error(FormatText("MovieMgr::OnError : {0}, {1}", code, extra));
    isMovie = false;
}

// The device's player sends no end: the game is simply resumed.
void MovieMgr::OnApplicationPause(bool paused) {
    Log::Info(FormatText("isMovie : {0}", paused));
    // This holds for the prologue as well: returning from a pause ends its loop too.
    isMovie = paused;
}
